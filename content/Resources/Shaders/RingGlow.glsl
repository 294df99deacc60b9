// A light in _Color that is faint at _Brightness 0 and full at 1.

#fragment
uniform vec4 _Color = vec4(1.0);
uniform float _Brightness = 0.0;

void main()
{
    result = picture(uv) * tint * vec4(_Color.rgb * _Color.a, _Color.a) * mix(0.2, 0.85, _Brightness);
}
