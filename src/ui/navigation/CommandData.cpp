/*
 * Reads the text arguments of a command as other types and finds commands by name. The typed
 * getters all go through GetString, so a number or a flag may come from the string table too.
 */
#include "ui/navigation/CommandData.h"

#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

std::string CommandData::GetString(int arg_index) const {
  if (arg_index < 0 || arg_index >= int(args.size())) return "";
  return StringContainerEx::PageString(StringContainer::instance(), args[arg_index]);
}

int32_t CommandData::GetInt(int arg_index) const {
  return engine::ParseInt(GetString(arg_index)).value_or(0);
}

float CommandData::GetFloat(int arg_index) const {
  return engine::ParseFloat(GetString(arg_index)).value_or(0);
}

engine::Vector3 CommandData::GetVector3(int arg_index) const {
  const std::string text = GetString(arg_index);
  engine::Vector3 vector{0, 0, 0};
  int axis = 0;
  // "2,5" gives (2, 5, 0). A part that is no number still takes up its axis, and a fourth part is
  // ignored.
  for (std::string_view part : engine::Split(text, ',')) {
    if (axis == 3) break;
    vector[axis++] = engine::ParseFloat(part).value_or(0);
  }
  return vector;
}

bool CommandData::GetBool(int arg_index) const {
  const std::string text = GetString(arg_index);
  // Only these exact spellings count: "True" is false.
  return text == "true" || text == "1";
}

// The pointer leads into the vector and holds only while that is unchanged.
const CommandData* CommandData::Find(const std::vector<CommandData>& datas, std::string_view name) {
  auto found = std::ranges::find(datas, name, &CommandData::name);
  return found == datas.end() ? nullptr : &*found;
}

const CommandData* CommandData::FindLast(const std::vector<CommandData>& datas, std::string_view name) {
  const auto found = std::find_if(datas.rbegin(), datas.rend(), [name](const auto& data) { return data.name == name; });
  return found == datas.rend() ? nullptr : &*found;
}
