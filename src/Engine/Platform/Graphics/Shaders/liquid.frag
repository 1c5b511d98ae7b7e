#version 330

#include light.glsl

in vec4 dye;                // color, distance from the shore
in vec4 ground;
in vec4 seenBySun;
in vec4 surface;

uniform float time;
uniform sampler2D ripples;

out vec4 result;

void main()
{
    float falling = 1.0 - smoothstep(0.5, 0.95, surface.y);
    float web = texture(ripples, ground.xy * 0.38 + vec2(time * 0.012, time * 0.020)).r;
    float other = texture(ripples, ground.xy * 0.23 - vec2(time * 0.017, time * 0.008)).a;
    float streak = texture(ripples, vec2(ground.z * 0.9, ground.w * 0.10 - time * 0.22)).a;

    // Falling water breaks up into threads before it ends.
    if (falling > 0.5 && streak < (ground.w - 1.3) * 0.45)
    {
        discard;
    }

    float open = max(sunlight(seenBySun.xyz, shadowLift), falling);
    vec3 color = dye.rgb * mix(0.94, 1.08, other);
    vec3 foam = mix(vec3(0.93, 1.0, 0.98), vec3(0.42, 0.16, 0.20), surface.z);

    // Foam: a steady seam at the bank, rings that drift away from it, and glints that come and go.
    float shore = dye.a * 6.0 + (other - 0.5) * 1.6;
    float seam = smoothstep(0.80, 0.55, shore);
    float ring = smoothstep(0.80, 0.90, fract(shore * 0.55 - time * 0.16)) * smoothstep(4.0, 1.0, shore);
    float glint = smoothstep(0.62, 0.92, web) * mix(smoothstep(0.42, 0.66, other) * 0.42, 0.85, surface.z);
    float white = max(max(seam * 0.85, ring * 0.5), glint) * (1.0 - surface.z * 0.35);
    white = mix(white, smoothstep(0.40, 0.62, streak) * 0.75 + 0.12, falling);

    vec3 shown = mix(color, foam, white);
    shown *= mix(mix(mix(shadeColor, sunColor, 0.35), sunColor, open), vec3(1.08), surface.z);
    result = vec4(mix(shown, hazeColor, seenBySun.w), 1.0);
}
