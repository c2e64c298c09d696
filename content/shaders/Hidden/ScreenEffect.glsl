// Parts the colours of the whole screen, more towards its edges.

#include WholePicture

uniform float _ChromaticAberrationValue; // how far at the edges, as a share of the screen

void main() {
  vec2 apart = (uv - 0.5) * 2.0 * _ChromaticAberrationValue;
  result = texture(_MainTex, uv);
  result.r = texture(_MainTex, uv - apart).r;
  result.b = texture(_MainTex, uv + apart).b;
}
