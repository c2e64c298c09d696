// The shine around lamps, and dust and fireflies in the air: squares that face the camera. The x of their normals is their
// size; y above 0 is for what drifts. The colour's alpha says whether they shine with the lamps.
#property _LampColor 0 0 0 0
#queue 2950
#blend One One
#depth LessEqual ReadOnly
#cull Off
passed vec2 uv;
passed vec3 light;
passed float near; // less of it is left in the fog
#vertex
uniform vec4 kavik_FogParams;
uniform vec4 _LampColor;
void main() {
  uv = uv0.xy;
  light = color.rgb * mix(vec3(1), _LampColor.rgb * _LampColor.a, color.a);
  vec3 middle = WorldPosition();
  if (normal.y > 0.0) {
    middle += sin(Time.x * vec3(0.31, 0.23, 0.27) + normal.y * vec3(5, 9, 7)) * vec3(0.6, 0.3, 0.6);
    light *= 1.6 + 1.1 * sin(Time.x * 1.3 + normal.y * 11.0);
  }
  vec3 toCamera = normalize(CameraPosition - middle);
  vec3 right = normalize(cross(toCamera, vec3(0, 1, 0))), up = cross(right, toCamera);
  near = clamp(distance(middle, CameraPosition) * kavik_FogParams.z + kavik_FogParams.w, 0.0, 1.0);
  gl_Position = ToClip(middle + toCamera * 0.2 + (right * uv.x + up * uv.y) * normal.x);
}
#fragment
#include DynamicRange
uniform vec4 _StageColor;
void main() {
  float shine = max(1.0 - length(uv), 0.0);
  result = vec4(light * _StageColor.rgb * (shine * shine * shine * 0.55) * near * StageScale(), 0);
}
