/*
 * Guards the layers of the source code: it reads the order of the folders from the build file and
 * from the architecture document, then goes through the includes below src/ and fails where one
 * leads to a higher folder. Paths are relative, so the tests have to run in the project's root.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <regex>
#include <sstream>

#include <gtest/gtest.h>

#include "engine/files/Files.h"

namespace {

using Folders = std::vector<std::string>;

// The folders of src/, each of which knows only those before it.
Folders Floors() {
  const std::string build = engine::ReadFile("CMakeLists.txt").value();
  const size_t begin = build.find("set(FLOORS ") + std::string("set(FLOORS ").size();
  std::istringstream names(build.substr(begin, build.find(')', begin) - begin));
  // Splits at white space, so the list may run over several lines.
  return {std::istream_iterator<std::string>(names), {}};
}

// Those of src/battle/, as the table of floors names them: the same counts for them.
Folders BattleFolders() {
  const std::string document = engine::ReadFile("ARCHITECTURE.md").value(), row = "| `src/battle/` |";
  const size_t begin = document.find(row) + row.size();
  const std::string line = document.substr(begin, document.find('\n', begin) - begin);
  // Only names in backquotes that end with a slash count, in the order of the row; other words
  // there are passed over.
  const std::regex name("`([a-z]+)/`");
  Folders folders;
  for (std::sregex_iterator one(line.begin(), line.end(), name); one != std::sregex_iterator(); ++one) {
    folders.push_back((*one)[1]);
  }
  return folders;
}

auto Height(const Folders& folders, const std::string& folder) {
  // A folder that isn't listed gets the height past the last one, so a listed folder that includes
  // it fails the tests.
  return std::ranges::find(folders, folder) - folders.begin();
}

// Each include of a header of the project, by paths below src/.
void ForEachInclude(const std::function<void(const std::string& file, const std::string& included)>& look) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
    if (!file.is_regular_file()) continue;
    std::ifstream lines(file.path());
    for (std::string line; std::getline(lines, line);) {
      if (!line.starts_with("#include \"")) continue;
      // The opening, up to and with the quote, has 10 characters, and the closing quote is one
      // more: of the 16 in #include "a/b.h" the 5 from position 10 on are left.
      look(file.path().lexically_relative("src").string(), line.substr(10, line.size() - 11));
    }
  }
}

// "battle" and "state" of "battle/state/InGame.h"
std::string Part(const std::string& path, size_t number) {
  std::istringstream parts(path);
  std::string part;
  // A number beyond the last part gives the last part again, because getline then leaves the
  // string as it was.
  for (size_t i = 0; i <= number; i++) std::getline(parts, part, '/');
  return part;
}

} // namespace

TEST(Floors, NoIncludeRunsUpwardsAndNoFeatureKnowsThePagesOfAnother) {
  const Folders floors = Floors();
  // If the list came out empty, every height would be 0 and no include could fail. This stops the
  // test in that case.
  ASSERT_GT(Height(floors, "pages"), Height(floors, "game"));
  ForEachInclude([&](const std::string& file, const std::string& included) {
    const std::string floor = Part(file, 0), below = Part(included, 0);
    EXPECT_LE(Height(floors, below), Height(floors, floor)) << file << " includes " << included;
    const bool arePages = floor == "pages" && below == "pages";
    // Pages all share one floor, so the comparison of heights can't keep them apart. Their second
    // folders have to be equal instead.
    EXPECT_TRUE(!arePages || Part(file, 1) == Part(included, 1)) << file << " includes " << included;
  });
}

TEST(Floors, TheStateOfABattleKnowsNobodyWhoShowsIt) {
  const Folders folders = BattleFolders();
  ASSERT_FALSE(folders.empty());
  // The first folder has height 0, so its files may include nothing of battle/ but their own
  // folder.
  ASSERT_EQ(folders.front(), "state");
  ASSERT_GT(Height(folders, "net"), Height(folders, "screen"));
  ForEachInclude([&](const std::string& file, const std::string& included) {
    if (Part(file, 0) != "battle" || Part(included, 0) != "battle") return;
    EXPECT_LE(Height(folders, Part(included, 1)), Height(folders, Part(file, 1))) << file << " includes " << included;
  });
}
