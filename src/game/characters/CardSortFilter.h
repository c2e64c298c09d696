#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"

class CardList;

// What the popup "CharacterListSortFilter" is opened with. The player sorts and filters copies of the lists there, all
// of them in the same way; only "OK" changes the lists themselves. A page of cards writes it in its OnQuery, for the
// event that leads there:
//
//   ev.Give(CardSortFilter{.listener = this, .cards = {cards}, .tab = sortFilterTab});
//
// and takes the tab to open next time, a Tab, from the event of its OnReturn.
struct CardSortFilter {
  enum class Tab : int32_t { Sort, Filter, Sizeof };
  struct IListener {
    virtual ~IListener() = default;
    virtual void OnUpdateCardListSortFilter() = 0; // the lists have changed
  };

  engine::Ref<IListener> listener;
  std::vector<std::shared_ptr<CardList>> cards;
  std::optional<Tab> tab;     // the popup's own first one otherwise
  bool isCompetition = false; // cards have costs there
};
