#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "assets/load/AssetLoadFlag.h"
#include "core/utility/Flags.h"
#include "engine/base/Callback.h"
#include "engine/tasks/Task.h"
#include "stage/model/BattleCharacterFiles.h"
#include "stage/objects/CharacterLoader.h"

class AssetLoadObject;
class CameraBattleLinker;
class InGameCharacterObject;
class MotionBattleLinker;

enum class InGameCharacterLoadFlags : int32_t {
  None = 0,
  BlendshapeAll = 2,
  NoCommonAnimCamera = 4,
  NoEnemyEnter = 8,
  IdleOnly = 16,
};
template <>
inline constexpr bool IsFlags<InGameCharacterLoadFlags> = true;

// Loads all that a character needs in battles, the effects of its motions too: its first blow waits for nothing. What
// there isn't, it does without; without a model the character is destroyed, and whoever refers to it reads null.
class InGameCharacterLoader : public CharacterLoader, public BattleCharacterFiles {
 public:
  using LoadFlags = InGameCharacterLoadFlags;
  using OnLoadComplete = engine::Callback<void(InGameCharacterLoader&)>;

  bool isSelf = false; // of the own side
  std::string spName;  // of its special skill, "sp01"; empty for none
  // Events of all characters, of its special skill, of single states of its motions, and those that others insert. Its
  // own ones are animEventData.
  engine::Ref<AnimEventData> animEventDataCommon;
  engine::Ref<AnimEventData> animEventDataSp;
  std::unique_ptr<AnimEventData> animEventDataShared;
  std::unique_ptr<AnimEventData> animEventDataInserted;

  InGameCharacterLoader();
  ~InGameCharacterLoader() override;

  // Without an id of motions or events it has none of its own. The callback hears of a failure, too.
  void Load(int32_t newModelId, int32_t newAnimId, int32_t eventId, int32_t spEventId, std::string_view newSpName,
            bool isSelfSide, int layer = -1, bool loadCache = true, OnLoadComplete onLoadComplete = nullptr,
            LoadFlags loadFlags = LoadFlags::None);

  // All that are there, common ones first; some are null.
  std::array<AnimEventData*, 5> Events() const;
  // It has a clip of its own for that motion.
  bool CheckOverrideClip(std::string_view check_name) const;
  // A round shadow where the quality has no real ones. Again when the player has chosen another quality.
  void ApplyShadow();

  // Makes a character for battles and begins to load it; it is there at once, its model comes later. Without a parent
  // it stands below the StageObjectManager.
  static InGameCharacterObject& CreateInGameCharacter(std::string_view objectName, int32_t modelId, int32_t animId,
                                                      int32_t eventId, int32_t spEventId, std::string_view spName = {},
                                                      bool isSelf = true, engine::SceneObject* parent = nullptr,
                                                      OnLoadComplete onLoadComplete = nullptr, bool loadCache = true,
                                                      LoadFlags loadFlags = LoadFlags::None);

  COMPONENT(InGameCharacterLoader, CharacterLoader)

 private:
  using Loaded = engine::Ref<AssetLoadObject>;
  // Motions and cameras of one part: the usual ones, those of the special skill, those of an entrance.
  struct Part {
    Loaded motions, cameras;
  };
  // An event set that a motion table names for a state.
  struct StateEvents {
    std::string state;
    Loaded events;
  };

  engine::Task<> DoLoad(int32_t eventId, int32_t spEventId, int layer, bool loadCache, OnLoadComplete onLoadComplete,
                        LoadFlags loadFlags);
  template <class T>
  Loaded LoadIfThere(const std::string& path, AssetLoadFlag flags = AssetLoadFlag::IgnoreError) const;
  void Fail(const OnLoadComplete& onLoadComplete);
  std::vector<StateEvents> ApplyMotions(const std::vector<Part>& parts, engine::AnimatorController* controller,
                                        LoadFlags loadFlags);
  void AddStateEvents(const std::vector<StateEvents>& found);
  void ExpandInsterEvent(AnimEventData* data, std::vector<const AnimEventData*>& underWay);
  void AddCameras(const std::vector<Part>& parts) const;
  void ShowModel();

  std::unique_ptr<engine::OverrideController> motions_;
};
