#pragma once

#include <map>
#include <string>
#include <vector>

// A program that a test starts in a process of its own: "tests --child NAME arguments...". Stands as a static object
// beside that test.
class ChildProgram {
 public:
  using Arguments = std::vector<std::string>;

  ChildProgram(const std::string& name, int (*run)(const Arguments& arguments)) { Programs()[name] = run; }

  static std::map<std::string, int (*)(const Arguments&)>& Programs() {
    static std::map<std::string, int (*)(const Arguments&)> programs;
    return programs;
  }
};
