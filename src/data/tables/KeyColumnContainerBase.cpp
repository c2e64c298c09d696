/*
 * Decodes the texts of a table on demand: a cell's number leads to an offset, and the offset to a
 * pool and a place in it. GetString keeps what it decoded, while the appending methods decode anew
 * at each call.
 */
#include "data/tables/KeyColumnContainerBase.h"

#include <algorithm>
#include <span>

#include "data/tables/ContainerEncryption.h"
#include "engine/text/Utf.h"

using ContainerEncryption::Xor;

namespace {

// The text at a place of a pool, as far as the pool reaches.
template <class Unit>
std::u16string DecodeAt(const std::vector<Unit>& pool, size_t place, uint8_t key, size_t longest) {
  if (place >= pool.size()) return {};
  // The stored length is cut to what the pool still holds behind it; the check above keeps that
  // subtraction from going below zero.
  const size_t length = std::min<size_t>({Xor(pool[place], key), pool.size() - place - 1, longest});
  std::u16string text;
  for (Unit unit : std::span(pool).subspan(place + 1, length)) text += Xor(unit, key);
  return text;
}

} // namespace

std::u16string KeyColumnContainerBase::Decode(int32_t number, uint8_t key, bool isCut) const {
  if (number < 0 || number >= static_cast<int32_t>(stringOffsets.size())) return {};
  // With 100 units in the first pool, 130 is place 30 of the second. A negative offset turns into
  // a huge place and gives an empty text.
  const auto place = static_cast<uint32_t>(stringOffsets[number]);
  return place < stringToByte.size()
             ? DecodeAt(stringToByte, place, key, isCut ? AsciiString::capacity : stringToByte.size())
             : DecodeAt(stringToUInt16, place - stringToByte.size(), key, stringToUInt16.size());
}

const std::string& KeyColumnContainerBase::GetString(int32_t index, uint8_t key) const {
  static const std::string none;
  const int32_t number = index ^ key;
  if (number < 0 || number >= static_cast<int32_t>(stringOffsets.size())) return none;
  // This changes the size only at the first call or after the offsets have changed in number;
  // until then returned references stay valid.
  stringCaches_.resize(stringOffsets.size());
  std::optional<std::string>& text = stringCaches_[number];
  if (!text) text = engine::ToUtf8(Decode(number, key, true));
  return *text;
}

void KeyColumnContainerBase::AllCache(uint8_t key) const {
  // Scrambled here because GetString unscrambles it again.
  for (size_t number = 0; number < stringOffsets.size(); number++) GetString(static_cast<int32_t>(number) ^ key, key);
}

void KeyColumnContainerBase::GetAsciiString(AsciiString& str, int32_t index, uint8_t key) const {
  for (char16_t unit : Decode(index ^ key, key, true)) str.Append(unit);
}

void KeyColumnContainerBase::GetStringBuilder(std::string& text, int32_t index, uint8_t key) const {
  text += engine::ToUtf8(Decode(index ^ key, key, false));
}
