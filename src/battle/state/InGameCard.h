#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/stage/InGameCardImageLoadData.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameCardDirections.h"
#include "battle/state/InGameCardSelection.h"
#include "battle/state/InGameObjectInterface.h"

class InGameCardHandler;
class InGameManager;
class InGamePartyStatus;
class InGamePlayer;
class InGameTargetMarker;
class ICardInfo;
class InGameTimelineIcon;

// One card of a battle as the server tells it: a character of a player, an enemy, or a part of an enemy. The messages
// of its handler keep it current. It decides nothing. How its skills are chosen, and how all is shown, are parts of
// their own.
//
// A player makes its cards when it appears and keeps them for the whole battle, so that whatever was aimed at a card
// may still ask it.
class InGameCard final : public InGameCardDirections, public InGameCardSelection, public InGameObjectInterface {
 public:
  using Card = ActionsvCardMsgPackGen::Card;
  using CardParam = ActionsvCardMsgPackGen::CardParam;
  using BattleParam = CommonMsgPackGen::BattleParam;
  using BattleCondition = CommonMsgPackGen::BattleCondition;
  using SkillParam = CommonMsgPackGen::SkillParam;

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

  InGame::BossIndex bossIdx{};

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

  // A skill is aimed at it.
  void OnAddSkillTarget() { SetSelectedLook(true); }
  void OnRemoveSkillTarget() { SetSelectedLook(false); }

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
  void OnRecvEnemyEntry(InGame::BossIndex boss_idx) { bossIdx = boss_idx; }
  // The player has appeared again with this record.
  void OnReconnectComeback(const Card& record);

 private:
  void SetSelectedLook(bool isSelected);
  void SetupActiveCharacterIf();

  int32_t serialIndex_ = -1;
  std::string serial_;
  bool hasSerial_ = false;
  std::unique_ptr<ICardInfo> cardInfo_; // made when it is asked for
};
