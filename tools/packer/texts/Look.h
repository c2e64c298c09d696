#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "TextLine.h"
#include "engine/math/Color.h"

// The colours of the game, content/look/*.colours.txt, and the way in which all readable sources ask for values:
//   $gold              a value, of the thing itself or of the look
//   ${sky_$time}       the name is put together first
//   $gold-3 $gold+2    a colour, three tenths darker, two tenths lighter
class Look {
 public:
  // "name value name value ..."
  void Read(std::vector<TextLine> lines);
  const std::string* Find(std::string_view name) const;

  using Finder = std::function<const std::string*(std::string_view name)>;
  // Puts the value in the place of each name; `missing` hears of those that nobody knows.
  std::string Fill(std::string_view text, const Finder& find,
                   const std::function<void(std::string_view)>& missing) const;
  // "#ffcc00" for that, "$gold" or "$gold-3"; throws std::invalid_argument for anything else.
  std::string HexOf(std::string_view word) const;
  // The colour so many tenths lighter ('+') or darker ('-').
  std::string Shade(const std::string& hex, char way, double tenths) const;

 private:
  TextValues values_;
};

// "#ffcc00" or "#ffcc0080"; nothing for anything else.
std::optional<engine::Color> ColorOfHex(std::string_view hex);
