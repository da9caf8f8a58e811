// The shadow of a car on the road: the ambient occlusion below it and, where red is 1, the shadow that it casts. Green is the strength of each.
#include "light.glsl"

VARYING vec3 place;
VARYING vec2 uv;
VARYING vec4 kind;

uniform mat4 _deformationMatrix;
uniform float _power;
uniform sampler2D _MainTex;

#ifdef VERTEX
// Offset towards the camera in metres, for roads that curve between the wheels.
const float LIFT = 0.1;

void main()
{
    vec4 world = _ObjectToWorld * (_VertexColor.r > 0.5 ? _deformationMatrix * vec4(_Position, 1.0) : vec4(_Position, 1.0));
    gl_Position = _ViewProjection * world;
    vec4 lifted = _ViewProjection * vec4(world.xyz + normalize(_CameraPosition - world.xyz) * LIFT, 1.0);
    if (gl_Position.w > 0.0 && lifted.w > 0.0) gl_Position.z = lifted.z / lifted.w * gl_Position.w;
    place = world.xyz;
    uv = _Uv0.xy;
    kind = _VertexColor;
}
#else

// How much the sun's own shadow map covers this position.
float ReachOfSunShadows()
{
    if (_SunShadowParams.z <= 0.0) return 0.0;
    return 1.0 - smoothstep(_SunShadowParams.y, _SunShadowParams.z, distance(place, _CameraPosition));
}

void main()
{
    vec3 up = vec3(0.0, 1.0, 0.0), rest;
    if (kind.r < 0.5)
    {
        rest = vec3(mix(1.0, 0.02, texture(_MainTex, uv).r * kind.g * _power));
    }
    else
    {
        float shade;
        if (ZORVIK_SHADOWMAP) shade = 1.0 - OwnShadow(place, vec3(0.0));
        else
        {
            vec2 edge = smoothstep(vec2(0.0), vec2(0.28, 0.16), 0.5 - abs(uv - 0.5));
            shade = edge.x * edge.y * 0.8 * (1.0 - ReachOfSunShadows());
        }
        if (shade <= 0.0) discard;
        // Where other objects already block the sun, the car doesn't darken the road further.
        vec3 sky = SkyLight(up), sun = _SunLightColor.rgb * smoothstep(-0.12, 1.0, _SunDirection.y) * 1.1;
        float before = SunShadow(place, up), after = min(before, 1.0 - _ShadowGlobalIntensity * shade * kind.g * _power);
        rest = (sky + sun * after) / max(sky + sun * before, vec3(1e-4));
    }
    _Result = vec4(_HDR_ON ? rest : FromLinear(rest), 1.0);
}
#endif
