#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/WidgetDrawing.h"

namespace engine {

class UiMesh;

// The base of all widgets that are seen. When its vertices are dirty it builds its mesh, which the mesh effects beside
// it then change; when its material is dirty it chooses material and textures. The canvas draws the result.
class MeshGraphic : public Graphic {
 public:
  // Its own material, or the default one of its class.
  Material* GetMaterial() const { return material_ ? material_.Get() : DefaultMaterial(); }
  void SetMaterial(Material* material);
  // The one that it is drawn with, as modified; as of the last canvas update.
  Material* DrawnMaterial() const { return drawing_.material.Get(); }

  // Multiplied with its colours when it is drawn; a change builds nothing anew.
  const Color& Tint() const { return drawing_.tint; }
  void SetTint(const Color& tint) { Change(drawing_.tint, tint); }

  // A texture whose red is the opacity of the main one.
  Texture* GetAlphaTexture() const { return alphaTexture_.Get(); }
  void SetAlphaTexture(Texture* texture);

  // Told by masks in each canvas update: the part of the canvas, in its own space, that is left of it; without a valid
  // one it is not clipped.
  virtual void SetClipRect(const Rect& onCanvas, bool valid);
  // How far inside the edges of that part it fades out: left, bottom, right, top.
  void SetClipSoftness(const Vector4& widths) { Change(drawing_.clip.softness, widths); }

  const WidgetDrawing& Drawing() const { return drawing_; }

  // What all draw with whose class or template names no other.
  static Material& StandardMaterial();

 protected:
  virtual Material* DefaultMaterial() const { return &StandardMaterial(); }
  // What draws in place of a material; null draws the stand-in.
  virtual Material* GetModifiedMaterial(Material* material) { return material; }
  virtual Texture* MainTexture() const { return nullptr; }
  // Fills the empty mesh, in the space of its rectangle.
  virtual void OnPopulateMesh(UiMesh& mesh);

  // Its rectangle, kept on whole pixels where the canvas wants that.
  Rect PixelAdjustedRect() const;

  void UpdateMaterial() override;
  void UpdateGeometry() override;

 private:
  template <class T>
  void Change(T& field, const std::type_identity_t<T>& value) {
    if (field == value) return;
    field = value;
    drawing_.version++;
  }
  void TakeMesh(const UiMesh& mesh);

  Ref<Material> material_;
  Ref<Texture> alphaTexture_;
  WidgetDrawing drawing_;

  COMPONENT(MeshGraphic, Graphic, material_, alphaTexture_)
};

} // namespace engine
