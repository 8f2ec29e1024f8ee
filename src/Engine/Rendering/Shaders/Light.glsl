// Sun, shadows and lamps, for fragment stages that include Geometry.glsl.
uniform sampler2DShadow uShadowMap;
uniform sampler2DShadow uFarShadowMap;
uniform sampler2D uProjected;

#ifdef SHADOWS
// Each of the four reads already blends four texels.
float openAround(sampler2DShadow map, vec3 place) {
    vec3 a = vec3(0.9, 0.45, 0.0) * uShadow.y;
    vec3 b = vec3(-a.y, a.x, 0.0);
    return 0.25 * (textureLod(map, place + a, 0.0) + textureLod(map, place - a, 0.0)
        + textureLod(map, place + b, 0.0) + textureLod(map, place - b, 0.0));
}

vec3 placeIn(mat4 toMap, vec3 offset) {
    return (toMap * vec4(vPosition + offset, 1.0)).xyz * 0.5 + vec3(0.5, 0.5, 0.4996);
}

// 1 inside a map, falling to 0 at its edges.
float shareOf(vec3 place) {
    vec3 fromCentre = abs(place - 0.5);
    return 1.0 - smoothstep(0.40, 0.495, max(fromCentre.x, max(fromCentre.y, fromCentre.z)));
}

float cloudShade() {
    vec2 at = (vPosition.xz + uSun.w * vec2(0.9, 0.35)) * 0.07;
    at += 0.9 * sin(at.yx * 1.7 + vec2(0.0, 2.0));
    return smoothstep(0.35, 1.1, sin(at.x) * sin(at.y * 1.3) + 0.45 * sin(at.x * 0.43 + at.y * 0.61)) * uSwitches.w;
}
#endif

// 1 in full sun, 0 in shadow.
float sunlight(vec3 normal) {
#ifdef SHADOWS
    vec3 nearPlace = placeIn(uToShadow, normal * uShadow.z * 2.0);
    float nearShare = shareOf(nearPlace);
    float open = 1.0;
    if (nearShare < 1.0) {
        vec3 farPlace = placeIn(uToFarShadow, normal * uSwitches.x * 2.0);
        // Paler, as everything far away is painted.
        open = mix(1.0, openAround(uFarShadowMap, farPlace), shareOf(farPlace) * 0.7);
    }
    if (nearShare > 0.0) open = mix(open, openAround(uShadowMap, nearPlace), nearShare);
    return mix(1.0, open * (1.0 - cloudShade()), uShadow.x);
#else
    return 1.0;
#endif
}

// What is left of the light under the projector's picture.
float projectedShade() {
#ifdef PROJECTOR
    vec2 place = (uToProjector * vec4(vPosition, 1.0)).xy;
    float fade = 1.0 - smoothstep(0.8, 1.0, max(abs(place.x), abs(place.y)));
    return 1.0 - textureLod(uProjected, place * 0.5 + 0.5, 0.0).a * uShadow.w * fade * vInstance.y;
#else
    return 1.0;
#endif
}

vec3 lamplight(vec3 normal) {
#ifdef CORNER_LIGHT
    return vLamplight;
#else
    return lamplightAt(vPosition, normal);
#endif
}

// The painted look: one narrow terminator and shadows that keep their colour. Gives the share of sun in `lit`.
vec3 paint(vec3 albedo, vec3 normal, float occlusion, float wrap, float sun, float skin, out float lit) {
    float ramp = smoothstep(-0.12 - wrap, 0.34 + wrap * 0.5, dot(normal, uSun.xyz));
    lit = ramp * sun;
    vec3 ambient = (mix(uGroundAmbient.rgb, uSkyAmbient.rgb, normal.y * 0.5 + 0.5) + lamplight(normal)) * occlusion;
#ifdef SKINNED
    // Pale clothes would else be as blue as the sky behind the player's back.
    ambient = mix(ambient, vec3(dot(ambient, vec3(0.30, 0.59, 0.11))), 0.5);
#endif
    vec3 saturated = albedo * albedo / max(max(albedo.r, max(albedo.g, albedo.b)), 0.05);
    vec3 color = mix(albedo, saturated, 0.45 * (1.0 - lit)) * (ambient + uSunColor.rgb * lit * mix(1.0, occlusion, 0.35));
    color += albedo * vec3(1.0, 0.28, 0.14) * (ramp * (1.0 - ramp) * 4.0) * sun * (0.05 + 0.03 * skin);
    color += albedo * vec3(0.30, 0.15, 0.12) * skin * (1.0 - lit);
    return color * projectedShade();
}
