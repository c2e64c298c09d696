/*
 * GLSL text that goes before that of a shader, and the shaders that are built in. Both stage
 * preludes open with the same uniforms; `passed` turns into out for the vertex stage and into in
 * for the fragment stage, so one declaration serves both. Positions, normals and tangents go
 * through ToWorldRows, which takes the bones, the instance or ObjectToWorld, as SKINNED and
 * INSTANCED tell. These two must therefore be defined ahead of TransformPrelude.
 */
#include "engine/draw/ShaderPrelude.h"

namespace engine {

// A macro, so that the compiler joins it with the literal behind it into one string. #version has
// to be on the first line, hence the raw string opens right before it.
#define UNIFORMS \
  R"(#version 300 es
precision highp float;
precision highp int;
precision highp sampler2D;
uniform mat4 ObjectToWorld;
uniform mat4 WorldToView;
uniform mat4 WorldToClip;
uniform vec3 CameraPosition;
uniform vec4 TargetSize;     // width, height, 1/width, 1/height
uniform vec4 Time;           // game time, unscaled game time, frame time, unscaled frame time
uniform vec3 LightDirection; // towards the light
uniform vec4 LightColor;
uniform vec4 AmbientColor;
)"

const std::string_view VertexPrelude = UNIFORMS R"(
#define passed out
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 uv0;
layout(location = 5) in vec4 uv1;
layout(location = 6) in vec4 uv2;
layout(location = 7) in vec4 uv3;
layout(location = 8) in vec4 boneWeights;
layout(location = 9) in uvec4 boneIndices;
)";

// The columns of this mat3x4 are the upper three rows of a matrix, so a vector times it gives one
// dot product per row: row (1, 0, 0, 5) takes x = 2 to 7 when w is 1, and to 2 when w is 0, as for
// tangents. The block's 1023 vec4 are 16368 bytes, within the 16384 that OpenGL ES 3 grants at
// least; indices run from 0 to 340. WorldNormal uses cross products of the rows in place of an
// inverse transpose, and the determinant's sign turns mirrored normals back.
const std::string_view TransformPrelude = R"(
#if SKINNED || INSTANCED
layout(std140) uniform Transforms { vec4 transforms[341 * 3]; };
mat3x4 TransformAt(uint index) {
  uint first = index * 3u;
  return mat3x4(transforms[first], transforms[first + 1u], transforms[first + 2u]);
}
#endif
mat3x4 ToWorldRows() {
#if SKINNED
  return TransformAt(boneIndices.x) * boneWeights.x + TransformAt(boneIndices.y) * boneWeights.y +
         TransformAt(boneIndices.z) * boneWeights.z + TransformAt(boneIndices.w) * boneWeights.w;
#elif INSTANCED
  return TransformAt(uint(gl_InstanceID));
#else
  return transpose(mat4x3(ObjectToWorld));
#endif
}
vec3 WorldPosition() { return vec4(position, 1) * ToWorldRows(); }
vec3 WorldTangent() { return normalize(vec4(tangent.xyz, 0) * ToWorldRows()); }
vec3 WorldNormal() { // stays upright on the surface when the object is stretched or mirrored
  mat3x4 rows = ToWorldRows();
  vec3 x = cross(rows[1].xyz, rows[2].xyz), y = cross(rows[2].xyz, rows[0].xyz), z = cross(rows[0].xyz, rows[1].xyz);
  return normalize(normal * mat3(x, y, z)) * sign(dot(rows[0].xyz, x));
}
vec4 WholeTarget() { return vec4(uv0.xy * 2.0 - 1.0, 0, 1); }
vec4 ToClip(vec3 worldPosition) { return WorldToClip * vec4(worldPosition, 1); }
)";

// LightAt compares four depths first and blends the answers, since a blended depth would belong to
// no surface. On a map 4 pixels wide, place.x 0.5 gives at.x 1.5: pixels 1 and 2, half each. When
// just the two left pixels hide the place, share.x 0.25 and strength 0.8 give 1 - 0.8 * 0.75 =
// 0.4. A stored depth of 1 never hides, so places beyond the map's depth stay lit where nothing
// was drawn.
const std::string_view FragmentPrelude = UNIFORMS R"(
#define passed in
layout(location = 0) out vec4 result;
uniform sampler2D ShadowMap;
uniform mat4 WorldToShadow;
uniform vec4 ShadowSettings; // strength, bias, distance
uniform bool ReceivesShadow;
float LightAt(vec3 worldPosition) {
  vec3 place = (WorldToShadow * vec4(worldPosition, 1)).xyz * 0.5 + 0.5;
  if (!ReceivesShadow || place.xy != clamp(place.xy, 0.0, 1.0) ||
      distance(worldPosition, CameraPosition) >= ShadowSettings.z) return 1.0;
  // Between the four nearest pixels of the map, so that edges have no steps.
  ivec2 last = textureSize(ShadowMap, 0) - 1;
  vec2 at = place.xy * vec2(last + 1) - 0.5, share = fract(at);
  ivec2 corner = ivec2(floor(at));
  vec4 nearest; // 1 where nothing casts a shadow
  for (int i = 0; i < 4; i++) {
    nearest[i] = texelFetch(ShadowMap, clamp(corner + ivec2(i & 1, i >> 1), ivec2(0), last), 0).r;
  }
  vec4 hidden = vec4(lessThan(nearest + ShadowSettings.y, vec4(place.z))) * vec4(lessThan(nearest, vec4(1)));
  vec2 rows = mix(hidden.xz, hidden.yw, share.x);
  return 1.0 - ShadowSettings.x * mix(rows.x, rows.y, share.y);
}
)";

// Written in the same language as the shader files. StandIn has to compile in each variant, as it
// replaces whatever did not, so it does without textures and properties. _MainTex_ST scales by xy
// and then moves by zw: with 2 2 0.5 0, a u of 0.25 becomes 1.
const StandardShader StandardShaders[6] = {
    {"StandIn", R"(
#cull Off
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
void main() { result = vec4(1, 0, 1, 1); }
)"},
    {"Copy", R"(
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
void main() { result = texture(_MainTex, uv); }
)"},
    {"ShadowCaster", R"(
#cull Off
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
void main() {}
)"},
    {"Color", R"(
#property _Color 1 1 1 1
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
uniform vec4 _Color;
void main() { result = _Color; }
)"},
    {"Unlit", R"(
#property _MainTex white
#property _MainTex_ST 1 1 0 0
#property _Color 1 1 1 1
#queue 3000
#blend Alpha
#depth LessEqual ReadOnly
#cull Off
passed vec2 uv;
passed vec4 tint;
#vertex
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
void main() {
  uv = uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
  tint = color * _Color;
  gl_Position = ToClip(WorldPosition());
}
#fragment
uniform sampler2D _MainTex;
void main() { result = texture(_MainTex, uv) * tint; }
)"},
    {"Lit", R"(
#property _MainTex white
#property _MainTex_ST 1 1 0 0
#property _Color 1 1 1 1
passed vec2 uv;
passed vec4 tint;
passed vec3 worldNormal;
passed vec3 worldPosition;
#vertex
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
void main() {
  uv = uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw;
  tint = color * _Color;
  worldNormal = WorldNormal();
  worldPosition = WorldPosition();
  gl_Position = ToClip(worldPosition);
}
#fragment
uniform sampler2D _MainTex;
void main() {
  float lit = max(dot(normalize(worldNormal), LightDirection), 0.0) * LightAt(worldPosition);
  vec3 light = AmbientColor.rgb + LightColor.rgb * lit;
  result = texture(_MainTex, uv) * tint * vec4(light, 1);
}
)"},
};

} // namespace engine
