#include "stage/effect/EffectAttachSettings.h"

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
  constexpr float nothing = 1e-10f; // a length squared
  position = data->position;
  angles = data->angles;
  scale = dot(data->scale, data->scale) < nothing ? engine::Vector3(1, 1, 1) : data->scale;
  if (is_mirror) {
    position.z = -position.z;
    angles.z = -angles.z;
  }
}
