// Unlit and see-through. "Cover" runs from adding light (0), which turns white on pale ground, to hiding what is behind (1).
#include "Geometry.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex;
uniform vec4 _TintColor;
uniform vec2 _Scroll;

void main() {
    clipToArea();
#ifdef SOFT_DISC
    float disc = max(1.0 - length(vUv * 2.0 - 1.0), 0.0);
    vec4 texel = vec4(1.0, 1.0, 1.0, mix(disc * disc * disc, smoothstep(0.0, 0.8, disc), vSurface.x));
#else
    vec4 texel = texture(_MainTex, vUv + _Scroll * uSun.w);
#endif
    float opacity = texel.a * vColor.a * _TintColor.a * vInstance.x * (1.0 - fogAt(vPosition).a);
    vec3 color = toLinear(texel.rgb * _TintColor.rgb) * vColor.rgb * (1.0 + vSurface.y * 2.5);
#ifdef DIRECT
    color = grade(color);
#endif
    oColor = vec4(color, vSurface.x) * opacity;
}
#endif
