// From light to the screen's colours.
vec3 grade(vec3 c) {
    // A soft shoulder: colours below it stay as they were painted.
    c = mix(c, 0.62 + 0.38 * (1.0 - exp((0.62 - c) / 0.38)), step(0.62, c));
    float luminance = dot(c, vec3(0.3, 0.6, 0.1));
    c = max(mix(vec3(luminance), c, 1.10), 0.0);
    // Cool shadows, warm lights.
    c *= mix(vec3(0.95, 1.0, 1.07), vec3(1.03, 1.0, 0.96), smoothstep(0.05, 0.5, luminance));
    c = min(pow(c, vec3(1.0 / 2.2)), 1.0);
    // A little more depth between lights and shadows.
    return mix(c, c * c * (3.0 - 2.0 * c), 0.2);
}
