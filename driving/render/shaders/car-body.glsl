// A car's paint and its stickers. The paint is a blend of two colours, carbon, or a design of three colours with their own finishes: the image's red,
// green and blue channels select them, and its alpha is their brightness. A team's complete design is a single large sticker.
#define OWN_SURFACE
#define MIRRORS
#ifndef VERTEX
vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine);
vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss);
#endif

#include "vehicle.glsl"
#include "reflections.glsl"
#include "rough-map.glsl"

#ifndef VERTEX
uniform sampler2D _RoughCubeMapTex;
uniform sampler2D _TatooTex;
uniform sampler2D _CarbonTex;
uniform vec4 _CarbonTex_ST;
uniform vec4 _carbonColor;
uniform vec4 _rampColorA;
uniform vec4 _rampColorB;
uniform float _rampExposant;
uniform float _reflectivity;
uniform vec4 _Color1;
uniform vec4 _Color2;
uniform vec4 _Color3;
uniform float _specularCoeff1;
uniform float _specularCoeff2;
uniform float _specularCoeff3;
uniform float _SpecularPow1;
uniform float _SpecularPow2;
uniform float _SpecularPow3;
uniform float _reflectionBoost1;
uniform float _reflectionBoost2;
uniform float _reflectionBoost3;

// The default finish of paints without a design.
const float USUAL_SHINE = 1.5, USUAL_POWER = 590.6, USUAL_GLOSS = 0.8;

// Clear varnish reflects little where it faces the eye, so that colours stay deep. Metallic finishes reflect more there.
const float VARNISH_MIRROR = 0.14, METAL_MIRROR = 0.4;

vec3 mirrorTint = vec3(1.0);
float facingMirror = VARNISH_MIRROR;

vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine)
{
    // The second colour appears along the edges. A higher exponent keeps it closer to them.
    vec3 paint = mix(_rampColorA.rgb, _rampColorB.rgb, pow(1.0 - facingEye, max(_rampExposant, 0.01)));
    if (_MODE_MATTE)
    {
        gloss *= 0.25;
        shine *= 0.35 * _reflectivity;
    }
    if (_MODE_CARBON) paint = texture(_CarbonTex, uv * _CarbonTex_ST.xy + _CarbonTex_ST.zw).rgb * _carbonColor.rgb;
    // The first colour has an alpha of 0 if there is no design.
    if (_Color1.a > 0.0)
    {
        vec4 design = texture(_MainTex, uv);
        float all = design.r + design.g + design.b;
        if (all > 0.0)
        {
            vec3 share = design.rgb / all;
            paint = (_Color1.rgb * share.r + _Color2.rgb * share.g + _Color3.rgb * share.b) * design.a;
            float power = dot(vec3(_SpecularPow1, _SpecularPow2, _SpecularPow3), share);
            gloss = min(log(1.0 + power) / log(1.0 + USUAL_POWER) * USUAL_GLOSS, 1.0);
            shine *= dot(vec3(_specularCoeff1, _specularCoeff2, _specularCoeff3), share) / USUAL_SHINE;
            // Finishes that reflect more than paint are metallic: they tint the reflection.
            float mirroring = dot(vec3(_reflectionBoost1, _reflectionBoost2, _reflectionBoost3), share) / USUAL_SHINE;
            float metallic = clamp(mirroring - 1.0, 0.0, 1.0);
            mirrorTint = mirroring * mix(vec3(1.0), ToLinear(paint), metallic);
            facingMirror = mix(VARNISH_MIRROR, METAL_MIRROR, metallic);
        }
    }
    // Stickers have premultiplied alpha.
    vec4 stickers = texture(_TatooTex, uv);
    return vec4(paint * (1.0 - stickers.a) + stickers.rgb, 1.0) * tint;
}

vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss)
{
    if (!_MODE_MATTE) return Surroundings(place, way, 2.5 + (1.0 - gloss) * 3.0) * _reflectivity * mirrorTint * (facingMirror + edge * 1.6);
    vec4 rough = textureLod(_RoughCubeMapTex, ToRoughMap(way), 0.0);
    return mix(SkyLight(way), ToLinear(rough.rgb), rough.a) * (0.3 + edge * 2.0);
}
#endif
