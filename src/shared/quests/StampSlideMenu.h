#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/tasks/Task.h"
#include "ui/lists/FilledList.h"

class StampIcon;
class StampLog;
class StampSlideMenu;
struct StampRow;

// A stamp of the palette. The first tap chooses it, the second one sends it.
class StampSlideMenuListItem : public FilledListItem {
 public:
  const StampRow* stampData = nullptr;
  int32_t stamp_id() const;

  engine::Ref<StampIcon> cmp_StampIcon;
  engine::Ref<TweenGroup> twn_On; // how a chosen one looks

  void Show(const StampRow* stamp);
  void PlayTween();
  void ResetTween();
  // Scrolls to the line of a stamp, unless that is in the middle. It ends once the list has told of its last step.
  static engine::Task<> BringIntoView(engine::Ref<DynamicList> list, int index);

  COMPONENT_CLASS(StampSlideMenuListItem, FilledListItem)
};

// Keeps players from flooding the others: stamps that follow each other quickly are counted, and too many of them close
// the palette for some seconds.
class StampLimiter {
 public:
  float continuousCheckTime = 1;    // in which a further stamp counts as quick
  int32_t continuousCheckNum = 2;   // from so many on
  int32_t continuousStopCount = 10; // quick ones until it closes
  float continuousCoolTime = 5;     // after which one of them is forgotten
  float continuousStopTime = 7;     // how long it stays closed

  bool Accept(); // counts a stamp; false when it must not be sent
  bool isStopped() const { return stopTimer_ >= 0; }
  void Advance(float seconds);

 private:
  int32_t check_ = 0; // within the time of the check
  int32_t count_ = 0;
  float checkTimer_ = -1; // below 0 while they don't run
  float coolTimer_ = -1;
  float stopTimer_ = -1;
};

// The stamps that a player can send in a battle and in the room before it: by what they say, and those sent lately,
// which this device remembers. What is sent is seen at once, and goes out once a second. Pages that have one give it
// their events first.
class StampSlideMenu : public engine::Component {
 public:
  static constexpr std::string_view historyKey = "stamp_history";
  static constexpr std::string_view EventName = "STAMP:"; // with the stamp behind it; its id is who sent it

  engine::Ref<ButtonEx> btn_StampButton; // opens and closes it
  engine::Ref<ButtonEx> btn_Blocker;     // all around it: closes it
  engine::Ref<engine::SceneObject> go_Palette;
  engine::Ref<DynamicList> lst_StampSlideMenuList;
  engine::Ref<engine::SceneObject> go_ListBlocker; // while it refuses stamps
  engine::Ref<engine::SceneObject> go_Empty;
  engine::Ref<StampLog> cmp_StampLog;
  engine::Ref<SwitcherGroup> swt_Tab; // the text on a tab is the category of its stamps
  int32_t historyTabIndex = 0;
  float stampSendInterval = 1;
  int32_t historyMax = 12;

  // True for the events of palettes.
  static bool OnEvent(const PageEvent& ev);

  bool isOpen() const { return isOpen_; }
  engine::Callback<void(bool isOpen)> onToggleMenu;
  void ToggleMenu();
  void CloseMenu();
  int32_t tabIndex() const;
  void ResetFilter();                                                        // shows all stamps that the player has
  const std::vector<int32_t>& stampHistory() const { return stampHistory_; } // the latest one first
  void SaveStampHistory() const;

  bool SendStamp(int32_t stampId); // false when it is refused
  void RecvStamp(int32_t userid, std::vector<int32_t> stampids);
  void OnAddStampLog();
  void OnPopOrOutPlayer();
  void OnClickIcon(StampSlideMenuListItem& row);

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT_CLASS(StampSlideMenu, Component)

 private:
  void LoadHistory();
  void UpdateHistory(int32_t stampId);
  void OnSwitchTab(int32_t index);
  void ShowStamps(const std::vector<const StampRow*>& stamps);
  void UnselectIcon();
  engine::Task<> DoSelect(engine::Ref<StampSlideMenuListItem> row);
  void SendPending();

  bool isOpen_ = false;
  std::vector<int32_t> stampHistory_;
  int32_t lastSelectStampId_ = 0;
  bool isStampFocus_ = false; // the list moves to the chosen one
  engine::TaskHandle select_;
  std::vector<int32_t> sendStampPool_; // seen here, but not sent yet
  float sentDeltaTime_ = 0;
  StampLimiter limiter_;
  std::vector<engine::Connection> connections_;
};
