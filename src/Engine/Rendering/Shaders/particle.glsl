#include "common.glsl"

VARYING vec2 coordinates;
VARYING vec4 tint;
VARYING vec3 surface;

#ifdef VERTEX
layout(location = 4) in vec2 Offset;

uniform vec4 _BaseMap_ST = vec4(1, 1, 0, 0);

void main() {
    vec3 right = normalize(vec3(CameraForward.z, 0, -CameraForward.x));
    surface = Position + right * Offset.x + cross(CameraForward.xyz, right) * Offset.y;
    coordinates = Coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw;
    tint = Color;
    gl_Position = ViewProjection * vec4(surface, 1);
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
