#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "records/player/Cards.h"

// The player's decks, and the one being edited. Start-up adds it to the main object.
class DeckManager : public ComponentSingleton<DeckManager> {
 public:
  DeckType deckType{}; // on the screen
  bool isEditDeck = false;
  std::shared_ptr<proto::UserDeckInfo> tempEditDeck; // as it is edited

  int32_t selectDeckID = 101; // of the type on the screen
  // Its place among those of its group.
  int32_t selectDeckIndex() const { return ConvDeckID2DeckIndex(selectDeckID); }
  static int32_t ConvDeckID2DeckIndex(int32_t deckId) { return deckId < 1 ? 0 : (deckId - 1) % 100; }

  // The card in a place of one of the group's decks: 0 to 3 for battle cards, 0 to 7 for assist cards. 0 when it is
  // empty.
  int32_t GetCardId(int32_t deck_index, bool is_battle, int32_t index) const;

  // The card is in a stored deck: of the type on the screen, or of any type while there is none.
  bool IsUseDeck(bool is_battle, int64_t uniq_id) const;
  bool IsEditUseDeck(bool is_battle, int64_t uniq_id) const;

  // The runes that cards wear in any stored deck.
  static std::vector<int64_t> GetAllEquipRuneUniqIds();

  // Nothing is edited any more.
  void ResetEditFlag() {
    isEditDeck = false;
    tempEditDeck.reset();
  }

  COMPONENT(DeckManager, ComponentSingleton<DeckManager>)
};
