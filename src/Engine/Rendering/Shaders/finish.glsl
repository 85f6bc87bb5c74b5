#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
uniform sampler2D Glow;
uniform sampler2D Lookup;
#ifdef FOCUS
uniform sampler2D Blurred;
#endif
flat in vec4 texel;     // 1 / width, 1 / height, contrast, least alpha
flat in vec4 amounts;   // glow, lookup, vignette, lookup size
out vec4 result;

vec3 lookUp(vec3 color) {
    float size = amounts.w;
    float slice = color.b * (size - 1.0);
    float low = min(floor(slice), size - 2.0);
    vec2 inside = (color.rg * (size - 1.0) + 0.5) / size;
    vec2 place = vec2((inside.x + low) / size, inside.y);
    return mix(texture(Lookup, place).rgb, texture(Lookup, place + vec2(1.0 / size, 0)).rgb, slice - low);
}

#ifdef SMOOTH
uniform sampler2D Texels;   // the picture, unfiltered

vec4 neighbour(float x, float y) { return texture(Texels, at + vec2(x, y) * texel.xy); }

float brightness(float x, float y) { return dot(neighbour(x, y).rgb, vec3(0.3, 0.6, 0.1)); }

// Finds the direction of an edge from the corners around a pixel and blurs along it. Reading single texels costs far less than filtered ones.
vec4 smoothed() {
    vec4 middle = texture(Texels, at);
    float leftUp = brightness(-1.0, 1.0), rightUp = brightness(1.0, 1.0);
    float leftDown = brightness(-1.0, -1.0), rightDown = brightness(1.0, -1.0);
    vec2 along = abs(vec2(leftDown + rightDown - leftUp - rightUp, leftUp + leftDown - rightUp - rightDown));
    along = min(along / (min(along.x, along.y) + 0.03), 4.0);
    float contrast = abs(leftUp - rightDown) + abs(rightUp - leftDown);
    vec2 share = along * clamp(contrast * 12.0 - 0.3, 0.0, 1.0) * 0.0625;
    return middle * (1.0 - 2.0 * (share.x + share.y))
        + (neighbour(-1.0, 0.0) + neighbour(1.0, 0.0)) * share.x + (neighbour(0.0, -1.0) + neighbour(0.0, 1.0)) * share.y;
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
    color += texture(Glow, at).rgb * amounts.x * (1.0 - color);
    color = mix(color, color * color * (3.0 - 2.0 * color), texel.z);
#ifdef LOOKUP
    color = mix(color, lookUp(clamp(color, 0.0, 1.0)), amounts.y);
#endif
    vec2 side = at - 0.5;
    color *= 1.0 - amounts.z * dot(side, side);
    // Solid things have the alpha of their textures, which is no hole in a picture with a solid ground.
    result = vec4(color, max(picture.a, texel.w));
}
#endif
