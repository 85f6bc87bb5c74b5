#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Depth;
flat in vec4 texel;
out vec4 result;

#ifdef BLUR
// Seven texels read one by one: filtering floats would read twenty.
void main() {
    vec2 sum = texture(Depth, at).rg * 0.234;
    sum += (texture(Depth, at + texel.xy).rg + texture(Depth, at - texel.xy).rg) * 0.198;
    sum += (texture(Depth, at + texel.xy * 2.0).rg + texture(Depth, at - texel.xy * 2.0).rg) * 0.123;
    sum += (texture(Depth, at + texel.xy * 3.0).rg + texture(Depth, at - texel.xy * 3.0).rg) * 0.062;
    result = vec4(sum, 0, 1);
}
#else
// Mean depth and mean squared depth of four texels.
void main() {
    ivec2 place = ivec2(gl_FragCoord.xy) * 2;
    vec4 depths = vec4(texelFetch(Depth, place, 0).r, texelFetch(Depth, place + ivec2(1, 0), 0).r,
        texelFetch(Depth, place + ivec2(0, 1), 0).r, texelFetch(Depth, place + ivec2(1, 1), 0).r);
    result = vec4(dot(depths, vec4(0.25)), dot(depths, depths) * 0.25, 0, 1);
}
#endif
#endif
