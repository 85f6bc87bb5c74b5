#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
flat in vec4 texel;
out vec4 result;

// Nine-texel Gaussian from five filtered reads.
void main() {
    vec4 sum = texture(Picture, at) * 0.2270270270;
    sum += (texture(Picture, at + texel.xy * 1.3846153846) + texture(Picture, at - texel.xy * 1.3846153846)) * 0.3162162162;
    sum += (texture(Picture, at + texel.xy * 3.2307692308) + texture(Picture, at - texel.xy * 3.2307692308)) * 0.0702702703;
    result = sum;
}
#endif
