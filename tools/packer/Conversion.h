#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/files/AssetReader.h"
#include "engine/describe/Description.h"

enum class NeedKind : uint8_t {
  Loaded,  // an asset that is loaded together with the asking one
  AtHand,  // an asset that the running game will ask for by its path
  Defined, // anything that a source has defined: a row of a table
};
ENUM_NAMES(NeedKind, Loaded, AtHand, Defined)

// What a source asks for, and where.
struct Need {
  using Kind = NeedKind;

  std::string name;
  std::string source;
  int32_t line = 0; // 0 when it isn't known
  Kind kind = Kind::Loaded;
  AssetType type = AssetType::Any;
  std::string field; // of a table's row

  DESCRIBE(Need, name, source, line, kind, type, field)
};

struct PackedAsset {
  std::string name;
  AssetType type = AssetType::Any;

  DESCRIBE(PackedAsset, name, type)
};

// Receives what the converter of one source makes, asks for and finds wrong.
class Conversion {
 public:
  explicit Conversion(std::string source) : source_(std::move(source)) {}

  void Add(AssetType type, std::string_view name, std::string bytes) {
    assets.push_back({std::string(name), type, std::move(bytes)});
  }
  // The name follows the rules of AssetReference. Missing assets and definitions are told when all is converted.
  void Ask(Need::Kind kind, std::string_view name, int line, AssetType type = AssetType::Any,
           std::string_view field = "") {
    needs.push_back({std::string(name), source_, line, kind, type, std::string(field)});
  }
  // Any name that is unique in all of content/: "CardContainer/1200".
  void Define(std::string_view name) { definitions.emplace_back(name); }
  void Complain(std::string_view problem, int line = 0);

  struct Asset {
    std::string name;
    AssetType type = AssetType::Any;
    std::string bytes;

    DESCRIBE(Asset, name, type, bytes)
  };
  std::vector<Asset> assets;
  std::vector<Need> needs;
  std::vector<std::string> definitions;
  std::vector<std::string> complaints; // "xor/one/a.json:12: ..."

 private:
  std::string source_;
};

// The place of a problem as editors understand it.
std::string TellPlace(std::string_view source, int line);
