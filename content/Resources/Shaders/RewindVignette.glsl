// The edges of the screen close in, with the lines of an old tape. At _EffectPower 0 nothing shows.

#fragment
uniform float _EffectPower = 0.0;

void main()
{
    float edge = smoothstep(0.95 - 0.6 * _EffectPower, 1.5 - 0.3 * _EffectPower, length(place - 0.5) * 2.0);
    float lines = smoothstep(0.3, 1.0, sin(place.y * 520.0)) * 0.12;
    float cover = clamp(edge * 0.85 + lines + 0.08, 0.0, 1.0) * _EffectPower * tint.a;
    result = vec4(vec3(0.27, 0.1, 0.3) * cover, cover);
}
