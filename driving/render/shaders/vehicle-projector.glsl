// The light of a car's lamps, which brightens the road.
VARYING vec2 uv;
VARYING vec4 power;

#ifdef VERTEX
// Offset towards the camera in metres, because roads aren't as flat as the light.
const float LIFT = 0.7;

void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = _ViewProjection * world;
    vec3 toEye = _CameraPosition - world.xyz;
    vec4 lifted = _ViewProjection * vec4(world.xyz + toEye * min(LIFT / max(length(toEye), 0.01), 0.5), 1.0);
    if (gl_Position.w > 0.0 && lifted.w > 0.0) gl_Position.z = lifted.z / lifted.w * gl_Position.w;
    uv = _Uv0.xy;
    power = _VertexColor;
}
#else
void main()
{
#ifdef BACK
    // A pool of light, brightest near the car, with soft edges.
    float away = 0.7 - uv.y, aside = uv.x * 2.0 - 1.0;
    float light = 0.6 - 0.6 * smoothstep(0.0, 1.0, length(vec2(aside, away / (away < 0.0 ? 0.3 : 0.7))));
    vec3 color = vec3(1.0, 0.1, 0.05);
#else
    // Two beams that spread until they merge.
    float away = uv.y, aside = (uv.x - 0.5) * 2.0, spread = 0.1 + away * 0.55;
    float left = (aside + 0.05 + away * 0.06) / spread, right = (aside - 0.05 - away * 0.06) / spread;
    float light = (exp(-left * left * 3.0) + exp(-right * right * 3.0)) * smoothstep(0.0, 0.12, away) * pow(1.0 - away, 0.8);
    vec3 color = vec3(1.0, 0.87, 0.62);
#endif
    _Result = vec4(color * min(light, 1.0) * power.rgb, 1.0);
}
#endif
