#pragma once

#include <string_view>

namespace engine {

// What stands before the text of every shader. Both stages know:
//   uniforms  ObjectToWorld, WorldToView, WorldToClip, CameraPosition, TargetSize, Time, LightDirection, LightColor,
//             AmbientColor
//   textures  for a sampler2D _Any there is _Any_TexelSize to declare: 1/width, 1/height, width, height
// The vertex stage also knows the parts of a vertex, and functions that follow bones and instances:
//   WorldPosition(), WorldNormal(), WorldTangent(), ToClip(worldPosition)
//   WholeTarget(): for copies, which cover the target from corner to corner
// and the fragment stage LightAt(worldPosition): 1, or less in the shadow that the light casts.
extern const std::string_view VertexPrelude;
extern const std::string_view TransformPrelude; // for the vertex stage, behind the switches
extern const std::string_view FragmentPrelude;

// Rows of the matrices that a skinned or instanced draw uses, three each.
constexpr unsigned TransformsBinding = 0;

// Those that the engine itself needs, and the plainest for everybody: StandIn, Copy, ShadowCaster, Color,
// Unlit, Lit.
struct StandardShader {
  std::string_view name;
  std::string_view text;
};
extern const StandardShader StandardShaders[6];

} // namespace engine
