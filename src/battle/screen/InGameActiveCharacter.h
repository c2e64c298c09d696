#pragma once

#include <cstdint>

#include "engine/base/Ref.h"
#include "engine/objects/Component.h"

class InGameCard;
class InGamePlayer;

// The card whose turn it is, with its skills.
class InGameActiveCharacter : public engine::Component {
 public:
  engine::Ref<InGameCard> card; // null while none is shown
  bool isDecided = false;       // the player has chosen

  bool canTouch() const { return true; }
  bool isPlayingSlide() const { return false; }

  void OnUpdateTensionPoint(const InGamePlayer& /*player*/) {}
  void BusyTpSilent(bool /*begin*/) {}
  void ClearTpSilent() {}
  void OnUpdateBattleConditionBlockSkill() {}

  void Setup(InGameCard* shown) { card = shown; }
  void SlideIn(InGameCard& shown) { card = &shown; }
  void SlideOut() { card = nullptr; }
  void SetDecide(bool decided) { isDecided = decided; }

  COMPONENT(InGameActiveCharacter, Component)
};
