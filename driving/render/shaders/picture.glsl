// Shared by all effects on whole images.
VARYING vec2 uv;

uniform sampler2D _MainTex;
uniform vec4 _BlurDirection;

// Textures for glowing light store values up to four times white, with more precision in dark areas.
vec3 PackLight(vec3 light) { return sqrt(light * 0.25); }
vec3 UnpackLight(vec3 stored) { return stored * stored * 4.0; }

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
    uv = _Uv0.xy;
}
#else
// Five samples cover nine texels, because each of the outer four lies between two texels.
vec4 BlurLight(float size)
{
    vec2 texel = _BlurDirection.xy * size / vec2(textureSize(_MainTex, 0));
    vec3 light = UnpackLight(texture(_MainTex, uv).rgb) * 0.227;
    light += (UnpackLight(texture(_MainTex, uv + texel * 1.385).rgb) + UnpackLight(texture(_MainTex, uv - texel * 1.385).rgb)) * 0.3162;
    light += (UnpackLight(texture(_MainTex, uv + texel * 3.231).rgb) + UnpackLight(texture(_MainTex, uv - texel * 3.231).rgb)) * 0.0703;
    return vec4(PackLight(light), 1.0);
}
#endif
