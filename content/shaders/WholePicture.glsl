// What every shader that goes over a whole picture has in common. One that includes this goes on in its fragment stage:
// uv is its place in the picture, _MainTex.

#property _MainTex white
#cull Off
#depth Always ReadOnly

passed vec2 uv;

#vertex
void main() {
  uv = uv0.xy;
  gl_Position = WholeTarget();
}

#fragment
uniform sampler2D _MainTex;
uniform vec4 _MainTex_TexelSize; // 1/width, 1/height, width, height

// The pixel that lies here, where both pictures have the same size; or a neighbour.
vec3 Pixel(ivec2 offset) {
  ivec2 last = ivec2(_MainTex_TexelSize.zw) - 1;
  return texelFetch(_MainTex, clamp(ivec2(gl_FragCoord.xy) + offset, ivec2(0), last), 0).rgb;
}

float Brightness(vec3 color) { return dot(color, vec3(0.299, 0.587, 0.114)); }
