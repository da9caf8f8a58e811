// A flat panorama of the surroundings, 360° wide and 180° high. A margin above and below separates the poles.
#ifndef VERTEX
const float RoughMapRoom = 0.1;
const float Pi = 3.14159265;

vec2 ToRoughMap(vec3 way)
{
    return vec2(atan(way.x, way.z) / (2.0 * Pi) + 0.5, mix(RoughMapRoom, 1.0 - RoughMapRoom, asin(clamp(way.y, -1.0, 1.0)) / Pi + 0.5));
}

vec3 FromRoughMap(vec2 at)
{
    float around = (at.x - 0.5) * 2.0 * Pi, height = (clamp((at.y - RoughMapRoom) / (1.0 - 2.0 * RoughMapRoom), 0.0, 1.0) - 0.5) * Pi;
    return vec3(sin(around) * cos(height), sin(height), cos(around) * cos(height));
}
#endif
