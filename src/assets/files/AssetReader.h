#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "assets/files/SharedBytes.h"
#include "engine/describe/Description.h"
#include "engine/objects/Object.h"

class AssetReferences;

// What an entry of a bundle holds. The numbers stand in files: never change one, add new ones at the end.
enum class AssetType : uint32_t {
  Any = 0,      // stands in no file
  Text = 1,     // a file as it is: TextAsset
  Texture = 2,  // a PNG or JPEG file
  Sprite = 3,   // SpriteRecord
  Settings = 4, // a described asset class, see SettingsClass; the sprite lists of atlases too
  Manifest = 5, // AssetBundleManifestInfo
  Template = 6, // a scene object with all below it
  Scene = 7,
  Table = 8,     // rows of master data
  Mesh = 9,      // MeshRecord
  Material = 10, // MaterialRecord
};
ENUM_NAMES(AssetType, Any, Text, Texture, Sprite, Settings, Manifest, Template, Scene, Table, Mesh, Material)

// The second step of reading an asset, on the main thread: makes it, and finds what it refers to.
using AssetMaker = std::function<std::unique_ptr<engine::Object>(AssetReferences&)>;
// The first step, on any thread: decodes the bytes. Both throw std::runtime_error with the reason when that fails.
using AssetReader = AssetMaker (*)(const std::string& name, SharedBytes bytes);

// Names the reader of a type. Stands beside the class that it reads, in its .cpp file:
//   static const AssetReading reading(AssetType::Table, ReadTable);
class AssetReading {
 public:
  AssetReading(AssetType type, AssetReader reader);

  // Null for a type that nobody reads.
  static AssetReader Find(AssetType type);
};
