#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Description.h"

// A named order with text arguments that designers attach to pages, page scenes and transitions.
// Arguments that are missing, or no numbers, read as the empty text and 0.
struct CommandData {
  std::string name;
  std::vector<std::string> args;

  // The argument's text, looked up in the string table where it says "STR[group,id]".
  std::string GetString(int arg_index) const;
  int32_t GetInt(int arg_index) const;
  float GetFloat(int arg_index) const;
  // "x,y,z"; what is left out is 0.
  engine::Vector3 GetVector3(int arg_index) const;
  // "true" or "1".
  bool GetBool(int arg_index) const;

  // The first one of that name, null when there is none.
  static const CommandData* Find(const std::vector<CommandData>& datas, std::string_view name);
  static const CommandData* FindLast(const std::vector<CommandData>& datas, std::string_view name);

  DESCRIBE(CommandData, name, args)
};
