/*
 * Marks one control of another page: the frame lies over it, an arrow may point at it, and a touch
 * is handed on to it. Open stores the control in origin_, Follow and Use read it, and Close drops
 * it. Follow moves the frame once per call, so it has to be called again whenever the control may
 * have moved.
 */
#include "shared/story/AdventureModalFrame.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ToggleEx.h"

using engine::RectTransform;

COMPONENT_FIELDS(AdventureModalFrame, btn_Dummy, rt_Frame, cmp_Arrow)

void AdventureModalFrame::Open(engine::SceneObject& origin, bool with_arrow, bool is_usable) {
  origin_ = &origin;
  isOpen_ = true;
  Object().SetActive(true);
  Show(btn_Dummy, is_usable);
  // Undoes an earlier SetInteractable(false), for a frame can be opened again after Close.
  SetInteractable(true);
  Show(cmp_Arrow, with_arrow);
  // Each opening goes back to Tap, so another type has to be set after Open.
  SetArrowType(SkitArrow::TextType::Tap);
}

void AdventureModalFrame::SetArrowType(SkitArrow::TextType type) {
  cmp_Arrow->SetTextType(type);
}

void AdventureModalFrame::Close() {
  origin_ = nullptr;
  isOpen_ = false;
  Object().SetActive(false);
}

void AdventureModalFrame::SetInteractable(bool is_interactable) {
  btn_Dummy->SetInteractable(is_interactable);
}

// The page may still be busy: the event waits for it.
void AdventureModalFrame::Use() {
  if (!origin_) return;
  // A toggle on the control itself comes first; it is flipped directly and no event is posted.
  if (auto* toggle = origin_->Get<ToggleEx>()) return toggle->SetIsOn(!toggle->IsOn());
  const auto* button = origin_->GetBelow<ButtonEx>();
  if (!button) return;
  auto* page = origin_->GetAbove<PageBase>();
  // A control that lies on no page sends its event to the top page of the main context.
  if (!page) page = PageManager::instance()->mainContext->TopPage();
  if (page) page->PostEvent(button->clickEventName, button->clickEventID);
}

bool AdventureModalFrame::Follow(engine::Rect& hole) {
  // A control that is gone or inactive ends in false, and hole keeps its old value.
  const auto* shape = origin_ && origin_->IsActive() ? origin_->Get<RectTransform>() : nullptr;
  auto* theirs = shape ? origin_->GetAbove<engine::Canvas>() : nullptr;
  auto* ours = Object().GetAbove<engine::Canvas>();
  if (!theirs || !ours) return false;
  const RectTransform& parent = *Get<RectTransform>()->Parent();
  const auto here = [&](const engine::Vector2& point) {
    // The way leads over the screen because the two canvases may have different cameras. A point
    // that can't be brought back stays as it was.
    return parent.ScreenToLocal(shape->LocalToScreen(point, theirs->GetCamera()), ours->GetCamera()).value_or(point);
  };
  constexpr float margin = 6;
  const engine::Vector2 min = here(shape->LocalRect().Min()), max = here(shape->LocalRect().Max());
  // A control from (10, 10) to (50, 30) gives a hole from (4, 4) to (56, 36), so the frame becomes
  // 52 by 32.
  hole = engine::Rect::FromMinMax(min - margin, max + margin);
  Object().SetLocalPosition({hole.Center(), 0});
  Get<RectTransform>()->SetSizeDelta(hole.Size());
  PlaceArrow(hole);
  return true;
}

// Above the control; below it, upside down, where there is no room.
void AdventureModalFrame::PlaceArrow(const engine::Rect& hole) {
  const float quarter = Get<RectTransform>()->Parent()->Size().y / 4;
  // In a parent 800 high the limit is 200: a hole whose upper edge is at 250 gets its arrow at the
  // lower edge.
  const bool isBelow = hole.Max().y > quarter;
  cmp_Arrow->Object().SetLocalPosition({0, (isBelow ? -1 : 1) * hole.height / 2, 0});
  cmp_Arrow->Reverse(isBelow);
}
