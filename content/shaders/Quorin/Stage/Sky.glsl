// A box around the camera that shows where nothing else is. Its picture is the upper half of the sky: straight above in
// the middle, the horizon around it.
#property _MainTex white
#queue 2400
#cull Off
#depth LessEqual ReadOnly
passed vec3 way;
#vertex
void main() {
  way = position;
  gl_Position = ToClip(CameraPosition + position).xyww * vec4(1, 1, 0.99999, 1);
}
#fragment
#include DynamicRange
uniform sampler2D _MainTex;
uniform vec4 _StageColor;
void main() {
  vec3 w = normalize(way);
  w = normalize(vec3(w.x, max(w.y, 0.0), w.z));
  result = vec4(texture(_MainTex, w.xz / (1.0 + w.y) * 0.497 + 0.5).rgb * _StageColor.rgb * StageScale(), 1);
}
