/*
 * Reads a series of argument lists with the same three options and compares what Read returns, the
 * exit status, the values and which output was written to.
 */
#include "engine/program/CommandLine.h"

using engine::CommandLine;

TEST(CommandLine, TakesWhatItKnowsAndRefusesTheRest) {
  // Status 2 means refused and 0 means all is well. Asking for help ends the program with 0 too,
  // even after an unknown option.
  struct {
    std::vector<const char*> arguments;
    bool goesOn;
    int status;
  } cases[] = {
      {{"x", "--quiet", "--frames", "3", "--name", "a b"}, true, 0},
      {{"x", "--frames", "3x"}, false, 2},
      {{"x", "--frames", "0"}, false, 2},
      {{"x", "--name"}, false, 2},
      {{"x", "--unknown"}, false, 2},
      {{"x", "3"}, false, 2},
      {{"x", "--unknown", "--help"}, false, 0},
  };
  for (const auto& test : cases) {
    bool quiet = false;
    // Starts at a value that no case expects, so Read has to set the status even when the program
    // goes on.
    int frames = 0, status = -1;
    std::string name;
    CommandLine line("x", "Does x.");
    line.AddFlag("--quiet", "says nothing", quiet);
    line.AddNumber("--frames", "frames to show", frames);
    line.AddText("--name", "NAME", "whom to greet", name);
    // Each capture must be ended within its round, since the test library allows only one at a
    // time for each stream.
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    EXPECT_EQ(line.Read(int(test.arguments.size()), test.arguments.data(), status), test.goesOn);
    EXPECT_EQ(status, test.status);
    EXPECT_EQ(testing::internal::GetCapturedStderr().empty(), test.status == 0);
    // Standard output gets text only when help was asked for; refusals go to the error stream.
    EXPECT_EQ(testing::internal::GetCapturedStdout().empty(), test.goesOn || test.status == 2);
    // The three values in one text: "a b", then 3, then 1 for the flag.
    if (test.goesOn) EXPECT_EQ(name + std::to_string(frames) + std::to_string(quiet), "a b31");
  }
}
