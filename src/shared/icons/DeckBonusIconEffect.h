#pragma once

#include <array>
#include <string>

#include "engine/objects/SceneObject.h"

class ICardInfo;
namespace engine {
class Text;
}

// The labels of a card that earns more: by itself in an event, and by the place of the battle. They share one spot:
// while both are there, they take turns. Each has the motions "Fade_in" and "Fade_out".
class DeckBonusIconEffect : public engine::Component {
 public:
  enum class BonusType { Chara, Place };

  engine::Ref<engine::SceneObject> go_CharaBonusLabel;
  engine::Ref<engine::Text> txt_CharaBonusLabel;
  engine::Ref<engine::SceneObject> go_CharaPlaceBonusLabel;
  engine::Ref<engine::Text> txt_CharaPlaceBonusLabel;
  bool isInDeck = false; // decks tell whole per cents

  void SetCard(const ICardInfo* card); // what it earns now; null for nothing

  void SetCharacterBonus(int32_t bonus, bool is_view_param); // per mille; the number can stay secret
  void SetPlaceBonus(const std::string& effectValue);        // empty for none
  void Show(BonusType type, bool isShown);
  void PlayFade(); // in every frame

  COMPONENT_CLASS(DeckBonusIconEffect, Component)

 private:
  void Fade(bool isImmediate);
  const engine::Ref<engine::SceneObject>& LabelOf(BonusType type) const {
    return type == BonusType::Chara ? go_CharaBonusLabel : go_CharaPlaceBonusLabel;
  }

  std::array<bool, 2> isShown_{};
  BonusType inFront_ = BonusType::Chara;
  double turnTime_ = 0;
};
