#pragma once

#include <string>

#include "game/story/IUnlockPage.h"
#include "ui/navigation/Page.h"

class CommonNoticeTag;

// One of the places on StoryTop.
class StoryTopButton : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_LockObj;
  engine::Ref<engine::SceneObject> go_CampaignBadge;
  engine::Ref<engine::SceneObject> go_Badge;
  engine::Ref<engine::SceneObject> go_BattleFinish;

  COMPONENT_CLASS(StoryTopButton, Component)
};

// Where all kinds of adventures begin: the quests, the story, growing, challenges (co-op quests and competitions) and
// events.
class StoryTop : public Page, public IUnlockPage {
 public:
  engine::Ref<StoryTopButton> cmp_MainBtn;
  engine::Ref<StoryTopButton> cmp_StoryBtn;
  engine::Ref<StoryTopButton> cmp_GrowBtn;
  engine::Ref<StoryTopButton> cmp_ChallengeBtn;
  engine::Ref<StoryTopButton> cmp_EventBtn;
  bool isDebugUseBadge = true;

  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(StoryTop, Page)

 private:
  void ShowLocks();
  void ShowCampaigns();
  void UpdateBadge();
  void ShowRaidInfo();

  engine::Ref<CommonNoticeTag> noticeTag_;
};
