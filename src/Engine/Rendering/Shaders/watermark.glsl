#version 330 core

#ifdef VERTEX
uniform float _OffsetX;   // from the right edge, in widths of the picture
uniform float _OffsetY;   // from the lower edge, in heights of the picture
uniform float _Scale;     // the mark's width, in widths of the picture
uniform float _TextureAspect;
uniform float _ScreenAspect;
out vec2 at;

void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    vec2 size = vec2(_Scale, _Scale * _ScreenAspect / _TextureAspect);
    vec2 corner = vec2(1.0 - _OffsetX - size.x, _OffsetY) + at * size;
    gl_Position = vec4(corner * 2.0 - 1.0, 0, 1);
}
#endif

#ifdef FRAGMENT
in vec2 at;
uniform sampler2D _MainTex;
uniform float _Opacity;
out vec4 result;

void main() {
    result = texture(_MainTex, at) * vec4(1, 1, 1, _Opacity);
}
#endif
