// The sun's reflections in a lens. The camera's image has an alpha of 0 where the sun's square is visible.
VARYING vec2 uv;
VARYING vec4 tint;

uniform sampler2D _MainTex;
uniform sampler2D _LensFlareTex;
uniform vec4 _SunScreenCenter;
uniform float _kernelOffsetSize;

#ifdef VERTEX
void main()
{
#ifdef OCCLUDER
    gl_Position = _ViewProjection * (_ObjectToWorld * vec4(_Position, 1.0));
#else
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
    // The offset is in pixels of the screen, which is four times as wide as this image.
    vec2 dots = _kernelOffsetSize / (4.0 * vec2(textureSize(_MainTex, 0)));
    float seen = 0.0;
    for (int x = -2; x <= 2; x++)
        for (int y = -2; y <= 2; y++)
        {
            vec2 at = _SunScreenCenter.xy + vec2(x, y) * 0.4 * dots;
            if (all(greaterThan(at, vec2(0.0))) && all(lessThan(at, vec2(1.0)))) seen += 1.0 - textureLod(_MainTex, at, 0.0).a;
        }
    tint = vec4(_VertexColor.rgb, _VertexColor.a * seen / 25.0);
#endif
    uv = _Uv0.xy;
}
#elif defined(OCCLUDER)
void main()
{
    _Result = vec4(0.0);
}
#else
void main()
{
    vec4 color = texture(_LensFlareTex, uv);
    _Result = vec4(sqrt(ToLinear(color.rgb * tint.rgb) * color.a * tint.a * 0.25), 1.0);
}
#endif
