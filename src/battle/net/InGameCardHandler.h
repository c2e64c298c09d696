#pragma once

#include <cstdint>

#include "battle/state/InGameCard.h"
#include "battle/state/InGameServer.h"

class InGameActionsvClient;

// The messages of one card of a battle, and the skills that its player chooses for it. Those that show a skill are
// consumed when that is over. What is only to be seen is dropped for a card that is not on the field.
class InGameCardHandler : public ActionsvCardMsgPackHandlerGen, public IInGameCardServer {
 public:
  InGameCardHandler(InGameActionsvClient& client, InGameCard& entity, int32_t ownerId);

  void SendUseSkill(const InGameSkillOrder& order) override;
  void SendUseReserveSkill(const InGameSkillOrder& order) override;

#define HANDLES(Message) bool OnRecv##Message(Messages::Message& data, bool hurry) override;
  HANDLES(Update)
  HANDLES(UpdateHp)
  HANDLES(UpdateSp)
  HANDLES(UpdateNextActionTime)
  HANDLES(UpdateActionOrder)
  HANDLES(UpdateBattleParam)
  HANDLES(UpdateBattleCondition)
  HANDLES(UpdateSkills)
  HANDLES(UpdateBreakGauge)
  HANDLES(BeginBreakDownRecovery)
  HANDLES(ActionStart)
  HANDLES(ActionCanSelectSkillTarget)
  HANDLES(ActionCanSelect)
  HANDLES(ActionSelectTime)
  HANDLES(ActionSelectTimeOver)
  HANDLES(ActionSelectExec)
  HANDLES(UseSkillRes)
  HANDLES(PredictSkill)
  HANDLES(PredictSkill2)
  HANDLES(ActionSkill)
  HANDLES(ActionSkill2)
  HANDLES(ActionSkill3)
  HANDLES(ActionSpecial)
  HANDLES(ActionSpecial2)
  HANDLES(ActionGuts)
  HANDLES(ActionDefence)
  HANDLES(ActionConditionDotDefence)
  HANDLES(ActionHeal)
  HANDLES(ActionParamAdd)
  HANDLES(ActionParamSub)
  HANDLES(ActionParamBuff)
  HANDLES(ActionParamDebuff)
  HANDLES(ActionConditionGood)
  HANDLES(ActionConditionBad)
  HANDLES(ActionConditionDot)
  HANDLES(ActionConditionHot)
  HANDLES(ActionConditionErase)
  HANDLES(ActionConditionAllErase)
  HANDLES(ActionConditionTrigger)
  HANDLES(ActionDamageBreakGauge)
  HANDLES(EnemyEntry)
#undef HANDLES

 private:
  bool NeedsSkip() const;
  // Consumed at once, in any case.
  template <class Reaction>
  bool UnlessSkipped(Reaction react);
  template <class Message>
  bool ShowSkill(const Message& data);
  template <class Message>
  bool ShowSpecial(const Message& data);
  bool ShowParam(const Messages::ActionBattleParam& change);
  bool ShowCondition(const Messages::ActionBattleCondition& condition);

  InGameActionsvClient& client;
  InGameCard& entity;
};
