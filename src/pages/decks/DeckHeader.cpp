/*
 * Writes a deck's name, power and cost into the header and hands the view status on to its
 * ViewStatusController. Listeners added through the header are connected to the controller's own
 * signal, so they also hear of changes made directly on it.
 */
#include "pages/decks/DeckHeader.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"
#include "pages/decks/ViewStatusController.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"

ENUM_NAMES(ViewStatusController::LoopPattern, ALL, CHAR, BATTLE_CHAR, ASSIST_CHAR, RUNE, MAX)
COMPONENT_FIELDS(ViewStatusController, loopPattern, txt_ViewStatus)
COMPONENT_FIELDS(DeckHeader, txt_DeckName, txt_TotalStreng, txt_Cost, go_FilterDisable, cmp_ViewStatus)

void ViewStatusController::ChangeViewStatus(ViewStatus viewStatus) {
  // Stored before the signal goes out, and the label is emptied before it too, so text that a
  // listener writes in answer stays.
  nowViewStatus_ = viewStatus;
  SetText(txt_ViewStatus, "");
  changeViewStatusEvent.Emit(viewStatus);
}

std::string DeckHeader::DeckName() const {
  return txt_DeckName->GetText();
}
void DeckHeader::SetDeckName(const std::string& name) {
  SetWritten(txt_DeckName, name);
}
void DeckHeader::SetTotalStreng(int32_t power) {
  // The limited value is both kept and shown: 1200 becomes 999, and -5 becomes 0.
  totalStreng_ = std::clamp(power, 0, 999);
  SetNumber(txt_TotalStreng, totalStreng_);
}
void DeckHeader::SetCost(int32_t cost) {
  deckCost_ = std::clamp(cost, 0, 999);
  SetNumber(txt_Cost, deckCost_);
}
void DeckHeader::SetFillterDisable(bool isDisable) {
  Show(go_FilterDisable, isDisable);
}

void DeckHeader::ChangeViewStatus(ViewStatus viewStatus) {
  cmp_ViewStatus->ChangeViewStatus(viewStatus);
}
void DeckHeader::NextViewStatus() {
  cmp_ViewStatus->NextViewStatus();
}
engine::Connection DeckHeader::AddChangeViewStatusEvent(const engine::Callback<void(ViewStatus)>& cb) {
  return cmp_ViewStatus->changeViewStatusEvent.Connect(cb);
}
