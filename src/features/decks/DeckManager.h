#pragma once

#include <cstdint>
#include <memory>

#include "core/objects/ComponentSingleton.h"
#include "records/player/Cards.h"

// The player's decks, and the one being edited. Start-up adds it to the main object.
class DeckManager : public ComponentSingleton<DeckManager> {
 public:
  DeckType deckType{}; // on the screen
  bool isEditDeck = false;
  std::shared_ptr<proto::UserDeckInfo> tempEditDeck; // as it is edited

  // The card is in a stored deck: of the type on the screen, or of any type while there is none.
  bool IsUseDeck(bool is_battle, int64_t uniq_id) const;
  bool IsEditUseDeck(bool is_battle, int64_t uniq_id) const;

  // Nothing is edited any more.
  void ResetEditFlag() {
    isEditDeck = false;
    tempEditDeck.reset();
  }

  COMPONENT(DeckManager, ComponentSingleton<DeckManager>)
};
