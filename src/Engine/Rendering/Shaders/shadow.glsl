#include "common.glsl"

#ifdef VERTEX
void main() {
    vec3 surface, normal;
    place(surface, normal);
    gl_Position = ShadowProjection * vec4(surface, 1);
    // What lies before the near plane still casts its shadow.
    gl_Position.z = max(gl_Position.z, -1.0);
}
#endif

#ifdef FRAGMENT
void main() { }
#endif
