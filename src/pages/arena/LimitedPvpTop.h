#pragma once

#include <memory>
#include <string>
#include <vector>

#include "pages/arena/LimitedPvpDirection.h"
#include "pages/arena/LimitedPvpVisit.h"

class LimitedPvpWinningPointGauge;
class SideColor;
namespace proto {
struct EventTopCacheInfo;
}

// The first page of the cup: which day it is, the player's class and place, and the ways to their team and to the
// others of the group. After the last battle it tells how all ended. The id of the event that opens the page is that of
// the cup's top.
//
// LimitedPvpTopInfo.cpp shows all that, LimitedPvpTopNotices.cpp what waits for the player when they come.
class LimitedPvpTop : public LimitedPvpVisit {
 public:
  // Each leads on in its own periods, and tells how long these last.
  struct PhaseButton {
    engine::Ref<engine::SceneObject> go_Disable;
    engine::Ref<engine::SceneObject> go_Timer;
    engine::Ref<engine::Text> txt_TimeLabel;

    DESCRIBED_IN_SOURCE(PhaseButton)
  };

  engine::Ref<engine::SceneObject> go_PhaseUserInfo;
  engine::Ref<engine::SceneObject> go_BottomBtn;
  engine::Ref<engine::Text> txt_Day;
  engine::Ref<ImageEx> img_EventLogo;
  engine::Ref<engine::SceneObject> go_EventBase;
  engine::Ref<engine::Text> txt_Phase;
  engine::Ref<engine::Text> txt_Round;
  engine::Ref<engine::SceneObject> go_TermBase;
  // The class, and the way to the next one
  engine::Ref<SplitAlphaImage> img_Class;
  engine::Ref<engine::Image> img_BackBase;
  engine::Ref<SideColor> cmp_BackBase;
  engine::Ref<engine::Text> txt_ClassPoint;
  engine::Ref<engine::Text> txt_NextClassPoint;
  engine::Ref<engine::Text> txt_NextClass;
  engine::Ref<engine::Text> txt_NextClassLabel;
  engine::Ref<engine::SceneObject> go_NextClassBase;
  engine::Ref<engine::SceneObject> go_ClassBase;
  engine::Ref<engine::SceneObject> go_ClassBottom; // not in the final phase, after which there is no next class
  engine::Ref<engine::SceneObject> go_ClassDeco;
  engine::Ref<LimitedPvpWinningPointGauge> cmp_LimitedPvpWinningPointGauge;
  // The place in the group
  engine::Ref<engine::Image> img_Rank;
  engine::Ref<engine::Text> txt_RankPoint;
  engine::Ref<engine::SceneObject> go_RankDetail;
  engine::Ref<engine::SceneObject> go_RankBase;
  std::vector<PhaseButton> phaseButtons; // for battles, for the defence
  engine::Ref<engine::SceneObject> go_ButtonsBase;
  // After the last battle
  engine::Ref<SplitAlphaImage> img_LastClass;
  engine::Ref<engine::Image> img_LastClassBackgroundColor;
  engine::Ref<engine::Image> img_LastRank;
  engine::Ref<engine::Text> txt_LastRankPoint;
  engine::Ref<engine::Text> txt_FinalRoundAfterMessage;
  engine::Ref<engine::SceneObject> go_FinalRoundAfterBase;
  engine::Ref<engine::SceneObject> go_FinalRoundResultBase;
  engine::Ref<engine::SceneObject> go_FinalRoundResultButton;
  // The film for the first visit
  engine::Ref<RawImageEx> img_Movie;
  std::string movieName;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(LimitedPvpTop, LimitedPvpVisit)

 protected:
  void UpdateDisplay() override { SetRankInfo(); } // all that a battle changes

 private:
  using ResultType = LimitedPvpResultType;
  using Event = std::shared_ptr<proto::EventTopCacheInfo>;
  static Event FindEvent(const PageEvent& ev);

  void ShowCup();
  void SetMainUIActive(bool isActive);
  void SetScheduleText();
  void SetLogoImage();
  void SetTermText();
  void SetClassInfo();
  void SetRankInfo();
  void UpdateScheduleInfo();

  // What waits for the player. Whatever opens a page of its own goes on here when that is closed.
  engine::Task<> GoOn();
  ResultType GetResultType() const;
  bool IsToExplain() const;

  bool IsOver();
  void OpenInformation();
  bool OpenMissions(PageEvent& ev);
  bool OpenPlaces(PageEvent& ev);
  bool OpenDirection(PageEvent& ev);
  bool ChangeQuality(PageEvent& ev);

  Event event_;
  std::optional<LimitedPvpManager::Period> period_; // that runs now
  bool isEndFinalBattle_ = false;
  EventLimitedPvpScheduleType lastPeriod_{}; // the one after it
  engine::TaskHandle steps_;
  engine::Hold home_;  // the player stays until they have heard everything
  engine::Hold cover_; // of the screen: what comes in full comes before this page is seen
  ResultType resultType_{};
  bool isDirectionSeen_ = false;
  bool isOpenedGetReward_ = false;
};
