// A polished floor. It reflects the objects on it, more strongly at flat viewing angles.
#define MIRRORS
#ifndef VERTEX
vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss);
#endif

#include "surface.glsl"

#ifndef VERTEX
uniform sampler2D _PlanarReflectionTex;
uniform mat4 _ProjectorMatrix;

vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss)
{
    vec4 seen = _ProjectorMatrix * vec4(place, 1.0);
    vec2 at = seen.xy / seen.w, blur = (1.5 - gloss) / vec2(textureSize(_PlanarReflectionTex, 0));
    vec4 picture = texture(_PlanarReflectionTex, at) * 0.4;
    picture += 0.15 * (texture(_PlanarReflectionTex, at + blur) + texture(_PlanarReflectionTex, at - blur));
    picture += 0.15 * (texture(_PlanarReflectionTex, at + vec2(blur.x, -blur.y)) + texture(_PlanarReflectionTex, at + vec2(-blur.x, blur.y)));
    // Without an image it reflects the sky, like other floors.
    return mix(SkyLight(way) * (0.3 + edge * 2.0), ToLinear(picture.rgb) * (1.0 + edge * 3.0), picture.a);
}
#endif
