// A picture as a camera sees it in a great moment: overexposed, blurred outwards from its middle, its colours apart.

#property _Param1 1 0 0 0
#property _Param2 0 0 0 0
#property _Blend 1

#include WidgetParts
uniform vec4 _Param1; // exposure, blur for each step, shift of red
uniform vec4 _Param2; // shifts of green and blue
uniform float _Blend; // how much of the effect there is

const int STEPS = 8;

void main() {
  vec2 outwards = uv.xy - vec2(0.5);
  vec4 seen = vec4(0);
  for (int i = 0; i < STEPS; i++) {
    vec2 place = uv.xy - outwards * (_Param1.y * float(i));
    vec4 red = TextureColor(place + _Param1.zw);
    vec4 green = TextureColor(place + _Param2.xy);
    vec4 blue = TextureColor(place + _Param2.zw);
    seen += vec4(red.r, green.g, blue.b, max(red.a, max(green.a, blue.a)));
  }
  seen = vec4(seen.rgb * _Param1.x, seen.a) / float(STEPS);
  result = mix(WidgetColor(), seen * tint * vec4(1, 1, 1, Clipping()), _Blend);
}
