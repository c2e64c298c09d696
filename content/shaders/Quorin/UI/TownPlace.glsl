// Light over a part of the town, as bright as the lamps are there.

#property _Alpha 1

#include WidgetParts
uniform float _Alpha;

void main() { result = WidgetColor() * vec4(1, 1, 1, _Alpha); }
