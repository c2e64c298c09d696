#pragma once

#include <cstdint>
#include <vector>

#include "records/data/EventTops.h"
#include "ui/navigation/Page.h"

// A period of the cup: when decks are made, battles fought, points counted, results told. Each kind looks its own way.
class LimitedPvpScheduleListItem : public engine::Component {
 public:
  using Period = cache::EventLimitedPvpTypeScheduleInfoCache;

  struct DisplayInfo {
    engine::Ref<engine::SceneObject> go_Root;
    engine::Ref<engine::Text> txt_Title;
    engine::Ref<engine::Text> txt_Schedule;

    DESCRIBED_IN_SOURCE(DisplayInfo)
  };

  engine::Ref<engine::SceneObject> go_Select; // while it runs
  DisplayInfo cmp_Diffence, cmp_Offense, cmp_FinalSummary, cmp_Result;

  void Setup(const Period& period, bool isFinalPhase);

  COMPONENT_CLASS(LimitedPvpScheduleListItem, Component)
};

// The timetable of the cup, a tab for each phase.
class LimitedPvpScheduleDialog : public Page {
 public:
  std::vector<engine::Ref<engine::SceneObject>> go_ScheduleFrames; // each around some rows
  int32_t scheduleFrameRoundCount = 2;
  std::vector<engine::Ref<LimitedPvpScheduleListItem>> cmp_Schedules;
  engine::Ref<SwitcherGroup> swt_Tab;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpScheduleDialog, Page)

 private:
  using Periods = std::vector<LimitedPvpScheduleListItem::Period>;

  void UpdateDisplay();

  std::vector<Periods> phases_;
};
