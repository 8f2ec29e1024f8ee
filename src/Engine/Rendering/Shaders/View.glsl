// What is the same for all draws of a pass. The order is that of ViewBlock.cs. Colours are linear.
const int MostLamps = 8;

layout(std140) uniform View {
    mat4 uViewProjection;
    mat4 uInverseViewProjection;
    mat4 uToShadow;
    mat4 uToFarShadow;
    mat4 uToProjector;
    vec4 uEye;          // w: 1 for an orthographic camera
    vec4 uForward;      // w: the size of a pixel (at distance 1 in perspective), as ink lines need it
    vec4 uSun;          // towards the sun; w: seconds
    vec4 uSunColor;
    vec4 uSkyAmbient;
    vec4 uGroundAmbient;
    vec4 uFogColor;
    vec4 uFogSunColor;
    vec4 uRimColor;
    vec4 uFog;          // start, density, height falloff, most
    vec4 uShadow;       // strength, size of a texel, size of a texel in the world, darkness of the projector
    vec4 uSwitches;     // x: size of a far shadow texel in the world, y: there is a sky picture, z: number of lamps, w: cloud shade
    vec4 uSubject;      // what must stay in sight; w: the room kept free round it
    vec4 uLampPlaces[MostLamps]; // w: 1 / reach squared
    vec4 uLampColors[MostLamps];
};

// Close to the sRGB curve, and much cheaper than a power.
vec3 toLinear(vec3 c) {
    return c * (c * (c * 0.305306 + 0.682171) + 0.012523);
}

vec3 towardsEye(vec3 position) {
    return mix(normalize(uEye.xyz - position), -uForward.xyz, uEye.w);
}
