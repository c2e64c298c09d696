#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/enums/CardLists.h"

class Switcher;

// The buttons that keep only cards with a skill of some kind: attack, support, jammer, heal.
class DeckCardSelectSkillFilter : public engine::Component {
 public:
  std::vector<engine::Ref<Switcher>> skillButtons;

  void SetSkillButtonFilter(CardFilterTypeFlags filter);

  COMPONENT_CLASS(DeckCardSelectSkillFilter, Component)
};
