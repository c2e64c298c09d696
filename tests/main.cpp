#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include <gtest/gtest.h>
#include <sanitizer/common_interface_defs.h>
#include <unistd.h>

#include "ChildProgram.h"
#include "engine/math/Random.h"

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

// Each test begins with the same chance, whichever ran before it, and none goes on for ever.
class Rules : public testing::EmptyTestEventListener {
 public:
  Rules() { std::signal(SIGALRM, &EndHangingTest); }

 private:
  void OnTestStart(const testing::TestInfo& test) override {
    engine::Random::instance().Seed(engine::Random::SeedOfRun());
    current = std::string("[  FAILED  ] ") + test.test_suite_name() + "." + test.name() + " never ends\n";
    constexpr unsigned mostSeconds = 15 * 60;        // also where much else runs
    if (!std::getenv("MINUTES")) alarm(mostSeconds); // who gives that wants long tests
  }
  void OnTestProgramEnd(const testing::UnitTest&) override { current = "The program doesn't end after its tests\n"; }

  static void EndHangingTest(int) {
    std::signal(SIGALRM, SIG_DFL); // ends the program should telling take too long
    alarm(30);
    [[maybe_unused]] const auto written = write(STDOUT_FILENO, current.data(), current.size());
    __sanitizer_print_stack_trace();
    _exit(1);
  }

  static inline std::string current;
};

} // namespace

int main(int argc, char** argv) {
  if (argc > 2 && argv[1] == std::string_view("--child")) {
    return ChildProgram::Programs().at(argv[2])(ChildProgram::Arguments(argv + 3, argv + argc));
  }
  const OwnFolder folder;
  testing::InitGoogleTest(&argc, argv);
  const std::string seed = std::to_string(engine::Random::SeedOfRun());
  setenv("SEED", seed.c_str(), 1); // for the programs that tests start
  testing::UnitTest::GetInstance()->listeners().Append(new Rules);
  int result = RUN_ALL_TESTS();
  const auto& all = *testing::UnitTest::GetInstance();
  std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
  if (result != 0) std::printf("SEED=%s repeats it\n", seed.c_str());
  return result;
}
