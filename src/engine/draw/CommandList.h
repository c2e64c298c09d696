#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/draw/RenderTexture.h"
#include "engine/math/Vectors.h"

namespace engine {

class Camera;
class Material;
class Mesh;
class Renderer;
struct CommandRun;

// A texture as a command names it.
class CommandTexture {
 public:
  CommandTexture(Texture* texture) : named_(Ref<Texture>(texture)) {}
  CommandTexture(int temporary) : named_(temporary) {} // by the id that TakeTemporary was given

  static CommandTexture CameraTarget() { return Special::CameraTarget; }
  static CommandTexture Screen() { return Special::Screen; }
  static CommandTexture None() { return Special::None; }

 private:
  friend struct CommandRun;
  enum class Special { None, CameraTarget, Screen };
  CommandTexture(Special special) : named_(special) {}

  std::variant<Special, Ref<Texture>, int> named_;
};

// Drawing written down once and carried out whenever a camera comes to the point where the list was added, or by Run.
// What a command names may be gone by then: it is left out.
class CommandList : public Tracked {
 public:
  explicit CommandList(std::string name) : name_(std::move(name)) {}

  const std::string& Name() const { return name_; }
  void Clear() { commands_.clear(); }
  bool IsEmpty() const { return commands_.empty(); }

  // Textures that last until they are given back or the list ends. A size of 0 or less is a share of the camera's:
  // 0 and -1 are the whole, -2 is half of it.
  void TakeTemporary(int id, int width, int height, TextureFormat format = TextureFormat::Rgba8,
                     DepthBuffer depth = DepthBuffer::No, TextureFilter filter = TextureFilter::Bilinear);
  void GiveBackTemporary(int id);

  void SetGlobalTexture(int property, const CommandTexture& texture);

  // Where the next commands draw; the camera's own target at first. The depth is that of `color` unless told.
  void SetTarget(const CommandTexture& color, const CommandTexture& depth = CommandTexture::None());
  void ClearTarget(const std::optional<Color>& color, bool depth);

  // Draws the source over the whole target, through a material that finds it as _MainTex. They may be the same.
  void Copy(const CommandTexture& source, const CommandTexture& target, Material* material = nullptr, int pass = 0);

  // A part of a renderer, or a mesh, into the target that was set. Pass -1 draws all passes.
  void DrawRenderer(Renderer& renderer, Material& material, size_t part = 0, int pass = -1);
  void DrawMesh(Mesh& mesh, const Matrix4& objectToWorld, Material& material, size_t part = 0, int pass = -1);

  // Carries them out now. Without a camera its target is the screen.
  void Run(const Camera* camera = nullptr) const;

 private:
  std::string name_;
  std::vector<std::function<void(CommandRun&)>> commands_;
};

// Draws a texture over the whole target, at once; see CommandList::Copy. A null source is the screen.
void CopyTexture(Texture* source, const RenderTarget& target, const Material* material = nullptr, int pass = 0);

} // namespace engine
