// For the rooms bar: a picture loses _HideValue of its right side, or below 0 of its left, and is gone before the
// end of the bar.

#vertex
out float across;

void main()
{
    passOn();
    gl_Position = _View * vec4(position, 1.0);
    across = gl_Position.x;
}

#fragment
in float across;
uniform float _HideValue = 0.0;
uniform vec4 _Tint = vec4(1.0);

void main()
{
    float outwards = _HideValue < 0.0 ? 1.0 - place.x : place.x;
    float kept = (1.0 - abs(_HideValue) * outwards) * (1.0 - smoothstep(0.47, 0.53, abs(across)));
    result = picture(uv) * tint * vec4(_Tint.rgb * _Tint.a, _Tint.a) * kept;
}
