#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/RegulationTables.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/ConstGen.h"
#include "records/data/Arena.h"
#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Home.h"

namespace cache {
struct EventCache;
}
namespace proto {
struct EndBattleEventCompetitionReceiveData;
struct EndBattleTrainingCompetitionReceiveData;
} // namespace proto

// Competitions: strong enemies are fought for points, and conditions that the player sets bring more of them.
// One kind belongs to events, the training is always open. Start-up adds it to the main object.
class CompetitionManager : public ComponentSingleton<CompetitionManager> {
 public:
  using Done = engine::Callback<void()>;

  // What the pages are about: the kind, its event, and the competition on the screen, 0 for none.
  ContentType checkContentType() const { return checkContentType_; }
  void SetCheckContentType(ContentType type) { checkContentType_ = type; }
  bool isTraining() const { return checkContentType_ == ContentType::TrainingCompetition; }
  int32_t selectEventTopid = 0;
  int32_t selectCompetitionid = 0;
  std::vector<proto::CompetitionInfo> competitionInfos; // as the server last told
  void TakeCompetitions(std::vector<proto::CompetitionInfo> told);

  static int32_t GetCompetitionId(const cache::EventCache& event);
  static WorkerType GetWorkerTypeByCompetitionid(int32_t competitionid); // None for other ids
  const proto::CompetitionInfo* GetEventCompetitionInfo(int32_t competitionid) const;

  // Whether a battle can begin now. Otherwise the player is told, and led home.
  bool CheckSchedule() const;
  static void ChangeToList(); // of competitions, among the quests

  // The conditions that the player has chosen, by their ids. Those of each competition are remembered until its event
  // is over; the server has those with which they went on to their team.
  using Conditions = std::map<int32_t, CompetitionCondition>;
  const Conditions& GetSelectConditionList(int32_t competitionid) const;
  void EntryBeforeSelectID(const proto::CompetitionInfo& competition); // as the server has them, the first time
  void DecisionSelectCondData(int32_t competitionid, const Conditions& chosen, bool isSaved);
  bool IsChangeSelectCondition(int32_t competitionid, const Conditions& chosen) const;
  void CheckResetSelectData(); // for whoever leaves the event
  int32_t DeckCostMax() const; // the most that a deck may cost with them; 0 for no limit

  void SaveConditions(const Conditions& chosen, const Done& success, const Refused& warning);
  // Tells the server that the battle begins.
  void StartBattle(int32_t deck_id, const Done& success, const Refused& warning);
  // Tells it that the battle is over. What it answers stays until the next end, for the page of the result.
  using EventEnd = std::shared_ptr<proto::EndBattleEventCompetitionReceiveData>;
  using TrainingEnd = std::shared_ptr<proto::EndBattleTrainingCompetitionReceiveData>;
  void SendEndBattleEventCompeition(const engine::Callback<void(EventEnd)>& success, const Refused& warning);
  void SendEndBattleTrainingCompeition(const engine::Callback<void(TrainingEnd)>& success, const Refused& warning);
  // Null when there was none, or the server has refused it.
  std::shared_ptr<const proto::EndBattleCompetitionInfo> GetEndBattleCompetitionInfo() const { return end_; }
  CompetitionCancelReason GetCancelReason() const;
  // What it has brought for the first victory there: whoever takes it tells the player.
  std::vector<cache::RewardSimple> TakeOnceRewards();

  COMPONENT(CompetitionManager, ComponentSingleton<CompetitionManager>)

 private:
  ContentType checkContentType_ = ContentType::EventCompetition;
  std::map<int32_t, Conditions> chosen_, saved_;         // by competition
  std::shared_ptr<proto::EndBattleCompetitionInfo> end_; // of the last battle
};
