// The round opening towards the camera's subject, and the thinning of what is right before the eye (Opening.cs).

// What is left of a surface there, from 0 to 1.
float keptAt(vec3 position) {
    vec3 fromEye = position - uEye.xyz;
    vec3 sight = uSubject.xyz - uEye.xyz;
    // A cone, so that one looks along its sides and never sees the cut itself.
    float share = dot(fromEye, sight) / dot(sight, sight);
    vec3 offset = fromEye / max(share, 0.01) - sight;
#ifdef SKINNED
    // In a creature just the subject itself, down to its knees: round it is room for those whom it fights.
    float radius = 0.9;
    vec3 down = vec3(0.0, -1.2, 0.0);
#else
    // Round the whole body and not just the head: from there down to the hips, as the eye sees it.
    float radius = uSubject.w * (1.0 + vInstance.z);
    vec3 down = vec3(0.0, -0.8, 0.0);
#endif
    down -= sight * (dot(down, sight) / dot(sight, sight));
    float aside = distance(offset, down * clamp(dot(offset, down) / max(dot(down, down), 0.01), 0.0, 1.0));
    float open = 1.0 - smoothstep(0.65, 1.0, aside / radius);

    // Never what is behind the subject, however high, nor what it stands on.
    vec3 fromSubject = position - uSubject.xyz;
    open *= smoothstep(0.1, 0.4, -dot(fromSubject.xz, normalize(sight.xz)));
    open *= smoothstep(-1.25, -1.05, fromSubject.y);
#ifdef SKINNED
    // Whoever is in the way is often the one that is fought, and stays as a shade.
    open *= 0.75;
#endif
    return min(min(1.0 - open, smoothstep(0.6, 1.8, length(fromEye))), vInstance.x);
}

// Its edge is soft: a fine grain, which several samples a pixel smooth.
float coverageAt(vec3 position) {
    float kept = keptAt(position);
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
#ifdef PLAIN
    return kept > grain ? 1.0 : 0.0;
#else
    return clamp(kept * 1.3 - 0.3 * grain, 0.0, 1.0);
#endif
}
