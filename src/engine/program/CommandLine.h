#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The options of a program: each is declared with what it does, then Read takes the arguments apart.
class CommandLine {
 public:
  CommandLine(std::string program, std::string purpose) : program_(std::move(program)), purpose_(std::move(purpose)) {}

  void AddFlag(std::string name, std::string help, bool& flag);
  void AddNumber(std::string name, std::string help, int& number, int lowest = 1);
  void AddText(std::string name, std::string value, std::string help, std::string& text);

  // Whether the program goes on. If not, everything is said and `status` is its exit status: 0 after --help,
  // 2 after a wrong option.
  bool Read(int argumentCount, const char* const* arguments, int& status);

  std::string Help() const;

 private:
  struct Option {
    std::string name;
    std::string value; // what is written behind the name, empty for a flag
    std::string help;
    std::function<bool(std::string_view)> set;
  };
  // What is wrong, empty when nothing is.
  std::string Take(const std::vector<std::string_view>& arguments);

  std::string program_;
  std::string purpose_;
  std::vector<Option> options_;
};

} // namespace engine
