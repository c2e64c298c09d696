#include "game/decks/DeckBuildStart.h"

#include "ui/navigation/PageEvent.h"

DeckBuildStart DeckBuildStart::Of(const PageEvent& ev) {
  return {WorkerType(ev.GetInt(0)), DeckType(ev.GetInt(1))};
}

void DeckBuildStart::Write(PageEvent& ev) const {
  ev.ints.SetArray({int32_t(workerType), int32_t(deckType)});
}
