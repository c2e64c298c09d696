#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "game/session/NotYet.h"
#include "records/enums/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Home.h"

namespace proto {
struct EndBattleCompetitionInfo;
struct EndBattleEventCompetitionReceiveData;
struct EndBattleTrainingCompetitionReceiveData;
} // namespace proto

// Competitions against the decks of others. Start-up adds it to the main object.
class CompetitionManager : public ComponentSingleton<CompetitionManager> {
 public:
  using Done = engine::Callback<void()>;
  using WarningCallback = engine::Callback<void(int64_t code, const std::string& text)>;

  // What the player has chosen to make the competition harder.
  struct Condition {
    BattleRegulationConditionType type{};
    int32_t groupId = 0;
    int32_t conditionId = 0;
  };
  std::vector<Condition> selectConditionList;
  int32_t DeckCostMax() const; // the most that a deck may cost there; 0 for no limit

  // Which of the two kinds is played.
  void SetCheckContentType(ContentType type) { checkContentType_ = type; }

  // Tells the server that the battle begins.
  void StartBattle(int32_t /*deck_id*/, const Done& /*success*/, const WarningCallback& warning) {
    NotYet("大会", warning);
  }
  // Tells it that the battle is over. What it answers stays until the next end, for the page of the result.
  using EventEnd = std::shared_ptr<proto::EndBattleEventCompetitionReceiveData>;
  using TrainingEnd = std::shared_ptr<proto::EndBattleTrainingCompetitionReceiveData>;
  void SendEndBattleEventCompeition(const engine::Callback<void(EventEnd)>& success, const WarningCallback& warning);
  void SendEndBattleTrainingCompeition(const engine::Callback<void(TrainingEnd)>& success,
                                       const WarningCallback& warning);
  // Of the kind that is played; null when there was none.
  std::shared_ptr<const proto::EndBattleCompetitionInfo> GetEndBattleCompetitionInfo() const;
  CompetitionCancelReason GetCancelReason() const; // of the same

  // Goes on with an interrupted battle: gets a room for one that was to begin, ends one that was over.
  void OnComebackOutGame(int32_t /*contentid*/, PlayBattleContentState /*state*/, const Done& /*start*/,
                         const Done& end, const Done& /*error*/) {
    end();
  }

  COMPONENT(CompetitionManager, ComponentSingleton<CompetitionManager>)

 private:
  ContentType checkContentType_{};
  EventEnd eventEnd_;
  TrainingEnd trainingEnd_;
};
