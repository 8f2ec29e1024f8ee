// A painted colour map (alpha 1 grass, 0.75 soil, 0 flagstones) times tiling detail (r grass, g flagstones, b rock).
#ifdef PLAIN
#define CORNER_LIGHT
#endif
#include "Geometry.glsl"

#ifndef VERTEX
#include "Light.glsl"

uniform sampler2D _MainTex;
uniform sampler2D _Detail;
uniform sampler2D _Slabs;
uniform vec4 _RockColor;
uniform vec4 _PavingColor;
uniform vec4 _JointColor;
uniform float _MapsPerMetre;

float pavedShare(float alpha) {
    return clamp(1.0 - alpha / 0.75, 0.0, 1.0);
}

void main() {
#ifdef DEPTH
    oColor = vec4(0.0);
#else
    vec3 normal = normalize(vNormal);
    vec4 map = texture(_MainTex, vUv);
    float rock = 1.0 - smoothstep(0.70, 0.83, normal.y);

#ifdef PLAIN
    // One read, placed for whichever of the three shows most.
    float paved = smoothstep(0.5, 0.8, pavedShare(map.a));
    vec2 onCliff = vec2(vPosition.x + vPosition.z, vPosition.y * 1.6) / 9.0;
    vec2 place = rock > 0.5 ? onCliff : vPosition.xz / (paved > 0.5 ? 4.0 : 7.0);
    vec4 read = texture(_Detail, place);
    float detail = rock > 0.5 ? read.b : paved > 0.5 ? mix(read.g, 0.62, 0.15) : mix(read.r, 0.5, 0.2);
    // It fades towards the seams between them.
    detail = mix(mix(mix(0.5, 0.62, paved), 0.5, rock), detail, min(abs(rock - 0.5), abs(paved - 0.5)) * 2.0);
    vec3 color = map.rgb;
    vec3 glow = vec3(0.0);
#else
    vec2 place = vPosition.xz;
    vec4 broad = texture(_Detail, place / 31.0 + 0.37);
    vec4 close = texture(_Detail, place / 5.0);
    float grass = close.r * 0.75 + broad.r * 0.25;

    // Soil: strokes of dust, and pebbles in patches.
    vec2 turned = vec2(place.x * 0.8 + place.y * 0.6, place.y * 0.8 - place.x * 0.6);
    vec4 loose = texture(_Slabs, turned / 1.2);
    float pebbles = loose.r * smoothstep(0.66, 0.72, loose.a) * smoothstep(0.46, 0.62, broad.b);
    float soil = mix(0.5, close.b, 0.7) + 0.2 * (broad.b - 0.5) + 0.26 * pebbles;
    float ground = mix(grass, soil, clamp((1.0 - map.a) * 4.0, 0.0, 1.0));

    // A slab lies where the map is paved at its middle, so a pavement ends with whole stones.
    vec4 slab = texture(_Slabs, place / 4.0);
    vec2 toMiddle = (slab.gb - 0.5) * (4.0 / 7.0 / 0.4);
    vec4 under = textureGrad(_MainTex, vUv + toMiddle * _MapsPerMetre, dFdx(vUv), dFdy(vUv));
    float share = pavedShare(under.a);
    float bedded = smoothstep(0.46, 0.50, share);
    // Its outermost stones have sunk: soil and grass creep over them from their rims.
    float sunk = smoothstep(0.98, 0.60, share);
    float open = 0.80 - sunk * (0.14 + 0.34 * smoothstep(0.30, 0.70, close.r * 0.4 + broad.b * 0.6)) - length(slab.gb - 0.5) / 0.4;
    float laid = bedded * slab.r * smoothstep(0.0, 0.10, open);
    vec3 stone = mix(_PavingColor.rgb * 0.95, under.rgb, smoothstep(0.55, 0.85, share));
    stone *= mix(vec3(0.97, 1.0, 1.04), vec3(1.03, 1.0, 0.96), clamp(slab.a * 2.0 - 0.5, 0.0, 1.0));
    // Its edges catch the sun or turn from it.
    float ahead = texture(_Slabs, (place + normalize(uSun.xz) * 0.035) / 4.0).r;
    float face = mix(slab.a, 0.56, 0.25) + 0.10 * (broad.b - 0.5) + 0.22 * (slab.r - ahead);

    float joint = bedded * smoothstep(0.55, 0.85, pavedShare(map.a));
    vec3 color = mix(map.rgb * mix(1.0, 0.82, joint), stone, laid);
    float detail = mix(mix(mix(ground, 0.3, joint * 0.7), face, laid), texture(_Detail, vec2(place.x + place.y, vPosition.y * 1.6) / 9.0).b, rock);

    float pulse = 0.75 + 0.35 * sin(uSun.w * 1.1 + (place.x + place.y) * 0.35);
    vec3 glow = toLinear(_JointColor.rgb) * (joint * (1.0 - slab.r) * smoothstep(0.48, 0.66, broad.b) * pulse * 2.2);
#endif
    vec3 albedo = toLinear(mix(color, _RockColor.rgb, rock * 0.85)) * vColor.rgb * (0.52 + 0.96 * detail);

    float lit;
    oColor = vec4(finish(paint(albedo, normal, vColor.a, 0.25, sunlight(normal), 0.0, lit) + glow), 1.0);
#endif
}
#endif
