// The inputs of a vertex stage that draws quads.
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUv;
layout(location = 2) in vec4 aColor;
layout(location = 3) in vec4 aExtra;
uniform mat4 uToWorld;
