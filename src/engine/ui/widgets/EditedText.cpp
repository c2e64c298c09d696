#include "engine/ui/widgets/EditedText.h"

#include <utility>

namespace engine {
namespace {

bool IsSecondHalf(char16_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

} // namespace

// The nearest place at or before that one where the caret may stand.
size_t EditedText::Whole(size_t place) const {
  place = std::min(place, text_.size());
  bool isInPair = place > 0 && place < text_.size() && IsSecondHalf(text_[place]);
  return isInPair ? place - 1 : place;
}

void EditedText::SetText(std::u16string text) {
  text_ = std::move(text);
  caret_ = Whole(caret_);
  anchor_ = caret_;
}

std::u16string_view EditedText::Selection() const {
  return std::u16string_view(text_).substr(SelectionStart(), SelectionEnd() - SelectionStart());
}

void EditedText::MoveTo(size_t place, bool selects) {
  caret_ = Whole(place);
  if (!selects) anchor_ = caret_;
}

void EditedText::SelectAll() {
  anchor_ = 0;
  caret_ = text_.size();
}

size_t EditedText::Before(size_t place) const {
  return place > 0 ? Whole(place - 1) : 0;
}

size_t EditedText::After(size_t place) const {
  if (place >= text_.size()) return text_.size();
  return Whole(place + 1) > place ? place + 1 : place + 2;
}

void EditedText::Insert(std::u16string_view text) {
  size_t start = SelectionStart();
  text_.replace(start, SelectionEnd() - start, text);
  MoveTo(start + text.size());
}

void EditedText::EraseBefore() {
  if (!HasSelection()) MoveTo(Before(caret_), true);
  Insert({});
}

void EditedText::EraseAfter() {
  if (!HasSelection()) MoveTo(After(caret_), true);
  Insert({});
}

} // namespace engine
