#include "picture.glsl"

uniform vec4 _FadeParameters;

#ifndef VERTEX
void main()
{
    vec2 edge = min(uv, 1.0 - uv) / _FadeParameters.xy;
    vec4 color = texture(_MainTex, uv);
    _Result = vec4(color.rgb, smoothstep(0.0, 1.0, edge.x) * smoothstep(0.0, 1.0, edge.y));
}
#endif
