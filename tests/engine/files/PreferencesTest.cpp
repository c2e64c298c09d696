/*
 * Tests settings that live in memory and are merged with a file on saving. Changes go to one
 * Preferences object, and a second one opened on the same path shows what has really reached the
 * disk. The tests damage, block or remove the file, save from two objects and change values during
 * a save. The fixture puts its own Application in place, so that pausing and finishing can be
 * played through.
 */
#include <atomic>
#include <cmath>
#include <filesystem>

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Hold.h"
#include "engine/device/Application.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "engine/objects/World.h"
#include "engine/tasks/BackgroundWork.h"
#include "tests/LogCapture.h"

using namespace engine;

namespace {

struct PreferencesTest : testing::Test {
  PreferencesTest() { DeleteFolder(folder); }
  ~PreferencesTest() override { DeleteFolder(folder); }

  std::string folder = testing::TempDir() + "preferences_test";
  std::string path = folder + "/preferences.json";
  LogCapture log;
  Application application;
  ScopedValue<Application*> used{Application::replacement, &application};
};

} // namespace

TEST_F(PreferencesTest, KeepsKindsAndExactValuesAcrossRuns) {
  Preferences written(path);
  written.SetText("text \"quoted\"", "line\nend\\ \u3042 \x01");
  // The byte 0xff is no valid UTF-8 and comes back as the replacement character.
  written.SetText("broken", "a\xff");
  // The smallest int. 2147483648 doesn't fit into an int, so it can't be written as one number
  // with a minus.
  written.SetInt("count", -2147483647 - 1);
  written.SetFloat("volume", 0.1f);
  // Has to stay a float in the file although it has no fraction; below, GetInt() answers its
  // default for it.
  written.SetFloat("whole", 3);
  written.SetFloat("huge", 1e30f);
  // JSON has no such number, so the key is absent after reading.
  written.SetFloat("none", NAN);
  written.SetInt("dropped", 1);
  written.Delete("dropped");
  // Changes stay in memory until something saves them.
  EXPECT_FALSE(FileExists(path));
  EXPECT_TRUE(written.Save());
  EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms(0600));

  Preferences read(path);
  EXPECT_EQ(read.GetText("text \"quoted\""), "line\nend\\ \u3042 \x01");
  EXPECT_EQ(read.GetText("broken"), "a\uFFFD");
  EXPECT_EQ(read.GetInt("count"), -2147483647 - 1);
  EXPECT_EQ(read.GetFloat("volume"), 0.1f);
  EXPECT_EQ(read.GetFloat("whole"), 3);
  EXPECT_EQ(read.GetInt("whole", 7), 7) << "another kind answers the default";
  EXPECT_EQ(read.GetFloat("huge"), 1e30f);
  EXPECT_FALSE(read.Has("none"));
  EXPECT_FALSE(read.Has("dropped"));
  read.DeleteAll();
  EXPECT_TRUE(read.Save());
  EXPECT_FALSE(Preferences(path).Has("count"));
}

TEST_F(PreferencesTest, SavesWhenTheApplicationGoesAway) {
  Preferences preferences(path);
  preferences.SetInt("a", 1);
  application.SetPaused(true);
  EXPECT_EQ(Preferences(path).GetInt("a"), 1);
  application.SetPaused(false);
  preferences.SetInt("a", 2);
  // Coming back from the pause saves nothing, so the disk still holds 1 until Finish().
  EXPECT_EQ(Preferences(path).GetInt("a"), 1);
  application.Finish();
  EXPECT_EQ(Preferences(path).GetInt("a"), 2);
}

TEST_F(PreferencesTest, ADamagedFileIsSetAsideAndItsCopyTakesItsPlace) {
  // Counts 0, 5, 10 through the rounds: each round saves a value, and the next one has to get it
  // back from the copy.
  int last = 0; // saved; there is no copy before the first time
  // The last text is sound JSON but no object with names, and it counts as damaged too.
  for (const char* damaged : {"{\"a\": 1, \"b", "", "[1]"}) {
    SCOPED_TRACE(damaged);
    log.entries.clear();
    WriteFile(path, damaged);
    EXPECT_EQ(Preferences(path).GetInt("a"), last);
    EXPECT_TRUE(log.Has("is damaged"));
    EXPECT_TRUE(Preferences(path).Has(Preferences::lossMark)) << "until somebody has found a way on";
    EXPECT_EQ(ReadFile(path + ".damaged"), damaged);
    // Opened a third time, when the damaged file has already been moved away.
    Preferences again(path);
    EXPECT_EQ(again.GetInt("a"), last) << "though nobody has saved meanwhile";
    again.SetInt("a", last = last + 5);
    EXPECT_TRUE(again.Save());
  }
  EXPECT_EQ(std::filesystem::status(path + ".copy").permissions(), std::filesystem::perms(0600));
}

// The disk may only be slow to come back: whoever the player is must not be lost for it.
TEST_F(PreferencesTest, AFileThatCannotBeReadNowStaysAsItIs) {
  MakeFolder(path); // reading it fails, and not because there is none
  Preferences preferences(path);
  EXPECT_FALSE(preferences.Refresh());
  preferences.SetInt("volume", 7);
  // Saving without having read would wipe out what the file holds, so it fails and the change
  // stays in memory.
  EXPECT_FALSE(preferences.Save());

  DeleteFolder(path);
  WriteFile(path, R"({"player": "somebody", "volume": 3})");
  // Now the file can be read: the player comes from the disk, the volume from the change that has
  // waited.
  EXPECT_TRUE(preferences.Save());
  const Preferences read(path);
  EXPECT_EQ(read.GetText("player"), "somebody");
  EXPECT_EQ(read.GetInt("volume"), 7);
  EXPECT_FALSE(FileExists(path + ".damaged"));
}

TEST_F(PreferencesTest, AFolderThatIsRemovedMeanwhileComesBack) {
  Preferences preferences(path);
  preferences.SetInt("a", 1);
  EXPECT_TRUE(preferences.Save());
  DeleteFolder(folder);
  // Nothing has changed since the last Save(), yet the file has to be written again because it is
  // gone.
  application.Finish();
  EXPECT_EQ(Preferences(path).GetInt("a"), 1);
}

TEST_F(PreferencesTest, TwoClientsKeepWhatTheOtherOneSaved) {
  Preferences first(path), second(path);
  first.SetText("player", "somebody");
  first.SetInt("volume", 3);
  EXPECT_TRUE(first.Save());
  // This object was opened before the first one saved and doesn't know the player; saving takes it
  // in from the file.
  second.SetInt("volume", 7);
  EXPECT_TRUE(second.Save());
  EXPECT_EQ(second.GetText("player"), "somebody");

  first.Delete("player");
  // The deletion isn't saved yet and has to outlast the refresh, which would otherwise bring the
  // player back from the file.
  EXPECT_TRUE(first.Refresh());
  EXPECT_EQ(first.GetInt("volume"), 7);
  EXPECT_TRUE(first.Save());
  EXPECT_FALSE(Preferences(path).Has("player"));
}

TEST_F(PreferencesTest, WhatChangesWhileTheDiskIsBusyStays) {
  World world;
  Preferences preferences(path), others(path);
  others.SetInt("theirs", 1);
  EXPECT_TRUE(others.Save());
  // Starts a save on the side, makes the changes before any frame has run, and then draws frames
  // until the task is done.
  const auto save = [&](const std::function<void()>& meanwhile) {
    const TaskHandle saving = preferences.StartTask(preferences.SaveBeside());
    meanwhile();
    while (saving.IsRunning()) world.Frame();
  };
  preferences.SetInt("volume", 1);
  preferences.SetInt("dropped", 1);
  save([&] {
    preferences.SetInt("volume", 2);
    preferences.Delete("dropped");
  });
  // The file gets the values from when the save began; later changes remain in memory and are not
  // overwritten by its end.
  EXPECT_EQ(Preferences(path).GetInt("dropped"), 1);
  EXPECT_EQ(preferences.GetInt("volume"), 2);
  EXPECT_FALSE(preferences.Has("dropped"));
  EXPECT_EQ(preferences.GetInt("theirs"), 1);

  // A direct save overtakes the one under way, which must not put its older 2 over the 3
  // afterwards.
  save([&] {
    preferences.SetInt("volume", 3);
    EXPECT_TRUE(preferences.Save());
  });
  const Preferences read(path);
  EXPECT_EQ(read.GetInt("volume"), 3) << "nothing older comes after it";
  EXPECT_FALSE(read.Has("dropped"));
  EXPECT_EQ(read.GetInt("theirs"), 1);
}

// What an earlier thread still has to write would take the place of what comes after it.
TEST_F(PreferencesTest, OneThreadWaitsForTheOtherHoweverSlowTheDiskIs) {
  MakeFolder(folder);
  // Atomic, since two threads use them. The main thread waits for isWriting before it asks for the
  // lock; otherwise it could get the lock first.
  std::atomic<bool> isWriting = false, isWritten = false;
  const BackgroundWork slow([&] {
    const FolderLock lock(folder);
    isWriting = true;
    usleep(1'200'000);
    // Set while the lock is still held, as the lock goes at the end of the function. Whoever gets
    // it next must therefore see true.
    isWritten = true;
  });
  while (!isWriting) usleep(1000);
  const FolderLock lock(folder);
  EXPECT_TRUE(isWritten);
}
