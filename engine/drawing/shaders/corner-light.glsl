// Lighting per vertex, for surfaces with enough vertices, where lighting per pixel is too slow. Includes the fog.
#if defined(COARSE_LIGHT) && defined(VERTEX)
uniform vec4 _Emission;
uniform float _Gloss;
uniform float _Shine;

vec3 Glance(vec3 n, vec3 toEye, float gloss, vec2 ofSky)
{
    float edge = pow(1.0 - max(dot(n, toEye), 0.0), 4.0);
    float sun = pow(max(dot(n, normalize(_SunDirection + toEye)), 0.0), mix(8.0, 200.0, gloss)) * mix(0.4, 3.0, gloss) * step(0.0, dot(n, _SunDirection));
    return (_SunLightColor.rgb * sun + SkyLight(reflect(-toEye, n)) * (ofSky.x + edge * ofSky.y)) * _SpecularFade;
}

// Light that is added regardless of the surface's colour.
vec3 Shine(vec3 place, vec3 n, vec3 glance)
{
    vec3 rim = _UpSkyColor.rgb * pow(1.0 - max(dot(n, normalize(_CameraPosition - place)), 0.0), 4.0) * _RimLightIntensity * 0.12;
    return mix(Haze(place), glance + rim + ToLinear(_Emission.rgb), Clearness(place));
}

vec3 Lit(vec3 place, vec3 n)
{
    return (_SunLightColor.rgb * smoothstep(-0.12, 1.0, dot(n, _SunDirection)) * 1.1 + LocalLight(place, n)) * Clearness(place);
}
#endif
