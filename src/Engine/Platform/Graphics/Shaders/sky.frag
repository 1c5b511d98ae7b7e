#version 330

in vec2 at;

uniform vec3 high;
uniform vec3 low;
uniform vec3 cloud;
uniform float time;
uniform float aspect;
uniform sampler2D ripples;

out vec4 result;

float puffs(vec2 where)
{
    return texture(ripples, where * 0.16 + vec2(time * 0.0020, 0.0)).b * 0.70 + texture(ripples, where * 0.46 + vec2(time * 0.0034, 0.3)).b * 0.30;
}

void main()
{
    vec3 color = mix(low, high, smoothstep(0.0, 1.0, at.y));

    // A sea of clouds seen from above: it gets flatter and closer towards the top, where it is far away.
    float far = mix(1.0, 2.2, at.y);
    vec2 where = vec2((at.x - 0.5) * aspect, at.y * 1.7) * far;
    float here = puffs(where), lit = here - puffs(where + vec2(0.05, -0.09));
    float body = smoothstep(0.50, 0.53, here);
    vec3 shown = mix(mix(color, cloud, 0.55), cloud, smoothstep(-0.02, 0.03, lit));
    result = vec4(mix(color, shown, body * mix(0.95, 0.60, at.y)), 1.0);
}
