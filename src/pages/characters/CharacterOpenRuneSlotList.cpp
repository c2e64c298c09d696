#include "pages/characters/CharacterOpenRuneSlotList.h"

#include "cards/info/CardInfos.h"
#include "cards/lists/CardLists.h"
#include "data/tables/TextTables.h"
#include "game/characters/RuneSlotOpening.h"
#include "game/items/RuneManager.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharacterOpenRuneSlotList, go_AssistTab, go_CardNum)

engine::Task<> CharacterOpenRuneSlotList::OnPretreat(PageEvent& ev) {
  Hide(go_AssistTab);
  Hide(go_CardNum);
  backCard_ = ev.page == "ShopTop" ? ev.inheritData.GetShared<ICardInfo>() : nullptr;
  if (backCard_) PostEvent("BackCharIcon");
  return CharacterList2::OnPretreat(ev);
}

void CharacterOpenRuneSlotList::OnPageStart() {
  if (Header* header = Header::Instance()) {
    header->SetHelp(HeaderHelp::Character_CharacterOpenRuneSlotList);
    header->SetSubTutorial(HeaderSubTutorial::OpenRuneSlotCardList);
  }
  CharacterList2::OnPageStart();
}

void CharacterOpenRuneSlotList::CreateAllCardList() {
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
  if (ev.name == "CharIcon") {
    int32_t index;
    return !mainCards()->GetCardIndex(ev.id, index) || OpenSlots(ev, mainCards()->cards()[index]);
  }
  if (ev.name == "BackCharIcon") {
    ev.inheritData = nullptr;
    return OpenSlots(ev, std::exchange(backCard_, nullptr));
  }
  return CharacterList2::OnEvent(ev);
}

// True when there is nothing left to open.
bool CharacterOpenRuneSlotList::OpenSlots(PageEvent& ev, const std::shared_ptr<ICardInfo>& card) const {
  const auto battle = std::dynamic_pointer_cast<BattleCardInfo>(card);
  if (!battle) return true;
  if (battle->GetTotalRuneSlotNum() >= RuneManager::SlotCount) {
    PageManager::instance()->OpenSystemMessageBelt(Words("open_rune_slot", 1));
    return true;
  }
  RuneSlotOpening{.card = battle}.WriteTo(ev);
  ev.name = "ToOpenRuneSlot";
  return false;
}
