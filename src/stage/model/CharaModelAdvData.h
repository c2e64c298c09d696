#pragma once

#include <vector>

#include "engine/objects/Asset.h"
#include "stage/model/CharaModelTypes.h"
#include "stage/model/PosRot.h"

class CharaModel;
namespace engine {
class SceneObject;
}

// Where the hands of a model go during the motions of stories: xor/one/chara_model_base/<model>_data_adv.
class CharaModelAdvData final : public engine::Asset {
 public:
  // One hand.
  struct IKParams {
    float weight = 0; // 0: it moves as the motion says
    CharaModelTransformType target{};
    PosRot posRot; // in that bone
    // In runs of the motion's first and last step: when the hand goes there, and when it leaves.
    float inStart = 0;
    float inEnd = 0;
    float outStart = 0;
    float outEnd = 0;

    void Setup(const CharaModel& model, engine::SceneObject& goal) const;
    void SetParent(const CharaModel& model, engine::SceneObject& goal) const;

    DESCRIBE(IKParams, weight, target, posRot, inStart, inEnd, outStart, outEnd)
  };

  struct IKData {
    int32_t id = 0; // of the motion
    bool disable = false;
    IKParams leftHand;
    IKParams rightHand;

    DESCRIBE(IKData, id, disable, leftHand, rightHand)
  };

  struct IK {
    std::vector<IKData> datas;

    // By the hash of a state's name. The step is 0 for its first, 1 for its loop, 2 for its last, and -1 without a
    // find.
    int IndexOf(int32_t hash) const;
    int IndexOf(int32_t hash, int& step) const;
    const IKData* Find(int32_t hash, int& step) const;

    DESCRIBE(IK, datas)
  };
  IK ik;

  DESCRIBE(CharaModelAdvData, ik)
};
