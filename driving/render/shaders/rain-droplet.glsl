// Drops on the image: their shapes, their refraction, a blur, and the final image.
VARYING vec2 uv;
VARYING vec4 tint;

uniform sampler2D _MainTex;
uniform sampler2D _RainDropletTex;
uniform sampler2D _DropletTex;
uniform sampler2D _FrameBufDownTex;
uniform sampler2D _DistortionTex;
uniform mat4 _ProjectionMatrix;
uniform float _DeformationPower;
uniform vec4 _DistortionParameters;
uniform vec4 _BlurDirection;
uniform vec4 _BlurParameters;
uniform vec4 _RefractionParams;

#ifdef VERTEX
void main()
{
    uv = _Uv0.xy;
    tint = _VertexColor;
#ifdef DROPS
    gl_Position = _ProjectionMatrix * vec4(_Position.x, _Position.z, 0.0, 1.0);
    // Drops fade in and out.
    tint.a *= smoothstep(0.0, 0.1, _Uv1.x) * smoothstep(1.0, 0.7, _Uv1.x);
#else
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
#endif
}
#elif defined(DROPS)
void main()
{
    vec2 wobble = (texture(_DistortionTex, uv * _DistortionParameters.x / _DistortionParameters.z).rg - 0.5) * _DistortionParameters.y;
    vec4 drop = texture(_RainDropletTex, clamp(uv + wobble, 0.0, 1.0));
    _Result = vec4(drop.rgb, drop.a * tint.a);
}
#elif defined(REFRACTION)
void main()
{
    vec4 drop = texture(_DropletTex, uv);
    float water = smoothstep(_RefractionParams.z * 0.5, _RefractionParams.z, drop.a);
    // A drop acts as a lens: the refraction increases towards its edge.
    vec2 lean = drop.rg / max(drop.a, 0.05) * 2.0 - 1.0;
    vec2 way = lean * (_RefractionParams.x + _RefractionParams.y * dot(lean, lean)) * _DeformationPower * 0.01;
    _Result = vec4(texture(_FrameBufDownTex, clamp(uv - way, 0.0, 1.0)).rgb * 1.06, water);
}
#elif defined(BLUR)
void main()
{
    vec2 texel = _BlurDirection.xy * _BlurParameters.x / vec2(textureSize(_MainTex, 0));
    _Result = texture(_MainTex, uv) * 0.4 + (texture(_MainTex, uv + texel) + texture(_MainTex, uv - texel)) * 0.3;
}
#else
void main()
{
    vec4 color = texture(_MainTex, uv), water = texture(_DropletTex, uv);
    _Result = vec4(mix(color.rgb, water.rgb, water.a), color.a);
}
#endif
