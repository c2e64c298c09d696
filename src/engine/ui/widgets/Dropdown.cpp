#include "engine/ui/widgets/Dropdown.h"

#include <algorithm>

#include "engine/device/Input.h"
#include "engine/draw/Sprite.h"
#include "engine/math/Scalars.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/ScrollRect.h"
#include "engine/ui/widgets/Stretch.h"

namespace engine {

COMPONENT_FIELDS(DropdownItem, text, image, mark)
COMPONENT_FIELDS(Dropdown, list, captionText, captionImage, options_, value_)

namespace {

constexpr int listOrder = 30000; // in front of all pages

// Text and image of an option, on its line or on the drop-down itself. Each may be missing.
void ShowOption(const DropdownOption& option, Text* text, Image* image) {
  if (text) text->SetText(option.text);
  if (!image) return;
  image->SetSprite(option.image.Get());
  image->SetEnabled(bool(option.image));
}

void LiftAbove(SceneObject& object, int order) {
  auto& canvas = object.GetOrAdd<Canvas>();
  canvas.SetOverrideSorting(true);
  canvas.sortingLayer = canvas.Root().sortingLayer;
  canvas.sortingOrder = order;
  object.GetOrAdd<GraphicRaycaster>();
}

} // namespace

void DropdownItem::Show(const DropdownOption& option, bool isChosen) {
  ShowOption(option, text.Get(), image.Get());
  if (mark) mark->SetEnabled(isChosen);
}

// Value

void Dropdown::SetOptions(std::vector<DropdownOption> options) {
  Close();
  options_ = std::move(options);
  SetValue(value_);
  ShowCaption();
}

void Dropdown::SetValue(int index) {
  int fitting = std::clamp(index, 0, std::max(int(options_.size()) - 1, 0));
  if (fitting == value_) return;
  value_ = fitting;
  ShowCaption();
  onValueChanged.Emit(value_);
}

void Dropdown::ShowCaption() {
  bool hasOption = value_ >= 0 && size_t(value_) < options_.size();
  ShowOption(hasOption ? options_[size_t(value_)] : DropdownOption(), captionText.Get(), captionImage.Get());
}

// List

void Dropdown::Open() {
  Canvas* canvas = Canvas::Above(Object());
  bool canOpen = IsRunning() && IsInteractable() && !options_.empty() && list && list->item && canvas;
  if (IsOpen() || !canOpen) return;
  AddBlocker(canvas->Root().Object());
  SceneObject& opened = SceneObject::Clone(list->Object(), list->Object().Parent());
  openList_ = &opened;
  opened.SetActive(true);
  LiftAbove(opened, listOrder);

  DropdownItem& pattern = *opened.Get<DropdownList>()->item;
  AddLines(pattern);
  FitList(*pattern.Rectangle().Parent(), pattern.Rectangle().Size().y);
  KeepOnCanvas(*opened.Get<RectTransform>());
  closing_.push_back(World::Current().onInput.Connect({this, &Dropdown::CloseOnBackKey}));
}

void Dropdown::AddBlocker(SceneObject& canvas) {
  SceneObject& blocker = SceneObject::Create("Blocker", &canvas);
  blocker_ = &blocker;
  blocker.SetLayer(canvas.Layer());
  blocker.Add<Graphic>();
  Stretch(*blocker.Get<RectTransform>());
  LiftAbove(blocker, listOrder - 1);
  closing_.push_back(blocker.Add<Button>().onClick.Connect({this, &Dropdown::Close}));
}

void Dropdown::AddLines(DropdownItem& pattern) {
  float height = pattern.Rectangle().Size().y;
  for (int i = 0; i < int(options_.size()); i++) {
    SceneObject& line = SceneObject::Clone(pattern.Object(), pattern.Object().Parent());
    auto& item = *line.Get<DropdownItem>();
    item.Rectangle().PlaceFromUpperLeft(AxisY, float(i) * height, height);
    item.Show(options_[size_t(i)], i == value_);
    closing_.push_back(item.onClick.Connect({this, [this, i] { Choose(i); }}));
  }
  pattern.Object().SetActive(false);
}

// As high as its lines, at most as the template is; the chosen one is in sight.
void Dropdown::FitList(RectTransform& content, float lineHeight) {
  auto& opened = *openList_->Get<RectTransform>();
  float wanted = lineHeight * float(options_.size());
  content.SetSize(AxisY, wanted);
  auto* scroll = openList_->GetBelow<ScrollRect>();
  RectTransform* view = scroll ? scroll->viewport.Get() : nullptr;
  if (!view) return;
  float edges = opened.Size().y - view->Size().y;
  opened.SetSize(AxisY, std::min(opened.Size().y, wanted + edges));

  float seen = view->Size().y, hidden = wanted - seen;
  if (hidden <= 0) return;
  float above = (float(value_) + 0.5f) * lineHeight - seen / 2;
  scroll->SetNormalizedPosition(AxisY, 1 - Clamp01(above / hidden));
}

// Where there is no room below the drop-down, the list opens above it.
void Dropdown::KeepOnCanvas(RectTransform& opened) {
  const SceneObject& canvas = Canvas::Above(opened.Object())->Root().Object();
  const Rect& sheet = canvas.Get<RectTransform>()->LocalRect();
  if (canvas.ToLocal(opened.WorldCorners()[0]).y >= sheet.Min().y) return;
  Vector2 min = opened.AnchorMin(), max = opened.AnchorMax(), pivot = opened.Pivot();
  Vector2 position = opened.AnchoredPosition();
  opened.SetAnchors({min.x, 1 - max.y}, {max.x, 1 - min.y});
  opened.SetPivot({pivot.x, 1 - pivot.y});
  opened.SetAnchoredPosition({position.x, -position.y});
}

void Dropdown::Choose(int index) {
  Close();
  SetValue(index);
}

void Dropdown::Close() {
  closing_.clear();
  Destroy(openList_.Get());
  Destroy(blocker_.Get());
  openList_ = blocker_ = nullptr;
}

// Before the page below hears of it.
void Dropdown::CloseOnBackKey() {
  if (Input::Current().Take(Key::Escape)) Close();
}

// Events

void Dropdown::OnPointerClick(PointerEventData&) {
  Open();
}

void Dropdown::OnSubmit() {
  Open();
}

void Dropdown::OnObjectEnabled() {
  Selectable::OnObjectEnabled();
  if (list) list->Object().SetActive(false);
  ShowCaption();
}

void Dropdown::OnObjectDisabled() {
  Close();
  Selectable::OnObjectDisabled();
}

// Templates: dark texts on light widgets

namespace {

void PutText(Text& text) {
  Stretch(text.Rectangle(), {32, 0, 8, 0});
  text.SetColor({0.2f, 0.2f, 0.2f});
  text.SetAlignment(TextAnchor::MiddleLeft);
  text.raycastTarget = false;
}

// A square at the left edge.
void PutIcon(RectTransform& icon) {
  icon.SetAnchors({0, 0.5f}, {0, 0.5f});
  icon.SetSizeDelta({20, 20});
  icon.SetAnchoredPosition({16, 0});
}

} // namespace

void DropdownItem::Needs(TemplateNeeds& needs) {
  Button::Needs(needs);
  PutText(*text);
  PutIcon(image->Rectangle());
  PutIcon(mark->Rectangle());
  mark->SetColor({0.3f, 0.55f, 0.9f});
}

void DropdownList::Needs(TemplateNeeds& needs) {
  auto& scroll = needs.Beside<ScrollRect>();
  scroll.horizontal = false;
  item->Object().SetParent(&scroll.content->Object(), KeepPlacement::Local);
  item->Rectangle().SetAnchors({0, 1}, {1, 1});
  item->Rectangle().SetPivot({0.5f, 1});
  item->Rectangle().SetSizeDelta({0, 30});
  scroll.content->SetAnchors({0, 1}, {1, 1});
  scroll.content->SetSizeDelta({0, 30});
  Object().SetActive(false);
}

void Dropdown::Needs(TemplateNeeds& needs) {
  Selectable::Needs(needs);
  Rectangle().SetSizeDelta({160, 30});
  PutText(*captionText);
  PutIcon(captionImage->Rectangle());
  RectTransform& below = list->Rectangle();
  below.SetAnchors({0, 0}, {1, 0});
  below.SetPivot({0.5f, 1});
  below.SetSizeDelta({0, 180});
}

} // namespace engine
