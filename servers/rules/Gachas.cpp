/*
 * Shows the gachas as one player finds them and keeps what the player has done with each: steps,
 * daily stocks, medals and trades. The gachas are read from the content at each call and moved to
 * their present turn, while the progress lives in turn.player->gachas and is reached through
 * ProgressOf. That call brings it up to date first, starting a new turn or day when needed, so
 * reading the list directly can show old figures. Medals of a turn that is over pass through
 * EndMedals into a present of coins and a notice, which waits until TakeMedalResets hands it out.
 */
#include "Gachas.h"

#include <algorithm>

#include "records/methods/Gacha.h"
#include "servers/rules/Days.h"
#include "servers/rules/Draws.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

std::vector<proto::GachaInfo> AllGachas(const SocialTurn& turn) {
  auto gachas = turn.common.content.Read<proto::GetGachaListReceiveData>("gachas").gacha_list;
  for (proto::GachaInfo& gacha : gachas) MoveToThisTurn(turn, gacha, "Gacha", gacha.gacha_base.gachaid);
  return gachas;
}

void EndMedals(SocialTurn& turn, GachaProgress& progress) {
  // The medals are set to zero before anything is sent, so a second call finds none and can't pay
  // for them twice.
  const int32_t medals = std::exchange(progress.medals, 0);
  progress.trades.clear();
  if (medals == 0) return;
  constexpr int32_t coins = 100; // for each
  // 7 medals become 700 coins.
  const cache::RewardSimple reward{RewardType::Money, 0, medals * coins};
  SendPresent(turn, reward, PresentBoxReason::GachaBonus);
  // SendPresent has just added its present at the end of the list, so this has to follow it
  // directly. The text written here replaces the general one for the reason.
  std::string& comment = turn.player->presents.back().comment;
  const auto gachas = AllGachas(turn);
  const auto gacha =
      std::ranges::find(gachas, progress.gachaid, [](const auto& one) { return one.gacha_base.gachaid; });
  if (gacha == gachas.end() || gacha->point_info.empty()) { // home would have no name and no pictures to show
    comment = "終わったガチャのメダルが、コインになりました。";
    return;
  }
  comment = "「" + gacha->gacha_base.name + "」のメダルが、コインになりました。";
  proto::GachaPointResetInfo& told = turn.player->medal_resets.emplace_back();
  told.gacha_name = gacha->gacha_base.name;
  told.point_iconid = gacha->gacha_base.point_iconid;
  told.reward = {.type = reward.type, .num = reward.num};
  told.past_point = medals;
  told.ratio = coins;
  // The gacha's own picture comes first, then those of the others that share its medals; it is
  // left out of the loop so that it doesn't appear twice.
  told.share_title_imageids = {gacha->gacha_base.title_imageid};
  for (const proto::GachaPointShareInfo& share : gacha->point_info[0].share_infos) {
    if (share.gachaid != progress.gachaid) told.share_title_imageids.push_back(share.title_imageid);
  }
}

void ShowProgress(SocialTurn& turn, proto::GachaInfo& gacha) {
  // A copy, because ProgressOf may add an entry to the list for another gacha, and that can move
  // the entries to which a reference would point.
  const GachaProgress progress = ProgressOf(turn, gacha.gacha_base.gachaid);
  if (!gacha.step_play_info_lists.empty()) {
    const auto& steps = gacha.step_play_info_lists[0].play_infos;
    // Only the player's next step is shown, and after the last one it begins again. With 3 steps,
    // step 5 has index 4 % 3 = 1, the second.
    gacha.play_infos = {steps.at(size_t(progress.step - 1) % steps.size())};
  }
  for (size_t i = 0; i < gacha.play_infos.size(); i++) {
    proto::GachaPlayInfo& play = gacha.play_infos[i];
    if (play.set_stock_max == 0) continue;
    // Today's draws are kept by the place of the play in the list. The list may be shorter than
    // the plays, and what is missing counts as none.
    play.set_stock_remain = play.set_stock_max - (i < progress.today.size() ? progress.today[i] : 0);
    const int64_t next = StartOfDay(turn, progress.day + 1), end = gacha.schedule.end_time;
    // A stock that would refill only after the gacha has ended gets no reset time. An end of 0
    // means that it doesn't end.
    if (end == 0 || next < end) play.next_reset_time = int32_t(next);
  }
  if (!gacha.box_info.empty()) {
    const GachaBox box = BoxOf(turn, gacha.gacha_base.gachaid, progress.from_box);
    gacha.box_info = {{box.canBeFilled, box.left}};
  }
  for (proto::GachaPointInfo& points : gacha.point_info) {
    points.point = progress.medals;
    for (proto::GachaPointTradeLineupOneInfo& ware : points.lineups) {
      // Each purchase is one entry in trades, so the same ware bought twice is counted twice.
      ware.remain_num = ware.buy_count_max - int32_t(std::ranges::count(progress.trades, ware.lineupid));
    }
  }
}

// The odds of one play, as groups of draws that share the same odds. Without cards there is one
// group from the box; fewer than 10 draws are one ordinary group. From 10 on, the last draw has
// odds of its own: a play of 10 becomes 9 ordinary ones and 1 with the promise.
proto::GachaDetailPlayStepInfo StepOdds(SocialTurn& turn, const proto::GachaInfo& gacha,
                                        const proto::GachaPlayInfo& play) {
  const int32_t id = gacha.gacha_base.gachaid;
  proto::GachaDetailPlayStepInfo step{.step = play.step_now, .is_pay = play.is_pay, .play_lots = {}};
  if (!HasCards(turn, id)) {
    step.play_lots = {{DrawOfThings(turn, id, ProgressOf(turn, id).from_box).odds, play.lot_num}};
  } else if (play.lot_num < drawsWithPromise) {
    step.play_lots = {{DrawOfCards(turn, id, play.step_now, false).odds, play.lot_num}};
  } else {
    step.play_lots = {{DrawOfCards(turn, id, play.step_now, false).odds, play.lot_num - 1},
                      {DrawOfCards(turn, id, play.step_now, true).odds, 1}};
  }
  return step;
}

} // namespace

std::vector<proto::GachaDetailPlayInfo> OddsOf(SocialTurn& turn, const proto::GachaInfo& gacha) {
  std::vector<proto::GachaDetailPlayInfo> plays;
  if (gacha.step_play_info_lists.empty()) {
    for (const proto::GachaPlayInfo& play : gacha.play_infos) plays.push_back({{StepOdds(turn, gacha, play)}});
    return plays;
  }
  // The steps of one gacha make up a single play, whereas without steps each play stands alone
  // with one step. All steps are listed here, not just the player's next one.
  proto::GachaDetailPlayInfo& steps = plays.emplace_back();
  for (const proto::GachaPlayInfo& step : gacha.step_play_info_lists[0].play_infos) {
    steps.play_steps.push_back(StepOdds(turn, gacha, step));
  }
  return plays;
}

// Finds the player's entry or makes one, and then settles a change of turn and of day, in this
// order. The reference points into a vector, so it holds only until a call for a gacha without an
// entry adds one.
GachaProgress& ProgressOf(SocialTurn& turn, int32_t gachaid) {
  std::vector<GachaProgress>& all = turn.player->gachas;
  const int32_t today = GameDay(turn, turn.Now());
  const int32_t first = FirstDayOfTurn(turn, "Gacha", gachaid, today);
  auto progress = std::ranges::find(all, gachaid, &GachaProgress::gachaid);
  if (progress == all.end()) {
    progress = all.insert(all.end(), {.gachaid = gachaid, .first_day = first, .day = today});
  }
  if (progress->first_day != first) {
    // Medals have to be turned into coins before the entry is overwritten, or they would be lost.
    EndMedals(turn, *progress);
    // The steps that were paid for lead on, and a box stays as it is.
    *progress = {
        .gachaid = gachaid, .first_day = first, .day = today, .step = progress->step, .from_box = progress->from_box};
  }
  // Draws from the stock count for one day only; the first call on another day clears them.
  if (std::exchange(progress->day, today) != today) progress->today.clear();
  return *progress;
}

std::vector<proto::GachaInfo> RunningGachas(SocialTurn& turn) {
  std::vector<proto::GachaInfo> gachas = AllGachas(turn);
  // Those that don't run are dropped before ShowProgress, which would otherwise make an entry in
  // the player's progress for each of them.
  std::erase_if(gachas, [&turn](const auto& gacha) { return !IsRunning(turn, gacha.schedule); });
  for (proto::GachaInfo& gacha : gachas) ShowProgress(turn, gacha);
  return gachas;
}

std::optional<proto::GachaInfo> FindRunningGacha(SocialTurn& turn, int32_t gachaid) {
  for (proto::GachaInfo& gacha : RunningGachas(turn)) {
    if (gacha.gacha_base.gachaid == gachaid) return std::move(gacha);
  }
  return std::nullopt;
}

bool HasNewGacha(const SocialTurn& turn) {
  return std::ranges::any_of(AllGachas(turn), [&turn](const proto::GachaInfo& gacha) {
    // A gacha that began 30 hours ago is still new, one that began 50 hours ago isn't.
    return IsRunning(turn, gacha.schedule) && turn.Now() < gacha.schedule.start_time + 2 * day;
  });
}

// Looks at schedules alone and leaves the player's progress untouched, so it can be asked while
// the list of progress is being walked.
bool IsGachaRunning(const SocialTurn& turn, int32_t gachaid) {
  return std::ranges::any_of(AllGachas(turn), [&](const proto::GachaInfo& gacha) {
    return gacha.gacha_base.gachaid == gachaid && IsRunning(turn, gacha.schedule);
  });
}

int32_t PoolOf(const proto::GachaInfo& gacha) {
  return gacha.gacha_base.point_gachaid > 0 ? gacha.gacha_base.point_gachaid : gacha.gacha_base.gachaid;
}

std::vector<proto::GachaPointResetInfo> TakeMedalResets(SocialTurn& turn) {
  for (GachaProgress& progress : turn.player->gachas) {
    // The entry exists already, so this adds none and the loop over the same list stays valid.
    ProgressOf(turn, progress.gachaid); // settles a former turn
    if (progress.medals > 0 && !IsGachaRunning(turn, progress.gachaid)) EndMedals(turn, progress);
  }
  // The list is emptied as it is handed over, so each notice is told once.
  return std::exchange(turn.player->medal_resets, {});
}

} // namespace servers
