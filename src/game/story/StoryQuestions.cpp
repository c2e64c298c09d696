// What screens ask about the player's stories.
#include <algorithm>

#include "cards/KanaSearch.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/CharaTables.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/text/Utf.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "records/player/User.h"
#include "ui/navigation/PageManager.h"

namespace {

using TitleFilter = StoryManager::TitleFilter;

// Under which tab a reading in hiragana stands.
TitleFilter FilterOf(std::string_view reading) {
  size_t position = 0;
  // An empty reading gives 0, which lies in no range and so ends as None.
  const char32_t first = reading.empty() ? 0 : engine::NextCharacter(reading, position);
  const auto isWithin = [first](char32_t from, char32_t to) { return first >= from && first <= to; };
  // The ranges follow Unicode, where small and voiced kana stand beside the plain ones: が falls
  // between ぁ and ぞ, ぱ between た and ぽ. Only ゔ comes after ん and has to be named. Katakana, kanji
  // and Latin letters get None.
  if (isWithin(U'ぁ', U'ぞ') || first == U'ゔ') return TitleFilter::AToSa;
  if (isWithin(U'た', U'ぽ')) return TitleFilter::TaToHa;
  return isWithin(U'ま', U'ん') ? TitleFilter::MaToWa : TitleFilter::None;
}

// Of the character or organisation that the story is about, or else of its book. Empty where the player doesn't know
// the character.
std::string ReadingOf(int32_t story_id) {
  const int32_t llll = StoryId::LargeId(story_id);
  switch (StoryId::GetStoryType(story_id)) {
    case StoryType::Chara: {
      // The large id is the character's id here and the organisation's below. An empty reading
      // ends as None in FilterOf, so IsTitleFilter hides the story under each kana tab.
      const auto chara = PlayerStories::HasCardOf(llll) ? CharaContainer::Find(llll) : nullptr;
      return chara ? PlayerStories::ReadingOf(*chara) : "";
    }
    case StoryType::Side: {
      const auto organization = CharaOrganizationContainer::Find(llll);
      return organization ? KanaSearch::ToHiragana(organization->ruby) : "";
    }
    default: {
      const auto book = StoryBookContainer::Find(StoryId::BookId(story_id));
      return book ? KanaSearch::ToHiragana(book->title) : "";
    }
  }
}

// Battles of events have marks of their own.
bool IsMarkedAsNew(const proto::UserStoryInfo& info) {
  return UserStoryInfoEx::IsNew(info) &&
         (!StoryId::IsEvent(info.storyid) || StoryId::MiddleId(info.storyid) == StoryManager::EVENT_STORY_MIDDLE_NUM);
}

// 0 and less means any.
bool IsOf(int32_t story_id, StoryType type, int32_t llll, int32_t mm) {
  const auto matches = [](int32_t wanted, int32_t given) { return wanted <= 0 || wanted == given; };
  return matches(static_cast<int32_t>(type), StoryId::CategoryId(story_id)) &&
         matches(llll, StoryId::LargeId(story_id)) && matches(mm, StoryId::MiddleId(story_id));
}

// The value of the filter is the place of its bit: 2 gives 1 << 2, which is 4. Values must stay
// from 0 to 31.
constexpr uint32_t BitOf(auto filter) {
  return 1u << static_cast<int32_t>(filter);
}

} // namespace

// Finds the lowest id above story_id with the same difficulty in one pass, whatever the order of
// the stories. If that one is closed the answer is 0, even when a later one is open: after 1, with
// 2 closed and 3 open, nothing follows.
int32_t StoryManager::GetNextStoryId(int32_t story_id) {
  const StoryType type = StoryId::GetStoryType(story_id);
  if (type != StoryType::MainQuest && type != StoryType::Event) return 0;
  Story next;
  for (const Story& story : PlayerStories::Of(type, StoryId::LargeId(story_id), StoryId::MiddleId(story_id))) {
    const bool isLater = story->storyid > story_id && (!next || story->storyid < next->storyid);
    if (isLater && StoryUtility::IsHard(story->storyid) == StoryUtility::IsHard(story_id)) next = story;
  }
  return next && UserStoryInfoEx::IsOpen(*next) ? next->storyid : 0;
}

// Filters

bool StoryManager::IsTypeFilter(int32_t story_id, uint32_t type_filter) {
  // True means that the story is to be hidden, here and in the two filters below; a mask of 0
  // hides nothing.
  if (type_filter == 0) return false;
  const auto row = StoryContainer::Find(story_id);
  if (!row) return true;
  const bool hasScript = StoryContainerItemEx::HasScript(*row), hasBattle = StoryContainerItemEx::HasBattle(*row);
  // With neither script nor battle there is no type to compare, so such a story stays visible.
  if (!hasScript && !hasBattle) return false;
  // A story has exactly one type: with the bits of Story and Battle set, one that has both script
  // and battle is still hidden, for that needs the bit of StoryAndBattle.
  const TypeFilter type = !hasBattle ? TypeFilter::Story : hasScript ? TypeFilter::StoryAndBattle : TypeFilter::Battle;
  return (type_filter & BitOf(type)) == 0;
}

bool StoryManager::IsStateFilter(const proto::UserStoryInfo* info, uint32_t state_filter) {
  if (state_filter == 0) return false;
  if (!info) return true;
  // States add up, and one match is enough: an open new story has the bits of Open and New, so it
  // passes a mask of New alone.
  uint32_t states = BitOf(UserStoryInfoEx::IsOpen(*info) ? StateFilter::Open : StateFilter::Close);
  if (UserStoryInfoEx::IsNew(*info)) states |= BitOf(StateFilter::New);
  return (state_filter & states) == 0;
}

bool StoryManager::IsTitleFilter(const proto::UserStoryInfo& info, TitleFilter filter) {
  if (filter == TitleFilter::None) return false;
  // Asks for IsNew alone, so new battles of events pass here; IsExistNewStory puts IsMarkedAsNew
  // before it to leave them out.
  if (filter == TitleFilter::New) return !UserStoryInfoEx::IsNew(info);
  return FilterOf(ReadingOf(info.storyid)) != filter;
}

// New ones

bool StoryManager::IsExistNewStory(StoryType type, TitleFilter filter) {
  return std::ranges::any_of(PlayerStories::Of(type), [filter](const Story& story) {
    return IsMarkedAsNew(*story) && !IsTitleFilter(*story, filter);
  });
}

bool StoryManager::IsExistNewStory(StoryType type, int32_t llll) {
  return IsExistNewStory(type, llll, -1);
}

bool StoryManager::IsExistNewStory(StoryType type, int32_t llll, int32_t mm) {
  return std::ranges::any_of(PlayerStories::Of(type, llll, mm),
                             [](const Story& story) { return IsMarkedAsNew(*story); });
}

// All

bool StoryManager::IsExistStory(StoryType type, TitleFilter filter) {
  return std::ranges::any_of(PlayerStories::Of(type),
                             [filter](const Story& story) { return !IsTitleFilter(*story, filter); });
}

// With costsStamina a story needs a row whose own stamina is above 0; campaigns that make it free
// for now don't count, and a missing row means no.
bool StoryManager::IsExistStory(StoryType type, int32_t large, int32_t middle, bool costsStamina) {
  return std::ranges::any_of(PlayerStories::All(), [&](const Story& story) {
    if (!IsOf(story->storyid, type, large, middle)) return false;
    const auto row = StoryContainer::Find(story->storyid);
    return !costsStamina || (row && row->stamina > 0);
  });
}

// One story is enough, but it must be open and have no lock flag left; OnUpdateUserStoryInfo is
// less strict and takes flags as opened.
bool StoryManager::IsPlayStoryForBookId(StoryType type, int32_t llll, int32_t mm) {
  return std::ranges::any_of(PlayerStories::All(), [&](const Story& story) {
    return IsOf(story->storyid, type, llll, mm) && UserStoryInfoEx::IsOpen(*story) && story->lock_index_flags == 0;
  });
}

bool StoryManager::IsPlayStoryForBookId(int32_t bookid) {
  return IsPlayStoryForBookId(StoryId::GetStoryTypeForBookId(bookid), StoryId::LargeIdForBookId(bookid),
                              StoryId::MiddleIdForBookId(bookid));
}

bool StoryManager::IsPlayStoryForBookId(const Detail::LargeItem& item) {
  return IsPlayStoryForBookId(static_cast<StoryType>(item.x), item.llll, item.mm);
}

// Goes by the table's released stories that aren't hard, so one without a record of the player
// counts as not cleared. Where the table has none the answer is true.
bool StoryManager::IsAllClearStory(int32_t story_id, bool is_whole_chapter) {
  const auto rows =
      StoryContainerEx::Gets(StoryContainer::instance(), StoryId::GetStoryType(story_id), StoryId::LargeId(story_id),
                             is_whole_chapter ? -1 : StoryId::MiddleId(story_id), 0, true);
  return std::ranges::all_of(rows, [](const StoryRow* row) {
    const Story story = PlayerStories::Find(row->key);
    return story && UserStoryInfoEx::IsClear(*story);
  });
}

// Locks

int32_t StoryManager::GetSeriesNum() {
  // Each series has one first book.
  return static_cast<int32_t>(
      StoryBookContainerEx::Gets(StoryBookContainer::instance(), StoryType::MainQuest, -1, 1, true).size());
}

// The first series needs no flag, and ignore_flag passes over it for the others; the top story
// must be open in any case.
bool StoryManager::IsUnlockSeries(int32_t series, bool ignore_flag) {
  if (series > 1 && !ignore_flag) {
    const auto chosen = DiffResultDataManagerGen::Current().user_flag().Find(FlagType::StoryMainSeriesOpen, 0);
    // Bit number series is asked: series 3 needs the bit worth 8. From 64 on the answer is no
    // before the shift, as C++ leaves a shift by the full width of a number undefined.
    if (!chosen || series >= 64 || (chosen->flag >> series & 1) == 0) return false;
  }
  const Story first = PlayerStories::Find(StoryId::CreateSeriesTopStoryId(series));
  return first && UserStoryInfoEx::IsOpen(*first);
}

// A server that speaks of no type at all locks none.
bool StoryManager::IsStoryTypeLock(StoryType type) {
  const auto& player = DiffResultDataManagerGen::Current();
  return player.user_story_type().Count() > 0 && !player.user_story_type().Find(type);
}

std::string StoryManager::GetStroyTypeLockMessage(StoryType type) {
  if (!IsStoryTypeLock(type)) return "";
  return OpenConditionTextContainerEx::GetText(OpenConditionTextContainer::instance(), OpenConditionTextType::Story,
                                               static_cast<int32_t>(type));
}

bool StoryManager::CheckStoryTypeLock(StoryType type, bool show_message) {
  const bool isLocked = IsStoryTypeLock(type);
  if (isLocked && show_message) PageManager::instance()->OpenSystemMessageBelt(GetStroyTypeLockMessage(type));
  return isLocked;
}

std::string StoryManager::GetOpenConditionFromBookId(int32_t bookid) {
  const auto rows =
      StoryContainerEx::Gets(StoryContainer::instance(), StoryId::GetStoryTypeForBookId(bookid),
                             StoryId::LargeIdForBookId(bookid), StoryId::MiddleIdForBookId(bookid), -1, true);
  if (rows.empty()) return "";
  const int32_t first = rows[0]->key; // they are sorted
  const Story story = PlayerStories::Find(first);
  // A story without a record gets flags of 0, which brings all its lines.
  return GetOpenConditionFromStoryId(first, story ? story->lock_index_flags : 0);
}

std::string StoryManager::GetOpenConditionFromStoryId(int32_t story_id, uint16_t lock_flags) {
  const auto table = OpenConditionTextContainer::instance();
  std::string conditions;
  for (int32_t line = 0; line < 3; line++) {
    if (lock_flags != 0 && (lock_flags >> line & 1) == 0) continue;
    const std::string text =
        OpenConditionTextContainerEx::GetString(table, OpenConditionTextType::Story, story_id, line);
    // The break is put in only between two texts, so an empty line in the table leaves no gap.
    if (!conditions.empty() && !text.empty()) conditions += '\n';
    conditions += text;
  }
  return conditions;
}

// Others

int32_t StoryManager::GetStoryScenarioTypesIndex(StoryType type) {
  const auto found = std::ranges::find(StoryScenarioTypes, type);
  // An unknown type gives 0, the same as the first one in the list.
  return found == StoryScenarioTypes.end() ? 0 : static_cast<int32_t>(found - StoryScenarioTypes.begin());
}

bool StoryManager::IsCanChallengeGrowQuest() {
  // Without a TutorialManager nothing is locked.
  if (TutorialManager::isValid() && TutorialManager::instance()->CheckContentLock(TutorialType::StoryGrow, false)) {
    return false;
  }
  return std::ranges::any_of(PlayerStories::Of(StoryType::Grow), [](const Story& story) {
    const int32_t chapter = StoryId::LargeId(story->storyid);
    // Plays are counted for the chapter's quest book, not for the single story, and one chapter
    // with plays left is enough.
    return GetStoryGrowRemainPlayCount(
               StoryId::BookId(static_cast<int32_t>(StoryType::Grow), chapter, StoryId::GrowQuestMiddleId)) > 0;
  });
}
