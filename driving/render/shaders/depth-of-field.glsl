#include "picture.glsl"

uniform sampler2D _CameraDepthTexture;
uniform float _Distance;
uniform float _LensCoeff;
uniform float _MaxCoC;
uniform float _RcpMaxCoC;
uniform float _RcpAspect;

#ifndef VERTEX
// The blur at a position, from -1 to 1. It is negative in front of the plane of focus and positive behind it.
float Circle(vec2 at)
{
    float away = 1.0 / mix(_CameraPlanes.z, _CameraPlanes.w, texture(_CameraDepthTexture, at).r);
    return clamp((away - _Distance) * _LensCoeff / away * _RcpMaxCoC, -1.0, 1.0);
}

#ifdef FOCUS
void main()
{
    vec3 color = texture(_MainTex, uv).rgb;
    _Result = vec4(_HDR_ON ? color : ToLinear(color), Circle(uv));
}
#elif defined(SMOOTH)
void main()
{
    vec2 texel = 0.5 / vec2(textureSize(_MainTex, 0));
    _Result = 0.25 * (texture(_MainTex, uv + texel) + texture(_MainTex, uv - texel)
        + texture(_MainTex, uv + vec2(texel.x, -texel.y)) + texture(_MainTex, uv + vec2(-texel.x, texel.y)));
}
#else
#ifdef SMALL
const int STEPS = 16;
#elif defined(MEDIUM)
const int STEPS = 24;
#elif defined(LARGE)
const int STEPS = 40;
#elif defined(VERY_LARGE)
const int STEPS = 64;
#else
const int STEPS = 1;
#endif

void main()
{
    vec4 middle = texture(_MainTex, uv);
    float own = max(middle.a, 0.0), ahead = 0.0;
    vec4 sum = vec4(middle.rgb, 1.0);
    for (int i = 1; i < STEPS; i++)
    {
        float radius = sqrt(float(i) / float(STEPS)), turn = float(i) * 2.39996;
        vec4 there = texture(_MainTex, uv + vec2(cos(turn) * _RcpAspect, sin(turn)) * radius * _MaxCoC);
        // Objects in front of the plane of focus blur over sharp areas. Objects behind it must not.
        float reach = there.a < 0.0 ? -there.a : min(there.a, own), weight = smoothstep(radius - 0.25, radius, reach);
        sum += vec4(there.rgb, 1.0) * weight;
        if (there.a < 0.0) ahead += weight;
    }
    float blurred = max(max(own, -middle.a), min(ahead * 2.0 / float(STEPS), 1.0));
    _Result = vec4(sum.rgb / sum.a, smoothstep(0.08, 0.4, blurred));
}
#endif
#endif
