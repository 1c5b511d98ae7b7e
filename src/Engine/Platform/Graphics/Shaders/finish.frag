#version 330

in vec2 at;

uniform sampler2D picture;
uniform float vignette;
uniform float upsideDown;   // 1 for textures, whose first row is the top one

out vec4 result;

#ifdef SMOOTHED
float brightness(vec2 where)
{
    return dot(texture(picture, where).rgb, vec3(0.30, 0.59, 0.11));
}

// Looks along the edge on which a place lies and mixes what it finds there, so that steps become lines.
vec4 smoothed(vec2 where)
{
    vec2 texel = 1.0 / vec2(textureSize(picture, 0));
    float upLeft = brightness(where + vec2(-0.5, 0.5) * texel), upRight = brightness(where + vec2(0.5, 0.5) * texel);
    float downLeft = brightness(where - vec2(0.5, 0.5) * texel), downRight = brightness(where + vec2(0.5, -0.5) * texel);
    vec2 along = vec2(upLeft + upRight - downLeft - downRight, upLeft + downLeft - upRight - downRight) * vec2(-1.0, 1.0);
    float strength = abs(along.x) + abs(along.y);
    along = clamp(along / max(min(abs(along.x), abs(along.y)), 0.04), -3.0, 3.0) * texel * smoothstep(0.04, 0.16, strength);
    return (texture(picture, where - along * 0.5) + texture(picture, where - along / 6.0) + texture(picture, where + along / 6.0)
        + texture(picture, where + along * 0.5)) / 4.0;
}
#endif

// The last touch on every picture: a little more contrast, a breath of violet in the dark, and darker corners.
void main()
{
    // Where the scene is twice as large as the target, one look between four of its pixels gives their average.
    vec2 where = vec2(at.x, mix(at.y, 1.0 - at.y, upsideDown));
#ifdef SMOOTHED
    vec4 seen = smoothed(where);
#else
    vec4 seen = texture(picture, where);
#endif
    // Light that is added to what lies behind covers nothing, but has colours all the same.
    float shown = max(seen.a, max(seen.r, max(seen.g, seen.b)));
    vec3 color = seen.rgb / max(shown, 0.004);
    color = mix(color, color * color * (3.0 - 2.0 * color), 0.22);
    float grey = dot(color, vec3(0.30, 0.59, 0.11));
    color += vec3(0.018, 0.004, 0.030) * (1.0 - grey);
    vec2 off = at - 0.5;
    result = vec4(color * (1.0 - vignette * dot(off, off)) * shown, seen.a);
}
