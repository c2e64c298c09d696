#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "data/tables/RowTables.h"
#include "records/enums/Battle.h"
#include "records/enums/Home.h"

// Every battle is the content of a story, co-op quest, arena ... and goes on in waves. The key of both tables is made
// of the battle's type and of the id of the content: 1 0100010101 for the story 100010101.

struct BattleContent {
  BattleType battleType{};
  int32_t battleContentid = 0;
  int32_t lv = 0;           // shown from 1 on
  int32_t needPower = 0;    // what a deck should have
  int32_t regulationid = 0; // what a deck must keep to
  FavoritePlace place{};

  DESCRIBE(BattleContent, battleType, battleContentid, lv, needPower, regulationid, place)
};
using BattleContentContainer = LongKeyContainerBase<GroupRow<int64_t, BattleContent>>; // of each the first entry counts

struct BattleWave {
  int32_t key = 0; // counts from 1 on
  BattleType battleType{};
  int32_t battleContentid = 0;
  bool hasScript = false;
  int32_t battleStageId = 0;
  int32_t bgm = 0;
  std::string enemyNameMask; // hides the names of enemies
  bool isEntry = false;      // its boss makes an entrance

  DESCRIBE(BattleWave, key, battleType, battleContentid, hasScript, battleStageId, bgm, enemyNameMask, isEntry)
};
using BattleWaveContainer = LongKeyContainerBase<GroupRow<int64_t, BattleWave>>;

constexpr int64_t BattleContentKey(BattleType type, int32_t content_id) {
  return static_cast<int64_t>(type) * 10000000000 + content_id;
}

// What completes a story besides its victory.
struct BattleSubgoalRow {
  int32_t key = 0;
  std::string name;

  DESCRIBE(BattleSubgoalRow, key, name)
};
using BattleSubgoalContainer = IntKeyContainerBase<BattleSubgoalRow>;

enum class BattleOfferColor : int32_t { None, Red, Orange, Blue, Green, Black };
ENUM_NAMES(BattleOfferColor, None, Red, Orange, Blue, Green, Black)

// Missions that come up in a battle, and groups of them.
struct BattleOfferMissionRow {
  std::string key;
  std::string draw_name; // what the player reads
  std::string description;
  BattleOfferColor color{};

  DESCRIBE(BattleOfferMissionRow, key, draw_name, description, color)
};
using BattleOfferMissionContainer = NotValueKeyContainerBase<BattleOfferMissionRow>;

struct BattleOfferGroup {
  std::string mission_name1;
  std::string mission_name2;
  std::string mission_name3;
  std::string mission_name4;
  std::string mission_name5;

  DESCRIBE(BattleOfferGroup, mission_name1, mission_name2, mission_name3, mission_name4, mission_name5)
};
using BattleOfferGroupContainer = NotValueKeyContainerBase<GroupRow<std::string, BattleOfferGroup>>;

enum class Difficulty : int32_t {
  None,
  VeryEasy,
  Easy,
  Normal,
  Hard,
  VeryHard,
  Extreme,
  Nightmare,
  Inferno,
  SizeofDifficulty,
};
ENUM_NAMES(Difficulty, None, VeryEasy, Easy, Normal, Hard, VeryHard, Extreme, Nightmare, Inferno, SizeofDifficulty)

struct CoopRow {
  int32_t key = 0; // CoopId::Parse takes it apart
  std::string name;
  int32_t imageid = 0;
  Difficulty difficulty{};

  DESCRIBE(CoopRow, key, name, imageid, difficulty)
};
using CoopContainer = IntKeyContainerBase<CoopRow>;

// What an enemy is called while the story hides who it is.
struct EnemyNameMask {
  int32_t key = 0; // the enemy's card
  std::string second_name;
  std::string name;
  std::string name_ruby;

  DESCRIBE(EnemyNameMask, key, second_name, name, name_ruby)
};
using EnemyNameMaskContainer = NotValueKeyContainerBase<GroupRow<std::string, EnemyNameMask>>;

// The picture and the voice that an enemy's skill begins with.
struct EnemySkillCutinRow {
  int32_t key = 0; // the skill's cutinid
  int32_t imageid = 0;
  int32_t voiceCharaid = 0;
  int32_t voiceCostumeid = 0;
  int32_t voiceVariationid = 0;
  int32_t voiceCategoryid = 0;

  DESCRIBE(EnemySkillCutinRow, key, imageid, voiceCharaid, voiceCostumeid, voiceVariationid, voiceCategoryid)
};
using EnemySkillCutinContainer = IntKeyContainerBase<EnemySkillCutinRow>;

namespace BattleContentContainerEx {

Found<BattleContent> Get(const BattleContentContainer* self, BattleType type, int32_t content_id);
// Of a row, which may be null, whose key is the id of the content.
template <class Item>
  requires requires(const Item& item) { item->key; }
Found<BattleContent> Get(const BattleContentContainer* self, BattleType type, const Item& item) {
  return item ? Get(self, type, item->key) : nullptr;
}
Found<BattleContent> GetRecaptureBattleBattleContent(const BattleContentContainer* self,
                                                     int32_t recapture_battle_locationid);

} // namespace BattleContentContainerEx

namespace BattleWaveContainerEx {

// All waves of a content, or one of them.
Found<BattleWaveContainer::Item> Get(const BattleWaveContainer* self, BattleType type, int32_t content_id);
Found<BattleWave> Get(const BattleWaveContainer* self, BattleType type, int32_t content_id, int32_t wave);

} // namespace BattleWaveContainerEx

namespace BattleWaveContainerItemEx {

bool HasScript(const BattleWaveContainer::Item& item); // in any wave

} // namespace BattleWaveContainerItemEx

namespace EnemyNameMaskContainerEx {

Found<EnemyNameMask> Get(const EnemyNameMaskContainer* self, std::string_view key, int32_t cardid);

} // namespace EnemyNameMaskContainerEx

// The row may be null.
namespace CoopContainerItemEx {

BattleType GetBattleType(const CoopRow* item);
FavoritePlace GetPlace(const CoopRow* item, FavoritePlace error);
int32_t GetNeedPower(const CoopRow* item, int32_t error);

} // namespace CoopContainerItemEx
