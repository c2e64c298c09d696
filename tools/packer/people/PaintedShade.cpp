/*
 * Darkens the vertex colours of a filled figure where its own parts keep the light off. What
 * throws shade is first gathered into one mesh, because the rays need the whole figure at once.
 * Then each painted vertex that doesn't glow asks how much sky it sees and is mixed towards a warm
 * dark tone.
 */
#include "PaintedShade.h"

#include "tools/packer/stages/LightRays.h"

using engine::Color;
using engine::Color32;

namespace figures {

void PaintShade(Parts& parts) {
  constexpr float scale = 9;                 // the rays are made for places, whose gaps are wider
  constexpr float darkest = 0.4f;            // what the rays find in the deepest corner
  constexpr Color deep(0.60f, 0.46f, 0.58f); // warm, so that skin stays alive
  const std::string painted[] = {"body", "hair", "wep01"};
  stages::StageMesh all;
  for (const std::string name : {"body", "hair", "face_skin"}) { // what throws shade
    const auto start = uint32_t(all.vertices.size());
    for (const engine::SkinnedVertex& vertex : parts[name].vertices) {
      all.vertices.push_back(
          {.position = vertex.position * scale, .normal = vertex.normal, .color = Color(0, 0, 0, 0)});
    }
    for (const uint32_t index : parts[name].indices) all.indices.push_back(start + index);
  }
  const stages::LightRays rays(all);
  for (const std::string& name : painted) {
    for (engine::SkinnedVertex& vertex : parts[name].vertices) {
      if (name != "hair" && vertex.uv1.y < 0) continue; // it glows
      // Stretches what the rays find from 0.4..1 to 0..1: 0.7 becomes 0.5, for which smoothstep
      // gives a shade of about 0.29.
      const float open =
          (rays.SkyAt({.position = vertex.position * scale, .normal = vertex.normal}) - darkest) / (1 - darkest);
      const float nearGround = name == "body" ? 0.6f * (1 - glm::smoothstep(0.0f, 0.09f, vertex.position.y)) : 0;
      const float shade = std::max(glm::smoothstep(0.25f, 0.95f, 1 - open), nearGround);
      // The alpha is the outline's width, so the mix of colours mustn't change it.
      const uint8_t outline = vertex.color.a;
      const Color colour(vertex.color);
      vertex.color = Color32(colour * (1 - shade) + colour * deep * shade);
      vertex.color.a = outline;
    }
  }
  // Asking for a part by name makes an empty one where the figure has none, such as wep01 for
  // empty hands.
  std::erase_if(parts, [](const auto& part) { return part.second.vertices.empty(); });
}

} // namespace figures
