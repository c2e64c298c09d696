/*
 * Fills the two result pages for co-op battles. Each takes the shared results from the event that
 * opens it, keeps them, and gives them to the events that lead on to the breakdown or the report,
 * so that the next page can take them in turn. Without results nothing is filled in.
 */
#include "pages/quests/QuestMultiResults.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(QuestMultiResultRewards, go_result_win, go_result_lose, go_result_finish, go_MultiResult, txt_win_num,
                 txt_lose_num, btn_report, btn_breakdown, lst_ItemList, go_ItemEmpty, txt_message)
COMPONENT_FIELDS(QuestMultiResultBreakdownItem, txt_GameNumber, go_TextWin, go_TextLose, btn_Report, lst_rewards)
COMPONENT_FIELDS(QuestMultiResultBreakdown, lst_Results)

// Together

engine::Task<> QuestMultiResultRewards::OnInitialize(PageEvent& ev) {
  results_ = ev.Take<std::shared_ptr<CoopResults>>();
  if (!results_) co_return;
  const auto& games = results_->games;
  const auto wins = std::ranges::count(games, GameResult::Win, &CoopResults::Game::result);
  // Exactly one battle shows its own win or loss and the report button. Any other number, 0
  // included, shows the finish sign, the totals and the breakdown button.
  const bool isSingle = games.size() == 1;
  Show(go_result_finish, !isSingle);
  Show(go_MultiResult, !isSingle);
  Show(go_result_win, isSingle && wins > 0);
  Show(go_result_lose, isSingle && wins == 0);
  SetNumber(txt_win_num, wins);
  // Whatever isn't a win counts as lost: 5 games with 3 wins give 2.
  SetNumber(txt_lose_num, int64_t(games.size()) - wins);
  Show(btn_report, isSingle);
  Show(btn_breakdown, !isSingle);

  const CoopResults::Rewards rewards = results_->GetTotalRewards();
  Show(go_ItemEmpty, rewards.empty());
  Show(txt_message, !rewards.empty());
  const std::string_view group = "freequest_result_msg";
  SetText(txt_message, Words(group, 1) + (results_->isPresentBox ? Words(group, 2) : "") +
                           (results_->isRuneConverted ? Words(group, 3) : ""));
  QuestDropListItem::Fill(lst_ItemList, {rewards.begin(), rewards.end()});
  // Set from the ninth reward on; 8 leave it off.
  lst_ItemList->vertical = rewards.size() > 8;
}

bool QuestMultiResultRewards::OnEvent(PageEvent& ev) {
  if (ev.name == "ToBreakdown" || ev.name == "ToReport") ev.Give(results_);
  return Page::OnEvent(ev);
}

// Battle by battle

void QuestMultiResultBreakdownItem::Show(const CoopResults::Game& game, int place) {
  // The member Show hides the free function of that name, so the calls below need the leading
  // colons.
  const bool isWon = game.result == GameResult::Win;
  ::Show(go_TextWin, isWon);
  ::Show(go_TextLose, !isWon);
  SetText(txt_GameNumber, Words("freequest_result", 2, place + 1));
  // The event id is the index in games, from 0, while the text counts from 1: the first battle has
  // id 0 and reads as 1.
  btn_Report->clickEventID = place;
  ShowRewardIcons(lst_rewards, CoopResults::RewardsOf(game));
}

engine::Task<> QuestMultiResultBreakdown::OnInitialize(PageEvent& ev) {
  results_ = ev.Take<std::shared_ptr<CoopResults>>();
  if (!results_) return {};
  // Rows read results_ when they are set up, so it has to stay in place as long as the list asks
  // for rows.
  FillList<QuestMultiResultBreakdownItem>(
      lst_Results, int(results_->games.size()), this,
      [this](QuestMultiResultBreakdownItem& row, int index) { row.Show(results_->games[size_t(index)], index); });
  return {};
}

bool QuestMultiResultBreakdown::OnEvent(PageEvent& ev) {
  if (ev.name == "ToReport") ev.Give(results_);
  return Page::OnEvent(ev);
}
