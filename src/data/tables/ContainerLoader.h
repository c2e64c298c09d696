#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "assets/load/AssetLoader.h"

// Loads the tables that the whole game reads, and holds them: each is the instance of its class as long as this lives.
// Start-up adds it to the main object, awaits Wait, and shows its load error when tables are missing then.
class ContainerLoader : public AssetLoader {
 public:
  // Their names, in the order of loading.
  static std::span<const std::string_view> Tables();

  // Those that are not loaded, which the log tells too.
  static std::vector<std::string_view> MissingTables();

  void OnCreated() override;

  COMPONENT(ContainerLoader, AssetLoader)
};
