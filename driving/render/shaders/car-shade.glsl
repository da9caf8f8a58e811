// The shade below a car. It fades with the car's height above the ground.
#define OWN_FINISH
#ifndef VERTEX
vec4 Finish(vec3 color, float alpha, float facingEye);
#endif

#include "surface.glsl"

#if !defined(VERTEX) && !defined(DEPTH_ONLY)
uniform float _fade;

vec4 Finish(vec3 color, float alpha, float facingEye) { return vec4(color, alpha * (1.0 - _fade)); }
#endif
