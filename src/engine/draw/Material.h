#pragma once

#include <optional>

#include "engine/draw/Properties.h"
#include "engine/draw/RenderState.h"
#include "engine/objects/Asset.h"

namespace engine {

class Shader;

// A shader with the values it draws with. Has every property that the shader declares. Owned by whoever makes it;
// renderers refer to it. A copy is a material of its own.
class Material final : public Asset, public PropertyBlock {
 public:
  // Null stands for a shader that wasn't found: it draws the stand-in.
  explicit Material(Shader* shader);
  // With the shader of that name; logged when there is none.
  explicit Material(std::string_view shaderName);

  // Keeps the values that were set.
  void SetShader(Shader* shader);
  Shader& GetShader() const;

  // In place of the shader's own; see #queue there.
  void SetQueue(std::optional<int> queue) { queue_ = queue; }
  int Queue() const;
  // In place of what the shader's passes say.
  std::optional<RenderState> state;

  void SetKeyword(int keyword, bool on) { keywords_.Set(keyword, on); }
  bool HasKeyword(int keyword) const { return keywords_.Has(keyword); }
  const KeywordSet& Keywords() const { return keywords_; }

  // How often a texture repeats, and where it begins: the vector "<name>_ST".
  void SetTextureScale(int id, const Vector2& scale);
  void SetTextureOffset(int id, const Vector2& offset);

 private:
  Ref<Shader> shader_;
  std::optional<int> queue_;
  KeywordSet keywords_;
};

} // namespace engine
