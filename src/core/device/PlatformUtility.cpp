/*
 * Answers both questions from the engine's data folder: its path and its free space.
 */
#include "core/device/PlatformUtility.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace PlatformUtility {

std::string GetStoragePath() {
  return engine::DataFolder();
}

int64_t GetStorageFreeSize() {
  return engine::FreeSpace(GetStoragePath());
}

} // namespace PlatformUtility
