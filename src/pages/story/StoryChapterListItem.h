#pragma once

#include <cstdint>
#include <vector>

#include "game/story/StoryItems.h"
#include "shared/quests/QuestChapterScrollListItemBase.h"
#include "ui/WidgetClasses.h"

struct StoryBookRow;

// A book on the shelf of stories: a chapter of the main story, a person's, or an event's.
class StoryChapterListItem : public QuestChapterScrollListItemBase {
 public:
  engine::Ref<ButtonEx> btn_Base;
  engine::Ref<ImageEx> img_Cover;
  std::vector<engine::Ref<engine::Sprite>> spr_Covers; // books that stand side by side differ
  engine::Ref<SplitAlphaImage> img_ChapterTmb;
  engine::Ref<engine::SceneObject> go_MainStory;
  engine::Ref<engine::Text> txt_MainStoryIndex;
  engine::Ref<engine::SceneObject> go_CharaStory;
  engine::Ref<engine::Text> txt_CharaName;
  engine::Ref<engine::SceneObject> go_EventStory;
  engine::Ref<SplitAlphaImage> img_EventBanner;
  engine::Ref<engine::SceneObject> go_StoryTitle;
  engine::Ref<engine::Text> txt_StoryTitle;
  engine::Ref<engine::SceneObject> go_LockIcon;
  engine::Ref<engine::Text> txt_OpenCondition;
  engine::Ref<engine::SceneObject> go_NewBadge;
  engine::Ref<engine::SceneObject> go_SummaryBtn;

  void Setup(const Detail::LargeItem& item, int place); // which its buttons send
  void Unlock(const engine::Callback<void()>& on_complete);

  COMPONENT_CLASS(StoryChapterListItem, QuestChapterScrollListItemBase)

 private:
  void ShowKind(const Detail::LargeItem& item, const StoryBookRow& book);
  void ShowBanner(int32_t event_topid);
  void UpdateLock(bool isLocked, int32_t book_id);

  bool isNew_ = false;
};
