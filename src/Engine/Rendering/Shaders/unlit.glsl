#include "common.glsl"

VARYING vec3 surface;
VARYING vec2 coordinates;
VARYING vec4 tint;

#ifdef VERTEX
uniform vec4 _BaseMap_ST = vec4(1, 1, 0, 0);
uniform vec4 _BaseColor = vec4(1);
uniform vec4 _TintColor = vec4(1);

void main() {
    vec3 normal;
    place(surface, normal);
    coordinates = Coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw;
    vec4 color = _BaseColor * _TintColor;
    tint = Color * vec4(pow(color.rgb, vec3(1.0 / 2.2)), color.a);
    gl_Position = ViewProjection * vec4(surface, 1);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _BaseMap;

out vec4 result;

void main() {
    // The picture is shown as it is: no light, no fog.
    result = texture(_BaseMap, coordinates) * tint;
}
#endif
