#include "game/arena/LimitedPvpManager.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/data/PvpAndRaids.h"
#include "records/methods/PvpAndRaids.h"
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

void LimitedPvpManager::SendEndBattle() {
  battleEnd_ = nullptr;
  SocialsvProtoGen::Send(proto::EndEventLimitedPvpBattleSendData(), {this, [this](auto reply) { battleEnd_ = reply; }});
}

EventLimitedPvpBattleReason LimitedPvpManager::GetCancelReason() const {
  return battleEnd_ ? battleEnd_->reason : EventLimitedPvpBattleReason::None;
}

LimitedPvpManager::BattleResult LimitedPvpManager::GetBattleResult() const {
  if (!battleEnd_ || battleEnd_->result.empty()) return {};
  const auto& history = battleEnd_->result.front().history;
  return {.history = {battleEnd_, &history}, .isHighScore = battleEnd_->old_score < history.eva_point};
}
