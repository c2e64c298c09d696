#pragma once

#include "data/tables/DesignerTables.h"
#include "engine/math/Vectors.h"

class CharaModel;

enum class ModelSex : int32_t { Unknown = -1, Male, Female };
ENUM_NAMES(ModelSex, Unknown, Male, Female)

// What the model settings say of a character model.
namespace ModelParams {

inline constexpr float BaseHaight = 1.6f; // metres

// Its own row, else that of the same clothes or person. May be invalid.
ModelSettings::Access Get(int32_t model_id);
ModelPhysique GetPhysique(int32_t model_id);
ModelSex GetSex(int32_t model_id);
ModelSex GetSex(ModelPhysique physique);
float GetHeight(int32_t model_id); // metres
float GetHeight(ModelPhysique physique);
engine::Vector3 GetADVOffset(int32_t model_id); // on the stage of stories
char ToChar(ModelSex sex);

// Tall women get smaller hands.
void ApplyHandScale(int32_t model_id, CharaModel& model);
void ApplyHandScale(CharaModel& model, float scale);

} // namespace ModelParams
