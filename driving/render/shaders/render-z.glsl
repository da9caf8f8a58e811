// The distance of objects from a light. Colour targets store the depth in three colour channels.
#ifdef VERTEX
void main() { gl_Position = _ViewProjection * (_ObjectToWorld * vec4(_Position, 1.0)); }
#else
#ifdef BIASED
uniform float shadowsDepthBias;
#else
const float shadowsDepthBias = 0.0;
#endif

void main()
{
    vec3 parts = fract(min(gl_FragCoord.z + shadowsDepthBias, 0.99999) * vec3(1.0, 255.0, 65025.0));
    _Result = vec4(parts - vec3(parts.yz / 255.0, 0.0), 1.0);
}
#endif
