/*
 * Reads one line into the look of a span of hours: its name and both hours first, then words with
 * their values in free order until the line is used up. What the line leaves out keeps its initial
 * value.
 */
#include "Hours.h"

#include "engine/math/Scalars.h"

namespace stages {

Hours::Hours(TextLine& line, const Palette& palette) : name(line.TakeWord()) {
  from = engine::ToWhole(line.TakeNumber());
  to = engine::ToWhole(line.TakeNumber());
  const std::pair<std::string_view, Color*> colors[] = {{"sun", &sun},         {"sky", &sky}, {"earth", &earth},
                                                        {"lamps", &lamps},     {"top", &top}, {"people", &people},
                                                        {"horizon", &horizon}, {"fog", &fog}};
  while (line.HasMore()) {
    const std::string word = line.TakeWord();
    const auto* color = std::ranges::find(colors, word, &std::pair<std::string_view, Color*>::first);
    // Asked before the table, which has fog too, because fog takes a plain colour and two
    // distances instead of a light.
    if (word == "fog") {
      fog = palette.TakeColor(line);
      fogRange = line.TakeTwoNumbers();
    } else if (color != std::end(colors)) {
      *color->second = palette.TakeLight(line);
    } else if (word == "clouds") {
      clouds = line.TakeNumber();
    } else if (word == "stars") {
      stars = line.TakeNumber();
    } else {
      line.Fail("hours have no '" + word + "'");
    }
  }
}

float Hours::LampShine() const {
  // Only red counts: 0.5 gives 0, 0.6 gives 0.4, and from 0.75 on it is 1.
  return engine::Clamp01((lamps.r - 0.5f) * 4);
}

} // namespace stages
