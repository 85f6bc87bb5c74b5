#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
uniform sampler2D Glow;
uniform sampler2D Lookup;
#ifdef FOCUS
uniform sampler2D Blurred;
#endif
uniform vec4 Step;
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

#ifdef SMOOTH
float brightness(vec2 place) { return dot(texture(Picture, place).rgb, vec3(0.3, 0.6, 0.1)); }

// Finds the direction of an edge from the corners around a pixel and blurs along it.
vec4 smoothed() {
    vec4 middle = texture(Picture, at);
    float leftUp = brightness(at + Step.xy * vec2(-0.75, 0.75)), rightUp = brightness(at + Step.xy * 0.75);
    float leftDown = brightness(at - Step.xy * 0.75), rightDown = brightness(at + Step.xy * vec2(0.75, -0.75));
    vec2 along = vec2(leftDown + rightDown - leftUp - rightUp, leftUp + leftDown - rightUp - rightDown);
    float least = 1.0 / (min(abs(along.x), abs(along.y)) + 0.03);
    along = clamp(along * least, -4.0, 4.0) * Step.xy;
    vec4 near = (texture(Picture, at + along * 0.1667) + texture(Picture, at - along * 0.1667)) * 0.5;
    float contrast = abs(leftUp - rightDown) + abs(rightUp - leftDown);
    return mix(middle, near * 0.75 + middle * 0.25, clamp(contrast * 12.0 - 0.3, 0.0, 1.0));
}
#endif

void main() {
#ifdef SMOOTH
    vec4 picture = smoothed();
#else
    vec4 picture = texture(Picture, at);
#endif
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
