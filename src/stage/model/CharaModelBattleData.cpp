/*
 * Looks up how the free hand holds the weapon by the name an event gives; the second GetPosRot
 * splits the same result into position and rotation.
 */
#include "stage/model/CharaModelBattleData.h"

#include "core/objects/SettingsClass.h"

static const SettingsClass<CharaModelBattleData> registeredCharaModelBattleData;

const PosRot& CharaModelBattleData::WepAtIKData::GetPosRot(std::string_view name) const {
  // An empty name skips the search, so an entry without a name is never picked.
  const int index = name.empty() ? -1 : NamedPosRot::IndexOf(posRots, name);
  return index < 0 ? defaultPosRot : posRots[index].posRot;
}

void CharaModelBattleData::WepAtIKData::GetPosRot(std::string_view name, engine::Vector3& position,
                                                  engine::Quaternion& rotation) const {
  GetPosRot(name).Get(position, rotation);
}
