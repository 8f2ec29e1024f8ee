// Shallows show the bed; further out the sky is mirrored, with moving glints and a line of foam along the bank.
#include "Geometry.glsl"

#ifndef VERTEX
#include "Light.glsl"
#include "Mirror.glsl"

uniform sampler2D _Detail;
uniform vec4 _ShallowColor;
uniform vec4 _DeepColor;

void main() {
    float time = uSun.w;
    float a = texture(_Detail, vPosition.xz / vec2(15.0, 9.0) + time * vec2(0.020, 0.035)).a;
    float b = texture(_Detail, vPosition.zx / vec2(8.0, 12.0) - time * vec2(0.030, 0.0)).a;
    float c = texture(_Detail, vPosition.xz / vec2(5.0, 3.0) + time * vec2(-0.04, 0.02)).a;
    vec3 view = towardsEye(vPosition);
    // Seen at a flat angle, full ripples would break the mirrored sky into noise.
    float calm = mix(3.5, 1.0, smoothstep(0.05, 0.45, view.y));
    vec3 normal = normalize(vec3((a - b) * 0.10 + (c - 0.5) * 0.05, calm, (a + b - 1.0) * 0.10));
    vec3 ray = reflect(-view, normal);
    ray.y = abs(ray.y);
    float depth = vColor.a * 2.0;
    float sun = sunlight(vec3(0.0, 1.0, 0.0));
    // About 1 by day: water and foam darken with the hour like everything else.
    vec3 daylight = min(uSkyAmbient.rgb * 0.9 + uSunColor.rgb * (0.35 + 0.6 * uSun.y), 1.0) + lamplight(normal);

    vec3 color = toLinear(mix(_ShallowColor.rgb, _DeepColor.rgb, smoothstep(0.10, 1.35, depth + (a - 0.5) * 0.25)));
    color *= daylight * (0.60 + 0.40 * sun);
    float grazing = 0.04 + 0.96 * pow(1.0 - clamp(dot(normal, view), 0.0, 1.0), 4.0);
    color = mix(color, mirrored(vPosition, ray), min(grazing * 1.15, 0.75));

    // Thin bright curves where two moving fields meet.
    float glints = (1.0 - smoothstep(0.0, 0.022, abs(a - b))) * smoothstep(0.42, 0.62, c) * exp(-0.02 * distance(uEye.xyz, vPosition));
    color += daylight * vec3(0.85, 1.0, 0.95) * glints * 0.42 * sun;
    color += uSunColor.rgb * pow(max(dot(ray, uSun.xyz), 0.0), 260.0) * 3.0 * sun;

    float foam = 1.0 - smoothstep(0.05, 0.17, depth + (a - 0.5) * 0.14);
    color = mix(color, daylight * vec3(0.85, 0.95, 0.95), foam * 0.75);
    oColor = vec4(finish(color), clamp(smoothstep(0.0, 0.07, depth) * (0.55 + depth * 0.6) + foam * 0.4, 0.0, 0.96));
}
#endif
