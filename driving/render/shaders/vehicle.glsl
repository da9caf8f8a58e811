// The surfaces of cars. A ghost looks like glass: clear in the centre, bright along its edges.
#if defined(GHOST) && !defined(VERTEX) && !defined(DEPTH_ONLY)
#define OWN_FINISH
vec4 Finish(vec3 color, float alpha, float facingEye);
#endif

#include "surface.glsl"

#ifdef OWN_FINISH
uniform float _ghostitude;

vec4 Finish(vec3 color, float alpha, float facingEye)
{
#ifdef CLEAR
    return vec4(color, alpha * _ghostitude);
#else
    // An almost opaque ghost already looks like the real car, so that the transition isn't visible.
    float memory = smoothstep(1.0, 0.88, _ghostitude);
    float edge = pow(1.0 - facingEye, 2.2);
    float light = dot(color, vec3(0.3, 0.55, 0.15));
    vec3 glass = mix(color, vec3(light), 0.25) * vec3(0.8, 1.0, 1.1) + vec3(0.03, 0.1, 0.15) + vec3(0.22, 0.75, 1.1) * edge;
    float body = pow(_ghostitude, 0.7) * 0.85, rim = min(_ghostitude * 4.0, 1.0) * edge * 0.85;
    float clear = mix(_ghostitude, 1.0 - (1.0 - body) * (1.0 - rim), memory);
    return vec4(mix(color, glass, memory), alpha * clear);
#endif
}
#endif
