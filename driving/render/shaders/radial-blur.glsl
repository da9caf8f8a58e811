#include "picture.glsl"

uniform sampler2D _MaskTex;
uniform float _Intensity;
uniform float _Length;

#ifndef VERTEX
const int STEPS = 8;

void main()
{
    vec4 sharp = texture(_MainTex, uv);
    float mask = texture(_MaskTex, uv).r * _Intensity;
    if (mask <= 0.004)
    {
        _Result = sharp;
        return;
    }
    // Adjacent pixels start at different offsets, so that a few samples look like many.
    float start = fract(dot(floor(gl_FragCoord.xy), vec2(0.7548, 0.5698)));
    vec2 way = (vec2(0.5) - uv) * _Length * mask;
    vec3 blurred = vec3(0.0);
    for (int i = 0; i < STEPS; i++) blurred += texture(_MainTex, uv + way * ((float(i) + start) / float(STEPS))).rgb;
    _Result = vec4(mix(sharp.rgb, blurred / float(STEPS), min(mask * 4.0, 1.0)), sharp.a);
}
#endif
