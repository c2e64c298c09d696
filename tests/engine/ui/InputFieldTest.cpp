/*
 * Drives text fields with simulated keys, typed text, touches and input-method compositions, then
 * compares two results: the text a field holds and the text its label shows. The fixture builds
 * fields on the desk it inherits and brings them into editing in a known state, from which the
 * tests type and look. Several tests run a table of cases on one field, so what a case leaves
 * behind matters to the next unless the loop resets it. Events told directly to the input reach a
 * field when a frame runs, which lets a test pack several into one frame.
 */
#include "WidgetDesk.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/InputMarks.h"
#include "engine/ui/widgets/ScrollRect.h"

namespace engine {
namespace {

class InputFields : public WidgetDesk {
 protected:
  // One that is being edited, with the caret at its end.
  InputField& Add(const Rect& place, std::string_view text = "") {
    auto& field = Make<InputField>(place);
    field.SetText(text);
    Edit(field);
    return field;
  }
  // A field that has just begun editing may have its old text selected, as ANumberIsTypedAnew
  // shows. The Right key gives up that selection, so what is typed next is added at the end
  // instead of replacing everything.
  void Edit(InputField& field) {
    field.StartEditing();
    Press(Key::Right);
  }
  // The label can differ from GetText: it shows asterisks for a password, a part of a text that is
  // too long, and a composition that isn't typed yet.
  static const std::string& Seen(const InputField& field) { return field.textComponent->GetText(); }
};

TEST_F(InputFields, TakeWhatTheirContentAllows) {
  struct Case {
    InputContent content;
    // Counted in UTF-16 units, with 0 for no limit. "日本語" takes 3 and the emoji 2: with 5 the
    // emoji still fits, with 4 it is left out whole, and the x behind it isn't taken either.
    int limit;
    const char* typed;
    const char* text;
    const char* seen;
  } cases[] = {
      {InputContent::Standard, 0, "a<b>é\t語\r\n😀", "a<b>é語😀", "a<b>é語😀"},
      {InputContent::Standard, 4, "日本語😀x", "日本語", "日本語"}, // no half of a pair
      {InputContent::Standard, 5, "日本語😀x", "日本語😀", "日本語😀"},
      {InputContent::IntegerNumber, 0, "-1-2.5a", "-125", "-125"},
      {InputContent::IntegerNumber, 0, "１２三", "12", "12"},
      {InputContent::DecimalNumber, 0, "3.1.4-", "3.14", "3.14"},
      {InputContent::Alphanumeric, 0, "a B-9é", "aB9", "aB9"},
      {InputContent::EmailAddress, 0, "me.x@host name@x", "me.x@hostnamex", "me.x@hostnamex"},
      {InputContent::Password, 0, "pass word", "pass word", "*********"},
      {InputContent::Pin, 4, "12x345", "1234", "****"},
  };
  auto& field = Add({0, 0, 300, 30});
  for (const Case& c : cases) {
    // The field stays in editing through all cases, so text, content type and limit are all that
    // is set anew.
    field.SetText("");
    field.contentType = c.content;
    field.characterLimit = c.limit;
    Type(c.typed);
    EXPECT_EQ(field.GetText(), c.text) << EnumName(c.content);
    EXPECT_EQ(Seen(field), c.seen) << EnumName(c.content);
  }
}

TEST_F(InputFields, AFilterDecidesAboutEachUnit) {
  auto& field = Add({0, 0, 300, 30}, "ab");
  std::string asked;
  field.onValidateInput = {&field, [&](const std::u16string& text, int index, char16_t added) -> char16_t {
                             asked += std::to_string(text.size()) + "/" + std::to_string(index) + " ";
                             // Returning 0 refuses a unit. This range holds the halves of
                             // surrogate pairs, so the filter refuses the emoji.
                             if (added >= 0xD800 && added < 0xE000) return 0;
                             return added == 'x' ? 'X' : added;
                           }};
  Press(Key::Left);
  Type("x😀y");
  EXPECT_EQ(field.GetText(), "aXyb");
  // Length and index at each question: x is asked about at 2/1 and becomes X, the emoji's first
  // half at 3/2 is refused, and y comes at 3/2 again. The second half isn't asked about once the
  // first is refused, or there would be a fourth entry.
  EXPECT_EQ(asked, "2/1 3/2 3/2 ");
  Press(Key::Control, Key::A);
  Type("😀"); // refused: what was selected stays
  EXPECT_EQ(field.GetText(), "aXyb");
}

TEST_F(InputFields, KeysEditTheText) {
  struct Case {
    const char* what;
    std::function<void()> act;
    const char* text; // with | for the caret, which a typed unit shows
  } cases[] = {
      {"backspace takes a pair whole", [&] { Press(Key::Backspace); }, "one two|"},
      {"all within one frame, in its order",
       [&] {
         // The text is told at the place of the A key, between the erasing keys: "one two😀" loses
         // the emoji and the o, gains "ab" and loses the b, which leaves "one twa". Handling all
         // keys before all text would give another result.
         for (const Key key : {Key::Backspace, Key::Backspace, Key::A, Key::Backspace}) {
           if (key == Key::A) input.TellText("ab");
           input.TellKey(key, true);
           input.TellKey(key, false);
         }
       },
       "one twa|"},
      {"all selected and erased within one frame",
       [&] {
         // Control is already released when the loop ends, so A has to be judged by the keys held
         // at its own moment, not by those held at the end of the frame.
         for (const bool isDown : {true, false}) {
           input.TellKey(Key::Control, isDown);
           input.TellKey(Key::A, isDown);
         }
         Press(Key::Backspace);
       },
       "|"},
      {"left, delete", [&] { Press(Key::Left), Press(Key::Left), Press(Key::Delete); }, "one tw|😀"},
      {"home, delete", [&] { Press(Key::Home), Press(Key::Delete); }, "|ne two😀"},
      {"home, end", [&] { Press(Key::Home), Press(Key::End); }, "one two😀|"},
      {"selected, replaced", [&] { Press(Key::Shift, Key::Home); }, "|"},
      {"selected, left by a step", [&] { Press(Key::Control, Key::A), Press(Key::Left); }, "|one two😀"},
      {"cut and put in twice",
       [&] {
         // Four steps with Shift select "one ", the cut leaves "two😀", and the two pastes go
         // behind it.
         Press(Key::Home);
         for (int i = 0; i < 4; i++) Press(Key::Shift, Key::Right);
         Press(Key::Control, Key::X);
         Press(Key::End);
         Press(Key::Control, Key::V);
         Press(Key::Control, Key::V);
       },
       "two😀one one |"},
  };
  auto& field = Make<InputField>({0, 0, 300, 30});
  for (const Case& c : cases) {
    // Ending the edit first keeps a selection or caret of the previous case out of the next.
    field.EndEditing();
    field.SetText("one two😀");
    Edit(field);
    c.act();
    Type("|");
    EXPECT_EQ(field.GetText(), c.text) << c.what;
  }

  // The field still holds the text of the last case. A password can be selected, but cutting it
  // neither fills the clipboard nor removes anything, as the last check confirms.
  field.contentType = InputContent::Password;
  device.clipboard = "kept";
  Press(Key::Control, Key::A);
  Press(Key::Control, Key::X);
  EXPECT_EQ(device.clipboard, "kept"); // no secret leaves the field
  // Everything is still selected here, so a key or letter that got through would wipe the whole
  // text.
  field.readOnly = true;
  Press(Key::Backspace);
  Type("x");
  EXPECT_EQ(field.GetText(), "two😀one one |");
}

TEST_F(InputFields, ANumberIsTypedAnew) {
  auto& field = Make<InputField>({0, 0, 300, 30});
  field.contentType = InputContent::IntegerNumber;
  field.SetText("1");
  Tap({50, 15});
  Type("3");
  EXPECT_EQ(field.GetText(), "3");
}

TEST_F(InputFields, TellChangesAndTheEnd) {
  auto& field = Make<InputField>({0, 0, 300, 30});
  // A log of the calls in their order: "=" for a changed text, "!" for the end of editing, "." for
  // a submit.
  std::string told;
  Connection changes = field.onValueChanged.Connect({&field, [&](const std::string& text) { told += "=" + text; }});
  Connection ends = field.onEndEdit.Connect({&field, [&](const std::string& text) { told += "!" + text; }});
  Connection submits = field.onSubmit.Connect({&field, [&] { told += "."; }});
  // The cases build on each other: the text and the state one leaves are where the next begins.
  // Enter, for example, ends the edit with "ab", and the next Enter begins another in which c
  // replaces it.
  struct Case {
    const char* what;
    std::function<void()> act;
    const char* told;
  } cases[] = {
      {"typed without being edited", [&] { Type("x"); }, ""},
      {"touched",
       [&] {
         Tap({50, 15}), Type("a"), Type("b");
       },
       "=a=ab"},
      {"enter", [&] { Press(Key::Enter); }, "!ab."},
      {"enter again, replaced", [&] { Press(Key::Enter), Type("c"); }, "=c"},
      {"back key", [&] { Press(Key::Escape); }, "!c"},
      {"left for another place",
       [&] {
         Tap({50, 15}), Tap({50, 200});
       },
       "!c"},
      {"switched off",
       [&] {
         Tap({50, 15}), field.SetInteractable(false);
       },
       "!c"},
      {"touched while it is off",
       [&] {
         Tap({50, 15}), Type("x");
       },
       ""},
      {"gone",
       [&] {
         // The field has to be interactable again before the tap, or there would be no edit for
         // the deactivation to end.
         field.SetInteractable(true), Tap({50, 15}), field.Object().SetActive(false);
       },
       "!c"},
  };
  for (const Case& c : cases) {
    told.clear();
    c.act();
    EXPECT_EQ(told, c.told) << c.what;
    // The device's typing state must follow the field through every way of beginning and ending.
    EXPECT_EQ(device.isTyping, field.IsEditing()) << c.what;
  }
}

TEST_F(InputFields, OneThatCannotBeSelectedIsNotEdited) {
  auto& field = Add({0, 0, 300, 30});
  auto& next = Make<InputField>({0, 50, 300, 30});
  Connection ends = field.onEndEdit.Connect({&next, [&](const std::string&) { next.StartEditing(); }});
  Tap({50, 200}); // while the end is told, nothing else can be selected
  EXPECT_FALSE(next.IsEditing() || device.isTyping);
  Edit(field);
  // Enter ends the edit without a change of selection under way, so the handler can start the next
  // field. Typing must stay on for the device, though the first field has just finished with it.
  Press(Key::Enter);
  EXPECT_TRUE(next.IsEditing() && device.isTyping);
  Type("x");
  EXPECT_EQ(next.GetText(), "x");
}

TEST_F(InputFields, TheCaretStaysInSight) {
  auto& field = Add({0, 0, 60, 30});
  field.placeholder->SetText("name");
  EXPECT_TRUE(field.placeholder->IsEnabled());
  std::string all = "abcdefghijklmnopqrstuvwxyz";
  Type(all);
  EXPECT_FALSE(field.placeholder->IsEnabled());
  // The field is too narrow for 26 letters, so the label holds a tail of them, up to the caret.
  EXPECT_TRUE(Seen(field).size() < 12 && all.ends_with(Seen(field))) << Seen(field);
  Press(Key::Home);
  EXPECT_TRUE(all.starts_with(Seen(field))) << Seen(field);
  Press(Key::End);
  // The caret was at the end, yet without editing the text is shown from its beginning again.
  field.EndEditing();
  EXPECT_TRUE(all.starts_with(Seen(field))) << Seen(field);

  field.SetText("i");
  field.Rectangle().SetSizeDelta({5, 30}); // less than its margins
  EXPECT_EQ(Seen(field), "");

  auto& lines = Make<InputField>({100, 0, 100, 50});
  lines.lineType = InputLines::Several;
  Edit(lines);
  for (const char* line : {"1", "2", "3", "4", "5"}) {
    Type(line);
    Press(Key::Enter);
  }
  EXPECT_EQ(lines.GetText(), "1\n2\n3\n4\n5\n");
  // The caret stands on the empty sixth line, and three lines fit.
  EXPECT_EQ(Seen(lines), "4\n5\n");
  // Four steps lead from the sixth line to the second. The view moves just far enough to show it,
  // so 2 becomes the top line and x lands before it.
  for (int i = 0; i < 4; i++) Press(Key::Up);
  EXPECT_EQ(Seen(lines), "2\n3\n4");
  Type("x");
  EXPECT_EQ(lines.GetText(), "1\nx2\n3\n4\n5\n");
}

TEST_F(InputFields, PointersPlaceTheCaretAndSelect) {
  auto& field = Add({0, 0, 300, 30}, "mmmmmmmmmm");
  float start = Place(field.textComponent->Rectangle()).x;
  // Ten equal letters make the average the width of each, so a point can be given in letters: 3.2
  // is nearest to the gap behind the third.
  float width = field.textComponent->PreferredWidth() / 10;
  auto at = [&](float letters) { return Vector2(start + width * letters, 15); };
  Tap(at(3.2f));
  Type("|");
  EXPECT_EQ(field.GetText(), "mmm|mmmmmmm");
  Press(Key::Backspace);
  // The ends round to gaps 2 and 6, so four letters give way to the dash.
  Drag(at(2.1f), at(5.8f));
  Type("-");
  EXPECT_EQ(field.GetText(), "mm-mmmm");
  field.SetText("mmmmm");
  // A pause keeps the touches before it from counting as part of the double tap below.
  Frame(1);
  input.TellTouch(0, TouchPhase::Began, at(1)), Frame(0.01);
  input.TellTouch(0, TouchPhase::Ended, at(1)), Frame(0.01);
  // The second touch selects the word as it begins, without waiting for its end.
  input.TellTouch(0, TouchPhase::Began, at(1)), Frame(0.01);
  Type("all");
  EXPECT_EQ(field.GetText(), "all");
}

TEST_F(InputFields, ALineOfAListCanBeDraggedByItsField) {
  auto& view = Make<ScrollRect>({0, 0, 100, 100});
  view.content->SetSizeDelta({100, 400});
  auto& field = Make<InputField>({0, 300, 100, 100}, &view.content->Object());
  Touch(TouchPhase::Began, {50, 30});
  Touch(TouchPhase::Moved, {50, 60});
  EXPECT_TRUE(view.IsDragging());
  Touch(TouchPhase::Ended, {50, 60});
  EXPECT_FALSE(field.IsEditing());
}

TEST_F(InputFields, ShowWhatAnInputMethodComposes) {
  auto& field = Add({0, 0, 300, 30}, "日語");
  auto& marks = *field.textComponent->Object().GetBelow<InputMarks>(true);
  auto compose = [&](std::string_view text) {
    input.TellComposition(text);
    Frame();
  };
  Press(Key::Left);
  Rect before = device.typingPlace;
  compose("ほん");
  EXPECT_EQ(Seen(field), "日ほん語");
  EXPECT_EQ(field.GetText(), "日語");
  // Two rectangles with four corners each.
  EXPECT_EQ(marks.Drawing().vertices.size(), 8u); // a line below it, and the caret
  EXPECT_GT(device.typingPlace.x, before.x + 10);
  Press(Key::Backspace); // the input method's
  // A tap inside the field leaves a running composition as it is.
  Tap({290, 15});
  EXPECT_EQ(Seen(field), "日ほん語");
  Type("本");
  EXPECT_EQ(Seen(field), "日本語");
  EXPECT_EQ(field.GetText(), "日本語");

  Press(Key::Control, Key::A);
  compose("え");
  EXPECT_EQ(Seen(field), "え"); // in place of what was selected
  // An empty composition brings the selected text back: it was hidden, not erased.
  compose("");
  EXPECT_EQ(Seen(field), "日本語");
  Press(Key::End);
  compose("で");
  Tap({50, 200}); // whoever leaves the field has typed that
  EXPECT_EQ(field.GetText(), "日本語で");
  Type("x");
  EXPECT_EQ(Seen(field), "日本語で");
}

TEST_F(InputFields, CaretBlinksWhileEditing) {
  auto& field = Add({0, 0, 100, 30}, "text");
  auto& marks = *field.textComponent->Object().GetBelow<InputMarks>(true);
  Type("x");
  EXPECT_EQ(marks.Tint().a, 1);
  Frame(0.6);
  EXPECT_EQ(marks.Tint().a, 0);
  Frame(0.5);
  EXPECT_EQ(marks.Tint().a, 1);
  // About half a second on, half a second off: by now the caret would be hidden again, so an alpha
  // of 1 below comes from the selection.
  Frame(0.5);
  Press(Key::Control, Key::A);
  EXPECT_EQ(marks.Tint().a, 1); // a selection doesn't
  field.EndEditing();
  EXPECT_FALSE(marks.IsEnabled());
}

} // namespace
} // namespace engine
