#include "common.glsl"

// Without a graphics card every uniform that a pixel reads costs as much as a dozen sums, both sides of a branch are run, and
// a loop of unknown length costs more than all the rest. So soft light is worked out for each vertex, and the renderer chooses
// a variant with enough lights; those that are left over are black.
#ifdef MANY_DIRECTIONAL
#define DIRECTIONAL_LIGHTS MAX_LIGHTS
#else
#define DIRECTIONAL_LIGHTS 3
#endif
#if defined(MANY_LOCAL)
#define LOCAL_LIGHTS MAX_LIGHTS
#elif defined(FEW_LOCAL)
#define LOCAL_LIGHTS 3
#endif

struct Light {
    vec4 place;      // a point, or with w 0 the direction towards the light
    vec4 color;      // w: 1 / range²
    vec4 direction;  // of a spot light, w: cosine of the edge
    vec4 details;    // x: 1 / width of the soft edge in cosines, y: which cookie
    vec4 across;     // of a spot light: its right, longer for a narrow one
};

layout(std140) uniform Lights {
    Light MainLight;     // the one that casts the shadow
    Light Directional[MAX_LIGHTS];
    Light Local[MAX_LIGHTS];
};

VARYING vec3 toCamera;
VARYING vec3 normal;
VARYING vec4 albedo;
VARYING vec4 fill;      // light of the sky and of all far lamps but the main one, w: how open the place lies
VARYING vec3 gloss;     // what the surroundings give to a reflection
VARYING vec3 rim;
#if defined(HAS_BaseMap) || defined(HAS_PrintMap) || defined(HAS_EmissionMap)
#define HAS_COORDINATES
VARYING vec2 coordinates;
#endif
#ifdef HAS_PrintMap
VARYING vec3 tint;
#endif
#ifndef FAR
VARYING vec3 shadowPlace;
flat VARYING vec3 towardsLamp;   // the main one
flat VARYING vec3 lampLight;
flat VARYING float shadowStrength;
#endif
#if !defined(FAR) || defined(LOCAL_LIGHTS)
flat VARYING vec3 steepness;     // of the way from light to dark around a shape, by each colour's own measure
#endif
flat VARYING float roughness;
flat VARYING float reflection;

#ifdef VERTEX
uniform vec4 _BaseMap_ST = vec4(1, 1, 0, 0);
uniform vec4 _BaseColor = vec4(1);
uniform vec4 _TintColor = vec4(1);
uniform vec4 _ReflectionTint = vec4(1);
uniform vec4 _Scatter = vec4(0.25, 0.25, 0.25, 0);
uniform float _Roughness = 0.7;
uniform float _Reflection = 0.04;
uniform float _Rim = 0.25;
uniform float _Mildness = 0;       // how much of its brightness a light surface keeps back, so that pale skin does not burn out
uniform float _PrintDyes = 0;      // 1: what a print lies on shows through, as under make-up

#ifdef WAVES
// For each wave: its way in waves a metre, its height, and its speed. WaterSurface works out the same heights.
uniform vec4 _Wave0 = vec4(0);
uniform vec4 _Wave1 = vec4(0);
uniform vec4 _Wave2 = vec4(0);

void swell(vec4 wave, vec2 place, inout float height, inout vec2 slope) {
    float phase = dot(wave.xy, place) - wave.w * CameraPosition.w;
    height += wave.z * sin(phase);
    slope += wave.xy * wave.z * cos(phase);
}
#endif

// Light reaches a little around a shape.
vec3 wrapped(float slant) { return clamp((slant + _Scatter.rgb) / (1.0 + _Scatter.rgb), 0.0, 1.0); }

void main() {
    vec3 surface;
    place(surface, normal);
#ifdef WAVES
    float height = 0.0;
    vec2 slope = vec2(0), shore = surface.xz;
    swell(_Wave0, shore, height, slope);
    swell(_Wave1, shore, height, slope);
    swell(_Wave2, shore, height, slope);
    surface.y += height;
    normal = vec3(-slope.x, 1, -slope.y);
#endif
    normal = normalize(normal);
    toCamera = CameraPosition.xyz - surface;
    albedo = vec4(toLinear(Color.rgb), 1) * _BaseColor * _TintColor;
    albedo.rgb *= 1.0 - _Mildness * albedo.r;
#ifdef WAVES
    albedo.rgb *= 0.8 + 2.5 * max(height + 0.06, 0.0);
#endif

    float open = Color.a;
    vec3 ambient = mix(GroundLight.rgb, SkyLight.rgb, normal.y * 0.5 + 0.5) * open;
    vec3 lamps = vec3(0);
    for (int i = 0; i < DIRECTIONAL_LIGHTS; i++) lamps += Directional[i].color.rgb * wrapped(dot(normal, Directional[i].place.xyz));
#ifdef FAR
    lamps += MainLight.color.rgb * wrapped(dot(normal, MainLight.place.xyz));
#else
    shadowPlace = (ShadowProjection * vec4(surface, 1)).xyz * 0.5 + 0.5;
    towardsLamp = MainLight.place.xyz;
    lampLight = MainLight.color.rgb * Screen.z;
    shadowStrength = SkyLight.w;
#endif
    fill = vec4((ambient + lamps * (open * 0.5 + 0.5)) * Screen.z, open);
    gloss = ambient * _ReflectionTint.rgb * (1.0 - _Roughness) * Screen.z;
    rim = SkyLight.rgb * _Rim * (0.6 + 0.4 * normal.y) * open * Screen.z;
    fog = describeFog();
    roughness = _Roughness;
    reflection = _Reflection;
#if !defined(FAR) || defined(LOCAL_LIGHTS)
    steepness = 1.0 / (1.0 + _Scatter.rgb);
#endif

#ifdef HAS_COORDINATES
    coordinates = Coordinates * _BaseMap_ST.xy + _BaseMap_ST.zw;
#endif
#ifdef HAS_PrintMap
    // A dye is as bright as what it lies on, but keeps its own hue: lips on green skin are not grey.
    tint = mix(toLinear(Color.rgb), vec3(max(albedo.r, max(albedo.g, albedo.b))), _PrintDyes);
#endif
    gl_Position = ViewProjection * vec4(surface, 1);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _BaseMap;
uniform sampler2D ShadowMap;
uniform vec4 _EmissionColor = vec4(0);
uniform sampler2D _EmissionMap;
uniform sampler2D _PrintMap;
uniform float _PrintsAround = 0;
#ifdef COOKIES
#define COOKIE_COUNT 8.0
uniform sampler2D Cookies;   // side by side, the first one white
#endif

out vec4 result;

#if !defined(FAR) || defined(LOCAL_LIGHTS)
vec3 wrapped(float slant) { return clamp(slant * steepness + 1.0 - steepness, 0.0, 1.0); }
#endif

#ifndef FAR
// The blurred map holds mean and spread of the depths around a place; from these follows how much light passes.
float lightThrough() {
    vec2 fromMiddle = abs(shadowPlace.xy - 0.5);
    vec2 depths = textureLod(ShadowMap, shadowPlace.xy, 0.0).rg;
    float behind = min(shadowPlace.z, 1.0) - depths.x;
    float spread = max(depths.y - depths.x * depths.x, 0.0) + 2e-7;
    float passed = clamp(spread / (spread + behind * behind) * 1.35 - 0.35, 0.0, 1.0);
    return behind <= 0.0 || max(fromMiddle.x, fromMiddle.y) > 0.495 ? 1.0 : passed;
}
#endif

void main() {
    vec4 color = albedo;
#ifdef HAS_BaseMap
    vec4 base = texture(_BaseMap, coordinates);
    color *= vec4(toLinear(base.rgb), base.a);
#endif
#ifdef HAS_PrintMap
    vec4 print = texture(_PrintMap, coordinates);
    vec2 beside = abs(coordinates - 0.5);
    print.a *= max(_PrintsAround, step(max(beside.x, beside.y), 0.49));
    color.rgb = mix(color.rgb, toLinear(print.rgb) * tint, print.a);
#endif

    vec3 n = normalize(gl_FrontFacing ? normal : -normal);
    vec3 view = normalize(toCamera);
    vec3 diffuse = vec3(0);
    vec3 shine = gloss;

#ifndef FAR
    // Only the main lamp casts a shadow and shines back.
    float slant = dot(n, towardsLamp);
    float strength = mix(1.0, mix(1.0, lightThrough(), shadowStrength), clamp(slant * 4.0 + 0.6, 0.0, 1.0));
    diffuse = lampLight * wrapped(slant) * strength;

    // A fraction that falls off like a power, which would cost far more.
    float roughness2 = roughness * roughness;
    float sharpness = 2.0 / (roughness2 * roughness2 + 0.002);
    float glint = clamp(dot(n, normalize(towardsLamp + view)), 0.0, 1.0);
    glint = glint / (sharpness - sharpness * glint + glint);
    shine += lampLight * (strength * glint * glint * (sharpness + 8.0) * 0.04 * clamp(slant * 4.0, 0.0, 1.0));
#endif

#ifdef LOCAL_LIGHTS
    for (int i = 0; i < LOCAL_LIGHTS; i++) {
        Light light = Local[i];
        vec3 towards = light.place.xyz - CameraPosition.xyz + toCamera;
        float distance2 = dot(towards, towards);
        towards *= inversesqrt(distance2 + 1e-8);
        float fade = clamp(1.0 - distance2 * light.color.w, 0.0, 1.0);
        fade *= fade * clamp((dot(-towards, light.direction.xyz) - light.direction.w) * light.details.x, 0.0, 1.0);
#ifdef COOKIES
        vec3 beam = towards / min(dot(towards, light.direction.xyz), -0.01);
        vec2 spot = vec2(dot(beam, light.across.xyz), dot(beam, cross(light.direction.xyz, light.across.xyz)));
        spot = clamp(spot * 0.5 + 0.5, 0.01, 0.99);
        fade *= texture(Cookies, vec2((spot.x + light.details.y) / COOKIE_COUNT, spot.y)).r;
#endif
        diffuse += light.color.rgb * Screen.z * wrapped(dot(n, towards)) * fade;
    }
#endif

    float edge = 1.0 - clamp(dot(n, view), 0.0, 1.0);
    edge = edge * edge * edge;
    float reflected = reflection + (1.0 - reflection) * edge * edge * (1.0 - roughness);
    vec3 light = color.rgb * (fill.rgb + diffuse * (fill.w * 0.5 + 0.5)) + shine * reflected + rim * edge;
#ifdef _EMISSION
#ifdef HAS_EmissionMap
    light += _EmissionColor.rgb * Screen.z * toLinear(texture(_EmissionMap, coordinates).rgb);
#else
    light += _EmissionColor.rgb * Screen.z;
#endif
#endif
    result = vec4(toScreen(withFog(light, toCamera)), color.a);
}
#endif
