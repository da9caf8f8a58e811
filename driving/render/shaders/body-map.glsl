// The position on the car's body for each texel of its livery, in the car's local space in metres.
VARYING vec3 place;

uniform mat4 _WorldToCar;

#ifdef VERTEX
void main()
{
    place = (_WorldToCar * _ObjectToWorld * vec4(_Position, 1.0)).xyz;
    gl_Position = vec4(_Uv0.xy * 2.0 - 1.0, 0.0, 1.0);
}
#else
void main()
{
    _Result = vec4(place, 1.0);
}
#endif
