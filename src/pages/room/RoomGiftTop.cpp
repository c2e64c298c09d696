/*
 * Lets the player pick a character from the cards they have and opens the gift page for that one.
 * The list is set up with the sort settings kept under this page's name. OnEvent adds the chosen
 * card to the event as GiftsFor, which RoomGiftCPLevelUp takes when it starts.
 */
#include "pages/room/RoomGiftTop.h"

#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "game/room/GiftChoice.h"
#include "pages/room/RoomCharacterList.h"
#include "shared/menus/MenuBars.h"

COMPONENT_FIELDS(RoomGiftTop, cmp_RoomCharacterList)

engine::Task<> RoomGiftTop::OnInitialize(PageEvent&) {
  const auto settings = CardInventoryManager::instance()->Get(hierarchyData->name, CardSortType::CP);
  cmp_RoomCharacterList->Initialize("ToRoomGiftCPLevelUp", CardManager::CardListType::HaveCharacter, settings,
                                    std::make_shared<HaveCharacterCardList>(*settings));
  return {};
}

engine::Task<> RoomGiftTop::OnReturn(PageEvent&) {
  // Presents given meanwhile may have changed the ranks by which the list can be sorted.
  cmp_RoomCharacterList->OnUpdateCardListSortFilter();
  return {};
}

void RoomGiftTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::RoomGift, HeaderSubTutorial::Room_Gift);
}

bool RoomGiftTop::OnEvent(PageEvent& ev) {
  if (ev.name == "SortSwitch") {
    cmp_RoomCharacterList->FilterSwitch();
  } else if (ev.name == "ToRoomGiftCPLevelUp") {
    const RoomCharacterListItem* row = cmp_RoomCharacterList->GetListItem(ev.id);
    // Without a row the event stops here, so the gift page never opens without a choice.
    if (!row) return true;
    ev.Give(GiftsFor{row->GetCardInfo()});
  }
  return Page::OnEvent(ev);
}

void RoomGiftTop::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") cmp_RoomCharacterList->OpenSortFilter(ev);
}
