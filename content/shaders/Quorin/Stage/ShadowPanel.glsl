// Lies on the ground and shows nothing but the shadows that fall on it.
#property _ShadowColor 0 0 0 1
#queue 2450
#blend Alpha
#depth LessEqual ReadOnly
passed vec3 place;
passed vec2 uv;
#vertex
void main() {
  place = WorldPosition();
  uv = uv0.xy * 2.0 - 1.0;
  gl_Position = ToClip(place);
}
#fragment
#include DynamicRange
uniform vec4 _ShadowColor;
void main() {
  float inside = clamp((1.0 - length(uv)) * 8.0, 0.0, 1.0); // shadows fade away at its edge
  result = vec4(_ShadowColor.rgb * StageScale(), _ShadowColor.a * (1.0 - LightAt(place)) * inside);
}
