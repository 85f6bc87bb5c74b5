#include "common.glsl"

VARYING vec3 toCamera;
VARYING vec2 coordinates;
VARYING vec3 tint;

#ifdef VERTEX
// One quad for each member. The first texture holds the frames of the animation, the second has two rows for each block of
// members: place and size, and below them the rotation.
uniform sampler2D _SpriteDataTexture;
uniform sampler2D _InstanceDataTexture;
uniform float _MaxTextureSize = 1024;
uniform float arraySize = 1;
uniform float pixelPerUnitsNormalizedX = 1;
uniform float pixelPerUnitsNormalizedY = 1;
uniform vec4 tintColor = vec4(1);
uniform float minSpeed = 30;
uniform float maxSpeed = 30;

float chance(float seed) { return fract(sin(seed * 12.9898) * 43758.5453); }

vec4 frameAt(int index) {
    int width = int(_MaxTextureSize);
    return texelFetch(_SpriteDataTexture, ivec2(index % width, index / width), 0);
}

void main() {
    int width = textureSize(_InstanceDataTexture, 0).x;
    ivec2 member = ivec2(gl_InstanceID % width, gl_InstanceID / width * 2);
    vec4 place = texelFetch(_InstanceDataTexture, member, 0);
    vec4 turn = texelFetch(_InstanceDataTexture, member + ivec2(0, 1), 0);

    float seed = float(gl_InstanceID);
    float speed = mix(minSpeed, maxSpeed, chance(seed));
    vec4 frame = frameAt(int(mod(CameraPosition.w * speed + chance(seed + 0.5) * arraySize, arraySize)));

    vec3 corner = vec3(Position.xy * frame.zw * vec2(pixelPerUnitsNormalizedX, pixelPerUnitsNormalizedY) * place.w, 0);
    corner += 2.0 * cross(turn.xyz, cross(turn.xyz, corner) + turn.w * corner);
    vec3 surface = place.xyz + corner;
    toCamera = CameraPosition.xyz - surface;
    coordinates = frame.xy + Coordinates * frame.zw;
    // Nobody wears quite the same colour.
    tint = tintColor.rgb * (0.55 + 0.6 * vec3(chance(seed + 0.1), chance(seed + 0.2), chance(seed + 0.3)));
    tint *= Screen.z;
    fog = describeFog();
    gl_Position = ViewProjection * vec4(surface, 1);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _BaseMap;

out vec4 result;

void main() {
    vec4 color = texture(_BaseMap, coordinates);
    if (color.a < 0.5) discard;
    result = vec4(toScreen(withFog(toLinear(color.rgb) * tint, toCamera)), 1);
}
#endif
