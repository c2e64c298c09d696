#pragma once

#include "engine/describe/Description.h"
#include "engine/ui/Layout.h"
#include "engine/ui/graphics/MeshGraphic.h"

namespace engine {

class Sprite;

// How a sprite covers a rectangle.
enum class ImageType : int32_t {
  Simple, // stretched
  Sliced, // its border stays as wide as it is, the rest is stretched
  Tiled,  // the same, with the rest repeated
  Filled, // stretched, and shown up to the fill amount: for gauges and timers
};
ENUM_NAMES(ImageType, Simple, Sliced, Tiled, Filled)

// The way in which a filled image fills up: along a direction, or around a corner, the middle of an edge or the centre.
enum class FillMethod : int32_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };
ENUM_NAMES(FillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

// Where that begins. Radial90 takes the corners, all others the edges.
enum class FillOrigin : int32_t { Bottom, Left, Top, Right, LowerLeft, UpperLeft, UpperRight, LowerRight };
ENUM_NAMES(FillOrigin, Bottom, Left, Top, Right, LowerLeft, UpperLeft, UpperRight, LowerRight)

// Shows a sprite, or its colour alone when it has none.
class Image : public MeshGraphic, public ILayoutElement {
 public:
  // Somebody has set its sprite since it was made, or its template says that it stays: it is no sample.
  bool isTold = false;

  Sprite* GetSprite() const { return sprite_.Get(); }
  void SetSprite(Sprite* sprite);
  // Shown in place of the sprite as long as there is one.
  Sprite* OverrideSprite() const { return overrideSprite_.Get(); }
  void SetOverrideSprite(Sprite* sprite);
  Sprite* ShownSprite() const { return overrideSprite_ ? overrideSprite_.Get() : sprite_.Get(); }

  ImageType Type() const { return type_; }
  void SetType(ImageType type) { Change(type_, type); }
  // For simple and filled ones: as large as the rectangle allows, at its pivot.
  bool PreservesAspect() const { return preserveAspect_; }
  void SetPreserveAspect(bool preserves) { Change(preserveAspect_, preserves); }
  // For sliced and tiled ones: whether there is more than the border.
  bool FillsCenter() const { return fillCenter_; }
  void SetFillCenter(bool fills) { Change(fillCenter_, fills); }

  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount); // 0 to 1
  FillMethod GetFillMethod() const { return fillMethod_; }
  void SetFillMethod(FillMethod method) { Change(fillMethod_, method); }
  FillOrigin GetFillOrigin() const { return fillOrigin_; }
  void SetFillOrigin(FillOrigin origin) { Change(fillOrigin_, origin); }
  bool FillsClockwise() const { return fillClockwise_; }
  void SetFillClockwise(bool clockwise) { Change(fillClockwise_, clockwise); }

  LayoutSizes SizesAlong(Axis axis) override;

 protected:
  Texture* MainTexture() const override;
  void OnPopulateMesh(UiMesh& mesh) override;

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetVerticesDirty();
  }
  void OnSpriteChanged(const Sprite* before);

  Ref<Sprite> sprite_;
  Ref<Sprite> overrideSprite_;
  ImageType type_ = ImageType::Simple;
  bool preserveAspect_ = false;
  bool fillCenter_ = true;
  float fillAmount_ = 1;
  FillMethod fillMethod_ = FillMethod::Radial360;
  FillOrigin fillOrigin_ = FillOrigin::Bottom;
  bool fillClockwise_ = true;

  COMPONENT_CLASS(Image, MeshGraphic)
};

} // namespace engine
