// A car's paint under its livery. The livery hides the paint where it is opaque.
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

vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine)
{
    // The second colour lies along the edges; a higher exponent keeps it closer to them.
    vec3 paint = mix(_rampColorA.rgb, _rampColorB.rgb, pow(1.0 - facingEye, max(_rampExposant, 0.01)));
    if (_MODE_MATTE)
    {
        gloss *= 0.25;
        shine *= 0.35 * _reflectivity;
    }
    if (_MODE_CARBON) paint = texture(_CarbonTex, uv * _CarbonTex_ST.xy + _CarbonTex_ST.zw).rgb * _carbonColor.rgb;
    vec4 livery = texture(_TatooTex, uv);
    return vec4(mix(paint, livery.rgb, livery.a), 1.0) * tint;
}

vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss)
{
    if (!_MODE_MATTE) return Surroundings(place, way, 2.5 + (1.0 - gloss) * 3.0) * _reflectivity * (0.4 + edge * 2.2);
    vec4 rough = textureLod(_RoughCubeMapTex, ToRoughMap(way), 0.0);
    return mix(SkyLight(way), ToLinear(rough.rgb), rough.a) * (0.3 + edge * 2.0);
}
#endif
