#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "engine/objects/Asset.h"
#include "records/enums/Adventure.h"

// How a character's face makes each look: off/one/chara_anim_adv/face_adv_<model>.
class FaceAdventureData final : public engine::Asset {
 public:
  // Blend shapes are counted from 1; 0 for none.
  struct ShapeGroup {
    int32_t e = 0;      // of lids and brows
    int32_t m = 0;      // of the mouth
    int32_t eye = 0;    // of the eyeballs
    int32_t tex = 0;    // a painted face in place of them all: see CharaModel::SetTexFace
    int32_t blink = 0;  // lids and brows while it blinks
    std::string effect; // shown with it
    engine::Vector2 eyeAngles{0, 0};

    DESCRIBE(ShapeGroup, e, m, eye, tex, blink, effect, eyeAngles)
  };
  ShapeGroup Normal;
  ShapeGroup Normal_close;
  ShapeGroup Serious;
  ShapeGroup Serious_close;
  ShapeGroup Scream;
  ShapeGroup Pain;
  ShapeGroup Cool;
  ShapeGroup Smile;
  ShapeGroup Laugh;
  ShapeGroup Angry;
  ShapeGroup Sad;
  ShapeGroup Cry;
  ShapeGroup Trouble;
  ShapeGroup Surprise;
  ShapeGroup Shy;
  ShapeGroup Special_1;
  ShapeGroup Special_2;
  ShapeGroup Special_3;
  ShapeGroup Special_4;
  ShapeGroup Ex_1;
  ShapeGroup Ex_2;
  ShapeGroup Ex_3;
  ShapeGroup Ex_4;
  std::vector<int32_t> randomMouthIDs; // the mouths that speak

  // Null for what is no look.
  const ShapeGroup* GetFaceData(FaceType type) const;

  DESCRIBE(FaceAdventureData, Normal, Normal_close, Serious, Serious_close, Scream, Pain, Cool, Smile, Laugh, Angry,
           Sad, Cry, Trouble, Surprise, Shy, Special_1, Special_2, Special_3, Special_4, Ex_1, Ex_2, Ex_3, Ex_4,
           randomMouthIDs)
};
