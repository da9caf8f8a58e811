#include "rough-map.glsl"

VARYING vec2 uv;

#ifdef FROM_CUBE
uniform samplerCube _MainTex;
#else
uniform sampler2D _MainTex;
uniform sampler2D _DPMFrontTex;
uniform sampler2D _DPMBackTex;
uniform mat4 _ParaboloidBasis;
uniform vec4 _BloomParameters;
uniform vec4 _BlurDirection;
#endif

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
    uv = _Uv0.xy;
}
#elif defined(FROM_CUBE)
void main()
{
    // This mip level averages texels that would be skipped otherwise.
    _Result = textureLod(_MainTex, FromRoughMap(uv), 2.0);
}
#elif defined(BLUR)
void main()
{
    const float weights[5] = float[](0.2270270, 0.1945946, 0.1216216, 0.0540541, 0.0162162);
    vec2 texel = _BlurDirection.xy * _BloomParameters.x * 2.0 / vec2(textureSize(_MainTex, 0));
    vec4 sum = texture(_MainTex, uv) * weights[0];
    for (int i = 1; i < 5; i++) sum += (texture(_MainTex, uv + texel * float(i)) + texture(_MainTex, uv - texel * float(i))) * weights[i];
    _Result = sum;
}
#else
void main()
{
    vec3 way = mat3(_ParaboloidBasis) * FromRoughMap(uv);
    bool isBack = way.z < 0.0;
    if (!isBack) way.xz = -way.xz;
    vec2 at = way.xy / (1.0 - way.z) * 0.5 + 0.5;
    _Result = isBack ? textureLod(_DPMBackTex, at, 0.0) : textureLod(_DPMFrontTex, at, 0.0);
}
#endif
