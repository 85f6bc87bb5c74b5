#version 330 core

#ifdef VERTEX
out vec2 at;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    at = corner * 0.5 + 0.5;
    gl_Position = vec4(corner, 1, 1);
}
#endif

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D Picture;
out vec4 result;

void main() { result = vec4(texture(Picture, at).rgb, 1); }
#endif
