#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "game/session/NotYet.h"
#include "records/enums/Battle.h"
#include "records/enums/Home.h"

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
  void SetCheckContentType(ContentType /*type*/) {}

  // Tells the server that the battle begins.
  void StartBattle(int32_t /*deck_id*/, const Done& /*success*/, const WarningCallback& warning) {
    NotYet("大会", warning);
  }
  // Goes on with an interrupted battle: gets a room for one that was to begin, ends one that was over.
  void OnComebackOutGame(int32_t /*contentid*/, PlayBattleContentState /*state*/, const Done& /*start*/,
                         const Done& end, const Done& /*error*/) {
    end();
  }

  COMPONENT(CompetitionManager, ComponentSingleton<CompetitionManager>)
};
