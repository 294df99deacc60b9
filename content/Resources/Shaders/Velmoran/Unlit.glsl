// The picture in the colour of its vertices, without light. Texts, images and particles share it and its batches.
// _Color tints and fades all that a material draws.

#fragment
uniform vec4 _Color = vec4(1.0);

void main()
{
    result = picture(uv) * tint * vec4(_Color.rgb * _Color.a, _Color.a);
}
