#pragma once

#include <cstdint>
#include <string>

#include "engine/objects/SceneObject.h"

class ViewStatusController;
namespace engine {
class Text;
}

// Stands above a list of decks or of their members.
class DeckHeader : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_DeckName;
  engine::Ref<engine::Text> txt_TotalStreng;
  engine::Ref<engine::Text> txt_Cost;
  engine::Ref<engine::SceneObject> go_FilterDisable; // over the filter's button while it can't be used
  engine::Ref<ViewStatusController> cmp_ViewStatus;

  void SetDeckName(const std::string& name);
  void SetTotalStreng(int32_t power); // up to 999, like the cost
  void SetCost(int32_t cost);
  void SetFillterDisable(bool isDisable);

  COMPONENT_CLASS(DeckHeader, Component)
};
