#version 330

in vec2 at;
in vec4 dye;
flat in vec4 kind;          // x: 1 covers what is behind, 0 adds light to it

uniform sampler2D pictures;
uniform vec3 ink;

out vec4 result;

void main()
{
    vec4 drawn = texture(pictures, at);
    float dark = drawn.a - drawn.r - drawn.g;
    vec3 color = dye.rgb * drawn.r + mix(dye.rgb, vec3(1.0), 0.82) * drawn.g + ink * dark;
    result = vec4(color, drawn.a * kind.x) * dye.a;
}
