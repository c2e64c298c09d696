// The round shadow below a character, where there are no real ones.
#property _Alpha 1
#queue 2450
#blend Alpha
#depth LessEqual ReadOnly
passed vec2 uv;
#vertex
void main() {
  uv = uv0.xy * 2.0 - 1.0;
  gl_Position = ToClip(WorldPosition());
}
#fragment
#include DynamicRange
uniform vec4 _Alpha;
void main() { result = vec4(vec3(0.10, 0.07, 0.16) * StageScale(), 0.55 * _Alpha.x * smoothstep(1.0, 0.25, length(uv))); }
