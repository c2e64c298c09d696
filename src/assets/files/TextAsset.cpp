/*
 * Wraps an entry in a TextAsset undecoded; the asset shares the entry's bytes and so keeps them
 * alive.
 */
#include "assets/files/TextAsset.h"

#include "assets/files/AssetReader.h"

static const AssetReading readingTexts(AssetType::Text, [](const std::string&, SharedBytes bytes) -> AssetMaker {
  return [bytes](AssetReferences&) { return std::make_unique<TextAsset>(bytes); };
});
