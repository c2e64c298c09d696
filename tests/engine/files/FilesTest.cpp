/*
 * Tests reading, writing, listing and deleting on the real file system, below a temporary folder
 * that the fixture removes before and after each test. The first removal clears what an aborted
 * run has left.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/FileWriter.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "tests/LogCapture.h"

using namespace engine;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

struct FilesTest : testing::Test {
  FilesTest() { DeleteFolder(folder); }
  ~FilesTest() override { DeleteFolder(folder); }

  std::string folder = testing::TempDir() + "files_test";
  LogCapture log;
};

} // namespace

TEST_F(FilesTest, WritesWholeFilesAndMakesTheirFolder) {
  std::string path = folder + "/a/b/file";
  EXPECT_EQ(ReadFile(path), std::nullopt);
  EXPECT_TRUE(WriteFile(path, "first"));
  // The length is given because the text begins with a zero byte, where a plain literal would end.
  std::string bytes("\0binary\n", 8);
  EXPECT_TRUE(WriteFile(path, bytes, {.userOnly = true}));
  EXPECT_EQ(ReadFile(path), bytes);
  // The file existed already, so the rights have to change along with the bytes.
  EXPECT_EQ(fs::status(path).permissions(), fs::perms(0600));
  EXPECT_TRUE(DeleteFile(path));
  EXPECT_FALSE(FileExists(path));
  // A file that is already gone counts as deleted, and nothing is logged.
  EXPECT_TRUE(DeleteFile(path));
  EXPECT_EQ(log.entries, "");
}

TEST_F(FilesTest, FailureIsReportedAndKeepsTheOldFile) {
  std::string path = folder + "/file";
  WriteFile(path, "old");
  {
    // The writer goes away before its work is finished, and the old content has to stay.
    FileWriter writer(path);
    writer.Write("half of the n");
  }
  EXPECT_EQ(ReadFile(path), "old");

  // The path leads through a file, so no folder can be made there.
  EXPECT_FALSE(WriteFile(path + "/below", "x"));
  fs::create_directory(folder + "/taken");
  EXPECT_FALSE(WriteFile(folder + "/taken", "x"));
  EXPECT_TRUE(log.Has("can't move " + folder + "/taken"));
  // Just "file" and "taken" may remain, no half-written helper.
  EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 2) << "something was left behind";
}

TEST_F(FilesTest, ListsByPrefixAndDeletesFoldersWithoutFollowingLinks) {
  for (const char* name : {"/in/b2", "/in/a", "/in/b1", "/out/kept"}) WriteFile(folder + name, "");
  fs::create_directory_symlink(folder + "/out", folder + "/in/b_link");
  // The link begins with b too, but it isn't listed.
  EXPECT_THAT(ListFiles(folder + "/in", "b"), ElementsAre("b1", "b2"));
  EXPECT_THAT(ListFiles(folder + "/none"), ElementsAre());

  EXPECT_TRUE(DeleteFolder(folder + "/in"));
  EXPECT_FALSE(fs::exists(folder + "/in"));
  // Deleting removes the link itself and not what it points to.
  EXPECT_TRUE(FileExists(folder + "/out/kept"));
  EXPECT_GT(FreeSpace(folder + "/not/made/yet"), 0);
}

TEST_F(FilesTest, OwnFoldersFollowTheEnvironmentAndTheOption) {
  const char* before = getenv("XDG_DATA_HOME");
  // A copy, since setenv() may make the pointer from getenv() invalid.
  std::string restored = before ? before : "";
  setenv("XDG_DATA_HOME", folder.c_str(), 1);
  EXPECT_EQ(DataFolder(), folder + "/client");
  EXPECT_EQ(fs::status(DataFolder()).permissions(), fs::perms(0700));
  before ? setenv("XDG_DATA_HOME", restored.c_str(), 1) : unsetenv("XDG_DATA_HOME");

  KeepFilesBelow(folder + "/own");
  EXPECT_EQ(DataFolder(), folder + "/own/data");
  EXPECT_EQ(CacheFolder(), folder + "/own/cache");
  KeepFilesBelow("");
}
