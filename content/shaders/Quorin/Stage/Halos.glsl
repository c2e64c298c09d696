// The shine around lamps: squares that face the camera. The x of their normals is their size.
#property _LampColor 0 0 0 0
#queue 2950
#blend One One
#depth LessEqual ReadOnly
#cull Off
passed vec2 uv;
passed float near; // less of it is left in the fog
#vertex
uniform vec4 kavik_FogParams;
void main() {
  uv = uv0.xy;
  vec3 middle = WorldPosition(), toCamera = normalize(CameraPosition - middle);
  vec3 right = normalize(cross(toCamera, vec3(0, 1, 0))), up = cross(right, toCamera);
  near = clamp(distance(middle, CameraPosition) * kavik_FogParams.z + kavik_FogParams.w, 0.0, 1.0);
  gl_Position = ToClip(middle + toCamera * 0.2 + (right * uv.x + up * uv.y) * normal.x);
}
#fragment
#include DynamicRange
uniform vec4 _LampColor;
uniform vec4 _StageColor;
void main() {
  float shine = max(1.0 - length(uv), 0.0);
  result = vec4(_LampColor.rgb * _LampColor.a * _StageColor.rgb * (shine * shine * shine * 0.55) * near * StageScale(), 0);
}
