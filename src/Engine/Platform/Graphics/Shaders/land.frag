#version 330

// LandLook.cs repeats these formulas for pictures of land that are made beforehand.

#include light.glsl

in vec4 dye;
in vec4 ground;
in vec4 seenBySun;
in vec4 surface;
flat in vec4 grain;

uniform sampler2D grains;
uniform float grid;         // strength of the lines between cells

out vec4 result;

#include veil.glsl

void main()
{
    lift();
    float tone = dot(texture(grains, ground.zw) - 0.5, grain);
    vec3 color = dye.rgb * (vec3(0.985, 0.97, 0.97) + vec3(0.37, 0.38, 0.22) * tone);

    vec2 line = abs(fract(ground.xy + 0.5) - 0.5);
    color *= 1.0 - surface.w * grid * clamp(1.7 - 56.0 * min(line.x, line.y), 0.0, 1.0);

    float light = smoothstep(0.05, 0.42, surface.x) * sunlight(seenBySun.xyz, shadowLift);
    vec3 shown = color * mix(shadeColor * (0.88 + 0.16 * surface.y), sunColor, light);

    // Corners that see little sky are darker, and a bit more violet.
    shown *= vec3(0.62, 0.56, 0.74) + vec3(0.38, 0.44, 0.26) * dye.a;
    shown = mix(shown, dye.rgb * 1.1, surface.z);
    result = vec4(mix(shown, hazeColor, seenBySun.w), 1.0);
}
