#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
flat in vec4 texel;
uniform float Threshold;
out vec4 result;

// Shrinks the picture to what shines.
void main() {
    vec3 sum = texture(Picture, at + texel.xy * vec2(-1, -1)).rgb + texture(Picture, at + texel.xy * vec2(1, -1)).rgb
        + texture(Picture, at + texel.xy * vec2(-1, 1)).rgb + texture(Picture, at + texel.xy * vec2(1, 1)).rgb;
    vec3 color = sum * 0.25;
    float brightest = max(color.r, max(color.g, color.b));
    result = vec4(color * clamp((brightest - Threshold) / (1.0 - Threshold), 0.0, 1.0), 1);
}
#endif
