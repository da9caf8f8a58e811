// The light of street lamps, which brightens the road. The alpha of the vertex colour is its strength.
VARYING vec4 light;

#ifdef VERTEX
// Offset towards the camera in metres, because the ground isn't as flat as the light.
const float LIFT = 0.5;

void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = _ViewProjection * world;
    vec3 toEye = _CameraPosition - world.xyz;
    vec4 lifted = _ViewProjection * vec4(world.xyz + toEye * min(LIFT / max(length(toEye), 0.01), 0.5), 1.0);
    if (gl_Position.w > 0.0 && lifted.w > 0.0) gl_Position.z = lifted.z / lifted.w * gl_Position.w;
    light = _VertexColor;
}
#else
void main()
{
    _Result = vec4(light.rgb * light.a * 1.15, 1.0);
}
#endif
