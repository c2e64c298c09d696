/*
 * Builds the entries that the story lists show, from the story books, the events and the player's
 * progress. The constructors look everything up once, so an entry is a snapshot and must be built
 * anew when the progress changes. A tower floor instead keeps its table row and the player's
 * record and answers from them when asked.
 */
#include "game/story/StoryItems.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/story/StoryUtility.h"
#include "records/player/Story.h"

namespace Detail {

LargeItem::LargeItem(StoryType x, int32_t llll, int32_t mm, bool isClear)
    : x(static_cast<int32_t>(x)), llll(llll), mm(mm), isClear(isClear) {
  // Tries the exact book first and then book 0 of the chapter; the first one found ends the
  // constructor. this->x is the number, as the parameter x hides the member.
  if (SetBook(StoryId::BookId(this->x, llll, mm)) || SetBook(StoryId::BookId(this->x, llll, 0))) return;
  const auto event = DiffResultDataManagerGen::Current().event_top_cache().Find(llll);
  // Just events of the World sort lend their name; others without a book stay untitled.
  if (EventTopCacheInfoEx::GetEventStoryType(event.get()) == EventStoryType::World) title = event->name;
}

LargeItem::LargeItem(int32_t bookid, bool isClear)
    : x(StoryId::CategoryIdForBookId(bookid)), llll(StoryId::LargeIdForBookId(bookid)), isClear(isClear) {
  SetBook(bookid);
}

bool LargeItem::SetBook(int32_t bookid) {
  const auto book = StoryBookContainer::Find(bookid);
  // Changes nothing when the book is missing, so the caller can try another one.
  if (!book) return false;
  title = book->title;
  sub = book->Sub;
  // A book without a sort number is ordered by its key.
  sortid = book->sortid != 0 ? book->sortid : book->key;
  return true;
}

MiddleItem::MiddleItem(StoryType x, int32_t llll, int32_t mm, bool isHard)
    : x(static_cast<int32_t>(x)), llll(llll), mm(mm) {
  StoryUtility::GetStoryNum(this->x, llll, mm, isHard, total, story_num, clear_num, comp_num);
}

int32_t TowerSmallItem::storyId() const {
  return storyItem ? storyItem->key : 0;
}

bool TowerSmallItem::isClear() const {
  // A floor without a record counts as neither cleared nor open.
  return storyInfo && UserStoryInfoEx::IsClear(*storyInfo);
}

bool TowerSmallItem::isOpen() const {
  return storyInfo && UserStoryInfoEx::IsOpen(*storyInfo);
}

} // namespace Detail
