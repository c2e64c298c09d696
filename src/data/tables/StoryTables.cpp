/*
 * Selects stories and books by the parts of their ids, and reads a story's battle, scripts and
 * summary from the tables beside it. A selection first turns the leading parts into a range of
 * ids, walks the sorted rows inside it, and then tests each row with the Is... functions, which
 * also handle the parts that the range couldn't use. Release is decided by the book's schedule
 * tag, so a story is as available as its book. The battle lookups use the story's id as key,
 * together with BattleType::Story.
 */
#include "data/tables/StoryTables.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "settings/GameFacts.h"

namespace {

const TableClass<StoryContainer> stories("story");
const TableClass<StoryBookContainer> books("storybook");
const TableClass<StorySeriesContainer> series("storyseries");
const TableClass<StorySummaryContainer> summaries("storysummary");
const TableClass<StoryBattleContainer> storyBattles("storybattle");
const TableClass<StoryTowerRegulationStringContainer> towerRegulations("storytowerregulationstring");

bool Matches(int32_t wanted, int32_t given) {
  return wanted < 0 || wanted == given;
}

// The ids that begin with these numbers; those below 0 and all after them are free.
struct Ids {
  // These defaults span all 32-bit ids and stay when the first number is negative. The bounds have
  // 64 bits because the end of a range can lie beyond the largest 32-bit id.
  int64_t first = INT32_MIN;
  int64_t end = INT64_C(1) << 31;

  // Each number with how many ids it has room for.
  Ids(std::initializer_list<std::pair<int32_t, int32_t>> numbers) {
    // Each number narrows the range of the one before. For stories, 1, 1, -1 gives 100000000 to
    // 200000000, then 100010000 to 100020000, and stops there; the end is not included.
    for (int64_t start = 0; const auto& [number, room] : numbers) {
      if (number < 0) return;
      first = start += int64_t(number) * room;
      end = first + room;
    }
  }
};

// The rows are sorted by their ids.
template <class Row>
std::vector<const Row*> Select(const IntKeyContainerBase<Row>* table, const Ids& ids, auto passes) {
  std::vector<const Row*> selected;
  if (!table) return selected;
  // The binary search relies on that order, and so does stopping at the first key past the end.
  for (auto row = std::ranges::lower_bound(table->items, ids.first, {}, &Row::key);
       row != table->items.end() && row->key < ids.end; ++row) {
    // The pointers lead into the table's own items, so they hold only while those stay in place.
    if (passes(row->key)) selected.push_back(&*row);
  }
  return selected;
}

Found<BattleContent> GetBattleContent(const StoryRow& item) {
  return BattleContentContainerEx::Get(BattleContentContainer::instance(), BattleType::Story, item.key);
}

} // namespace

bool StoryUtility::IsScheduleAvailable(const StoryBookRow* book) {
  // A book without a row counts as unavailable, and so do the stories in it.
  return book && GameFacts::instance()->IsReleasedScheduleTag(book->scheduleTag);
}

bool StoryUtility::IsScheduleAvailable(int32_t story_id) {
  return IsScheduleAvailableForBookId(StoryId::BookId(story_id));
}

bool StoryUtility::IsScheduleAvailableForBookId(int32_t book_id) {
  return IsScheduleAvailable(StoryBookContainer::Find(book_id));
}

StoryContainerEx::Rows StoryContainerEx::Gets(const StoryContainer* self, int32_t x, int32_t llll, int32_t mm,
                                              int32_t hard, bool is_schedule) {
  const Ids ids{{x, StoryId::CategoryNum}, {llll, StoryId::LargeNum}, {mm, StoryId::BookNum}};
  return Select(self, ids, [&](int32_t id) {
    // The range alone isn't enough: with 1, -1, 2 it covers the whole type, and IsMiddle picks the
    // second book of each series. A negative x switches off llll, mm and hard too, leaving just
    // the schedule test.
    const bool isWanted = x < 0 || (IsCategory(id, x) && IsLarge(id, llll) && IsMiddle(id, mm) && IsHard(id, hard));
    return isWanted && IsSchedule(id, is_schedule);
  });
}

bool StoryContainerEx::IsCategory(int32_t story_id, int32_t x) {
  // Unlike the tests below, this one has no "any": a negative x must be handled before the call,
  // as Gets does.
  return x == StoryId::CategoryId(story_id);
}
bool StoryContainerEx::IsLarge(int32_t story_id, int32_t llll) {
  return Matches(llll, StoryId::LargeId(story_id));
}
bool StoryContainerEx::IsMiddle(int32_t story_id, int32_t mm) {
  return Matches(mm, StoryId::MiddleId(story_id));
}
bool StoryContainerEx::IsHard(int32_t story_id, int32_t hard) {
  // Any number above 0 asks for hard ones. The type isn't looked at: 100010281 is hard because its
  // ss, 81, is at least 80.
  return hard < 0 || (hard != 0) == StoryUtility::IsHard(story_id);
}
bool StoryContainerEx::IsSchedule(int32_t story_id, bool is_schedule) {
  // Without the flag the book isn't looked up, so stories whose book is missing are kept.
  return !is_schedule || StoryUtility::IsScheduleAvailable(story_id);
}

StoryContainerEx::Rows StoryContainerEx::Gets(const StoryContainer* self, StoryType story_type, int32_t llll,
                                              int32_t mm, int32_t hard, bool is_schedule) {
  return Gets(self, static_cast<int32_t>(story_type), llll, mm, hard, is_schedule);
}

StoryBookContainerEx::Rows StoryBookContainerEx::Gets(const StoryBookContainer* self, int32_t x, int32_t llll,
                                                      int32_t mm, bool is_schedule) {
  // A book id ends with mm, so the last room is 1: 1, 1, 2 gives the range from 1000102 to
  // 1000103, a single book.
  const Ids ids{{x, StoryId::BookCategoryNum}, {llll, ConstGen::StoryIdGroupMNum}, {mm, 1}};
  return Select(self, ids, [&](int32_t id) {
    const bool isWanted = x < 0 || (IsCategory(id, x) && IsLarge(id, llll) && IsMiddle(id, mm));
    return isWanted && IsSchedule(id, is_schedule);
  });
}

bool StoryBookContainerEx::IsCategory(int32_t book_id, int32_t x) {
  return x == StoryId::CategoryIdForBookId(book_id);
}
bool StoryBookContainerEx::IsLarge(int32_t book_id, int32_t llll) {
  return Matches(llll, StoryId::LargeIdForBookId(book_id));
}
bool StoryBookContainerEx::IsMiddle(int32_t book_id, int32_t mm) {
  return Matches(mm, StoryId::MiddleIdForBookId(book_id));
}
bool StoryBookContainerEx::IsSchedule(int32_t book_id, bool is_schedule) {
  return !is_schedule || StoryUtility::IsScheduleAvailableForBookId(book_id);
}

StoryBookContainerEx::Rows StoryBookContainerEx::Gets(const StoryBookContainer* self, StoryType story_type,
                                                      int32_t llll, int32_t mm, bool is_schedule) {
  return Gets(self, static_cast<int32_t>(story_type), llll, mm, is_schedule);
}

Found<BattleWaveContainer::Item> StoryContainerItemEx::GetBattleWaves(const StoryRow& item) {
  return BattleWaveContainerEx::Get(BattleWaveContainer::instance(), BattleType::Story, item.key);
}

Found<BattleWave> StoryContainerItemEx::GetBattleWave(const StoryRow& item, int32_t wave) {
  return BattleWaveContainerEx::Get(BattleWaveContainer::instance(), BattleType::Story, item.key, wave);
}

bool StoryContainerItemEx::HasBattle(const StoryRow& item) {
  return GetBattleWaves(item) != nullptr;
}

bool StoryContainerItemEx::HasScript(const StoryRow& item) {
  // The row's own flags come first and spare the lookup of the waves. A story without waves has no
  // script beyond these.
  if (item.hasScriptIntro || item.hasScriptOutro) return true;
  const auto waves = GetBattleWaves(item);
  return waves && BattleWaveContainerItemEx::HasScript(*waves);
}

bool StoryContainerItemEx::HasNpcDeck(const StoryRow* item) {
  return item && item->battleNpcid != 0;
}

const std::string& StoryContainerItemEx::AddedMessage(const StoryRow& item) {
  return item.main;
}

FavoritePlace StoryContainerItemEx::GetPlace(const StoryRow& item, FavoritePlace error) {
  const auto content = GetBattleContent(item);
  // The caller's error value comes back only when there is no battle content for the story; a
  // place that is stored there is returned as it is.
  return content ? content->place : error;
}

int32_t StoryContainerItemEx::GetRegulationId(const StoryRow& item, int32_t error) {
  const auto content = GetBattleContent(item);
  return content ? content->regulationid : error;
}

const std::string& SummaryContainer::Get(int32_t story_id) {
  // Static, because the function returns a reference that must outlive the call.
  static const std::string none;
  const auto row = StorySummaryContainer::Find(story_id);
  return row ? row->summary : none;
}
