#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {
class Text;
}

// What the runes of one set give together, a line for each number of them.
class RuneSetEffect : public engine::Component {
 public:
  static constexpr size_t SetNumMax = 5;

  engine::Ref<engine::SceneObject> go_SetLable;
  engine::Ref<engine::Text> txt_SetName;
  std::vector<engine::Ref<engine::SceneObject>> go_SetEffect;
  std::vector<engine::Ref<engine::Text>> txt_SetNum;
  std::vector<engine::Ref<engine::Text>> txt_SetEffect;

  void SetRuneSetEffect(int32_t runeId); // nothing for a rune without a set

  void Needs(engine::TemplateNeeds& needs);

  COMPONENT_CLASS(RuneSetEffect, Component)
};
