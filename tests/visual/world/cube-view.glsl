// Shows one direction of a cube texture, or the depth at a position in the camera's depth texture.
VARYING vec2 uv;

uniform samplerCube _Around;
uniform sampler2D _CameraDepthTexture;
uniform vec4 _Direction;
uniform float _ShowsDepth;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
    uv = _Uv0.xy;
}
#else
void main()
{
    _Result = _ShowsDepth > 0.0 ? vec4(texture(_CameraDepthTexture, uv).rrr, 1.0) : texture(_Around, _Direction.xyz);
}
#endif
