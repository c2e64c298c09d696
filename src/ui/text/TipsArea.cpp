/*
 * Fits the area to a word's rectangle and passes its key on when tapped.
 */
#include "ui/text/TipsArea.h"

#include "engine/ui/RectTransform.h"

void TipsArea::Setup(const engine::Rect& rect, const std::string& key) {
  tips = key;
  engine::RectTransform& area = Rectangle();
  const engine::RectTransform* text = area.Parent();
  const engine::Vector2 origin = text ? text->Pivot() : engine::Vector2(0.5f);
  // The rectangle is measured from the text's pivot, so the anchors must sit there.
  area.SetAnchors(origin, origin);
  area.SetPivot({0, 0});
  area.SetAnchoredPosition(rect.Min());
  area.SetSizeDelta(rect.Size());
}

void TipsArea::OnPointerClick(engine::PointerEventData&) {
  if (OnClickTips && !tips.empty()) OnClickTips(tips);
}
