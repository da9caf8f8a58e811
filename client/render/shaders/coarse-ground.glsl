// The same ground where every dot counts. It has so many corners that light, shine and fog may be found there.
#ifdef COARSE_LIGHT
VARYING vec4 uv;
VARYING vec4 tint;
VARYING vec3 lit;
VARYING vec3 sky;
VARYING vec3 shine;
// What water shows, and where it lies; only in the rain.
VARYING vec3 mirrored;
VARYING vec3 puddle;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
uniform vec4 _Emission;
uniform float _Gloss;
uniform float _Shine;
uniform sampler2D _Lightmap;
uniform vec4 _LightmapScaleOffset;
uniform vec4 lightmapChannelMask;
uniform sampler2D _WetTexture;
uniform vec4 _WetTextureTiling;
uniform float _RainLevel;
uniform float _Absorption;

#ifdef VERTEX
vec3 Glance(vec3 n, vec3 toEye, float facing, float gloss, vec2 ofSky)
{
    float edge = pow(1.0 - max(dot(n, toEye), 0.0), 4.0);
    float sun = pow(max(dot(n, normalize(_SunDirection + toEye)), 0.0), mix(8.0, 200.0, gloss)) * mix(0.4, 3.0, gloss) * step(0.0, facing);
    return (_SunLightColor.rgb * sun + SkyLight(reflect(-toEye, n)) * (ofSky.x + edge * ofSky.y)) * _SpecularFade;
}

void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = ToScreen(world.xyz);
#ifndef DEPTH_ONLY
    vec3 n = ToWorldNormal(_Normal), toEye = normalize(_CameraPosition - world.xyz);
    uv = vec4(_Uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw, _Uv1.xy * _LightmapScaleOffset.xy + _LightmapScaleOffset.zw);
    tint = _VertexColor * _Color;
    float facing = dot(n, _SunDirection), clear = Clearness(world.xyz);
    lit = (_SunLightColor.rgb * smoothstep(-0.12, 1.0, facing) * 1.1 + LocalLight(world.xyz, n)) * clear;
    sky = SkyLight(n) * clear;
    vec3 rim = _UpSkyColor.rgb * pow(1.0 - max(dot(n, toEye), 0.0), 4.0) * _RimLightIntensity * 0.12 + ToLinear(_Emission.rgb);
    shine = mix(ToLinear(zorvik_FogColor.rgb), Glance(n, toEye, facing, _Gloss, vec2(0.3, 2.0)) * _Shine + rim, clear);
    if (_MODE_WET)
    {
        float wet = clamp(_RainLevel, 0.0, 1.0), flatness = smoothstep(0.8, 0.98, n.y);
        tint.rgb *= 1.0 - 0.3 * wet * mix(0.5, 1.0, flatness);
        mirrored = mix(ToLinear(zorvik_FogColor.rgb), Glance(n, toEye, facing, 0.9, vec2(0.06, 0.9)) + rim, clear);
        puddle = vec3(world.xz * _WetTextureTiling.xy, wet * flatness * (1.0 - _Absorption));
    }
#endif
}
#else
float OpenSky()
{
    if (!RUNTIME_LIGHTMAP_ON) return tint.a;
    vec4 pieces = texture(_Lightmap, uv.zw);
    if (dot(lightmapChannelMask, vec4(1.0)) == 1.0) return tint.a * dot(pieces, lightmapChannelMask);
    return tint.a * (uv.w < 1.0 ? (uv.z < 1.0 ? pieces.r : pieces.g) : (uv.z < 1.0 ? pieces.b : pieces.a));
}

void main()
{
#ifdef DEPTH_ONLY
    _Result = vec4(0.0);
#else
    vec3 color = ToLinear(texture(_MainTex, uv.xy).rgb * tint.rgb) * (lit + sky * OpenSky());
    if (_MODE_WET) color += mix(shine, mirrored, texture(_WetTexture, puddle.xy).r * puddle.z);
    else color += shine;
    _Result = Output(color, 1.0);
#endif
}
#endif
#endif
