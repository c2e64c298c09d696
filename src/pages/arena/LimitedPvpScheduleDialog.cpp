/*
 * Shows the cup's timetable, one phase at a time. `OnPretreat` copies the periods worth telling
 * into `phases_` and opens the tab of the running phase; `UpdateDisplay` lays the active tab over
 * the prepared rows and frames. The switcher itself holds the current tab, so it must be set
 * before each `UpdateDisplay`.
 */
#include "pages/arena/LimitedPvpScheduleDialog.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "ui/Widgets.h"
#include "ui/widgets/SwitcherGroup.h"

DESCRIPTION_OF(LimitedPvpScheduleListItem::DisplayInfo, go_Root, txt_Title, txt_Schedule)
COMPONENT_FIELDS(LimitedPvpScheduleListItem, go_Select, cmp_Diffence, cmp_Offense, cmp_FinalSummary, cmp_Result)
COMPONENT_FIELDS(LimitedPvpScheduleDialog, go_ScheduleFrames, scheduleFrameRoundCount, cmp_Schedules, swt_Tab)

namespace {

constexpr const char* scheduleTexts = "limited_pvp_schedule_list_item";

bool IsNow(const LimitedPvpManager::Period& period) {
  return ScheduleSimpleEx::Available(period.start_time, period.end_time);
}

// While opponents are sought, only if decks can be changed meanwhile.
bool IsTold(const LimitedPvpManager::Period& period) {
  using enum EventLimitedPvpScheduleType;
  // Only the first entry counts, and an empty list means no.
  const bool canEditDeck = !period.is_edit_deck.empty() && period.is_edit_deck[0] != 0;
  return canEditDeck || period.sched_type == Battle || period.sched_type == Summary || period.sched_type == Result;
}

} // namespace

engine::Task<> LimitedPvpScheduleDialog::OnPretreat(PageEvent&) {
  const auto schedules = LimitedPvpManager::GetSchedules(LimitedPvp().selectEventTopid);
  for (const auto& phase : schedules ? *schedules : LimitedPvpManager::Phases()) {
    // A phase gets its entry even if none of its periods is told, because the index in `phases_`
    // has to match the tab.
    Periods& periods = phases_.emplace_back();
    std::ranges::copy_if(phase.type_schedules, std::back_inserter(periods), IsTold);
  }
  const auto runs = [](const Periods& phase) { return std::ranges::any_of(phase, IsNow); };
  const auto now = std::ranges::find_if(phases_, runs);
  // When no phase is running, the switcher keeps the tab it has.
  if (now != phases_.end()) swt_Tab->SetActiveSwitcherIndex(int(now - phases_.begin()));
  UpdateDisplay();
  return {};
}

bool LimitedPvpScheduleDialog::OnEvent(PageEvent& ev) {
  if (ev.name == "Tab") {
    swt_Tab->SetActiveSwitcherIndex(ev.id);
    UpdateDisplay();
  }
  return Page::OnEvent(ev);
}

void LimitedPvpScheduleDialog::UpdateDisplay() {
  const auto tab = size_t(swt_Tab->activeSwitcherIndex());
  // A tab out of range, a negative one included, gives no periods and so hides all rows and
  // frames.
  const Periods periods = tab < phases_.size() ? phases_[tab] : Periods();
  // Tabs count from 0 and phases from 1: tab 2 asks about phase 3.
  const bool isFinalPhase = LimitedPvp().IsFinalPhase(int32_t(tab) + 1);
  for (size_t i = 0; i < cmp_Schedules.size(); i++) {
    Show(cmp_Schedules[i], i < periods.size());
    if (cmp_Schedules[i] && i < periods.size()) cmp_Schedules[i]->Setup(periods[i], isFinalPhase);
  }
  for (size_t i = 0; i < go_ScheduleFrames.size(); i++) {
    // A frame shows once at least one row falls into it. With 2 rows a frame and 3 periods, frames
    // 0 (3 > 0) and 1 (3 > 2) show, while frame 2 (3 > 4) doesn't.
    Show(go_ScheduleFrames[i], periods.size() > i * size_t(scheduleFrameRoundCount));
  }
}

void LimitedPvpScheduleListItem::Setup(const Period& period, bool isFinalPhase) {
  using enum EventLimitedPvpScheduleType;
  Show(go_Select, IsNow(period));
  // Without a type only the running mark is updated; roots and texts stay as they were.
  if (period.sched_type == None) return;
  // The fallback look, which also serves a `Summary` outside the final phase.
  const DisplayInfo* shown = &cmp_Diffence;
  std::string title = Words(scheduleTexts, 1);
  if (period.sched_type == Battle) {
    shown = &cmp_Offense;
    title = isFinalPhase ? Words(scheduleTexts, 4) : Words(scheduleTexts, 5, period.day);
  } else if (period.sched_type == Result) {
    shown = &cmp_Result;
    title = Words(scheduleTexts, 7);
  } else if (period.sched_type == Summary && isFinalPhase) {
    shown = &cmp_FinalSummary;
    title = Words(scheduleTexts, 6);
  }
  // Rows are used again for other tabs, so the three other roots must be hidden along with showing
  // the right one.
  for (const DisplayInfo* kind : {&cmp_Diffence, &cmp_Offense, &cmp_FinalSummary, &cmp_Result}) {
    Show(kind->go_Root, kind == shown);
  }
  SetText(shown->txt_Title, title);
  const cache::ScheduleSimple schedule{.start_time = period.start_time, .end_time = period.end_time};
  SetText(shown->txt_Schedule, ScheduleSimpleEx::ToString(schedule, Words(scheduleTexts, 2), Words(scheduleTexts, 3)));
}
