// A picture with some of its colour gone, as under dust. At _saturation 0 it is grey.

#fragment
uniform float _saturation = 1.0;

void main()
{
    vec4 surface = picture(uv) * tint;
    result = vec4(mix(vec3(dot(surface.rgb, vec3(0.3, 0.59, 0.11))), surface.rgb, _saturation), surface.a);
}
