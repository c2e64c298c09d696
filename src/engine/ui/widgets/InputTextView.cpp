#include "engine/ui/widgets/InputTextView.h"

#include <algorithm>

#include "engine/text/Utf.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"

namespace engine {

void InputTextView::Show(Text& widget, const std::u16string& text, size_t caret) {
  Vector2 size = widget.Rectangle().Size();
  TextSettings settings = widget.SettingsFor(size);
  text_ = text;
  scale_ = settings.scaleFactor;
  layout_.Measure(text, settings);
  if (settings.horizontalWrap == HorizontalWrap::Wrap) {
    ChooseLines(size.y * scale_, caret);
  } else {
    ChooseFromLine(size.x * scale_, caret);
  }

  std::u16string part = text.substr(start_, end_ - start_);
  widget.SetText(ToUtf8(part));
  TextLayout& shown = Text::MeasuringLayout();
  shown.Measure(part, settings);
  float pen = part.empty() ? shown.End().x : shown.Characters().front().position.x;
  offset_ = {pen - PenAt(start_), shown.Lines().front().top - layout_.Lines()[LineAt(start_)].top};
}

// The part begins where it did before, unless the caret would be hidden or there would be room left behind its end.
void InputTextView::ChooseFromLine(float room, size_t caret) {
  size_t size = text_.size();
  start_ = std::min(start_, caret);
  while (start_ < caret && PenAt(caret) - PenAt(start_) > room) start_++;
  while (start_ > 0 && PenAt(size) - PenAt(start_ - 1) <= room) start_--;
  end_ = start_;
  while (end_ < size && PenAt(end_ + 1) - PenAt(start_) <= room) end_++;
}

void InputTextView::ChooseLines(float room, size_t caret) {
  size_t last = layout_.Lines().size() - 1, caretLine = LineAt(caret);
  size_t first = std::min(LineAt(std::min(start_, text_.size())), caretLine);
  while (first < caretLine && HeightOf(first, caretLine) > room) first++;
  while (first > 0 && HeightOf(first - 1, last) <= room) first--;
  size_t lastShown = first;
  while (lastShown < last && HeightOf(first, lastShown + 1) <= room) lastShown++;
  start_ = size_t(layout_.Lines()[first].start);
  end_ = LineEnd(lastShown);
  if (lastShown < last && end_ > start_ && text_[end_ - 1] == '\n') end_--; // it would begin another line
}

// Places

float InputTextView::PenAt(size_t place) const {
  return place < text_.size() ? layout_.Characters()[place].position.x : layout_.End().x;
}

size_t InputTextView::LineAt(size_t place) const {
  const std::vector<TextLine>& lines = layout_.Lines();
  size_t line = lines.size() - 1;
  while (line > 0 && size_t(lines[line].start) > place) line--;
  return line;
}

size_t InputTextView::LineEnd(size_t line) const {
  return line + 1 < layout_.Lines().size() ? size_t(layout_.Lines()[line + 1].start) : text_.size();
}

float InputTextView::HeightOf(size_t firstLine, size_t lastLine) const {
  const TextLine& last = layout_.Lines()[lastLine];
  return layout_.Lines()[firstLine].top - last.top + last.height;
}

size_t InputTextView::PlaceAt(const Vector2& point) const {
  Vector2 pixel = point * scale_ - offset_;
  const std::vector<TextLine>& lines = layout_.Lines();
  size_t line = 0;
  while (line + 1 < lines.size() && pixel.y < lines[line].top - lines[line].height) line++;
  size_t place = size_t(lines[line].start), end = LineEnd(line);
  bool endsWithBlank = line + 1 < lines.size() && (text_[end - 1] == '\n' || text_[end - 1] == ' ');
  if (endsWithBlank) end--; // the place behind it is on the next line
  while (place < end && pixel.x >= PenAt(place) + layout_.Characters()[place].advance / 2) place++;
  return place;
}

Rect InputTextView::CaretAt(size_t place, float width) const {
  const TextLine& line = layout_.Lines()[LineAt(place)];
  Vector2 corner = (Vector2(PenAt(place), line.top - line.height) + offset_) / scale_;
  return {corner.x, corner.y, width, line.height / scale_};
}

std::vector<Rect> InputTextView::Cover(size_t from, size_t to) const {
  std::vector<Rect> covered;
  from = std::max(from, start_);
  to = std::min(to, end_);
  while (from < to) {
    size_t line = LineAt(from), end = std::min(LineEnd(line), to);
    const TextCharacter& last = layout_.Characters()[end - 1];
    Rect rect = CaretAt(from, 0);
    rect.width = (last.position.x + last.advance - PenAt(from)) / scale_;
    covered.push_back(rect);
    from = end;
  }
  return covered;
}

} // namespace engine
