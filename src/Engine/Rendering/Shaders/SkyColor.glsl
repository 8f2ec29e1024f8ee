uniform sampler2D uSky;

// The panorama has the zenith at its top and the horizon at 85 % of its height. Without one the sky is a plain gradient.
vec3 skyColor(vec3 direction) {
    if (uSwitches.y == 0.0) {
        return mix(uFogColor.rgb, uSkyAmbient.rgb * vec3(0.45, 0.75, 1.0), smoothstep(0.0, 0.6, direction.y));
    }

    float height = asin(clamp(direction.y, -1.0, 1.0)) / 1.5707963;
    vec2 uv = vec2(atan(direction.x, direction.z) / 6.2831853 + 0.5, clamp(0.85 - height * 0.85, 0.002, 0.998));
    return toLinear(textureLod(uSky, uv, 0.0).rgb);
}
