#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/screen/InGameTemplates.h"
#include "engine/tasks/Task.h"
#include "records/enums/Battle.h"
#include "records/enums/BattleCards.h"
#include "records/enums/BattleEffects.h"

class InGameCard;
class InGameCharacterObject;
class InGameManager;
class InGamePlayer;

// Shows on stage and screen what a card does and what happens to it. The functions that begin with Do are directions.
// The battle runs them; those for a skill and for guts hold back all later messages meanwhile. A part of InGameCard.
class InGameCardDirections : public engine::Tracked {
 public:
  using StateType = InGameTemplates::StateType;

  // A skill as it is shown.
  struct ActionSkill {
    int32_t skillid = 0;
    int32_t skill_idx = 0; // a command; -1 when the skill came by itself
    std::vector<int32_t> target_objids;
    std::vector<int32_t> cover_party_objids;
    bool is_tension = false;
    bool is_critical = false; // one of its blows is
    std::string skilltag_name;
    int32_t assist_cardid = 0; // 0 for none

    bool isCover() const { return !cover_party_objids.empty(); }
  };

  struct Defence {
    int32_t dmg = 0;
    bool is_critical = false;
    bool is_add_damage = false;
    ElementResult element_result{};
    bool is_contains_other = false; // another hit follows in this action; it shows the rest
    bool is_break = false;
    bool is_damage_zero = false;
    int32_t atker_objid = 0; // 0 without an attacker
  };

  InGameCardDirections(InGameCard& card, InGamePlayer& player, InGameManager& manager);

  std::vector<InGameCard*> actionTargetList; // of the running action
  int32_t playingActionDefenceActionNum = 0; // hits that this card's model shows now

  bool isBusyDirection() const;
  bool canPlayStatusEffect() const;
  bool IsDown(bool is_dead, bool is_contains_other) const;
  bool IsVisibleFlyText(bool isDamage) const;
  bool NeedsPlayCEOMulti() const;
  // Whether a special skill is shown in short. Asking counts: the first time a day may be shown in full.
  bool NeedsPlaySimpleDirection() const;
  void GetCEOCharas(InGameCharacterObject*& main, std::vector<InGameCharacterObject*>& subs) const;

  void OnRecvActionHeal(int32_t heal);
  void OnRecvActionDamageBreakGauge();
  void OnRecvActionConditionTrigger(BattleConditionType condition);
  void OnRecvActionDefence(const Defence& defence);
  void OnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition, int32_t func_id,
                                       bool is_contains_other);

  engine::Task<> DoOnRecvActionSkill(ActionSkill skill);
  engine::Task<> DoOnRecvActionTeammateSpecial(ActionSkill skill);
  engine::Task<> DoOnRecvActionCEO(int32_t skill_rank);
  engine::Task<> DoOnRecvActionGuts();
  engine::Task<> DoActionParamDirection(BattleParamType type, int32_t value, int32_t func_id);
  engine::Task<> DoOnRecvActionCondition(BattleConditionType type, int32_t func_id);
  engine::Task<> DoOnRecvActionConditionErase(BattleConditionType type);
  engine::Task<> DoOnRecvActionConditionAllErase();

 private:
  std::string CustomFuncName(int32_t func_id) const;
  engine::Task<> DoOnRecvActionDefence(Defence defence, bool is_dead);
  engine::Task<> DoOnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition, int32_t func_id,
                                                   bool is_contains_other, bool is_dead);
  engine::Task<> DoPlaySkillCutin(ActionSkill skill);
  engine::Task<> DoPlayBattleState(std::string text, StateType type);
  engine::Task<> DoWaitAfterBuff();

  InGameCard& card_;
  InGamePlayer& player_;
  InGameManager& manager_;
  bool isPlayingFlyText_ = false;                      // texts above one card come one after another
  BattleConditionType triggeredConditionDamageZero_{}; // the next hit takes it
};
