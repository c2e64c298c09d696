// Blurs a picture: all around, out from its middle, or along a direction.

#keywords _BLURTYPE_BOKEH _BLURTYPE_RADIAL _BLURTYPE_RADIAL_DOUBLE _BLURTYPE_RADIAL_BOTH
#keywords _BLURTYPE_DIRECTIONAL _BLURTYPE_DIRECTIONAL_DOUBLE _BLURTYPE_DIRECTIONAL_BOTH
#include WholePicture

uniform vec4 _DirectionalBlurPrms; // from sample to sample, as a share of the picture; around: the widest

#if _BLURTYPE_RADIAL_DOUBLE || _BLURTYPE_DIRECTIONAL_DOUBLE // as far, but smoother
const int sampleCount = 24;
#else
const int sampleCount = 12;
#endif
const float goldenAngle = 2.399963;

vec2 SamplePlace(float number) {
#if _BLURTYPE_BOKEH
  float angle = number * goldenAngle;
  float height = _MainTex_TexelSize.z / _MainTex_TexelSize.w;
  return vec2(cos(angle), sin(angle) * height) * sqrt((number + 0.5) / float(sampleCount)) * _DirectionalBlurPrms.xy;
#else
#if _BLURTYPE_RADIAL_BOTH || _BLURTYPE_DIRECTIONAL_BOTH
  number -= float(sampleCount - 1) * 0.5;
#endif
#if _BLURTYPE_RADIAL || _BLURTYPE_RADIAL_DOUBLE || _BLURTYPE_RADIAL_BOTH
  return (0.5 - uv) * _DirectionalBlurPrms.xy * number;
#else
  return _DirectionalBlurPrms.xy * number;
#endif
#endif
}

void main() {
  vec3 sum = vec3(0);
  for (int i = 0; i < sampleCount; i++) sum += texture(_MainTex, uv + SamplePlace(float(i))).rgb;
  result = vec4(sum / float(sampleCount), 1);
}
