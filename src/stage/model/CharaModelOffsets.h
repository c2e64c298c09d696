#pragma once

#include "engine/describe/Description.h"

// Where the weapons of a character lie in its hands, and how far its hips are raised: CharaModel::Offsets. What is zero
// stays as it is.
struct CharaModelOffsets {
  engine::Vector3 L_Weapon_o_Pos{0, 0, 0};
  engine::Vector3 L_Weapon_o_Rot{0, 0, 0}; // degrees
  engine::Vector3 R_Weapon_o_Pos{0, 0, 0};
  engine::Vector3 R_Weapon_o_Rot{0, 0, 0};
  float hipUp = 0;
  DESCRIBE(CharaModelOffsets, L_Weapon_o_Pos, L_Weapon_o_Rot, R_Weapon_o_Pos, R_Weapon_o_Rot, hipUp)
};
