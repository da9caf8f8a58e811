// Included in every shader. Colours are squared before lighting, and the root is taken on output. Nothing else converts them.
#ifdef VERTEX
in vec3 _Position;
in vec3 _Normal;
in vec4 _Tangent;
in vec4 _VertexColor;
in vec4 _Uv0;
in vec4 _Uv1;
in vec4 _Uv2;
in vec4 _Uv3;
// The depth of ghosts is drawn first, by another program. Both must compute exactly the same positions, or the ghosts get flickering holes.
invariant gl_Position;
#else
out vec4 _Result;
#endif

uniform mat4 _ObjectToWorld;
#if defined(VERTEX) && defined(CUSTOM_MATRIX)
// A mesh merged from moving parts. Each vertex contains the index of its part.
uniform mat4 _matrices[16];
mat4 PlaceOfPart() { return CUSTOM_MATRIX ? _matrices[int(_Uv3.x * 15.0 + 0.5)] : _ObjectToWorld; }
#define _ObjectToWorld PlaceOfPart()
#endif
uniform mat4 _View;
uniform mat4 _Projection;
uniform mat4 _ViewProjection;
uniform vec3 _CameraPosition;
uniform vec4 _CameraPlanes;
uniform vec4 _TargetSize;
// Game time, animation time and real time in seconds, then the frame count.
uniform vec4 _Time;

// Also correct for non-uniformly scaled or mirrored objects.
vec3 ToWorldNormal(vec3 normal)
{
    vec3 x = _ObjectToWorld[0].xyz, y = _ObjectToWorld[1].xyz, z = _ObjectToWorld[2].xyz;
    vec3 across = cross(y, z);
    float side = sign(dot(x, across));
    return normalize(side * (across * normal.x + cross(z, x) * normal.y + cross(x, y) * normal.z));
}

vec3 ToLinear(vec3 color) { return color * color; }
vec3 FromLinear(vec3 color) { return sqrt(max(color, vec3(0.0))); }

// Bright colours approach white gradually instead of being clipped.
vec3 Soften(vec3 color)
{
    vec3 over = max(color - 0.75, vec3(0.0));
    return min(color, vec3(0.75)) + 0.25 * over / (over + 0.25);
}
