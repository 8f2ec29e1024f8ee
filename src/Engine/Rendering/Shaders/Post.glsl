// The steps from the lit world to the screen: BRIGHT picks what blooms, BLUR spreads it, the last joins and grades.
#include "FullScreen.glsl"

#ifndef VERTEX
#include "Grade.glsl"

uniform sampler2D _MainTex;
uniform vec2 _Step;

vec3 at(vec2 offset) {
    return textureLod(_MainTex, vUv + offset, 0.0).rgb;
}

#if defined(BRIGHT)
vec3 limited(float x, float y) {
    return min(at(_Step * vec2(x, y)), 6.0);
}

void main() {
    vec3 color = (limited(-1.0, -1.0) + limited(1.0, -1.0) + limited(-1.0, 1.0) + limited(1.0, 1.0)) * 0.25;
    oColor = vec4(color * smoothstep(1.0, 1.7, max(color.r, max(color.g, color.b))), 1.0);
}
#elif defined(BLUR)
void main() {
    // Nine taps of a bell curve, read in pairs.
    vec3 inner = at(_Step * 1.3846) + at(_Step * -1.3846);
    vec3 outer = at(_Step * 3.2308) + at(_Step * -3.2308);
    oColor = vec4(at(vec2(0.0)) * 0.227 + inner * 0.3162 + outer * 0.0703, 1.0);
}
#else
uniform sampler2D _Bloom;
uniform sampler2D _WideBloom;
uniform float _BloomAmount;

void main() {
    vec3 color = at(vec2(0.0));
#ifndef NO_BLOOM
    color.rgb += (textureLod(_Bloom, vUv, 0.0).rgb * 0.6 + textureLod(_WideBloom, vUv, 0.0).rgb * 0.8) * _BloomAmount;
#endif
    vec2 fromCentre = vUv - 0.5;
    float vignette = 1.0 - dot(fromCentre, fromCentre) * 0.135;
    // Half a step of noise keeps the sky and the fog free of bands.
    float noise = fract(dot(gl_FragCoord.xy, vec2(0.7548777, 0.5698403))) - 0.5;
    oColor = vec4(grade(color.rgb) * vignette + noise / 255.0, 1.0);
}
#endif
#endif
