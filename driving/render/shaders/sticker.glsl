// Draws an image into a livery in three colours, which the mask's red, green and blue channels select. Or projects an image with a single tint onto
// the car, using a map with the body position of each texel of the livery.
VARYING vec2 uv;

uniform sampler2D _MainTex;
uniform sampler2D _MainTexMask;
uniform mat4 _StickerMatrix;
uniform vec4 _Rect;
uniform vec4 _Color0;
uniform vec4 _Color1;
uniform vec4 _Color2;

uniform float _StickerProjection;
uniform sampler2D _BodyMap;
uniform vec4 _Color;
uniform float _StickerSymmetryPlane;
uniform vec4 _StickerSymmetryPlaneNormal;
uniform float _StickerSymmetryPlaneDistance;

#ifdef VERTEX
void main()
{
    gl_Position = vec4(_Position.xy, 0.0, 1.0);
    uv = _Uv0.xy;
}
#else
vec4 Throw()
{
    vec4 body = texture(_BodyMap, uv), seen = _StickerMatrix * vec4(body.xyz, 1.0);
    vec3 place = seen.xyz / seen.w;
    if (body.a < 0.5 || seen.w <= 0.0 || any(lessThan(place, vec3(0.0))) || any(greaterThan(place, vec3(1.0)))) discard;
    if (_StickerSymmetryPlane > 0.5 && dot(_StickerSymmetryPlaneNormal.xyz, body.xyz) + _StickerSymmetryPlaneDistance < 0.0) discard;
    vec4 color = texture(_MainTex, place.xy) * _Color;
    return vec4(color.rgb * color.a, color.a);
}

void main()
{
    if (_StickerProjection > 0.5)
    {
        _Result = Throw();
        return;
    }
    vec2 place = inverse(mat2(_StickerMatrix)) * (uv - _StickerMatrix[3].xy);
    if (any(lessThan(place, vec2(0.0))) || any(greaterThan(place, vec2(1.0)))) discard;
    place = _Rect.xy + place * _Rect.zw;
    vec4 picture = texture(_MainTex, place);
    vec3 mask = texture(_MainTexMask, place).rgb;
    vec4 tint = (_Color0 * mask.r + _Color1 * mask.g + _Color2 * mask.b) / max(mask.r + mask.g + mask.b, 1e-3);
    vec4 color = picture * tint;
    _Result = vec4(color.rgb * color.a, color.a);
}
#endif
