/*
 * Looks up a model's row in the settings table and derives physique, sex, height, story offset and
 * hand size from it. The lookups by model id go through Get, and so share its fallbacks; a missing
 * row ends in Unknown or a default value.
 */
#include "stage/model/ModelParams.h"

#include "stage/model/CharaModel.h"

namespace ModelParams {

ModelSettings::Access Get(int32_t model_id) {
  const auto table = ModelSettings::instance();
  if (!table) return {};
  const int32_t clothes = model_id / 100 * 100, person = model_id / 10000 * 10000;
  ModelSettings::Access row;
  // For 110020305 the keys are 110020305, 110020301, 110020101, 110020300 and 110020100; the first
  // valid row wins.
  for (const int32_t key : {model_id, clothes + 1, person + 101, clothes, person + 100}) {
    row = table->Get(key);
    if (row.isValid()) break;
  }
  return row;
}

ModelPhysique GetPhysique(int32_t model_id) {
  const ModelSettings::Access row = Get(model_id);
  return row.isValid() ? row.physique() : ModelPhysique::Unknown;
}

ModelSex GetSex(int32_t model_id) {
  return GetSex(GetPhysique(model_id));
}

ModelSex GetSex(ModelPhysique physique) {
  // The ten-thousands of the value hold the sex and the rest the height in centimetres: 10175 is
  // male and 1.75 m.
  switch (static_cast<int32_t>(physique) / 10000) {
    case 1:
      return ModelSex::Male;
    case 2:
      return ModelSex::Female;
    default:
      return ModelSex::Unknown;
  }
}

float GetHeight(int32_t model_id) {
  return GetHeight(GetPhysique(model_id));
}

float GetHeight(ModelPhysique physique) {
  if (physique == ModelPhysique::Unknown) return BaseHaight;
  return static_cast<float>(static_cast<int32_t>(physique) % 10000) * 0.01f;
}

engine::Vector3 GetADVOffset(int32_t model_id) {
  const ModelSettings::Access row = Get(model_id);
  return row.isValid() ? engine::Vector3(0, row.advOffsetY(), row.advOffsetZ()) : engine::Vector3(0);
}

char ToChar(ModelSex sex) {
  // Unknown also gives 'f'.
  return sex == ModelSex::Male ? 'm' : 'f';
}

// Other physiques keep the scale they have.
void ApplyHandScale(int32_t model_id, CharaModel& model) {
  const ModelPhysique physique = GetPhysique(model_id);
  if (physique == ModelPhysique::f18) ApplyHandScale(model, 0.85f);
  if (physique == ModelPhysique::f17) ApplyHandScale(model, 0.9f);
}

void ApplyHandScale(CharaModel& model, float scale) {
  using enum CharaModel::TransformType;
  for (const auto type : {L_Hand, R_Hand}) {
    // Sets the scale instead of multiplying it, so repeated calls don't shrink the hand further.
    if (engine::SceneObject* hand = model.GetTransform(type)) hand->SetLocalScale(engine::Vector3(scale));
  }
}

} // namespace ModelParams
