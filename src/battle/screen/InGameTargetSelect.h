#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"

class ButtonEx;
class InGameCard;
class InGameManager;
class InGamePartyStatus;
class InGamePlayer;

// Lists whom the chosen skill may be aimed at, and marks whom it is. It is seen only while the player can act.
class InGameTargetSelect : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Items; // the rows, an InGamePartyStatus each
  engine::Ref<engine::SceneObject> go_All;   // of skills that hit all of them
  engine::Ref<ButtonEx> btn_All;

  void Initialize(InGameManager& battle);
  void Setup(InGameCard* card); // whose skill is being chosen
  void SetVisibleFlag(bool isVisible);
  void UpdateVisible();
  bool isVisible() const { return isVisible_; }

  COMPONENT_CLASS(InGameTargetSelect, Component)

 private:
  // Whom a row shows: a card, or the player whom it leads.
  struct Item {
    InGameCard* card = nullptr; // null for a row that stays empty
    bool isTarget = false;
    bool isPlayer = false;
  };

  void ShowItems(const std::vector<Item>& items, const InGameCard& attacker, bool isAll);
  static std::vector<Item> PartyOf(InGamePlayer& player);

  engine::Ref<InGameManager> manager_;
  std::vector<engine::Ref<InGamePartyStatus>> items_;
  bool isVisible_ = false;
};
