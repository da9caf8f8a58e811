#include "light.glsl"

VARYING vec3 place;
VARYING vec3 normal;
VARYING vec2 uv;
VARYING vec4 tint;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
uniform vec4 _Emission;
uniform float _Gloss;
uniform float _Shine;

// Precomputed visibility of the sky: in the alpha of the vertex colours, and finer in a lightmap that holds four pieces of ground,
// one per colour channel. The integer parts of the second texture coordinates select the piece.
#ifdef BAKED_SKY
VARYING vec2 baked;
uniform sampler2D _Lightmap;
uniform vec4 _LightmapScaleOffset;

// For objects on a single piece: its channel.
uniform vec4 lightmapChannelMask;
#endif

#ifdef VERTEX
void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = ToScreen(world.xyz);
#ifndef DEPTH_ONLY
    place = world.xyz;
    normal = ToWorldNormal(_Normal);
    uv = _Uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = _VertexColor * _Color;
#ifdef BAKED_SKY
    baked = _Uv1.xy * _LightmapScaleOffset.xy + _LightmapScaleOffset.zw;
#endif
#endif
}
#else

#ifndef OWN_SURFACE
vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine) { return texture(_MainTex, uv) * tint; }
#endif

#ifndef MIRRORS
vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss) { return SkyLight(way) * (0.3 + edge * 2.0); }
#endif

float OpenSky()
{
#ifdef BAKED_SKY
    float open = tint.a;
    if (RUNTIME_LIGHTMAP_ON)
    {
        vec4 pieces = texture(_Lightmap, baked);
        float known = dot(lightmapChannelMask, vec4(1.0));
        if (known == 1.0) open *= dot(pieces, lightmapChannelMask);
        else open *= baked.y < 1.0 ? (baked.x < 1.0 ? pieces.r : pieces.g) : (baked.x < 1.0 ? pieces.b : pieces.a);
    }
    return open;
#else
    return 1.0;
#endif
}

#ifndef OWN_FINISH
// Final adjustment of a lit colour, before the fog.
vec4 Finish(vec3 color, float alpha, float facingEye) { return vec4(color, alpha); }
#endif

void main()
{
#ifdef DEPTH_ONLY
    _Result = vec4(0.0);
#else
    vec3 n = normalize(normal), toEye = normalize(_CameraPosition - place);
    float gloss = _Gloss, strength = _Shine;
    vec4 surface = SurfaceColor(max(dot(n, toEye), 0.0), gloss, strength);
    vec3 albedo = ToLinear(surface.rgb);
    float openSky = OpenSky();
#ifdef BAKED_SKY
    surface.a = 1.0;
#endif

    // Light wraps slightly around edges, which keeps low-poly shapes soft.
    float facing = dot(n, _SunDirection);
    float sun = smoothstep(-0.12, 1.0, facing) * 1.1;
    float shadow = facing > -0.12 ? SunShadow(place, n) : 1.0;
    float mirrored = 1.0;
#ifdef OWN_SHADOW
    shadow *= MeasuredShadow(place);
    mirrored = _shadow.y;
#ifdef SUN_SHADOWS
    if (ZORVIK_SHADOWMAP && facing > -0.12) shadow = min(shadow, 1.0 - _ShadowGlobalIntensity * (1.0 - OwnShadow(place, n * 0.02)));
#endif
#endif
    vec3 light = _SunLightColor.rgb * sun * shadow + SkyLight(n) * openSky + LocalLight(place, n);

    vec3 halfway = normalize(_SunDirection + toEye);
    float edge = pow(1.0 - max(dot(n, toEye), 0.0), 4.0);
    float shine = pow(max(dot(n, halfway), 0.0), mix(8.0, 200.0, gloss)) * mix(0.4, 3.0, gloss);
    vec3 glance = _SunLightColor.rgb * shine * shadow * step(0.0, facing) + Mirrored(place, reflect(-toEye, n), edge, gloss) * mirrored;

    vec3 color = albedo * light + glance * strength * _SpecularFade + _UpSkyColor.rgb * edge * _RimLightIntensity * 0.12 + ToLinear(_Emission.rgb);
    vec4 finished = Finish(color, surface.a, max(dot(n, toEye), 0.0));
    _Result = Output(Fog(finished.rgb, place), finished.a);
#endif
}
#endif
