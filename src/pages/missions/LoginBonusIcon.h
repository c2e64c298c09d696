#pragma once

#include <vector>

#include "records/data/Home.h"
#include "ui/lists/FilledList.h"

class ItemIcon;

// What stands at that place of a day, of a choice its first reward; null where there is none.
const cache::RewardSimple* RewardAt(const proto::LoginBonusRewardInfo& day, size_t place);

// One day of a board, with its reward.
class LoginBonusIcon : public engine::Component {
 public:
  engine::Ref<ItemIcon> cmp_Icon;
  engine::Ref<engine::Text> txt_DayText;
  engine::Ref<engine::SceneObject> go_Get;     // it was received
  engine::Ref<engine::SceneObject> go_GetAnim; // it is being received
  engine::Ref<TweenGroup> twn_GetAnim;
  engine::Ref<engine::SceneObject> go_NoticeAnim; // it comes next
  engine::Ref<TweenGroup> twn_NoticeAnim;

  void Set(int32_t day, const cache::RewardSimple& reward);
  void DirectGet();   // nothing happens where it was received already
  void DirectedGet(); // at once
  void DirectNotice();
  void Finish(); // whatever plays
  bool isPlaying() const;

  COMPONENT_CLASS(LoginBonusIcon, Component)
};

// One day of a board that scrolls: it gives several rewards, or one to be chosen.
class LoginBonusIconGroupListItem : public FilledListItem {
 public:
  // Where the stamp stands for each choice.
  struct StampPosX {
    std::vector<float> posxs;
    DESCRIBE(StampPosX, posxs)
  };

  engine::Ref<engine::Text> txt_Day;
  // For each reward, and each "or" between two
  std::vector<engine::Ref<engine::SceneObject>> go_Icon;
  std::vector<engine::Ref<ItemIcon>> cmp_Icon;
  std::vector<engine::Ref<engine::SceneObject>> go_OrIcons;
  std::vector<engine::Ref<engine::SceneObject>> go_GetIconOverlays;
  std::vector<engine::Ref<engine::SceneObject>> go_GetOrIconOverlays;
  std::vector<engine::Ref<engine::SceneObject>> go_GetAnimIconOverlays;
  std::vector<engine::Ref<engine::SceneObject>> go_GetAnimOrIconOverlays;
  engine::Ref<engine::SceneObject> go_Get;
  engine::Ref<engine::SceneObject> go_GetStamp;
  engine::Ref<engine::SceneObject> go_GetAnim;
  engine::Ref<engine::SceneObject> go_GetAnimStamp;
  engine::Ref<TweenGroup> twn_GetAnim;
  std::vector<StampPosX> StampPosXs; // by the number of choices

  void ShowDay(const proto::LoginBonusRewardInfo& day, bool isReceived, bool hasStamp);
  void DirectGet();
  void DirectedGet();
  void Finish();
  bool isPlaying() const;

  COMPONENT_CLASS(LoginBonusIconGroupListItem, FilledListItem)

 private:
  void PlaceStamp(const engine::Ref<engine::SceneObject>& stamp) const;

  proto::LoginBonusRewardInfo day_;
  bool hasStamp_ = false; // once it is received
};
