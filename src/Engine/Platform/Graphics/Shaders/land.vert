#version 330

layout(location = 0) in vec3 position;
layout(location = 1) in vec4 turned;       // normal; x of where the outline stands out to
layout(location = 2) in vec2 standing;     // y and z of it
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 finish;
layout(location = 5) in vec4 part;         // x: the part that can be veiled
layout(location = 6) in vec2 uv;

uniform mat4 camera;        // from the land's own space, as everything here
uniform mat4 sunView;
uniform vec3 toSun;
uniform float outline;      // how far the outline stands out at a distance of 1
uniform float time;
#ifdef VEILED
uniform vec4 veils[64];
flat out float veil;
#endif

// Values are packed by four: on machines without a graphics card, every row of them counts.
out vec4 dye;               // colour, openness
out vec4 ground;            // x and z of the place, place on the grain
out vec4 seenBySun;         // place on the shadow map, haze
out vec4 surface;           // turned to the sun, turned up, own glow, lines of the grid
flat out vec4 grain;        // which part of the grain picture counts

void main()
{
    vec3 normal = turned.xyz, hull = vec3(turned.w, standing);
    int pattern = int(finish.w * 255.0 + 0.5);
    int kind = pattern & 7;
    grain = vec4(kind == 1, kind == 2, kind == 3, kind == 4);

    // Gusts run over the map; a bent line is as good as a sine here, and far cheaper.
    vec3 place = position;
    vec2 gust = abs(fract(vec2(time * 0.27 + position.x * 0.14 + position.z * 0.06, time * 0.21 + position.z * 0.13)) * 2.0 - 1.0) * 2.0 - 1.0;
    place.xz += gust * finish.z * 0.07;
    gl_Position = camera * vec4(place, 1.0);
#ifdef OUTLINED
    gl_Position = camera * vec4(place + hull * outline * gl_Position.w, 1.0);
#endif

#ifdef VEILED
    int number = int(part.x * 255.0 + 0.5);
    veil = veils[number / 4][number % 4];
#endif

    // What lies deep under the map fades into the clouds.
    float haze = smoothstep(0.2, -2.3, place.y) * 0.96;
    dye = color;
    ground = vec4(place.xz, uv);
    seenBySun = vec4((sunView * vec4(place, 1.0)).xyz, haze);
    surface = vec4(dot(normal, toSun), normal.y, finish.y, pattern >= 8 ? 1.0 : 0.0);
}
