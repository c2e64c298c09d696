/*
 * Narrows the card list page to battle cards with rune places to open, and handles the choice of a
 * card before CharacterList2 sees it. Choosing a card stores its id and leads to the dialog;
 * OnReturn forgets the id. If the page is left without such a return, the id survives and
 * OnPretreat chooses the card again.
 */
#include "pages/characters/CharacterOpenRuneSlotList.h"

#include "cards/info/CardInfos.h"
#include "cards/lists/CardLists.h"
#include "game/characters/RuneSlotOpening.h"
#include "game/items/RuneManager.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharacterOpenRuneSlotList, go_AssistTab, go_CardNum)

namespace {

struct OpenedCard { // in the dialog above
  int32_t id = 0;
};

} // namespace

engine::Task<> CharacterOpenRuneSlotList::OnPretreat(PageEvent& ev) {
  Hide(go_AssistTab);
  Hide(go_CardNum);
  // Id 0 stands for no card.
  if (const int32_t card = Visit<OpenedCard>().id) PostEvent("BackCharIcon", card); // from where its item is found
  return CharacterList2::OnPretreat(ev);
}

engine::Task<> CharacterOpenRuneSlotList::OnReturn(PageEvent& ev) {
  Visit<OpenedCard>() = {};
  return CharacterList2::OnReturn(ev);
}

void CharacterOpenRuneSlotList::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Character_CharacterOpenRuneSlotList, HeaderSubTutorial::OpenRuneSlotCardList);
}

void CharacterOpenRuneSlotList::CreateAllCardList() {
  // cards_ has just the battle row here, so ToFocusTabByEventId has to give Battle whatever the
  // id.
  cards_ = {{std::make_shared<OpenRuneSlotHaveCardList>(*settings_),
             std::make_shared<OpenRuneSlotUnownedCardList>(*settings_)}};
}

// New cards are told of by the list of all.
void CharacterOpenRuneSlotList::UpdateTabBadge() {
  for (const auto* badges : {&go_CanGetBattleCharaBadge, &go_CanGetAssistCharaBadge}) {
    for (const auto& badge : *badges) Hide(badge);
  }
}

bool CharacterOpenRuneSlotList::OnEvent(PageEvent& ev) {
  return ev.name == "CharIcon" || ev.name == "BackCharIcon" ? OpenSlots(ev) : CharacterList2::OnEvent(ev);
}

// True when there is nothing left to open.
bool CharacterOpenRuneSlotList::OpenSlots(PageEvent& ev) {
  std::shared_ptr<BattleCardInfo> card;
  // True ends the event here, so a card that isn't owned opens nothing.
  if (!CardManager::instance()->GetCard(ev.id, card) || !card->isHave()) return true;
  if (card->GetTotalRuneSlotNum() >= RuneManager::SlotCount) {
    ShowBelt("open_rune_slot", 1);
    return true;
  }
  // Stored before the dialog opens, for the way back to it.
  Visit<OpenedCard>() = {ev.id};
  ev.Give(RuneSlotOpening{.card = card});
  ev.name = "ToOpenRuneSlot";
  return false;
}
