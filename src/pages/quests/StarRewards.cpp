/*
 * Tells what exchanged stars have given, in one or two parts. Show sorts the rewards: a new card
 * goes to Introduce, which plays an effect and posts "ToCharaGetDirection", and the rest waits in
 * others_. The page has to pass its events to OnEvent and its returns to OnReturn, since only the
 * return from that scene leads on to ShowOthers and so to onComplete_. Without a new card
 * ShowOthers follows at once.
 */
#include "pages/quests/StarRewards.h"

#include <algorithm>
#include <utility>

#include "data/tables/TextTables.h"
#include "game/gacha/NewCard.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"

namespace {

void ShowMenus(bool isShown) {
  if (Header* header = Header::Instance()) header->ShowHeader(isShown, false);
  GlobalMenu::SetViewGlobalControlMenu(isShown);
}

bool IsSomebody(const cache::RewardCommon& reward) {
  return reward.type == RewardType::BattleCard || reward.type == RewardType::AssistCard;
}

} // namespace

void StarRewards::Tell(const std::vector<cache::RewardCommon>& rewards, const std::string& effectName,
                       const Done& on_update, const engine::Hold& held) {
  const bool isAtOnce = update_ == Update::AtOnce || std::ranges::any_of(rewards, IsSomebody);
  // on_update runs once, either here or in the callback below. That callback also carries the
  // holds, so they last as long as it is kept.
  if (isAtOnce) on_update();
  Show(rewards, effectName, {this, [isAtOnce, on_update, held, stays = GameManager::KeepFromHome()] {
                               if (!isAtOnce) on_update();
                             }});
}

// Of several cards the last one is introduced; where the steps are shown at once the first one, and nothing else.
void StarRewards::Show(const std::vector<cache::RewardCommon>& rewards, const std::string& effectName,
                       const Done& on_complete) {
  int32_t card_id = 0;
  others_.clear();
  onComplete_ = on_complete;
  for (const cache::RewardCommon& reward : rewards) {
    if (IsSomebody(reward)) {
      // Of cards 11 and 12, OnceTold introduces 12 and AtOnce introduces 11.
      if (card_id == 0 || update_ == Update::OnceTold) card_id = reward.id;
    } else {
      others_.push_back(reward);
    }
  }
  if (card_id > 0 && update_ == Update::AtOnce) others_.clear();
  if (card_id > 0) {
    StartTask(Introduce(card_id, effectName));
  } else {
    ShowOthers();
  }
}

engine::Task<> StarRewards::Introduce(int32_t card_id, std::string effectName) {
  co_await engine::Until([this] { return page_.isQuiet(); });
  {
    // The block ends the hold before the event is posted.
    const engine::Hold busy = page_.HoldBusy();
    co_await CharacterLevelupMessage::DoPlayEffect(std::move(effectName), -1);
  }
  page_.PostEvent("ToCharaGetDirection", card_id);
}

void StarRewards::ShowOthers() {
  RewardManager& manager = *RewardManager::instance();
  // Both members are emptied as they are handed over, so nothing is told twice.
  manager.AddReward(std::exchange(others_, {}));
  manager.ShowReward(Words(texts_, 5), std::exchange(onComplete_, {}));
}

void StarRewards::OnEvent(PageEvent& ev) {
  if (ev.name != "ToCharaGetDirection") return;
  // The menus stay hidden until OnReturn shows them again.
  ShowMenus(false);
  ev.Give(NewCard{ev.id});
}

void StarRewards::OnReturn(const PageEvent& ev) {
  if (ev.page != "QuestCharacterGetDirection") return;
  ShowMenus(true);
  PageContextBaseEx::PlayInTurn(*PageManager::instance()->mainContext, {this, &StarRewards::ShowOthers});
}
