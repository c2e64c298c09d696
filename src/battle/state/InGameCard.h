#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/state/InGameCardImageLoadData.h"
#include "battle/state/InGameCardSelection.h"
#include "battle/state/InGameObjectInterface.h"
#include "engine/base/Ref.h"

class ICardInfo;
class IInGameCardServer;
class InGameCardStageObjects;
class InGameCharacterObject;
class InGameManager;
class InGamePartyStatus;
class InGamePlayer;
class InGameTargetMarker;
class InGameTimelineIcon;

// One card of a battle as the server tells it: a character of a player, an enemy, or a part of an enemy. The messages
// of its handler keep it current, and it tells what has changed by the battle's signals. It decides nothing. How its
// skills are chosen is a part of its own; how it is shown is the affair of InGameReactions and InGameCardDirections.
//
// A player makes its cards when it appears and keeps them for the whole battle, so that whatever was aimed at a card
// may still ask it.
class InGameCard final : public engine::Tracked, public InGameCardSelection, public InGameObjectInterface {
 public:
  using Card = ActionsvCardMsgPackGen::Card;
  using CardParam = ActionsvCardMsgPackGen::CardParam;
  using BattleParam = CommonMsgPackGen::BattleParam;
  using BattleCondition = CommonMsgPackGen::BattleCondition;
  using SkillParam = CommonMsgPackGen::SkillParam;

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
  engine::Ref<IInGameCardServer> handler; // null once the connection has been given up

  InGame::BossIndex bossIdx{};

  // What is being shown of it
  std::vector<InGameCard*> actionTargetList;          // of the running action
  int32_t playingActionDefenceActionNum = 0;          // hits that this card's model shows now
  bool isPlayingFlyText = false;                      // texts above one card come one after another
  BattleConditionType triggeredConditionDamageZero{}; // the next hit takes it

  // The stage and the page keep here what shows the card. Null without them.
  engine::Ref<InGameCharacterObject> model;
  std::shared_ptr<InGameCardStageObjects> stageObjects;
  engine::Ref<InGamePartyStatus> partyStatus;
  engine::Ref<InGameTimelineIcon> timelineIcon;
  engine::Ref<InGameTargetMarker> targetMarker;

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
  bool CanInitializeStageObject() const;
  InGameCharacterObject* characterObject() const { return model.Get(); }
  bool hasCharacterObject() const { return bool(model); }

  // How much of it is shown.
  bool canPlayStatusEffect() const;
  bool IsDown(bool is_dead, bool is_contains_other) const;
  bool IsVisibleFlyText(bool isDamage) const;
  bool NeedsPlayCEOMulti() const;
  // Whether a special skill is shown in short. Asking counts: the first time a day may be shown in full.
  bool NeedsPlaySimpleDirection() const;

  // A skill is aimed at it.
  void OnAddSkillTarget();
  void OnRemoveSkillTarget();

  void OnDeadComeback(); // it was dead before anybody saw it
  void OnDeadPre();      // its last blow is seen
  void OnDead();
  bool OnChangeWaveRemove(); // true when it has left with its wave
  void LeaveStage();

  // Reactions to messages.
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
  void OnRecvActionConditionTrigger(BattleConditionType condition);
  void OnRecvEnemyEntry(InGame::BossIndex boss_idx) { bossIdx = boss_idx; }
  // The player has appeared again with this record.
  void OnReconnectComeback(const Card& record);

 private:
  int32_t serialIndex_ = -1;
  std::string serial_;
  bool hasSerial_ = false;
  std::unique_ptr<ICardInfo> cardInfo_; // made when it is asked for
};
