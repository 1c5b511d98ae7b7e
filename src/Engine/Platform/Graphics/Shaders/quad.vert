#version 330

layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in vec4 extra;

uniform mat4 camera;
uniform vec3 nearer;        // counts as lying this much closer to the viewer, for flat marks on uneven ground

out vec2 at;
out vec4 dye;
flat out vec4 kind;

void main()
{
    at = uv;
    dye = color;
    kind = extra;
    gl_Position = camera * vec4(position, 1.0);
    vec4 lifted = camera * vec4(position + nearer, 1.0);
    gl_Position.z = lifted.z / lifted.w * gl_Position.w;
}
