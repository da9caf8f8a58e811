VARYING vec2 uv;
VARYING vec4 tint;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * (_ObjectToWorld * vec4(_Position, 1.0));
    uv = _Uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = _VertexColor * _Color;
}
#else
void main()
{
#if defined(DEPTH_ONLY)
    _Result = vec4(0.0);
#elif defined(MISSING)
    _Result = vec4(1.0, 0.0, 1.0, 1.0);
#else
    _Result = texture(_MainTex, uv) * tint;
#endif
}
#endif
