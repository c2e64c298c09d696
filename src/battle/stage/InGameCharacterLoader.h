#pragma once

#include <string_view>

#include "core/utility/Flags.h"
#include "engine/base/Callback.h"
#include "stage/objects/CharacterLoader.h"

class AssetBundleFiles;
struct BattleCardRow;

enum class InGameCharacterLoadFlags : int32_t {
  None = 0,
  BlendshapeAll = 2,
  NoCommonAnimCamera = 4,
  NoEnemyEnter = 8,
  IdleOnly = 16,
};
template <>
inline constexpr bool IsFlags<InGameCharacterLoadFlags> = true;

// Loads all that a character needs in battles.
class InGameCharacterLoader : public CharacterLoader {
 public:
  using LoadFlags = InGameCharacterLoadFlags;
  using OnLoadComplete = engine::Callback<void(InGameCharacterLoader&)>;

  void Load(int32_t newModelId, int32_t newAnimId, int32_t eventId, int32_t spEventId, std::string_view spName,
            bool isSelf, int layer = -1, bool loadCache = true, OnLoadComplete onLoadComplete = nullptr,
            LoadFlags loadFlags = LoadFlags::None);

  // The bundles that every battle needs, and those of one card.
  static void CheckAddFiles(AssetBundleFiles& files);
  static void CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* card_item);
  static constexpr int32_t SkipLoadModelId = -1;

  COMPONENT(InGameCharacterLoader, CharacterLoader)
};
