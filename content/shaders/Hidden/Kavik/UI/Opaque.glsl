// Pictures without any opacity of their own, such as the scene behind all pages.

#include WidgetParts
void main() { result = vec4(texture(_MainTex, uv.xy).rgb * tint.rgb, Clipping()); }
