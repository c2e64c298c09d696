/*
 * Shows the deck groups as a list with one marked entry, and hands the choice back through the id
 * of the "[BACK]" event. The position in the list serves as group index throughout: for the name,
 * for the button's click id and for the selection.
 */
#include "pages/decks/DeckMenuEditGroupNameGroupSelect.h"

#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(DeckMenuEditGroupNameGroupSelect::GroupNameSeletData, btn_Group, selected, normal, selectedName,
               normalName)
COMPONENT_FIELDS(DeckMenuEditGroupNameGroupSelect, cmp_GroupNameSelectDatas)

engine::Task<> DeckMenuEditGroupNameGroupSelect::OnInitialize(PageEvent& ev) {
  for (size_t i = 0; i < cmp_GroupNameSelectDatas.size(); i++) {
    const GroupNameSeletData& group = cmp_GroupNameSelectDatas[i];
    const std::string name = DeckManager::instance()->GetGroupName(int32_t(i));
    SetWritten(group.selectedName, name);
    SetWritten(group.normalName, name);
    if (group.btn_Group) group.btn_Group->clickEventID = int32_t(i);
  }
  Select(ev.id);
  return {};
}

void DeckMenuEditGroupNameGroupSelect::Select(int32_t index) {
  selectedIndex_ = index;
  // Goes through the whole list, so the former choice is unmarked in the same pass.
  for (size_t i = 0; i < cmp_GroupNameSelectDatas.size(); i++) {
    Show(cmp_GroupNameSelectDatas[i].selected, int32_t(i) == index);
    Show(cmp_GroupNameSelectDatas[i].normal, int32_t(i) != index);
  }
}

bool DeckMenuEditGroupNameGroupSelect::OnEvent(PageEvent& ev) {
  if (ev.name == "Select") {
    Select(ev.id);
    return true;
  }
  constexpr int32_t confirmed = 1;
  // With group 2 marked, "[BACK]" with id 1 returns 2; with another id it returns -1, which the
  // rename page ignores.
  if (ev.name == "[BACK]") ev.id = ev.id == confirmed ? selectedIndex_ : -1;
  return Page::OnEvent(ev);
}
