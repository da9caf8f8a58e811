#include "light.glsl"

VARYING vec3 way;

uniform vec4 _ZenithColor;
uniform vec4 _HorizonColor;
uniform float _Clouds;
// With COARSE_LIGHT the clouds are read from a texture instead of computed.
uniform sampler2D _CloudTex;

#ifdef VERTEX
void main()
{
    way = _Position;
    if (REFLECTION_DPM_ON)
    {
        gl_Position = ToScreen(_CameraPosition + normalize(_Position) * _CameraPlanes.y * 0.999);
        return;
    }
    // Centred on the camera, and always at the far plane.
    vec4 clip = _Projection * vec4(mat3(_View) * _Position * _CameraPlanes.x * 4.0, 1.0);
    gl_Position = vec4(clip.xy, clip.w * 0.999999, clip.w);
}
#else
#ifdef COARSE_LIGHT
float Cloud(vec2 p)
{
    return texture(_CloudTex, p / 32.0).a;
}
#else
float Hash(vec2 p)
{
    return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453);
}

float Noise(vec2 p)
{
    vec2 cell = floor(p), at = fract(p);
    at = at * at * (3.0 - 2.0 * at);
    return mix(mix(Hash(cell), Hash(cell + vec2(1.0, 0.0)), at.x), mix(Hash(cell + vec2(0.0, 1.0)), Hash(cell + vec2(1.0, 1.0)), at.x), at.y);
}

float Cloud(vec2 p)
{
    return Noise(p) * 0.55 + Noise(p * 2.1 + 7.0) * 0.3 + Noise(p * 4.3 + 3.0) * 0.15;
}
#endif

void main()
{
    vec3 to = normalize(way);
    float height = max(to.y, 0.0);
    float facing = dot(to, _SunDirection), toSun = max(facing, 0.0);
    // Opposite the sun, the horizon is blue even in the evening.
    vec3 horizon = mix(ToLinear(_HorizonColor.rgb), _UpSkyColor.rgb * 1.4, 0.35 - 0.35 * facing);
    vec3 color = mix(horizon, ToLinear(_ZenithColor.rgb), 1.0 - pow(1.0 - height, 3.0));

    float disc = pow(toSun, 1200.0);
    vec3 seen = mat3(_View) * to, sun = mat3(_View) * _SunDirection;
    if (!REFLECTION_DPM_ON && toSun > 0.5 && seen.z * sun.z > 0.0)
    {
        // A wide field of view stretches everything away from the centre. Measuring on the screen keeps the sun round.
        vec2 aside = seen.xy / seen.z - sun.xy / sun.z;
        disc = exp(-600.0 * dot(aside, aside));
    }
    color += _SunLightColor.rgb * disc * 6.0 + SunGlow(toSun);

    if (_Clouds > 0.0 && to.y > 0.02)
    {
        vec2 at = to.xz / (to.y + 0.12) * 1.6 + _Time.y * 0.004;
        float thick = Cloud(at);
        float cover = smoothstep(1.02 - _Clouds * 0.88, 1.06 - _Clouds * 0.85, thick) * smoothstep(0.02, 0.2, to.y);
        if (cover > 0.0)
        {
            // The sides towards the sun and the zenith are bright. The others are in the cloud's own shade.
            vec2 toLight = _SunDirection.xz - 2.0 * _SunDirection.y * to.xz;
            float shade = clamp(0.45 + (Cloud(at + toLight * 0.3) - thick) * 6.0, 0.0, 1.0);
            vec3 cloud = _SunLightColor.rgb * mix(0.95, 0.16, shade) + _UpSkyColor.rgb;
            // Keeps the colour of strong evening light, which would otherwise turn white.
            color = mix(color, cloud / max(cloud.r * 0.75, 1.0), cover * 0.9);
        }
    }
    _Result = Output(color, 1.0);
}
#endif
