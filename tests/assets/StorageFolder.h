#pragma once

#include <string>

#include <gtest/gtest.h>

#include "engine/base/Statics.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

// While it stands, the client keeps its files in an empty folder of the test.
class StorageFolder {
 public:
  StorageFolder() {
    engine::DeleteFolder(path);
    engine::KeepFilesBelow(path);
    engine::ClearStatics();
  }
  ~StorageFolder() {
    engine::KeepFilesBelow("");
    engine::ClearStatics();
    engine::DeleteFolder(path);
  }

  const std::string path =
      testing::TempDir() + "assets-" + testing::UnitTest::GetInstance()->current_test_info()->name();
};
