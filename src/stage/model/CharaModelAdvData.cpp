/*
 * Finds the entry for a playing story state and places the hand goals it describes. A state's hash
 * leads to an entry and a step. The entry's hand parameters then hang a goal on a bone and pose it
 * there.
 */
#include "stage/model/CharaModelAdvData.h"

#include "core/objects/SettingsClass.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"

static const SettingsClass<CharaModelAdvData> registeredCharaModelAdvData;

void CharaModelAdvData::IKParams::Setup(const CharaModel& model, engine::SceneObject& goal) const {
  // Without weight the goal keeps its parent and place.
  if (weight <= 0) return;
  SetParent(model, goal);
  posRot.Apply(goal);
}

void CharaModelAdvData::IKParams::SetParent(const CharaModel& model, engine::SceneObject& goal) const {
  engine::SceneObject* bone = model.GetTransform(target);
  // A bone the model lacks falls back to the model's own object.
  engine::SceneObject* parent = bone ? bone : &model.Object();
  if (goal.Parent() != parent) goal.SetParent(parent, engine::KeepPlacement::Local);
}

int CharaModelAdvData::IK::IndexOf(int32_t hash) const {
  int step;
  return IndexOf(hash, step);
}

// A hash can't be turned back into an id, so the three state names of an entry are hashed in turn;
// the first match wins and leaves its number in step.
int CharaModelAdvData::IK::IndexOf(int32_t hash, int& step) const {
  for (int i = 0; i < static_cast<int>(datas.size()); i++) {
    for (step = 0; step < 3; step++) {
      if (engine::MotionHash(CharaModelAdv::GetStateName(datas[i].id, step)) == hash) return i;
    }
  }
  // After a search without a match step would be 3, or unset if datas is empty.
  step = -1;
  return -1;
}

const CharaModelAdvData::IKData* CharaModelAdvData::IK::Find(int32_t hash, int& step) const {
  const int index = IndexOf(hash, step);
  return index < 0 ? nullptr : &datas[index];
}
