#pragma once

#include "engine/describe/Description.h"
#include "stage/model/CharaModelOffsets.h"

// What a character model's template says of itself. CharaModel gives these types their short names.

// The bones of a model: index into CharaModel::transforms.
enum class CharaModelTransformType : int32_t {
  Head,
  L_Eye,
  R_Eye,
  Wep01, // held in the right hand, below R_Weapon_d
  Wep02,
  R_Weapon_o, // where the hands hold weapons: placed by CharaModel::offsets
  L_Weapon_o,
  R_Weapon_d, // what weapons and their effects hang on
  L_Weapon_d,
  Wep01_At, // where the other hand takes hold of a weapon
  Wep02_At,
  Shadow, // what a circle shadow hangs on
  Root,
  Hip,
  Spine,
  Spine01,
  Spine02,
  Neck,
  L_Shoulder,
  R_Shoulder,
  L_Arm,
  R_Arm,
  L_ForeArm,
  R_ForeArm,
  L_Hand,
  R_Hand,
  L_UpLeg,
  R_UpLeg,
  L_Leg,
  R_Leg,
  L_Foot,
  R_Foot,
  L_ForeArmRoll_m,
  R_ForeArmRoll_m,
  L_ArmRoll_m,
  R_ArmRoll_m,
  sizeOf,
};
ENUM_NAMES(CharaModelTransformType, Head, L_Eye, R_Eye, Wep01, Wep02, R_Weapon_o, L_Weapon_o, R_Weapon_d, L_Weapon_d,
           Wep01_At, Wep02_At, Shadow, Root, Hip, Spine, Spine01, Spine02, Neck, L_Shoulder, R_Shoulder, L_Arm, R_Arm,
           L_ForeArm, R_ForeArm, L_Hand, R_Hand, L_UpLeg, R_UpLeg, L_Leg, R_Leg, L_Foot, R_Foot, L_ForeArmRoll_m,
           R_ForeArmRoll_m, L_ArmRoll_m, R_ArmRoll_m)

// The parts of a model that are drawn: index into CharaModel::renderers.
enum class CharaModelRendererType : int32_t {
  Body, // the model is visible when this is
  Hair,
  Face,
  FaceEye,   // lids and brows
  FaceMouth, // these two and Eye are the modelled face,
  FaceTex,   // this one is painted and shown in their place
  Eye,
  EyeL,
  EyeR,
  Wep01,
  Wep02,
  sizeOf,
};
ENUM_NAMES(CharaModelRendererType, Body, Hair, Face, FaceEye, FaceMouth, FaceTex, Eye, EyeL, EyeR, Wep01, Wep02)

// Where a model is shown.
enum class CharaModelMode : int32_t { Ingame, ADV, Room };
ENUM_NAMES(CharaModelMode, Ingame, ADV, Room)
