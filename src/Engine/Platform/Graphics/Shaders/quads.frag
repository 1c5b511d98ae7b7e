#version 330

in vec2 at;
in vec4 tint;

uniform sampler2D picture;

out vec4 color;

void main()
{
    color = texture(picture, at) * tint;
}
