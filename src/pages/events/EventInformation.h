#pragma once

#include <memory>
#include <vector>

#include "game/events/EventInformationSchedule.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/WayOn.h"

// Announces a running event at home: what it is, how far it is, and the way there. Home opens it with the number of the
// event's top.
class EventInformation : public Page {
 public:
  struct EventFloodCoop {
    std::vector<engine::Ref<engine::SceneObject>> go_OpenSeasons; // the first season comes first
    engine::Ref<engine::SceneObject> go_LastDay, go_ScheduleRoot;
    engine::Ref<engine::Text> txt_ScheduleLabel, txt_Schedule, txt_SeasonScheduleLabel, txt_SeasonSchedule;

    void Clear() const;

    DESCRIBED_IN_SOURCE(EventFloodCoop)
  };
  struct LimitedPvp {
    engine::Ref<engine::Text> txt_Phase, txt_Round;
    engine::Ref<engine::SceneObject> go_NormalRoundRoot, go_FinalRoundRoot;
    engine::Ref<engine::SceneObject> go_OffenseState, go_OffenseMessage, go_DeffenceState, go_DeffenceMessage;

    void Clear() const;

    DESCRIBED_IN_SOURCE(LimitedPvp)
  };

  engine::Ref<SplitAlphaImage> img_Banner;
  std::vector<engine::Ref<MultiShift>> cmp_CharaImage;
  // How far the event is: its day, the last one, one of the three badges, or the days that are left.
  engine::Ref<engine::SceneObject> go_EventStatus01, go_EventStatus02, go_EventStatus03, go_EventStatus04;
  engine::Ref<engine::SceneObject> go_Now, go_Middle, go_Last;
  engine::Ref<engine::Text> txt_Day1, txt_Day2, txt_Day4;
  engine::Ref<ImageEx> img_EventName1, img_EventName2, img_EventName3, img_EventName4;
  engine::Ref<engine::Image> img_ScheduleBase, img_ScheduleBase2, img_InnerBase;
  engine::Ref<engine::Text> txt_Schedule, txt_Schedule2, txt_GuildTournamentMessage;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<ImageEx> img_BossElement;
  std::vector<engine::Ref<engine::Sprite>> elementIcon;
  // By the kind of event
  std::vector<engine::Ref<engine::SceneObject>> go_EventBase;
  std::vector<engine::Ref<engine::Sprite>> eventNameIcon;
  std::vector<engine::Color> charaColor, scheduleColor, innerColor;
  EventFloodCoop eventFloodCoop;
  LimitedPvp limitedPvp;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(EventInformation, Page)

 private:
  void UpdateInfo();
  void Reset() const;
  void ShowKind(EventStoryType type);
  void ShowSchedule(EventStoryType type, int32_t day) const;
  void ShowPanel(EventStoryType type, int32_t day) const;
  void ShowTournament(EventStoryType type, int32_t day) const;
  void ShowBoss(int32_t day) const;
  void ShowLimitedPvp() const;
  void ShowFloodCoop(EventInformationScheduleType stage) const;
  void ShowStatus(EventInformationScheduleType stage, int32_t day, bool isDaily) const;

  void GoToEvent();
  void GoToStories();
  bool IsToBeSeen() const; // otherwise the player is told, and led home

  std::shared_ptr<proto::EventTopCacheInfo> eventTopCache_;
  WayOn wayOn_;
};
