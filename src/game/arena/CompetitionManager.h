#pragma once

#include <cstdint>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "records/enums/Battle.h"
#include "records/enums/Home.h"

// Competitions against the decks of others. Start-up adds it to the main object.
class CompetitionManager : public ComponentSingleton<CompetitionManager> {
 public:
  using Done = engine::Callback<void()>;

  // Which of the two kinds is played.
  void SetCheckContentType(ContentType /*type*/) {}

  // Goes on with an interrupted battle: gets a room for one that was to begin, ends one that was over.
  void OnComebackOutGame(int32_t /*contentid*/, PlayBattleContentState /*state*/, const Done& /*start*/,
                         const Done& end, const Done& /*error*/) {
    end();
  }

  COMPONENT(CompetitionManager, ComponentSingleton<CompetitionManager>)
};
