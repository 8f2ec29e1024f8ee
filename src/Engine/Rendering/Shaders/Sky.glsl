#include "FullScreen.glsl"

#ifndef VERTEX
#include "View.glsl"
#include "SkyColor.glsl"

void main() {
    vec4 point = uInverseViewProjection * vec4(vUv * 2.0 - 1.0, 0.99, 1.0);
    vec3 direction = -towardsEye(point.xyz / point.w);
    float sunward = max(dot(direction, uSun.xyz), 0.0);
    float glare = pow(sunward, 600.0) * 4.0 + pow(sunward, 24.0) * 0.35 + pow(sunward, 5.0) * 0.12;
    oColor = vec4(skyColor(direction) + uFogSunColor.rgb * glare, 1.0);
}
#endif
