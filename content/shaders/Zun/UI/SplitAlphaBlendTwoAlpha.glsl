// Pictures whose opacity is what two textures leave of it, _AlphaTex and _AlphaTex2.

#property _AlphaTex2 white

#include WidgetParts
uniform sampler2D _AlphaTex2;
void main() { result = WidgetColor() * vec4(1, 1, 1, texture(_AlphaTex2, uv.xy).r); }
