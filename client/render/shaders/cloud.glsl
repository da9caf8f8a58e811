// A cloud over the map: its own colour, with shade that drifts over it.
VARYING vec3 place;
VARYING vec4 tint;

uniform vec4 _Color;
uniform float _Fade;

#ifdef VERTEX
void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = _ViewProjection * world;
    place = world.xyz;
    float light = 0.74 + 0.26 * clamp(normalize(mat3(_ObjectToWorld) * _Normal).y * 0.6 + 0.5, 0.0, 1.0);
    tint = _VertexColor * vec4(_Color.rgb * light, 1.0);
}
#else
void main()
{
    float drift = sin(place.x * 0.21 + _Time.y * 0.35) * sin(place.z * 0.17 - _Time.y * 0.22);
    _Result = vec4(tint.rgb * (0.975 + 0.025 * drift), tint.a * _Fade);
}
#endif
