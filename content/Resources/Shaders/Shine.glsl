// A bright band that sweeps across a surface, measured over the surface itself. At _shinyPosition 6 it waits beyond the
// left edge, at -6 it has left on the right. _angle is how far it leans, as a share of the width.

#fragment
uniform vec4 _Color = vec4(1.0);
uniform float _shinyPosition = 6.0;
uniform float _angle = 0.12;

void main()
{
    vec4 surface = picture(uv) * tint * vec4(_Color.rgb * _Color.a, _Color.a);
    float at = place.x - 0.5 - (place.y - 0.5) * _angle + _shinyPosition / 9.0;
    float band = smoothstep(0.06, 0.035, abs(at - 0.03)) * 0.5 + smoothstep(0.02, 0.008, abs(at + 0.065)) * 0.35;
    // Dark outlines keep their colour: the light lies on the body.
    float light = dot(surface.rgb, vec3(0.3, 0.59, 0.11)) / max(surface.a, 0.001);
    result = mix(surface, vec4(surface.a), band * smoothstep(0.36, 0.5, light));
}
