#pragma once

#include <cstdint>
#include <span>

#include "engine/objects/SceneObject.h"
#include "records/enums/Cards.h"

struct DeckMemberCards;
namespace engine {
class Text;
}

// A status of a card, and what its runes gave and give to it.
class DeckRuneEquipBeforeAfterParam : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_StatusName;
  engine::Ref<engine::SceneObject> go_DeckParas; // of a member of a deck
  engine::Ref<engine::Text> txt_CardPureStatus;
  engine::Ref<engine::Text> txt_BeforeRune;
  engine::Ref<engine::Text> txt_AfterRune;
  engine::Ref<engine::SceneObject> go_PresetParas; // of a card by itself
  engine::Ref<engine::Text> txt_PresetBeforeRune;
  engine::Ref<engine::Text> txt_PresetAfterRune;
  engine::Ref<engine::Text> txt_PresetBeforeRuneRate;
  engine::Ref<engine::Text> txt_PresetAfterRuneRate;
  engine::Ref<engine::SceneObject> img_IconPlus;
  engine::Ref<engine::SceneObject> img_IconMinus;
  StatusType statusType{}; // of this line

  void SetParam(const DeckMemberCards& cards, std::span<const int64_t> before, std::span<const int64_t> after,
                bool isDeckMode);

  COMPONENT_CLASS(DeckRuneEquipBeforeAfterParam, Component)
};
