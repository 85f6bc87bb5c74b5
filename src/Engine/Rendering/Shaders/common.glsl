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

// A machine without graphics card fetches each uniform anew for every pixel. What a pixel needs of them therefore comes with its
// triangle, in flat values.
flat VARYING vec4 fog;   // its light, w: density²

// Light and colours go into each other by square and square root: a machine without graphics card pays dearly for more.
vec3 toLinear(vec3 color) { return color * color; }

#ifdef VERTEX
vec4 describeFog() { return vec4(FogColor.rgb * Screen.z, FogColor.w * FogColor.w); }
#endif

#ifdef FRAGMENT
// Highlights roll off softly. The light is as bright as the camera takes it.
vec3 toScreen(vec3 light) {
    vec3 over = max(light - 0.6, 0.0) * 2.5;
    return sqrt(min(light, 0.6) + 0.4 * over / (1.0 + over));
}

vec3 withFog(vec3 light, vec3 way) {
    float thickness = dot(way, way) * fog.w;
    return mix(fog.rgb, light, 1.0 / (1.0 + thickness * (1.0 + thickness * 0.5)));
}
#endif
