#version 330

in vec4 dye;
in vec4 seenBySun;

uniform vec3 ink;
uniform vec3 hazeColor;

out vec4 result;

#include veil.glsl

// The outlines of the landscape: softer than those of units, so that units stand out.
void main()
{
    lift();
    result = vec4(mix(mix(ink, dye.rgb * 0.45, 0.55), hazeColor, seenBySun.w), 1.0);
}
