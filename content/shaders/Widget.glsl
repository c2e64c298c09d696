// Widgets whose class or template names no other shader: pictures and texts, also in one draw call.

#include WidgetParts
void main() { result = WidgetColor(); }
