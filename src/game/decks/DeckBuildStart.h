#pragma once

#include "records/enums/Battle.h"
#include "records/enums/Cards.h"

// What the page "DeckBuildTop" is opened with, where the three teams of one deck are put together.
struct DeckBuildStart {
  WorkerType workerType{};                          // the battle that they are for
  DeckType deckType = DeckType::ArenaTrinityAttack; // with this one the page also starts it
};
