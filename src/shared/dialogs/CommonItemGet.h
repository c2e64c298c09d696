#pragma once

#include "records/data/Common.h"
#include "shared/dialogs/CommonMessage.h"

class Icon;
class ItemIcon;
struct RewardDialogFlags;

// Shows one reward that the player got: the page "SystemItemGet".
class CommonItemGet : public CommonMessage {
 public:
  engine::Ref<Icon> cmp_RewardIcon;
  engine::Ref<engine::Text> txt_ItemName;
  // What there is to add.
  engine::Ref<engine::SceneObject> go_PombelWarningText;
  engine::Ref<engine::SceneObject> go_PresentBoxMaxWarningText;
  engine::Ref<engine::SceneObject> go_PlayerLvMaxWarningText;
  engine::Ref<engine::SceneObject> go_ToPresentText;
  engine::Ref<engine::SceneObject> go_ToPresentText2; // when it expires
  engine::Ref<engine::Text> txt_PresentText2;

  engine::Task<> OnInitialize(PageEvent& ev) override;

 protected:
  virtual void ShowReward(const cache::RewardCommon& reward);

 private:
  void SetWarning(const RewardDialogFlags& flags, const cache::RewardCommon& reward);

  COMPONENT_CLASS(CommonItemGet, CommonMessage)
};

// The same for one that was given for another item, with how many the player had and has of both: the page
// "SystemItemGetDetail".
class CommonItemGetDetail : public CommonItemGet {
 public:
  struct DetailUIData {
    engine::Ref<ItemIcon> cmp_Icon;
    engine::Ref<engine::Text> txt_Before;
    engine::Ref<engine::Text> txt_After;

    void Show(const cache::RewardCommon& item, int32_t before, int32_t after) const;

    DESCRIBED_IN_SOURCE(DetailUIData)
  };
  DetailUIData cmp_UseItem;
  DetailUIData cmp_GetItem;

  engine::Task<> OnInitialize(PageEvent& ev) override;

 protected:
  void ShowReward(const cache::RewardCommon& reward) override;

 private:
  COMPONENT_CLASS(CommonItemGetDetail, CommonItemGet)
};
