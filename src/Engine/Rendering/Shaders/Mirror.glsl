// What a mirror on the ground shows: the solid world where the camera sees it too, and else the sky.
#include "SkyColor.glsl"

#ifndef PLAIN
uniform sampler2D uSeen;
uniform sampler2D uSeenDepth;

// Colour and certainty.
vec4 seenAlong(vec3 from, vec3 ray) {
    const float First = 0.4;
    const float Growth = 1.42;
    vec4 start = uViewProjection * vec4(from, 1.0);
    vec4 along = uViewProjection * vec4(ray, 0.0);

    // The picture's depth is `far + near / distance`.
    float near = (uViewProjection * vec4(uEye.xyz, 1.0)).z;
    float far = (uViewProjection * vec4(uForward.xyz, 0.0)).z;
    float before = 0.0;
    float reach = First;
    for (int i = 0; i < 16; i++) {
        vec4 at = start + along * reach;
        vec2 place = at.xy / at.w * 0.5 + 0.5;
        if (at.w <= 0.0 || place != clamp(place, 0.0, 1.0)) break;

        float behind = at.w - near / (textureLod(uSeenDepth, place, 0.0).r * 2.0 - 1.0 - far);
        if (behind > 0.0 && behind < (reach - before) * 1.5 + 0.5) {
            for (int split = 0; split < 5; split++) {
                float middle = (before + reach) * 0.5;
                at = start + along * middle;
                place = at.xy / at.w * 0.5 + 0.5;
                if (at.w > near / (textureLod(uSeenDepth, place, 0.0).r * 2.0 - 1.0 - far)) reach = middle;
                else before = middle;
            }

            vec2 fromEdge = smoothstep(0.0, 0.08, place) * smoothstep(1.0, 0.92, place);
            return vec4(textureLod(uSeen, place, 0.0).rgb, fromEdge.x * fromEdge.y);
        }

        before = reach;
        reach *= Growth;
    }

    return vec4(0.0);
}
#endif

vec3 mirrored(vec3 from, vec3 ray) {
    vec3 sky = skyColor(ray);
#ifndef PLAIN
    if (uEye.w == 0.0) {
        vec4 seen = seenAlong(from, ray);
        return mix(sky, seen.rgb, seen.a);
    }
#endif
    return sky;
}
