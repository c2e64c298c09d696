/*
 * Gathers what a camera sees, sorts it and issues the OpenGL draw calls. Drawables enlist in one
 * shared list; Collect sets the frustum planes and asks each of them to add its items, which may
 * use Sees and DistanceTo for that. Sorting moves small keys instead of the items, and opaque keys
 * come first, so a count is enough to split the two drawing steps. Collect must run before these.
 * Draw also works alone, for items that never were in a list.
 */
#include "engine/draw/DrawList.h"

#include <algorithm>
#include <bit>

#include "engine/draw/Camera.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/draw/ShaderProgram.h"
#include "engine/draw/TransformBuffer.h"

namespace engine {
namespace {

constexpr int lastOpaqueQueue = 2500;

// Those that draw, in the order in which they started; null where one stopped.
std::vector<Drawable*>& AllDrawables() {
  static std::vector<Drawable*>& drawables = *new std::vector<Drawable*>;
  return drawables;
}

// Whole numbers that sort like the floating-point ones.
uint32_t Sortable(float number) {
  auto bits = std::bit_cast<uint32_t>(number);
  // Negative numbers have all bits flipped, others get the top bit: -2, -1 and 1 become 3FFFFFFF,
  // 407FFFFF and BF800000 in hex, which rise as they should.
  return bits >> 31 ? ~bits : bits | 1u << 31;
}

bool IsMirrored(const Matrix4& objectToWorld) {
  static const int worldToClip = PropertyId("WorldToClip");
  // A negative determinant reverses the winding of triangles, and two of them cancel out. This
  // relies on WorldToClip having been published for the current view.
  return glm::determinant(GlobalProperties().GetMatrix(worldToClip)) * glm::determinant(objectToWorld) < 0;
}

void DrawTriangles(const DrawItem& item) {
  auto count = GLsizei(item.part.indexCount);
  // With an index buffer bound, OpenGL takes this pointer as an offset in bytes: first index 6
  // gives 24.
  auto* first = reinterpret_cast<const void*>(uintptr_t(item.part.firstIndex) * sizeof(uint32_t));
  if (item.instances > 0) {
    glDrawElementsInstanced(GL_TRIANGLES, count, GL_UNSIGNED_INT, first, GLsizei(item.instances));
  } else {
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_INT, first);
  }
  DrawStatistics::current.drawCalls++;
  DrawStatistics::current.triangles += item.part.indexCount / 3 * std::max(item.instances, 1u);
}

} // namespace

void Draw(const DrawItem& item) {
  if (!item.mesh || item.part.indexCount == 0) return;
  static const Material& standIn = *new Material(&Shader::StandIn());
  const Material& material = item.material ? *item.material : standIn;
  Shader& shader = material.GetShader();
  // Instances are asked for first, because their places come in `transforms` as well.
  Shader::Variant variant = item.instances > 0 ? Shader::Variant::Instanced
                            : item.transforms  ? Shader::Variant::Skinned
                                               : Shader::Variant::Plain;
  item.mesh->Bind();
  if (item.transforms) item.transforms->Bind();
  gl::SetScissor(item.scissor);
  const KeywordSet& keywords = item.keywords ? *item.keywords : material.Keywords();
  bool isMirrored = IsMirrored(item.objectToWorld);
  size_t passCount = shader.PassCount();
  // A pass that the shader lacks draws nothing: for pass 5 of 2 the loop would run from 5 to 2.
  size_t first = item.pass < 0 ? 0 : size_t(item.pass), end = item.pass < 0 ? passCount : first + 1;
  for (size_t pass = first; pass < std::min(end, passCount); pass++) {
    ShaderProgram& program = shader.Program(pass, keywords, variant);
    program.Use({item.properties, material, GlobalProperties()}, item.objectToWorld, item.receivesShadow);
    gl::Apply(material.state ? *material.state : shader.PassState(pass), isMirrored);
    DrawTriangles(item);
  }
}

std::vector<Drawable*> Drawable::All() {
  std::vector<Drawable*> all = AllDrawables();
  std::erase(all, nullptr);
  return all;
}

void Drawable::StartDrawing() {
  if (std::exchange(isDrawing_, true)) return;
  AllDrawables().push_back(this);
}

void Drawable::StopDrawing() {
  // The slot is emptied, not removed, because Collect may be walking the list by index. The flag
  // makes a second call harmless, such as the one from the destructor.
  if (!std::exchange(isDrawing_, false)) return;
  *std::ranges::find(AllDrawables(), this) = nullptr;
}

bool DrawList::Sees(int layer) const {
  // The layer must be from 0 to 31, as the mask has 32 bits.
  return camera_.layers >> layer & 1;
}

bool DrawList::Sees(const Bounds& inWorld) const {
  return std::ranges::all_of(planes_, [&](const Vector4& plane) {
    Vector3 normal(plane);
    // Tests the box's corner furthest along the normal. With normal (1, 0, 0) and w = 1, a centre
    // at x = -2 and an extent of 1.5 give 0.5: partly inside, so seen.
    return dot(normal, inWorld.center) + dot(abs(normal), inWorld.extents) + plane.w >= 0;
  });
}

float DrawList::DistanceTo(const Vector3& point) const {
  return camera_.DistanceTo(point);
}

void DrawList::Add(const DrawItem& item) {
  int queue = item.queue ? *item.queue : item.material ? item.material->Queue() : 0;
  bool isOpaque = queue <= lastOpaqueQueue;
  // From the top: one bit for transparent, the sorting layer from bit 48, the sorting order from
  // bit 16, the queue below. Shifting the layer by 128 and flipping the order's sign bit make
  // negative values sort before positive ones.
  uint64_t order = uint64_t(!isOpaque) << 63 | uint64_t(std::clamp(item.sortingLayer, -128, 127) + 128) << 48 |
                   uint64_t(uint32_t(item.sortingOrder) ^ 1u << 31) << 16 | uint64_t(std::clamp(queue, 0, 65535));
  uint32_t distance = Sortable(item.distance);
  // Inverting the distance turns transparent items around, far to near. The index below it settles
  // ties by the order of adding.
  places_.push_back({order, uint64_t(isOpaque ? distance : ~distance) << 32 | items_.size()});
  items_.push_back(item);
  opaqueCount_ += isOpaque;
}

void DrawList::Collect(const Matrix4& worldToClip) {
  items_.clear();
  places_.clear();
  opaqueCount_ = 0;
  Matrix4 rows = glm::transpose(worldToClip);
  for (int i = 0; i < 3; i++) {
    // Inside, x, y and z each lie between -w and w; each plane is one of these conditions, written
    // as a sum of rows that must not be negative.
    planes_[i * 2] = rows[3] + rows[i];
    planes_[i * 2 + 1] = rows[3] - rows[i];
  }

  std::vector<Drawable*>& drawables = AllDrawables();
  std::erase(drawables, nullptr);
  // By index and with the size read anew, since AddTo may start further drawables and so move the
  // vector's memory.
  for (size_t i = 0; i < drawables.size(); i++) {
    if (drawables[i]) drawables[i]->AddTo(*this);
  }
  std::ranges::sort(places_);
}

void DrawList::DrawOpaque() const {
  DrawItems(0, opaqueCount_);
}

void DrawList::DrawTransparent() const {
  DrawItems(opaqueCount_, places_.size());
}

void DrawList::DrawItems(size_t first, size_t end) const {
  // The cast keeps the lower half, which is the item's index.
  for (size_t i = first; i < end; i++) Draw(items_[uint32_t(places_[i].distance)]);
}

} // namespace engine
