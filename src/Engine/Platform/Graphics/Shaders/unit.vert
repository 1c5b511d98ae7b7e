#version 330

layout(location = 0) in vec3 position;
layout(location = 1) in vec4 turned;       // normal; x of where the outline stands out to
layout(location = 2) in vec2 standing;     // y and z of it
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 finish;
layout(location = 5) in vec4 skin;
layout(location = 6) in vec2 uv;
layout(location = 7) in vec4 number;

uniform sampler2D joints;   // four numbers of four for each joint, the first three are the rows of its matrix
uniform sampler2D paints;   // eight for each surface, see below
uniform mat4 camera;
uniform mat4 sunView;
uniform vec3 behind;
uniform float outline;      // how far the outline stands out at a distance of 1

out vec3 seenBySun;
out vec3 facing;
out vec4 dye;
out vec4 surface;           // gloss, glow, silk, face
out vec2 surfaceUv;
flat out vec4 tint;
flat out vec4 flash;
flat out float vividness;
flat out ivec2 paint;       // where the rest is written down
#ifdef VEILED
flat out float veil;
#endif

vec4 row(int joint, int part)
{
    return texelFetch(joints, ivec2((joint & 255) * 4 + part, joint >> 8), 0);
}

void main()
{
    vec3 normal = turned.xyz, hull = vec3(turned.w, standing);
    int index = int(number.x * 255.0 + 0.5) + int(number.y * 255.0 + 0.5) * 256;
    paint = ivec2((index & 63) * 8, index >> 6);
    vec4 first = texelFetch(paints, paint, 0);
    tint = texelFetch(paints, paint + ivec2(1, 0), 0);
    flash = texelFetch(paints, paint + ivec2(2, 0), 0);
    vividness = first.w;
#ifdef VEILED
    veil = texelFetch(paints, paint + ivec2(6, 0), 0).z;
#endif

    int a = int(first.x + skin.x * 255.0 + 0.5);
    vec4 rowX = row(a, 0), rowY = row(a, 1), rowZ = row(a, 2);
    if (skin.z > 0.0)
    {
        int b = int(first.x + skin.y * 255.0 + 0.5);
        rowX = mix(rowX, row(b, 0), skin.z);
        rowY = mix(rowY, row(b, 1), skin.z);
        rowZ = mix(rowZ, row(b, 2), skin.z);
    }

    vec4 point = vec4(position, 1.0);
    vec3 place = vec3(dot(rowX, point), dot(rowY, point), dot(rowZ, point));
    facing = vec3(dot(rowX.xyz, normal), dot(rowY.xyz, normal), dot(rowZ.xyz, normal));
    gl_Position = camera * vec4(place, 1.0);
#ifdef OUTLINED
    vec3 away = vec3(dot(rowX.xyz, hull), dot(rowY.xyz, hull), dot(rowZ.xyz, hull));
    // A little farther away than they are, so that lines show around forms but not between parts that touch.
    gl_Position = camera * vec4(place + away * outline * gl_Position.w + behind, 1.0);
#endif

    int dyed = int(skin.w * 255.0 + 0.5);
    dye = color;
    if (dyed > 0)
    {
        dye.rgb *= texelFetch(paints, paint + ivec2(2 + dyed, 0), 0).rgb;
    }
    surface = finish;
    surfaceUv = uv;
    seenBySun = (sunView * vec4(place, 1.0)).xyz;
}
