#pragma once

#include <vector>

#include "ui/lists/FilledList.h"

struct AcquisitionRoute;
struct StoryRow;

// A way to an item: what is there, what it takes, and why the player can't go there yet.
class AcquisitionRouteListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<SplitAlphaImage> img_Character;     // who waits there
  engine::Ref<SplitAlphaImage> img_Place;         // of a story with nobody
  engine::Ref<engine::SceneObject> go_CommonIcon; // where there is no picture
  engine::Ref<engine::SceneObject> go_HardQuest;
  engine::Ref<engine::Text> txt_Num; // "1-3"
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Type;
  engine::Ref<engine::SceneObject> cmp_ClearStar;
  std::vector<engine::Ref<Switcher>> swi_Star;
  engine::Ref<engine::SceneObject> cmp_Stamina;
  engine::Ref<engine::Text> txt_Stamina;
  engine::Ref<engine::Text> cmp_PlayCount;
  engine::Ref<engine::SceneObject> cmp_TotalPower;
  engine::Ref<engine::Text> txt_TotalPower;
  engine::Ref<engine::Text> cmp_Schedule;
  engine::Ref<engine::SceneObject> cmp_Lock;
  engine::Ref<engine::Text> txt_LockCond;

  void ShowRoute(const AcquisitionRoute& route); // which the list keeps
  void OnFrame() override;

  COMPONENT_CLASS(AcquisitionRouteListItem, FilledListItem)

 private:
  void ShowStory(int32_t storyId, bool isGrow);
  void ShowCoop(int32_t coopId);
  void ShowShop(int32_t shopId);
  void ShowPlace(const StoryRow& story);
  void ShowLock(const std::string& reason);
  void ShowRemainingTime();

  const AcquisitionRoute* route_ = nullptr;
};
