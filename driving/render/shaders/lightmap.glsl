// Computes lightmaps in three steps: the distance of each texel from the sun, the distance of the surface that the sun reaches there, and the
// resulting light. Depths are encoded in three colour channels. Alpha is 0 for empty texels; in the first texture it also contains how much the
// surface faces the sun.
#if defined(POSITIONS) || defined(HITS)
VARYING vec3 lit;
VARYING float facing;

uniform mat4 shadowMatrix;
uniform float shadowsNormalBias;
uniform vec4 lmlightDirection;
uniform vec4 offsetuv;
uniform sampler2D depthTexture;
#else
VARYING vec2 uv;

uniform sampler2D _MainTex;
uniform sampler2D positionTexture;
uniform sampler2D depthTexture;
uniform sampler2D additiveTexture;
uniform vec4 bakeTilingOffset;
uniform float invTextureSize;
#endif

vec3 Pack(float depth)
{
    vec3 parts = fract(clamp(depth, 0.0, 0.99999) * vec3(1.0, 255.0, 65025.0));
    return parts - vec3(parts.yz / 255.0, 0.0);
}

float Unpack(vec3 parts) { return dot(parts, vec3(1.0, 1.0 / 255.0, 1.0 / 65025.0)); }

#ifdef VERTEX
void main()
{
#if defined(POSITIONS) || defined(HITS)
    vec3 normal = ToWorldNormal(_Normal), world = (_ObjectToWorld * vec4(_Position, 1.0)).xyz;
    facing = dot(normal, lmlightDirection.xyz);
    // Moves surfaces outwards, so that they don't shadow themselves. The bias is in texels and negative.
    float texel = 2.0 / (length(vec3(shadowMatrix[0].x, shadowMatrix[1].x, shadowMatrix[2].x)) * float(textureSize(depthTexture, 0).x));
    vec4 seen = shadowMatrix * vec4(world - normal * shadowsNormalBias * texel, 1.0);
    lit = seen.xyz * 0.5 + 0.5;
    gl_Position = vec4((_Uv1.xy + offsetuv.xy) * 2.0 - 1.0, 0.0, 1.0);
#else
    gl_Position = _ViewProjection * vec4(_Position, 1.0);
    uv = _Uv0.xy;
#endif
}
#else

#ifdef EDGES
// Empty texels beyond an object's edge use its nearest texel.
vec4 Extended()
{
    vec4 own = texture(_MainTex, uv);
    for (int far = 1; far <= 3 && own.a == 0.0; far++)
        for (int way = 0; way < 8 && own.a == 0.0; way++)
        {
            float angle = float(way) * 0.7853982;
            own = texture(_MainTex, uv + sign(round(vec2(cos(angle), sin(angle)) * 10.0)) * float(far) * invTextureSize);
        }
    return own;
}
#endif

#ifdef RESULT
const float InShade = 0.45;

float Lit()
{
    vec4 own = texture(positionTexture, uv), hit = texture(depthTexture, uv);
    // Surfaces that face away from the sun are dark in any case.
    float away = 1.0 - smoothstep(0.5, 0.6, own.a);
    return own.a == 0.0 || Unpack(own.rgb) <= Unpack(hit.rgb) ? 1.0 : mix(InShade, 1.0, away);
}
#endif

#if defined(BLUR_ALONG) || defined(BLUR_ACROSS)
float Blurred(vec2 way)
{
    vec2 texel = way * invTextureSize;
    return texture(_MainTex, uv).r * 0.375 + (texture(_MainTex, uv + texel).r + texture(_MainTex, uv - texel).r) * 0.25
        + (texture(_MainTex, uv + texel * 2.0).r + texture(_MainTex, uv - texel * 2.0).r) * 0.0625;
}
#endif

void main()
{
#ifdef POSITIONS
    _Result = vec4(Pack(lit.z), clamp(facing * 0.45 + 0.55, 0.1, 1.0));
#endif
#ifdef HITS
    vec4 hit = texture(depthTexture, lit.xy);
    _Result = vec4(hit.a > 0.0 ? hit.rgb : Pack(1.0), 1.0);
#endif
#ifdef EDGES
    _Result = Extended();
#endif
#ifdef RESULT
    _Result = vec4(Lit());
#endif
#ifdef BLUR_ALONG
    _Result = vec4(Blurred(vec2(1.0, 0.0)));
#endif
#ifdef BLUR_ACROSS
    float light = Blurred(vec2(0.0, 1.0));
    if (V_BLUR_BAKE_ON) light += texture(additiveTexture, (uv + bakeTilingOffset.zw) * bakeTilingOffset.xy).r;
    _Result = vec4(min(light, 1.0));
#endif
}
#endif
