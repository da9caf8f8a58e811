// A ribbon that always faces the camera. Its vertices lie on a curve. Their colour is the position along the curve, their second texture coordinates
// are the side to which they are moved.
VARYING float along;
VARYING float aside;

uniform float _Radius;
uniform float _Completion;
uniform float _StartExtremityFade;
uniform float _EndExtremityFade;
uniform vec4 _Color;

#ifdef VERTEX
void main()
{
    vec3 place = (_ObjectToWorld * vec4(_Position, 1.0)).xyz, way = mat3(_ObjectToWorld) * _Tangent.xyz;
    vec3 across = normalize(cross(way, _CameraPosition - place) + vec3(1e-6));
    gl_Position = _ViewProjection * vec4(place + across * _Uv1.x * _Radius, 1.0);
    along = _VertexColor.r;
    aside = _Uv1.x;
}
#else
void main()
{
    if (along > _Completion) discard;
    float ends = smoothstep(0.0, max(_StartExtremityFade, 1e-4), along) * smoothstep(0.0, max(_EndExtremityFade, 1e-4), _Completion - along);
    _Result = vec4(_Color.rgb, _Color.a * ends * smoothstep(1.0, 0.6, abs(aside)));
}
#endif
