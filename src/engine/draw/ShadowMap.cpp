/*
 * Draws how far the shadow casters lie from a light into a depth texture and hands it to shaders
 * through the global properties. The first call in a frame gathers the casters, fits a box around
 * them in the light's space and draws them into it; later calls in that frame skip this and only
 * set the matrix and texture again. `depth_` carries the outcome between calls: 0 means that
 * nothing casts a shadow.
 */
#include "engine/draw/ShadowMap.h"

#include <algorithm>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/device/Clock.h"
#include "engine/draw/Gl.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/objects/SceneObject.h"

namespace engine {
namespace {

std::vector<Renderer*> CastersOf(uint32_t layers) {
  std::vector<Renderer*> casters;
  for (Drawable* drawable : Drawable::All()) {
    Renderer* renderer = drawable->AsRenderer();
    if (!renderer || renderer->castsShadow == ShadowCasting::Off || !renderer->ShownMesh()) continue;
    // The shift binds tighter than `&`: for layer 3, `layers` = 8 gives 8 >> 3 & 1 = 1, so the
    // renderer is taken.
    if (layers >> renderer->Object().Layer() & 1) casters.push_back(renderer);
  }
  return casters;
}

// Draws nothing but depth. What is seen only from its front casts its shadow by that alone.
const Material& DepthOnly(const Material* seenWith) {
  static const Material& all = *new Material("ShadowCaster");
  static Material& fronts = *new Material("ShadowCaster");
  fronts.state = RenderState();
  if (!seenWith) return all;
  // A material's own state goes before that of its shader's first pass, so culling is judged as
  // the visible draw has it.
  const RenderState& state = seenWith->state ? *seenWith->state : seenWith->GetShader().PassState(0);
  return state.cull == Cull::Back ? fronts : all;
}

} // namespace

bool ShadowMap::Draw(const Quaternion& direction, uint32_t layers, int resolution) {
  static const int worldToClip = PropertyId("WorldToClip"), worldToShadow = PropertyId("WorldToShadow"),
                   map = PropertyId("ShadowMap");
  PropertyBlock& global = GlobalProperties();
  int frame = Clock::Current().FrameNumber();
  // Stores the new frame number and compares the old one in one step. Direction, layers and
  // resolution of later calls in the same frame have no effect.
  if (std::exchange(drawnInFrame_, frame) != frame) {
    std::vector<Renderer*> casters = CastersOf(layers);
    // Reset before the early return, so that later calls in a frame without casters end at the
    // check below and return false too.
    depth_ = 0;
    if (casters.empty()) return false;
    Matrix4 worldToLight = glm::mat4_cast(conjugate(direction));
    // Starts from a real box, as an empty one would draw the world's origin into the bounds.
    Bounds around = casters[0]->WorldBounds().Transformed(worldToLight);
    for (Renderer* caster : casters) around.Encapsulate(caster->WorldBounds().Transformed(worldToLight));
    // The lower limit keeps a flat caster from making a box without depth, by which the projection
    // would divide.
    around.extents = max(around.extents * 1.02f, Vector3(0.01f)); // nothing is cut off at the edges
    Vector3 from = around.Min(), to = around.Max();
    depth_ = to.z - from.z;
    worldToMap_ = glm::orthoLH_NO(from.x, to.x, from.y, to.y, from.z, to.z) * worldToLight;

    resolution = std::min(resolution, GraphicsContext::Current().LargestTexture());
    if (!texture_ || texture_->Width() != resolution) {
      texture_ = std::make_unique<RenderTexture>(resolution, resolution, TextureFormat::Depth);
      texture_->SetName("shadows");
      texture_->SetFilter(TextureFilter::Point);
    }
    // This and the bound target stay set on return, so a camera has to set its own after this
    // call, not before.
    global.SetMatrix(worldToClip, worldToMap_);
    RenderTarget{texture_.get()}.Bind();
    gl::SetScissor({});
    gl::Clear(std::nullopt, true);
    // Pushes slanting surfaces away as far as they slant within a pixel, or they would lie in their own shadow.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(2, 2);
    for (Renderer* caster : casters) {
      // Comes before `ShownMesh`, because preparing may change which mesh is shown. Without a
      // camera, a skinned renderer takes its mesh for afar.
      caster->Prepare(nullptr);
      const Mesh* mesh = caster->ShownMesh();
      for (size_t part = 0; mesh && part < mesh->submeshes.size(); part++) {
        DrawItem item = caster->ItemOf(part);
        item.material = &DepthOnly(item.material);
        engine::Draw(item);
      }
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
  }
  if (depth_ == 0) return false;
  global.SetMatrix(worldToShadow, worldToMap_);
  global.SetTexture(map, texture_.get());
  return true;
}

} // namespace engine
