/*
 * Switches large flat squares on and off by their renderers. A request turns its type into an
 * index for the singleton, which fills its list on creation if it is empty and then disables each
 * floor.
 */
#include "stage/scene/ZWriteFloor.h"

#include "stage/scene/GachaScene.h"

void ZWriteFloor::Set(Type type, bool enabled) {
  if (!ZWriteFloorManager::isValid()) return;
  // Turning the Outgame floor on takes effect only while the gacha scene is shown; turning it off
  // goes through regardless.
  const bool isWanted = enabled && (type != Type::Outgame || GachaScene::isShown);
  ZWriteFloorManager::instance()->Set(int(type), isWanted);
}

void ZWriteFloorManager::Set(int idx, bool enabled) {
  if (idx < 0 || size_t(idx) >= renderers.size()) return;
  if (auto* renderer = renderers[size_t(idx)].Get()) renderer->SetEnabled(enabled);
}

void ZWriteFloorManager::OnCreated() {
  ComponentSingleton::OnCreated();
  if (renderers.empty()) MakeFloors();
  for (int i = 0; i < int(renderers.size()); i++) Set(i, false);
}

void ZWriteFloorManager::MakeFloors() {
  material_ = std::make_unique<engine::Material>("Zun/ZWriteFloor");
  // The order must match ZWriteFloor::Type, whose values index the list.
  for (const char* name : {"Ingame", "Outgame"}) {
    engine::SceneObject& floor = engine::SceneObject::Create(name, &Object());
    floor.SetLocalPosition({0, -0.05f, 0}); // what lies on the ground stays seen
    floor.SetLocalEulerAngles({90, 0, 0});
    floor.SetLocalScale(engine::Vector3(1000));
    auto& renderer = floor.Add<engine::MeshRenderer>();
    renderer.mesh = &engine::Mesh::Square();
    renderer.SetMaterial(material_.get());
    renderers.push_back(&renderer);
  }
}
