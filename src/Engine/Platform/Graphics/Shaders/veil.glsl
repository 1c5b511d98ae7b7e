#ifdef VEILED
flat in float veil;         // how much of this part one looks through

// Leaves pixels out in an even pattern, so that nothing has to be drawn in a certain order.
void lift()
{
    ivec2 p = ivec2(gl_FragCoord.xy) & 3;
    int even = p.x ^ p.y;
    float level = float(((even & 1) << 3) | ((p.y & 1) << 2) | (even & 2) | ((p.y & 2) >> 1)) / 16.0 + 0.03;
    if (level < veil)
        discard;
}
#else
void lift()
{
}
#endif
