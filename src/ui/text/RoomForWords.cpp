/*
 * Asks for no room along either axis while the text beside it is empty, and otherwise gives the
 * default sizes.
 */
#include "ui/text/RoomForWords.h"

#include "engine/ui/graphics/Text.h"

engine::LayoutSizes RoomForWords::SizesAlong(engine::Axis /*axis*/) {
  const auto* text = Object().Get<engine::Text>();
  return text && text->GetText().empty() ? engine::LayoutSizes{.min = 0, .preferred = 0} : engine::LayoutSizes{};
}
