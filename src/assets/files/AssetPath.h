#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/text/AsciiString.h"

// How a stored bundle is protected against idle curiosity.
enum class AssetEncrypt {
  not_, // plain
  off,  // behind a block of filler bytes
  xor_, // under a repeating pad of 8 bytes
};

// How assets are packed into bundles.
enum class AssetPacking {
  one, // each into its own
  dir, // each folder into one
  all, // the whole category into one
};

// The name of an asset: "xor/one/background/bg_000000012" is its protection, packing, folder and own name.
// Each of its three parts holds 64 characters at most.
struct AssetPath {
  static constexpr std::array<std::string_view, 3> encryptNames = {"not", "off", "xor"};
  static constexpr std::array<std::string_view, 3> packingNames = {"one", "dir", "all"};

  AsciiString category; // protection, packing and folder: "xor/one/background"
  AsciiString bundle;   // inside the folder; empty for "all"
  AsciiString asset;    // inside a bundle that holds several; empty for "one"

  AssetPath() = default;
  explicit AssetPath(std::string_view path) { Set(path); }
  explicit AssetPath(const AsciiString& path) { Set(path); }
  AssetPath(std::string_view _category, int id) : category(_category), bundle(id) {}
  AssetPath(AssetPacking packing_type, AssetEncrypt encrypt_type, const AsciiString& _category,
            const AsciiString& _asset);
  AssetPath(AssetEncrypt encrypt_type, const AsciiString& _category, const AsciiString& _bundle,
            const AsciiString& _asset);
  AssetPath(const AsciiString& _category, const AsciiString& _bundle, const AsciiString& _asset)
      : category(_category), bundle(_bundle), asset(_asset) {}

  void Set(std::string_view path) { Set(AsciiString(path)); }
  void Set(const AsciiString& path);
  void Clear() { *this = AssetPath(); }

  bool isEmpty() const { return category.isEmpty() && bundle.isEmpty() && asset.isEmpty(); }
  bool Equals(const AssetPath& other) const { return *this == other; }
  bool operator==(const AssetPath& other) const = default;

  std::string ToString() const;
  // Both append to the text. The first is the key of the loaded asset, the second the name of its bundle.
  void ToAsciiString(AsciiString& text) const;
  void ToAssetBundleName(AsciiString& text) const;
  // Its name among the resources that the program itself carries: "xor__one__background__bg_000000012".
  std::string ToResourceName() const;
};
