// Plain light in the mesh's own strength.
#pragma mesh
instance vec4 color;
#pragma fragment
void main() { ink = vec4(color.rgb * (color.a * shade.r * (1.0 - fogged)), 0.0); }
