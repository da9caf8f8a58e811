// Puts a camera's picture in its place on the screen.
VARYING vec2 uv;

uniform sampler2D _MainTex;
uniform mat4 _Viewport;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * (_Viewport * vec4(_Position, 1.0));
    uv = _Uv0.xy;
}
#elif defined(COPY)
void main()
{
    _Result = texture(_MainTex, uv);
}
#else
void main()
{
    vec4 color = texture(_MainTex, uv);
    // Cameras with a wide range of brightness leave the last step to us.
    if (_HDR_ON) color.rgb = FromLinear(Soften(color.rgb));
    _Result = vec4(color.rgb, _ALPHA_ON ? color.a : 1.0);
}
#endif
