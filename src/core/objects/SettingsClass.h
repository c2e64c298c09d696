#pragma once

#include <memory>
#include <string_view>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"

// A class of settings: an asset whose described fields designers set in a readable file. Its .cpp file names it once:
//   static const SettingsClass<CopyAssetBundleSettings> registeredCopyAssetBundleSettings;
// The asset refers to others by Ref fields; it keeps these alive.
class SettingsClassBase {
 public:
  const engine::Type& type;
  std::unique_ptr<engine::Asset> (*const create)();
  void* (*const fields)(engine::Asset& asset); // where the described ones count from

  std::string_view Name() const { return type.record().name; }
  // Null when no class has that name.
  static const SettingsClassBase* Find(std::string_view name);

 protected:
  SettingsClassBase(const engine::Type& describedType, std::unique_ptr<engine::Asset> (*createAsset)(),
                    void* (*fieldsOf)(engine::Asset&));
};

template <class T>
class SettingsClass : public SettingsClassBase {
 public:
  SettingsClass()
      : SettingsClassBase(
            engine::typeOf<T>, []() -> std::unique_ptr<engine::Asset> { return std::make_unique<T>(); },
            [](engine::Asset& asset) -> void* { return static_cast<T*>(&asset); }) {}
};
