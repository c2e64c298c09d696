// A river: small waves, the sun on them, and what the mirror shows. Without a reflection it is plain water.
#property _PlanarRefTex black
#property _SunDirection 0 1 0 0
#property _SunColor 1 1 1 1
#property _SkyColor 0.5 0.6 0.8 1
passed vec3 place;
passed vec3 tint;
#vertex
uniform vec4 _SunColor;
uniform vec4 _SkyColor;
void main() {
  place = WorldPosition();
  tint = color.rgb * (_SunColor.rgb * 0.7 + _SkyColor.rgb * 0.6);
  gl_Position = ToClip(place);
}
#fragment
#include DynamicRange
uniform sampler2D _PlanarRefTex;
uniform vec4 _SunDirection;
uniform vec4 _SunColor;
uniform vec4 _StageColor;
uniform vec4 kavik_FogParams;
uniform vec4 kavik_StageFogColor;
vec2 Wave(vec2 way, float length, float speed) { // how far it leans
  return way * cos(dot(place.xz, way) * length + Time.x * speed);
}
void main() {
  vec2 lean = Wave(vec2(0.8, 0.6), 3.1, 1.3) + Wave(vec2(-0.5, 0.87), 5.3, 1.7) * 0.6 + Wave(vec2(0.95, -0.3), 9.7, 2.6) * 0.35;
  vec3 up = normalize(vec3(lean.x * 0.05, 1, lean.y * 0.05)), toCamera = normalize(CameraPosition - place);
  float grazing = 1.0 - max(dot(toCamera, up), 0.0);
  vec3 mirrored = texture(_PlanarRefTex, gl_FragCoord.xy * TargetSize.zw + lean * 0.006).rgb;
  float glint = pow(max(dot(reflect(-toCamera, up), _SunDirection.xyz), 0.0), 180.0);
  vec3 water = (tint + _SunColor.rgb * glint) * _StageColor.rgb;
  float near = clamp(distance(place, CameraPosition) * kavik_FogParams.z + kavik_FogParams.w, 0.0, 1.0);
  vec3 seen = water * (1.0 - 0.35 * grazing) * StageScale() + mirrored * (0.12 + 0.5 * grazing * grazing);
  result = vec4(mix(kavik_StageFogColor.rgb * StageScale(), seen, near), 1);
}
