/*
 * Tests a file that is kept twice, at its path and as ".copy", and mends itself on reading. Each
 * test writes through LastingFile, harms one or both files directly and then looks at the text or
 * state that Read() gives.
 */
#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/files/LastingFile.h"
#include "tests/LogCapture.h"

using namespace engine;
using State = LastingFile::State;

namespace {

struct LastingFileTest : testing::Test {
  LastingFileTest() { DeleteFolder(folder); }
  ~LastingFileTest() override { DeleteFolder(folder); }

  std::string folder = testing::TempDir() + "lasting_file";
  std::string path = folder + "/word";
  // Declared after path, from which it is made. The check accepts texts of four characters, so
  // "win" or "x" counts as damaged.
  LastingFile file{path, [](const std::string& text) { return text.size() == 4; }};
  LogCapture log;
};

} // namespace

TEST_F(LastingFileTest, SurvivesOneFlippedBitAndTheLossOfEitherFile) {
  EXPECT_EQ(file.Read().state, State::Missing);
  ASSERT_TRUE(file.Write("fire"));
  const std::string good = *ReadFile(path);
  for (const std::string& hurt : {path, path + ".copy"}) {
    // Goes one beyond the last byte: that round deletes the file instead of flipping a bit.
    for (size_t at = 0; at <= good.size(); at++) {
      SCOPED_TRACE(hurt + " " + std::to_string(at));
      std::string bytes = good;
      // The bit changes with the place, from 0 to 6: byte 8 gets bit 1 flipped.
      if (at < good.size()) bytes[at] ^= char(1 << at % 7);
      ASSERT_TRUE(at < good.size() ? WriteFile(hurt, bytes, {.durable = false}) : DeleteFile(hurt));
      EXPECT_EQ(file.Read().text, "fire");
      EXPECT_EQ(ReadFile(hurt), good) << "and it is mended";
    }
  }
}

TEST_F(LastingFileTest, TheCopyServesWhileTheFileItselfCannotBeRead) {
  ASSERT_TRUE(file.Write("fire") && DeleteFile(path) && MakeFolder(path)); // nobody reads a folder
  EXPECT_EQ(file.Read().text, "fire");
  ASSERT_TRUE(DeleteFile(path + ".copy"));
  // Not Missing: something is there, and a caller must not take this for a first start.
  EXPECT_EQ(file.Read().state, State::Unreadable);
}

TEST_F(LastingFileTest, WhatIsWrittenByHandCountsAndWhatIsLostStays) {
  // Bypasses Write(), but four characters pass the check. Reading then renews the copy, which
  // saves "wind" when the file becomes "win".
  ASSERT_TRUE(file.Write("fire") && WriteFile(path, "wind"));
  EXPECT_EQ(file.Read().text, "wind");
  ASSERT_TRUE(WriteFile(path, "win"));
  EXPECT_EQ(file.Read().text, "wind") << "its copy has followed";

  ASSERT_TRUE(WriteFile(path, "x") && WriteFile(path + ".copy", "y"));
  EXPECT_EQ(file.Read().state, State::Damaged);
  // Reading leaves a damaged pair as it is; SetAside() is what moves it out of the way.
  EXPECT_EQ(ReadFile(path), "x");
  EXPECT_TRUE(file.SetAside());
  EXPECT_EQ(file.Read().state, State::Missing);
  EXPECT_EQ(ReadFile(path + ".damaged"), "x");
}
