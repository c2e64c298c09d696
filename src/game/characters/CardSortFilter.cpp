/*
 * Carries the popup's settings through the two untyped lists of a page event. Write and Of must
 * agree on each position: object 0 is the listener and the card lists follow it, int 0 is the tab
 * and int 1 the competition flag.
 */
#include "game/characters/CardSortFilter.h"

#include "cards/lists/CardList.h"
#include "ui/navigation/PageEvent.h"

void CardSortFilter::Write(PageEvent& ev) const {
  ev.objects.Add(listener);
  for (const auto& list : cards) ev.objects.Add(list);
  if (!tab && !isCompetition) return;
  // The flag has to stand at position 1, so a competition without a chosen tab writes Filter
  // before it, and Of then reads Filter as the tab.
  ev.ints.Add(static_cast<int32_t>(tab.value_or(Tab::Filter)));
  ev.ints.Add(isCompetition);
}

CardSortFilter CardSortFilter::Of(const PageEvent& ev) {
  CardSortFilter with{.listener = ev.GetObject(0).GetRef<IListener>(), .isCompetition = ev.GetInt(1) == 1};
  for (int i = 1; i < ev.objects.Count(); i++) {
    if (auto list = ev.GetObject(i).GetShared<CardList>()) with.cards.push_back(std::move(list));
  }
  if (ev.ints.Count() > 0) with.tab = static_cast<Tab>(ev.GetInt(0));
  return with;
}

std::optional<CardSortFilter::Tab> CardSortFilter::ChosenTab(const PageEvent& ev) {
  if (ev.page != "CharacterListSortFilter" || ev.name != "[OK]" || ev.ints.Count() == 0) return std::nullopt;
  return static_cast<Tab>(ev.GetInt(0));
}
