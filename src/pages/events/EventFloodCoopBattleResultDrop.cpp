/*
 * Shows how the battles of a flood quest ended and what they brought, added up on one page and
 * battle by battle on the other. Both pages take shared CoopResults from the event that opens them
 * and hand the same object on when the player goes to a report or to the details. Reports are
 * opened through one helper, which finds the battle by the event's id. Without results a page
 * fills nothing and passes its events on unchanged.
 */
#include "pages/events/EventFloodCoopBattleResultDrop.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "shared/icons/RewardIcons.h"
#include "shared/quests/QuestDropListItem.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(EventFloodCoopBattleResultDrop, go_result_finish, go_result_win, go_result_lose, btn_report,
                 btn_breakdown, lst_ItemList, lst_GuildBoostList, go_ItemEmpty, go_GuildBoostEmpty,
                 go_GuildBoostGuildNotJoined, txt_message)
COMPONENT_FIELDS(EventFloodCoopBattleResultDropDetail, lst_Results)
COMPONENT_FIELDS(EventFloodCoopBattleResultDropDetailListItem, lst_rewards, txt_GameNumber, btn_Report, go_TextWin,
                 go_TextLose, go_TextFinish)

namespace {

// The report of one battle: the event's id is its place. Where damage counts it is told, too.
void OpenReport(PageEvent& ev, const std::shared_ptr<CoopResults>& results) {
  // A negative id becomes a huge number here, so the one comparison below rejects ids on both
  // sides of the range. The results are handed over even then.
  const auto battle = size_t(ev.id);
  // The name is changed before the caller passes the event to Page::OnEvent, so the page that
  // opens is chosen by the new name.
  if (battle < results->games.size() && results->IsForDamage(results->games[battle])) ev.name = "ToScoreReport";
  ev.Give(results);
}

void ShowResultOf(const CoopResults& results, const CoopResults::Game& game,
                  const engine::Ref<engine::SceneObject>& finished, const engine::Ref<engine::SceneObject>& won,
                  const engine::Ref<engine::SceneObject>& lost) {
  // Exactly one of the three marks is shown: a battle for damage counts as finished whatever its
  // result, and in the others anything but a win is a loss.
  const bool isForDamage = results.IsForDamage(game), isWon = game.result == GameResult::Win;
  Show(finished, isForDamage);
  Show(won, !isForDamage && isWon);
  Show(lost, !isForDamage && !isWon);
}

void ShowDrops(const engine::Ref<DynamicList>& list, const CoopResults::Rewards& rewards) {
  constexpr size_t seen = 9;
  QuestDropListItem::Fill(list, {rewards.begin(), rewards.end()});
  // Up to nine rewards the list stays still; from the tenth on it can be scrolled.
  if (list) list->vertical = rewards.size() > seen;
}

} // namespace

engine::Task<> EventFloodCoopBattleResultDrop::OnInitialize(PageEvent& ev) {
  results_ = ev.Take<std::shared_ptr<CoopResults>>();
  if (results_) UpdateUI();
  return {};
}

void EventFloodCoopBattleResultDrop::UpdateUI() {
  ShowResult();
  const CoopResults::Rewards rewards = results_->GetTotalRewards(), boosts = results_->GetTotalGuildBoostRewards();
  ShowDrops(lst_ItemList, rewards);
  Show(go_ItemEmpty, rewards.empty());
  ShowDrops(lst_GuildBoostList, boosts);
  const bool isInGuild = GuildManager::isGuildJoined();
  Show(go_GuildBoostGuildNotJoined, !isInGuild);
  // The two notes exclude each other: a player without a guild is told that, not that the boosts
  // are empty.
  Show(go_GuildBoostEmpty, isInGuild && boosts.empty());
  // The results are shared, so this empties the field for the pages that get them later, too.
  results_->scouted.clear();
  Show(txt_message, !rewards.empty() || !boosts.empty());
  SetText(txt_message,
          Words("flood_coop_result_msg", 1) + (results_->isRuneConverted ? Words("flood_coop_result_msg", 2) : ""));
}

void EventFloodCoopBattleResultDrop::ShowResult() const {
  // With several battles there is no common win or loss, so the finished mark stands for all of
  // them. With no battle at all it is shown as well, but neither button is.
  const bool isSingle = results_->games.size() == 1;
  Show(btn_report, isSingle);
  Show(btn_breakdown, results_->games.size() > 1);
  if (isSingle) {
    ShowResultOf(*results_, results_->games[0], go_result_finish, go_result_win, go_result_lose);
  } else {
    Show(go_result_finish);
    Hide(go_result_win);
    Hide(go_result_lose);
  }
}

bool EventFloodCoopBattleResultDrop::OnEvent(PageEvent& ev) {
  if (!results_) return Page::OnEvent(ev);
  if (ev.name == "ToDetail") ev.Give(results_);
  if (ev.name == "ToReport") OpenReport(ev, results_);
  return Page::OnEvent(ev);
}

// One by one

engine::Task<> EventFloodCoopBattleResultDropDetail::OnInitialize(PageEvent& ev) {
  results_ = ev.Take<std::shared_ptr<CoopResults>>();
  if (results_) {
    using Row = EventFloodCoopBattleResultDropDetailListItem;
    // The row filler holds its own share of the results, so they live as long as the list may call
    // it.
    FillList<Row>(lst_Results, int(results_->games.size()), this,
                  [results = results_](Row& row, int index) { row.Show(*results, index); });
  }
  return {};
}

bool EventFloodCoopBattleResultDropDetail::OnEvent(PageEvent& ev) {
  if (results_ && ev.name == "ToReport") OpenReport(ev, results_);
  return Page::OnEvent(ev);
}

void EventFloodCoopBattleResultDropDetailListItem::Show(const CoopResults& results, int index) {
  const CoopResults::Game& game = results.games[size_t(index)];
  ShowRewardIcons(lst_rewards, CoopResults::RewardsOf(game));
  ShowResultOf(results, game, go_TextFinish, go_TextWin, go_TextLose);
  SetText(txt_GameNumber, Words("freequest_result", 2, index + 1));
  // OpenReport reads this id as the battle's place in games, so it counts from 0, while the number
  // shown above counts from 1.
  btn_Report->clickEventID = index;
}
