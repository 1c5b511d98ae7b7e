#version 330

in vec2 at;
in vec4 dye;
flat in vec4 kind;          // x: what to draw

uniform float time;

out vec4 result;

const int frame = 0;
const int ring = 1;
const int path = 2;
const int circle = 3;
const int choice = 5;
const int jaggedRing = 6;

#include mark.glsl

void main()
{
    int shape = int(kind.x * 255.0 + 0.5);
    vec2 p = at - 0.5;
    vec3 light = mix(dye.rgb, vec3(1.0), 0.55);
    vec4 drawn = vec4(0.0);

    if (shape == frame)
    {
        float beat = 0.035 * sin(time * 5.0);
        vec2 q = abs(p) * 1.16;
        float line = abs(box(q, vec2(0.46 + beat), 0.13)) - 0.030;
        float corner = 0.23 - min(q.x, q.y);
        float shown = max(line, corner);
        drawn = over(drawn, vec3(0.17, 0.11, 0.21), cover(shown - 0.020) * 0.8);
        drawn = over(drawn, dye.rgb, cover(shown));
    }
    else if (shape == ring || shape == jaggedRing)
    {
        float far = length(p);
        if (shape == jaggedRing)
            far += 0.16 * (abs(fract(atan(p.y, p.x) * 8.0 / 6.28318) - 0.5) - 0.25);
        float band = abs(far - 0.40) - 0.030;
        // A small arrow shows where the unit looks.
        vec2 tip = vec2(abs(p.x), p.y - 0.40);
        float arrow = max(tip.x * 0.80 + tip.y * 0.60 - 0.058, -tip.y - 0.005);
        float shown = min(band, arrow);
        drawn = over(drawn, dye.rgb, smoothstep(0.43, 0.20, far) * 0.22);
        drawn = over(drawn, vec3(0.17, 0.11, 0.21), cover(shown - 0.018) * 0.65);
        drawn = over(drawn, light, cover(shown));
    }
    else if (shape == path)
    {
        // x runs along the way in cells, y across it; the rim is dark, and light runs towards the goal.
        float side = min(at.y, 1.0 - at.y);
        float wave = fract(at.x * 2.0 + side * 0.9 - time * 1.2);
        drawn = over(drawn, vec3(0.17, 0.11, 0.21), 0.85);
        drawn = over(drawn, mix(dye.rgb, light, smoothstep(0.55, 0.75, wave) * smoothstep(1.0, 0.9, wave)), smoothstep(0.09, 0.13, side));
    }
    else if (shape == circle)
    {
        // A magic circle: two rings, turning ticks, and a star between them.
        float far = length(p), around = atan(p.y, p.x);
        float rings = min(abs(far - 0.46) - 0.009, abs(far - 0.36) - 0.006);
        float ticks = max(abs(far - 0.41) - 0.030, abs(fract((around + time * 0.5) * 16.0 / 6.28318) - 0.5) * far * 0.4 - 0.020);
        float turn = around - time * 0.8, part = 6.28318 / 3.0;
        float triangle = abs(cos(mod(turn, part) - part * 0.5) * far - 0.18) - 0.007;
        float other = abs(cos(mod(turn + part * 0.5, part) - part * 0.5) * far - 0.18) - 0.007;
        float star = max(min(triangle, other), far - 0.36);
        drawn = over(drawn, dye.rgb, smoothstep(0.48, 0.0, far) * 0.35);
        drawn = over(drawn, light, cover(min(min(rings, ticks), star)));
    }
    else if (shape == choice)
    {
        float line = abs(box(abs(p), vec2(0.42 + 0.02 * sin(time * 5.0)), 0.10)) - 0.045;
        drawn = over(drawn, dye.rgb, 0.35 * cover(box(abs(p), vec2(0.42), 0.10)));
        drawn = over(drawn, vec3(0.17, 0.11, 0.21), cover(line - 0.020) * 0.8);
        drawn = over(drawn, dye.rgb, cover(line));
    }
    else
    {
        drawn = over(drawn, dye.rgb, smoothstep(0.48, 0.16, length(p)));
    }
    result = drawn * dye.a;
}
