#version 330

in vec2 at;

uniform sampler2D picture;
uniform float vignette;
uniform float upsideDown;   // 1 for textures, whose first row is the top one

out vec4 result;

// The last touch on every picture: a little more contrast, a breath of violet in the dark, and darker corners.
void main()
{
    // Where the scene is twice as large as the target, one look between four of its pixels gives their average.
    vec4 seen = texture(picture, vec2(at.x, mix(at.y, 1.0 - at.y, upsideDown)));
    vec3 color = seen.rgb / max(seen.a, 0.004);
    color = mix(color, color * color * (3.0 - 2.0 * color), 0.22);
    float grey = dot(color, vec3(0.30, 0.59, 0.11));
    color += vec3(0.018, 0.004, 0.030) * (1.0 - grey);
    vec2 off = at - 0.5;
    result = vec4(color * (1.0 - vignette * dot(off, off)) * seen.a, seen.a);
}
