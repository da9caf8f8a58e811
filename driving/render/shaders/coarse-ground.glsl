// A faster variant of the ground. It computes light, highlights and fog per vertex, because the meshes have enough vertices.
#ifdef COARSE_LIGHT
VARYING vec4 uv;
VARYING vec4 tint;
VARYING vec3 lit;
VARYING vec3 sky;
VARYING vec3 shine;
// Used only in the rain: the reflection in water, then the position in the water's texture and the amount of water.
VARYING vec3 mirrored;
VARYING vec3 puddle;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
uniform sampler2D _Lightmap;
uniform vec4 _LightmapScaleOffset;
uniform vec4 lightmapChannelMask;
uniform sampler2D _WetTexture;
uniform vec4 _WetTextureTiling;
uniform float _RainLevel;
uniform float _Absorption;

#ifdef VERTEX
void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = ToScreen(world.xyz);
#ifndef DEPTH_ONLY
    vec3 n = ToWorldNormal(_Normal), toEye = normalize(_CameraPosition - world.xyz);
    uv = vec4(_Uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw, _Uv1.xy * _LightmapScaleOffset.xy + _LightmapScaleOffset.zw);
    // Textured materials are brighter because the finer variant applies the texture twice.
    tint = _VertexColor * sqrt(_Color);
    lit = Lit(world.xyz, n);
    sky = SkyLight(n) * Clearness(world.xyz);
    shine = Shine(world.xyz, n, Glance(n, toEye, _Gloss, vec2(0.3, 2.0)) * _Shine);
    if (_MODE_WET)
    {
        float wet = clamp(_RainLevel, 0.0, 1.0), flatness = smoothstep(0.8, 0.98, n.y);
        tint.rgb *= 1.0 - 0.3 * wet * mix(0.5, 1.0, flatness);
        mirrored = Shine(world.xyz, n, Glance(n, toEye, 0.9, vec2(0.06, 0.9)));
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
