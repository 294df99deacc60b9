// The picture in a tint that all pieces of a figure share, and with which the whole of it fades.

#fragment
uniform vec4 _TintAlpha = vec4(1.0);

void main()
{
    result = picture(uv) * tint * vec4(_TintAlpha.rgb * _TintAlpha.a, _TintAlpha.a);
}
