// Lets bright light glow. Its passes go down to ever smaller pictures and up again; light is reckoned as the square of
// what the eye sees.

#keywords HIGH_QUALITY ANTI_FLICKER
#include WholePicture
#include DynamicRange

uniform sampler2D _BaseTex; // what the glow is added to
uniform float _Threshold, _PrefilterOffs, _SampleScale, _Intensity;
uniform vec4 _MulColor, _AddColor;

// Four neighbours, each at a corner.
vec3 Corners(float distance) {
  vec4 step = _MainTex_TexelSize.xyxy * vec4(-distance, -distance, distance, distance);
  vec3 a = texture(_MainTex, uv + step.xy).rgb, b = texture(_MainTex, uv + step.zy).rgb;
  vec3 c = texture(_MainTex, uv + step.xw).rgb, d = texture(_MainTex, uv + step.zw).rgb;
#if ANTI_FLICKER // single bright pixels count less
  vec4 weights = 1.0 / (1.0 + vec4(Brightness(a), Brightness(b), Brightness(c), Brightness(d)));
  return (a * weights.x + b * weights.y + c * weights.z + d * weights.w) / dot(weights, vec4(1));
#else
  return (a + b + c + d) * 0.25;
#endif
}

#pass Prefilter
#fragment
void main() {
  vec3 seen = texture(_MainTex, uv + _MainTex_TexelSize.xy * _PrefilterOffs).rgb / CharaScale();
  vec3 light = seen * seen;
  float brightest = max(light.r, max(light.g, light.b));
  result = vec4(light * max(brightest - _Threshold, 0.0) / max(brightest, 0.0001), 1);
}

#pass FirstDown
#fragment
void main() { result = vec4(Corners(1.0), 1); }

#pass Down
#fragment
void main() { result = vec4(Corners(1.0), 1); }

#pass Up
#fragment
void main() {
  vec3 glow = Corners(_SampleScale * 0.5);
#if HIGH_QUALITY
  glow = (glow + Corners(_SampleScale)) * 0.5;
#endif
  result = vec4(texture(_BaseTex, uv).rgb + glow, 1);
}

#pass Combine
#fragment
void main() {
  vec3 seen = texelFetch(_BaseTex, ivec2(gl_FragCoord.xy), 0).rgb / CharaScale();
#if HIGH_QUALITY
  vec3 glow = Corners(_SampleScale * 0.5) * _Intensity;
#else
  vec3 glow = texture(_MainTex, uv).rgb * _Intensity;
#endif
  glow = glow * _MulColor.rgb + Brightness(glow) * _AddColor.rgb;
  result = vec4(sqrt(seen * seen + glow), 1);
}
