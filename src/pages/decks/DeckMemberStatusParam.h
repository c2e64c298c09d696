#pragma once

#include "engine/objects/SceneObject.h"
#include "records/enums/Cards.h"

struct DeckMemberCards;
namespace engine {
class Text;
}

// A line with one status of a deck's member, as it goes into battle.
class DeckMemberStatusParam : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_StatusName;
  engine::Ref<engine::Text> txt_CardPureStatus;
  StatusType statusType{}; // of this line

  // With isMax as if all cards and the characters' ranks were fully grown.
  void InitStatusDetail(const DeckMemberCards& member, bool isMax = false);

  COMPONENT_CLASS(DeckMemberStatusParam, Component)
};
