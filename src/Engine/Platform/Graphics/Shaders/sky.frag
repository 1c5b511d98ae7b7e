#version 330

in vec2 at;

uniform vec3 high;
uniform vec3 low;
uniform vec3 cloud;
uniform vec3 haze;
uniform float time;
uniform float aspect;
uniform vec2 shift;         // how far the viewer has moved to the right and up
uniform sampler2D clouds;

out vec4 result;

// Lays clouds over what is behind them; growing makes them larger and closes the gaps between them.
vec3 heaped(vec3 behind, vec2 where, float growth, vec3 lit, vec3 shaded, float cover)
{
    vec2 seen = texture(clouds, where).ra;
    float inside = seen.r - 0.5 + growth, soft = max(fwidth(inside), 0.002), blend = max(fwidth(seen.g), 0.02);
    vec3 color = mix(shaded, lit, smoothstep(-blend, blend, seen.g - 0.27));
    // Their upper rim catches the sun.
    color = mix(color, lit * 1.04, smoothstep(0.17, 0.10, inside) * smoothstep(0.6, 0.8, seen.g));
    return mix(behind, color, clamp(inside / soft + 0.5, 0.0, 1.0) * cover);
}

void main()
{
    vec3 color = mix(low, high, smoothstep(0.0, 1.0, at.y));
    vec2 where = vec2((at.x - 0.5) * aspect, -at.y);

    // Two layers that move at different speeds: a pale one far below, and the sea of clouds on which the land swims.
    vec3 pale = mix(color, cloud, 0.38);
    color = heaped(color, where * 0.95 + shift * 0.010 + vec2(time * 0.0011, 0.37), 0.10, mix(pale, cloud, 0.25), pale, 0.9);
    color = heaped(color, where * 0.52 + shift * 0.016 + vec2(time * 0.0021, 0.0), mix(0.22, -0.12, at.y), cloud, mix(cloud, haze, 0.55), 1.0);
    result = vec4(color, 1.0);
}
