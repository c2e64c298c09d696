/*
 * Keeps a list of command makers by key, and turns text into motion ids, numbers and flags.
 * Register must have run for a class before Create can make it; an unknown key gives null. Text
 * that is no number becomes 0.
 */
#include "game/story/script/AdvCommand.h"

#include <algorithm>

std::vector<AdvCommand::Entry>& AdvCommand::Entries() {
  static std::vector<Entry> entries;
  return entries;
}

void AdvCommand::Register(std::string_view className, std::unique_ptr<AdvCommand> (*make)()) {
  constexpr std::string_view suffix = "Cmd";
  std::string key(className.substr(className.rfind(':') + 1)); // without namespace
  // With namespace and suffix gone, story::WaitCmd is kept as Wait.
  for (size_t at; (at = key.find(suffix)) != key.npos;) key.erase(at, suffix.size());
  Entries().push_back({key, make});
}

std::unique_ptr<AdvCommand> AdvCommand::Create(std::string_view commandKey) {
  const auto found = std::ranges::find(Entries(), commandKey, &Entry::commandKey);
  if (found == Entries().end()) return nullptr;
  std::unique_ptr<AdvCommand> command = found->make();
  command->commandKey_ = found->commandKey;
  return command;
}

int32_t AdvCommand::ToMotionID(std::string_view text) {
  constexpr int32_t shift = 100000, minusZero = -99;
  const bool isShifted = text.starts_with('#');
  if (isShifted) text.remove_prefix(1);
  // As a number -0 would lose its sign, so it gets a value of its own: #-0 becomes -99 and then
  // -100099, while #12 becomes 100012.
  const int32_t id = text == "-0" ? minusZero : engine::ParseInt(text).value_or(0);
  return !isShifted ? id : id < 0 ? id - shift : id + shift;
}

float AdvCommand::ToMotionParam(std::string_view text) {
  constexpr float usual = 0.4f;
  return text == "*" ? usual : engine::ParseFloat(text).value_or(0);
}

bool AdvCommand::ToBool(std::string_view text) {
  return text.find("True") != text.npos || text.find("true") != text.npos;
}
