/*
 * Puts counts of components and loaded assets, the size of textures and the memory of the whole
 * process into one line of text; sizes are rounded down to whole megabytes.
 */
#include "app/debug/HeldMemory.h"

#include <fstream>

#include <unistd.h>

#include "assets/load/AssetLoadManager.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"

namespace {

constexpr int64_t megabyte = 1 << 20;

// 0 where the system doesn't tell.
int64_t MemoryOfProcess() {
  std::ifstream numbers("/proc/self/statm");
  int64_t reserved = 0, resident = 0;
  // The system counts in pages here, so the second number, what is really in memory, is multiplied
  // by the page's size.
  numbers >> reserved >> resident;
  return resident * sysconf(_SC_PAGESIZE);
}

} // namespace

std::string HeldMemory() {
  // While there is no AssetLoadManager, assets and bundles count as 0.
  const auto assets = AssetLoadManager::instance();
  return engine::Format("{0} components, {1} MB of textures, {2} assets and {3} bundles; {4} MB in all",
                        engine::World::Current().GetAll<engine::Component>(true).size(),
                        engine::DrawStatistics::textureBytes / megabyte,
                        assets ? assets->cache().assets().list.Count() : 0,
                        assets ? assets->cache().bundles().list.Count() : 0, MemoryOfProcess() / megabyte);
}
