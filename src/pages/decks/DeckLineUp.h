#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/objects/SceneObject.h"

class CharacterCardIcon;
class ICardInfo;
namespace engine {
class Text;
}
namespace proto {
struct UserDeckInfo;
}

// All cards of a deck as small pictures.
class DeckLineUp : public engine::Component {
 public:
  std::vector<engine::Ref<CharacterCardIcon>> icon_BattleSlots;
  std::vector<engine::Ref<CharacterCardIcon>> icon_Assist01Slots;
  std::vector<engine::Ref<CharacterCardIcon>> icon_Assist02Slots;

  // On the cards that other recapture decks have: member by member, their own one and both assist cards.
  std::vector<engine::Ref<engine::Text>> txt_Teams;

  // The recapture deck with this index can't get the shaded ones.
  void ShowDeck(const proto::UserDeckInfo& deck, int32_t recaptureDeck = -1) const;
  void ShowSecondAssists(bool isShown) const;

  COMPONENT_CLASS(DeckLineUp, Component)

 private:
  void ShowCard(CharacterCardIcon& icon, const std::shared_ptr<ICardInfo>& card, bool isLeftOut, size_t place,
                int32_t team) const;
};
