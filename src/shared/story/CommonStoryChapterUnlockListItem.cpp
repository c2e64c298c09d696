/*
 * Fills one row for a story that has just opened. Show looks the story up, gives the button its id
 * and the event name from EventOf, hides the second lines and the picture, and leaves the rest to
 * ShowStory, which words the title by the story's kind. A person's story goes on to
 * ShowPersonsStory, which may turn the book's line and the face on again.
 */
#include "shared/story/CommonStoryChapterUnlockListItem.h"

#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/quests/QuestUtility.h"
#include "game/story/StoryManager.h"
#include "records/player/Story.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonStoryChapterUnlockListItem, btn_Button, txt_ChapterTitleText, go_BookTitle, txt_BookTitleText,
                 go_StoryBookTitle, txt_StoryBookTitleText, img_Image)

namespace {

// Hard stories are counted for themselves.
int32_t NumberOf(int32_t story_id) {
  const int32_t small = StoryId::SmallId(story_id);
  // The offset itself already counts as hard: a small id of SHard + 3 gives 3, while one below
  // SHard is given as it is.
  return small >= ConstGen::StoryIdGroupSHard ? small - ConstGen::StoryIdGroupSHard : small;
}

const char* EventOf(int32_t story_id) {
  switch (StoryId::GetStoryType(story_id)) {
    case StoryType::Grow:
      return "ToGrowStory";
    case StoryType::Event:
      // ShowStory tells events apart by the same middle number, so the button and the title have
      // to agree on it.
      return StoryId::MiddleId(story_id) == StoryManager::EVENT_STORY_MIDDLE_NUM ? "ToEventStory" : "ToEventQuest";
    case StoryType::Chara:
      return "ToCharaStory";
    case StoryType::MainStory:
      return "ToMainStory";
    case StoryType::Side:
      return "ToSideStory";
    case StoryType::SideAnime:
      return "ToMainAnimeStory";
    default:
      return "ToExtra";
  }
}

} // namespace

void CommonStoryChapterUnlockListItem::Show(const std::shared_ptr<proto::UserStoryInfo>& info) {
  // Without info, or with an id the table doesn't know, the row keeps what it showed before.
  if (const auto story = info ? StoryContainer::Find(info->storyid) : nullptr) {
    btn_Button->clickEventID = info->storyid;
    btn_Button->clickEventName = EventOf(info->storyid);
    // ShowStory only turns parts on. A row that held a person's story before would otherwise keep
    // that face and book.
    Hide(go_BookTitle);
    Hide(go_StoryBookTitle);
    Hide(img_Image);
    ShowStory(*story);
  }
}

void CommonStoryChapterUnlockListItem::ShowStory(const StoryRow& story) {
  const int32_t middle = StoryId::MiddleId(story.key);
  // The call needs ::Show, since plain Show would find this class's own method.
  const auto showTwoLines = [this, &story](const std::string& chapter) {
    SetText(txt_ChapterTitleText, chapter);
    SetText(txt_StoryBookTitleText, story.main);
    ::Show(go_StoryBookTitle);
  };
  switch (StoryId::GetStoryType(story.key)) {
    case StoryType::Grow:
      return SetText(txt_ChapterTitleText, story.main);
    case StoryType::Event:
      if (middle == StoryManager::EVENT_STORY_MIDDLE_NUM) {
        return showTwoLines(Words("story_title", 7, StoryId::SmallId(story.key)));
      }
      return SetText(txt_ChapterTitleText, QuestUtility::GetQuestChapterName(story.key) + " " + story.main);
    case StoryType::Chara:
      return ShowPersonsStory(story);
    case StoryType::MainStory:
      return showTwoLines(Words("story_title", 8, middle, StoryId::SmallId(story.key)));
    default:
      // Side stories and the side anime come here too, with number and title in one line.
      return SetText(txt_ChapterTitleText, Words("story_title", 3, NumberOf(story.key), story.main));
  }
}

void CommonStoryChapterUnlockListItem::ShowPersonsStory(const StoryRow& story) {
  const auto book = StoryBookContainer::Find(StoryId::BookId(story.key));
  // Without a book the story's own title takes the first line, and the book's line is hidden.
  SetText(txt_ChapterTitleText, book ? Words("story_title", 9, book->title, NumberOf(story.key)) : story.main);
  SetText(txt_BookTitleText, story.main);
  ::Show(go_BookTitle, book);
  const auto person = CharaProfileDataContainer::Find(StoryId::CharaId(story.key));
  // Without a profile the picture stays hidden, as Show left it.
  if (!person) return;
  ShowPicture(img_Image, LoadSupportUtility::GetFaceImageAssetPath(person->imageId));
}
