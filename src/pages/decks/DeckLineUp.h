#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"

class CharacterCardIcon;
namespace proto {
struct UserDeckInfo;
}

// All cards of a deck as small pictures.
class DeckLineUp : public engine::Component {
 public:
  std::vector<engine::Ref<CharacterCardIcon>> icon_BattleSlots;
  std::vector<engine::Ref<CharacterCardIcon>> icon_Assist01Slots;
  std::vector<engine::Ref<CharacterCardIcon>> icon_Assist02Slots;

  // Those that other recapture decks have are shaded, unless that is the deck with this index.
  void ShowDeck(const proto::UserDeckInfo& deck, int32_t recaptureDeck = -1) const;

  COMPONENT_CLASS(DeckLineUp, Component)
};
