// Bulbs on a string, of which those burn brighter that the light has reached. It runs from 0.3 to 1.1, and is off the string at both.

#fragment
uniform float _CustomTimeInput = 0.3;

void main()
{
    float light = smoothstep(0.22, 0.0, abs(place.x + 0.25 - 1.5 * (_CustomTimeInput - 0.3) / 0.8));
    vec4 bulbs = picture(uv) * tint;
    result = vec4(min(bulbs.rgb * (0.8 + light) + bulbs.a * light * 0.25, vec3(bulbs.a)), bulbs.a);
}
