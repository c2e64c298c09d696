#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/BattleTables.h"
#include "data/tables/RowTables.h"
#include "records/ConstGen.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"
#include "records/enums/Story.h"

// The stories with their books and series. StoryId.h tells what their ids are made of.

struct StoryRow {
  int32_t key = 0; // the story's id
  std::string title;
  std::string main;
  std::string sub;
  std::string indexName; // by which the ranks of characters name the story that they open
  int32_t imageid = 0;
  int32_t stamina = 0;
  bool hasScriptIntro = false; // talk before and after the battle
  bool hasScriptOutro = false;
  int32_t battleNpcid = 0; // the deck that the game lends for the battle
  BossType bossType{};
  int32_t subgoalid1 = 0;
  int32_t subgoalid2 = 0;
  int32_t subgoalid3 = 0;

  DESCRIBE(StoryRow, key, title, main, sub, indexName, imageid, stamina, hasScriptIntro, hasScriptOutro, battleNpcid,
           bossType, subgoalid1, subgoalid2, subgoalid3)
};
using StoryContainer = IntKeyContainerBase<StoryRow>;

struct StoryBookRow {
  int32_t key = 0; // the book's id
  std::string title;
  int32_t volume = 0;
  std::string series;
  std::string Main;
  std::string Sub;
  std::string label;
  int32_t sortid = 0;
  int32_t EndFlag = 0;
  int32_t imageid = 0;
  int32_t bgid = 0;
  EventPageBackgroundType bgtype{};
  bool bgmask = false;
  int32_t bgcardid = 0;
  int32_t bgcardid2 = 0;
  int32_t bgcardid3 = 0;
  int32_t bgcardid4 = 0;
  std::string summary;
  std::string scheduleTag; // releases it

  DESCRIBE(StoryBookRow, key, title, volume, series, Main, Sub, label, sortid, EndFlag, imageid, bgid, bgtype, bgmask,
           bgcardid, bgcardid2, bgcardid3, bgcardid4, summary, scheduleTag)
};
using StoryBookContainer = IntKeyContainerBase<StoryBookRow>;

struct StorySeriesRow {
  int32_t key = 0; // the series' id
  std::string title;
  int32_t sortid = 0;
  int32_t imageid = 0;
  int32_t bgid = 0;
  std::string scheduleTag;

  DESCRIBE(StorySeriesRow, key, title, sortid, imageid, bgid, scheduleTag)
};
using StorySeriesContainer = IntKeyContainerBase<StorySeriesRow>;

// What a player reads who skips the story.
struct StorySummaryRow {
  int32_t key = 0; // the story's id
  std::string summary;

  DESCRIBE(StorySummaryRow, key, summary)
};
using StorySummaryContainer = IntKeyContainerBase<StorySummaryRow>;

struct StoryBattle {
  int32_t key = 0;
  bool hasScript = false;
  int32_t battleStageId = 0;
  int32_t bgm = 0;
  std::string enemyNameMask;

  DESCRIBE(StoryBattle, key, hasScript, battleStageId, bgm, enemyNameMask)
};
using StoryBattleContainer = IntKeyContainerBase<GroupRow<int32_t, StoryBattle>>; // not loaded at the start

// The rules of a tower, line by line.
struct StoryTowerRegulationString {
  std::string ragulation_info;

  DESCRIBE(StoryTowerRegulationString, ragulation_info)
};
using StoryTowerRegulationStringContainer =
    IntKeyContainerBase<GroupRow<int32_t, StoryTowerRegulationString>>; // by the series' id

// What a story's id and its book alone tell. game/story/StoryUtility.h knows the rest.
namespace StoryUtility {

constexpr bool IsHard4SS(int32_t ss) {
  return ss >= ConstGen::StoryIdGroupSHard;
}
constexpr bool IsHard(int32_t story_id) {
  return IsHard4SS(story_id % ConstGen::StoryIdGroupSNum);
}

bool IsScheduleAvailable(const StoryBookRow* book);
bool IsScheduleAvailable(int32_t story_id);
bool IsScheduleAvailableForBookId(int32_t book_id);

} // namespace StoryUtility

namespace StoryContainerEx {

using Rows = std::vector<const StoryRow*>;

// The stories of a type, series and book, in the order of their ids. `hard` is 1 for the hard ones and 0 for the
// others; `is_schedule` leaves out what isn't released. A negative number means any; a negative type all stories.
Rows Gets(const StoryContainer* self, int32_t x, int32_t llll, int32_t mm, int32_t hard, bool is_schedule);
Rows Gets(const StoryContainer* self, StoryType story_type, int32_t llll, int32_t mm, int32_t hard, bool is_schedule);

// What it asks of each story.
bool IsCategory(int32_t story_id, int32_t x);
bool IsLarge(int32_t story_id, int32_t llll);
bool IsMiddle(int32_t story_id, int32_t mm);
bool IsHard(int32_t story_id, int32_t hard);
bool IsSchedule(int32_t story_id, bool is_schedule);

} // namespace StoryContainerEx

namespace StoryBookContainerEx {

using Rows = std::vector<const StoryBookRow*>;

// The same for books.
Rows Gets(const StoryBookContainer* self, int32_t x, int32_t llll, int32_t mm, bool is_schedule);
Rows Gets(const StoryBookContainer* self, StoryType story_type, int32_t llll, int32_t mm, bool is_schedule);

bool IsCategory(int32_t book_id, int32_t x);
bool IsLarge(int32_t book_id, int32_t llll);
bool IsMiddle(int32_t book_id, int32_t mm);
bool IsSchedule(int32_t book_id, bool is_schedule);

} // namespace StoryBookContainerEx

// The battle of a story, and who speaks in it.
namespace StoryContainerItemEx {

Found<BattleWaveContainer::Item> GetBattleWaves(const StoryRow& item);
Found<BattleWave> GetBattleWave(const StoryRow& item, int32_t wave);
bool HasBattle(const StoryRow& item);
bool HasScript(const StoryRow& item); // before, in or after the battle
bool HasNpcDeck(const StoryRow* item);
const std::string& AddedMessage(const StoryRow& item);
FavoritePlace GetPlace(const StoryRow& item, FavoritePlace error);
int32_t GetRegulationId(const StoryRow& item, int32_t error);

} // namespace StoryContainerItemEx

namespace SummaryContainer {

// Empty when there is none.
const std::string& Get(int32_t story_id);

} // namespace SummaryContainer
