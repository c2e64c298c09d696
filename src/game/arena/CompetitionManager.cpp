#include "game/arena/CompetitionManager.h"

#include <algorithm>

#include "data/tables/RegulationTables.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Competitions.h"

int32_t CompetitionManager::DeckCostMax() const {
  const auto chosen =
      std::ranges::find(selectConditionList, BattleRegulationConditionType::DeckCostLimit, &Condition::type);
  if (chosen == selectConditionList.end()) return 0;
  const auto group = CompetitionBattleRegulationConditionContainer::Find(chosen->groupId);
  if (!group) return 0;
  const auto condition = group->container.Get(chosen->conditionId);
  return condition && condition->condType == chosen->type ? condition->condValue : 0;
}

// The end of a battle

void CompetitionManager::SendEndBattleEventCompeition(const engine::Callback<void(EventEnd)>& success,
                                                      const WarningCallback& warning) {
  eventEnd_ = nullptr;
  SocialsvProtoGen::Send(proto::EndBattleEventCompetitionSendData(),
                         {this,
                          [this, success](EventEnd reply) {
                            eventEnd_ = reply;
                            success(reply);
                          }},
                         warning);
}

void CompetitionManager::SendEndBattleTrainingCompeition(const engine::Callback<void(TrainingEnd)>& success,
                                                         const WarningCallback& warning) {
  trainingEnd_ = nullptr;
  SocialsvProtoGen::Send(proto::EndBattleTrainingCompetitionSendData(),
                         {this,
                          [this, success](TrainingEnd reply) {
                            trainingEnd_ = reply;
                            success(reply);
                          }},
                         warning);
}

std::shared_ptr<const proto::EndBattleCompetitionInfo> CompetitionManager::GetEndBattleCompetitionInfo() const {
  if (checkContentType_ == ContentType::EventCompetition && eventEnd_) return {eventEnd_, &eventEnd_->result};
  if (checkContentType_ == ContentType::TrainingCompetition && trainingEnd_) {
    return {trainingEnd_, &trainingEnd_->result};
  }
  return nullptr;
}

CompetitionCancelReason CompetitionManager::GetCancelReason() const {
  const auto info = GetEndBattleCompetitionInfo();
  return info && !info->cancel_reason.empty() ? info->cancel_reason.front() : CompetitionCancelReason::None;
}
