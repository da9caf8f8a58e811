// A car's lamps. The red, green and blue of a vertex are its brightness as brake, night and reversing light. An alpha of 1 is red glass.
#include "light.glsl"

VARYING vec3 place;
VARYING vec3 normal;
VARYING vec2 uv;
VARYING vec4 lamp;

uniform vec4 _lightMask;
uniform float _ghostitude;

#ifdef VERTEX
void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = _ViewProjection * world;
    place = world.xyz;
    normal = ToWorldNormal(_Normal);
    uv = _Uv0.xy;
    lamp = _VertexColor;
}
#else
void main()
{
#ifdef DEPTH_ONLY
    _Result = vec4(0.0);
#else
    vec3 n = normalize(normal), toEye = normalize(_CameraPosition - place);
    float shine = min(dot(lamp.rgb, _lightMask.rgb), 1.0), facing = max(dot(n, toEye), 0.0);
    vec3 glass = mix(vec3(1.0, 0.93, 0.8), vec3(1.0, 0.05, 0.03), lamp.a);
#ifdef GLOW
    float away = length(uv * 2.0 - 1.0), glow = max(1.0 - away, 0.0);
    _Result = vec4(FromLinear(glass), shine * glow * glow * facing * 0.85);
#else
    vec3 dark = glass * mix(0.5, 0.3, lamp.a) * (SkyLight(n) + _SunLightColor.rgb * max(dot(n, _SunDirection), 0.0));
#ifdef GHOST
    float alpha = _ghostitude;
#else
    float alpha = 1.0;
#endif
    // A lit lamp is brighter where it faces the camera.
    _Result = Output(Fog(dark + (glass * 1.6 + 0.25) * shine * (0.4 + 0.6 * facing), place), alpha);
#endif
#endif
}
#endif
