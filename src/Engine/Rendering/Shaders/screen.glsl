#version 330 core

#ifdef VERTEX
out vec2 at;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    at = corner * 0.5 + 0.5;
    gl_Position = vec4(corner, 0, 1);
}
#endif
