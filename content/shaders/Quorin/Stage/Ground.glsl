// All that stands still on a stage. How much light reaches each vertex was found out when the stage was packed:
// uv0 is the share of the sun and of the sky, uv1.x that of the lamps, the colour's alpha what shines itself.
#cull Off
#property _SunDirection 0 1 0 0
#property _SunColor 1 1 1 1
#property _SkyColor 0.5 0.6 0.8 1
#property _EarthColor 0.3 0.3 0.25 1
#property _LampColor 0 0 0 0
passed vec4 tint; // its alpha: how much is left in the fog
#vertex
uniform vec4 _SunDirection;
uniform vec4 _SunColor;
uniform vec4 _SkyColor;   // from above,
uniform vec4 _EarthColor; // from below
uniform vec4 _LampColor;  // alpha: whether they are lit
uniform vec4 _StageColor;
uniform vec4 kavik_FogParams;
void main() {
  vec3 place = WorldPosition(), n = WorldNormal();
  vec3 light = _SunColor.rgb * max(dot(n, _SunDirection.xyz) * 0.85 + 0.15, 0.0) * uv0.x +
               mix(_EarthColor.rgb, _SkyColor.rgb, n.y * 0.5 + 0.5) * uv0.y + _LampColor.rgb * uv1.x;
  vec3 lit = color.rgb * mix(light, vec3(1.2), color.a * _LampColor.a), over = max(lit - 0.66, 0.0);
  tint.rgb = (lit - over + over / (1.0 + over * 1.9)) * _StageColor.rgb; // bright things keep their colour
  tint.a = clamp(distance(place, CameraPosition) * kavik_FogParams.z + kavik_FogParams.w, 0.0, 1.0) *
           clamp(place.y * kavik_FogParams.x + kavik_FogParams.y, 0.0, 1.0);
  // Haze lies in the valleys, so that hills stand one behind the other.
  tint.a *= 1.0 - 0.4 * smoothstep(25.0, 80.0, distance(place, CameraPosition)) * smoothstep(9.0, 0.0, place.y);
  gl_Position = ToClip(place);
}
#fragment
#include DynamicRange
uniform vec4 kavik_StageFogColor;
void main() { result = vec4(mix(kavik_StageFogColor.rgb, tint.rgb, tint.a) * StageScale(), 1); }
