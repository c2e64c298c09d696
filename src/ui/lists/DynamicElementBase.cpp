/*
 * Places a list element by its rectangle in the list and fits its text to the element's size.
 */
#include "ui/lists/DynamicElementBase.h"

#include "engine/ui/RectTransform.h"
#include "ui/lists/DynamicElements.h"
#include "ui/text/TextEx.h"

void DynamicElementBase::Setup(DynamicElements& view, int elementIndex, const engine::Vector2& offset) {
  Object().SetLocalScale({1, 1, 1});
  engine::Rect rect = view.elements[size_t(elementIndex)].rect;
  rect.x += offset.x;
  rect.y += offset.y;
  SetElementRect(rect);
}

void DynamicElementBase::SetElementRect(const engine::Rect& rect) {
  auto& own = Object().GetOrAdd<engine::RectTransform>();
  own.SetAnchors({0, 1}, {0, 1});
  own.SetSizeDelta(rect.Size());
  // The rectangle counts y downwards from the top left, the anchored position upwards: (10, 20)
  // with size 100 x 40 and pivot (0.5, 0.5) gives (60, -40).
  own.SetAnchoredPosition({rect.x + rect.width * own.Pivot().x, -rect.y - rect.height * (1 - own.Pivot().y)});
}

void DynamicElementBase::UpdateStretchText(TextEx& instanceText, const TextEx& modelText, const DynamicElements& view,
                                           const DynamicElement& element, const std::string& text) {
  // The text grows by as much as the element exceeds its model: 80 high instead of 50 makes a text
  // of 30 into 60.
  const engine::Vector2 stretch = element.rect.Size() - view.GetModelElementSize(element.modelIndex);
  instanceText.Rectangle().SetSizeDelta(modelText.Rectangle().SizeDelta() + stretch);
  instanceText.SetText(text.empty() ? element.obj.Get<std::string>() : text);
}
