// Blurs what lies before and behind the distance in focus. A circle of confusion is how far a point spreads: -1 to 1 of
// the widest, below 0 before the focus; the picture of them holds 0 to 1.

#include WholePicture

uniform float _Distance, _PerDistance, _Exponential, _BackBlurRate, _FrontBlurRate;
uniform float _MaxCoC, _RcpAspect; // the widest circle, as a share of the height; height / width
uniform sampler2D _CoCTex, _DepthOfFieldTex, _DepthOfFieldCoCTex;

float CircleIn(float stored) {
  float circle = stored * 2.0 - 1.0;
  return abs(circle) < 0.01 ? 0.0 : circle; // no byte is exactly the middle
}

#pass Circles
#fragment
void main() {
  // Away from the camera, of a picture with perspective: clip.z = a * distance + b, clip.w = distance.
  mat4 projection = WorldToClip * inverse(WorldToView);
  float depth = texture(_MainTex, uv).r * 2.0 - 1.0;
  float distance = projection[3][2] / (depth - projection[2][2]);
  float off = (distance - _Distance) * _PerDistance;
  float circle = pow(abs(off), _Exponential) * (off < 0.0 ? -_FrontBlurRate : _BackBlurRate);
  result = vec4(clamp(circle, -1.0, 1.0) * 0.5 + 0.5);
}

#pass Halve
#fragment
void main() { result = vec4(texture(_MainTex, uv).rgb, CircleIn(texture(_CoCTex, uv).r)); }

#pass Blur
#fragment
const int sampleCount = 16;
const float goldenAngle = 2.399963;
void main() {
  // What is behind the focus spreads only over what is no nearer; what is before it spreads over all.
  vec4 back = vec4(texture(_MainTex, uv).rgb, 1) * 0.0001, front = back;
  float own = max(texture(_MainTex, uv).a, 0.0);
  for (int i = 0; i < sampleCount; i++) {
    float angle = float(i) * goldenAngle, far = sqrt((float(i) + 0.5) / float(sampleCount));
    vec4 found = texture(_MainTex, uv + vec2(cos(angle) * _RcpAspect, sin(angle)) * far * _MaxCoC);
    back += vec4(found.rgb, 1) * clamp((min(found.a, own) - far) * 4.0 + 1.0, 0.0, 1.0);
    front += vec4(found.rgb, 1) * clamp((-found.a - far) * 4.0 + 1.0, 0.0, 1.0) * step(found.a, -0.01);
  }
  float covered = clamp(front.a * 2.0 / float(sampleCount), 0.0, 1.0);
  result = vec4(mix(back.rgb / back.a, front.rgb / front.a, covered), covered);
}

#pass Smooth
#fragment
void main() {
  vec4 step = _MainTex_TexelSize.xyxy * vec4(-0.5, -0.5, 0.5, 0.5);
  result = (texture(_MainTex, uv + step.xy) + texture(_MainTex, uv + step.zy) + texture(_MainTex, uv + step.xw) +
            texture(_MainTex, uv + step.zw)) * 0.25;
}

#pass Combine
#fragment
void main() {
  vec4 blurred = texture(_DepthOfFieldTex, uv);
  float back = smoothstep(0.0, 0.3, CircleIn(texture(_DepthOfFieldCoCTex, uv).r));
  result = vec4(mix(Pixel(ivec2(0)), blurred.rgb, max(back, blurred.a)), 1);
}
