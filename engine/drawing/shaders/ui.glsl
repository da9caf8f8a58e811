// Images and text of the user interface. Uv0.z selects what the vertex colour is multiplied by: nothing, the image, or a letter's opacity.
VARYING vec3 uv;
VARYING vec4 tint;
VARYING vec2 place;

uniform sampler2D _MainTex;
uniform sampler2D _LetterTex;
uniform vec4 _Color;
uniform vec4 _ClipRect;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * (_ObjectToWorld * vec4(_Position, 1.0));
    uv = _Uv0.xyz;
    tint = _VertexColor * _Color;
    place = _Position.xy;
}
#else
void main()
{
    vec4 color = tint;
    if (uv.z > 1.5) color.a *= texture(_LetterTex, uv.xy).a;
    else if (uv.z > 0.5)
    {
        color *= texture(_MainTex, uv.xy);
        // Invisibly fine noise prevents banding in wide gradients.
        float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5;
        if (color.a > 0.0 && color.a < 1.0) color.a = clamp(color.a + grain / 160.0, 0.0, 1.0);
    }
    vec2 inside = step(_ClipRect.xy, place) * step(place, _ClipRect.zw);
    color.a *= inside.x * inside.y;
    if (color.a <= 0.0) discard;
    _Result = color;
}
#endif
