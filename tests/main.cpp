#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include <gtest/gtest.h>

#include "ChildProgram.h"

namespace {

// A folder for the files of this run alone; several may run at once.
class OwnFolder {
 public:
  OwnFolder() {
    std::string path = std::filesystem::temp_directory_path() / "tests-XXXXXX";
    if (!mkdtemp(path.data())) throw std::runtime_error("no folder for the tests' files");
    path_ = path;
    for (const char* variable : {"TMPDIR", "TEST_TMPDIR", "XDG_DATA_HOME"}) setenv(variable, (path + "/").c_str(), 1);
  }
  ~OwnFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path_, ignored);
  }

 private:
  std::filesystem::path path_;
};

} // namespace

int main(int argc, char** argv) {
  if (argc > 2 && argv[1] == std::string_view("--child")) {
    return ChildProgram::Programs().at(argv[2])(ChildProgram::Arguments(argv + 3, argv + argc));
  }
  const OwnFolder folder;
  testing::InitGoogleTest(&argc, argv);
  int result = RUN_ALL_TESTS();
  const auto& all = *testing::UnitTest::GetInstance();
  std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
  return result;
}
