#extension GL_ARB_texture_gather : enable

uniform vec3 toSun;
uniform vec3 sunColor;
uniform vec3 shadeColor;
uniform vec3 rimColor;
uniform vec3 hazeColor;
uniform sampler2D shadowMap;
uniform float shadowLift;

// 1 in the open, 0 where something stands before the sun; soft over one texel. The lift keeps a surface out of its own shadow.
float sunlight(vec3 seen, float lift)
{
    vec2 size = vec2(textureSize(shadowMap, 0));
    vec2 part = fract(seen.xy * size - 0.5);
#ifdef GL_ARB_texture_gather
    vec4 near = textureGather(shadowMap, seen.xy).wzxy;
#else
    vec2 corner = seen.xy - part / size;
    vec4 near = vec4(
        texture(shadowMap, corner).r,
        texture(shadowMap, corner + vec2(1.0, 0.0) / size).r,
        texture(shadowMap, corner + vec2(0.0, 1.0) / size).r,
        texture(shadowMap, corner + vec2(1.0, 1.0) / size).r);
#endif
    vec4 open = step(vec4(seen.z - lift), near);
    vec2 row = mix(open.xz, open.yw, part.x);
    return mix(row.x, row.y, part.y);
}
