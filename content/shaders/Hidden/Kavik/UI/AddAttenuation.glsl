// What a camera drew into a texture: glowing parts add their light, solid ones hide what lies behind them. Its colours
// hold their opacity already.

#include WidgetParts
#blend One OneMinusSourceAlpha
void main() {
  vec4 shown = texture(_MainTex, uv.xy) * tint;
  result = vec4(shown.rgb * tint.a, shown.a) * Clipping();
}
