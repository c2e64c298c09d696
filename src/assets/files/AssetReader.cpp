#include "assets/files/AssetReader.h"

#include <map>

namespace {

std::map<AssetType, AssetReader>& Readers() {
  static std::map<AssetType, AssetReader> readers;
  return readers;
}

} // namespace

AssetReading::AssetReading(AssetType type, AssetReader reader) {
  Readers()[type] = reader;
}

AssetReader AssetReading::Find(AssetType type) {
  const auto found = Readers().find(type);
  return found == Readers().end() ? nullptr : found->second;
}
