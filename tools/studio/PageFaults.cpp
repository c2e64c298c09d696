/*
 * Finds texts of a page that overlap or leave their ground, by comparing rectangles on the screen.
 * TextsOf goes through the graphics in drawing order and keeps the texts that stay visible.
 * FindPageFaults then holds each of them against its ground and against the texts drawn before it.
 * Local rectangles go through OnScreen first, so that objects with different parents can be
 * compared.
 */
#include "PageFaults.h"

#include <algorithm>
#include <span>

#include "engine/device/Screen.h"
#include "engine/math/Rect.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RectMask.h"
#include "engine/ui/graphics/Text.h"

using engine::Rect;
using engine::SceneObject;
using engine::Vector2;

namespace {

struct Seen {
  std::string text;
  Rect area; // of its letters, on the screen
  // Points into the page, so it is valid only as long as the page is.
  const SceneObject* object;
};

Rect OnScreen(const engine::RectTransform& place, const Rect& local) {
  const Vector2 from = place.LocalToScreen(local.Min(), nullptr), to = place.LocalToScreen(local.Max(), nullptr);
  return Rect::FromMinMax(from, to);
}

// The tolerance is how far the inner one may stick out on each side: with 4, an outer range of 0
// to 100 still holds -4 to 104.
bool Contains(const Rect& outer, const Rect& inner, float tolerance) {
  return inner.Min().x >= outer.Min().x - tolerance && inner.Min().y >= outer.Min().y - tolerance &&
         inner.Max().x <= outer.Max().x + tolerance && inner.Max().y <= outer.Max().y + tolerance;
}

// A list cuts off what scrolls.
bool IsCut(const SceneObject& object, const Rect& area) {
  // A text that is only partly outside the mask counts as cut too, and so isn't checked at all.
  const auto* mask = object.GetAbove<engine::RectMask>();
  return mask && !Contains(OnScreen(mask->Rectangle(), mask->Rectangle().LocalRect()), area, 0);
}

// The nearest picture around it, else the screen.
Rect GroundOf(const SceneObject& object) {
  for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
    const auto* image = above->Get<engine::Image>();
    if (image && image->GetSprite()) return OnScreen(image->Rectangle(), image->Rectangle().LocalRect());
  }
  return {0, 0, engine::Screen::Current().Size().x, engine::Screen::Current().Size().y};
}

// In the order in which they are drawn. What a later picture covers isn't seen.
std::vector<Seen> TextsOf(const SceneObject& page) {
  constexpr float faintest = 0.1f, thick = 0.9f;
  std::vector<Seen> seen;
  for (engine::MeshGraphic* graphic : page.GetAllBelow<engine::MeshGraphic>()) {
    // A group at 0.5 with full colour and tint gives 0.5: enough for a text to count, too little
    // for a picture to hide what is below it.
    const float opacity = graphic->GroupAlpha() * graphic->GetColor().a * graphic->Tint().a;
    const engine::RectTransform& place = graphic->Rectangle();
    if (!graphic->IsEnabled() || opacity < faintest) continue;
    if (auto* text = graphic->As<engine::Text>(); text && !text->ShownText().empty()) {
      const Rect area = OnScreen(place, text->BuiltLayout().Bounds());
      if (area.width > 0 && !IsCut(text->Object(), area)) seen.push_back({text->ShownText(), area, &text->Object()});
    } else if (const auto* image = graphic->As<engine::Image>(); image && image->GetSprite() && opacity > thick) {
      const Rect area = OnScreen(place, place.LocalRect());
      // Only texts that lie wholly inside the picture go; one that is partly covered stays in the
      // list.
      std::erase_if(seen, [&](const Seen& below) { return Contains(area, below.area, 0); });
    }
  }
  return seen;
}

} // namespace

std::vector<std::string> FindPageFaults(const SceneObject& page) {
  constexpr float touch = 4; // letters don't fill their lines
  std::vector<std::string> faults;
  const std::vector<Seen> texts = TextsOf(page);
  for (size_t i = 0; i < texts.size(); i++) {
    const Seen& text = texts[i];
    if (!Contains(GroundOf(*text.object), text.area, touch)) {
      faults.push_back(engine::Format("\"{0}\" runs out of what it stands on", text.text));
    }
    // Only earlier texts are compared, so each pair comes up once and the upper text is named
    // first.
    for (const Seen& below : std::span(texts).first(i)) {
      const Vector2 from = glm::max(text.area.Min(), below.area.Min());
      const Vector2 common = glm::min(text.area.Max(), below.area.Max()) - from;
      const Vector2 smaller = glm::min(text.area.Size(), below.area.Size());
      // For texts of 90 by 30 and 60 by 24 the common part must be at least 20 wide and 8 high to
      // count. Where they don't meet, it is negative and is skipped here as well.
      if (common.x < std::max(touch, smaller.x / 3) || common.y < smaller.y / 3) continue;
      faults.push_back(engine::Format("\"{0}\" lies on \"{1}\"", text.text, below.text));
    }
  }
  return faults;
}
