#include "game/quests/ToPlay.h"

#include <memory>

#include "game/decks/DeckManager.h"
#include "ui/navigation/PageManager.h"

std::optional<ToPlay> ToPlay::Of(const PageEvent& ev) {
  for (int i = ev.objects.Count() - 1; i >= 0; i--) {
    if (const auto written = ev.GetObject(i).GetShared<ToPlay>()) return *written;
  }
  return std::nullopt;
}

void ToPlay::Write(PageEvent& ev) const {
  ev.objects.Add(std::make_shared<ToPlay>(*this));
}

void ToPlay::OpenTeam() const {
  const PageEvent::Var ev = PageEvent::Make();
  ev->ints.SetArray({int32_t(battle), int32_t(DeckManager::instance()->deckType())});
  Write(*ev.obj());
  PageManager::instance()->mainContext->Change("DeckQuestTop", ev.obj());
}
