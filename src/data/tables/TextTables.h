#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "data/tables/RowTables.h"
#include "engine/math/Color.h"
#include "engine/text/Format.h"

// The texts of the screens by group and number, readings and explanations of words, and named colours.

struct StringEntry {
  int32_t key = 0;
  std::string text; // may have places {0}, {1}

  DESCRIBE(StringEntry, key, text)
};
using StringContainer = NotValueKeyContainerBase<GroupRow<std::string, StringEntry>>;

// What stands above a word whose text gives no reading itself.
struct RubyRow {
  std::string key;
  std::string ruby;

  DESCRIBE(RubyRow, key, ruby)
};
using RubyContainer = NotValueKeyContainerBase<RubyRow>;

// What a tap on a marked word explains.
struct TipsRow {
  std::string key;
  std::string desc;

  DESCRIBE(TipsRow, key, desc)
};
using TipsContainer = NotValueKeyContainerBase<TipsRow>;

// Colours in the notation of HTML.
struct TextColorRow {
  std::string key;
  std::string color_code;

  DESCRIBE(TextColorRow, key, color_code)
};
using TextColorContainer = NotValueKeyContainerBase<TextColorRow>; // not loaded at the start

struct UiColorRow {
  std::string key;
  std::string color_code;

  DESCRIBE(UiColorRow, key, color_code)
};
using UiColorContainer = NotValueKeyContainerBase<UiColorRow>;

namespace UIColorKey {
inline constexpr std::string_view ButtonDisable = "BUTTON_DISABLE";
inline constexpr std::string_view ButtonEnable = "BUTTON_ENABLE";
} // namespace UIColorKey

// Texts are empty when they are missing, and when the table is.
namespace StringContainerEx {

const std::string& Get(const StringContainer* self, std::string_view key, int32_t id);
std::string Format(const StringContainer* self, std::string_view key, int32_t id, std::span<const engine::Value> args);
template <class... Arguments>
  requires(!(std::is_convertible_v<Arguments, std::span<const engine::Value>> || ...))
std::string Format(const StringContainer* self, std::string_view key, int32_t id, Arguments&&... args) {
  const std::array<engine::Value, sizeof...(args)> values{engine::FormatArgument(std::forward<Arguments>(args))...};
  return Format(self, key, id, std::span<const engine::Value>(values));
}
// "STR[system,17]" gives text 17 of the group "system"; any other text comes back as it is.
std::string PageString(const StringContainer* self, const std::string& str);

} // namespace StringContainerEx

// The short form for all screens: Words("item_num", 3, count). A number is handed on as one, since the text says how it
// looks. Text 3 may also be named by an enumerator.
const std::string& Words(std::string_view group, auto id) {
  return StringContainerEx::Get(StringContainer::instance(), group, static_cast<int32_t>(id));
}
template <class... Arguments>
  requires(sizeof...(Arguments) > 0)
std::string Words(std::string_view group, auto id, Arguments&&... arguments) {
  return StringContainerEx::Format(StringContainer::instance(), group, static_cast<int32_t>(id),
                                   std::forward<Arguments>(arguments)...);
}

namespace UiColorContainerEx {

// Opaque white where a row or its code is missing.
engine::Color ToColor(const UiColorRow* item);
engine::Color GetColor(const UiColorContainer* colorContainer, std::string_view key);

} // namespace UiColorContainerEx
