// A blurred image in the user interface.
VARYING vec3 uv;
VARYING vec4 tint;
VARYING vec2 place;

uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform vec4 _ClipRect;
// The radius of the blur as a fraction of the image's height.
uniform float _BlurSize;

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
    vec2 size = vec2(textureSize(_MainTex, 0)), reach = vec2(size.y / size.x, 1.0) * _BlurSize;
    vec4 sum = texture(_MainTex, uv.xy);
    float weight = 1.0;
    // Three rings of samples, each rotated relative to the previous one.
    for (int ring = 1; ring <= 3; ring++)
    {
        float share = exp(-0.45 * float(ring * ring) / 3.0);
        for (int i = 0; i < 8; i++)
        {
            float angle = (float(i) + 0.5 * float(ring)) * 0.785398;
            vec2 at = uv.xy + vec2(cos(angle), sin(angle)) * reach * float(ring) / 3.0;
            sum += texture(_MainTex, clamp(at, 0.5 / size, 1.0 - 0.5 / size)) * share;
        }
        weight += 8.0 * share;
    }
    vec4 color = tint * sum / weight;
    vec2 inside = step(_ClipRect.xy, place) * step(place, _ClipRect.zw);
    color.a *= inside.x * inside.y;
    if (color.a <= 0.0) discard;
    _Result = color;
}
#endif
