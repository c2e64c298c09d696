/*
 * Chooses the entry for a build from a list and hands out its placement, turned over along z for
 * mirrored poses.
 */
#include "stage/effect/EffectAttachSettings.h"

#include "core/math/Math.h"

const EffectAttachSettings::Data* EffectAttachSettings::Find(const std::vector<Data>& datas, std::string_view key) {
  for (const Data& data : datas) {
    if (data.key.find(key) != data.key.npos) return &data;
  }
  return datas.empty() ? nullptr : &datas.front();
}

void EffectAttachSettings::Get(const std::vector<Data>& datas, std::string_view key, engine::Vector3& position,
                               engine::Vector3& angles, engine::Vector3& scale, bool is_mirror) {
  const Data* data = Find(datas, key);
  if (!data) return;
  position = data->position;
  angles = data->angles;
  // A scale near zero counts as not set and becomes 1, else the effect would shrink to nothing.
  scale = Kavik::Math::NearEqual(data->scale, engine::Vector3(0)) ? engine::Vector3(1) : data->scale;
  if (is_mirror) {
    position.z = -position.z;
    angles.z = -angles.z;
  }
}
