/*
 * Runs event and training competitions: their lists, the conditions the player picks, and the
 * start and end of a battle. Conditions live in two maps by competition id: chosen_ is what the
 * player is working on, saved_ what counts as known to the server, and the difference tells
 * whether to send them again. EntryBeforeSelectID has to come first for a competition, since later
 * decisions are ignored without its entry. The end of either kind of battle goes into the one
 * end_, from which cancel reason and rewards are read.
 */
#include "game/arena/CompetitionManager.h"

#include <algorithm>

#include "game/quests/QuestUtility.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/data/EventTops.h"
#include "records/methods/Competitions.h"
#include "ui/navigation/PageManager.h"

namespace {

// One of two requests that are alike but for their kind.
template <class Event, class Training>
void SendOne(bool isTraining, const auto& make, const CompetitionManager::Done& success, const Refused& warning) {
  // The request is filled before SendOne returns, so the callers' fill may refer to their
  // arguments. Only success is copied for later, and the reply itself isn't passed on.
  const auto send = [&]<class Request>(Request request) {
    make(request);
    SocialsvProtoGen::Send(
        request, {success.Owner(), [success](std::shared_ptr<typename Request::Reply>) { success(); }}, warning);
  };
  isTraining ? send(Training()) : send(Event());
}

CompetitionManager::Conditions ToldConditions(const proto::CompetitionInfo& competition) {
  CompetitionManager::Conditions conditions;
  for (const CompetitionCondition& condition : CompetitionBattleRegulationConditionContainerEx::GetChosen(
           CompetitionBattleRegulationConditionContainer::instance(), competition.detail)) {
    conditions.emplace(condition.key, condition);
  }
  return conditions;
}

} // namespace

int32_t CompetitionManager::GetCompetitionId(const cache::EventCache& event) {
  // The offset puts event competitions in group 1, so GetWorkerTypeByCompetitionid can tell them
  // by division: event id 12 gives the group size plus 12, with quotient 1. This holds while event
  // ids stay below the group size.
  return event.eventid + ConstGen::CompetitionIdGroupSNum;
}

WorkerType CompetitionManager::GetWorkerTypeByCompetitionid(int32_t competitionid) {
  const int32_t kind = competitionid / ConstGen::CompetitionIdGroupSNum;
  return kind == 1 ? WorkerType::EventCompetition : kind == 2 ? WorkerType::TrainingCompetition : WorkerType::None;
}

const proto::CompetitionInfo* CompetitionManager::GetEventCompetitionInfo(int32_t competitionid) const {
  const auto info = std::ranges::find(competitionInfos, competitionid, &proto::CompetitionInfo::competitionid);
  // Points into competitionInfos, so it must not be kept beyond the next TakeCompetitions.
  return info != competitionInfos.end() ? &*info : nullptr;
}

bool CompetitionManager::CheckSchedule() const {
  constexpr ContentType content = ContentType::EventCompetition;
  // Training depends on no schedule. An event must be within both its publish and its main
  // schedule.
  return isTraining() || (QuestUtility::IsAvailablePublishSchedule(
                              QuestUtility::GetCheckContentSchedule(content, selectEventTopid), {}, true) &&
                          QuestUtility::IsAvailableMainSchedule(
                              QuestUtility::GetCheckContentMainSchedule(content, selectEventTopid), {}, true));
}

void CompetitionManager::ChangeToList() {
  const PageEvent::Var ev = PageEvent::Make();
  ev->name = "ToCompetition";
  PageManager::instance()->mainContext->Change("QuestSelectTop", ev.obj());
}

// Conditions

// When an event comes back the server has forgotten what was chosen the last time, and must hear of it again.
void CompetitionManager::TakeCompetitions(std::vector<proto::CompetitionInfo> told) {
  competitionInfos = std::move(told);
  for (const proto::CompetitionInfo& competition : competitionInfos) {
    const auto saved = saved_.find(competition.competitionid);
    // Only what was saved before is brought up to date here; chosen_ stays as it is, so a new list
    // doesn't undo what the player is picking.
    if (saved == saved_.end()) continue;
    if (competition.detail.cond_settings) {
      saved->second = ToldConditions(competition);
    } else {
      // With the entry gone, IsChangeSelectCondition says yes even for the same choice, and so it
      // can be sent again.
      saved_.erase(saved);
    }
  }
}

const CompetitionManager::Conditions& CompetitionManager::GetSelectConditionList(int32_t competitionid) const {
  // Static because a reference is returned, which must outlive the call for an unknown id too.
  static const Conditions none;
  const auto chosen = chosen_.find(competitionid);
  return chosen != chosen_.end() ? chosen->second : none;
}

void CompetitionManager::EntryBeforeSelectID(const proto::CompetitionInfo& competition) {
  // Only the first entry takes over the server's settings; later ones keep the player's choice.
  // Without settings an empty choice is still put in, which DecisionSelectCondData needs, but
  // nothing counts as saved.
  const auto [chosen, isFirst] = chosen_.try_emplace(competition.competitionid);
  if (!isFirst || !competition.detail.cond_settings) return;
  saved_[competition.competitionid] = chosen->second = ToldConditions(competition);
}

void CompetitionManager::DecisionSelectCondData(int32_t competitionid, const Conditions& chosen, bool isSaved) {
  const auto working = chosen_.find(competitionid);
  if (working == chosen_.end()) return;
  working->second = chosen;
  // Without isSaved the choice is only a working one and still differs from what the server knows.
  if (isSaved) saved_[competitionid] = chosen;
}

bool CompetitionManager::IsChangeSelectCondition(int32_t competitionid, const Conditions& chosen) const {
  const auto saved = saved_.find(competitionid);
  // Nothing saved counts as a change, even with an empty choice. Otherwise only the keys are
  // compared: saved 3 and 7 against 3 and 7 is no change, against 3 alone it is one.
  return saved == saved_.end() ||
         !std::ranges::equal(saved->second, chosen, {}, &Conditions::value_type::first, &Conditions::value_type::first);
}

void CompetitionManager::CheckResetSelectData() {
  constexpr ContentType content = ContentType::EventCompetition;
  // No schedule at all is no reason to forget the choice. It is dropped only when there is one and
  // its main or publish part doesn't hold.
  if (!QuestUtility::GetCheckContentSchedule(content, selectEventTopid)) return;
  const auto [main, publish] = QuestUtility::CheckContentSchedule(content, selectEventTopid);
  if (main && publish) return;
  chosen_.clear();
  saved_.clear();
  selectCompetitionid = 0;
}

// Reads the working choice of the selected competition, saved or not, and takes the first cost
// limit in it. 0 stands for no limit.
int32_t CompetitionManager::DeckCostMax() const {
  for (const auto& [id, condition] : GetSelectConditionList(selectCompetitionid)) {
    if (condition.condType == BattleRegulationConditionType::DeckCostLimit) return condition.condValue;
  }
  return 0;
}

// Sends the ids of the conditions alone, without their values. It leaves saved_ untouched;
// DecisionSelectCondData with isSaved records the choice.
void CompetitionManager::SaveConditions(const Conditions& chosen, const Done& success, const Refused& warning) {
  const auto fill = [&](auto& request) {
    request.competitionid = selectCompetitionid;
    for (const auto& [id, condition] : chosen) request.setting.ids.push_back(id);
  };
  SendOne<proto::SaveCompetitionConditionSettingSendData, proto::SaveTrainingCompetitionConditionSettingSendData>(
      isTraining(), fill, success, warning);
}

// The battle

void CompetitionManager::StartBattle(int32_t deck_id, const Done& success, const Refused& warning) {
  const auto fill = [&](auto& request) {
    request.competitionid = selectCompetitionid;
    request.select_deckid = deck_id;
  };
  SendOne<proto::StartBattleEventCompetitionSendData, proto::StartBattleTrainingCompetitionSendData>(isTraining(), fill,
                                                                                                     success, warning);
}

void CompetitionManager::SendEndBattleEventCompeition(const engine::Callback<void(EventEnd)>& success,
                                                      const Refused& warning) {
  // Dropped before asking, so a refusal doesn't leave the reason and rewards of an earlier battle
  // to be read.
  end_ = nullptr;
  SocialsvProtoGen::Send(proto::EndBattleEventCompetitionSendData(),
                         {this,
                          [this, success](EventEnd reply) {
                            // Points at the result inside the reply and keeps the whole reply
                            // alive. It is set before success runs, so GetCancelReason and
                            // TakeOnceRewards already work in there.
                            end_ = {reply, &reply->result};
                            success(reply);
                          }},
                         warning);
}

void CompetitionManager::SendEndBattleTrainingCompeition(const engine::Callback<void(TrainingEnd)>& success,
                                                         const Refused& warning) {
  end_ = nullptr;
  SocialsvProtoGen::Send(proto::EndBattleTrainingCompetitionSendData(),
                         {this,
                          [this, success](TrainingEnd reply) {
                            // The same slot as for events, so the last battle that ended counts,
                            // whichever kind it was.
                            end_ = {reply, &reply->result};
                            success(reply);
                          }},
                         warning);
}

CompetitionCancelReason CompetitionManager::GetCancelReason() const {
  // Of several reasons only the first is told; None also stands for no result yet.
  return end_ && !end_->cancel_reason.empty() ? end_->cancel_reason.front() : CompetitionCancelReason::None;
}

std::vector<cache::RewardSimple> CompetitionManager::TakeOnceRewards() {
  // The rewards are moved out, so a second call gives an empty list and they aren't shown twice.
  // The reply that success received is the same object and loses them too.
  return end_ ? std::exchange(end_->once_rewards, {}) : std::vector<cache::RewardSimple>();
}
