#version 330

in vec2 at;
in vec4 dye;
flat in vec4 kind;          // y: on which sides the zone ends, z: 1 lets stripes run over it, w: its sign

uniform float time;

out vec4 result;

#include mark.glsl

// Cells cover much of the screen, so they have a program of their own: without a graphics card every branch costs.
void main()
{
    vec2 p = at - 0.5;
    vec3 light = mix(dye.rgb, vec3(1.0), 0.55);
    vec4 drawn = vec4(0.0);

    // The bits of y tell on which sides the zone ends; only there it has a rim.
    int open = int(kind.y * 255.0 + 0.5);
    float rim = 1.0;
    rim = (open & 1) != 0 ? min(rim, at.x) : rim;
    rim = (open & 2) != 0 ? min(rim, 1.0 - at.x) : rim;
    rim = (open & 4) != 0 ? min(rim, at.y) : rim;
    rim = (open & 8) != 0 ? min(rim, 1.0 - at.y) : rim;
    float tile = box(p, vec2(0.44), 0.11);
    float body = cover(tile) * 0.46 + 0.16;
    float stripe = abs(fract((at.x + at.y) * 2.0 - time * 0.7) - 0.5);
    body += smoothstep(0.20, 0.28, stripe) * 0.34 * cover(tile) * kind.z;
    drawn = over(drawn, dye.rgb, body);
    drawn = over(drawn, light, cover(abs(tile + 0.020) - 0.011) * 0.60);
    drawn = over(drawn, dye.rgb, smoothstep(0.16, 0.05, rim) * 0.60);
    drawn = over(drawn, mix(dye.rgb, vec3(1.0), 0.75), smoothstep(0.062, 0.046, rim));

    int sign = int(kind.w * 255.0 + 0.5);
    if (sign != 0)
    {
        vec2 q = sign == 1 ? vec2(p.x + p.y, p.x - p.y) * 0.7071 : p;
        vec2 far = abs(q);
        float stroke = sign == 3 ? abs(fract((at.x - at.y) * 3.0) - 0.5) * 0.24 - 0.018
            : max(min(far.x, far.y) - 0.034, max(0.27 - max(far.x, far.y), max(far.x, far.y) - 0.45));
        drawn = over(drawn, vec3(0.17, 0.11, 0.21), sign == 3 ? 0.0 : cover(stroke - 0.016) * 0.55);
        drawn = over(drawn, vec3(1.0), cover(stroke) * (sign == 3 ? 0.38 : 0.92));
    }
    result = drawn * dye.a;
}
