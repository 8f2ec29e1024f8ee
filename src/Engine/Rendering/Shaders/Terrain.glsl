// A painted colour map (alpha 1 grass, 0 flagstones) times tiling detail (r grass, g flagstones, b rock).
#ifdef PLAIN
#define CORNER_LIGHT
#endif
#include "Geometry.glsl"

#ifndef VERTEX
#include "Light.glsl"

uniform sampler2D _MainTex;
uniform sampler2D _Detail;
uniform vec4 _RockColor;

void main() {
#ifdef DEPTH
    oColor = vec4(0.0);
#else
    vec3 normal = normalize(vNormal);
    vec4 map = texture(_MainTex, vUv);
    float rock = 1.0 - smoothstep(0.70, 0.83, normal.y);
    float paved = max(1.0 - map.a * 2.0, 0.0);

#ifdef PLAIN
    // One read, placed for whichever of the three shows most.
    vec2 onCliff = vec2(vPosition.x + vPosition.z, vPosition.y * 1.6) / 9.0;
    vec2 place = rock > 0.5 ? onCliff : vPosition.xz / (paved > 0.5 ? 4.0 : 7.0);
    vec4 read = texture(_Detail, place);
    float detail = rock > 0.5 ? read.b : paved > 0.5 ? mix(read.g, 0.62, 0.30) : mix(read.r, 0.5, 0.4);
    // It fades towards the seams between them.
    detail = mix(mix(mix(0.5, 0.62, paved), 0.5, rock), detail, min(abs(rock - 0.5), abs(paved - 0.5)) * 2.0);
#else
    vec4 broad = texture(_Detail, vPosition.xz / 31.0 + 0.37);
    float grass = texture(_Detail, vPosition.xz / 7.0).r * 0.6 + broad.r * 0.4;
    float stones = mix(texture(_Detail, vPosition.xz / 4.0).g, 0.62, 0.30) + 0.10 * (broad.b - 0.5);
    float strokes = texture(_Detail, vec2(vPosition.x + vPosition.z, vPosition.y * 1.6) / 9.0).b;
    float detail = mix(mix(grass, stones, paved), strokes, rock);
#endif
    vec3 albedo = toLinear(mix(map.rgb, _RockColor.rgb, rock * 0.85)) * vColor.rgb * (0.52 + 0.96 * detail);

    float lit;
    oColor = vec4(finish(paint(albedo, normal, vColor.a, 0.25, sunlight(normal), 0.0, lit)), 1.0);
#endif
}
#endif
