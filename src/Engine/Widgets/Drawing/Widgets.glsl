// Widgets in the screen's own colours, from up to eight textures in one draw.
// A vertex's extra numbers: the texture's slot, the PaintMode, and how much brighter it is drawn.
#include "View.glsl"

// A software driver fills an upright quad in one go, unless a number is flat.
#ifdef ONE_TEXTURE
#define SAME_AT_ALL_CORNERS
#else
#define SAME_AT_ALL_CORNERS flat
#endif

#ifdef VERTEX
#include "Quads.glsl"

out vec2 vPlace;
out vec2 vUv;
out vec4 vColor;
SAME_AT_ALL_CORNERS out vec3 vPaint;

void main() {
    vPlace = aPosition.xy;
    vUv = aUv;
    vColor = aColor;
    vPaint = aExtra.xyz;
    gl_Position = uViewProjection * (uToWorld * vec4(aPosition, 1.0));
}
#else
in vec2 vPlace;
in vec2 vUv;
in vec4 vColor;
SAME_AT_ALL_CORNERS in vec3 vPaint;
out vec4 oColor;

uniform sampler2D _Texture0;
uniform sampler2D _Texture1;
uniform sampler2D _Texture2;
uniform sampler2D _Texture3;
uniform sampler2D _Texture4;
uniform sampler2D _Texture5;
uniform sampler2D _Texture6;
uniform sampler2D _Texture7;
uniform vec4 _ClipRect;
uniform vec2 _ClipSoftness;

const int Premultiplied = 1;
const int Coverage = 2;
const int Grey = 4;

// Leaning towards the larger mipmap keeps pictures sharp between whole scales.
const float Sharpness = 0.7;

vec4 readTexture(int slot) {
#ifdef ONE_TEXTURE
    return texture(_Texture0, vUv, log2(Sharpness));
#else
    vec2 dx = dFdx(vUv) * Sharpness;
    vec2 dy = dFdy(vUv) * Sharpness;
    if (slot == 0) return textureGrad(_Texture0, vUv, dx, dy);
    if (slot == 1) return textureGrad(_Texture1, vUv, dx, dy);
    if (slot == 2) return textureGrad(_Texture2, vUv, dx, dy);
    if (slot == 3) return textureGrad(_Texture3, vUv, dx, dy);
    if (slot == 4) return textureGrad(_Texture4, vUv, dx, dy);
    if (slot == 5) return textureGrad(_Texture5, vUv, dx, dy);
    if (slot == 6) return textureGrad(_Texture6, vUv, dx, dy);
    return textureGrad(_Texture7, vUv, dx, dy);
#endif
}

void main() {
    int mode = int(vPaint.y + 0.5);
    vec4 color = readTexture(int(vPaint.x));
    if ((mode & Coverage) != 0) color = color.rrrr;
    else if ((mode & Premultiplied) == 0) color.rgb *= color.a;

    color.rgb *= vColor.rgb;
    if ((mode & Grey) != 0) color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
    color.rgb = min(color.rgb + vPaint.z * (vPaint.z > 0.0 ? 2.0 * color.rgb * (color.a - color.rgb) : color.rgb), color.a);

    vec2 inside = min(vPlace - _ClipRect.xy, _ClipRect.zw - vPlace) / max(_ClipSoftness, 0.001);
    float shown = _ClipRect == vec4(0.0) ? 1.0 : clamp(min(inside.x, inside.y), 0.0, 1.0);
    oColor = color * (vColor.a * shown);
}
#endif
