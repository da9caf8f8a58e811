// A flat image of an object on the ground. It rotates about its foot to face the camera, and is lit by the shape in its normal map.
#include "light.glsl"

VARYING vec3 place;
VARYING vec3 right;
VARYING vec2 uv;
VARYING vec4 tint;

uniform sampler2D _MainTex;
uniform sampler2D _NormalTex;
uniform vec4 _Color;
// 1 for merged billboards. The tangent of each vertex is then the position of the billboard's foot, with a w of 0 if the billboard doesn't rotate.
uniform float _tangentPosition;

#ifdef VERTEX
void main()
{
    vec3 world = (_ObjectToWorld * vec4(_Position, 1.0)).xyz;
    vec4 foot = _tangentPosition > 0.5 ? _Tangent : vec4(_ObjectToWorld[3].xyz, 1.0);
    vec2 away = foot.xz - _CameraPosition.xz;
    vec3 forward = foot.w > 0.5 ? vec3(away.x, 0.0, away.y) / max(length(away), 1e-4) : vec3(0.0, 0.0, 1.0);
    right = vec3(forward.z, 0.0, -forward.x);
    vec3 offset = world - foot.xyz;
    place = foot.xyz + right * offset.x + vec3(0.0, offset.y, 0.0) + forward * offset.z;
    gl_Position = _ViewProjection * vec4(place, 1.0);
    uv = _Uv0.xy;
    tint = _VertexColor * _Color;
}
#else
void main()
{
    vec4 surface = texture(_MainTex, uv) * tint;
    // Keeps the soft outline one pixel wide at any size.
    float alpha = clamp((surface.a - 0.5) / max(fwidth(surface.a), 0.01) + 0.5, 0.0, 1.0);
    if (alpha < 0.1) discard;

    vec3 shape = texture(_NormalTex, uv).xyz * 2.0 - 1.0;
    vec3 n = normalize(right * shape.x + vec3(0.0, shape.y, 0.0) + vec3(right.z, 0.0, -right.x) * shape.z);
    float facing = dot(n, _SunDirection), sun = smoothstep(-0.12, 1.0, facing) * 1.1;
    vec3 light = _SunLightColor.rgb * sun * SunShadow(place, n) + SkyLight(n) + LocalLight(place, n);
    _Result = Output(Fog(ToLinear(surface.rgb) * light, place), alpha);
}
#endif
