// A projected image, drawn as light over the objects that it hits.
VARYING vec4 seen;
VARYING float facing;

uniform mat4 _ProjectorMatrix;
uniform vec4 _ProjectorDirection;
uniform sampler2D _MainTex;
uniform vec4 _Color;

#ifdef VERTEX
void main()
{
    vec4 world = _ObjectToWorld * vec4(_Position, 1.0);
    gl_Position = _ViewProjection * world;
    seen = _ProjectorMatrix * world;
    facing = dot(ToWorldNormal(_Normal), -_ProjectorDirection.xyz);
}
#else
void main()
{
    vec2 place = seen.xy / seen.w;
    if (seen.w <= 0.0 || any(lessThan(place, vec2(0.0))) || any(greaterThan(place, vec2(1.0)))) discard;
    vec4 picture = texture(_MainTex, place) * _Color;
    _Result = vec4(picture.rgb, picture.a * clamp(facing * 2.0, 0.0, 1.0));
}
#endif
