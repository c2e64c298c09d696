#pragma once

#include "assets/cache/AssetLoadObject.h"
#include "stage/effect/EffectSettings.h"

// What was loaded to make a model play stories; what is missing, the model goes without.
struct CharaModelAdvLoad {
  int32_t modelID = 0;
  engine::Ref<AssetLoadObject> loAnimCtrl;
  engine::Ref<AssetLoadObject> loMotionLinker;               // MotionAdventureLinker, or an override of the controller
  engine::Ref<AssetLoadObject> loFaceData;                   // FaceAdventureData
  engine::Ref<AssetLoadObject> loAddData;                    // CharaModelAdvData
  engine::Ref<EffectSettingsData::IListener> effectListener; // null for the model itself
  bool hasAnimCtrlAll = false;                               // the controller has all its motions
};
