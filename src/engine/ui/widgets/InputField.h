#pragma once

#include <string>
#include <string_view>

#include "engine/base/Signal.h"
#include "engine/device/Input.h"
#include "engine/ui/widgets/EditedText.h"
#include "engine/ui/widgets/InputTextView.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine {

class InputMarks;

// What may be typed, and how it is shown.
enum class InputContent : int32_t { Standard, IntegerNumber, DecimalNumber, Alphanumeric, EmailAddress, Password, Pin };
ENUM_NAMES(InputContent, Standard, IntegerNumber, DecimalNumber, Alphanumeric, EmailAddress, Password, Pin)

enum class InputLines : int32_t {
  Single,
  WrappedSingle, // seen on several lines
  Several,       // the enter key begins a new one
};
ENUM_NAMES(InputLines, Single, WrappedSingle, Several)

// Takes typed text. A click begins the editing; the enter key, the back key or a touch elsewhere ends it. Until then
// drags are left to what lies around the field. What an input method composes is shown in place of the selection,
// underlined, and counts as text once it is typed.
class InputField : public Selectable,
                   public IPointerClickHandler,
                   public IInitializePotentialDragHandler,
                   public IDragHandler,
                   public IUpdateSelectedHandler,
                   public ISubmitHandler,
                   public ICancelHandler {
 public:
  Ref<Text> textComponent;
  Ref<Text> placeholder; // seen while there is no text
  InputContent contentType = InputContent::Standard;
  InputLines lineType = InputLines::Single;
  int characterLimit = 0; // how far typing goes, in 16-bit units; 0 for no limit
  bool readOnly = false;
  Color selectionColor{0.35f, 0.6f, 1, 0.4f};
  float caretWidth = 2;

  // Asked for each 16-bit unit that is typed, with the text so far and its place there: gives the one to take, or 0.
  Callback<char16_t(const std::u16string& text, int index, char16_t added)> onValidateInput;
  Signal<void(const std::string& text)> onValueChanged;
  Signal<void(const std::string& text)> onEndEdit;
  Signal<void()> onSubmit; // the enter key has ended the editing

  const std::string& GetText() const { return text_; }
  void SetText(std::string_view text);
  // As if somebody typed it.
  virtual void Append(std::string_view typed);

  bool IsEditing() const { return isEditing_; }
  void StartEditing(); // with all selected
  void EndEditing();

  void OnPointerDown(PointerEventData& pointer) override;
  void OnPointerClick(PointerEventData& pointer) override;
  void OnInitializePotentialDrag(PointerEventData& pointer) override;
  void OnDrag(PointerEventData& pointer) override;
  void OnUpdateSelected() override;
  void OnSubmit() override;
  void OnCancel() override;
  void OnDeselect() override;

  void OnObjectEnabled() override;
  void OnFirstFrame() override { Prepare(); }
  void OnObjectDisabled() override;
  void OnRectSizeChanged() override { ShowText(); }
  void OnCanvasHierarchyChanged() override { ShowText(); }

  void Needs(TemplateNeeds& needs);

 private:
  bool IsSecret() const { return contentType == InputContent::Password || contentType == InputContent::Pin; }
  std::u16string Filtered(const EditedText& text, std::u16string_view character) const;

  void Take(const EditedText& edited);
  void ShowComposition(const Input& input);
  void Press(const Input::Stroke& stroke);
  void MoveCaret(EditedText& edited, const Input::Stroke& stroke) const;
  void ReadShortcut(Key key);
  size_t PlaceUnder(const PointerEventData& pointer) const;
  void MoveCaretTo(const PointerEventData& pointer, bool selects);

  void Prepare();
  void PrepareText();
  void ShowText();
  void ShowMarks(const EditedText& shown);
  void TellPlace(const Rect& caret) const;
  void Blink();

  std::string text_;
  EditedText edited_;
  bool isEditing_ = false;
  std::u16string composed_;

  InputTextView view_;
  Ref<InputMarks> marks_; // the caret or the selection
  double blinksSince_ = 0;

  COMPONENT_CLASS(InputField, Selectable)
};

} // namespace engine
