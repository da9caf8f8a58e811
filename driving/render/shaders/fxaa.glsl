#include "picture.glsl"

uniform float _EdgeSharpness;
uniform float _EdgeThreshold;
uniform float _EdgeThresholdMin;
// x: smoothing of single pixels, y: minimum contrast of an edge relative to its brightness, z: absolute minimum contrast.
uniform vec4 _QualitySettings;

#ifndef VERTEX
vec2 texel;

float Bright(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
float At(vec2 place) { return Bright(texture(_MainTex, place).rgb); }
float Beside(float x, float y) { return At(uv + vec2(x, y) * texel); }

#if defined(CUT_OUT)
// Where an object covers only part of a pixel, its colour is divided by that part.
void main()
{
    vec4 color = texture(_MainTex, uv);
    _Result = color.a > 0.0 ? vec4(min(color.rgb / color.a, 1.0), color.a) : vec4(0.0);
}
#elif defined(HIGH)
const int STEPS = 9;

void main()
{
    texel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec4 color = texture(_MainTex, uv);
    float m = Bright(color.rgb), n = Beside(0.0, 1.0), s = Beside(0.0, -1.0), e = Beside(1.0, 0.0), w = Beside(-1.0, 0.0);
    float most = max(max(m, max(n, s)), max(e, w)), range = most - min(min(m, min(n, s)), min(e, w));
    _Result = color;
    if (range < max(_QualitySettings.z, most * _QualitySettings.y)) return;

    float ne = Beside(1.0, 1.0), nw = Beside(-1.0, 1.0), se = Beside(1.0, -1.0), sw = Beside(-1.0, -1.0);
    float single = clamp(abs((2.0 * (n + s + e + w) + ne + nw + se + sw) / 12.0 - m) / range, 0.0, 1.0);
    single = smoothstep(0.0, 1.0, single);
    float dots = single * single * _QualitySettings.x * 0.75;

    // The contrast is greater across the edge than along it.
    float lying = abs(nw + sw - 2.0 * w) + 2.0 * abs(n + s - 2.0 * m) + abs(ne + se - 2.0 * e);
    float standing = abs(nw + ne - 2.0 * n) + 2.0 * abs(w + e - 2.0 * m) + abs(sw + se - 2.0 * s);
    bool isLying = lying >= standing;
    float before = isLying ? s : w, behind = isLying ? n : e;
    vec2 across = isLying ? vec2(0.0, texel.y) : vec2(texel.x, 0.0), along = isLying ? vec2(texel.x, 0.0) : vec2(0.0, texel.y);
    bool isBefore = abs(before - m) >= abs(behind - m);
    if (isBefore) across = -across;
    float middle = 0.5 * (m + (isBefore ? before : behind)), steep = 0.25 * max(abs(before - m), abs(behind - m));

    // Follows the edge in both directions to its ends.
    vec2 start = uv + across * 0.5, a = start - along, b = start + along;
    float endA = At(a) - middle, endB = At(b) - middle;
    for (int i = 0; i < STEPS; i++)
    {
        float stride = i < 3 ? 1.0 : i < 6 ? 2.0 : 4.0;
        if (abs(endA) < steep) endA = At(a -= along * stride) - middle;
        if (abs(endB) < steep) endB = At(b += along * stride) - middle;
    }
    float wayA = isLying ? uv.x - a.x : uv.y - a.y, wayB = isLying ? b.x - uv.x : b.y - uv.y;
    bool isNearA = wayA < wayB;
    float shift = (isNearA ? endA : endB) < 0.0 == m < middle ? 0.0 : 0.5 - min(wayA, wayB) / (wayA + wayB);
    _Result = vec4(texture(_MainTex, uv + across * max(shift, dots)).rgb, color.a);
}
#else
void main()
{
    texel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec4 color = texture(_MainTex, uv);
    float m = Bright(color.rgb), nw = Beside(-0.5, 0.5), ne = Beside(0.5, 0.5), sw = Beside(-0.5, -0.5), se = Beside(0.5, -0.5);
    float most = max(max(nw, ne), max(sw, se)), least = min(min(nw, ne), min(sw, se));
    _Result = color;
    if (max(most, m) - min(least, m) < max(_EdgeThresholdMin, most * _EdgeThreshold)) return;

    vec2 way = normalize(vec2(sw + se - nw - ne, nw + sw - ne - se) + 1e-5);
    vec3 near = 0.5 * (texture(_MainTex, uv - way * texel * 0.5).rgb + texture(_MainTex, uv + way * texel * 0.5).rgb);
    // The closer the edge is to horizontal or vertical, the longer the step along it.
    vec2 stretch = clamp(way / (min(abs(way.x), abs(way.y)) * _EdgeSharpness + 1e-4), -2.0, 2.0) * texel;
    vec3 far = 0.5 * near + 0.25 * (texture(_MainTex, uv - stretch).rgb + texture(_MainTex, uv + stretch).rgb);
    float light = Bright(far);
    _Result.rgb = light < least || light > most ? near : far;
}
#endif
#endif
