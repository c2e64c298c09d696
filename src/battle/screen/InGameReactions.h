#pragma once

#include "battle/state/InGameCard.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

// Shows at once what changes in a battle: it hears the battle's signals, and tells the models on the stage and the
// widgets of the page. Each battle has one from its beginning on. What isn't there yet is told nothing.
//
// What takes its time is shown by the directions, one after the other.
class InGameReactions : public engine::Component {
 public:
  void Listen(InGameManager& battle);

  COMPONENT(InGameReactions, Component)

 private:
  using Signals = InGameSignals;

  void HearValues(Signals& signals);
  void HearChoice(Signals& signals);
  void HearBattle(Signals& signals);

  // The values of a card
  void OnUpdateHp(InGameCard& card);
  void OnUpdateSp(InGameCard& card);
  void OnUpdateSkills(InGameCard& card);
  void OnUpdateBreakGauge(InGameCard& card, bool isBroken);
  void OnBeginBreakGaugeRecovery(InGameCard& card);
  void OnUpdateBattleParam(InGameCard& card, const Signals::BattleParams& before);
  void OnUpdateBattleCondition(InGameCard& card, const Signals::BattleConditions& before);
  void UpdatePanel(InGameCard& card);

  // Its life
  void OnTarget(InGameCard& card, bool isTarget);
  void OnPredict(InGameCard& card, int32_t iconid);
  void OnFalling(InGameCard& card);
  void OnFallen(InGameCard& card);
  void OnWasDead(InGameCard& card);
  void OnLeave(InGameCard& card);

  // The choice of its skill
  void OnSelect(InGameCard& card, Signals::ChangeSelectCard state);
  void OnBeginSelect(InGameCard& card);
  void OnSelectAgain(InGameCard& card);
  void OnChoice(InGameCard& card, Signals::Choice choice);
  void OnAction(InGameCard& card, bool isActive);
  void SetIdl2(const InGameCard& card, bool isActive);

  // Players and offers
  void OnUpdateTp(InGamePlayer& player, bool isSilent);
  void OnSelectTimeOverCount();
  void OnUpdateOfferGauge(InGameBattleOffer& offer);
  void OnUpdateOfferSkill(InGameBattleOffer& offer);
  void OnUpdateOfferMission(InGameBattleOffer& offer, int32_t gen_id);

  // The battle as a whole
  void OnUpdateWave();
  void OnUpdateLimitAction();
  void OnUpdateTotalDamage();
  void OnChangeAutoMode();
  void OnStartSelect(InGameCard& card, bool isRequestingUseSkill);
  void OnStartNextTurn(InGameCard& card);
  void OnLastFall();
  void OnEndGame();
  engine::Task<> DoResetObjectsByNextTurn(InGameCard* card);

  engine::Ref<InGameManager> battle_;
};
