#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace engine {

// A text with a caret and a selection, as keys and pointers change it. Places count 16-bit units; the caret never
// stands between the two halves of a pair.
class EditedText {
 public:
  const std::u16string& Text() const { return text_; }
  // The caret stays where it is, as far as the text reaches.
  void SetText(std::u16string text);

  size_t Caret() const { return caret_; }
  size_t SelectionStart() const { return std::min(caret_, anchor_); }
  size_t SelectionEnd() const { return std::max(caret_, anchor_); }
  bool HasSelection() const { return caret_ != anchor_; }
  std::u16string_view Selection() const;

  void MoveTo(size_t place, bool selects = false);
  void SelectAll();

  // The places of the characters beside one.
  size_t Before(size_t place) const;
  size_t After(size_t place) const;

  // In place of the selection.
  void Insert(std::u16string_view text);
  // The selection, or the character before or behind the caret.
  void EraseBefore();
  void EraseAfter();

  friend bool operator==(const EditedText&, const EditedText&) = default;

 private:
  size_t Whole(size_t place) const;

  std::u16string text_;
  size_t caret_ = 0;
  size_t anchor_ = 0; // the other end of the selection
};

} // namespace engine
