// The first pass over the picture of a 3D scene: camera_effect::MainEffects tells what the values mean.

#keywords APPLY_BLUR APPLY_DISTORTION APPLY_CHANNEL_SHIFT APPLY_COLOR_GRADING APPLY_GRAIN APPLY_FRAME_BLEND
#property _DistortionTex white
#property _DistortionAnimTex white
#property _LUT white
#property _GrainTex white
#property _FrameBlendTex black
#include WholePicture

uniform sampler2D _ScreenCopyTex; // blurred
uniform float _BlurAlpha;

uniform sampler2D _DistortionTex, _DistortionAnimTex;
uniform vec4 _DistortionTex_ST; // repeats, strength
uniform float _DistortionScrollU, _DistortionScrollV, _DistortionAnimSpeed, _DistortionAnimStrength;

uniform float _ChromaticAberrationValue, _ChannelShiftValue;

uniform sampler2D _LUT;
uniform float _LUTAlpha;

uniform vec4 _InvertColor;
uniform float _BinarizationAlpha, _BinarizationThreshold;
uniform vec4 _ToneColor;
uniform float _ContrastThreshold, _ContrastStrength;
uniform float _ExposureValue;

uniform sampler2D _GrainTex;
uniform vec4 _GrainTex_ST; // repeats, strength, fade
uniform float _RandomValue0, _RandomValue1;

uniform sampler2D _FrameBlendTex;
uniform vec4 _FrameBlendTex_ST;
uniform float _FrameBlendRate, _FrameBlendU, _FrameBlendV;

vec2 Distorted(vec2 place) {
#if APPLY_DISTORTION
  vec2 scrolled = place * _DistortionTex_ST.xy + vec2(_DistortionScrollU, _DistortionScrollV) * Time.x;
  vec2 other = place * _DistortionTex_ST.xy + vec2(_DistortionAnimSpeed * Time.x);
  vec2 push = texture(_DistortionTex, scrolled).rg - 0.5;
  push += (texture(_DistortionAnimTex, other).rg - 0.5) * _DistortionAnimStrength;
  return place + push * _DistortionTex_ST.zw;
#else
  return place;
#endif
}

vec3 PictureAt(vec2 place) {
#if APPLY_DISTORTION || APPLY_CHANNEL_SHIFT
  vec3 color = texture(_MainTex, place).rgb;
#else
  vec3 color = Pixel(ivec2(0));
#endif
#if APPLY_BLUR
  color = mix(color, texture(_ScreenCopyTex, place).rgb, _BlurAlpha);
#endif
  return color;
}

vec3 Graded(vec3 color) {
  vec3 steps = clamp(color, 0.0, 1.0) * 15.0;
  float blue = min(floor(steps.b), 14.0);
  vec2 place = (vec2(blue * 16.0 + steps.r, steps.g) + 0.5) / vec2(256, 16);
  return mix(textureLod(_LUT, place, 0.0).rgb, textureLod(_LUT, place + vec2(1.0 / 16.0, 0), 0.0).rgb, steps.b - blue);
}

void main() {
  vec2 place = Distorted(uv);
  vec3 color = PictureAt(place);
#if APPLY_CHANNEL_SHIFT
  vec2 apart = (place - 0.5) * _ChromaticAberrationValue + vec2(_ChannelShiftValue, 0);
  color.r = PictureAt(place - apart).r;
  color.b = PictureAt(place + apart).b;
#endif
#if APPLY_COLOR_GRADING
  color = mix(color, Graded(color), _LUTAlpha);
#endif
  color = mix(color, abs(_InvertColor.rgb - color), _InvertColor.a);
  color = mix(color, vec3(step(_BinarizationThreshold, Brightness(color))), _BinarizationAlpha);
  color = mix(color, Brightness(color) * _ToneColor.rgb, _ToneColor.a);
  color += (color - _ContrastThreshold) * _ContrastStrength;
  color = max(color, 0.0) * exp2(_ExposureValue * 4.0);
#if APPLY_GRAIN
  vec2 jump = vec2(_RandomValue0, _RandomValue1); // each frame has another grain
  color += (texture(_GrainTex, uv * _GrainTex_ST.xy + jump).rgb - 0.5) * _GrainTex_ST.z * _GrainTex_ST.w;
#endif
#if APPLY_FRAME_BLEND
  vec2 center = vec2(_FrameBlendU, _FrameBlendV);
  vec2 before = (uv - center) * _FrameBlendTex_ST.xy + center + _FrameBlendTex_ST.zw;
  color = mix(color, texture(_FrameBlendTex, before).rgb, _FrameBlendRate);
#endif
  result = vec4(color, 1);
}
