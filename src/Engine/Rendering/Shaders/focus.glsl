#include "screen.glsl"

#ifdef FRAGMENT
#define WIDEST_BLUR 12.0

in vec2 at;
uniform sampler2D Picture;
out vec4 result;

#ifdef MEASURE
uniform sampler2D Depth;
uniform vec4 Lens;   // near, far, focus distance, blur in pixels of one unit of defocus

// Halves the picture and notes in alpha how blurred each pixel is, so that gathering needs one read for each sample.
void main() {
    ivec2 texel = ivec2(gl_FragCoord.xy) * 2;
    float depth = texelFetch(Depth, texel, 0).r;
#ifdef DIMMED
    // Bright scenery would stay as a line around what is in focus.
    depth = max(max(depth, texelFetch(Depth, texel + ivec2(1, 0), 0).r),
        max(texelFetch(Depth, texel + ivec2(0, 1), 0).r, texelFetch(Depth, texel + ivec2(1, 1), 0).r));
#endif
    depth = depth * 2.0 - 1.0;
    float away = 2.0 * Lens.x * Lens.y / (Lens.y + Lens.x - depth * (Lens.y - Lens.x));
    result = vec4(texture(Picture, at).rgb, abs(1.0 - Lens.z / max(away, 0.01)) * Lens.w / WIDEST_BLUR);
}
#else
#ifdef WIDE
#define SAMPLES 22
#else
#define SAMPLES 8
#endif
flat in vec4 texel;   // 1 / width, 1 / height, brightness of what is blurred

// Gathers a disc; neighbours in focus do not bleed into the blurred background. Alpha says how much it replaces the sharp picture.
void main() {
    vec4 middle = texture(Picture, at);
    float own = middle.a * WIDEST_BLUR;
    vec4 sum = vec4(middle.rgb, 1);
    for (int i = 1; i <= SAMPLES; i++) {
        float radius = sqrt((float(i) - 0.25) / float(SAMPLES));
        float angle = float(i) * 2.39996323;
        vec4 other = texture(Picture, at + vec2(cos(angle), sin(angle)) * radius * max(own, 1.0) * texel.xy);
        sum += vec4(other.rgb, 1) * clamp(other.a * WIDEST_BLUR - radius * own + 1.5, 0.0, 1.0);
    }
    result = vec4(sum.rgb / sum.a * texel.z, clamp(own - 0.5, 0.0, 1.0));
}
#endif
#endif
