// Characters, props and FOLIAGE, with their shadow (DEPTH) and ink line (OUTLINE).
#include "Geometry.glsl"

#if !defined(VERTEX) || defined(CORNERS)
#include "Light.glsl"
#ifdef OPENING
#include "Opening.glsl"
#endif

uniform sampler2D _MainTex;
uniform vec4 _FlashColor;

vec3 shade(vec3 albedo, vec3 texel) {
    vec3 normal = normalize(vNormal);
    vec3 view = towardsEye(vPosition);
    float gloss = vSurface.x;
    float occlusion = vColor.a;
    float skin = smoothstep(0.7, 0.9, vSurface.z);
#ifdef FOLIAGE
    float wrap = 0.35;
#else
#ifndef CORNERS
    // Grass keeps its upward normals on both sides.
    if (!gl_FrontFacing && vSurface.w == 0.0) normal = -normal;
#endif
    float wrap = skin * 0.30;
#endif
    float sun = mix(sunlight(normal), 1.0, 0.45 * skin);
    float lit;
    vec3 color = paint(albedo, normal, occlusion, wrap, sun, skin, lit);

    // The rim comes from above, and never lies on floors, where it would burn out.
    float rim = smoothstep(0.55, 0.95, 1.0 - max(dot(normal, view), 0.0)) * (0.35 + 0.65 * clamp(normal.y * 0.6 + 0.5, 0.0, 1.0));
    rim *= (vSurface.w > 0.0 ? 0.25 : 1.0) * (1.0 - 0.95 * smoothstep(0.90, 0.98, normal.y));
    color += uRimColor.rgb * (0.30 + albedo) * rim * occlusion * (0.45 + 0.55 * sun);

#ifdef FOLIAGE
    float behind = max(dot(-view, uSun.xyz), 0.0);
    color += albedo * uSunColor.rgb * (0.30 * (1.0 - lit) * mix(0.35, 1.0, sun) + 0.25 * behind * behind * behind) * occlusion;
#else
    float highlight = max(dot(normal, normalize(uSun.xyz + view)), 0.0);
    float narrowness = mix(14.0, 90.0, gloss);
#ifdef PLAIN
    // Close to the power near its top, which is all that shows.
    highlight /= narrowness * (1.0 - highlight) + highlight;
#else
    highlight = pow(highlight, narrowness);
#endif
    color += (0.25 + albedo) * uSunColor.rgb * smoothstep(0.25, 0.75, highlight) * gloss * (0.25 + 0.75 * sun) * 0.8;
#if !defined(PLAIN) || defined(HAIR)
    if (gloss > 0.7) {
        float up = reflect(-view, normal).y;
        float mirrored = smoothstep(-0.15, 0.15, up) * 0.75 + smoothstep(0.45, 0.6, up) * 0.6;
        color = mix(color, albedo * (0.25 + 1.25 * mirrored) * (0.6 + 0.4 * occlusion), 0.6);
    }
#endif
#endif

#ifdef HAIR
    float hair = 1.0 - smoothstep(0.1, 0.2, abs(vSurface.z - 0.5));
    float ring = (dot(normal, normalize(view + vec3(0.0, 1.35, 0.0) + uSun.xyz * 0.3)) - 0.955 + 0.02 * texel.g) / 0.022;
    float sheen = hair * exp(-ring * ring) * smoothstep(0.12, 0.5, texel.r) * (0.35 + 0.65 * sun) * occlusion;
    color += (albedo * 3.0 + vec3(0.09, 0.09, 0.13)) * sheen;
#endif

    color = mix(color, albedo * 2.6, vSurface.y);
#ifdef FLASH
    color += toLinear(_FlashColor.rgb) * (0.45 + 1.2 * (1.0 - abs(dot(normal, view))));
#endif
    return color;
}

#ifdef VERTEX
vec3 shadeCorner() {
    vec3 texel = toLinear(textureLod(_MainTex, vUv, 0.0).rgb);
    return finish(shade(texel * vColor.rgb, texel));
}
#elif defined(CORNERS)
void main() {
    oColor = vec4(vShade, 1.0);
}
#else
void main() {
    clipToArea();
#if !defined(DEPTH) || defined(FOLIAGE)
    vec4 texel = texture(_MainTex, vUv, -0.6);
#endif
    float coverage = 1.0;
#ifdef FOLIAGE
    // The edge of a leaf is one pixel wide at any distance, and covers some of that pixel's samples.
    coverage = clamp((texel.a - 0.42) / max(fwidth(texel.a), 0.001) + 0.7, 0.0, 1.0);
#if !defined(DEPTH) && !defined(DIRECT)
    // Leaves thin out just before the eye, where one bough would fill the screen.
    coverage *= smoothstep(1.5, 4.0, distance(uEye.xyz, vPosition));
#endif
    if (coverage < 0.25) discard;
#endif
#ifdef OPENING
    coverage *= coverageAt(vPosition);
    if (coverage < 0.1) discard;
#endif
#ifdef DEPTH
    oColor = vec4(0.0);
#else
    texel.rgb = toLinear(texel.rgb);
    vec3 albedo = texel.rgb * vColor.rgb;
#ifdef OUTLINE
    oColor = vec4(finish(albedo * albedo * 0.35 + vec3(0.006, 0.006, 0.014)), coverage);
#else
    oColor = vec4(finish(shade(albedo, texel.rgb)), coverage);
#endif
#ifdef FADE
    oColor = vec4(oColor.rgb, 1.0) * vInstance.x;
#endif
#endif
}
#endif
#endif
