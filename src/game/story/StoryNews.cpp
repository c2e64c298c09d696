// Stories that have just opened: the player is told by a popup, or sees them open in the list that they are looking at.
#include <algorithm>

#include "data/player/PlayerDataHooks.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/Story.h"
#include "ui/navigation/PageManager.h"

namespace {

// In the order of the popups. Events have two: of stories and of battles.
struct Popup {
  StoryType type;
  int32_t category = 0;
};
constexpr Popup popups[] = {{StoryType::MainStory}, {StoryType::Event, 1}, {StoryType::Event, 2},  {StoryType::Grow},
                            {StoryType::Side},      {StoryType::Chara},    {StoryType::SideAnime}, {StoryType::Other}};

bool HasBook(int32_t story_id) {
  return StoryBookContainer::Find(StoryId::BookId(story_id)) != nullptr;
}

bool IsIn(const std::vector<StoryManager::Story>& stories, int32_t story_id) {
  return std::ranges::find(stories, story_id, [](const auto& story) { return story->storyid; }) != stories.end();
}

// Popup puts the story into addedStory, where it waits for ShowAdded; Effect only sets
// unlockEffectStoryId.
enum class News { None, Popup, Effect };

// The first story of a book or chapter opens with that; only those that follow are news.
News NewsOf(int32_t story_id, bool is_unlock, bool is_reading) {
  using enum News;
  const int32_t middle = StoryId::MiddleId(story_id), small = StoryId::SmallId(story_id);
  // With is_reading set, the types that return this get the effect in place of a popup; Grow and
  // Other keep the popup.
  const News shown = is_reading ? Effect : Popup;
  switch (StoryId::GetStoryType(story_id)) {
    case StoryType::None:
      return None;
    case StoryType::MainQuest:
    case StoryType::TowerQuest:
      return is_unlock && middle < StoryManager::COMING_SOON_NUM ? Effect : Popup;
    case StoryType::Grow:
      return small < 2 ? None : Popup;
    case StoryType::Side:
    case StoryType::Chara:
      return small < 2 ? None : shown;
    case StoryType::Event:
      if (middle == StoryManager::EVENT_STORY_MIDDLE_NUM) return small < 2 ? None : shown;
      if (middle != StoryManager::EVENT_BATTLE_MIDDLE_NUM) return None;
      // Hard battles have small numbers that start from an offset, so the first is told by
      // StoryIdGroupSHard + 2 and not by 2. Unlike the first of the others it is news, and gets
      // the popup.
      if (StoryUtility::IsHard(story_id)) return small < ConstGen::StoryIdGroupSHard + 2 ? Popup : Effect;
      return small < 2 ? None : Effect;
    case StoryType::MainStory:
      return is_unlock && middle < StoryManager::COMING_SOON_NUM ? shown : Popup;
    case StoryType::SideAnime:
      return shown;
    case StoryType::Other:
      return HasBook(story_id) ? Popup : None;
    default:
      return Popup;
  }
}

} // namespace

void StoryManager::OnUpdateUserStoryInfo(const Story& old, const Story& story) {
  // Taken from the old record, since the new one already carries the goals reached by this update.
  // 0 in storyId means no story.
  if (storyId != 0 && storyId == story->storyid) prevStorySubGoalFlag = old->subgoal_flag;
  // What has been read before its popup came is no news any more.
  if (!UserStoryInfoEx::IsNew(*story)) {
    std::erase_if(addedStory, [&story](const Story& added) { return added->storyid == story->storyid; });
  }
  // Lock flags count as opened too, even while IsOpen says no.
  const bool isOpened = UserStoryInfoEx::IsOpen(*story) || story->lock_index_flags != 0;
  if (!UserStoryInfoEx::IsOpen(*old) && isOpened) OnAddUserStoryInfo(story, true);
}

void StoryManager::OnAddUserStoryInfo(const Story& story, bool is_unlock) {
  if (!UserStoryInfoEx::IsNew(*story) || TutorialManager::isPrologue()) return;
  News news = NewsOf(story->storyid, is_unlock, isShowSideStory);
  if (news == News::Popup && StoryId::GetStoryType(story->storyid) == StoryType::Chara) {
    // A character's story gets one popup. While it waits in addedStory a second arrival is
    // dropped; once shown, ClearAddedStory(type, category) has taken it from addedStory but not
    // from addedCharaStory_, so the next arrival becomes an effect.
    if (IsIn(addedStory, story->storyid)) return;
    if (IsIn(addedCharaStory_, story->storyid)) news = News::Effect; // its popup was there
    OnAddCharacterStoryInfo(story);
  }
  if (news == News::Popup) addedStory.push_back(story);
  if (news == News::Effect) {
    const bool isTutorial = TutorialManager::isTutorial();
    // One id is held, so the latest story wins; in a tutorial the 0 also drops an effect that was
    // still waiting.
    unlockEffectStoryId = isTutorial ? 0 : story->storyid;
  }
}

void StoryManager::OnAddCharacterStoryInfo(const Story& story) {
  if (!IsIn(addedCharaStory_, story->storyid)) addedCharaStory_.push_back(story);
}

// What was open when the player came is no news.
void StoryManager::ClearAddedStory() {
  addedStory.clear();
  addedCharaStory_.clear();
  unlockEffectStoryId = 0;
}

void StoryManager::ClearAddedStory(StoryType type, int32_t category) {
  std::erase_if(addedStory, [&](const Story& story) {
    const bool isOfCategory = category == 0 || type == StoryType::Event || StoryId::MiddleId(story->storyid) == 0;
    return StoryId::GetStoryType(story->storyid) == type && isOfCategory;
  });
}

// Goes through popups from index on, skipping those without news, and calls itself again when a
// popup closes. A round ends with one call of cb: with the event of its last popup, or with null
// if nothing more is there to show.
void StoryManager::ShowAdded(size_t index, const Shown& cb) {
  // Holds index by reference, so the loop below tests another type with each step.
  const auto isShown = [&](const Story& story) {
    const StoryType type = StoryId::GetStoryType(story->storyid);
    return type == popups[index].type && (type != StoryType::Other || HasBook(story->storyid));
  };
  while (index < std::size(popups) && std::ranges::none_of(addedStory, isShown)) index++;
  if (index == std::size(popups)) return cb(nullptr);

  const auto [type, category] = popups[index];
  // Copies all it needs, for the popup may answer after this call has returned.
  const auto next = [this, index, type, category, cb](PageEvent& ev) {
    ClearAddedStory(type, category);
    // OK or yes ends the round early, and stories of later types stay in addedStory. With another
    // answer at index 3 the search goes on at 4.
    const bool isLast = ev.isOkOrYes() || index + 1 == std::size(popups);
    isLast ? cb(&ev) : ShowAdded(index + 1, cb);
  };
  PageManager::instance()->OpenChapterUnlock({this, next}, addedStory, type, category);
}
