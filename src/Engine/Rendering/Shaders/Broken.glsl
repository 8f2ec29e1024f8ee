// Stands in for a shader that does not compile.
#include "Geometry.glsl"

#ifndef VERTEX
void main() {
    oColor = vec4(1.0, 0.0, 1.0, 1.0);
}
#endif
