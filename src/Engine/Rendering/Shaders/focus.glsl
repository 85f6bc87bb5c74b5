#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
uniform sampler2D Depth;
uniform vec4 Lens;   // near, far, focus distance, blur in pixels of one unit of defocus
uniform vec4 Step;
out vec4 result;

float blurAt(vec2 place) {
    float depth = texture(Depth, place).r * 2.0 - 1.0;
    float away = 2.0 * Lens.x * Lens.y / (Lens.y + Lens.x - depth * (Lens.y - Lens.x));
    return clamp(abs(away - Lens.z) / max(away, 0.01) * Lens.w, 0.0, 12.0);
}

// Gathers a disc; neighbours in focus do not bleed into the blurred background. Alpha says how much it replaces the sharp picture.
void main() {
    float own = blurAt(at);
    vec3 sum = texture(Picture, at).rgb;
    float count = 1.0;
    for (int i = 1; i <= 22; i++) {
        float radius = sqrt(float(i) / 22.0);
        float angle = float(i) * 2.39996323;
        vec2 place = at + vec2(cos(angle), sin(angle)) * radius * max(own, 1.0) * Step.xy;
        float weight = clamp(blurAt(place) - radius * own + 1.5, 0.0, 1.0);
        sum += texture(Picture, place).rgb * weight;
        count += weight;
    }
    result = vec4(sum / count, clamp(own - 0.5, 0.0, 1.0));
}
#endif
