#pragma once

#include <string_view>

#include "core/utility/Flags.h"
#include "engine/base/Callback.h"
#include "stage/model/BattleCharacterFiles.h"
#include "stage/objects/CharacterLoader.h"

class InGameCharacterObject;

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
class InGameCharacterLoader : public CharacterLoader, public BattleCharacterFiles {
 public:
  using LoadFlags = InGameCharacterLoadFlags;
  using OnLoadComplete = engine::Callback<void(InGameCharacterLoader&)>;

  void Load(int32_t newModelId, int32_t newAnimId, int32_t eventId, int32_t spEventId, std::string_view spName,
            bool isSelf, int layer = -1, bool loadCache = true, OnLoadComplete onLoadComplete = nullptr,
            LoadFlags loadFlags = LoadFlags::None);

  // Makes a character for battles and begins to load it; it is there at once, its model comes later. Without a parent
  // it stands below the StageObjectManager.
  static InGameCharacterObject& CreateInGameCharacter(std::string_view objectName, int32_t modelId, int32_t animId,
                                                      int32_t eventId, int32_t spEventId, std::string_view spName = {},
                                                      bool isSelf = true, engine::SceneObject* parent = nullptr,
                                                      OnLoadComplete onLoadComplete = nullptr, bool loadCache = true,
                                                      LoadFlags loadFlags = LoadFlags::None);

  COMPONENT(InGameCharacterLoader, CharacterLoader)
};
