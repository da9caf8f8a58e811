// Falling drops. Each has its position in a box that moves with the camera.
#include "light.glsl"

VARYING vec2 uv;
VARYING vec4 tint;

// The velocity of the rain, and its velocity relative to the camera, in metres per second.
uniform vec4 _RainFall;
uniform vec4 _RainWay;
uniform float _RainFallLevel;

#ifdef VERTEX
const vec3 BOX = vec3(22.0, 14.0, 22.0);
// The exposure time of a frame in seconds.
const float EXPOSURE = 0.028;

void main()
{
    // Drops have different speeds.
    float own = fract(_Position.x * 91.7 + _Position.y * 37.3);
    vec3 place = _Position * BOX + _RainFall.xyz * (0.85 + 0.3 * own) * _Time.y;
    place = mod(place - _CameraPosition, BOX) - BOX * 0.5;
    vec3 streak = _RainWay.xyz * EXPOSURE;
    streak *= min(1.0, 1.1 / max(length(streak), 0.001));
    float away = length(place);

    // Drops are at least one pixel wide. Thinner ones are drawn fainter instead.
    float pixel = 2.0 * away / (_Projection[1][1] * _TargetSize.y), width = max(0.006, pixel);
    vec3 aside = normalize(cross(streak, place) + vec3(1e-5, 0.0, 0.0));
    uv = _Uv0.xy;
    vec3 world = _CameraPosition + place + streak * (uv.y - 0.5) + aside * width * (uv.x - 0.5);
    gl_Position = _ViewProjection * vec4(world, 1.0);

    vec3 light = SkyLight(vec3(0.0, 1.0, 0.0)) * 1.3 + _SunLightColor.rgb * 0.35;
    light += LocalLight(world, normalize(_LocalLightPosition0.xyz - world)) * 0.8;
    float seen = smoothstep(0.5, 2.0, away) * smoothstep(11.0, 7.0, away) * min(0.006 / pixel, 1.0);
    tint = vec4(FromLinear(Soften(light)), seen * 0.75 * _RainFallLevel);
}
#else
void main()
{
    float shape = (1.0 - abs(uv.x * 2.0 - 1.0) * 0.6) * smoothstep(0.0, 0.4, uv.y) * smoothstep(1.0, 0.6, uv.y);
    _Result = vec4(_HDR_ON ? ToLinear(tint.rgb) : tint.rgb, tint.a * shape);
}
#endif
