// Pictures in their opposite colours.

#include WidgetParts
void main() {
  vec4 shown = WidgetColor();
  result = vec4(1.0 - shown.rgb, shown.a);
}
