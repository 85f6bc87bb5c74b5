#include "common.glsl"

VARYING vec3 surface;
VARYING vec3 normal;
VARYING vec2 coordinates;
VARYING vec4 tint;

#ifdef VERTEX
uniform vec4 _BaseMap_ST = vec4(1, 1, 0, 0);

void main() {
    place(surface, normal);
    normal = normalize(normal);
    coordinates = Coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw;
    tint = vec4(toLinear(Color.rgb), Color.a);
    gl_Position = ViewProjection * vec4(surface, 1);
}
#endif

#ifdef FRAGMENT
struct Light {
    vec4 place;      // a point, or with w 0 the direction towards the light
    vec4 color;      // w: 1 / range²
    vec4 direction;  // of a spot light, w: cosine of the edge
    vec4 details;    // x: 1 / width of the soft edge in cosines
};

layout(std140) uniform Lights {
    vec4 LightCount;     // directional ones, all, 1 when the first casts the shadow
    Light AllLights[MAX_LIGHTS];
};

uniform sampler2D _BaseMap;
uniform sampler2D ShadowMap;
uniform vec4 _BaseColor = vec4(1);
uniform vec4 _TintColor = vec4(1);
uniform vec4 _EmissionColor = vec4(0);
uniform sampler2D _EmissionMap;
uniform sampler2D _PrintMap;
uniform float _PrintsAround = 0;
uniform vec4 _Scatter = vec4(0.25, 0.25, 0.25, 0);
uniform float _Roughness = 0.7;
uniform float _Reflection = 0.04;
uniform float _Rim = 0.25;
uniform float _Cutoff = 0;

out vec4 result;

// The blurred map holds mean and spread of the depths around a place; from these follows how much light passes.
float lightThrough() {
    vec3 shadowPlace = (ShadowProjection * vec4(surface, 1)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(shadowPlace.xy - 0.5), vec2(0.495)))) return 1.0;

    vec2 depths = texture(ShadowMap, shadowPlace.xy).rg;
    float behind = min(shadowPlace.z, 1.0) - depths.x;
    float spread = max(depths.y - depths.x * depths.x, 0.0) + 2e-7;
    float passed = clamp(spread / (spread + behind * behind) * 1.35 - 0.35, 0.0, 1.0);
    return behind <= 0.0 ? 1.0 : passed;
}

void main() {
    vec4 color = vec4(tint.rgb, 1) * _BaseColor * _TintColor;
#ifdef HAS_BaseMap
    vec4 base = texture(_BaseMap, coordinates);
    color *= vec4(toLinear(base.rgb), base.a);
#endif
#ifdef HAS_PrintMap
    vec4 print = texture(_PrintMap, coordinates);
    vec2 beside = abs(coordinates - 0.5);
    print.a *= max(_PrintsAround, step(max(beside.x, beside.y), 0.49));
    color.rgb = mix(color.rgb, toLinear(print.rgb) * tint.rgb, print.a);
#endif
    if (color.a < _Cutoff) discard;

    vec3 n = normalize(gl_FrontFacing ? normal : -normal);
    vec3 view = normalize(CameraPosition.xyz - surface);
    float facing = clamp(dot(n, view), 0.0, 1.0);
    float open = tint.a;

    vec3 ambient = mix(GroundLight.rgb, SkyLight.rgb, n.y * 0.5 + 0.5);
    vec3 diffuse = vec3(0);
    vec3 shine = vec3(0);
    vec3 wrap = _Scatter.rgb;
    vec3 unwrap = 1.0 / (1.0 + wrap);

#ifndef FAR
    // Only the main lamp casts a shadow and shines back.
    if (LightCount.z > 0.0) {
        vec3 towards = AllLights[0].place.xyz;
        vec3 color = AllLights[0].color.rgb;
        float slant = dot(n, towards);
        float strength = mix(1.0, mix(1.0, lightThrough(), SkyLight.w), clamp(slant * 4.0 + 0.6, 0.0, 1.0));
        diffuse = color * clamp((slant + wrap) * unwrap, 0.0, 1.0) * strength;

        // A fraction that falls off like a power, which would cost far more.
        float roughness2 = _Roughness * _Roughness;
        float sharpness = 2.0 / (roughness2 * roughness2 + 0.002);
        float glint = clamp(dot(n, normalize(towards + view)), 0.0, 1.0);
        glint = glint / (sharpness - sharpness * glint + glint);
        shine = color * (strength * glint * glint * (sharpness + 8.0) * 0.04 * clamp(slant * 4.0, 0.0, 1.0));
    }
    int first = int(LightCount.z);
#else
    int first = 0;
#endif
    for (int i = first; i < int(LightCount.x); i++) {
        diffuse += AllLights[i].color.rgb * clamp((dot(n, AllLights[i].place.xyz) + wrap) * unwrap, 0.0, 1.0);
    }

    for (int i = int(LightCount.x); i < int(LightCount.y); i++) {
        Light light = AllLights[i];
        vec3 towards = light.place.xyz - surface;
        float distance2 = dot(towards, towards);
        towards *= inversesqrt(distance2);
        float fade = clamp(1.0 - distance2 * light.color.w, 0.0, 1.0);
        fade *= fade * clamp((dot(-towards, light.direction.xyz) - light.direction.w) * light.details.x, 0.0, 1.0);
        diffuse += light.color.rgb * clamp((dot(n, towards) + wrap) * unwrap, 0.0, 1.0) * fade;
    }

    diffuse = ambient * open + diffuse * (open * 0.5 + 0.5);

    float edge = 1.0 - facing;
    edge = edge * edge * edge;
    vec3 rim = SkyLight.rgb * edge * _Rim * (0.6 + 0.4 * n.y) * open;
    float reflected = _Reflection + (1.0 - _Reflection) * edge * edge * (1.0 - _Roughness);
    vec3 light = color.rgb * diffuse + shine * reflected + rim + ambient * reflected * (1.0 - _Roughness) * open;
#ifdef _EMISSION
#ifdef HAS_EmissionMap
    light += _EmissionColor.rgb * toLinear(texture(_EmissionMap, coordinates).rgb);
#else
    light += _EmissionColor.rgb;
#endif
#endif
    result = vec4(toScreen(withFog(light, surface)), color.a);
}
#endif
