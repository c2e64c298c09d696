#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "battle/screen/InGameTemplates.h"
#include "battle/stage/InGameCardImageLoadData.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameObjectInterface.h"
#include "battle/state/InGameSkillOrder.h"

class InGameCardHandler;
class InGameManager;
class InGamePartyStatus;
class InGamePlayer;
class InGameTargetMarker;
class ICardInfo;
class InGameTimelineIcon;

// One card of a battle as the server tells it: a character of a player, an enemy, or a part of an enemy. The messages
// of its handler keep it current; it asks stage and screen to show what happens. It decides nothing.
//
// A player makes its cards when it appears and keeps them for the whole battle, so that whatever was aimed at a card
// may still ask it. The functions that begin with Do are directions. The battle runs them; those for a skill and for
// guts hold back all later messages meanwhile.
class InGameCard final : public engine::Tracked, public InGameObjectInterface {
 public:
  using Card = ActionsvCardMsgPackGen::Card;
  using CardParam = ActionsvCardMsgPackGen::CardParam;
  using BattleParam = CommonMsgPackGen::BattleParam;
  using BattleCondition = CommonMsgPackGen::BattleCondition;
  using SkillParam = CommonMsgPackGen::SkillParam;
  using SkillTargetInfo = CommonMsgPackGen::SkillTargetInfo;
  using StateType = InGameTemplates::StateType;

  enum class ChangeSelectCard { Inactive, Active, Update };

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

  InGameCard(const Card& record, const BattleCardRow& row, InGamePlayer& player, InGameManager& manager);
  ~InGameCard() override;

  Card cache; // what the server told
  const BattleCardRow& cardItem;
  InGamePlayer& player;
  InGameManager& manager;
  engine::Ref<InGameCardHandler> handler; // null once the connection has been given up

  // All of these are null without a stage or a screen.
  std::unique_ptr<InGameCardStageObjects> stageObjects;
  engine::Ref<InGamePartyStatus> partyStatus;
  engine::Ref<InGameTimelineIcon> timelineIcon;
  engine::Ref<InGameTargetMarker> targetMarker;

  InGameSkillOrder skillOrder;         // what the player is choosing
  InGameSkillOrder skillReservedMulti; // what was chosen ahead of the card's turn
  InGame::BossIndex bossIdx{};
  std::vector<InGameCard*> actionTargetList;                    // of the running action
  int32_t playingActionDefenceActionNum = 0;                    // hits that this card's model shows now
  std::pair<int32_t, bool> predictSkillComebackEnemy{0, false}; // skill and tension, until the screen asks for them
  int32_t selectEndTime = 0;                                    // in game time; 0 while no selection is timed
  bool isRequestingUseSkill = false;                            // the server has not answered yet
  bool isUsedSkillManual = false;
  bool isUsedSkillManualCache = false; // as it was when the action began
  int32_t predictSkillIconIdCache = 0;

  // The server's record.
  const CardParam& param() const { return cache.param; }
  ObjectType objType() const override { return ObjectType::Card; }
  int32_t objid() const override { return cache.objid; }
  int32_t posIndex() const { return cache.number - 1; }
  GameSide side() const;
  bool isEnemy() const;
  bool isDead() const { return param().hp_now < 1; }
  bool isArrived() const { return param().place == GameCardPlace::Hand; }
  bool isWorking() const { return isArrived() && !isDead(); }
  int32_t GetRemainNextActionTime() const;
  int32_t spGaugeUse() const;
  const BattleCondition* FindBattleCondition(BattleConditionType type) const;
  InGameCardImageLoadData imageLoadData() const;
  ICardInfo& cardInfo(); // for widgets that show any card

  // What stands below the name of an enemy: a letter, the word for a boss, or nothing.
  const std::string& serial();
  int32_t serialIndex();

  // Several cards may be one enemy: a main card and its parts.
  bool isParts() const;
  InGameCard* partsMainCard() const; // null for a card that is no part
  int32_t partsNumber() const;       // from 1 on; -1 for a card that is no part

  // The card whose model acts for this one; null when there is none.
  InGameCard* actorCard() const;
  bool isActorCard() const { return actorCard() == this; }
  bool needsSkipLoadModel() const;
  bool canLoadStageObject() const;
  InGameCharacterObject* characterObject() const;
  bool hasCharacterObject() const { return characterObject() != nullptr; }
  bool isBusyDirection() const;
  bool canPlayStatusEffect() const;
  bool IsDown(bool is_dead, bool is_contains_other) const;
  bool IsVisibleFlyText(bool isDamage) const;

  // Choosing a skill.
  bool isActiveTurn() const { return skillOrder.skillTargetSelects() != nullptr; }
  bool isReservedSkillMulti() const;
  bool isOverSelectTime() const;
  bool needsUpdateSelectTime() const;
  std::pair<bool, int32_t> GetSelectTime() const; // whether it runs, and the seconds left
  InGame::SkillSelectState GetSkillSelectState() const;
  bool CanUseSkill() const { return GetSkillSelectState() == InGame::SkillSelectState::CanSelect; }
  bool CanUseSkillCommon() const;
  bool NeedsReserveSkillMulti() const;
  bool NeedsPlayCEOMulti() const;
  // Whether a special skill is shown in short. Asking counts: the first time a day may be shown in full.
  bool NeedsPlaySimpleDirection() const;

  void UseSkill();
  void CloseActiveCharacter();
  void OnCancelSelectTimeBack();
  void ResetSelectionSkillOrder(bool includeReserve);
  void ResetSkillTargetSelects();
  void OnChangeSelectCard(ChangeSelectCard state);
  void OnChangeActionCard(bool isActive);
  void OnStartGamePlayStateAfter();
  void OnAddSkillTarget() { SetSelectedLook(true); }
  void OnRemoveSkillTarget() { SetSelectedLook(false); }

  // The icon of the skill that the card will use; 0 for none.
  void SetupPredictSkill(int32_t iconid);
  void OnComebackPredictSkillBossHeader();

  // The life of a card on stage and screen.
  bool CanInitializeStageObject() const;
  void InitializeStageObject();
  void InitializeUI();
  void UpdateSubName();
  void SetVisible(bool isVisible);
  void OnDeadComeback();
  void OnDeadPre();
  void OnDead();
  bool OnChangeWaveRemove(); // true when it has left with its wave
  void LeaveStage();
  void OnEndGame();
  void GetCEOCharas(InGameCharacterObject*& main, std::vector<InGameCharacterObject*>& subs) const;

  // Reactions to messages.
  void OnRecvActionCanSelectSkillTarget(const std::vector<SkillTargetInfo>& skills,
                                        const std::vector<SkillTargetInfo>& tension);
  void OnRecvActionCanSelect();
  void OnRecvActionSelectTime(int32_t select_end_time);
  void OnRecvActionSelectTimeOver();
  void OnRecvActionSelectExec(bool is_exec);
  void OnRecvUseSkillRes(bool isSuccess);
  void OnRecvPredictSkill(int32_t skillid, bool is_tension);
  void OnRecvPredictSkill2(int32_t skillid, bool is_tension, const CommonMsgPackGen::SkillTarget* target);
  void OnRecvActionHeal(int32_t heal);
  void OnRecvActionDamageBreakGauge();
  void OnRecvActionConditionTrigger(BattleConditionType condition);
  void OnRecvUpdateParam(const CardParam& param) { cache.param = param; }
  void OnRecvUpdateBattleParam(std::vector<BattleParam> params);
  void OnRecvUpdateBattleCondition(std::vector<BattleCondition> conditions);
  void OnRecvUpdateSkills(std::vector<SkillParam> skills);
  void OnRecvUpdateHp(int32_t hp_now, int32_t hp_max);
  void OnRecvUpdateSp(int32_t sp_now, int32_t sp_max);
  void OnRecvUpdateNextActionTime(int32_t time) { cache.param.next_action_time = time; }
  void OnRecvUpdateActionOrder(int32_t order) { cache.param.action_order = order; }
  void OnRecvUpdateBreakGauge(int32_t bg_now, int32_t bg_max);
  void OnRecvBeginBreakGaugeRecovery();
  void OnRecvEnemyEntry(InGame::BossIndex boss_idx) { bossIdx = boss_idx; }
  // The player has appeared again with this record.
  void OnReconnectComeback(const Card& record);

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
  void SetSelectedLook(bool isSelected);
  void SetupActiveCharacterIf();
  void SetIdl2(bool isActive);
  void OnUseSkillSuccess();
  void UpdateSelection();
  void ShowPrediction(int32_t skillid, bool is_tension);
  void ResolvePredictSkillComebackEnemy();
  std::string CustomFuncName(int32_t func_id) const;

  engine::Task<> DoOnRecvActionDefence(Defence defence, bool is_dead);
  engine::Task<> DoOnRecvActionConditionDotDefence(int32_t dmg, BattleConditionType condition, int32_t func_id,
                                                   bool is_contains_other, bool is_dead);
  engine::Task<> DoPlaySkillCutin(ActionSkill skill);
  engine::Task<> DoPlayBattleState(std::string text, StateType type);
  engine::Task<> DoWaitAfterBuff();

  int32_t serialIndex_ = -1;
  std::string serial_;
  bool hasSerial_ = false;
  bool isPlayingFlyText_ = false;                      // texts above one card come one after another
  BattleConditionType triggeredConditionDamageZero_{}; // the next hit takes it
  std::unique_ptr<ICardInfo> cardInfo_;                // made when it is asked for
};
