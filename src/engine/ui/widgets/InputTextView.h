#pragma once

#include <string>
#include <vector>

#include "engine/fonts/TextLayout.h"

namespace engine {

class Text;

// The part of an edited text that its text widget has room for: it moves with the caret. Knows where each place of the
// text lies on the widget's rectangle, around its pivot; the hidden ones lie outside. Places count 16-bit units.
class InputTextView {
 public:
  // Chooses the part and shows it.
  void Show(Text& widget, const std::u16string& text, size_t caret);

  size_t PlaceAt(const Vector2& point) const;
  Rect CaretAt(size_t place, float width) const;
  // What lies between two places and is seen, a rectangle for each line.
  std::vector<Rect> Cover(size_t from, size_t to) const;

 private:
  void ChooseFromLine(float room, size_t caret);
  void ChooseLines(float room, size_t caret);
  float PenAt(size_t place) const;
  size_t LineAt(size_t place) const;
  size_t LineEnd(size_t line) const;
  float HeightOf(size_t firstLine, size_t lastLine) const;

  std::u16string text_;
  TextLayout layout_; // of the whole text, in pixels
  float scale_ = 1;
  size_t start_ = 0; // the part
  size_t end_ = 0;
  Vector2 offset_{0}; // from where the layout has it to where it is shown
};

} // namespace engine
