// The lists of chapters, books and stories.
#include <algorithm>
#include <tuple>

#include "cards/CardManager.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/math/StableSort.h"
#include "engine/text/Collator.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/session/GameManager.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "game/tutorials/TutorialManager.h"
#include "settings/OutGameSettings.h"

using Detail::LargeItem;
using Detail::LargeItems;

namespace {

// Keeps the order in which things were first seen. It searches the whole list each time, which
// suits short lists of chapters and books.
template <class T>
void AddNew(std::vector<T>& list, const T& item) {
  if (std::ranges::find(list, item) == list.end()) list.push_back(item);
}

// The field is a pointer to a member. Entries with equal values keep their order.
void Sort(auto& items, auto field) {
  engine::StableSort(items, [field](const auto& a, const auto& b) { return a.*field < b.*field; });
}
// Compares the other way round instead of reversing a sorted list, so that equal entries still
// keep their order.
void SortDown(auto& items, auto valueOf) {
  engine::StableSort(items, [valueOf](const auto& a, const auto& b) { return valueOf(a) > valueOf(b); });
}

int32_t IdOf(const StoryManager::Story& story) {
  return story->storyid;
}

// Someone, or some group, with stories of its own.
struct Person {
  int32_t id = 0;
  int32_t mm = 0; // the first book with something to play, or else the last one
  bool isToPlay = false;
};

// Gathers the stories by character or group, one entry for each, in the order in which they first
// appear. isKnown leaves out whole stories, so someone whose stories all fail it doesn't appear.
std::vector<Person> FindPeople(StoryType type, StoryManager::TitleFilter filter, auto isKnown) {
  std::vector<Person> people;
  for (const auto& story : PlayerStories::Of(type)) {
    if (!isKnown(story->storyid) || StoryManager::IsTitleFilter(*story, filter)) continue;
    const int32_t id = StoryId::LargeId(story->storyid);
    auto person = std::ranges::find(people, id, &Person::id);
    if (person == people.end()) person = people.insert(people.end(), {.id = id});
    // The first story to be played fixes the book. Until then each story moves it on: with book 1
    // cleared, book 2 open and book 3 after it, the entry stays at 2; with all cleared it ends at
    // 3.
    if (person->isToPlay) continue;
    person->mm = StoryId::MiddleId(story->storyid);
    // A closed story isn't to be played, though it isn't cleared either.
    person->isToPlay = !UserStoryInfoEx::IsClear(*story) && UserStoryInfoEx::IsOpen(*story);
  }
  return people;
}

void SortPeople(LargeItems& items, StoryManager::TitleFilter filter) {
  // Filters up to New sort by ID, the later ones by reading. This depends on the order of
  // TitleFilter's values, and the readings must have been filled in before.
  if (filter <= StoryManager::TitleFilter::New) return Sort(items, &LargeItem::llll);
  engine::StableSort(items, [](const LargeItem& a, const LargeItem& b) {
    return engine::Collator::Japanese().Compare(a.ruby, b.ruby) < 0;
  });
}

// Whether quests have a place for the event now. Some are announced there, others only appear when they begin.
bool IsListed(const proto::EventTopCacheInfo& event) {
  const bool isAnnounced = !event.stories.empty() || !event.story_republishes.empty() || !event.raids.empty() ||
                           !event.guild_battles.empty() || !event.worlds.empty() || !event.recapture_battle.empty() ||
                           !event.flood_coops.empty() || !event.limited_pvps.empty();
  // An event with any of these parts is judged by IsAvailable alone, even if it has competitions
  // as well.
  if (isAnnounced) return EventTopCacheInfoEx::IsAvailable(event);
  const bool isOther = !event.competitions.empty() || EventTopCacheInfoEx::IsNewAdditionalStoryEvent(&event);
  return isOther && EventTopCacheInfoEx::IsOpen(event);
}

// Those that are played come first, then those that are over, then those to come; the later ones first.
auto EventOrder(const proto::EventTopCacheInfo& event) {
  const int64_t start = event.main_schedule.start_time;
  // 0 is open, 1 has started but isn't open any more, 2 is still to start. IsOpen must be asked
  // first, since an open event has started, too.
  const int32_t stage = EventTopCacheInfoEx::IsOpen(event) ? 0 : ScheduleSimpleEx::Available(start, 0) ? 1 : 2;
  // Compared from left to right: stage, then sort_order, then the start. Of two open events with
  // the same sort_order that start at 100 and 200, the keys end in -100 and -200, so the one from
  // 200 comes first.
  return std::tuple(stage, event.sort_order, -start);
}

StoryContainerEx::Rows TowerRows() {
  return StoryContainerEx::Gets(StoryContainer::instance(), StoryType::TowerQuest, -1, -1, -1, true);
}

StoryManager::Story MakeStory(int32_t storyid, StoryState state) {
  // Belongs to the list alone and isn't added to the player's records. Apart from ID and state it
  // holds default values.
  return std::make_shared<proto::UserStoryInfo>(
      proto::UserStoryInfo{.storyid = storyid, .state = state, .rewards = {}});
}

// The book says that more will follow.
bool IsToBeContinued(StoryType type, int32_t llll, int32_t mm) {
  const auto book = StoryBookContainer::Find(StoryId::BookId(static_cast<int32_t>(type), llll, mm));
  // Without a book, nothing more is promised.
  return book && book->EndFlag == 0;
}

} // namespace

// Chapters

const LargeItems& StoryManager::GetLargeItems(StoryType type) {
  // The functions for chapters share largeItems and return a reference to it. The next call of any
  // of them replaces the contents, so a caller who needs two lists must copy the first.
  // GetIndexLargeList searches whatever was filled last.
  largeItems.clear();
  std::vector<int32_t> chapters;
  // A chapter has many stories but gets one entry.
  for (const auto& story : PlayerStories::Of(type)) AddNew(chapters, StoryId::LargeId(story->storyid));
  for (const int32_t llll : chapters) largeItems.emplace_back(type, llll, StoryId::GrowQuestMiddleId, true);
  Sort(largeItems, &LargeItem::llll);
  return largeItems;
}

const LargeItems& StoryManager::GetEventLargeItems() {
  largeItems.clear();
  // Events are chosen and sorted before the entries are made, because a LargeItem doesn't hold the
  // schedule that EventOrder needs.
  std::vector<std::shared_ptr<proto::EventTopCacheInfo>> events;
  for (const auto& event : PlayerStories::Events()) {
    if (IsListed(*event)) events.push_back(event);
  }
  engine::StableSort(events, [](const auto& a, const auto& b) { return EventOrder(*a) < EventOrder(*b); });
  for (const auto& event : events) {
    largeItems.emplace_back(StoryType::Event, event->event_topid, EVENT_STORY_MIDDLE_NUM, true);
  }
  return largeItems;
}

const LargeItems& StoryManager::GetAuctionLargeItems() {
  largeItems.clear();
  for (const auto& event : PlayerStories::Events()) {
    // Every event with competitions is taken, whether open or not, in the order of the records.
    if (event->competitions.empty()) continue;
    largeItems.emplace_back(StoryType::Event, event->event_topid, EVENT_STORY_MIDDLE_NUM, true);
  }
  return largeItems;
}

const LargeItems& StoryManager::GetStoryScenarioLargeItems() {
  largeItems.clear();
  std::vector<int32_t> books;
  for (const auto& story : PlayerStories::All()) {
    const StoryType type = StoryId::GetStoryType(story->storyid);
    if (std::ranges::find(StoryScenarioTypes, type) == StoryScenarioTypes.end()) continue;
    // Of events, just the book with the story counts; battles and bosses are left out. The other
    // scenario types count with all their books.
    const bool isRead = type != StoryType::Event || StoryId::MiddleId(story->storyid) == EVENT_STORY_MIDDLE_NUM;
    // Collected by book and not by chapter, so a chapter can appear several times, each time with
    // another mm.
    if (isRead) AddNew(books, StoryId::BookId(story->storyid));
  }
  for (const int32_t book : books) {
    largeItems.emplace_back(StoryId::GetStoryTypeForBookId(book), StoryId::LargeIdForBookId(book),
                            StoryId::MiddleIdForBookId(book), true);
  }
  Sort(largeItems, &LargeItem::llll);
  return largeItems;
}

const LargeItems& StoryManager::GetCharacterStoryLargeItems(StoryType type, TitleFilter filter) {
  largeItems.clear();
  const GameManager& game = *GameManager::instance();
  const auto isKnown = [&](int32_t story_id) {
    const auto book = StoryBookContainer::Find(StoryId::BookId(story_id));
    // A book that isn't in the tables doesn't hide its story, but one whose schedule tag isn't
    // released does. The player must also own a card of the character.
    return (!book || game.IsReleasedScheduleTag(book->scheduleTag)) &&
           PlayerStories::HasCardOf(StoryId::CharaId(story_id));
  };
  for (const Person& person : FindPeople(type, filter, isKnown)) {
    const auto chara = CharaContainer::Find(person.id);
    // Both of the character's tags must be released, on top of the book's tag that isKnown has
    // checked.
    if (!chara || !game.IsReleasedScheduleTag(chara->scheduleTag) || !game.IsReleasedScheduleTag(chara->scheduleTag2)) {
      continue;
    }
    // The reading is set on the new entry at once, as SortPeople below may order by it.
    largeItems.emplace_back(type, person.id, person.mm, person.isToPlay).ruby = PlayerStories::ReadingOf(*chara);
  }
  SortPeople(largeItems, filter);
  return largeItems;
}

const LargeItems& StoryManager::GetSideStoryLargeItems(StoryType type, TitleFilter filter) {
  largeItems.clear();
  for (const Person& person : FindPeople(type, filter, [](int32_t) { return true; })) {
    // Groups open on book 1; the book that FindPeople found isn't used, unlike with characters.
    // The reference holds until the next entry is added, so the reading must be set within this
    // round.
    LargeItem& item = largeItems.emplace_back(type, person.id, 1, person.isToPlay);
    if (const auto organization = CharaOrganizationContainer::Find(person.id)) item.ruby = organization->ruby;
  }
  SortPeople(largeItems, filter);
  return largeItems;
}

const LargeItems& StoryManager::GetEventStoryLargeItems(StoryType type) {
  largeItems.clear();
  std::vector<int32_t> chapters;
  // Guild raids of one sort share an entry, so each sort is shown once. Stories with the flags 1,
  // 2 and 1 show the first two and skip the third; other events have flag 0, which matches nothing
  // and is never skipped here.
  int32_t shownRaids = 0; // a bit each
  for (const auto& story : PlayerStories::Of(type)) {
    const int32_t book = StoryId::BookId(story->storyid);
    const int32_t raid = StoryUtility::GetGuildRaidBookFlag(book);
    // Checked before the bit is set, so a story without a book can't use up the place of its raid.
    if (!StoryBookContainer::Find(book) || (raid & shownRaids) != 0) continue;
    shownRaids |= raid;
    AddNew(chapters, StoryId::LargeId(story->storyid));
  }
  for (const int32_t llll : chapters) largeItems.emplace_back(type, llll, EVENT_STORY_MIDDLE_NUM, true);
  SortDown(largeItems, [](const LargeItem& item) { return item.sortid; });
  return largeItems;
}

const LargeItems& StoryManager::GetTowerQuestLargeItems() {
  largeItems.clear();
  // The rows come from the tables and not from the player's records, so towers that the player
  // hasn't begun are listed as well.
  for (const StoryRow* row : TowerRows()) {
    const int32_t llll = StoryId::LargeId(row->key);
    if (std::ranges::find(largeItems, llll, &LargeItem::llll) != largeItems.end()) continue;
    // The first row of a tower decides which book it opens on.
    largeItems.emplace_back(StoryType::TowerQuest, llll, StoryId::MiddleId(row->key), true);
  }
  Sort(largeItems, &LargeItem::sortid);
  return largeItems;
}

const Detail::SeriesItems& StoryManager::GetTowerQuestSeriesItems() {
  seriesItems.clear();
  for (const StoryRow* row : TowerRows()) {
    const int32_t llll = StoryId::LargeId(row->key);
    if (std::ranges::find(seriesItems, llll, &Detail::SeriesItem::llll) != seriesItems.end()) continue;
    // Keeps the order of the tables, without sorting. The title stays empty and sortid 0, so
    // callers get no more than the type and chapter.
    seriesItems.push_back({.x = StoryType::TowerQuest, .llll = llll, .title = {}});
  }
  return seriesItems;
}

// Books

const Detail::MiddleItems& StoryManager::GetMiddleItems(StoryType type, int32_t llll, bool is_hard,
                                                        bool add_coming_soon, uint32_t type_filter,
                                                        uint32_t state_filter) {
  // Shared by all calls, as largeItems is: the reference shows the new books after the next call.
  middleItems.clear();
  // In the prologue the player's records aren't consulted: the one book is that of the tutorial's
  // story, whatever was asked for.
  if (TutorialManager::isPrologue()) {
    const int32_t first = OutGameSettings::Current().tutorial.StoryId;
    middleItems.emplace_back(StoryId::GetStoryType(first), StoryId::LargeId(first), StoryId::MiddleId(first), false);
    return middleItems;
  }

  // Whether a book is open is asked of all its stories, whether it is shown just of those that
  // pass the filters. A book with one open story that is filtered out and one closed story that
  // passes is therefore listed.
  std::vector<int32_t> shown, open;
  for (const auto& story : PlayerStories::Of(type, llll)) {
    const int32_t mm = StoryId::MiddleId(story->storyid);
    if (UserStoryInfoEx::IsOpen(*story)) AddNew(open, mm);
    // The filter functions return true for what is to be hidden, so both must be false.
    if (!IsTypeFilter(story->storyid, type_filter) && !IsStateFilter(story.get(), state_filter)) AddNew(shown, mm);
  }
  for (const int32_t mm : shown) {
    const bool isOpen = std::ranges::find(open, mm) != open.end();
    // The number for what is to come is kept for the entry added below and isn't taken from a
    // record.
    if (mm != COMING_SOON_NUM && isOpen) middleItems.emplace_back(type, llll, mm, is_hard);
  }
  // The check for an empty list is needed, as the greatest of no books isn't defined.
  if (type == StoryType::MainQuest && add_coming_soon && !middleItems.empty()) {
    const int32_t mm = std::ranges::max(middleItems, {}, &Detail::MiddleItem::mm).mm;
    // Story 1 of the highest listed book stands for that book in the check. The extra entry needs
    // both a book that promises more and a positive answer from IsAllClearStory.
    const int32_t first = StoryId::CreateStoryId(static_cast<int32_t>(type), llll, mm, 1);
    if (IsToBeContinued(type, llll, mm) && IsAllClearStory(first, true)) {
      middleItems.emplace_back(type, llll, COMING_SOON_NUM, is_hard).isComingSoon = true;
    }
  }
  SortDown(middleItems, [](const Detail::MiddleItem& item) { return item.mm; });
  return middleItems;
}

// Stories

const Detail::SmallItems& StoryManager::GetSmallItems(StoryType type, int32_t llll, int32_t mm, bool add_coming_soon,
                                                      uint32_t type_filter, uint32_t state_filter) {
  smallItems.clear();
  if (TutorialManager::isPrologue()) {
    // As with the books, the prologue knows a single story, here in a record made for it with the
    // state None.
    smallItems.push_back(MakeStory(OutGameSettings::Current().tutorial.StoryId, StoryState::None));
    return smallItems;
  }

  // All events of a sort of guild raid share one chapter.
  const int32_t x = static_cast<int32_t>(type);
  // Asked with book 0, so the flag belongs to the chapter as a whole. It is 0 for anything that is
  // no guild raid.
  const int32_t raid = type == StoryType::Event ? StoryUtility::GetGuildRaidBookFlag(StoryId::BookId(x, llll, 0)) : 0;
  for (const auto& story : PlayerStories::Of(type, llll)) {
    const int32_t id = story->storyid, book = StoryId::MiddleId(id);
    // Ordinary chapters need the exact book. In a guild raid, mm is where the event begins: later
    // books belong to it as long as they carry the same flag, and the first number of the next
    // sort is kept out by that flag.
    const bool isOfBook =
        raid == 0 ? book == mm : book >= mm && StoryUtility::GetGuildRaidBookFlag(StoryId::BookId(id)) == raid;
    // Hard stories have their own list in GetHardSmallItems.
    if (!isOfBook || StoryUtility::IsHard(id)) continue;
    if (!IsTypeFilter(id, type_filter) && !IsStateFilter(story.get(), state_filter)) smallItems.push_back(story);
  }
  if (add_coming_soon && (type == StoryType::Chara || type == StoryType::Side) && IsToBeContinued(type, llll, mm)) {
    // The made story takes a number kept for this, so it can't be mistaken for one to be played.
    // It appears when the book promises more and IsAllClearStory agrees, and the filters don't
    // apply to it.
    const int32_t next = StoryId::CreateStoryId(x, llll, mm, COMING_SOON_NUM);
    if (IsAllClearStory(next, false)) smallItems.push_back(MakeStory(next, StoryState::None));
  }
  // Highest ID first. The added story is sorted along with the others, so its place follows from
  // its number.
  SortDown(smallItems, IdOf);
  return smallItems;
}

const Detail::SmallItems& StoryManager::GetHardSmallItems(StoryType type, int32_t llll, int32_t mm) {
  smallItems.clear();
  // Unlike GetSmallItems, this takes exactly the book asked for, without joining guild raids, and
  // knows no filters.
  for (const auto& story : PlayerStories::Of(type, llll, mm)) {
    if (StoryUtility::IsHard(story->storyid)) smallItems.push_back(story);
  }
  SortDown(smallItems, IdOf);
  return smallItems;
}

const Detail::SmallItems& StoryManager::GetEventSmallItems(int32_t llll, int32_t mm, bool is_hard) {
  smallItems.clear();
  for (const auto& story : PlayerStories::Of(StoryType::Event, llll, mm)) {
    // The list holds either the hard stories or the others, never both.
    if (StoryUtility::IsHard(story->storyid) == is_hard) smallItems.push_back(story);
  }
  SortDown(smallItems, IdOf);
  return smallItems;
}

Detail::TowerSmallItems StoryManager::GetTowerQuestSmallItems(int32_t llll) {
  Detail::TowerSmallItems floors;
  for (const StoryRow* row : TowerRows()) {
    // Floors come from the tables; the player's record is attached where there is one and is null
    // elsewhere.
    if (StoryId::LargeId(row->key) == llll) floors.push_back({row, PlayerStories::Find(row->key)});
  }
  // Sorted before smallItems is filled, so that both lists have the same order and an index from
  // GetIndexSmallList fits the returned floors.
  SortDown(floors, [](const Detail::TowerSmallItem& floor) { return floor.storyId(); });
  smallItems.clear();
  for (const Detail::TowerSmallItem& floor : floors) {
    // smallItems may not hold null, since IdOf reads each entry; a floor that wasn't reached
    // therefore gets a closed record of its own.
    smallItems.push_back(floor.storyInfo ? floor.storyInfo : MakeStory(floor.storyId(), StoryState::Close));
  }
  return floors;
}

int32_t StoryManager::GetIndexLargeList(int32_t story_id) const {
  // Searches the list as it was last filled, so the matching Get function must run first; -1 means
  // that the chapter isn't in it. The book isn't compared, so where a chapter appears several
  // times, its first entry is found.
  const auto found = std::ranges::find_if(largeItems, [&](const LargeItem& item) {
    return item.x == StoryId::CategoryId(story_id) && item.llll == StoryId::LargeId(story_id);
  });
  return found == largeItems.end() ? -1 : static_cast<int32_t>(found - largeItems.begin());
}

int32_t StoryManager::GetIndexMiddleList(int32_t story_id) const {
  const auto found = std::ranges::find_if(middleItems, [&](const Detail::MiddleItem& item) {
    // Compares type, chapter and book together as one book ID, so a list left over from another
    // chapter gives -1 and not a wrong place.
    return StoryId::BookId(item.x, item.llll, item.mm) == StoryId::BookId(story_id);
  });
  return found == middleItems.end() ? -1 : static_cast<int32_t>(found - middleItems.begin());
}

int32_t StoryManager::GetIndexSmallList(int32_t story_id) const {
  // Finds the exact story, among made records as well, so floors that weren't reached have an
  // index, too.
  const auto found = std::ranges::find(smallItems, story_id, IdOf);
  return found == smallItems.end() ? -1 : static_cast<int32_t>(found - smallItems.begin());
}
