#include "assets/files/AssetPath.h"

#include <algorithm>
#include <optional>

namespace {

constexpr int packingPlace = 4;   // behind "xor/"
constexpr int firstFolderEnd = 8; // behind "xor/one/"; the folder's name follows

std::optional<AssetPacking> PackingOf(const AsciiString& path) {
  const AsciiString name(path, packingPlace, 3);
  const auto found = std::ranges::find(AssetPath::packingNames, name.Bytes());
  if (found == AssetPath::packingNames.end()) return std::nullopt;
  return static_cast<AssetPacking>(found - AssetPath::packingNames.begin());
}

AsciiString CategoryOf(AssetEncrypt encrypt, AssetPacking packing, const AsciiString& folder) {
  AsciiString category(AssetPath::encryptNames[static_cast<size_t>(encrypt)]);
  category.Append('/');
  category.Append(AssetPath::packingNames[static_cast<size_t>(packing)]);
  category.Append('/');
  category.Append(folder);
  return category;
}

void AppendPart(AsciiString& text, const AsciiString& part) {
  if (part.isEmpty()) return;
  text.Append('/');
  text.Append(part);
}

} // namespace

AssetPath::AssetPath(AssetPacking packing_type, AssetEncrypt encrypt_type, const AsciiString& _category,
                     const AsciiString& _asset)
    : category(CategoryOf(encrypt_type, packing_type, _category)) {
  (packing_type == AssetPacking::one ? bundle : asset) = _asset;
}

AssetPath::AssetPath(AssetEncrypt encrypt_type, const AsciiString& _category, const AsciiString& _bundle,
                     const AsciiString& _asset)
    : AssetPath(CategoryOf(encrypt_type, AssetPacking::dir, _category), _bundle, _asset) {}

void AssetPath::Set(const AsciiString& given) {
  const AsciiString path = given; // it may be a part of this
  Clear();
  const int split = path.IndexOf('/', firstFolderEnd);
  category = {path, 0, split};
  const std::optional<AssetPacking> packing = PackingOf(path);
  if (packing == AssetPacking::one) {
    bundle = {path, split + 1};
  } else if (packing == AssetPacking::dir) {
    const int next = path.IndexOf('/', split + 1);
    bundle = {path, split + 1, next < 0 ? AsciiString::capacity : next - split - 1};
    if (next >= 0) asset = {path, next + 1};
  } else if (packing == AssetPacking::all) {
    if (split < 0) {
      category = path;
    } else {
      asset = {path, split + 1};
    }
  }
}

std::string AssetPath::ToString() const {
  AsciiString text = category;
  const std::optional<AssetPacking> packing = PackingOf(category);
  if (!packing) {
    ToAsciiString(text = {});
    return text.ToString();
  }
  text.Append('/');
  if (packing != AssetPacking::all) text.Append(bundle);
  if (packing == AssetPacking::dir) text.Append('/');
  if (packing != AssetPacking::one) text.Append(asset);
  return text.ToString();
}

void AssetPath::ToAsciiString(AsciiString& text) const {
  ToAssetBundleName(text);
  AppendPart(text, asset);
}

void AssetPath::ToAssetBundleName(AsciiString& text) const {
  text.Append(category);
  AppendPart(text, bundle);
}

std::string AssetPath::ToResourceName() const {
  std::string name;
  for (char c : category.Bytes()) {
    if (c == '/') {
      name += "__";
    } else {
      name += c;
    }
  }
  const std::optional<AssetPacking> packing = PackingOf(category);
  if (packing == AssetPacking::one || packing == AssetPacking::dir) (name += "__") += bundle.Bytes();
  if (packing == AssetPacking::dir || packing == AssetPacking::all) (name += "__") += asset.Bytes();
  return name;
}
