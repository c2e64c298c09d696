#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "ui/navigation/Page.h"

class BattleCardInfo;
class CharacterCardIcon;
class Icon;
class RuneIcon;

// Opens one more slot for runes on a battle card: three are always open, two more take an item each, and a card that
// has broken its limit often enough.
class CharacterOpenRuneSlotPopup : public Page {
 public:
  static constexpr int32_t OPEN_RUNE_SLOT_MAX = 5;

  engine::Ref<engine::Text> txt_CardName;
  engine::Ref<engine::Text> txt_CardSubName;
  engine::Ref<CharacterCardIcon> icon_Card;
  std::vector<engine::Ref<RuneIcon>> icon_BeforeRunSlots;
  std::vector<engine::Ref<RuneIcon>> icon_AfterRunSlots;
  std::vector<engine::Ref<RuneIcon>> icon_RuneSlotStatuses;
  // From the fourth slot on: what shines around the next one, and the locks
  std::vector<engine::Ref<engine::SceneObject>> go_AfterRunSlotsEffect;
  std::vector<engine::Ref<engine::SceneObject>> go_RuneSlotStatusesEffect;
  std::vector<engine::Ref<engine::SceneObject>> twn_RuneSlotLockIcons;
  engine::Ref<Icon> icon_CostItem;
  engine::Ref<engine::Text> txt_CostItemName;
  engine::Ref<engine::Text> txt_UseCostItemNum;
  engine::Ref<engine::Text> txt_BeforeCostItemNum;
  engine::Ref<engine::Text> txt_AfterCostItemNum;
  std::vector<engine::Color> costItemNumColor; // enough, too few
  engine::Ref<engine::Text> txt_CautionMessage;
  engine::Ref<ButtonEx> btn_Open;
  engine::Ref<engine::SceneObject> go_OpenBtnDisable;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterOpenRuneSlotPopup, Page)

 private:
  size_t Opened() const; // of the slots that had to be
  void ShowCard();
  void ShowSlots(const std::vector<engine::Ref<RuneIcon>>& icons, int32_t open) const;
  void ShowCost();
  void OpenSlot();
  engine::Task<> Celebrate(size_t slot);

  std::shared_ptr<BattleCardInfo> targetCardInfo_;
};
