#include "pages/decks/DeckHeader.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"
#include "pages/decks/ViewStatusController.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(DeckHeader, txt_DeckName, txt_TotalStreng, txt_Cost, go_FilterDisable, cmp_ViewStatus)

void DeckHeader::SetDeckName(const std::string& name) {
  SetWritten(txt_DeckName, name);
}
void DeckHeader::SetTotalStreng(int32_t power) {
  SetText(txt_TotalStreng, std::to_string(std::clamp(power, 0, 999)));
}
void DeckHeader::SetCost(int32_t cost) {
  SetText(txt_Cost, std::to_string(std::clamp(cost, 0, 999)));
}
void DeckHeader::SetFillterDisable(bool isDisable) {
  Show(go_FilterDisable, isDisable);
}
