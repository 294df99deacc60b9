// SideFade for a picture that was painted while the game runs.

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
uniform sampler2D _Texture;
uniform float _HideValue = 0.0;
uniform vec4 _Tint = vec4(1.0);

void main()
{
    float outwards = _HideValue < 0.0 ? 1.0 - place.x : place.x;
    float kept = (1.0 - abs(_HideValue) * outwards) * (1.0 - smoothstep(0.47, 0.53, abs(across)));
    result = texture(_Texture, uv) * tint * vec4(_Tint.rgb * _Tint.a, _Tint.a) * kept;
}
