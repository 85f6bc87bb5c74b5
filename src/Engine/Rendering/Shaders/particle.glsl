#include "common.glsl"

VARYING vec2 coordinates;
VARYING vec4 tint;
VARYING vec3 surface;

#ifdef VERTEX
void main() {
    surface = Position;
    coordinates = Coordinates;
    tint = Color;
    gl_Position = ViewProjection * vec4(Position, 1);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _BaseMap;

out vec4 result;

void main() {
    vec4 color = texture(_BaseMap, coordinates) * tint;
    result = vec4(color.rgb * color.a, color.a);
}
#endif
