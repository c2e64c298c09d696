#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/events/ProceduralEventData.h"

// Events of an animator's states and of the clips that these play. A group is named by its state or clip; "Face.smile"
// is the state of another layer than the lowest, "Base Layer".
//
// Their text, "anim_event.settings.json", is:
//
//   {"class": "AnimEventData",
//    "objectDatas": [{"name": "hit", "obj": "xor/one/se/se_hit"}],
//    "stateInfos": [{"name": "atk_atk", "eventInfos": [{"name": "PLAY_SE_OBJ", "time": 0.2, "stringParams":
//    ["hit"]}]}]}
//
// The times -3.4028235e38 and 3.4028235e38 are the very start and the very end of a motion.
class AnimEventData final : public ProceduralEventData {
 public:
  // Of the layer "Base Layer".
  static int32_t baseLayerHash();

  struct AnimInfo : ProceduralInfo {
    int32_t nameHash = 0;
    int32_t layerHash = 0;

    DESCRIBE_FROM(AnimInfo, ProceduralInfo)

   protected:
    void Initialize(int32_t (*hashOf)(std::string_view name));
  };
  struct StateInfo : AnimInfo {
    // As the animator counts its states.
    static int32_t GetHashCode(std::string_view name);
    void Initialize() { AnimInfo::Initialize(&GetHashCode); }

    DESCRIBE_FROM(StateInfo, AnimInfo)
  };
  struct ClipInfo : AnimInfo {
    static int32_t GetHashCode(std::string_view name);
    void Initialize() { AnimInfo::Initialize(&GetHashCode); }

    DESCRIBE_FROM(ClipInfo, AnimInfo)
  };

  std::vector<StateInfo> stateInfos;
  std::vector<ClipInfo> clipInfos;

  void Initialize() override;

  DESCRIBE_FROM(AnimEventData, ProceduralEventData, stateInfos, clipInfos)
};
