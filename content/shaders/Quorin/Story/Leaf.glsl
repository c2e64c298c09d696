// The cover of a book: outside and inside have pictures of their own.
#property _MainTex white
#property _InsideTex white
#queue 2450
#blend SourceAlpha OneMinusSourceAlpha
#depth LessEqual ReadOnly
#cull Off
passed vec2 uv;
#vertex
void main() {
  uv = uv0.xy;
  gl_Position = ToClip(WorldPosition());
}
#fragment
#include DynamicRange
uniform sampler2D _MainTex, _InsideTex;
uniform vec4 _StageColor;
void main() {
  vec3 color = gl_FrontFacing ? texture(_MainTex, uv).rgb : texture(_InsideTex, vec2(1.0 - uv.x, uv.y)).rgb;
  result = vec4(color * _StageColor.rgb * StageScale(), 1);
}
