#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
uniform sampler2D Glow;
uniform sampler2D Lookup;
#ifdef FOCUS
uniform sampler2D Blurred;
#endif
uniform vec4 Amounts;   // glow, lookup, vignette, lookup size
out vec4 result;

vec3 lookUp(vec3 color) {
    float size = Amounts.w;
    float slice = color.b * (size - 1.0);
    float low = min(floor(slice), size - 2.0);
    vec2 inside = (color.rg * (size - 1.0) + 0.5) / size;
    vec2 place = vec2((inside.x + low) / size, inside.y);
    return mix(texture(Lookup, place).rgb, texture(Lookup, place + vec2(1.0 / size, 0)).rgb, slice - low);
}

void main() {
    vec4 picture = texture(Picture, at);
    vec3 color = picture.rgb;
#ifdef FOCUS
    vec4 blurred = texture(Blurred, at);
    color = mix(color, blurred.rgb, blurred.a);
#endif
    color += texture(Glow, at).rgb * Amounts.x * (1.0 - color);
    if (Amounts.y > 0.0) color = mix(color, lookUp(clamp(color, 0.0, 1.0)), Amounts.y);
    vec2 side = at - 0.5;
    color *= 1.0 - Amounts.z * dot(side, side);
    result = vec4(color, picture.a);
}
#endif
