#include "picture.glsl"

// x: blur width, y: unused, z: threshold, w: intensity.
uniform vec4 _BloomParameters;

#ifndef VERTEX
void main()
{
#ifdef THRESHOLD
    vec3 color = texture(_MainTex, uv).rgb;
    vec3 light = _HDR_ON ? color : ToLinear(color);
    float bright = max(color.r, max(color.g, color.b));
    float over = clamp((bright - _BloomParameters.z) / max(1.0 - _BloomParameters.z, 0.01), 0.0, 1.0);
    _Result = vec4(PackLight(light * over * over * _BloomParameters.w), 1.0);
#elif defined(BLUR)
    _Result = BlurLight(_BloomParameters.x * 0.5);
#else
    _Result = texture(_MainTex, uv);
#endif
}
#endif
