// An image that covers what lies below it with a colour, or lays it open again, all at once or along a pattern.

#property _Color 0 0 0 1
#property _FadeInOut 0
#property _Process 1
#property _PatternEnable 0
#property _PatternTex white

#include WidgetParts
uniform vec4 _Color;
uniform float _FadeInOut; // 0: opens, 1: covers
uniform float _Process;   // from 0 to 1
uniform float _PatternEnable;
uniform sampler2D _PatternTex;
const float softness = 0.1; // of the edge that goes along the pattern

void main() {
  float done = _Process;
  if (_PatternEnable > 0.0) {
    float turn = texture(_PatternTex, uv.xy).r * (1.0 - softness);
    done = smoothstep(turn, turn + softness, done);
  }
  result = vec4(_Color.rgb, _Color.a * mix(1.0 - done, done, _FadeInOut) * Clipping());
}
