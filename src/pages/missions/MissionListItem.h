#pragma once

#include <vector>

#include "game/missions/MissionManager.h"
#include "ui/lists/FilledList.h"

// How far a mission has come, as a bar and in numbers.
void ShowProgress(const proto::UserMissionInfo& mission, int64_t num, const engine::Ref<engine::Slider>& gauge,
                  const engine::Ref<engine::Text>& text);

// A mission: what is to be done, until when, and the way there, or its rewards.
class MissionListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Mission;
  engine::Ref<engine::Text> txt_Remain; // stands in a box of its own
  engine::Ref<ButtonEx> btn_GetBtn;
  engine::Ref<Switcher> cmp_Buttons; // to go there, to receive
  engine::Ref<engine::SceneObject> go_DisableGoButton;
  engine::Ref<engine::SceneObject> go_DisableGetButton;
  std::vector<engine::Ref<engine::Text>> buttonLabels; // of the same two
  engine::Ref<engine::Slider> sld_Gauge;
  engine::Ref<engine::Text> txt_Rate;
  engine::Ref<DynamicList> lst_RewardList;

  void Show(const MissionManager::Mission& shown);

  COMPONENT_CLASS(MissionListItem, FilledListItem)

 private:
  void ShowGo(const MissionManager::Destination& to);
  void ShowGet(const proto::UserMissionInfo& mission);
  void SetButton(size_t look, const std::string& label, const std::string& event);
};
