#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class ScrollRect;
class Text;
} // namespace engine

// What the runes of one set give together, a line for each number of them.
class RuneSetEffect : public engine::Component {
 public:
  static constexpr size_t SetNumMax = 5;

  engine::Ref<engine::SceneObject> go_SetLable;
  engine::Ref<engine::Text> txt_SetName;
  std::vector<engine::Ref<engine::SceneObject>> go_SetEffect;
  std::vector<engine::Ref<engine::Text>> txt_SetNum;
  std::vector<engine::Ref<engine::Text>> txt_SetEffect;
  engine::Color disableColor{0.5f, 0.5f, 0.5f, 1}; // of what too few runes don't give

  // Nothing for a rune without a set. With a count it tells what so many of them give.
  void SetRuneSetEffect(int32_t runeId, int32_t count = -1);

  void Needs(engine::TemplateNeeds& needs);
  void OnCreated() override;

  COMPONENT_CLASS(RuneSetEffect, Component)

 private:
  engine::Color numColor_;
  engine::Color effectColor_;
};

// Tells when the scroll bar that it lies on comes and goes: a list whose lines all fit doesn't move.
class RuneSetEffectScrollbarListener : public engine::Component {
 public:
  engine::Callback<void(bool isShown)> callback;

  void Follow(const engine::Ref<engine::ScrollRect>& list); // which then moves only while there is a bar

  void OnObjectEnabled() override { callback(true); }
  void OnObjectDisabled() override { callback(false); }

  COMPONENT(RuneSetEffectScrollbarListener, Component)
};

// Only what so many runes of a set do give, in two lines.
class RuneSetEffectDetail : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_SetEffectName;
  engine::Ref<engine::SceneObject> go_Effect_01;
  engine::Ref<engine::Text> txt_EffectLabel_01;
  engine::Ref<engine::Text> txt_EffectText_01;
  engine::Ref<engine::SceneObject> go_Effect_02;
  engine::Ref<engine::Text> txt_EffectLabel_02;
  engine::Ref<engine::Text> txt_EffectText_02;

  bool SetSetEffect(const std::string& setName, int32_t count); // false when they give nothing

  COMPONENT_CLASS(RuneSetEffectDetail, Component)
};
