/*
 * Fills the party of the selected order by the way of choosing that the player has set. BuildType
 * events only change that way and its switcher; the choice itself is made on [OK], before the page
 * handles the event. The result goes to OfficeWorkManager, under the selected slot.
 */
#include "pages/room/OfficeWorkDeckAutoBuild.h"

#include "game/room/OfficeWorkManager.h"
#include "game/room/OfficeWorkUtility.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(OfficeWorkDeckAutoBuild, swt_Type)

engine::Task<> OfficeWorkDeckAutoBuild::OnInitialize(PageEvent& ev) {
  editDeckType_ = ev.Take(EditDeckType::All);
  swt_Type->SetActiveSwitcherIndex(int(autoBuildType_));
  return {};
}

bool OfficeWorkDeckAutoBuild::OnEvent(PageEvent& ev) {
  if (ev.name == "BuildType") {
    autoBuildType_ = AutoBuildType(ev.id);
    swt_Type->SetActiveSwitcherIndex(ev.id);
    return true;
  }
  if (ev.name == "[OK]") Choose();
  return Page::OnEvent(ev);
}

// Nobody who was there stays: one of the chosen would stand in two places.
void OfficeWorkDeckAutoBuild::Choose() const {
  OfficeWorkManager& office = *OfficeWorkManager::instance();
  const proto::OfficeWorkOrderInfo* order = office.SelectedOrder();
  if (!order) return;
  const int32_t slot = office.selectSlotIndex;
  std::vector<int64_t> party;
  if (autoBuildType_ == AutoBuildType::Skill) {
    party = OfficeWorkUtility::AutoEditOrderSkill(order->order, slot);
  } else {
    for (const auto& card : OfficeWorkUtility::GetAutoEditSuccessRateParty(order->order, slot)) {
      // Only the first cards are taken, up to the size of a party.
      if (party.size() < ConstGen::OfficeWorkWorkerAssistCharaMax) party.push_back(card.charaUniqID);
    }
  }
  // Brings both ways of choosing to the full size: missing places become 0 and overwrite whoever
  // stood there.
  party.resize(ConstGen::OfficeWorkWorkerAssistCharaMax);
  for (size_t i = 0; i < party.size(); i++) {
    office.SetEditPartyAssistCard(slot, int32_t(i), party[i]);
    // With EditOnly just the party being edited changes, and the order's own party is left alone.
    if (editDeckType_ == EditDeckType::All) office.SetOrderPartyAssistCard(slot, int32_t(i), party[i]);
  }
}
