#include "engine/ui/widgets/InputField.h"

#include <cmath>
#include <limits>

#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/text/Utf.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputMarks.h"
#include "engine/ui/widgets/Stretch.h"

namespace engine {

COMPONENT_FIELDS(InputField, textComponent, placeholder, contentType, lineType, characterLimit, readOnly,
                 selectionColor, caretWidth, text_)

// Rules

namespace {

bool IsDigit(char16_t unit) {
  return unit >= '0' && unit <= '9';
}

bool IsLetterOrDigit(char16_t unit) {
  return IsDigit(unit) || (unit >= 'a' && unit <= 'z') || (unit >= 'A' && unit <= 'Z');
}

// Whether a unit may stand there in such a text.
bool Fits(InputContent content, const std::u16string& text, size_t index, char16_t unit) {
  auto isFirst = [&](char16_t only) { return unit == only && text.find(only) == text.npos; };
  bool isBehindSign = index > 0 || !text.starts_with(u'-');
  switch (content) {
    case InputContent::Standard:
    case InputContent::Password:
      return true;
    case InputContent::Pin:
      return IsDigit(unit);
    case InputContent::IntegerNumber:
      return isBehindSign && (IsDigit(unit) || (unit == '-' && index == 0));
    case InputContent::DecimalNumber:
      return isBehindSign && (IsDigit(unit) || (unit == '-' && index == 0) || isFirst(u'.'));
    case InputContent::Alphanumeric:
      return IsLetterOrDigit(unit);
    case InputContent::EmailAddress:
      return IsLetterOrDigit(unit) || isFirst(u'@') ||
             std::u16string_view(u".!#$%&'*+-/=?^_`{|}~").find(unit) != text.npos;
  }
  return false;
}

// Input methods type digits, letters and signs wide, "１２", also where only plain ones are allowed.
char16_t Narrowed(InputContent content, char16_t unit) {
  bool takesAll = content == InputContent::Standard || content == InputContent::Password;
  return !takesAll && unit >= u'！' && unit <= u'～' ? char16_t(unit - u'！' + u'!') : unit;
}

bool IsControl(char16_t unit) {
  return unit < ' ' || (unit >= 0x7F && unit < 0xA0);
}

} // namespace

// A character, which may be a pair of units, as it is taken; empty when any unit of it is refused.
std::u16string InputField::Filtered(const EditedText& text, std::u16string_view character) const {
  std::u16string taken;
  for (char16_t unit : character) {
    bool isNewLine = unit == '\n' && lineType == InputLines::Several;
    if (IsControl(unit) && !isNewLine) return {};
    size_t index = text.Caret() + taken.size();
    unit = Narrowed(contentType, unit);
    if (!Fits(contentType, text.Text(), index, unit)) return {};
    if (onValidateInput) unit = onValidateInput(text.Text(), int(index), unit);
    if (unit == 0) return {};
    taken += unit;
  }
  return taken;
}

// Text

void InputField::SetText(std::string_view text) {
  if (text == text_) return;
  EditedText edited = edited_;
  edited.SetText(ToUtf16(text));
  Take(edited);
}

void InputField::Append(std::string_view typed) {
  if (readOnly || typed.empty()) return;
  EditedText edited = edited_;
  edited.Insert({}); // in place of what is selected
  size_t limit = characterLimit > 0 ? size_t(characterLimit) : std::numeric_limits<size_t>::max();
  bool isAnyTaken = false;
  for (size_t position = 0; position < typed.size();) {
    std::string character;
    AppendUtf8(character, NextCharacter(typed, position));
    std::u16string taken = Filtered(edited, ToUtf16(character));
    if (taken.empty()) continue;
    if (edited.Text().size() + taken.size() > limit) break;
    edited.Insert(taken);
    isAnyTaken = true;
  }
  if (isAnyTaken) Take(edited);
}

void InputField::Take(const EditedText& edited) {
  bool isNew = edited.Text() != edited_.Text();
  edited_ = edited;
  if (isNew) text_ = ToUtf8(edited_.Text());
  blinksSince_ = Clock::Current().UnscaledGameTime();
  ShowText();
  if (isNew) onValueChanged.Emit(text_);
}

// Editing

void InputField::StartEditing() {
  if (isEditing_ || !IsRunning() || !IsInteractable() || !Select()) return;
  isEditing_ = true;
  Device::Current().SetTyping(true);
  EditedText edited = edited_;
  edited.SelectAll();
  Take(edited);
}

void InputField::EndEditing() {
  if (!isEditing_) return;
  composed_.clear();
  Append(Input::Current().EndComposition()); // whoever leaves the field means what stands there
  if (!std::exchange(isEditing_, false)) return;
  Device::Current().SetTyping(false);
  ShowText();
  onEndEdit.Emit(text_);
}

void InputField::OnSubmit() {
  if (!isEditing_) {
    StartEditing();
  } else if (lineType != InputLines::Several) {
    EndEditing();
    onSubmit.Emit();
  }
}

// The text stays: out of habit people press the key that ends an input method.
void InputField::OnCancel() {
  if (isEditing_ && Input::Current().Take(Key::Escape)) EndEditing();
}

void InputField::OnDeselect() {
  Selectable::OnDeselect();
  EndEditing();
}

// Keys

void InputField::OnUpdateSelected() {
  if (!isEditing_) return;
  const Input& input = Input::Current();
  for (const Input::Stroke& stroke : std::vector(input.Strokes())) {
    if (!isEditing_) return; // who heard of a change has ended it
    Press(stroke);
    Append(stroke.text);
  }
  ShowComposition(input);
  Blink();
}

void InputField::Press(const Input::Stroke& stroke) {
  const Key key = stroke.key;
  EditedText edited = edited_;
  MoveCaret(edited, stroke);
  if (!readOnly && key == Key::Backspace) edited.EraseBefore();
  if (!readOnly && key == Key::Delete) edited.EraseAfter();
  if (edited != edited_) Take(edited);
  if (stroke.isWithControl) ReadShortcut(key);
  if (lineType == InputLines::Several && key == Key::Enter) Append("\n");
}

void InputField::ShowComposition(const Input& input) {
  std::u16string composed = readOnly ? std::u16string() : ToUtf16(input.ComposedText());
  if (composed == composed_) return;
  composed_ = std::move(composed);
  ShowText();
}

void InputField::MoveCaret(EditedText& edited, const Input::Stroke& stroke) const {
  const Key key = stroke.key;
  const bool selects = stroke.isWithShift;
  bool leavesSelection = edited.HasSelection() && !selects;
  size_t caret = edited.Caret();
  auto move = [&](size_t place) { edited.MoveTo(place, selects); };
  auto moveBy = [&](const Vector2& way) { // in heights of its line
    Rect rect = view_.CaretAt(caret, 0);
    move(view_.PlaceAt(rect.Center() + way * rect.height));
  };
  if (key == Key::Left) move(leavesSelection ? edited.SelectionStart() : edited.Before(caret));
  if (key == Key::Right) move(leavesSelection ? edited.SelectionEnd() : edited.After(caret));
  if (!textComponent) return;
  constexpr float far = 1e6f;
  if (key == Key::Up) moveBy({0, 1});
  if (key == Key::Down) moveBy({0, -1});
  if (key == Key::Home) moveBy({-far, 0});
  if (key == Key::End) moveBy({far, 0});
}

void InputField::ReadShortcut(Key key) {
  Device& device = Device::Current();
  EditedText edited = edited_;
  bool cuts = key == Key::X && !readOnly;
  if (key == Key::A) edited.SelectAll();
  if ((cuts || key == Key::C) && edited.HasSelection() && !IsSecret()) {
    device.SetClipboard(ToUtf8(edited.Selection()));
    if (cuts) edited.Insert({});
  }
  if (edited != edited_) Take(edited);
  if (key == Key::V) Append(device.Clipboard());
}

// Pointers

size_t InputField::PlaceUnder(const PointerEventData& pointer) const {
  if (!textComponent) return edited_.Caret();
  auto point = textComponent->Rectangle().ScreenToLocal(pointer.position, pointer.PressCamera());
  return point ? view_.PlaceAt(*point) : edited_.Caret();
}

void InputField::MoveCaretTo(const PointerEventData& pointer, bool selects) {
  EditedText edited = edited_;
  edited.MoveTo(PlaceUnder(pointer), selects);
  Take(edited);
}

void InputField::OnPointerDown(PointerEventData& pointer) {
  Selectable::OnPointerDown(pointer);
  if (!isEditing_ || !composed_.empty()) return;
  if (pointer.clickCount == 2) {
    EditedText edited = edited_;
    edited.SelectAll();
    Take(edited);
  } else {
    MoveCaretTo(pointer, Input::Current().IsHeld(Key::Shift));
  }
}

void InputField::OnPointerClick(PointerEventData& pointer) {
  if (isEditing_) return;
  StartEditing();
  // A number is typed anew: with the caret in it, who wants 3 in place of 1 would get 13.
  bool isNumber = contentType == InputContent::IntegerNumber || contentType == InputContent::DecimalNumber;
  if (isEditing_ && !isNumber) MoveCaretTo(pointer, false);
}

void InputField::OnInitializePotentialDrag(PointerEventData& pointer) {
  if (isEditing_) return;
  pointer.dragged = FindEventHandler<IDragHandler>(Object().Parent());
  SendEvent(pointer.dragged.Get(), &IInitializePotentialDragHandler::OnInitializePotentialDrag, pointer);
}

void InputField::OnDrag(PointerEventData& pointer) {
  if (isEditing_ && composed_.empty()) MoveCaretTo(pointer, true);
}

// Look

void InputField::ShowText() {
  EditedText shown = edited_;
  if (!composed_.empty()) shown.Insert(composed_);
  const std::u16string& text = shown.Text();
  if (placeholder) placeholder->SetEnabled(text.empty());
  if (!textComponent || !marks_) return;
  view_.Show(*textComponent, IsSecret() ? std::u16string(text.size(), '*') : text, isEditing_ ? shown.Caret() : 0);
  ShowMarks(shown);
}

void InputField::ShowMarks(const EditedText& shown) {
  marks_->SetEnabled(isEditing_);
  Rect caret = view_.CaretAt(shown.Caret(), caretWidth);
  if (isEditing_) TellPlace(caret);
  if (shown.HasSelection()) {
    marks_->SetColor(selectionColor);
    marks_->Show(view_.Cover(shown.SelectionStart(), shown.SelectionEnd()));
    return;
  }
  std::vector<Rect> marks = view_.Cover(shown.Caret() - composed_.size(), shown.Caret());
  for (Rect& underline : marks) underline.height = 1;
  marks.push_back(caret);
  marks_->SetColor(textComponent->GetColor());
  marks_->Show(std::move(marks));
}

void InputField::TellPlace(const Rect& caret) const {
  Canvas* canvas = textComponent->GetCanvas();
  const Camera* camera = canvas ? canvas->GetCamera() : nullptr;
  const RectTransform& rectangle = textComponent->Rectangle();
  Vector2 min = rectangle.LocalToScreen(caret.Min(), camera), max = rectangle.LocalToScreen(caret.Max(), camera);
  Device::Current().SetTypingPlace(Rect::FromMinMax(min, max));
}

void InputField::Blink() {
  constexpr double period = 1; // half of it without the caret
  double time = std::fmod(Clock::Current().UnscaledGameTime() - blinksSince_, period);
  bool isSeen = edited_.HasSelection() || !composed_.empty() || time < period / 2;
  if (marks_) marks_->SetTint(isSeen ? Color::White : Color(1, 1, 1, 0));
}

// Life

// What a player typed has no style tags.
void InputField::PrepareText() {
  textComponent->SetRichText(false);
  textComponent->SetBestFit(false);
  textComponent->SetHorizontalWrap(lineType == InputLines::Single ? HorizontalWrap::Overflow : HorizontalWrap::Wrap);
  textComponent->SetVerticalWrap(VerticalWrap::Overflow);
  marks_ = textComponent->Object().GetBelow<InputMarks>(true); // a clone has them already
  if (marks_) return;
  SceneObject& marks = SceneObject::Create("Marks", &textComponent->Object());
  marks.SetLayer(textComponent->Object().Layer());
  marks_ = &marks.Add<InputMarks>();
  marks_->raycastTarget = false;
  marks_->Rectangle().SetPivot(textComponent->Rectangle().Pivot());
  Stretch(marks_->Rectangle());
}

void InputField::OnObjectEnabled() {
  Selectable::OnObjectEnabled();
  Prepare();
}

void InputField::Prepare() {
  if (edited_.Text().empty()) edited_.SetText(ToUtf16(text_));
  if (textComponent) PrepareText();
  ShowText();
}

void InputField::OnObjectDisabled() {
  EndEditing();
  Selectable::OnObjectDisabled();
}

void InputField::Needs(TemplateNeeds& needs) {
  Selectable::Needs(needs);
  Rectangle().SetSizeDelta({160, 30});
  for (Text* text : {textComponent.Get(), placeholder.Get()}) {
    Stretch(text->Rectangle(), {8, 4, 8, 4});
    text->SetAlignment(TextAnchor::MiddleLeft);
    text->SetColor({0.2f, 0.2f, 0.2f, text == placeholder.Get() ? 0.5f : 1});
    text->raycastTarget = false;
  }
}

} // namespace engine
