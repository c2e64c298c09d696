/*
 * Chooses the materials of a renderer, turns the parts of its mesh into draw items and tells
 * handlers when it comes into view or leaves it. AddTo runs for each draw list and notes the frame
 * in which the renderer was seen. TellUnseen must follow once all cameras have drawn, as it
 * compares that note with the current frame.
 */
#include "engine/draw/Renderer.h"

#include <algorithm>

#include "engine/device/Clock.h"
#include "engine/draw/Material.h"
#include "engine/objects/SceneObject.h"

namespace engine {
namespace {

// Those whose handlers know them as visible.
std::vector<Ref<Renderer>>& Watched() {
  static auto& watched = *new std::vector<Ref<Renderer>>;
  return watched;
}

template <class Tell>
void TellHandlers(Renderer& renderer, Tell tell) {
  if (renderer.Object().Components().size() < 2) return;
  for (auto* handler : renderer.Object().GetAll<IDrawnHandler>()) {
    // A handler that throws keeps neither the others from being told nor the renderer from being
    // drawn.
    try {
      tell(*handler);
    } catch (...) {
      ReportFailure("IDrawnHandler");
    }
  }
}

} // namespace

// An own material serves its index alone, while the last shared one serves all higher ones: with
// two, index 5 gives the second.
Material* Renderer::MaterialAt(size_t index) const {
  if (index < ownMaterials_.size() && ownMaterials_[index]) return ownMaterials_[index].get();
  return materials.empty() ? nullptr : materials[std::min(index, materials.size() - 1)].Get();
}

Material* Renderer::OwnMaterial(size_t index) {
  if (ownMaterials_.size() <= index) ownMaterials_.resize(index + 1);
  std::unique_ptr<Material>& own = ownMaterials_[index];
  // The slot is still empty here, so MaterialAt finds the shared material. If there is none, the
  // result is null and the next call tries again.
  Material* shared = own ? nullptr : MaterialAt(index);
  if (shared) own = std::make_unique<Material>(*shared);
  return own.get();
}

void Renderer::SetMaterial(Material* material, size_t index) {
  if (materials.size() <= index) materials.resize(index + 1);
  materials[index] = material;
  // The own copy would hide the new material. Pointers that OwnMaterial gave for this index end
  // here.
  if (index < ownMaterials_.size()) ownMaterials_[index].reset();
}

Matrix4 Renderer::MeshToWorld() const {
  return Object().LocalToWorld();
}

Bounds Renderer::WorldBounds() const {
  const Mesh* mesh = ShownMesh();
  return mesh ? mesh->bounds.Transformed(MeshToWorld()) : Bounds();
}

bool Renderer::IsVisible() const {
  // The first test matters in frame 0, where the -1 of a renderer never seen would equal the frame
  // before.
  return seenInFrame_ >= 0 && seenInFrame_ >= Clock::Current().FrameNumber() - 1;
}

DrawItem Renderer::ItemOf(size_t part) const {
  DrawItem item;
  item.mesh = ShownMesh();
  if (item.mesh && part < item.mesh->submeshes.size()) item.part = item.mesh->submeshes[part];
  item.material = MaterialAt(part);
  item.properties = &properties;
  item.objectToWorld = MeshToWorld();
  item.transforms = Bones();
  item.instances = Instances();
  item.receivesShadow = receivesShadow;
  item.sortingLayer = sortingLayer;
  item.sortingOrder = sortingOrder;
  return item;
}

void Renderer::TellSeen(const Camera& camera) {
  // Kept from before the loop: the first handler sets isWatched_, yet all of them must hear that
  // it became visible. Without handlers it isn't watched.
  bool isNew = !isWatched_;
  TellHandlers(*this, [&](IDrawnHandler& handler) {
    if (!std::exchange(isWatched_, true)) Watched().push_back(this);
    if (isNew) handler.OnBecameVisible(*this);
    handler.OnBeforeDrawn(*this, camera);
  });
}

void Renderer::TellUnseen() {
  // Collected first and told later, because handlers may destroy renderers or change the watched
  // list while it is being searched.
  std::vector<Ref<Renderer>> unseen;
  std::erase_if(Watched(), [&](const Ref<Renderer>& renderer) {
    if (!renderer) return true;
    renderer->isWatched_ = renderer->seenInFrame_ == Clock::Current().FrameNumber();
    if (!renderer->isWatched_) unseen.push_back(renderer);
    return !renderer->isWatched_;
  });
  for (const Ref<Renderer>& renderer : unseen) {
    if (renderer) TellHandlers(*renderer, [&](IDrawnHandler& handler) { handler.OnBecameInvisible(*renderer); });
  }
}

void Renderer::AddTo(DrawList& list) {
  if (!list.Sees(Object().Layer()) || castsShadow == ShadowCasting::Only) return;
  Bounds bounds = WorldBounds();
  if (!list.Sees(bounds)) return;
  seenInFrame_ = Clock::Current().FrameNumber();
  TellSeen(list.GetCamera());
  Prepare(&list.GetCamera());
  // Asked for only now, as the handlers and Prepare may have changed the mesh.
  const Mesh* mesh = ShownMesh();
  for (size_t part = 0; mesh && part < mesh->submeshes.size(); part++) {
    DrawItem item = ItemOf(part);
    item.distance = list.DistanceTo(bounds.center);
    list.Add(item);
  }
}

} // namespace engine
