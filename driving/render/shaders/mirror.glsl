// The surfaces of cars, which reflect their surroundings.
#define MIRRORS
#ifndef VERTEX
vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss);
#endif

#include "vehicle.glsl"
#include "reflections.glsl"

#ifndef VERTEX
vec3 Mirrored(vec3 place, vec3 way, float edge, float gloss)
{
    return Surroundings(place, way, 2.5 + (1.0 - gloss) * 3.0) * (0.4 + edge * 2.2);
}
#endif
