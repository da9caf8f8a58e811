// The ground and the objects on it. In the rain it becomes darker, and flat surfaces hold water that reflects the surroundings.
#include "light.glsl"
#include "corner-light.glsl"
#include "coarse-ground.glsl"

#ifndef COARSE_LIGHT
#define OWN_SURFACE
#define MIRRORS
#ifndef VERTEX
vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine);
vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss);
#endif

#include "surface.glsl"
#include "reflections.glsl"

#ifndef VERTEX
uniform sampler2D _WetTexture;
uniform vec4 _WetTextureTiling;
uniform float _RainLevel;
uniform float _Absorption;

vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine)
{
    // The same texture, much larger and without its details, keeps grass and soil varied at a distance. On roads, only its mean colour is left.
    vec4 surface = texture(_MainTex, uv) * texture(_MainTex, uv * 0.083 + 0.37, _Absorption > 0.5 ? 3.0 : 12.0) * tint;
    if (!_MODE_WET) return surface;
    float wet = clamp(_RainLevel, 0.0, 1.0), flatness = smoothstep(0.8, 0.98, normal.y);
    surface.rgb *= 1.0 - 0.3 * wet * mix(0.5, 1.0, flatness);
    // Soil absorbs more water than stone.
    float water = texture(_WetTexture, place.xz * _WetTextureTiling.xy).r * wet * flatness * (1.0 - _Absorption);
    gloss = mix(gloss, 0.9, water);
    shine = mix(shine, 1.0, water);
    return surface;
}

vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss)
{
    if (!_MODE_WET) return SkyLight(way) * (0.3 + edge * 2.0);
    return Surroundings(place, way, 2.0 + (1.0 - gloss) * 4.0) * (0.06 + edge * 0.9);
}
#endif
#endif
