#include "data/tables/TextTables.h"

#include <set>

#include "engine/base/Log.h"
#include "engine/text/HtmlColor.h"
#include "engine/text/Numbers.h"

namespace {

const TableClass<StringContainer> strings("string");
const TableClass<RubyContainer> rubies("ruby");
const TableClass<TipsContainer> tips("tips");
const TableClass<TextColorContainer> textColors("textcolor");
const TableClass<UiColorContainer> uiColors("uicolor");

// The text has a place "{2}" and no such argument.
bool LacksArguments(std::string_view text, size_t count) {
  for (size_t at = text.find('{'); at != std::string_view::npos; at = text.find('{', at)) {
    const std::string_view place = text.substr(at + 1);
    const auto index = engine::ParseInt(place.substr(0, place.find_first_not_of("0123456789")));
    if (index && *index >= static_cast<int32_t>(count)) return true;
    at += place.starts_with('{') ? 2 : 1;
  }
  return false;
}

} // namespace

const std::string& StringContainerEx::Get(const StringContainer* self, std::string_view key, int32_t id) {
  static const std::string none;
  const auto entry = GetEntry(self, key, id);
  return entry ? entry->text : none;
}

std::string StringContainerEx::Format(const StringContainer* self, std::string_view key, int32_t id,
                                      std::span<const engine::Value> args) {
  const std::string& text = Get(self, key, id);
  if (LacksArguments(text, args.size())) {
    static std::set<const std::string*> told;
    if (told.insert(&text).second) {
      engine::LogWarning("tables", "text " + std::to_string(id) + " of '" + std::string(key) +
                                       "' has places for more than it is given");
    }
  }
  return engine::Format(text, args);
}

std::string StringContainerEx::PageString(const StringContainer* self, const std::string& str) {
  constexpr std::string_view start = "STR[";
  const size_t comma = str.find(','), end = str.find(']');
  if (!str.starts_with(start) || comma == std::string::npos || end == std::string::npos || end < comma) return str;
  const std::string_view view = str;
  const int32_t id = engine::ParseInt(view.substr(comma + 1, end - comma - 1)).value_or(0);
  return Get(self, view.substr(start.size(), comma - start.size()), id);
}

engine::Color UiColorContainerEx::ToColor(const UiColorRow* item) {
  const auto color = item ? engine::ParseHtmlColor(item->color_code) : std::nullopt;
  return color ? engine::Color(*color) : engine::Color::White;
}

engine::Color UiColorContainerEx::GetColor(const UiColorContainer* colorContainer, std::string_view key) {
  return ToColor(colorContainer ? colorContainer->Get(key) : nullptr);
}
