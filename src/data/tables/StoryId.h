#pragma once

#include <cstdint>
#include <memory>

#include "records/ConstGen.h"
#include "records/enums/Battle.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"
#include "records/enums/Story.h"

namespace cache {
struct EventBossTicketCache;
}

// The id of a story says where it stands: its type x, its series, event or character llll, its book mm there, and its
// number ss in the book, from 80 on for the hard ones. 100010203 is the third story in the second book of the first
// series of the main quest (1 0001 02 03).
//
// A book's id is the story's without ss; a series' id is x and llll; an event's id is llll and mm.
namespace StoryId {

// How many stories a book, a series and a type have room for, and how many books a type.
inline constexpr int32_t BookNum = ConstGen::StoryIdGroupSNum;
inline constexpr int32_t LargeNum = BookNum * ConstGen::StoryIdGroupMNum;
inline constexpr int32_t CategoryNum = LargeNum * ConstGen::StoryIdGroupLNum;
inline constexpr int32_t BookCategoryNum = CategoryNum / BookNum;

inline constexpr int32_t CharaStoryMiddleId = 1;
inline constexpr int32_t GrowQuestMiddleId = 0;

// From the id of a story.
constexpr int32_t CategoryId(int32_t story_id) {
  return story_id / CategoryNum;
}
constexpr StoryType GetStoryType(int32_t story_id) {
  return static_cast<StoryType>(CategoryId(story_id));
}
constexpr int32_t LargeId(int32_t story_id) {
  return story_id / LargeNum % ConstGen::StoryIdGroupLNum;
}
constexpr int32_t CharaId(int32_t story_id) {
  return LargeId(story_id);
}
constexpr int32_t SeriesId(int32_t story_id) { // without the type
  return LargeId(story_id);
}
constexpr int32_t MiddleId(int32_t story_id) {
  return story_id / BookNum % ConstGen::StoryIdGroupMNum;
}
constexpr int32_t SmallId(int32_t story_id) {
  return story_id % BookNum;
}
constexpr int32_t BookId(int32_t story_id) {
  return story_id / BookNum;
}
constexpr int32_t DungeonId(int32_t story_id) { // the id of the event
  return BookId(story_id) % BookCategoryNum;
}

// From the id of a book.
constexpr int32_t CategoryIdForBookId(int32_t book_id) {
  return book_id / BookCategoryNum % ConstGen::StoryIdGroupXNum;
}
constexpr StoryType GetStoryTypeForBookId(int32_t book_id) {
  return static_cast<StoryType>(CategoryIdForBookId(book_id));
}
constexpr int32_t LargeIdForBookId(int32_t book_id) {
  return book_id / ConstGen::StoryIdGroupMNum % ConstGen::StoryIdGroupLNum;
}
constexpr int32_t MiddleIdForBookId(int32_t book_id) {
  return book_id % ConstGen::StoryIdGroupMNum;
}

// From the id of a series.
constexpr int32_t CategoryIdForSeriesId(int32_t series_id) {
  return series_id / ConstGen::StoryIdGroupLNum % ConstGen::StoryIdGroupXNum;
}
constexpr StoryType GetStoryTypeForSeriesId(int32_t series_id) {
  return static_cast<StoryType>(CategoryIdForSeriesId(series_id));
}
constexpr int32_t LargeIdForSeriesId(int32_t series_id) {
  return series_id % ConstGen::StoryIdGroupLNum;
}

// Ids out of their parts.
constexpr int32_t CreateStoryId(int32_t x, int32_t llll, int32_t mm, int32_t ss) {
  return x * CategoryNum + llll * LargeNum + mm * BookNum + ss;
}
constexpr int32_t CreateStoryId(int32_t book_id, int32_t ss) {
  return book_id * BookNum + ss;
}
constexpr int32_t BookId(int32_t x, int32_t llll, int32_t mm) {
  return x * BookCategoryNum + llll * ConstGen::StoryIdGroupMNum + mm;
}
constexpr int32_t SeriesId(int32_t x, int32_t llll) {
  return x * ConstGen::StoryIdGroupLNum + llll;
}
constexpr int32_t EventId(int32_t llll, int32_t mm) {
  return llll * ConstGen::StoryIdGroupMNum + mm;
}
constexpr int32_t EventTopId(int32_t llll) {
  return llll;
}
constexpr int32_t EventTopIdbyEventId(int32_t event_id) {
  return event_id / ConstGen::StoryIdGroupMNum;
}
constexpr int32_t CharaBookId(int32_t chara_id) {
  return BookId(static_cast<int32_t>(StoryType::Chara), chara_id, CharaStoryMiddleId);
}
// The first story of a series of the main quest.
constexpr int32_t CreateSeriesTopStoryId(int32_t llll) {
  return CreateStoryId(static_cast<int32_t>(StoryType::MainQuest), llll, 1, 1);
}
inline constexpr int32_t MainQuestDefaultStoryId = CreateSeriesTopStoryId(1);

constexpr bool IsMainStory(int32_t story_id) {
  return GetStoryType(story_id) == StoryType::MainQuest;
}
constexpr bool IsGrow(int32_t story_id) {
  return GetStoryType(story_id) == StoryType::Grow;
}
constexpr bool IsEvent(int32_t story_id) {
  return GetStoryType(story_id) == StoryType::Event;
}
constexpr bool IsTower(int32_t story_id) {
  return GetStoryType(story_id) == StoryType::TowerQuest;
}
constexpr bool IsStoryHard(int32_t story_id) {
  return IsMainStory(story_id) && SmallId(story_id) >= ConstGen::StoryIdGroupSHard;
}
constexpr bool IsEventHard(int32_t story_id) {
  return IsEvent(story_id) && SmallId(story_id) >= ConstGen::StoryIdGroupSHard;
}

ContentType GetContentType(int32_t story_id); // -1 for a type without a content of its own
WorkerType GetWorkerType(int32_t story_id);   // the kind of its battles
const char* ResumeStoryName(int32_t story_id);

// How many tickets it takes to skip the story.
int32_t GetUseStorySkipTicketNum(int32_t story_id);
// Of the story's event and that boss; null when there is none.
std::shared_ptr<const cache::EventBossTicketCache> GetTicketCache(int32_t story_id, BossType boss_type);
// The event has a boss that takes no tickets.
bool IsNoTicketEventBoss(int32_t event_topid);

} // namespace StoryId
