#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/draw/Mesh.h"
#include "engine/math/Rect.h"
#include "engine/math/Vectors.h"

namespace engine {

class Camera;
class DrawList;
class KeywordSet;
class Material;
class PropertyBlock;
class Renderer;
class TransformBuffer;

// One thing to draw, with all that must be known for it. What it points at must stand until the camera has drawn.
struct DrawItem {
  const Mesh* mesh = nullptr;
  Submesh part;
  const Material* material = nullptr;        // null draws the stand-in
  const PropertyBlock* properties = nullptr; // before the material's own
  const KeywordSet* keywords = nullptr;      // in place of the material's own
  Matrix4 objectToWorld{1};
  const TransformBuffer* transforms = nullptr; // the bones, or the places of instances
  uint32_t instances = 0;                      // 0: not instanced
  int pass = -1;                               // -1: all of them, in turn
  bool receivesShadow = true;
  Rect scissor; // in pixels of the target; without width nothing is cut off

  // Opaque things come first, then transparent ones: the material's queue tells them apart. Among each the order is by
  // sorting layer, sorting order, queue, distance (opaque from near to far, transparent from far to near) and at last
  // that of adding.
  int sortingLayer = 0; // -128 to 127
  int sortingOrder = 0;
  std::optional<int> queue; // in place of the material's
  float distance = 0;
};

// Draws it now, into the bound target.
void Draw(const DrawItem& item);

// Whatever has something to draw: renderers, and canvases with their batches.
class Drawable {
 public:
  // Called for each camera that draws.
  virtual void AddTo(DrawList& list) = 0;
  virtual Renderer* AsRenderer() { return nullptr; }
  // In the order in which they started.
  static std::vector<Drawable*> All();

 protected:
  Drawable() = default;
  ~Drawable() { StopDrawing(); }
  Drawable(const Drawable&) = delete;

  // It is asked from now on, in the order in which they started; or no more.
  void StartDrawing();
  void StopDrawing();

 private:
  friend class DrawList;
  bool isDrawing_ = false;
};

// All that one camera draws in one go, sorted.
class DrawList {
 public:
  explicit DrawList(const Camera& camera) : camera_(camera) {}

  const Camera& GetCamera() const { return camera_; }
  bool Sees(int layer) const;
  bool Sees(const Bounds& inWorld) const;
  // Along the camera's direction; what DrawItem::distance wants.
  float DistanceTo(const Vector3& point) const;
  void Add(const DrawItem& item);

  // For the camera.
  void Collect(const Matrix4& worldToClip);
  void DrawOpaque() const;
  void DrawTransparent() const;

 private:
  struct Place {
    uint64_t order;
    uint64_t distance; // with the item's index in its lower half
    friend auto operator<=>(const Place&, const Place&) = default;
  };
  void DrawItems(size_t first, size_t end) const;

  const Camera& camera_;
  Vector4 planes_[6]; // a point inside is on the positive side of each
  std::vector<DrawItem> items_;
  std::vector<Place> places_;
  size_t opaqueCount_ = 0;
};

} // namespace engine
