// Lamplight and fog at a point, for either stage.
vec3 lamplightAt(vec3 position, vec3 normal) {
    vec3 light = vec3(0.0);
#ifdef LAMPS
    for (int i = 0; i < int(uSwitches.z); i++) {
        vec3 toLamp = uLampPlaces[i].xyz - position;
        float squared = dot(toLamp, toLamp);
        float falloff = max(1.0 - squared * uLampPlaces[i].w, 0.0);
        float facing = 0.55 + 0.45 * dot(normal, toLamp) * inversesqrt(squared + 0.01);
        light += uLampColors[i].rgb * (falloff * falloff * falloff * facing);
    }
#endif
    // Pale stone beside a lamp would burn out.
    return light / (1.0 + 0.35 * max(light.r, max(light.g, light.b)));
}

// Colour and amount.
vec4 fogAt(vec3 position) {
    vec3 ray = position - uEye.xyz;
    float reach = max(length(ray), 0.001);
    float sunward = max(dot(ray / reach, uSun.xyz), 0.0);
    sunward *= sunward;
    float thickness = 0.35 + 0.65 * exp(-max(position.y, 0.0) * uFog.z);
    float amount = (1.0 - exp(-max(reach - uFog.x, 0.0) * uFog.y * thickness)) * uFog.w;
    return vec4(mix(uFogColor.rgb, uFogSunColor.rgb, sunward * sunward * 0.7), amount);
}
