// The cover of a book: outside and inside have pictures of their own.
#property _InsideTex white
#include Quorin/Story/PictureParts
uniform sampler2D _InsideTex;
void main() {
  vec3 color = gl_FrontFacing ? texture(_MainTex, uv).rgb : texture(_InsideTex, vec2(1.0 - uv.x, uv.y)).rgb;
  result = vec4(color * _StageColor.rgb * StageScale(), 1);
}
