#include "screen.glsl"

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Depth;
out vec4 result;

// Mean depth and mean squared depth of four texels.
void main() {
    ivec2 place = ivec2(gl_FragCoord.xy) * 2;
    vec4 depths = vec4(texelFetch(Depth, place, 0).r, texelFetch(Depth, place + ivec2(1, 0), 0).r,
        texelFetch(Depth, place + ivec2(0, 1), 0).r, texelFetch(Depth, place + ivec2(1, 1), 0).r);
    result = vec4(dot(depths, vec4(0.25)), dot(depths, depths) * 0.25, 0, 1);
}
#endif
