/*
 * Puts the cup's state on the screen and keeps the countdown going. ShowCup first works out
 * period_, isEndFinalBattle_ and lastPeriod_, then calls the setters, which choose texts and
 * pictures by them. After the last battle the class and the place go to a second set of widgets,
 * and the countdown stops. Until then UpdateScheduleInfo runs in each frame and moves period_ on
 * when it has run out.
 */
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "data/time/TimeSpanEx.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "pages/arena/LimitedPvpLook.h"
#include "pages/arena/LimitedPvpTop.h"
#include "pages/arena/LimitedPvpWinningPointGauge.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SideColor.h"
#include "ui/images/SplitAlphaImage.h"

void LimitedPvpTop::SetMainUIActive(bool isActive) {
  for (const auto& part : {go_EventBase, go_RankBase, go_TermBase, go_ClassBase, go_ButtonsBase}) Show(part, isActive);
}

void LimitedPvpTop::ShowCup() {
  using enum EventLimitedPvpScheduleType;
  const LimitedPvpManager& cup = LimitedPvp();
  const auto info = cup.eventLimitedPvpInfo;
  // Turning back here leaves the main parts hidden, as OnPretreat has set them.
  if (!event_ || !info) return;
  period_ = cup.GetNowScheduleInfo(event_->event_topid);
  // This call also fills lastPeriod_, which the lines about the result and the message below read,
  // so it has to come before them.
  isEndFinalBattle_ = cup.IsEndFinalBattle(info->battle_idx, info->day, lastPeriod_);
  SetMainUIActive(true);
  SetLogoImage();
  SetScheduleText();
  SetTermText();
  SetClassInfo();
  SetRankInfo();

  Show(go_PhaseUserInfo, !isEndFinalBattle_);
  Show(go_BottomBtn, !isEndFinalBattle_);
  Show(go_FinalRoundAfterBase, isEndFinalBattle_);
  Show(go_FinalRoundResultBase, lastPeriod_ == Result);
  // The result's panel needs only the period; its button also needs users to list.
  Show(go_FinalRoundResultButton, lastPeriod_ == Result && !info->users.empty());
  SetText(txt_FinalRoundAfterMessage, Words("limited_pvp_final_round_message", lastPeriod_ == Summary ? 1 : 2));
  if (!isEndFinalBattle_) UpdateScheduleInfo();
}

void LimitedPvpTop::SetLogoImage() {
  ShowPicture(img_EventLogo, LoadSupportUtility::GetEventTopBigBannerAssetPath(event_->home_iconid));
}

void LimitedPvpTop::SetScheduleText() {
  const auto schedule = QuestUtility::GetLimitedPvpSchedule(*event_).schedule;
  // A missing schedule and one that isn't open now get the same fixed text in place of the dates.
  const bool isOpen = schedule && ScheduleSimpleEx::Available(*schedule);
  SetText(txt_Day, isOpen ? ScheduleSimpleEx::GetTermString(*schedule, false) : Words("event_list_label", 3));
}

void LimitedPvpTop::SetTermText() {
  using enum EventLimitedPvpScheduleType;
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  if (!info) return;
  // Matching and Summary have no round being fought, so they get a fixed text. With no period at
  // all the round's own text is used.
  const bool isPreparing = period_ && (period_->sched_type == Matching || period_->sched_type == Summary);
  SetText(txt_Phase, LimitedPvpLook::PhaseText(info->battle_idx));
  SetText(txt_Round,
          isPreparing ? Words("limited_pvp_round", 3) : LimitedPvpLook::RoundText(info->battle_idx, info->day));
}

void LimitedPvpTop::SetClassInfo() {
  const LimitedPvpManager& cup = LimitedPvp();
  // Read without a test, so call this only where the info is known to be there, as ShowCup does.
  const proto::EventLimitedPvpInfo& info = *cup.eventLimitedPvpInfo;
  const EventLimitedPvpRank rank = info.battle_idx_rank;
  const bool isFinalPhase = cup.IsFinalPhase(info.battle_idx);
  Show(go_ClassBottom, !isFinalPhase);
  Show(go_ClassDeco, isFinalPhase);
  // The widgets further down belong to the running cup and are hidden by now, so they aren't
  // filled.
  if (isEndFinalBattle_) {
    LimitedPvpLook::ShowEmblem(img_LastClass, rank);
    return LimitedPvpLook::TintClass(img_LastClassBackgroundColor, rank);
  }
  LimitedPvpLook::ShowEmblem(img_Class, rank);
  LimitedPvpLook::TintBoard(img_BackBase, cmp_BackBase, rank);
  SetNumber(txt_ClassPoint, info.win_point);
  cmp_LimitedPvpWinningPointGauge->Setup(rank, info.win_point, info.rankups);

  // Both must hold: an earlier round of the final phase still shows the way on, and so does the
  // last round of an earlier phase.
  const bool isLastRound = isFinalPhase && cup.IsFinalRound(info.day);
  Show(go_NextClassBase, !isLastRound);
  Show(txt_NextClass, !isLastRound);
  // With 300 points needed and 220 won the text says 80. With 320 won the difference is -20, and a
  // dash stands for whatever is below 1.
  const int32_t needed = info.rankup_win_point - info.win_point;
  const std::string none = "-";
  // Both ends are left out: without a class there is no estimate to name, and above S there is no
  // class.
  const bool hasNext = rank > EventLimitedPvpRank::None && rank < EventLimitedPvpRank::S;
  SetText(txt_NextClass, hasNext ? LimitedPvpLook::RankName(info.estimate_rank) : none);
  SetText(txt_NextClassPoint, Words("limited_pvp_top_class_point", 1, needed < 1 ? none : std::to_string(needed)));
  SetText(txt_NextClassLabel, Words("limited_pvp_phase_label", 1, LimitedPvpLook::PhaseText(info.battle_idx + 1)));
}

void LimitedPvpTop::SetRankInfo() {
  const std::string score = LimitedPvpLook::ScoreText(LimitedPvp().eventLimitedPvpInfo->day_total_score);
  // The same score and place go to one of two sets of widgets. UpdateDisplay calls this alone
  // after a battle, so it must not depend on the other setters.
  LimitedPvpLook::ShowPlace(isEndFinalBattle_ ? img_LastRank : img_Rank, rankSprite, OwnPlace());
  SetText(isEndFinalBattle_ ? txt_LastRankPoint : txt_RankPoint, score);
  Show(go_RankDetail, period_ && period_->sched_type == EventLimitedPvpScheduleType::Battle);
}

// In every frame: the button of the period that runs now counts it down, the other one is shut.
void LimitedPvpTop::UpdateScheduleInfo() {
  using enum EventLimitedPvpScheduleType;
  // When the period has run out the next one is fetched and the round's text follows it, since
  // that text depends on the period's type.
  if (period_ && !ScheduleSimpleEx::Available(period_->start_time, period_->end_time)) {
    period_ = LimitedPvp().GetNowScheduleInfo(event_->event_topid);
    SetTermText();
  }
  const bool isDefence = period_ && (period_->sched_type == Matching || period_->sched_type == Summary);
  for (size_t i = 0; i < phaseButtons.size(); i++) {
    const PhaseButton& button = phaseButtons[i];
    // Button 0 is for battles and button 1 for the defence. In Matching isDefence is true, so i =
    // 0 gives false and i = 1 gives true; in Battle it is the other way round. With no period
    // neither is on.
    const bool isNow = period_ && (i == 1) == isDefence;
    // The defence button also stays shut while is_edit_deck is empty, though its timer goes on.
    Show(button.go_Disable, !isNow || (isDefence && period_->is_edit_deck.empty()));
    Show(button.go_Timer, isNow);
    engine::TimeSpan left;
    // If no time can be told, the label keeps its last text.
    if (isNow && SvTime::RemainReal(period_->end_time, left)) {
      SetText(button.txt_TimeLabel, TimeSpanEx::GetLimitTermString(left));
    }
  }
}
