#version 330

in vec4 dye;
flat in vec4 tint;
flat in float vividness;

uniform vec3 ink;

out vec4 result;

#include veil.glsl

// The outlines of models keep a breath of the colour they border.
void main()
{
    lift();
    result = vec4(mix(ink, dye.rgb * ink * 1.6, 0.55) * mix(vec3(1.0), tint.rgb, vividness), 1.0);
}
