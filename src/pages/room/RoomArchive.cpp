/*
 * Runs the album's list page: it sets up the character list with its stored sorting, passes sort
 * and filter wishes on to it, and hands the touched character to the detail page. The list widget
 * holds the rows; this page keeps no state of its own.
 */
#include "pages/room/RoomArchive.h"

#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardLists.h"
#include "game/room/CharaProfile.h"
#include "game/session/PageHistoryDataManager.h"
#include "pages/room/RoomCharacterList.h"
#include "shared/menus/MenuBars.h"

COMPONENT_FIELDS(RoomArchive, cmp_RoomCharacterList)

engine::Task<> RoomArchive::OnInitialize(PageEvent& ev) {
  const auto settings = CardInventoryManager::instance()->Get(hierarchyData->name, CardSortType::CP);
  // Entered by going back, the page takes one entry off the lookup history.
  if (ev.name == "[BACK]") PageHistoryDataManager::instance()->PopLookupData();
  cmp_RoomCharacterList->Initialize("ToCharaDetail", CardManager::CardListType::AllCharacter, settings,
                                    std::make_shared<AllHaveCharacterCardList>(*settings));
  return {};
}

// Back from one page of the album, it lies open where it was.
engine::Task<> RoomArchive::OnReturn(PageEvent& ev) {
  // Set before the update below, so that the update already runs with it.
  if (ev.page == "RoomCharaDetail") cmp_RoomCharacterList->SetDisableCreateList(true);
  cmp_RoomCharacterList->OnUpdateCardListSortFilter();
  return {};
}

void RoomArchive::OnPageStart() {
  SetHeaderHelp(HeaderHelp::RoomArchive, HeaderSubTutorial::RoomArchive);
}

bool RoomArchive::OnEvent(PageEvent& ev) {
  if (ev.name == "SortSwitch") {
    cmp_RoomCharacterList->FilterSwitch();
  } else if (ev.name == "ToCharaDetail") {
    const RoomCharacterListItem* row = cmp_RoomCharacterList->GetListItem(ev.id);
    // Without a row there is nothing to hand over, so the event ends here and doesn't reach Page.
    if (!row) return true;
    ev.Give(CharaProfile{.card = row->GetCardInfo(), .charaId = ev.id, .isHave = row->GetIsHave()});
  }
  return Page::OnEvent(ev);
}

void RoomArchive::OnQuery(PageEvent& ev) {
  if (ev.name == "ToSortFilter") cmp_RoomCharacterList->OpenSortFilter(ev);
}
