#include "shared/quests/QuestChapterScrollList.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Clock.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"

using engine::AxisX;
using engine::RectTransform;

void QuestChapterScrollList::OnCreated() {
  ScrollRectEx::OnCreated();
  scrolled_ = onValueChanged.Connect({this, [this](const engine::Vector2&) { ShareWidth(); }});
}

// Cards

void QuestChapterScrollList::Initialize(int itemCount, engine::SceneObject* itemTemplate, const OnCreate& on_create) {
  const Card* original = itemTemplate ? itemTemplate->GetBelow<Card>(true) : nullptr;
  if (!original || !content) return;
  DeleteListItemAll();
  itemMaxWidth_ = original->GetMaxWidth();
  itemMinWidth_ = original->GetMinWidth();
  listItems.resize(size_t(itemCount));
  building_ = StartTask(MakeCards(itemTemplate, on_create));
  if (viewport) {
    viewport->SetAnchors({0.5f, viewport->AnchorMin().y}, {0.5f, viewport->AnchorMax().y});
    viewport->SetSizeDelta({itemMaxWidth_, viewport->SizeDelta().y});
  }
  content->SetAnchors({0, 0.5f}, {0, 0.5f});
  content->SetPivot({0, 0.5f});
  content->SetSize(AxisX, itemMinWidth_ * float(itemCount - 1) + itemMaxWidth_);
  focusIndex = 0;
  if (itemCount > 0) StartFocus(0, true);
}

engine::Task<> QuestChapterScrollList::MakeCards(engine::Ref<engine::SceneObject> itemTemplate, OnCreate on_create) {
  constexpr int cardsPerFrame = 6;
  for (int i = 0; i < ItemCount(); i++) {
    if (i > 0 && i % cardsPerFrame == 0) co_await engine::NextFrame();
    Card* card = engine::SceneObject::Clone(*itemTemplate, &content->Object()).GetBelow<Card>(true);
    listItems[size_t(i)] = card;
    on_create(i, *card);
    const bool isLate = i >= cardsPerFrame && i == focusIndex; // the row was there before it
    if (isLate && !isFocusing_ && !IsDragging()) EndFocus();
  }
}

void QuestChapterScrollList::DeleteListItemAll() {
  building_.Stop();
  for (const auto& card : std::exchange(listItems, {})) {
    if (!card) continue;
    card->Object().SetActive(false); // it takes no room any more
    engine::Destroy(&card->Object());
  }
}

void QuestChapterScrollList::UpdateAllItem() {
  const auto cards = listItems;
  for (size_t i = 0; i < cards.size(); i++) {
    if (cards[i]) cards[i]->UpdateItem(int(i), int(i), 0);
  }
}

QuestChapterScrollList::Card* QuestChapterScrollList::Focused() const {
  return size_t(focusIndex) < listItems.size() ? listItems[size_t(focusIndex)].Get() : nullptr;
}

// Focus

void QuestChapterScrollList::FocusIndex(int index, bool isImmediate) {
  if (IsDragging()) return;
  if (Card* before = Focused(); before && index != focusIndex) before->OnOutFocus();
  StartFocus(index, isImmediate);
}

void QuestChapterScrollList::StartFocus(int index, bool isImmediate) {
  if (IsDragging() || !content) return;
  StopMovement();
  isFocusing_ = true;
  focusIndex = index;
  focusX_ = {content->AnchoredPosition().x, -itemMinWidth_ * float(index), focusSpeed_};
  if (!isImmediate) return;
  focusX_.now = focusX_.target;
  MoveTo(focusX_.target);
  EndFocus();
}

void QuestChapterScrollList::OnLateFrame() {
  if (isFocusing_ && !IsDragging()) {
    if (focusX_.isMoving()) {
      MoveTo(focusX_.Update(engine::Clock::Current().FrameTime()));
    } else {
      EndFocus();
    }
  }
  ScrollRectEx::OnLateFrame();
}

void QuestChapterScrollList::EndFocus() {
  isFocusing_ = false;
  if (Card* focused = Focused()) focused->OnFocus();
  SetWidthScales(focusIndex);
}

void QuestChapterScrollList::MoveTo(float x) {
  content->SetAnchoredPosition({x, content->AnchoredPosition().y});
}

// Fingers

void QuestChapterScrollList::OnBeginDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnBeginDrag(pointer);
  if (!horizontal) return;
  if (Card* focused = Focused(); focused && IsDragging()) focused->OnOutFocus();
}

void QuestChapterScrollList::OnEndDrag(engine::PointerEventData& pointer) {
  ScrollRectEx::OnEndDrag(pointer);
  if (!horizontal) return;
  StartFocus(GetCenterItemIndex(), false);
}

void QuestChapterScrollList::ScrollBy(engine::Axis, float notches) {
  if (listItems.empty()) return;
  const int next = std::clamp(focusIndex + WholeNotches(notches), 0, ItemCount() - 1);
  if (next != focusIndex) FocusIndex(next, false);
}

// Widths

std::vector<float> QuestChapterScrollList::DistancesFromCenter() const {
  const auto middle = [](const RectTransform& rectangle) {
    return rectangle.Object().ToWorld({rectangle.LocalRect().Center(), 0}).x;
  };
  const float center = middle(*Get<RectTransform>());
  std::vector<float> distances;
  for (const auto& card : listItems) {
    const RectTransform* rectangle = card ? card->GetLayoutRect() : nullptr;
    distances.push_back(rectangle ? std::abs(middle(*rectangle) - center) : INFINITY);
  }
  return distances;
}

int QuestChapterScrollList::GetCenterItemIndex() const {
  const std::vector<float> distances = DistancesFromCenter();
  return int(std::ranges::min_element(distances) - distances.begin());
}

void QuestChapterScrollList::ShareWidth() {
  if (listItems.empty() || (!IsDragging() && !isFocusing_)) return;
  const float place = NormalizedPosition().x;
  if (place < 0) return SetWidthScales(0);
  if (place > 1) return SetWidthScales(ItemCount() - 1);
  if (ItemCount() < 2) return;
  std::vector<float> distances = DistancesFromCenter();
  const auto nearest = std::ranges::min_element(distances);
  const float near = std::exchange(*nearest, INFINITY);
  const auto second = std::ranges::min_element(distances);
  const float sum = near + *second;
  SetWidthScales(int(nearest - distances.begin()), sum > 0 ? *second / sum : 0.5f, int(second - distances.begin()));
}

// The next one has what is left.
void QuestChapterScrollList::SetWidthScales(int wide, float scale, int next) {
  for (int i = 0; i < ItemCount(); i++) {
    if (const auto& card = listItems[size_t(i)]) card->SetWidthScale(i == wide ? scale : i == next ? 1 - scale : 0);
  }
}
