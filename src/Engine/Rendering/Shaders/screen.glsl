#version 330 core

// Values of the pass come to its pixels with the triangle: a machine without graphics card fetches uniforms anew for every pixel.
#ifdef VERTEX
uniform vec4 Step;
uniform vec4 Amounts;
out vec2 at;
flat out vec4 texel;     // 1 / width, 1 / height
flat out vec4 amounts;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    at = corner * 0.5 + 0.5;
    texel = Step;
    amounts = Amounts;
    gl_Position = vec4(corner, 0, 1);
}
#endif
