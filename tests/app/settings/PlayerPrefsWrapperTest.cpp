/*
 * Checks that a new player id is given out only if it could be stored: on a full disk InitUUID
 * returns an empty one and the former id stays.
 */
#include <gtest/gtest.h>

#include "app/settings/PlayerPrefsWrapper.h"
#include "engine/base/LogCapture.h"
#include "engine/files/Preferences.h"
#include "tests/engine/files/FullDisk.h"

// An id that isn't stored would be another player at the server with each start.
TEST(PlayerPrefsWrapper, MakesNoPlayerThatItCannotRemember) {
  const engine::LogCapture log;
  engine::Preferences::Current().DeleteAll();
  // The first round starts without an id, the second with the one that the first registered.
  for (const bool wasSomebody : {false, true}) {
    const std::string former = PlayerPrefsWrapper::GetUuid();
    EXPECT_EQ(former.empty(), !wasSomebody);
    {
      const FullDisk disk;
      EXPECT_TRUE(PlayerPrefsWrapper::IsReadable());
      EXPECT_EQ(PlayerPrefsWrapper::InitUUID(), "");
    }
    EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), former);
    EXPECT_EQ(PlayerPrefsWrapper::GetPreUuid(), "");

    const std::string next = PlayerPrefsWrapper::InitUUID();
    EXPECT_EQ(next.size(), 36u);
    // Until RegistUUID is called, the new id is only the pre one.
    EXPECT_EQ(PlayerPrefsWrapper::GetPreUuid(), next);
    PlayerPrefsWrapper::RegistUUID();
    EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), next);
  }
  engine::Preferences::Current().DeleteAll();
}
