#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "records/data/Home.h"
#include "ui/WidgetClasses.h"

class LoginBonusIcon;
class LoginBonusIconGroupListItem;

// The board of a login bonus: its days with their rewards. Up to two lines of icons, or a list to be scrolled where a
// day gives several rewards. What a page plays on it, it waits for; Finish ends all of that at once.
class LoginBonusList : public engine::Component {
 public:
  using Day = proto::LoginBonusRewardInfo;
  // How long the ropes are, and where they hang if not in their usual place.
  struct LineW {
    std::vector<int32_t> ws;
    std::vector<engine::Vector2> poss;
    DESCRIBE(LineW, ws, poss)
  };

  // Icons, of which the first line takes so many
  engine::Ref<engine::SceneObject> go_List;
  std::vector<engine::Ref<engine::SceneObject>> lnk_BonusIcons;
  std::vector<engine::Ref<engine::RectTransform>> go_Lines;
  std::vector<int32_t> IconLineNums;
  std::vector<LineW> LineWs; // by the number of days
  // The same for more days, or with large ones at the end: the third number tells how many
  engine::Ref<engine::SceneObject> go_List2;
  std::vector<engine::Ref<engine::SceneObject>> lnk_BonusIcons2;
  std::vector<engine::Ref<engine::RectTransform>> go_Lines2;
  std::vector<int32_t> IconLineNums2;
  std::vector<LineW> LineWs2;
  bool isDefaultLayout = false;    // it may use the second one
  int32_t useLayout2RewardNum = 0; // and does so for that many days
  // The list
  engine::Ref<engine::SceneObject> go_List3;
  engine::Ref<DynamicList> lst_BonusIconList3;
  int32_t IconShowNum3 = 0;                                    // seen at once
  std::vector<engine::Ref<engine::SceneObject>> go_ScrollBtns; // back and on
  engine::Ref<engine::Text> txt_DayText3;
  float FirstDirectWaitTime3 = 0;

  void Initialize(const proto::LoginBonusInfo& bonus);
  void Set(std::vector<Day> days);
  void SetReceivedDay(int32_t day, int32_t num);

  engine::Task<> DirectIntro();            // shows how far it goes
  engine::Task<> DirectFocus(int32_t day); // 1 is the first
  engine::Task<> DirectNext(std::vector<Day> next);
  void DirectGet(int32_t num); // those up to there that weren't received yet; isPlaying tells until when
  void DirectedGet(int32_t num);
  bool HasStamp(int32_t day) const; // on a board of choices only those have one that were chosen
  void DirectNotice(int32_t day);
  bool isPlaying() const;
  void Finish();

  // Scrolls by one day.
  void Scroll(int32_t step);

  void OnFrame() override;

  COMPONENT_CLASS(LoginBonusList, Component)

 private:
  using Slots = std::vector<engine::Ref<engine::SceneObject>>;

  void LayOut(const Slots& slots, size_t days, size_t firstLine, size_t large);
  static void LayRopes(const std::vector<engine::Ref<engine::RectTransform>>& ropes, const std::vector<LineW>& lengths,
                       size_t days);
  void InitializeList(const proto::LoginBonusInfo& bonus);
  bool IsList() const;
  bool IsCanScroll() const;
  int32_t FirstSeen() const;
  void FocusCentred(int32_t index, bool isImmediate);
  void ForEachRow(auto action) const;

  proto::LoginBonusInfo bonus_;
  std::vector<Day> days_;
  int32_t received_ = 0;
  std::vector<engine::Ref<LoginBonusIcon>> icons_; // by days; none on the list
};
