#version 330

// Places in pixels of the window, counted from its upper left corner.
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 source;
layout(location = 2) in vec4 color;

uniform vec2 size;

out vec2 at;
out vec4 tint;

void main()
{
    at = source;
    tint = color;
    gl_Position = vec4(place.x / size.x * 2.0 - 1.0, 1.0 - place.y / size.y * 2.0, 0.0, 1.0);
}
