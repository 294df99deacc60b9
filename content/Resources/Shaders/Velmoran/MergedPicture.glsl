// A picture that was painted while the game runs, in the colour of its vertices. _Color tints and fades it.

#fragment
uniform sampler2D _Texture;
uniform vec4 _Color = vec4(1.0);

void main()
{
    result = texture(_Texture, uv) * tint * vec4(_Color.rgb * _Color.a, _Color.a);
}
