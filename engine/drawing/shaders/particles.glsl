// Soft particle sprites that face the camera. Uv0 holds the corner (-1 to 1), half the width and the rotation in radians;
// Uv1 is the vector along which a sprite is stretched.
#include "light.glsl"

VARYING vec2 corner;
VARYING vec4 tint;
// With COARSE_LIGHT the lighting is computed per vertex and included in the tint.
#ifndef COARSE_LIGHT
VARYING vec3 place;
VARYING vec3 bulge;
VARYING vec4 screen;
VARYING float shadow;
#endif

uniform sampler2D _MainTex;
uniform vec4 _Color;
uniform float _Roundness;
uniform float _Softness;
uniform sampler2D _CameraDepthTexture;

// Distance in metres below which particles fade out. Glowing ones would dazzle close up, so they fade earlier.
#ifdef GLOW
const float NEAREST = 3.0;
#else
const float NEAREST = 0.8;
#endif

// Light passes through dust and smoke, so the far side is darker but never black.
vec3 LightOn(vec3 n, float shadow)
{
    float sun = dot(n, _SunDirection) * 0.5 + 0.5;
    return _SunLightColor.rgb * (sun * 0.8 + 0.35) * shadow + SkyLight(n);
}

#ifdef VERTEX
void main()
{
    vec3 centre = (_ObjectToWorld * vec4(_Position, 1.0)).xyz;
    mat3 eye = transpose(mat3(_View));
    vec3 right = eye[0], up = eye[1], toEye = eye[2];
    float width = _Uv0.z * length(_ObjectToWorld[0].xyz), height = width;
    vec3 way = mat3(_ObjectToWorld) * _Uv1.xyz;
    float reach = length(way);
    if (reach > 1e-4)
    {
        // A stretched sprite lies along the vector and turns about it towards the camera. It stays square if the vector points at the camera.
        vec3 along = way / reach, side = cross(along, normalize(_CameraPosition - centre));
        float across = length(side);
        if (across > 1e-3)
        {
            right = side / across;
            up = along;
            height += reach * 0.5;
            centre -= way * 0.5;
        }
    }
    else
    {
        float s = sin(_Uv0.w), c = cos(_Uv0.w);
        vec3 turned = right * c + up * s;
        up = up * c - right * s;
        right = turned;
    }
    vec3 at = centre + right * (_Uv0.x * width) + up * (_Uv0.y * height), outward = right * _Uv0.x + up * _Uv0.y + toEye * 0.8;
    corner = _Uv0.xy;
    tint = _VertexColor * _Color;
    gl_Position = _ViewProjection * vec4(at, 1.0);
#ifdef COARSE_LIGHT
    vec3 color = ToLinear(tint.rgb);
    float clear = Clearness(at);
#ifdef GLOW
    color *= clear;
#else
    color = mix(ToLinear(zorvik_FogColor.rgb), color * LightOn(normalize(outward), 1.0), clear);
#endif
    tint = Output(color, tint.a * clamp((gl_Position.w - _CameraPlanes.x) / NEAREST, 0.0, 1.0));
#else
    place = at;
    bulge = outward;
    screen = gl_Position;
#ifdef GLOW
    shadow = 1.0;
#else
    shadow = SunShadow(centre, toEye);
#endif
#endif
}
#else
// Returns the distance in front of the camera in metres. _CameraPlanes holds the near and far planes and their inverses.
float Depth(float stored)
{
    return _Projection[3][3] > 0.5 ? mix(_CameraPlanes.x, _CameraPlanes.y, stored) : 1.0 / mix(_CameraPlanes.z, _CameraPlanes.w, stored);
}

void main()
{
    float round = clamp(1.0 - dot(corner, corner), 0.0, 1.0), soft = mix(1.0, round * round * (3.0 - 2.0 * round), _Roundness);
    vec4 surface = texture(_MainTex, corner * 0.5 + 0.5);
#ifdef COARSE_LIGHT
    _Result = vec4(tint.rgb * (_HDR_ON ? ToLinear(surface.rgb) : surface.rgb), tint.a * surface.a * soft);
#else
    surface *= tint;
    surface.a *= soft;
    // Particles fade out near surfaces and near the camera, instead of being cut off.
    float own = Depth(gl_FragCoord.z), behind = Depth(texture(_CameraDepthTexture, screen.xy / screen.w * 0.5 + 0.5).r);
    surface.a *= clamp((behind - own) / _Softness, 0.0, 1.0) * clamp((own - _CameraPlanes.x) / NEAREST, 0.0, 1.0);
    if (surface.a <= 0.002) discard;

    vec3 color = ToLinear(surface.rgb);
#ifdef GLOW
    color = Fog(color, place) - Fog(vec3(0.0), place);
#else
    color *= LightOn(normalize(bulge), shadow);
    color = Fog(color, place);
#endif
    _Result = Output(color, surface.a);
#endif
}
#endif
