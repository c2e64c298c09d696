#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "engine/files/Files.h"

namespace {

// The folders of src/, each of which knows only those before it.
std::vector<std::string> Floors() {
  const std::string build = engine::ReadFile("CMakeLists.txt").value();
  const size_t begin = build.find("set(FLOORS ") + std::string("set(FLOORS ").size();
  std::istringstream names(build.substr(begin, build.find(')', begin) - begin));
  return {std::istream_iterator<std::string>(names), {}};
}

} // namespace

TEST(Floors, NoIncludeRunsUpwardsAndNoFeatureKnowsThePagesOfAnother) {
  const std::vector<std::string> floors = Floors();
  const auto height = [&floors](const std::string& floor) { return std::ranges::find(floors, floor) - floors.begin(); };
  ASSERT_GT(height("pages"), height("game"));
  for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
    if (!file.is_regular_file()) continue;
    const std::filesystem::path path = file.path().lexically_relative("src");
    const std::string floor = path.begin()->string(), folder = path.parent_path().string() + "/";
    std::ifstream lines(file.path());
    for (std::string line; std::getline(lines, line);) {
      if (!line.starts_with("#include \"")) continue;
      const std::string included = line.substr(10, line.size() - 11), below = included.substr(0, included.find('/'));
      EXPECT_LE(height(below), height(floor)) << path << " includes " << included;
      const std::string feature = included.substr(0, included.find('/', below.size() + 1) + 1);
      EXPECT_TRUE(floor != "pages" || below != "pages" || folder.starts_with(feature)) << path << " " << included;
    }
  }
}
