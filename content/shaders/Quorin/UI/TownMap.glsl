// The town from above: three grids of lamplight lie over it, each in its own colour, that come, go and drift.

#property _Params 0 0 0 0
#property _Params2 0 0 0 0
#property _Params3 0 0 0 0

#include WidgetParts
uniform vec4 _Params;  // how strong each colour is
uniform vec4 _Params2; // where the first two grids lie
uniform vec4 _Params3; // and the third

const vec2 CELLS = vec2(34, 19.2);

float Grid(vec2 place) {
  vec2 toLine = abs(fract(place * CELLS) - 0.5);
  vec2 width = fwidth(place * CELLS) * 1.4;
  vec2 line = 1.0 - smoothstep(vec2(0), width, toLine);
  return max(line.x, line.y);
}

void main() {
  vec3 light = vec3(1.0, 0.78, 0.42) * _Params.x * Grid(uv.xy + _Params2.xy) +
               vec3(0.45, 0.72, 1.0) * _Params.y * Grid(uv.xy + _Params2.zw) +
               vec3(1.0, 0.55, 0.50) * _Params.z * Grid(uv.xy + _Params3.xy);
  result = WidgetColor();
  result.rgb += light * 0.10;
}
