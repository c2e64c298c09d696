// Blurs a picture while it is copied: the wider, the nearer _Rate is to 1. _Color lies over it, as far as it is opaque.

#property _Rate 0
#property _Color 0 0 0 0
#include WholePicture
uniform float _Rate;
uniform vec4 _Color;

const int sampleCount = 32;
const float widest = 0.02; // of the picture's height
const float goldenAngle = 2.399963;

void main() {
  vec2 size = vec2(textureSize(_MainTex, 0));
  vec2 radius = vec2(size.y / size.x, 1) * widest * _Rate;
  vec4 sum = vec4(0);
  for (int i = 0; i < sampleCount; i++) { // evenly over a disc, along a spiral
    float angle = float(i) * goldenAngle;
    vec2 place = vec2(cos(angle), sin(angle)) * sqrt((float(i) + 0.5) / float(sampleCount));
    sum += texture(_MainTex, uv + place * radius);
  }
  result = sum / float(sampleCount);
  result.rgb = mix(result.rgb, _Color.rgb, _Color.a * _Rate);
}
