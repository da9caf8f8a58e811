// Draws a camera's image to its part of the screen and adds all effects. PLAIN is a faster variant without any effects except bloom.
VARYING vec2 uv;

uniform sampler2D _MainTex;
uniform mat4 _Viewport;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * (_Viewport * vec4(_Position, 1.0));
    uv = _Uv0.xy;
}
#elif defined(COPY)
void main()
{
    _Result = texture(_MainTex, uv);
}
#else
uniform sampler2D _DepthOfFieldTex;
uniform sampler2D _BloomTex;
uniform sampler2D _LightShaftTex;
uniform sampler2D _LensFlareTex;
uniform sampler2D _VignetteTex;
uniform float _Exposure;
uniform float _VignettePower;
uniform float _GrainIntensity;
uniform float _GrainVarianceSquared;

vec3 Added(sampler2D light)
{
    vec3 stored = texture(light, uv).rgb;
    return stored * stored * 4.0;
}

vec3 Filmic(vec3 x)
{
    return (x * (0.15 * x + 0.05) + 0.004) / (x * (0.15 * x + 0.5) + 0.06) - 0.0667;
}

float Noise(vec2 at)
{
    return fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453);
}

void main()
{
    vec4 color = texture(_MainTex, uv);
    vec3 light = _HDR_ON ? color.rgb : ToLinear(color.rgb);
    if (!PLAIN && DEPTH_OF_FIELD_ON)
    {
        vec4 blurred = texture(_DepthOfFieldTex, uv);
        light = mix(light, blurred.rgb, blurred.a);
    }
    light *= _Exposure;

    vec3 glow = vec3(0.0);
    if (BLOOM_ON) glow += Added(_BloomTex);
    if (!PLAIN && LIGHTSHAFT_ON) glow += Added(_LightShaftTex);
    if (!PLAIN && LENSFLARE_ON) glow += Added(_LensFlareTex);
    // White areas can't become brighter.
    light += _HDR_ON ? glow : glow * (1.0 - min(light, vec3(1.0)));

    if (PLAIN) {}
    else if (TONEMAP_REINHARD) light = light / (1.0 + light);
    else if (TONEMAP_UNCHARTED) light = Filmic(light * 2.0) / Filmic(vec3(11.2));
    else if (TONEMAP_ACES_FITTED) light = light * (2.51 * light + 0.03) / (light * (2.43 * light + 0.59) + 0.14);
    // Without a high dynamic range, the surface shaders have already done this.
    else if (_HDR_ON) light = Soften(light);

    color.rgb = FromLinear(light);
    if (!PLAIN && VIGNETTING_ON) color.rgb *= pow(texture(_VignetteTex, uv).r, _VignettePower);
    if (!PLAIN && FILMGRAIN_ON)
    {
        vec2 grain = gl_FragCoord.xy + fract(_Time.y * 7.0) * 61.0;
        float dots = Noise(grain) + Noise(grain + 17.0) + Noise(grain + 43.0) - 1.5;
        color.rgb += dots * 0.35 * _GrainIntensity * _GrainVarianceSquared * (1.0 - 0.6 * color.rgb);
    }
    _Result = vec4(color.rgb, _ALPHA_ON ? color.a : 1.0);
}
#endif
