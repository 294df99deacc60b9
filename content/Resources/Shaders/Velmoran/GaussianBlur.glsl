// Blurs a whole picture: pass 1 along its rows, pass 2 along its columns, as often as wanted. Pass 0 shows the result
// in the tint of _Color. Each pass takes five samples between pixels, which weigh as much as nine.

#pass 0
uniform vec4 _Color = vec4(1.0);

void main()
{
    result = vec4(texture(_MainTex, uv).rgb * _Color.rgb, 1.0);
}

#pass 1
void main()
{
    vec2 along = vec2(_Texel.x, 0.0);
    result = texture(_MainTex, uv) * 0.227027
        + (texture(_MainTex, uv + along * 1.384615) + texture(_MainTex, uv - along * 1.384615)) * 0.316216
        + (texture(_MainTex, uv + along * 3.230769) + texture(_MainTex, uv - along * 3.230769)) * 0.070270;
}

#pass 2
void main()
{
    vec2 along = vec2(0.0, _Texel.y);
    result = texture(_MainTex, uv) * 0.227027
        + (texture(_MainTex, uv + along * 1.384615) + texture(_MainTex, uv - along * 1.384615)) * 0.316216
        + (texture(_MainTex, uv + along * 3.230769) + texture(_MainTex, uv - along * 3.230769)) * 0.070270;
}
