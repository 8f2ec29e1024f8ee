// Sun, shadows and lamps, for fragment stages that include Geometry.glsl.
uniform sampler2DShadow uShadowMap;
uniform sampler2D uProjected;

// 1 in full sun, 0 in shadow.
float sunlight(vec3 normal) {
    float light = 1.0;
#ifdef SHADOWS
    vec3 place = (uToShadow * vec4(vPosition + normal * uShadow.z * 2.0, 1.0)).xyz * 0.5 + 0.5;
    float edge = max(abs(place.x - 0.5), abs(place.y - 0.5));
    if (edge < 0.495 && place.z < 1.0) {
        place.z -= 0.0004;
        // Each read already blends four texels.
        vec3 a = vec3(0.9, 0.45, 0.0) * uShadow.y;
        vec3 b = vec3(-a.y, a.x, 0.0);
        float open = textureLod(uShadowMap, place + a, 0.0) + textureLod(uShadowMap, place - a, 0.0)
            + textureLod(uShadowMap, place + b, 0.0) + textureLod(uShadowMap, place - b, 0.0);
        light = mix(1.0, open * 0.25, uShadow.x * (1.0 - smoothstep(0.40, 0.495, edge)));
    }
#endif
    return light;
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
    vec3 light = vec3(0.0);
#ifdef LAMPS
    for (int i = 0; i < int(uSwitches.z); i++) {
        vec3 toLamp = uLampPlaces[i].xyz - vPosition;
        float squared = dot(toLamp, toLamp);
        float falloff = max(1.0 - squared * uLampPlaces[i].w, 0.0);
        float facing = 0.55 + 0.45 * dot(normal, toLamp) * inversesqrt(squared + 0.01);
        light += uLampColors[i].rgb * (falloff * falloff * falloff * facing);
    }
#endif
    return light;
}

// The painted look: one narrow terminator and shadows that keep their colour. Gives the share of sun in `lit`.
vec3 paint(vec3 albedo, vec3 normal, float occlusion, float wrap, float sun, float skin, out float lit) {
    float ramp = smoothstep(-0.12 - wrap, 0.34 + wrap * 0.5, dot(normal, uSun.xyz));
    lit = ramp * sun;
    vec3 ambient = (mix(uGroundAmbient.rgb, uSkyAmbient.rgb, normal.y * 0.5 + 0.5) + lamplight(normal)) * occlusion;
    vec3 saturated = albedo * albedo / max(max(albedo.r, max(albedo.g, albedo.b)), 0.05);
    vec3 color = mix(albedo, saturated, 0.45 * (1.0 - lit)) * (ambient + uSunColor.rgb * lit * mix(1.0, occlusion, 0.35));
    color += albedo * vec3(1.0, 0.28, 0.14) * (ramp * (1.0 - ramp) * 4.0) * sun * (0.05 + 0.03 * skin);
    color += albedo * vec3(0.30, 0.15, 0.12) * skin * (1.0 - lit);
    return color * projectedShade();
}
