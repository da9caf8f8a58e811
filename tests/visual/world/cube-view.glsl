// Shows what lies in one direction of a cube texture, or the depth at a place of the camera's depth picture.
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
