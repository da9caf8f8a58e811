// Transparent surfaces: fences, road markings, shade.
#include "light.glsl"
#include "corner-light.glsl"

#ifdef COARSE_LIGHT
VARYING vec2 uv;
VARYING vec4 tint;
VARYING vec3 lit;
VARYING vec3 shine;

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;

#ifdef VERTEX
void main()
{
    vec3 place = (_ObjectToWorld * vec4(_Position, 1.0)).xyz, n = ToWorldNormal(_Normal);
    gl_Position = ToScreen(place);
    uv = _Uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = _VertexColor * _Color;
    lit = Lit(place, n) + SkyLight(n) * Clearness(place);
    shine = Shine(place, n, Glance(n, normalize(_CameraPosition - place), _Gloss, vec2(0.3, 2.0)) * _Shine);
}
#else
void main()
{
    vec4 surface = texture(_MainTex, uv) * tint;
    _Result = Output(ToLinear(surface.rgb) * lit + shine, surface.a);
}
#endif
#else
#include "surface.glsl"
#endif
