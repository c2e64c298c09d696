#include "game/arena/LimitedPvpManager.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "records/data/PvpAndRaids.h"
#include "settings/SaveCacheSelectDeck.h"
#include "ui/navigation/PageManager.h"

int32_t LimitedPvpManager::GetEditLimitedPvpDeckID() const {
  const auto saved = selectOpponentData ? PlayerPrefsWrapper::GetEditLimitedPvpDeck() : nullptr;
  if (!saved) return 0;
  const auto& decks = saved->useridDeckidList;
  const auto deck = std::ranges::find(decks, selectOpponentData->b.battle_user.userid, &SaveCacheSelectDeckID::userid);
  return deck != decks.end() ? deck->deckid : 0;
}

void LimitedPvpManager::RecvLimitedPvpNotDeckEditPeriodWarn() {
  const engine::Ref<PageManager> pages = PageManager::instance();
  const engine::Callback<void()> toEvent(pages.Get(), [pages] {
    const PageEvent::Var ev = PageEvent::Make();
    ev->name = "ReloadTopCacheInfo";
    pages->mainContext->Change("LimitedPvpTop", ev.obj());
  });
  pages->OpenSystemMessage(Words("limited_pvp_not_deck_edit_period", 1), toEvent);
}
