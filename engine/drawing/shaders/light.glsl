// Sun, two sky colours, soft shadows and fog, fed by global values in linear colours.
uniform vec3 _SunDirection;
uniform vec4 _SunLightColor;
uniform vec4 _UpSkyColor;
uniform vec4 _DownSkyColor;
uniform float _ShadowGlobalIntensity;
uniform float _RimLightIntensity;
uniform float _SpecularFade;
uniform vec4 zorvik_FogParams;
uniform vec4 zorvik_FogColor;

uniform sampler2DShadow _SunShadowMap;
uniform mat4 _SunShadowMatrix;
// Texel size, where the shadow begins to fade, its end; all 0 without shadows.
uniform vec4 _SunShadowParams;

vec3 SkyLight(vec3 normal)
{
    return mix(_DownSkyColor.rgb, _UpSkyColor.rgb, normal.y * 0.5 + 0.5);
}

float SunShadow(vec3 place, vec3 normal)
{
    if (_SunShadowParams.z <= 0.0) return 1.0;
    float away = distance(place, _CameraPosition);
    if (away >= _SunShadowParams.z) return 1.0;
    vec3 at = (_SunShadowMatrix * vec4(place + normal * _SunShadowParams.w, 1.0)).xyz;
    if (any(lessThan(at, vec3(0.0))) || any(greaterThan(at, vec3(1.0)))) return 1.0;
    float texel = _SunShadowParams.x, lit = 0.0;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++) lit += texture(_SunShadowMap, vec3(at.xy + vec2(x, y) * texel * 1.25, at.z));
    float fade = smoothstep(_SunShadowParams.y, _SunShadowParams.z, away);
    return mix(1.0 - _ShadowGlobalIntensity * (1.0 - lit / 9.0), 1.0, fade);
}

vec3 Fog(vec3 color, vec3 place)
{
    float away = distance(place, _CameraPosition), clear = 1.0;
    if (ZORVIK_FOG_LINEAR) clear = away * zorvik_FogParams.z + zorvik_FogParams.w;
    else if (ZORVIK_FOG_EXP) clear = exp2(-away * zorvik_FogParams.y);
    else if (ZORVIK_FOG_EXP2) clear = exp2(-away * away * zorvik_FogParams.x * zorvik_FogParams.x);
    return mix(ToLinear(zorvik_FogColor.rgb), color, clamp(clear, 0.0, 1.0));
}

// Without a compositer behind it, a surface converts its colour back itself.
vec4 Output(vec3 color, float alpha)
{
    return vec4(_HDR_ON ? color : FromLinear(color), alpha);
}
