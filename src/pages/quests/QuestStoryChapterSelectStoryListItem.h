#pragma once

#include <string>

#include "game/story/SubGoalProgress.h"
#include "shared/quests/QuestChapterScrollListItemBase.h"
#include "ui/WidgetClasses.h"

class CampaignIconController;

// A chapter of the story in the row of chapters, with the stars that the player has there. The next one that is still
// locked, or yet to come, has a cover that says so.
class QuestStoryChapterSelectStoryListItem : public QuestChapterScrollListItemBase {
 public:
  engine::Callback<void(QuestStoryChapterSelectStoryListItem& card, int index)> onUpdateItem; // fills it

  engine::Ref<ButtonEx> btn_Group;
  engine::Ref<ImageEx> img_Img;
  engine::Ref<engine::Text> txt_StoryTitle; // its number
  engine::Ref<engine::Text> txt_StoryName;
  engine::Ref<engine::SceneObject> go_Disable;
  engine::Ref<engine::Text> txt_OpenCondition;
  engine::Ref<engine::SceneObject> go_SubGoalBadge;
  engine::Ref<engine::SceneObject> go_Normal;
  engine::Ref<engine::Text> txt_NormalRate;
  engine::Ref<engine::SceneObject> go_Hard;
  engine::Ref<engine::Text> txt_HardRate;
  engine::Ref<ButtonEx> btn_ProgressButton;
  engine::Ref<engine::SceneObject> go_CampaignIcon;
  engine::Ref<CampaignIconController> cmp_CampaignIcon;

  int32_t bookId = 0; // 0 for one that is yet to come

  void Setup(int32_t book_id, bool isLocked, bool isHard);
  void SetupComingSoon();
  void Lock();
  void Unlock(const engine::Callback<void()>& cb);

  void UpdateItem(int dataIndex, int x, int y) override;

  COMPONENT_CLASS(QuestStoryChapterSelectStoryListItem, QuestChapterScrollListItemBase)

 private:
  static void ShowRate(const engine::Ref<engine::SceneObject>& go, const engine::Ref<engine::Text>& text,
                       const SubGoalProgress::Progress& progress);
  void SetDisableOverlay(bool isShown, const std::string& text);
};
