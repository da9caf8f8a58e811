// The wheels of cars. Spokes blur to a disc at high speed, and tyres take on the colour of the ground.
#define OWN_SURFACE
#ifndef VERTEX
vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine);
#endif

#include "vehicle.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex2;
uniform float _BlendCoefficient;
uniform float _WheelSpeed;
uniform float _selfShadow;

vec4 SurfaceColor(float facingEye, inout float gloss, inout float shine)
{
    // The disc isn't blended: it fades in pixel by pixel.
    if (tint.a < 0.5)
    {
        float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
        if (grain >= (HIGH_SPEED_ON ? 1.0 : _WheelSpeed)) discard;
    }
    vec4 dirt = texture(_MainTex, uv);
    if (TEXTURE_BLEND) dirt = mix(dirt, texture(_MainTex2, uv), _BlendCoefficient);
    gloss *= 1.0 - dirt.a * 0.8;
    shine *= 1.0 - dirt.a * 0.8;
    return vec4(mix(tint.rgb, dirt.rgb, dirt.a) * (1.0 - 0.6 * _selfShadow), 1.0);
}
#endif
