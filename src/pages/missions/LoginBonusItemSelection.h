#pragma once

#include <vector>

#include "records/data/Home.h"
#include "ui/navigation/Page.h"

class ItemIcon;

// The rewards of a day of which the player may have one. It is opened with the day and closes with the select_idx of
// the choice as the event's id; without one it can't be left.
class LoginBonusItemSelection : public Page {
 public:
  struct Item {
    engine::Ref<engine::SceneObject> go;
    engine::Ref<ItemIcon> icon;
    engine::Ref<engine::Text> txt_Name;
    engine::Ref<ButtonEx> btn_InfoBtn; // what is in the box
    engine::Ref<engine::SceneObject> go_Select;
    DESCRIBED_IN_SOURCE(Item)
  };

  engine::Ref<engine::Text> txt_Day;
  std::vector<Item> items;
  engine::Ref<ButtonEx> btn_DecideBtn;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Done; }

  COMPONENT_CLASS(LoginBonusItemSelection, Page)

 private:
  void Select(PageEvent& ev);
  void ShowBox(PageEvent& ev);
  bool Decide(PageEvent& ev);
  void UpdateSelect();

  proto::LoginBonusRewardInfo day_;
  int32_t selected_ = -1; // its place
};
