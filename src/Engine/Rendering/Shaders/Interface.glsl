// Flat pictures in the screen's own colours. A vertex's first extra number turns it grey.
#include "View.glsl"

#ifdef VERTEX
#include "Quads.glsl"

out vec2 vPlace;
out vec2 vUv;
out vec4 vColor;
out float vGrey;

void main() {
    vPlace = aPosition.xy;
    vUv = aUv;
    vColor = aColor;
    vGrey = aExtra.x;
    gl_Position = uViewProjection * (uToWorld * vec4(aPosition, 1.0));
}
#else
in vec2 vPlace;
in vec2 vUv;
in vec4 vColor;
in float vGrey;
out vec4 oColor;

uniform sampler2D _MainTex;
uniform vec4 _ClipRect;
uniform vec2 _ClipSoftness;
uniform float _Premultiplied;

void main() {
    vec4 color = texture(_MainTex, vUv);
    color.rgb *= mix(color.a, 1.0, _Premultiplied) * vColor.rgb;
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), vGrey);

    vec2 inside = min(vPlace - _ClipRect.xy, _ClipRect.zw - vPlace) / max(_ClipSoftness, 0.001);
    float shown = _ClipRect == vec4(0.0) ? 1.0 : clamp(min(inside.x, inside.y), 0.0, 1.0);
    oColor = color * (vColor.a * shown);
}
#endif
