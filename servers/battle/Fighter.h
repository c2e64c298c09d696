#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Skills.h"
#include "data/tables/CardTables.h"
#include "net/action/messages/ActionsvPlayerMsgPackGen.h"
#include "records/data/Battle.h"
#include "records/data/Common.h"

namespace servers {

// One card in a battle.
struct Fighter {
  // A parameter or a condition that holds for some turns of the card, or for the whole battle.
  struct Change {
    static constexpr int32_t ForGood = -1;

    BattleParamType param{};
    BattleConditionType condition{};
    int32_t value = 0; // per mille of the parameter; for Heal the HP that come back each turn; for Guts how many blows
    int32_t turns = ForGood;
    int32_t order = 0; // of all changes in the battle
    int32_t fromObjid = 0;
    int32_t mode = 0; // that developers have switched on; clients know it by this number
  };
  static constexpr int32_t Invincible = 98000, Strong = 98010;

  // What a card counts for in the power of a team.
  struct Worth {
    int32_t rank = 1;
    int32_t skillRank = 1;
    int32_t skillTags = 0; // that work
    cache::CardStatusCommon status;
  };

  ActionsvCardMsgPackGen::Card record; // as clients know it
  int32_t userid = 0;
  int32_t wave = 0;  // in which it enters; 0 for the cards of players
  int32_t place = 0; // in the deck, without its empty places, or among all enemies
  bool isBoss = false;
  int32_t usualHp = 0; // its maximum as decks show it, whatever changes that in battle
  int32_t atk = 0;
  int32_t support = 0;
  int32_t def = 0;
  int32_t agi = 0;
  std::vector<Worth> cards;           // its own with the runes, then those that assist it
  std::vector<std::string> skillTags; // the words of its card, whether they work yet or not
  std::array<BattleSkill, size_t(GameCardSelectSkill::SizeofGameCardSelectSkill)> skills; // by command

  // Skills that work by themselves, and what is changed now.
  std::vector<SkillEffect> passives;
  std::vector<BattleSkill> startSkills; // when the battle begins
  std::vector<Change> changes;

  int32_t Objid() const { return record.objid; }
  cache::CardStatusCommon Status() const { return {record.param.hp_max, atk, support, def, agi}; }
  bool IsWorking() const { return record.param.place == GameCardPlace::Hand && record.param.hp_now > 0; }
  // The same share of it is left as before.
  void ChangeHpMax(int32_t hpMax) {
    auto& param = record.param;
    param.hp_now = ShareOf(param.hp_now, param.hp_max, hpMax);
    param.hp_max = hpMax;
  }
  // What an event keeps of it, and back. A special skill takes 1000 of the SP that decks show, 200 of those in battle.
  static constexpr int32_t keptSp = 5;
  cache::BattleKeepEnemyCache Left() const {
    const auto& param = record.param;
    return {{place, ShareOf(param.hp_now, param.hp_max, usualHp), {param.sp_now * keptSp}}, usualHp, param.bg_now};
  }
  void BeginWith(const cache::BattleKeepBaseParamCache& left) {
    if (left.nowhp >= 0) record.param.hp_now = ShareOf(left.nowhp, usualHp, record.param.hp_max);
    if (!left.nowsp.empty()) record.param.sp_now = left.nowsp[0] / keptSp;
  }
  double HpShare() const { return double(record.param.hp_now) / std::max(record.param.hp_max, 1); }
  bool Has(BattleConditionType condition) const {
    return std::ranges::count(changes, condition, &Change::condition) > 0;
  }
  bool IsIn(int32_t mode) const { return std::ranges::count(changes, mode, &Change::mode) > 0; }
  bool HasPassingChange() const {
    return std::ranges::any_of(changes, [](const Change& change) { return change.turns != Change::ForGood; });
  }
  int32_t Sum(BattleParamType param) const {
    int32_t sum = 0;
    for (const Change& change : changes) sum += change.param == param ? change.value : 0;
    for (const SkillEffect& passive : passives) {
      const bool helps = passive.target != EffectTarget::SelfHpHalf || HpShare() <= 0.5;
      sum += helps && passive.param == param ? passive.value : 0;
    }
    return sum;
  }
  // The same of a parameter that each element has, by that of red.
  static constexpr int elements = int(ElementType::Black);
  int32_t Sum(BattleParamType ofRed, ElementType element) const {
    const int place = int(element) - int(ElementType::Red);
    return place >= 0 && place < elements ? Sum(BattleParamType(int(ofRed) + place)) : 0;
  }
  // A status with all that changes it now, never less than three tenths.
  int32_t With(int32_t status, BattleParamType param) const {
    return int32_t(int64_t{status} * std::max(1000 + Sum(param), 300) / 1000);
  }
  BattleSkill& SkillOf(GameCardSelectSkill command) { return skills[size_t(command)]; }
  const BattleSkill& SkillOf(GameCardSelectSkill command) const { return skills[size_t(command)]; }

 private:
  // Nobody falls by rounding.
  static int32_t ShareOf(int32_t part, int32_t former, int32_t whole) {
    return former > 0 ? int32_t((int64_t{part} * whole + former - 1) / former) : whole;
  }
};

// Somebody with a party: a user, their company, or the enemies.
struct Side {
  ActionsvPlayerMsgPackGen::Player record; // without its cards
  int32_t objid = 0;
  GameResult result{}; // None while they fight
  int64_t damage = 0;  // that their cards have done
  int64_t takenHp = 0; // what it really took: who is struck may have had less
  int32_t hardestBlow = 0;
  int32_t actions = 0;
  bool hasGoneAhead = false; // after all their cards had fallen
};

} // namespace servers
