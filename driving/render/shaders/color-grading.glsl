#include "picture.glsl"

uniform sampler2D _ColorGrading;
uniform float _ColorGradingEffect;

#ifndef VERTEX
void main()
{
    vec4 color = texture(_MainTex, uv);
    // The texture contains one square for each step of blue, side by side. Red and green are the position in the square.
    vec2 size = vec2(textureSize(_ColorGrading, 0));
    float steps = size.y, blue = clamp(color.b, 0.0, 1.0) * (steps - 1.0);
    vec2 inSquare = (clamp(color.rg, 0.0, 1.0) * (steps - 1.0) + 0.5) / size;
    float below = floor(blue), above = min(below + 1.0, steps - 1.0), square = steps / size.x;
    vec3 graded = mix(texture(_ColorGrading, inSquare + vec2(below * square, 0.0)).rgb,
        texture(_ColorGrading, inSquare + vec2(above * square, 0.0)).rgb, blue - below);
    _Result = vec4(mix(color.rgb, graded, _ColorGradingEffect), color.a);
}
#endif
