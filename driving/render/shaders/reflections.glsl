// The reflection on a surface: its surroundings as a cube or in two halves, or the light of the sky if they weren't drawn.
#ifndef VERTEX
uniform samplerCube _CubeMapTex;
uniform sampler2D _DPMFrontTex;
uniform sampler2D _DPMBackTex;
uniform mat4 _ParaboloidBasis;
uniform vec4 _LocalReflectionBoxMin;
uniform vec4 _LocalReflectionBoxMax;
uniform vec4 _LocalReflectionBoxCenter;
uniform float _LocalReflectionActivated;

// Corrects the parallax, so that near walls are reflected at their true position.
vec3 WithinBox(vec3 place, vec3 way)
{
    vec3 walls = max((_LocalReflectionBoxMin.xyz - place) / way, (_LocalReflectionBoxMax.xyz - place) / way);
    return place + way * min(walls.x, min(walls.y, walls.z)) - _LocalReflectionBoxCenter.xyz;
}

vec4 FromHalves(vec3 way)
{
    way = mat3(_ParaboloidBasis) * way;
    bool isBack = way.z < 0.0;
    if (!isBack) way.xz = -way.xz;
    vec2 at = way.xy / (1.0 - way.z) * 0.5 + 0.5;
    return isBack ? textureLod(_DPMBackTex, at, 0.0) : textureLod(_DPMFrontTex, at, 0.0);
}

// The edge length in texels of the finest mip level that is used. Hard edges in finer levels would appear as steps where a texel covers much of the
// screen.
const float SOFT_SIDE = 64.0;

// The blur is a number of mip levels. Sharp reflections of a crowd would flicker at speed.
vec4 FromCube(vec3 way, float blur)
{
    float side = float(textureSize(_CubeMapTex, 0).x);
    vec3 turn = normalize(way);
    float dots = max(length(dFdx(turn)), length(dFdy(turn))) * side * 0.5;
    return textureLod(_CubeMapTex, way, max(log2(max(dots, 1e-4)) + blur, log2(side / SOFT_SIDE)));
}

vec3 Surroundings(vec3 place, vec3 way, float blur)
{
    if (_LocalReflectionActivated > 0.5) way = WithinBox(place, way);
    vec4 seen = DPM_ENVMAP_ON ? FromHalves(normalize(way)) : FromCube(way, blur);
    return mix(SkyLight(normalize(way)), ToLinear(seen.rgb), seen.a);
}
#endif
