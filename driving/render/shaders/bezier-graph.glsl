// Roads seen from above. The red of a vertex is its position along the curve, and its green is 1 for curves with a highlighted section. Blue is
// one end of the section, which reaches from there to the curve's start if alpha is 0, and to the curve's end if alpha is 1.
VARYING vec4 stretch;
VARYING float aside;

uniform vec4 _Color;
uniform vec4 _HighlightColor;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * (_ObjectToWorld * vec4(_Position, 1.0));
    stretch = _VertexColor;
    aside = _Uv0.x * 2.0 - 1.0;
}
#else
void main()
{
    bool isInside = stretch.a > 0.5 ? stretch.r >= stretch.b : stretch.r <= stretch.b;
    vec4 color = stretch.g > 0.5 && isInside ? _HighlightColor : _Color;
    _Result = vec4(color.rgb, color.a * smoothstep(1.0, 0.8, abs(aside)));
}
#endif
