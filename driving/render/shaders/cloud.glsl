// A cloud over the map: warm on the side towards the sun, blue on the other side, with drifting shade.
VARYING vec3 place;
VARYING vec4 tint;

uniform vec4 _Color;
uniform float _Fade;
uniform vec3 _SunDirection;

#ifdef VERTEX
void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = _ViewProjection * world;
    place = world.xyz;
    vec3 n = normalize(mat3(_ObjectToWorld) * _Normal);
    float light = smoothstep(-0.5, 1.0, dot(n, _SunDirection)) * 0.75 + 0.25 * clamp(n.y, 0.0, 1.0);
    tint = _VertexColor * vec4(_Color.rgb * mix(vec3(0.66, 0.70, 0.84), vec3(1.0, 0.965, 0.91), light), 1.0);
}
#else
void main()
{
    float drift = sin(place.x * 0.21 + _Time.y * 0.35) * sin(place.z * 0.17 - _Time.y * 0.22);
    _Result = vec4(tint.rgb * (0.975 + 0.025 * drift), tint.a * _Fade);
}
#endif
