#include "stage/scene/ZWriteFloor.h"

#include "features/gacha/GachaDirectionSp.h"

void ZWriteFloor::Set(Type type, bool enabled) {
  if (!ZWriteFloorManager::isValid()) return;
  const bool isWanted = enabled && (type != Type::Outgame || GachaDirectionSp::isValid());
  ZWriteFloorManager::instance()->Set(int(type), isWanted);
}

void ZWriteFloorManager::Set(int idx, bool enabled) {
  if (idx < 0 || size_t(idx) >= renderers.size()) return;
  if (auto* renderer = renderers[size_t(idx)].Get()) renderer->SetEnabled(enabled);
}

void ZWriteFloorManager::OnCreated() {
  ComponentSingleton::OnCreated();
  for (int i = 0; i < int(renderers.size()); i++) Set(i, false);
}
