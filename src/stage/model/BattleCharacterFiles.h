#pragma once

#include <cstdint>

class AssetBundleFiles;
struct BattleCardRow;

// What a download before a battle has to fetch for its characters.
class BattleCharacterFiles {
 public:
  static constexpr int32_t SkipLoadModelId = -1; // of a card without a model of its own

  static void CheckAddFiles(AssetBundleFiles& files); // of all characters
  static void CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* card_item);
};
