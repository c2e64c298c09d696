#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Cards.h"
#include "records/enums/Rewards.h"

// The cards: battle cards fight, assist cards support them. CardId.h tells what their keys mean.

// The role of a card in battle.
enum class CardBattleType : int32_t { None, Assault, Tactic, Tank, Supporter };
ENUM_NAMES(CardBattleType, None, Assault, Tactic, Tank, Supporter)

// Of runes, and of the slots that they fit.
enum class ItemRuneShapeType : int32_t { None, Cross, Hexagon, Diamond, Eye };
ENUM_NAMES(ItemRuneShapeType, None, Cross, Hexagon, Diamond, Eye)

enum class BattleCardSkillCategory : int32_t { Normal, Special, Max };
enum class AssistCardSkillCategory : int32_t { Special, Max };

// What a battle card uses in a turn.
enum class GameCardSelectSkill : int32_t {
  Unknown = -1,
  Attack,
  Assist1,
  Assist2,
  Special,
  SizeofGameCardSelectSkill,
};
ENUM_NAMES(GameCardSelectSkill, Unknown, Attack, Assist1, Assist2, Special, SizeofGameCardSelectSkill)

struct BattleCardRow {
  int32_t key = 0;
  int32_t charaid = 0;
  std::string charaTrueName; // in battle, in place of the character's name
  std::string second_name;   // the card's title
  int32_t imageid = 0;
  int32_t modelid = 0;
  int32_t animid = 0;    // 0 for the model's own motions
  int32_t eventid = 0;   // what happens during its motions
  int32_t spEventid = 0; // and during its special skill
  int32_t costumeid = 0;
  int32_t costume_flag = 0;
  int32_t voiceCharaid = 0; // 0 for the card's character
  int32_t voiceCostumeid = 0;
  int32_t voiceVariationid = 0;
  bool voiceDisabled = false;
  Rarity rarity{};
  float modelScale = 0;
  ElementType element{};
  CardBattleType battleType{};
  std::string rankGrowName; // its rows in the tables of CardGrowTables.h
  std::string limitBreakGrowName;
  std::string powerupGrowName;
  std::string powerupCostName;
  int32_t hp = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t agi = 0;
  int32_t attackSkillid = 0;
  int32_t skillid1 = 0; // the special skill
  int32_t skillid2 = 0;
  int32_t skillid3 = 0;
  int32_t skillid4 = 0;
  int32_t skillid5 = 0;
  int32_t skillid6 = 0;
  int32_t passiveSkillid1 = 0;
  int32_t passiveSkillid2 = 0;
  int32_t passiveSkillid3 = 0;
  SkillType skillTensionType{}; // which skill the tension skill extends: the attack (Normal), the special one, or none
  std::string skillTensionName;
  int32_t skillTensionIconid = 0;
  std::string skilltagName1;
  std::string skilltagName2;
  std::string skilltagName3;
  std::string skilltagName4;
  std::string skilltagName5;
  std::string skilltagName6;
  ItemRuneShapeType runeSlotShape1{};
  ItemRuneShapeType runeSlotShape2{};
  ItemRuneShapeType runeSlotShape3{};
  ItemRuneShapeType runeSlotShape4{};
  ItemRuneShapeType runeSlotShape5{};
  int32_t cost = 0; // in a deck
  std::string effectMaterial;
  std::string gachaText;
  std::string gachaSerif; // what it says there
  std::string description;
  std::string scheduleTag;    // releases it
  std::string openRuneSlotTm; // from when on its further rune slots can be opened; empty for never
  CardObtainType obtain{};

  int32_t MotionId() const { return animid != 0 ? animid : modelid; }
  DESCRIBE(BattleCardRow, key, charaid, charaTrueName, second_name, imageid, modelid, animid, eventid, spEventid,
           costumeid, costume_flag, voiceCharaid, voiceCostumeid, voiceVariationid, voiceDisabled, rarity, modelScale,
           element, battleType, rankGrowName, limitBreakGrowName, powerupGrowName, powerupCostName, hp, atk, support,
           def, agi, attackSkillid, skillid1, skillid2, skillid3, skillid4, skillid5, skillid6, passiveSkillid1,
           passiveSkillid2, passiveSkillid3, skillTensionType, skillTensionName, skillTensionIconid, skilltagName1,
           skilltagName2, skilltagName3, skilltagName4, skilltagName5, skilltagName6, runeSlotShape1, runeSlotShape2,
           runeSlotShape3, runeSlotShape4, runeSlotShape5, cost, effectMaterial, gachaText, gachaSerif, description,
           scheduleTag, openRuneSlotTm, obtain)
};
using BattleCardContainer = IntKeyContainerBase<BattleCardRow>;

struct AssistCardRow {
  int32_t key = 0;
  int32_t charaid = 0;
  std::string second_name;
  int32_t imageid = 0;
  int32_t costumeid = 0;
  int32_t costume_flag = 0;
  int32_t voiceCharaid = 0;
  int32_t voiceCostumeid = 0;
  int32_t voiceVariationid = 0;
  bool voiceDisabled = false;
  Rarity rarity{};
  ElementType element{};
  CardBattleType synergyType1{}; // the roles that it supports
  CardBattleType synergyType2{};
  CardBattleType synergyType3{};
  std::string rankGrowName;
  std::string limitBreakGrowName;
  std::string powerupGrowName;
  std::string powerupCostName;
  int32_t hp = 0;
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t agi = 0;
  int32_t skillid1 = 0; // its only one
  std::string skilltagName1;
  std::string skilltagName2;
  std::string skilltagName3;
  std::string skilltagName4;
  std::string skilltagName5;
  std::string skilltagName6;
  int32_t cost = 0;
  std::string effectMaterial;
  std::string gachaText;
  std::string gachaSerif;
  std::string scheduleTag;
  CardObtainType obtain{};

  DESCRIBE(AssistCardRow, key, charaid, second_name, imageid, costumeid, costume_flag, voiceCharaid, voiceCostumeid,
           voiceVariationid, voiceDisabled, rarity, element, synergyType1, synergyType2, synergyType3, rankGrowName,
           limitBreakGrowName, powerupGrowName, powerupCostName, hp, atk, support, def, agi, skillid1, skilltagName1,
           skilltagName2, skilltagName3, skilltagName4, skilltagName5, skilltagName6, cost, effectMaterial, gachaText,
           gachaSerif, scheduleTag, obtain)
};
using AssistCardContainer = IntKeyContainerBase<AssistCardRow>;

enum class SkilltagCategoryType : int32_t { None, Normal, Unique };
ENUM_NAMES(SkilltagCategoryType, None, Normal, Unique)
enum class SkilltagType : int32_t { None, Blank, Passive, OfficeWork };
ENUM_NAMES(SkilltagType, None, Blank, Passive, OfficeWork)
enum class SkilltagCutinType : int32_t { None, Festival };
ENUM_NAMES(SkilltagCutinType, None, Festival)

// A word that cards carry, and what it gives them.
struct CardSkilltagRow {
  std::string key;
  std::string kana;
  SkilltagCategoryType categoryType{};
  Rarity rarity{};
  int32_t uniqueSkilltagId = 0;
  SkilltagType skilltagType{};
  int32_t skillid = 0; // for office work one of OfficeWorkSkillContainer
  int32_t cost = 0;
  int32_t sortid = 0;
  SkilltagCutinType cutin{};

  DESCRIBE(CardSkilltagRow, key, kana, categoryType, rarity, uniqueSkilltagId, skilltagType, skillid, cost, sortid,
           cutin)
};
using CardSkilltagContainer = NotValueKeyContainerBase<CardSkilltagRow>;

namespace BattleCardContainerEx {

// Those of the character; empty when it is missing.
const std::string& name(const BattleCardRow& card);
const std::string& kana(const BattleCardRow& card);
const std::string& shortName(const BattleCardRow& card);

// Before all growth; 0 for all but the five main kinds.
int64_t GetStatus(const BattleCardRow& self, StatusType type);
std::array<ItemRuneShapeType, 5> GetRuneShapeTypes(const BattleCardRow& card);
ItemRuneShapeType runeShapeType(const BattleCardRow& card, int32_t idx);
// 0 is the attack, 1 to 6 are the active skills.
int32_t activeSkillID(const BattleCardRow& card, int32_t skill_idx);
std::array<int32_t, 2> GetSkillIds(const BattleCardRow& self);
int32_t GetSkillId(const BattleCardRow& self, BattleCardSkillCategory skillCategory);
// From 0 to 5; empty for any other.
const std::string& GetSkillTagByIndex(const BattleCardRow& self, int32_t index);

// The tension skill and the skill that it extends are there.
bool IsValidSkillTension(const BattleCardRow* self);
bool HaveSkillTension(const BattleCardRow& self, SkillType type);
// Without a valid tension skill these answer with `error`.
int32_t GetSkillTensionUseTp(const BattleCardRow* self, int32_t error);
GameCardSelectSkill GetSkillTensionCommand(const BattleCardRow* self, GameCardSelectSkill error);

} // namespace BattleCardContainerEx

// The same for assist cards.
namespace AssistCardContainerEx {

const std::string& name(const AssistCardRow& card);
const std::string& kana(const AssistCardRow& card);
const std::string& shortName(const AssistCardRow& card);

int64_t GetStatus(const AssistCardRow& self, StatusType type);
std::array<int32_t, 1> GetSkillIds(const AssistCardRow& self);
int32_t GetSkillId(const AssistCardRow& self, AssistCardSkillCategory skillCategory);
const std::string& GetSkillTagByIndex(const AssistCardRow& self, int32_t index);

} // namespace AssistCardContainerEx
