// Reduces the image to a quarter of its width and height. Four filtered samples cover the sixteen texels of each new one.
VARYING vec2 uv;

uniform sampler2D _MainTex;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
    uv = _Uv0.xy;
}
#else
void main()
{
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
    _Result = 0.25 * (texture(_MainTex, uv + texel * vec2(-1.0, -1.0)) + texture(_MainTex, uv + texel * vec2(1.0, -1.0))
        + texture(_MainTex, uv + texel * vec2(-1.0, 1.0)) + texture(_MainTex, uv + texel * vec2(1.0, 1.0)));
}
#endif
