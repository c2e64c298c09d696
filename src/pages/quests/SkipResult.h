#pragma once

#include <memory>
#include <vector>

#include "pages/quests/ReceivedRewards.h"
#include "shared/dialogs/CommonDialog.h"
#include "ui/navigation/Page.h"

class EffectCtrl;
class IGrowCardRewardCondition;
class Icon;
namespace proto {
struct SkipStoryReceiveData;
}

// What skips have given, on four pages: a moment of light, the whole, and each skip by itself. They are opened with the
// number of skips and the story; RewardManager has the rest.

// The light. A tap goes on at once.
class SkipResultMessage : public CommonDialog {
 public:
  engine::Ref<engine::SceneObject> rt_EFAnchor;

  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT(SkipResultMessage, CommonDialog, rt_EFAnchor)

 private:
  engine::Task<> DoWait();
  void ToResult();

  engine::TaskHandle wait_;
};

class SkipResultWindow : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_SkipNum;
  engine::Ref<engine::Text> txt_ExpNum;
  engine::Ref<engine::Text> txt_MoneyNum;
  engine::Ref<engine::SceneObject> go_MoneyNum;
  engine::Ref<engine::SceneObject> go_BossTicket;
  engine::Ref<engine::SceneObject> go_LookUpItem; // what the player plays for
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<engine::Text> txt_ItemNum;
  engine::Ref<engine::SceneObject> go_Available;
  engine::Ref<DynamicList> lst_DynamicList;

  using Condition = std::shared_ptr<IGrowCardRewardCondition>;
  void Setup(const proto::SkipStoryReceiveData& result, int32_t story_id, int32_t count, const Condition& condition);
  engine::Task<> Play();

  COMPONENT_CLASS(SkipResultWindow, Component)

 private:
  void ShowLookUpItem(const Condition& condition);
};

class SkipResult : public Page {
 public:
  engine::Ref<SkipResultWindow> cmp_Base;
  engine::Ref<engine::SceneObject> go_CloseButton;
  engine::Ref<engine::SceneObject> go_GrowButton; // to another series, when this one can't be played any more
  engine::Ref<ButtonEx> btn_GrowButton;
  engine::Ref<engine::Text> txt_GrowButtonText;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  void OnPageStart() override;
  void OnQuery(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(SkipResult, Page)

 private:
  void SetupGrowButton(int32_t story_id);

  std::shared_ptr<proto::SkipStoryReceiveData> result_;
};

// One skip, or what came besides.
class SkipResultDetailsListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::Text> txt_Desc;
  engine::Ref<engine::Text> txt_PlayerExpNum;
  engine::Ref<engine::Text> txt_MoneyNum;
  engine::Ref<DynamicList> lst_DynamicList;
  int32_t scrollElementCount = 7; // so many don't fit any more

  engine::Callback<void(int index, SkipResultDetailsListItem& row)> onUpdateItem;
  void Setup(int32_t number, const ReceivedRewards& rewards); // 0 for what came besides
  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(SkipResultDetailsListItem, DynamicListItemBase)
};

class SkipResultDetails : public Page {
 public:
  engine::Ref<DynamicList> lst_DynamicList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(SkipResultDetails, Page)

 private:
  std::vector<ReceivedRewards> skips_; // what came besides is the first one
  bool hasBonus_ = false;
};
