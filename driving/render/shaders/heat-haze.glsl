// Distorts the image behind hot air.
VARYING vec2 uv;

uniform sampler2D _ZorvikGrabBuffer;
uniform float _Acceleration;
uniform vec4 _Scale;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * (_ObjectToWorld * vec4(_Position.xy * _Scale.xy, _Position.z, 1.0));
    uv = _Uv0.xy;
}
#else
float Noise(vec2 at)
{
    vec2 cell = floor(at), inside = fract(at);
    inside = inside * inside * (3.0 - 2.0 * inside);
    vec4 corners = fract(sin(vec4(dot(cell, vec2(127.1, 311.7))) + vec4(0.0, 127.1, 311.7, 438.8)) * 43758.5453);
    return mix(mix(corners.x, corners.y, inside.x), mix(corners.z, corners.w, inside.x), inside.y);
}

void main()
{
#ifdef HAZE
    vec2 at = uv * _Scale.xy * 7.0 - vec2(0.0, _Time.y * 5.0), middle = uv * 2.0 - 1.0;
    float strength = _Acceleration * smoothstep(1.0, 0.3, length(middle));
    vec2 bend = vec2(Noise(at), Noise(at + 31.0)) - 0.5, size = vec2(textureSize(_ZorvikGrabBuffer, 0));
    // Distant haze is smaller and distorts less.
    vec2 screen = gl_FragCoord.xy / size, reach = vec2(size.y / size.x, 1.0) * min(0.01, 0.05 * gl_FragCoord.w);
    _Result = vec4(texture(_ZorvikGrabBuffer, screen + bend * reach * strength).rgb, min(strength * 4.0, 1.0));
#else
    _Result = vec4(0.0);
#endif
}
#endif
