#version 330

#include light.glsl
#include veil.glsl

in vec3 seenBySun;
in vec3 facing;
in vec4 dye;
in vec4 surface;
in vec2 surfaceUv;
flat in vec4 tint;
flat in vec4 flash;
flat in float vividness;
flat in ivec2 paint;

uniform vec3 ink;
uniform vec3 toViewer;
uniform sampler2D paints;
uniform sampler2D faces;
uniform vec2 faceCells;     // how many cells the sheet has

#ifdef TEXTURED
uniform sampler2D picture;
uniform sampler2D dyeMask;
uniform float masked;
#endif

out vec4 result;

// The sheet holds amounts of ink, eye colour and white; what is left of the cover is the red of the mouth.
vec3 withFace(vec3 skinColor)
{
    vec2 cell = texelFetch(paints, paint, 0).yz;
    vec4 drawn = texture(faces, (cell + clamp(surfaceUv, 0.01, 0.99)) / faceCells);
    float red = drawn.a - drawn.r - drawn.g - drawn.b;
    vec3 eyes = texelFetch(paints, paint + ivec2(3, 0), 0).rgb, white = texelFetch(paints, paint + ivec2(4, 0), 0).rgb;
    return skinColor * (1.0 - drawn.a) + ink * drawn.r + eyes * drawn.g + white * drawn.b + vec3(0.72, 0.25, 0.27) * red;
}

void main()
{
    lift();
    vec3 color = dye.rgb;
    float cover = 1.0;
#ifdef TEXTURED
    vec4 one = texelFetch(paints, paint + ivec2(3, 0), 0), two = texelFetch(paints, paint + ivec2(4, 0), 0);
    vec4 three = texelFetch(paints, paint + ivec2(5, 0), 0);
    vec2 where = surfaceUv * vec2(three.w, texelFetch(paints, paint + ivec2(6, 0), 0).x) + vec2(one.w, two.w);
    vec4 seen = texture(picture, where);
    vec3 share = texture(dyeMask, where).rgb * masked;
    color *= seen.rgb * (one.rgb * share.r + two.rgb * share.g + three.rgb * share.b + max(1.0 - share.r - share.g - share.b, 0.0));
    cover = seen.a;
#else
    if (surface.w > 0.5)
    {
        color = withFace(color);
    }
#endif

#ifdef SEE_THROUGH
    // Only the form shows, brighter towards its edges.
    float edge = 1.0 - abs(dot(normalize(facing), toViewer));
    vec3 shown = mix(color, vec3(1.0), 0.35) * tint.rgb * (0.75 + 0.5 * edge);
    float solid = texelFetch(paints, paint + ivec2(6, 0), 0).y;
    result = vec4(mix(shown, flash.rgb, flash.a), solid) * tint.a * cover;
#else
#ifdef TEXTURED
    if (cover < 0.5)
    {
        discard;
    }
#endif
    vec3 n = normalize(facing);
    // People are lit a little from the viewer's side, as a photographer would do it.
    vec3 key = normalize(toSun + toViewer * 0.55);
    float turned = dot(n, key) * 0.5 + 0.5;
    float open = sunlight(seenBySun, shadowLift);
    float light = smoothstep(0.50, 0.60, turned * dye.a) * open;
    float deep = smoothstep(0.18, 0.34, turned * dye.a);

    vec3 shade = color * shadeColor * mix(0.78, 1.0, deep) * mix(0.95, 1.08, n.y * 0.5 + 0.5);
    vec3 lit = color * sunColor;
    vec3 shown = mix(shade, lit, light);

    float edge = 1.0 - max(dot(n, toViewer), 0.0);
    shown += rimColor * smoothstep(0.62, 0.78, edge) * (0.10 + 0.22 * smoothstep(0.4, 0.7, turned)) * mix(0.4, 1.0, open);

    vec3 middle = normalize(toSun + toViewer);
    float shine = smoothstep(0.90, 0.94, dot(n, middle)) * surface.x;
    shown += sunColor * shine * 0.45 * mix(0.3, 1.0, open);

    // Hair carries a bright ring instead of a spot; it breaks up from lock to lock.
    float ring = smoothstep(0.13, 0.05, abs(n.y - 0.66)) * smoothstep(0.1, 0.5, dot(n, toViewer));
    shown += (color * 0.6 + 0.16) * ring * surface.z * mix(0.25, 0.55, light);

    shown = mix(shown, color * 1.15, surface.y);

    // What has lost its vividness turns grey, but not as dark as its tint.
    shown = mix(vec3(dot(shown, vec3(0.30, 0.59, 0.11))), shown, vividness * vividness) * mix(vec3(1.0), tint.rgb, vividness);
    result = vec4(mix(shown, flash.rgb, flash.a), 1.0);
#endif
}
