/*
 * Runs each registered Fuzzer under libFuzzer in a child process, because a find ends the process
 * it happens in. The test starts its own program again with "--child fuzz" and a name; there Fuzz
 * looks up the name, builds the options and hands control to libFuzzer. That calls RunOnce for
 * each input and LLVMFuzzerCustomMutator to make new ones, and both find the chosen entry through
 * fuzzed.
 */
#include <spawn.h>
#include <sys/wait.h>

#include "tests/ChildProgram.h"
#include "tests/LogCapture.h"
#include "tests/fuzz/Fuzzer.h"

extern "C" int LLVMFuzzerRunDriver(int* count, char*** arguments, int (*run)(const uint8_t* data, size_t size));
extern "C" bool tellsComparisons;

namespace {

// Must be set before the driver starts, as libFuzzer's callbacks take no context of their own.
const Fuzzer::Way* fuzzed = nullptr;

int RunOnce(const uint8_t* data, size_t size) {
  const engine::LogCapture quiet;
  fuzzed->run({reinterpret_cast<const char*>(data), size});
  return 0;
}

// The pointers lead into words, which must stay alive and unchanged while they are used. The null
// at the end marks the end of the list for posix_spawn.
std::vector<char*> PointersTo(std::vector<std::string>& words) {
  std::vector<char*> pointers;
  for (std::string& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  return pointers;
}

int Fuzz(const ChildProgram::Arguments& arguments) {
  // The first argument is the name, and at() throws if nothing is registered under it.
  fuzzed = &Fuzzer::All().at(arguments.at(0));
  tellsComparisons = true;
  std::vector<std::string> words{"fuzz", "-timeout=5", "-rss_limit_mb=4000", "-artifact_prefix=build/",
                                 "-max_len=" + std::to_string(fuzzed->longest)};
  if (fuzzed->words) words.push_back("-dict=" + std::string(fuzzed->words));
  // The caller's options come last, so they win over those above.
  words.insert(words.end(), arguments.begin() + 1, arguments.end());
  std::vector<char*> pointers = PointersTo(words);
  int count = int(words.size());
  char** given = pointers.data();
  return LLVMFuzzerRunDriver(&count, &given, &RunOnce);
}
const ChildProgram program("fuzz", &Fuzz);

struct FuzzTest : testing::TestWithParam<std::string> {};

TEST_P(FuzzTest, NoBytesBreakIt) {
  std::vector<std::string> words{"tests",        "--child",       "fuzz", GetParam(), "-max_total_time=3",
                                 "-verbosity=0", "-print_funcs=0"};
  if (const char* seed = std::getenv("SEED")) words.push_back("-seed=" + std::string(seed));
  pid_t process = 0;
  int end = 0;
  ASSERT_EQ(posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, PointersTo(words).data(), environ), 0);
  waitpid(process, &end, 0);
  // Zero means a normal exit with code 0; a signal or another code gives something else.
  EXPECT_EQ(end, 0) << "the bytes are in build/crash-... or build/timeout-...";
}
// GoogleTest calls this when it is initialised, after the static Fuzzer objects of the other files
// have registered themselves. The names become test names, so they may hold only letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Fuzz, FuzzTest, testing::ValuesIn([] {
                           std::vector<std::string> names;
                           for (const auto& [name, way] : Fuzzer::All()) names.push_back(name);
                           return names;
                         }()),
                         [](const auto& info) { return info.param; });

} // namespace

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t maxSize, unsigned seed) {
  return fuzzed->change ? fuzzed->change(data, size, maxSize, seed) : LLVMFuzzerMutate(data, size, maxSize);
}
