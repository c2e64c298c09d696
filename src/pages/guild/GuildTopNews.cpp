// What the player is told whenever the guild has been fetched. Whatever is shown is taken from the manager: nothing is
// told twice.
#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/guild/GuildManager.h"
#include "game/session/GameManager.h"
#include "pages/guild/GuildTitlePages.h"
#include "pages/guild/GuildTop.h"
#include "records/data/Guilds.h"
#include "records/player/ServerConst.h"
#include "shared/cards/GrowthMessages.h"
#include "ui/navigation/PageManager.h"

// Rounds wait for each other through isTelling_, because their pages share the one returnCB_. With
// update the hall is redrawn after the news.
engine::Task<> GuildTop::CheckUpdate(bool update) {
  co_await engine::Until([this] { return !isTelling_; });
  const engine::ScopedValue<bool> telling(isTelling_, true);
  co_await ShowGift();
  co_await ShowResults();
  Guilds().EndResult();
  // Checked before the rewards, titles, level and change of leader are taken, so they are still
  // with the manager when the player is sent home.
  if (GameManager::instance()->IsHomeReturn()) co_return;
  co_await ShowRewards();
  co_await ShowNewTitles();
  co_await CheckLevelUp();
  // The answer is kept until the redraw is over; ToSetting is posted last, so the settings don't
  // open in the middle of it.
  const bool isGoingToLead = co_await AskToLead();
  if (update) co_await AwaitUpdateAll();
  if (isGoingToLead) PostEvent("ToSetting");
}

// There is one place for the callback: a second wait begun before the first has ended would take
// it over, and the first would lose its answer.
engine::Task<> GuildTop::AwaitReturn() {
  const engine::Answer<bool> back;
  returnCB_ = {this, [take = back.Taker()] { take(true); }};
  co_await back;
}

engine::Task<> GuildTop::OpenAndAwaitReturn(std::string eventName) {
  PostEvent(eventName);
  co_await AwaitReturn();
}

engine::Task<> GuildTop::AwaitUpdateAll() {
  const engine::Answer<bool> shown;
  UpdateAll({this, [take = shown.Taker()] { take(true); }});
  co_await shown;
}

engine::Task<> GuildTop::ShowGift() {
  // The flag is cleared as it is read, so the gift is told once even if another round follows.
  if (!std::exchange(isRecvStamina_, false)) co_return;
  const engine::Answer<bool> closed;
  PageManager::instance()->OpenSystemMessage(Words("guild_visit_stamina", 2), {this, closed.Closer()},
                                             Words("guild_visit_stamina", 1));
  co_await closed;
}

// Of the recapture battle, and what it makes of the machine.
engine::Task<> GuildTop::ShowResults() {
  GuildManager& guilds = *GuildManager::instance();
  // Who has just joined sees the hall behind all that they are told.
  if (guilds.isCanJoinRecaptureBattle() && !go_Main->IsActive()) co_await AwaitUpdateAll();
  // Settled before the results page opens, so it doesn't depend on what changes while the player
  // looks at that page.
  const bool hasNewRank = guilds.myStaminaTrade && !guilds.myStaminaTrade->old_trade_rank.empty();
  if (guilds.recaptureBattleResult) {
    co_await OpenAndAwaitReturn("ToRecaptureBattleTotalResult");
    guilds.ResetRecaptureBattleResult();
  }
  if (!hasNewRank) co_return;
  SetGuildBG();
  co_await OpenAndAwaitReturn("ToVendingmachineRankUpdate");
  // Forgotten only after the page was closed. This is what keeps the next round from telling the
  // rank again.
  guilds.ForgetOldTradeRank();
}

engine::Task<> GuildTop::ShowRewards() {
  const std::vector<cache::RewardCommon> rewards = GuildManager::instance()->TakeRemainRewards();
  if (rewards.empty()) co_return;
  const engine::Answer<bool> closed;
  PageManager::instance()->OpenSystemRewardAuto(Words("guild_remain_reward", 1), rewards,
                                                {this, [take = closed.Taker()] { take(true); }});
  co_await closed;
}

engine::Task<> GuildTop::ShowNewTitles() {
  std::vector<cache::RewardCommon> rewards;
  for (const cache::GuildTitleSimple& title : GuildManager::instance()->TakeNewGuildTitles()) {
    // Titles are packed as rewards, the form in which GuildNickNameGet takes them, and all go to
    // one page.
    rewards.push_back({.type = RewardType::GuildTitle, .id = title.guild_titleid, .param1 = title.guild_title_param});
  }
  if (rewards.empty()) co_return;
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(GuildNickNameGet::Start{std::move(rewards)});
  PageManager::instance()->mainContext->Change("GuildNickNameGet", ev.obj());
  co_await AwaitReturn();
}

engine::Task<> GuildTop::CheckLevelUp() {
  GuildManager& guilds = *GuildManager::instance();
  const proto::GuildInfo* own = guilds.myGuildInfo();
  const int32_t oldRank = guilds.oldRank;
  // With an old rank of 3 and a new one of 5, one page opens and gets 3. An old rank of 0, or one
  // that hasn't grown, shows nothing.
  if (!own || oldRank <= 0 || oldRank >= own->rank) co_return;
  // Cleared before the first wait: ShowGrowth also comes here, outside the isTelling_ guard, and
  // would otherwise tell the same level during the effect.
  guilds.ClearOldRank();
  {
    const engine::Hold busy = HoldBusy();
    co_await CharacterLevelupMessage::DoPlayEffect("ef_ui_00000_001_001_06", -1);
  }
  const PageEvent::Var ev = PageEvent::Make();
  ev->id = oldRank;
  PageManager::instance()->mainContext->Change("GuildLevelUp", ev.obj());
  co_await AwaitReturn();
}

// The leader hasn't been here for long. In the settings others can take over.
engine::Task<bool> GuildTop::AskToLead() {
  GuildManager& guilds = *GuildManager::instance();
  const auto popup = guilds.TakeLeaderChange();
  if (!popup) co_return false;
  const auto* constants = ServerConstants();
  const int32_t days = constants ? constants->guild_leader_change_becomes_possible_day : 0;
  const bool isSubLeader = guilds.guildPost() == GuildPostType::SubLeader;
  // Picks one of four texts: 3 for a sub-leader and 4 for others, or 5 and 6 when is_leader_del is
  // set.
  const int32_t text = (popup->is_leader_del > 0 ? 5 : 3) + !isSubLeader;
  const engine::Answer<bool> answer;
  PageManager::instance()->OpenSystemYesNo(
      std::vector{Words("guild_leader_change", text, days), Words("guild_leader_change", 7),
                  Words("guild_leader_change", 8)},
      {this, answer.Taker()}, Words("guild_leader_change", 1), Words("guild_leader_change", 2));
  co_return co_await answer;
}
