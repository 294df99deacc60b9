// A light that has come as far as _CustomTimeInput, and the dark behind and before it.

#fragment
uniform float _CustomTimeInput = 0.3;

void main()
{
    float light = smoothstep(0.2, 0.0, abs(place.x - (_CustomTimeInput - 0.3) / 0.8));
    result = picture(uv) * tint * vec4(mix(vec3(0.35, 0.3, 0.5), vec3(1.0, 0.95, 0.7), light), 1.0);
}
