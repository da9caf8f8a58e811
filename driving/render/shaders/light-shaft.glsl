#include "picture.glsl"

uniform vec4 _SunScreenCenter;
uniform float _Thresold;
uniform float _Length;
uniform float _Exposure;
uniform float _Decay;
uniform float _NumSamples;

#ifndef VERTEX
#ifdef BLUR
void main()
{
    _Result = BlurLight(1.0);
}
#else
void main()
{
    _Result = vec4(0.0, 0.0, 0.0, 1.0);
    vec2 fromMiddle = abs(_SunScreenCenter.xy - 0.5);
    float seen = smoothstep(1.1, 0.55, max(fromMiddle.x, fromMiddle.y));
    // The z of a sun behind the camera isn't positive. Its x and y may still be on the screen.
    if (_SunScreenCenter.z <= 0.0 || seen <= 0.0) return;

    vec2 size = vec2(textureSize(_MainTex, 0)), at = uv, way = (_SunScreenCenter.xy - uv) * _Length / _NumSamples;
    vec3 light = vec3(0.0);
    float left = 1.0;
    for (int i = 0; i < int(_NumSamples); i++)
    {
        at += way;
        vec3 color = texture(_MainTex, at).rgb;
        // Only the sky around the sun casts rays, not other bright areas.
        vec2 away = (at - _SunScreenCenter.xy) * vec2(size.x / size.y, 1.0);
        light += max((_HDR_ON ? color : ToLinear(color)) - _Thresold, vec3(0.0)) * exp(-dot(away, away) * 24.0) * left;
        left *= _Decay;
    }
    _Result.rgb = PackLight(light * (_Exposure * seen / _NumSamples));
}
#endif
#endif
