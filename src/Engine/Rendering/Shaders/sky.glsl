#include "common.glsl"

VARYING vec3 way;
flat VARYING vec4 zenith;       // w: height of the horizon
flat VARYING vec4 horizon;      // w: size of the sun
flat VARYING vec4 ground;       // w: light of the stars
flat VARYING vec4 sun;
flat VARYING vec3 sunDirection;

#ifdef VERTEX
uniform mat4 Unproject;
uniform vec4 _SkyTint = vec4(0.12, 0.35, 0.8, 1);
uniform vec4 _HorizonColor = vec4(0.7, 0.8, 0.95, 1);
uniform vec4 _GroundColor = vec4(0.3, 0.3, 0.35, 1);
uniform vec4 _SunColor = vec4(1, 0.85, 0.6, 1);
uniform vec4 _SunDirection = vec4(0, 0.3, 1, 0);
uniform float _SunSize = 0.03;
uniform float _HorizonHeight = 0.35;
uniform float _Stars = 1;
#ifdef DAY_CYCLE
uniform vec4 _CloudColor = vec4(0);
uniform float _NightFade = 0.3;
#endif

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    // A point a few metres away: on a very distant far plane the division would be by next to nothing.
    vec4 ahead = Unproject * vec4(corner, 0.95, 1);
    way = ahead.xyz / ahead.w - CameraPosition.xyz;
    gl_Position = vec4(corner, 1, 1);

    zenith = vec4(_SkyTint.rgb * Screen.z, _HorizonHeight);
    sunDirection = normalize(_SunDirection.xyz);
#ifdef DAY_CYCLE
    // The horizon has the colour of the clouds, and the low sun shows only between day and night.
    horizon = vec4(mix(_HorizonColor.rgb, _CloudColor.rgb, _CloudColor.a) * Screen.z, _SunSize);
    ground = vec4(horizon.rgb * 0.45, smoothstep(0.55, 0.9, _NightFade) * Screen.z);
    sun = vec4(_SunColor.rgb * Screen.z * (smoothstep(0.0, 0.2, _NightFade) * smoothstep(0.7, 0.45, _NightFade)), _SunColor.a);
#else
    horizon = vec4(_HorizonColor.rgb * Screen.z, _SunSize);
    ground = vec4(_GroundColor.rgb * Screen.z, _Stars * Screen.z);
    sun = vec4(_SunColor.rgb * Screen.z, _SunColor.a);
#endif
}
#endif

#ifdef FRAGMENT
out vec4 result;

#ifdef STARS
float star(vec3 direction) {
    vec3 cell = floor(direction * 90.0);
    vec3 seed = fract(sin(vec3(dot(cell, vec3(12.99, 78.23, 37.72)), dot(cell, vec3(39.35, 11.14, 83.16)),
        dot(cell, vec3(73.16, 52.24, 9.15)))) * 43758.55);
    float far = length(fract(direction * 90.0) - 0.25 - seed * 0.5);
    return step(0.986, seed.x) * smoothstep(0.2, 0.03, far) * (0.4 + 0.6 * seed.y);
}
#endif

void main() {
    vec3 direction = normalize(way);
    float height = direction.y;
    float rise = clamp(height / zenith.w, 0.0, 1.0);
    vec3 light = mix(horizon.rgb, zenith.rgb, 1.0 - (1.0 - rise) * (1.0 - rise));
    light = mix(light, ground.rgb, smoothstep(0.0, 0.25, -height));

    float towards = dot(direction, sunDirection);
    float around = max(towards, 0.0);
    around *= around;
    around *= around;
    around *= around;
    float size = 1.0 - horizon.w * horizon.w;
    light += sun.rgb * (smoothstep(size - horizon.w * 0.012, size + horizon.w * 0.004, towards) * sun.a
        + 0.35 * around * around * around + 0.12 * around);
#ifdef STARS
    if (ground.w > 0.0) light += star(direction) * ground.w * smoothstep(0.05, 0.4, height);
#endif
    // A trace of noise keeps the wide gradient free of bands.
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    result = vec4(toScreen(light) + (noise - 0.5) / 255.0, 1);
}
#endif
