/*
 * Hashes UTF-8 text by its UTF-16 units.
 */
#include "data/tables/ContainerFinder.h"

#include "engine/text/Utf.h"

int32_t ContainerFinder::TextHash(std::string_view text) {
  uint32_t sums[2] = {5381, 5381}; // of the units at even and at odd places
  size_t place = 0;
  const auto add = [&](uint32_t unit) {
    uint32_t& sum = sums[place++ % 2];
    // The sum is unsigned, so overflow wraps round.
    sum = (sum * 33) ^ unit;
  };
  for (size_t at = 0; at < text.size() && text[at] != '\0';) {
    const auto byte = static_cast<uint8_t>(text[at]);
    if (byte < 0x80) {
      add(byte);
      at++;
      continue;
    }
    const char32_t character = engine::NextCharacter(text, at);
    if (character < 0x10000) {
      add(character);
    } else {
      // A character beyond 16 bits counts as its two surrogates: 0x1F600 adds 0xD83D, then 0xDE00,
      // which moves the places on by two.
      add(0xD800 + ((character - 0x10000) >> 10));
      add(0xDC00 + ((character - 0x10000) & 0x3FF));
    }
  }
  return static_cast<int32_t>(sums[0] + sums[1] * 1566083941u);
}
