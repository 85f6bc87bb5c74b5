#version 330 core

#define MAX_LIGHTS 8

layout(std140) uniform Frame {
    mat4 ViewProjection;
    mat4 ShadowProjection;
    vec4 CameraPosition;   // w: seconds since the start
    vec4 CameraForward;
    vec4 SkyLight;         // from above, w: strength of the shadow
    vec4 GroundLight;      // from below
    vec4 FogColor;         // w: density
    vec4 Screen;           // 1 / width, 1 / height, exposure
};

#ifdef VERTEX
#define VARYING out
layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 Coordinates;
layout(location = 3) in vec4 Color;

uniform mat4 Model;

void place(out vec3 position, out vec3 normal) {
    position = (Model * vec4(Position, 1)).xyz;
    vec3 a = Model[0].xyz, b = Model[1].xyz, c = Model[2].xyz;
    vec3 bc = cross(b, c);
    normal = (bc * Normal.x + cross(c, a) * Normal.y + cross(a, b) * Normal.z) * sign(dot(a, bc));
}
#else
#define VARYING in
#endif

// Light and colours go into each other by square and square root: a machine without graphics card pays dearly for more.
vec3 toLinear(vec3 color) { return color * color; }

#ifdef FRAGMENT
// Highlights roll off softly.
vec3 toScreen(vec3 light) {
    light *= Screen.z;
    vec3 over = max(light - 0.6, 0.0) * 2.5;
    return sqrt(min(light, 0.6) + 0.4 * over / (1.0 + over));
}

vec3 withFog(vec3 light, vec3 way) {
    float thickness = dot(way, way) * FogColor.w * FogColor.w;
    return mix(FogColor.rgb, light, 1.0 / (1.0 + thickness * (1.0 + thickness * 0.5)));
}
#endif
