// Sun, two sky colours, soft shadows and fog, from global uniforms with linear colours.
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
// Texel size, distances where the shadow starts to fade and where it ends, normal offset. All 0 without shadows.
uniform vec4 _SunShadowParams;

vec3 SkyLight(vec3 normal)
{
    return mix(_DownSkyColor.rgb, _UpSkyColor.rgb, normal.y * 0.5 + 0.5);
}

float SunShadow(vec3 place, vec3 normal)
{
#ifndef SUN_SHADOWS
    return 1.0;
#else
    if (_SunShadowParams.z <= 0.0) return 1.0;
    float away = distance(place, _CameraPosition);
    if (away >= _SunShadowParams.z) return 1.0;
    vec3 at = (_SunShadowMatrix * vec4(place + normal * _SunShadowParams.w, 1.0)).xyz;
    if (any(lessThan(at, vec3(0.0))) || any(greaterThan(at, vec3(1.0)))) return 1.0;

    // Tent filter over 5 x 5 texels with nine filtered samples, for smooth edges.
    vec2 texels = at.xy / _SunShadowParams.x, cell = floor(texels + 0.5), s = texels + 0.5 - cell;
    vec2 weightA = 4.0 - 3.0 * s, weightC = 1.0 + 3.0 * s;
    vec2 a = (3.0 - 2.0 * s) / weightA - 2.0, b = (3.0 + s) / 7.0, c = s / weightC + 2.0;
    vec3 x = vec3(a.x, b.x, c.x), y = vec3(a.y, b.y, c.y), weightX = vec3(weightA.x, 7.0, weightC.x), weightY = vec3(weightA.y, 7.0, weightC.y);
    float lit = 0.0;
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++)
            lit += weightX[column] * weightY[row] * texture(_SunShadowMap, vec3((cell - 0.5 + vec2(x[column], y[row])) * _SunShadowParams.x, at.z));
    float fade = smoothstep(_SunShadowParams.y, _SunShadowParams.z, away);
    return mix(1.0 - _ShadowGlobalIntensity * (1.0 - lit / 144.0), 1.0, fade);
#endif
}

// For objects with a shadow map of their own, finer than the scene's. The matrix returns coordinates from -1 to 1.
#ifdef OWN_SHADOW
uniform sampler2DShadow _VehicleShadowMap;
uniform mat4 shadowMatrix;
uniform float shadowsDepthBias;

float OwnShadow(vec3 place, vec3 offset)
{
    vec3 at = (shadowMatrix * vec4(place + offset, 1.0)).xyz * 0.5 + 0.5;
    if (any(lessThan(at, vec3(0.0))) || any(greaterThan(at, vec3(1.0)))) return 1.0;
    vec2 texel = 0.75 / vec2(textureSize(_VehicleShadowMap, 0));
    float lit = 0.0;
    for (int i = 0; i < 4; i++)
        lit += texture(_VehicleShadowMap, vec3(at.xy + texel * vec2(i < 2 ? -1.0 : 1.0, i % 2 == 0 ? -1.0 : 1.0), at.z - shadowsDepthBias));
    return lit * 0.25;
}

// Precomputed shade at the object's position: sunlight, and strength of reflections.
uniform vec4 _shadow;

// Used beyond the range of the scene's shadows.
float MeasuredShadow(vec3 place)
{
    float beyond = _SunShadowParams.z <= 0.0 ? 1.0 : smoothstep(_SunShadowParams.y, _SunShadowParams.z, distance(place, _CameraPosition));
    return 1.0 - _ShadowGlobalIntensity * (1.0 - _shadow.x) * beyond;
}
#endif

// The only light besides the sun: the headlights nearest to the main camera.
uniform vec4 _LocalLightColor0;
uniform vec4 _LocalLightPosition0;
// Towards the light, against its beam.
uniform vec4 _LocalLightDirection0;
// Cosines of the half angles of the cone and its bright core, then the squares of the range and of the distance where the light starts to fade.
uniform vec4 _LocalLightFallOff0;

vec3 LocalLight(vec3 place, vec3 normal)
{
    if (!(LOCALLIGHT_POINT || LOCALLIGHT_SPOT)) return vec3(0.0);
    vec3 way = _LocalLightPosition0.xyz - place;
    float square = dot(way, way);
    way *= inversesqrt(max(square, 1e-6));
    float light = clamp((_LocalLightFallOff0.z - square) / max(_LocalLightFallOff0.z - _LocalLightFallOff0.w, 1e-4), 0.0, 1.0);
    if (LOCALLIGHT_SPOT) light *= smoothstep(_LocalLightFallOff0.x, _LocalLightFallOff0.y, dot(way, _LocalLightDirection0.xyz));
    return _LocalLightColor0.rgb * light * max(dot(normal, way) * 0.85 + 0.15, 0.0);
}

// Fraction of a colour that remains visible through the fog.
float Clearness(vec3 place)
{
    float away = distance(place, _CameraPosition), clear = 1.0;
    if (ZORVIK_FOG_LINEAR) clear = away * zorvik_FogParams.z + zorvik_FogParams.w;
    else if (ZORVIK_FOG_EXP) clear = exp2(-away * zorvik_FogParams.y);
    else if (ZORVIK_FOG_EXP2) clear = exp2(-away * away * zorvik_FogParams.x * zorvik_FogParams.x);
    return clamp(clear, 0.0, 1.0);
}

// The glow around the sun, in the sky and in the haze before distant objects.
vec3 SunGlow(float toSun)
{
    float wide = toSun * toSun * toSun * toSun, near = wide * wide * wide;
    return _SunLightColor.rgb * (near * near * 0.16 + wide * 0.14);
}

// Bluer than the sky at the horizon, so that mountains stand out in layers. The limit keeps the haze of a dark hall dark.
vec3 Haze(vec3 place)
{
    float facing = dot(normalize(place - _CameraPosition), _SunDirection);
    vec3 horizon = ToLinear(zorvik_FogColor.rgb);
    return min(mix(horizon, _UpSkyColor.rgb, 0.65 - 0.2 * facing) + SunGlow(max(facing, 0.0)), horizon * 2.5);
}

vec3 Fog(vec3 color, vec3 place) { return mix(Haze(place), color, Clearness(place)); }

// Without a compositing pass, the surface shader converts its colour back itself.
vec4 Output(vec3 color, float alpha)
{
    return vec4(_HDR_ON ? color : FromLinear(Soften(color)), alpha);
}

// For reflections, projects a hemisphere of the surroundings onto a disc.
vec4 ToScreen(vec3 place)
{
    if (!REFLECTION_DPM_ON) return _ViewProjection * vec4(place, 1.0);
    vec3 eye = (_View * vec4(place, 1.0)).xyz;
    float away = max(length(eye), 1e-4);
    vec3 way = eye / away;
    return vec4(way.xy / max(1.0 - way.z, 1e-3) * _Projection[1][1], (away - _CameraPlanes.x) / (_CameraPlanes.y - _CameraPlanes.x) * 2.0 - 1.0, 1.0);
}
