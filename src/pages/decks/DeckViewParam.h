#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class ICardInfo;

// The value of a card that the player has chosen to see on all of them.
class DeckViewParam : public engine::Component {
 public:
  engine::Ref<ImageEx> img_ViewParamIcon;
  engine::Ref<engine::Text> txt_ViewParamNum;

  void SetCard(const ICardInfo* card, const std::vector<int64_t>& runes = {}); // null hides it

  COMPONENT_CLASS(DeckViewParam, Component)
};
