#pragma once

#include <cstdint>
#include <optional>

#include "battle/screen/InGameStateType.h"
#include "battle/screen/InGameTelop.h"
#include "core/objects/SceneObjectPool.h"
#include "engine/math/Rect.h"
#include "records/enums/BattleCards.h"
#include "records/enums/BattleEffects.h"

class TextEx;

// The colours of a text that flies up from a character.
struct BattleTextColor {
  engine::Color main, gradient, shadow, outline; // those that are clear are left out

  void SetupTo(TextEx& text) const;

  DESCRIBE(BattleTextColor, main, gradient, shadow, outline)
};

// A caption that stays above a place in the world, and returns to its pool. It begins above those that are there
// already: who stand side by side are often hit at once.
class InGameFlyText : public InGameTelop, public IPoolableSceneObject {
 public:
  engine::Vector3 targetPosition{0, 0, 0};

  void OnPool() override { lift_.reset(); }
  void OnLateFrame() override; // when the camera stands

  COMPONENT(InGameFlyText, InGameTelop)

 private:
  engine::Rect Area() const; // of its words, on the page
  float LiftOverOthers() const;

  std::optional<float> lift_; // once it has its place
};

// How much a hit takes, or gives when it is below 0.
class InGameBattleDamage : public InGameFlyText {
 public:
  using TextColor = BattleTextColor;

  engine::Ref<TextEx> txt_Num;
  engine::Ref<TextEx> txt_Text;
  engine::Ref<engine::SceneObject> go_Critical;
  int32_t clampNumValue = 9999999; // the most that is shown
  TextColor colorNumNormal, colorNumHeal, colorTextWeak, colorTextResist;

  void Setup(int64_t num, ElementResult elementResult, bool isCritical, const engine::Vector3& position);

  COMPONENT_CLASS(InGameBattleDamage, InGameFlyText)
};

// What changed about a character.
class InGameBattleState : public InGameFlyText {
 public:
  using Type = InGameStateType;

  engine::Ref<TextEx> txt_Text;
  BattleTextColor colorTextNormal, colorTextBuff, colorTextDebuff, colorTextRecovery;

  void SetupText(const std::string& name, Type type);
  void SetupPosition(const engine::Vector3& position) { targetPosition = position; }

  COMPONENT_CLASS(InGameBattleState, InGameFlyText)

 private:
  const BattleTextColor& GetTextColor(Type type) const;
};
