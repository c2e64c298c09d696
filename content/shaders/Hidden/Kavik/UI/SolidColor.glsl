// The widget's colour alone.

#include WidgetParts
void main() { result = tint * vec4(1, 1, 1, Clipping()); }
