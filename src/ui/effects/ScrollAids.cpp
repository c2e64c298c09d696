/*
 * Two helpers for scroll views. DropdownScrollSync sets the scroll position once, from the heights
 * of the list's parts and the chosen index. ScrollPositionPrompts recomputes the alpha of its
 * prompts whenever the target scrolls, from where the content lies.
 */
#include "ui/effects/ScrollAids.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Dropdown.h"
#include "engine/ui/widgets/ScrollRect.h"

COMPONENT_FIELDS(ScrollPositionPrompts, lst_target, cvs_Left, cvs_Right, cvs_Top, cvs_Bottom, left_threshold,
                 right_threshold, top_threshold, bottom_threshold)

void DropdownScrollSync::OnFirstFrame() {
  auto* scroll = Get<engine::ScrollRect>();
  const auto* dropdown = Object().GetAbove<engine::Dropdown>();
  const auto heightOf = [this](std::string_view path) {
    const engine::SceneObject* child = Object().FindPath(path);
    auto* rectangle = child ? child->Get<engine::RectTransform>() : nullptr;
    return rectangle ? rectangle->Size().y : 0;
  };
  if (!scroll || !dropdown) return;
  const float hidden = heightOf("Viewport/Content") - heightOf("Viewport");
  const float above = heightOf("Viewport/Content/Item") * static_cast<float>(dropdown->Value());
  scroll->SetNormalizedPosition(engine::AxisY, hidden > 0 ? 1 - std::clamp(above / hidden, 0.0f, 1.0f) : 1);
}

void ScrollPositionPrompts::OnCreated() {
  if (!lst_target) return;
  scrolled_ = lst_target->onValueChanged.Connect({this, &ScrollPositionPrompts::onValueChanged});
  // Sets the alphas before the first scroll; the argument doesn't matter, as the handler reads the
  // content itself.
  onValueChanged({0, 0});
}

void ScrollPositionPrompts::onValueChanged(const engine::Vector2& /*position*/) {
  if (!lst_target || !lst_target->content) return;
  engine::RectTransform& content = *lst_target->content;
  engine::RectTransform* view =
      lst_target->viewport ? lst_target->viewport.Get() : lst_target->Get<engine::RectTransform>();
  const engine::Vector3 at = content.Object().LocalPosition();
  const engine::Vector2 size = content.Size(), pivot = content.Pivot(), seen = view->Size();
  const auto show = [](const engine::Ref<engine::CanvasGroup>& prompt, float beyond, float threshold) {
    // A threshold of 0 avoids the division, and the prompt is then whole from one unit on.
    if (prompt) prompt->SetAlpha(std::clamp(threshold > 0 ? beyond / threshold : beyond, 0.0f, 1.0f));
  };
  if (lst_target->horizontal) {
    show(cvs_Left, at.x, left_threshold);
    show(cvs_Right, std::abs(at.x - pivot.x * size.x) - seen.x + 1, right_threshold);
  }
  if (lst_target->vertical) {
    show(cvs_Top, at.y, top_threshold);
    // With the pivot at the top, content 300 high, a view of 100 and the content at 190, this is
    // 110 - 100 + 1 = 11, so a threshold of 20 gives an alpha of 0.55.
    show(cvs_Bottom, std::abs(at.y - pivot.y * size.y) - seen.y + 1, bottom_threshold);
  }
}
