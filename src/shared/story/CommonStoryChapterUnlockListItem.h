#pragma once

#include <memory>

#include "ui/lists/FilledList.h"

struct StoryRow;
namespace proto {
struct UserStoryInfo;
}

// A story that has just opened. Its button sends an event for its kind, "ToMainStory", with the story's id.
class CommonStoryChapterUnlockListItem : public FilledListItem {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_ChapterTitleText;
  // A second line: what the story, or the person's book, is called.
  engine::Ref<engine::SceneObject> go_BookTitle;
  engine::Ref<engine::Text> txt_BookTitleText;
  engine::Ref<engine::SceneObject> go_StoryBookTitle;
  engine::Ref<engine::Text> txt_StoryBookTitleText;
  engine::Ref<SplitAlphaImage> img_Image; // whose story it is

  void Show(const std::shared_ptr<proto::UserStoryInfo>& info);

  COMPONENT_CLASS(CommonStoryChapterUnlockListItem, FilledListItem)

 private:
  void ShowStory(const StoryRow& story);
  void ShowPersonsStory(const StoryRow& story);
};
