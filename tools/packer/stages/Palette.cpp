/*
 * Takes words off a line and turns them into paints, by name or as colours that look_ resolves.
 */
#include "Palette.h"

namespace stages {

void Palette::Read(TextLine& line) {
  const std::string name = line.TakeWord();
  paints_[name] = TakePaint(line);
}

Paint Palette::TakePaint(TextLine& line) const {
  const std::string word = line.TakeWord();
  // starts_with yields 0 or 1, so exactly one leading '$' is dropped. Names are tried before
  // colours and hide them.
  const auto known = paints_.find(std::string_view(word).substr(word.starts_with('$')));
  if (known != paints_.end()) return known->second;
  const size_t arrow = word.find('>');
  Paint paint;
  // Without an arrow, substr gets npos as its length and takes the whole word.
  paint.low = ColorOf(word.substr(0, arrow), line);
  paint.high = arrow == word.npos ? paint.low : ColorOf(word.substr(arrow + 1), line);
  paint.glows = line.Skips("glow");
  return paint;
}

Color Palette::TakeColor(TextLine& line) const {
  return ColorOf(line.TakeWord(), line);
}

Color Palette::TakeLight(TextLine& line) const {
  const Color color = TakeColor(line);
  return line.HasNumber() ? color * line.TakeNumber() : color;
}

Color Palette::ColorOf(const std::string& word, const TextLine& line) const {
  // The error is caught here to be reported through the line it belongs to.
  try {
    return *ColorOfHex(look_.HexOf(word));
  } catch (const std::invalid_argument& error) {
    line.Fail(error.what());
  }
}

} // namespace stages
