/*
 * Reads a program's arguments into variables of the caller. Each declared option holds a setter
 * that refers to its variable, so the variable must live until Read is done. Read looks for --help
 * first, then Take runs the setters in the order of the arguments and stops at the first mistake;
 * what was set before that stays set.
 */
#include "engine/program/CommandLine.h"

#include <algorithm>
#include <cstdio>

#include "engine/text/Numbers.h"

namespace engine {

void CommandLine::AddFlag(std::string name, std::string help, bool& flag) {
  // The assignment gives true, which also tells Take that all went well.
  options_.push_back({std::move(name), "", std::move(help), [&flag](std::string_view) { return flag = true; }});
}

void CommandLine::AddNumber(std::string name, std::string help, int& number, int lowest) {
  options_.push_back({std::move(name), "N", std::move(help), [&number, lowest](std::string_view text) {
                        const std::optional<int> read = ParseInt(text);
                        // A refused number leaves the variable as it was.
                        if (!read || *read < lowest) return false;
                        number = *read;
                        return true;
                      }});
}

void CommandLine::AddText(std::string name, std::string value, std::string help, std::string& text) {
  options_.push_back({std::move(name), std::move(value), std::move(help), [&text](std::string_view given) {
                        text = given;
                        return !given.empty();
                      }});
}

std::string CommandLine::Help() const {
  std::string help = purpose_ + "\n\nUsage: " + program_ + " [options]\n";
  auto add = [&help](std::string option, std::string_view meaning) {
    // Fills up to 20 characters, so the meanings stand in one column; a longer option gets two
    // spaces instead.
    option.resize(std::max<size_t>(option.size() + 2, 20), ' ');
    ((help += "  " + option) += meaning) += '\n';
  };
  for (const Option& option : options_) {
    add(option.value.empty() ? option.name : option.name + " " + option.value, option.help);
  }
  add("--help", "this text");
  return help;
}

std::string CommandLine::Take(const std::vector<std::string_view>& arguments) {
  for (size_t i = 0; i < arguments.size(); i++) {
    // Names must match whole: "--frames=5" is unknown, "--frames 5" is right. Of a repeated option
    // the last value stays.
    auto option = std::ranges::find(options_, arguments[i], &Option::name);
    std::string name(arguments[i]);
    if (option == options_.end()) return "there is no option " + name;
    std::string_view value;
    if (!option->value.empty()) {
      if (++i == arguments.size()) return name + " needs " + option->value;
      // Taken whatever it looks like: after --picture, "--headless" would be the file.
      value = arguments[i];
    }
    if (!option->set(value)) return name + " can't be '" + std::string(value) + "'";
  }
  return "";
}

bool CommandLine::Read(int argumentCount, const char* const* arguments, int& status) {
  // Leaves out the program's own name, so the count must be at least 1.
  std::vector<std::string_view> given(arguments + 1, arguments + argumentCount);
  status = 0;
  // Found anywhere, even behind a wrong option, and before a variable is changed.
  if (std::ranges::find(given, "--help") != given.end()) {
    std::fputs(Help().c_str(), stdout);
    return false;
  }
  std::string wrong = Take(given);
  if (wrong.empty()) return true;
  std::fprintf(stderr, "%s: %s; see %s --help\n", program_.c_str(), wrong.c_str(), program_.c_str());
  status = 2;
  return false;
}

} // namespace engine
