/*
 * Records drawing commands as closures and carries them out in order, as often as the list is run.
 * Each Run makes a fresh CommandRun, through which the closures share the current target and the
 * temporary textures by id; both end with that run. Arguments are copied when a command is
 * recorded, while textures, meshes, materials and renderers are held by Ref and looked up at the
 * run. Copies and draws end up in Draw, after binding their target.
 */
#include "engine/draw/CommandList.h"

#include <unordered_map>

#include "engine/draw/Camera.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"

namespace engine {

// What a list keeps while it is carried out.
struct CommandRun {
  using Special = CommandTexture::Special;

  const Camera* camera;
  // Initialized from the camera, which therefore has to be declared before it.
  RenderTarget target = CameraTarget();
  std::unordered_map<int, std::shared_ptr<RenderTexture>> temporaries = {};

  RenderTarget CameraTarget() const { return camera ? camera->Target() : RenderTarget(); }

  // Null for the screen, and when there is no such texture; IsThere tells them apart.
  Texture* Find(const CommandTexture& texture) const {
    if (const auto* special = std::get_if<Special>(&texture.named_)) {
      return *special == Special::CameraTarget ? CameraTarget().color : nullptr;
    }
    if (const auto* kept = std::get_if<Ref<Texture>>(&texture.named_)) return kept->Get();
    auto found = temporaries.find(std::get<int>(texture.named_));
    return found == temporaries.end() ? nullptr : found->second.get();
  }
  bool IsThere(const CommandTexture& texture) const {
    // The named special ones count as there even where Find gives null. A temporary that was not
    // taken or was given back does not, nor does a texture that is gone.
    return std::holds_alternative<Special>(texture.named_) || Find(texture);
  }
  RenderTarget TargetOf(const CommandTexture& texture) const {
    const auto* special = std::get_if<Special>(&texture.named_);
    // Handled apart from Find, which gives the colour texture alone and would lose the camera's
    // separate depth target.
    if (special && *special == Special::CameraTarget) return CameraTarget();
    return {dynamic_cast<RenderTexture*>(Find(texture))};
  }
};

void CommandList::TakeTemporary(int id, int width, int height, TextureFormat format, DepthBuffer depth,
                                TextureFilter filter) {
  commands_.push_back([=](CommandRun& run) {
    // For a camera target 1920 wide, 0 and -1 give 1920, -2 gives 960 and 300 stays 300. The
    // target is measured at each run, so the shares follow its size.
    auto sizeOf = [](int asked, float whole) { return asked > 0 ? asked : int(whole) / std::max(-asked, 1); };
    Vector2 whole = run.CameraTarget().Size();
    auto texture = RenderTexture::Temporary(sizeOf(width, whole.x), sizeOf(height, whole.y), format, depth);
    texture->SetFilter(filter);
    // Taking an id again replaces the texture that had it.
    run.temporaries[id] = std::move(texture);
  });
}

void CommandList::GiveBackTemporary(int id) {
  commands_.push_back([id](CommandRun& run) { run.temporaries.erase(id); });
}

void CommandList::SetGlobalTexture(int property, const CommandTexture& texture) {
  commands_.push_back([=](CommandRun& run) { GlobalProperties().SetTexture(property, run.Find(texture)); });
}

void CommandList::SetTarget(const CommandTexture& color, const CommandTexture& depth) {
  commands_.push_back([=](CommandRun& run) {
    run.target = run.TargetOf(color);
    // None finds no texture, so the depth that came with the colour target stays.
    if (RenderTexture* other = run.TargetOf(depth).color) run.target.depth = other;
  });
}

void CommandList::ClearTarget(const std::optional<Color>& color, bool depth) {
  commands_.push_back([=](CommandRun& run) {
    run.target.Bind();
    gl::Clear(color, depth);
  });
}

void CommandList::Copy(const CommandTexture& source, const CommandTexture& target, Material* material, int pass) {
  // An empty Ref can't tell a material that was never given from one that is gone. The first means
  // a plain copy, the second leaves the command out, hence the flag.
  commands_.push_back([=, hasMaterial = material != nullptr, through = Ref<Material>(material)](CommandRun& run) {
    if (!run.IsThere(source) || !run.IsThere(target) || (hasMaterial && !through)) return;
    CopyTexture(run.Find(source), run.TargetOf(target), through.Get(), pass);
  });
}

void CommandList::DrawRenderer(Renderer& renderer, Material& material, size_t part, int pass) {
  commands_.push_back([=, who = Ref<Renderer>(&renderer), with = Ref<Material>(&material)](CommandRun& run) {
    if (!who || !with) return;
    who->Prepare(run.camera);
    run.target.Bind();
    DrawItem item = who->ItemOf(part);
    // Replaces the material and pass of the renderer's own item; the rest of it is kept.
    item.material = with.Get();
    item.pass = pass;
    Draw(item);
  });
}

void CommandList::DrawMesh(Mesh& mesh, const Matrix4& objectToWorld, Material& material, size_t part, int pass) {
  commands_.push_back([=, what = Ref<Mesh>(&mesh), with = Ref<Material>(&material)](CommandRun& run) {
    // The part is checked at the run, against the submeshes that the mesh has by then.
    if (!what || !with || part >= what->submeshes.size()) return;
    run.target.Bind();
    DrawItem item;
    item.mesh = what.Get();
    item.part = what->submeshes[part];
    item.material = with.Get();
    item.objectToWorld = objectToWorld;
    item.pass = pass;
    Draw(item);
  });
}

void CommandList::Run(const Camera* camera) const {
  CommandRun run{camera};
  for (const auto& command : commands_) command(run);
}

void CopyTexture(Texture* source, const RenderTarget& target, const Material* material, int pass) {
  // Nothing can be read while it is drawn into, and the screen never.
  std::shared_ptr<RenderTexture> taken;
  if (!source || source == target.color) {
    // The source is either null or the target's own colour texture here, so the cast holds.
    // `taken` must live until Draw is done, as `source` is a plain pointer into it.
    taken = RenderTarget{static_cast<RenderTexture*>(source)}.Take();
    source = taken.get();
  }
  static const int mainTexture = PropertyId("_MainTex");
  // Never deleted, so its destructor does not run at exit, when what it uses may be gone.
  static const Material& plain = *new Material("Copy");
  PropertyBlock properties;
  properties.SetTexture(mainTexture, source);
  target.Bind();
  DrawItem item;
  item.mesh = &Mesh::Square();
  item.part = item.mesh->submeshes[0];
  item.material = material ? material : &plain;
  item.properties = &properties;
  item.pass = pass;
  Draw(item);
}

} // namespace engine
