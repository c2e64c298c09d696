#pragma once

#include <memory>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"

// Floors that nobody sees, which hide the effects below them. Battles switch theirs, the special direction of gachas
// its own.
namespace ZWriteFloor {

enum class Type : int32_t { Ingame, Outgame };

void Set(Type type, bool enabled);

} // namespace ZWriteFloor

class ZWriteFloorManager : public ComponentSingleton<ZWriteFloorManager> {
 public:
  std::vector<engine::Ref<engine::Renderer>> renderers; // by ZWriteFloor::Type; made when no template brings them

  void Set(int idx, bool enabled);

  void OnCreated() override;

 private:
  void MakeFloors();

  std::unique_ptr<engine::Material> material_;

  COMPONENT(ZWriteFloorManager, ComponentSingleton<ZWriteFloorManager>, renderers)
};
