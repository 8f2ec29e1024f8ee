// exp(-x) for x from 0 on, much cheaper and less than half a step of a colour beside it.
vec3 decay(vec3 x) {
    vec3 quarter = 1.0 / (1.0 + x * (0.25 + x * (0.03125 + x * 0.0026042)));
    quarter *= quarter;
    return quarter * quarter;
}

// The power of 1 / 2.2, just as close.
vec3 toScreen(vec3 c) {
    vec3 root = sqrt(c);
    return root * 1.008184 + sqrt(root) * 0.069729 - c * 0.079813;
}

// From light to the screen's colours.
vec3 grade(vec3 c) {
    // A soft shoulder: colours below it stay as they were painted.
    c = mix(c, 0.62 + 0.38 * (1.0 - decay(max(c - 0.62, 0.0) / 0.38)), step(0.62, c));
    float luminance = dot(c, vec3(0.3, 0.6, 0.1));
    c = max(mix(vec3(luminance), c, 1.10), 0.0);
    // Cool shadows, warm lights.
    c *= mix(vec3(0.95, 1.0, 1.07), vec3(1.03, 1.0, 0.96), smoothstep(0.05, 0.5, luminance));
    c = min(toScreen(c), 1.0);
    // A little more depth between lights and shadows.
    return mix(c, c * c * (3.0 - 2.0 * c), 0.2);
}
