// A solid thing of the scene: a picture in a colour, softly lit, lost in the fog far away.
#pragma mesh
uniform sampler2D mainTexture;
instance vec4 color;
#pragma fragment
void main() {
  vec3 paint = texture(mainTexture, uv).rgb * color.rgb * shade.rgb;
  float light = 0.6 + 0.4 * dot(normalize(normal), lightFrom);
  ink = vec4(InFog(paint * lightColor.rgb * light), 1.0);
}
