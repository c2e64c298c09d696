/*
 * Plays the cup's turning points as a queue of steps, each a tween on one of the base objects.
 * OnInitialize fills the panels and queues the steps from the manager's current cup info and, for
 * results, from the round before. OnPageStart then runs them in order, with a film before or after
 * where one is due, and posts "[BACK]" at the end. The step in progress and OnEvent share
 * isTapped_, which is how a touch cuts a step short.
 */
#include "pages/arena/LimitedPvpDirectionTop.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/home/UserManager.h"
#include "pages/arena/LimitedPvpDirectionPanels.h"
#include "pages/arena/LimitedPvpDirectionWinningPoints.h"
#include "pages/arena/LimitedPvpMovie.h"
#include "records/data/PvpAndRaids.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/navigation/PagesBelow.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/TweenGroup.h"

DESCRIPTION_OF(LimitedPvpDirectionTop::PlayTweenAnimElement, tweenName, waitTime, stopTweenGroups)
COMPONENT_FIELDS(LimitedPvpDirectionTop, baseObjs, cmp_PhaseStart, cmp_RoundReady, cmp_RoundPlayerInfo, cmp_RoundStart,
                 cmp_RoundFinish, finalRoundResultDeckMember, cmp_LimitedPvpDirectionRanking,
                 cmp_LimitedPvpDirectionFinalRanking, txt_topUserName, cmp_WinningPoints, playStartPhaseTween,
                 updateRankTweenIndex, playStartRoundTween, playRoundResultTween, focusTweenIndex,
                 winningPointTweenIndex, playStartFinalPhaseTween, finalUpdateRankTweenIndex, playFinalRoundResultTween,
                 finalReloadUserInfoTweenIndex, finalFocusTweenIndex, img_Movie, firstMovieName, movieName)

// What there is to show

engine::Task<> LimitedPvpDirectionTop::OnInitialize(PageEvent& ev) {
  // Each step shows its own base later, so until then none may be seen, not even behind the first
  // film.
  for (const auto& base : baseObjs) Hide(base);
  const LimitedPvpDirection with = ev.Take<LimitedPvpDirection>();
  isFirstVisit_ = with.isFirstVisit;
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  const auto result = LimitedPvp().beforeResult();
  const bool isStart = with.type == ResultType::FirstStart || with.type == ResultType::FirstAndFinalStart;
  if (info) SetupRound(*info);
  if (info && isStart) AddStarts(*info, with.type == ResultType::FirstAndFinalStart);
  // A result needs both the cup info and the round before. If either is missing no step is queued,
  // and the page goes back by itself.
  if (info && !isStart && result) SetupPhaseResult(*info, *result, with.type);
  return {};
}

// These panels show the current round. They are filled for results too, as the start of the next
// round may follow there.
void LimitedPvpDirectionTop::SetupRound(const Info& info) {
  cmp_PhaseStart->Setup(info.battle_idx, info.day);
  cmp_RoundReady->Setup(info.battle_idx, info.day);
  cmp_RoundStart->Setup(info.battle_idx, info.day);
  cmp_RoundPlayerInfo->SetupInfo(info.battle_idx_rank, info.battle_idx, info.day);
  cmp_RoundPlayerInfo->SetupUsers(info.users);
}

// A phase begins with its first round, the final one whenever the player comes to it.
void LimitedPvpDirectionTop::AddStarts(const Info& info, bool isFinalPhase) {
  // The name of this tween depends on the class, so it can't stand in the rows and replaces the
  // name of one of them.
  const std::string openRank = Words("limited_pvp_direction_rank_open", 1, engine::EnumName(info.battle_idx_rank));
  if (isFinalPhase) {
    AddSteps(playStartFinalPhaseTween, BaseObjType::PhaseStart, finalUpdateRankTweenIndex, openRank);
  } else if (info.day <= 1) {
    // From day 2 on the phase is already running, and just the steps of the round are queued.
    AddSteps(playStartPhaseTween, BaseObjType::PhaseStart, updateRankTweenIndex, openRank);
  }
  AddSteps(playStartRoundTween, BaseObjType::RoundStart);
  // Set nowhere else here, so a result without a start after it ends without the film.
  isPlayMovie_ = true;
}

void LimitedPvpDirectionTop::SetupPhaseResult(const Info& info, const Result& result, ResultType type) {
  // Without an earlier round this is an empty record: the ranking has no users, and no start is
  // queued below.
  const Before before = result.before.empty() ? Before() : result.before[0];
  // The boards tell of the round that is over, so they take its rank, phase and day from result
  // and not from info.
  for (const auto& board : {cmp_LimitedPvpDirectionRanking, cmp_LimitedPvpDirectionFinalRanking})
    board->SetupInfo(result.rank, result.battle_idx, result.day);
  cmp_RoundFinish->Setup(result.battle_idx, result.day);
  const int32_t ownRow = ShowRanking(before);
  ShowGain(info, result, before);

  if (type == ResultType::FinalResult) {
    AddSteps(playFinalRoundResultTween, BaseObjType::RoundResult, finalFocusTweenIndex,
             Words("limited_pvp_direction_last_ranking", 1, ownRow));
    // Marks the one step at which DoStep fills the final board anew. An index that fits no step
    // marks none. The return keeps any start from following the final result.
    for (size_t i = 0; i < steps_.size(); i++) steps_[i].marksPlayer = int32_t(i) == finalReloadUserInfoTweenIndex;
    return;
  }
  AddSteps(playRoundResultTween, BaseObjType::RoundResult, focusTweenIndex,
           Words("limited_pvp_direction_ranking", 1, ownRow));
  // The index counts the rows of playRoundResultTween and fits steps_ because these are the first
  // steps queued, so this must stay ahead of AddStarts. A negative index becomes a huge one and
  // fails the bounds check.
  const auto gauge = size_t(winningPointTweenIndex);
  if (gauge < steps_.size() && winningPointTweenIndex != focusTweenIndex) steps_[gauge].hasGauge = true;
  EventLimitedPvpScheduleType period{};
  const bool isCupOver = LimitedPvp().IsEndFinalBattle(info.battle_idx, info.day, period);
  // A new round is announced just to those who have a ranking from the last one, and not once the
  // cup is over. The value of period isn't used afterwards.
  if (!before.ranking.empty() && !isCupOver) AddStarts(info, type == ResultType::FinalStart);
}

// Answers the player's row, from 1 on; 0 for who isn't in it.
int32_t LimitedPvpDirectionTop::ShowRanking(const Before& before) {
  cmp_LimitedPvpDirectionRanking->SetupUsers(before.ranking, false);
  // Here the player's row looks like the others at first; the marked step sets the users again
  // with false.
  cmp_LimitedPvpDirectionFinalRanking->SetupUsers(before.ranking, true);
  int32_t ownRow = 0;
  for (size_t i = 0; i < before.ranking.size(); i++) {
    const auto& user = before.ranking[i];
    // If several users share rank 1, the last of them gives the name.
    if (user.rank_number == 1) SetWritten(txt_topUserName, user.user.name);
    // Counts rows, not ranks: the player at index 2 gives 3. The match is by invite id against
    // playerID, unlike the group panel, which compares userid with userID.
    if (user.user.user_inviteid == UserManager::instance()->playerID()) ownRow = int32_t(i) + 1;
  }
  for (size_t i = 0; i < finalRoundResultDeckMember.size(); i++) {
    const bool isThere = i < before.toprank_card_info.size();
    Show(finalRoundResultDeckMember[i], isThere);
    // Each panel holds one card, so the index within it is 0.
    if (isThere) finalRoundResultDeckMember[i]->Setup(0, before.toprank_card_info[i]);
  }
  return ownRow;
}

// Sets the values before the round against those of now. The phase counts as changed when the
// current one differs from that of the result, and the points of the class are the current ones.
void LimitedPvpDirectionTop::ShowGain(const Info& info, const Result& result, const Before& before) {
  cmp_WinningPoints->Setup({.beforeRank = before.estimate_rank,
                            .nowRank = info.estimate_rank,
                            .beforePoint = before.win_point,
                            .point = result.day_win_point,
                            .phase = info.battle_idx,
                            .nowClassPoint = info.win_point,
                            .nextClassPoint = info.rankup_win_point,
                            .isChangePhase = info.battle_idx != result.battle_idx},
                           info.rankups);
}

// Queues a copy of each row, so giving one a new name leaves the configured row as it is. A
// namedRow that fits no row renames nothing.
void LimitedPvpDirectionTop::AddSteps(const Rows& rows, BaseObjType base, int32_t namedRow, const std::string& name) {
  for (size_t i = 0; i < rows.size(); i++) {
    Step& step = steps_.emplace_back(Step{.row = rows[i], .base = base});
    if (int32_t(i) == namedRow) step.row.tweenName = name;
  }
}

// Names in the order of play, with the replaced ones already in place.
std::vector<std::string> LimitedPvpDirectionTop::Steps() const {
  std::vector<std::string> names;
  for (const Step& step : steps_) names.push_back(step.row.tweenName);
  return names;
}

// The show

void LimitedPvpDirectionTop::OnPageStart() {
  pagesBelow_ = HidePagesBelow(*this); // showing this page has shown them, too
  StartTask(DoPlay());
}

engine::Task<> LimitedPvpDirectionTop::DoPlay() {
  if (isFirstVisit_) co_await LimitedPvpMovie::Play(img_Movie, firstMovieName);
  // One step at a time: the next begins when the last has run out or was tapped away.
  for (const Step& step : steps_) co_await DoStep(step);
  for (const auto& base : baseObjs) Hide(base); // nothing of it is seen behind the film
  if (isPlayMovie_) co_await LimitedPvpMovie::Play(img_Movie, movieName);
  PostEvent("[BACK]");
}

// A touch ends it at once; a motion that isn't there waits for one.
engine::Task<> LimitedPvpDirectionTop::DoStep(Step step) {
  isTapped_ = false;
  // The enum counts from 1 and the list from 0. A base of 0 would wrap to a huge index, which
  // hides all bases and finds no motion.
  const size_t base = size_t(step.base) - 1;
  for (size_t i = 0; i < baseObjs.size(); i++) Show(baseObjs[i], i == base);
  const auto result = step.marksPlayer ? LimitedPvp().beforeResult() : nullptr;
  if (result && !result->before.empty()) {
    cmp_LimitedPvpDirectionFinalRanking->SetupUsers(result->before[0].ranking, false);
  }
  const engine::Ref<TweenGroup> motion =
      base < baseObjs.size() ? TweenGroup::Find(baseObjs[base].Get(), step.row.tweenName) : nullptr;
  if (motion) motion->PlayTweens();
  co_await engine::Until([this, motion] { return isTapped_ || (motion && !motion->isPlaying()); });

  engine::TaskHandle gauge;
  if (step.hasGauge && !isTapped_) gauge = StartTask(cmp_WinningPoints->Play());
  // Without a gauge there is nothing running and this wait is over at once. After a tap the gauge
  // may still be counting, hence the Stop.
  co_await engine::Until([this, gauge] { return isTapped_ || !gauge.IsRunning(); });
  gauge.Stop();

  // The time counts from here, after motion and gauge: a waitTime of 2 adds 2 to the game time of
  // this moment, however long they took.
  const double end = engine::Clock::Current().GameTime() + step.row.waitTime;
  co_await engine::Until([this, end] { return isTapped_ || engine::Clock::Current().GameTime() >= end; });
  if (!isTapped_) co_return;
  // Reached after a tap alone. The motion and the groups named in the row are brought to their
  // end, so nothing of this step plays on into the next.
  if (motion) motion->FinishImmediate(false);
  for (const auto& group : step.row.stopTweenGroups) {
    if (group) group->FinishImmediate(false);
  }
}

bool LimitedPvpDirectionTop::OnEvent(PageEvent& ev) {
  // A tap is used up here and never reaches PageBase; all other events go there.
  if (ev.name != "TapNext") return PageBase::OnEvent(ev);
  isTapped_ = true; // each step and film begins without one
  return true;
}
