#pragma once

#include <cstdint>
#include <memory>

#include "pages/quests/ReceivedRewards.h"
#include "shared/dialogs/CommonDialog.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class EffectCtrl;
class IGrowCardRewardCondition;
class Icon;
namespace proto {
struct SkipStoryReceiveData;
}

// What skips have given, on three pages: a moment of light, the whole, and each skip by itself. The first two are
// opened with this; RewardManager has the rest.
struct SkippedStory {
  int32_t id = 0;
  int32_t count = 0;
  std::shared_ptr<IGrowCardRewardCondition> condition; // what the player skips it for
};

// The light. A tap goes on at once.
class SkipResultMessage : public CommonDialog {
 public:
  engine::Ref<engine::SceneObject> rt_EFAnchor;

  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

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

  void Setup(const proto::SkipStoryReceiveData& result, const SkippedStory& skipped);
  engine::Task<> Play();

  COMPONENT_CLASS(SkipResultWindow, Component)

 private:
  void ShowLookUpItem(const IGrowCardRewardCondition* condition);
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
  bool isNew_ = false; // the rewards come once, not again when a page above has closed
};

// One skip, or what came besides.
class SkipResultDetailsListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Desc;
  engine::Ref<engine::Text> txt_PlayerExpNum;
  engine::Ref<engine::Text> txt_MoneyNum;
  engine::Ref<DynamicList> lst_DynamicList;
  int32_t scrollElementCount = 7; // so many don't fit any more

  void Show(int32_t number, const ReceivedRewards& rewards); // 0 for what came besides

  COMPONENT_CLASS(SkipResultDetailsListItem, FilledListItem)
};

class SkipResultDetails : public Page {
 public:
  engine::Ref<DynamicList> lst_DynamicList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(SkipResultDetails, Page)
};
