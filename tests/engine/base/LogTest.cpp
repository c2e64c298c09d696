/*
 * Watches the log in two ways: LogCapture collects entries as text, and a real log file is
 * compared with what went to standard error. ScopedValue and CloseLogFile put back what a test has
 * changed.
 */
#include <filesystem>
#include <fstream>
#include <sstream>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Hold.h"
#include "engine/base/Log.h"
#include "tests/LogCapture.h"

using namespace engine;

TEST(Log, LowLevelsAreDroppedAndTheNewestSinkHears) {
  LogCapture outer;
  {
    LogCapture inner;
    LogDebug("load", "dropped");
    LogWarning("load", "late");
    // From here to the end of the block debug entries pass; the same call before left nothing.
    ScopedValue all(lowestLogLevel, LogLevel::Debug);
    LogDebug("load", "kept");
    EXPECT_EQ(inner.entries, "Warning load: late\nDebug load: kept\n");
  }
  LogError("net", "gone");
  EXPECT_EQ(outer.entries, "Error net: gone\n");
}

TEST(Log, TextFromOutsideForgesNoEntryInTheFile) {
  std::string path = testing::TempDir() + "log_test.txt";
  std::filesystem::remove(path);
  ASSERT_TRUE(OpenLogFile(path));
  testing::internal::CaptureStderr();
  // The forged line is indented by four spaces and its escape byte becomes '?', so no entry seems
  // to begin there.
  LogInfo("chat", "hello\n2026-01-01 00:00:00.000 E fake: \x1b[2J");
  std::string shown = testing::internal::GetCapturedStderr();
  CloseLogFile();

  std::ostringstream written;
  written << std::ifstream(path).rdbuf();
  EXPECT_EQ(written.str(), shown);
  EXPECT_THAT(shown, testing::EndsWith(" I chat: hello\n    2026-01-01 00:00:00.000 E fake: ?[2J\n"));
  EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms(0600));
}
