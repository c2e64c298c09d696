#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "engine/ui/EventHandlers.h"
#include "ui/root/GraphicRaycastHitbox.h"

// The unseen area over an explained word, which takes the taps on it. It is a child of the text, which keeps it for
// its next words.
class TipsArea : public GraphicRaycastHitbox, public engine::IPointerDownHandler, public engine::IPointerClickHandler {
 public:
  static constexpr std::string_view ObjectName = "[TipsArea]";
  static inline engine::Callback<void(const std::string& tips)> OnClickTips;

  std::string tips; // the word's key; without one a tap does nothing

  // Lies over a place in the space of the text above it.
  void Setup(const engine::Rect& rect, const std::string& key);

  void OnPointerDown(engine::PointerEventData&) override {} // the press is its own, also on a button or in a list
  void OnPointerClick(engine::PointerEventData& pointer) override;

  COMPONENT(TipsArea, GraphicRaycastHitbox)
};
