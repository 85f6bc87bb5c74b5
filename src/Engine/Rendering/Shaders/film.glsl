#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
flat in vec4 texel;     // 1 / width of the picture
uniform sampler2D Picture;
out vec4 result;

// Films begin with the upper row. The coordinates lie in the middle of the four pixels that this texel stands for.
vec3 pixel(float x) { return texture(Picture, vec2(at.x + x * texel.x, 1.0 - at.y)).rgb; }

#ifdef COLORS
const vec3 BLUE = vec3(-26, -86, 112) / 256.0, RED = vec3(112, -102, -10) / 256.0;

// Filtered between them, a texture gives the mean of four pixels.
void main() {
    vec3 left = pixel(-1.0), right = pixel(1.0);
    result = vec4(dot(left, BLUE), dot(left, RED), dot(right, BLUE), dot(right, RED)) + 128.0 / 255.0;
}
#else
const vec3 BRIGHTNESS = vec3(47, 157, 16) / 256.0;

void main() {
    result = vec4(dot(pixel(-1.5), BRIGHTNESS), dot(pixel(-0.5), BRIGHTNESS), dot(pixel(0.5), BRIGHTNESS), dot(pixel(1.5), BRIGHTNESS))
        + 16.0 / 255.0;
}
#endif
#endif
