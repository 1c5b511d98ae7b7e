float box(vec2 p, vec2 reach, float rounding)
{
    vec2 off = abs(p) - reach + rounding;
    return length(max(off, 0.0)) + min(max(off.x, off.y), 0.0) - rounding;
}

// Cover of a shape by its distance, soft over one pixel.
float cover(float distance)
{
    return clamp(0.5 - distance / max(fwidth(distance), 1e-4), 0.0, 1.0);
}

vec4 over(vec4 below, vec3 color, float cover)
{
    return below * (1.0 - cover) + vec4(color, 1.0) * cover;
}
