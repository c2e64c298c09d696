#include <cstdio>
#include <string_view>

#include <gtest/gtest.h>

#include "ChildProgram.h"

int main(int argc, char** argv) {
  if (argc > 2 && argv[1] == std::string_view("--child")) {
    return ChildProgram::Programs().at(argv[2])(ChildProgram::Arguments(argv + 3, argv + argc));
  }
  testing::InitGoogleTest(&argc, argv);
  int result = RUN_ALL_TESTS();
  const auto& all = *testing::UnitTest::GetInstance();
  std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
  return result;
}
