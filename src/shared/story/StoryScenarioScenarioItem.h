#pragma once

#include <memory>

#include "records/data/Common.h"
#include "ui/lists/FilledList.h"

class Icon;
namespace proto {
struct UserStoryInfo;
}

// A story in the list of its chapter, or of an event. One that has just opened keeps its locked look until its effect
// is played.
class StoryScenarioScenarioItem : public FilledListItem {
 public:
  using Info = std::shared_ptr<proto::UserStoryInfo>;

  engine::Ref<ButtonEx> btn_Button; // sends "SelectScenario" or "LockStory" with the row's index
  engine::Ref<engine::Text> txt_TitleText;
  engine::Ref<engine::Text> txt_IndexText;
  engine::Ref<engine::Text> txt_LockText;
  engine::Ref<engine::SceneObject> go_LockTop;
  engine::Ref<engine::SceneObject> go_LockIcon;
  engine::Ref<engine::SceneObject> go_NewLabel;
  engine::Ref<Icon> cmp_itemIcon; // what its first end gives

  void Setup(const Info& info);
  void UpdateStatus();
  void UnlockItem(const engine::Callback<void()>& cb);

  COMPONENT_CLASS(StoryScenarioScenarioItem, FilledListItem)

 private:
  bool IsSelectable() const;
  void SetLockText();
  void SetItemIcon(const cache::RewardSimple* reward);

  Info storyInfo_;
};
