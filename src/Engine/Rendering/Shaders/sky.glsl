#include "common.glsl"

VARYING vec3 way;

#ifdef VERTEX
uniform mat4 Unproject;

void main() {
    vec2 corner = vec2(gl_VertexID == 1 ? 3 : -1, gl_VertexID == 2 ? 3 : -1);
    // A point a few metres away: on a very distant far plane the division would be by next to nothing.
    vec4 ahead = Unproject * vec4(corner, 0.95, 1);
    way = ahead.xyz / ahead.w - CameraPosition.xyz;
    gl_Position = vec4(corner, 1, 1);
}
#endif

#ifdef FRAGMENT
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
    float rise = clamp(height / _HorizonHeight, 0.0, 1.0);
#ifdef DAY_CYCLE
    // The horizon has the colour of the clouds, and the low sun shows only between day and night.
    vec3 horizon = mix(_HorizonColor.rgb, _CloudColor.rgb, _CloudColor.a);
    vec3 ground = horizon * 0.45;
    float sun = smoothstep(0.0, 0.2, _NightFade) * smoothstep(0.7, 0.45, _NightFade);
    float stars = smoothstep(0.55, 0.9, _NightFade);
#else
    vec3 horizon = _HorizonColor.rgb, ground = _GroundColor.rgb;
    float sun = 1.0, stars = _Stars;
#endif
    vec3 light = mix(horizon, _SkyTint.rgb, 1.0 - (1.0 - rise) * (1.0 - rise));
    light = mix(light, ground, smoothstep(0.0, 0.25, -height));

    float towards = dot(direction, normalize(_SunDirection.xyz));
    float around = max(towards, 0.0);
    around *= around;
    around *= around;
    around *= around;
    float size = 1.0 - _SunSize * _SunSize;
    light += sun * _SunColor.rgb * (smoothstep(size - _SunSize * 0.012, size + _SunSize * 0.004, towards) * _SunColor.a
        + 0.35 * around * around * around + 0.12 * around);
#ifdef STARS
    if (stars > 0.0) light += star(direction) * stars * smoothstep(0.05, 0.4, height);
#endif
    // A trace of noise keeps the wide gradient free of bands.
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    result = vec4(toScreen(light) + (noise - 0.5) / 255.0, 1);
}
#endif
