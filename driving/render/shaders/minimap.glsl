// Objects on the ground, seen from above, in an area of the screen with soft edges.
VARYING vec2 uv;
VARYING vec2 place;
VARYING vec4 tint;

uniform mat4 _customUserMatrix;
uniform float _globalScaleFactor;
uniform float _blurAreaSize;
uniform vec4 _boxCenter;
uniform vec4 _boxSize;
uniform vec4 _Color;
uniform float _Shape;

#ifdef VERTEX
void main()
{
    vec3 seen = (_customUserMatrix * vec4(_Position, 1.0)).xyz;
    // Makes units equally long in both directions of the screen.
    place = seen.xz * _globalScaleFactor * vec2(_TargetSize.y / _TargetSize.x, 1.0);
    gl_Position = vec4((_boxCenter.xy + place) * 2.0 - 1.0, 0.0, 1.0);
    place = abs(place) / (_boxSize.xy * 0.5);
    uv = _Uv0.xy * 2.0 - 1.0;
    tint = _VertexColor * _Color;
}
#else
void main()
{
    float inside = smoothstep(0.0, max(_blurAreaSize, 0.001), 1.0 - max(place.x, place.y));
    float shape = 1.0;
    vec3 color = tint.rgb;
    // Shape 1 is a disc with a dark rim, shape 2 an arrow with a white rim, which points forwards.
    if (_Shape > 1.5)
    {
        float depth = min(1.0 - uv.y - abs(uv.x) * 2.0, uv.y + 1.0 - (1.0 - abs(uv.x)) * 0.6);
        shape = smoothstep(0.0, 0.12, depth);
        color = mix(vec3(1.0), color, smoothstep(0.2, 0.34, depth));
    }
    else if (_Shape > 0.5)
    {
        shape = smoothstep(1.0, 0.85, length(uv));
        color = mix(color * 0.25, color, smoothstep(0.85, 0.65, length(uv)));
    }
    _Result = vec4(color, tint.a * inside * shape);
}
#endif
