#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/RowTables.h"
#include "records/enums/Battle.h"
#include "records/enums/BattleStates.h"
#include "records/enums/Cards.h"
#include "records/enums/Users.h"

namespace proto {
struct CompetitionDetailInfo;
struct UserDeckInfo;
} // namespace proto

// What the decks for a battle must keep to.
struct BattleRegulationRow {
  int32_t key = 0;
  std::string name;
  std::string description;
  GameAutoMode auto_mode{};   // whether the battle may be played automatically
  int32_t limited_chara1 = 0; // where any is given, one of these characters must be in the deck
  int32_t limited_chara2 = 0;
  int32_t limited_chara3 = 0;
  Sex limited_sex{}; // None allows everybody
  Faction limited_faction{};
  int32_t limited_element_flag = 0; // bit 0 allows Red, bit 1 Blue ...; 0 allows all
  int32_t unify_rank = 0;           // only the servers read it

  DESCRIBE(BattleRegulationRow, key, name, description, auto_mode, limited_chara1, limited_chara2, limited_chara3,
           limited_sex, limited_faction, limited_element_flag, unify_rank)
};
using BattleRegulationContainer = IntKeyContainerBase<BattleRegulationRow>;

// Conditions that players of a competition choose to earn a bonus, in groups.
struct CompetitionCondition {
  int32_t key = 0;
  BattleRegulationConditionType condType{};
  ElementType condElement{}; // None for all
  int32_t condValue = 0;
  int32_t bonusPoint = 0;
  int32_t sortID = 0;
  std::string skillTag; // in place of an element; only the servers read it

  DESCRIBE(CompetitionCondition, key, condType, condElement, condValue, bonusPoint, sortID, skillTag)
};
using CompetitionBattleRegulationConditionContainer = IntKeyContainerBase<GroupRow<int32_t, CompetitionCondition>>;

namespace CompetitionBattleRegulationConditionContainerEx {

// Those of a competition that were chosen, in the order of their group.
std::vector<CompetitionCondition> GetChosen(const CompetitionBattleRegulationConditionContainer* self,
                                            const proto::CompetitionDetailInfo& detail);

} // namespace CompetitionBattleRegulationConditionContainerEx

// How the conditions are told: the name has a place {0} for the element, the effect one for the value.
struct CompetitionConditionTypeRow {
  BattleRegulationConditionType key{};
  std::string text;
  std::string effect_value;
  int32_t iconid = 0; // below 1 for none

  DESCRIBE(CompetitionConditionTypeRow, key, text, effect_value, iconid)
};
using CompetitionBattleRegulationConditionTypeContainer = IntKeyContainerBase<CompetitionConditionTypeRow>;

// What the element of a condition is called in a competition; group 0 holds for those without one of their own.
struct CompetitionElementWords {
  ElementType key{};
  std::string effect_value;

  DESCRIBE(CompetitionElementWords, key, effect_value)
};
using CompetitionBattleRegulationConditionElementContainer =
    IntKeyContainerBase<GroupRow<int32_t, CompetitionElementWords>>;

// Whether a deck keeps to a regulation.
namespace BattleRegulationContainerEx {

// By the card's element and its character. A card or character that no table knows doesn't keep to it.
bool IsValidCard(const BattleRegulationRow& regulation, int32_t cardid);
bool IsValidChara(const BattleRegulationRow& regulation, int32_t chara_id);

// The regulation asks for certain characters, and this is one of them.
bool IsValidOptionLimitedChara(const BattleRegulationRow& regulation);
bool IsValidLimitedChara(const BattleRegulationRow& regulation, int32_t chara_id);
// Their names.
std::string NeedCharacterNames(const BattleRegulationRow& regulation);

// One of these characters is in the deck, or none is asked for.
bool IsValidDeckLimitedChara(const BattleRegulationRow& regulation, const proto::UserDeckInfo& deck_info);
bool IsValidDeckTrinityLimitedChara(const BattleRegulationRow& regulation, const proto::UserDeckInfo& deck_info,
                                    int32_t deck_number);

// All of this together. Without a regulation every deck is valid. `problem` gets what to tell the player of one that
// isn't.
bool IsValidDeck(const BattleRegulationRow* regulation, const proto::UserDeckInfo* deck_info,
                 std::string* problem = nullptr);
bool IsValidDeckTrinity(const BattleRegulationRow* regulation, const proto::UserDeckInfo* deck_info,
                        int32_t deck_number, std::string* problem = nullptr);

} // namespace BattleRegulationContainerEx
