// The vertex stage of everything in the world: instanced meshes (SKINNED or not) and QUADS.
#include "View.glsl"
#include "Air.glsl"

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
out vec4 oColor;
#endif

VARYING vec3 vPosition;
VARYING vec3 vNormal;
VARYING vec2 vUv;
VARYING vec4 vColor;   // alpha: occlusion, depth of water or opacity
VARYING vec4 vSurface; // gloss or cover, glow, skin or hair, sway
flat VARYING vec3 vInstance; // opacity, whether the projector draws on it, how much wider the opening in it is

// Only for meshes whose triangles are all small: one of water may reach from the eye to the horizon.
#ifdef CORNER_LIGHT
VARYING vec3 vLamplight;
VARYING vec4 vFog;
#endif

#ifdef CORNERS
VARYING vec3 vShade;
#endif

#ifdef VERTEX
// A fading model is drawn twice, and both draws must agree on its depth.
invariant gl_Position;

uniform vec4 _MainTex_ST;

// Scale and offset count from the bottom of the picture, our coordinates from its top.
vec2 placeUv(vec2 uv) {
    return uv * _MainTex_ST.xy + vec2(_MainTex_ST.z, 1.0 - _MainTex_ST.y - _MainTex_ST.w);
}

#ifdef QUADS
#include "Quads.glsl"

void main() {
    vPosition = (uToWorld * vec4(aPosition, 1.0)).xyz;
    vNormal = -uForward.xyz;
    vUv = placeUv(aUv);
    vColor = vec4(toLinear(aColor.rgb), aColor.a);
    vSurface = aExtra;
    vInstance = vec3(1.0, 0.0, 0.0);
    gl_Position = uViewProjection * vec4(vPosition, 1.0);
}
#else
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aUv;
layout(location = 3) in vec4 aColor;
layout(location = 4) in vec4 aSurface;
layout(location = 5) in vec4 aJoints;
layout(location = 6) in vec4 aWeights;
layout(location = 8) in mat3x4 iToWorld;
layout(location = 11) in vec4 iTint;
layout(location = 12) in vec4 iExtra; // first bone, whether the projector draws on it, slope of the ground or wider opening

#ifdef SKINNED
uniform samplerBuffer uBones;

mat3x4 bone(float joint) {
    int row = int(iExtra.x + joint) * 3;
    return mat3x4(texelFetch(uBones, row), texelFetch(uBones, row + 1), texelFetch(uBones, row + 2));
}
#endif

#ifdef CORNERS
vec3 shadeCorner();
#endif

void main() {
    vec3 position = aPosition;
    vec3 normal = aNormal;
#ifdef SKINNED
    mat3x4 skin = bone(aJoints.x) * aWeights.x + bone(aJoints.y) * aWeights.y;
    if (aWeights.z + aWeights.w > 0.0) skin += bone(aJoints.z) * aWeights.z + bone(aJoints.w) * aWeights.w;
    position = vec4(position, 1.0) * skin;
    normal = vec4(normal, 0.0) * skin;
#endif
    position = vec4(position, 1.0) * iToWorld;
    normal = normalize(vec4(normal, 0.0) * iToWorld);
#ifdef SKINNED
    vec3 fromFeet = position - vec3(iToWorld[0].w, iToWorld[1].w, iToWorld[2].w);
    position.y += dot(fromFeet.xz, iExtra.zw) * clamp(1.1 - fromFeet.y, 0.0, 1.0);
#endif

#ifdef WIND
    float sway = aSurface.w * 0.35;
    float time = uSun.w;
    position.x += sway * (0.6 * sin(time * 1.3 + position.x * 0.35 + position.z * 0.2) + 0.3 * sin(time * 3.1 + position.z * 1.7));
    position.z += sway * 0.5 * cos(time * 1.7 + position.x * 0.5);
#ifndef FOLIAGE
    // Grass ducks before the eye, where one blade would cross the whole picture.
    position.y -= sway * 14.0 * (1.0 - smoothstep(0.8, 2.4, distance(uEye.xyz, position)));
#endif
#endif
#ifdef OUTLINE
    // Two thirds of a pixel. What glows has next to none: just enough to stay behind a sheet that is seen from its back.
    float pixel = uForward.w * mix(distance(uEye.xyz, position), 1.0, uEye.w);
    float scale = length(iToWorld[1].xyz);
    position += normal * min(0.65 * pixel + 0.0006 * scale, 0.03 * scale) * (aSurface.y > 0.5 ? 0.15 : 1.0);
#endif

    vPosition = position;
    vNormal = normal;
    vUv = placeUv(aUv);
    vColor = vec4(toLinear(aColor.rgb) * iTint.rgb, aColor.a);
    vSurface = aSurface;
#ifdef SKINNED
    vInstance = vec3(iTint.a, iExtra.y, 0.0);
#else
    vInstance = vec3(iTint.a, iExtra.yz);
#endif
#ifdef CORNER_LIGHT
    vLamplight = lamplightAt(position, normal);
    vFog = fogAt(position);
#endif
#ifdef CORNERS
    vShade = shadeCorner();
#endif
    gl_Position = uViewProjection * vec4(position, 1.0);
}
#endif

#else
#ifdef AREA_CLIP
uniform vec4 _Area;
uniform float _IsClip;
uniform float _MinX;
uniform float _MinY;
uniform float _MaxX;
uniform float _MaxY;

bool isOutside(vec4 area) {
    return any(lessThan(vPosition.xy, area.xy)) || any(greaterThan(vPosition.xy, area.zw));
}

void clipToArea() {
    if (_IsClip > 0.5 && isOutside(_Area)) discard;
    if (_MaxX > _MinX && isOutside(vec4(_MinX, _MinY, _MaxX, _MaxY))) discard;
}
#else
void clipToArea() {}
#endif
#endif

#if !defined(VERTEX) || defined(CORNERS)
#include "Grade.glsl"

// The world is graded as a whole, later; what is drawn straight to the screen grades itself.
vec3 finish(vec3 color) {
#ifdef DIRECT
    return grade(color);
#elif defined(CORNER_LIGHT)
    return mix(color, vFog.rgb, vFog.a);
#else
    vec4 fog = fogAt(vPosition);
    return mix(color, fog.rgb, fog.a);
#endif
}
#endif
