// The dark of a lesson. Its picture has the hole, and _Alpha says how dark it is.

#fragment
uniform float _Alpha = 0.0;

void main()
{
    result = picture(uv) * tint * _Alpha;
}
