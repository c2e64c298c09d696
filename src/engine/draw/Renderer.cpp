#include "engine/draw/Renderer.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/draw/Material.h"
#include "engine/objects/SceneObject.h"

namespace engine {

Material* Renderer::MaterialAt(size_t index) const {
  if (index < ownMaterials_.size() && ownMaterials_[index]) return ownMaterials_[index].get();
  return materials.empty() ? nullptr : materials[std::min(index, materials.size() - 1)].Get();
}

Material* Renderer::OwnMaterial(size_t index) {
  if (ownMaterials_.size() <= index) ownMaterials_.resize(index + 1);
  std::unique_ptr<Material>& own = ownMaterials_[index];
  Material* shared = own ? nullptr : MaterialAt(index);
  if (shared) own = std::make_unique<Material>(*shared);
  return own.get();
}

void Renderer::SetMaterial(Material* material, size_t index) {
  if (materials.size() <= index) materials.resize(index + 1);
  materials[index] = material;
  if (index < ownMaterials_.size()) ownMaterials_[index].reset();
}

Bounds Renderer::WorldBounds() const {
  const Mesh* mesh = ShownMesh();
  return mesh ? mesh->bounds.Transformed(Object().LocalToWorld()) : Bounds();
}

bool Renderer::IsVisible() const {
  return seenInFrame_ >= 0 && seenInFrame_ >= Clock::Current().FrameNumber() - 1;
}

DrawItem Renderer::ItemOf(size_t part) const {
  DrawItem item;
  item.mesh = ShownMesh();
  if (item.mesh && part < item.mesh->submeshes.size()) item.part = item.mesh->submeshes[part];
  item.material = MaterialAt(part);
  item.properties = &properties;
  item.objectToWorld = Object().LocalToWorld();
  item.transforms = Bones();
  item.sortingLayer = sortingLayer;
  item.sortingOrder = sortingOrder;
  return item;
}

void Renderer::AddTo(DrawList& list) {
  if (!list.Sees(Object().Layer())) return;
  Bounds bounds = WorldBounds();
  if (!list.Sees(bounds)) return;
  seenInFrame_ = Clock::Current().FrameNumber();
  Prepare(&list.GetCamera());
  const Mesh* mesh = ShownMesh();
  for (size_t part = 0; mesh && part < mesh->submeshes.size(); part++) {
    DrawItem item = ItemOf(part);
    item.distance = list.DistanceTo(bounds.center);
    list.Add(item);
  }
}

} // namespace engine
