#pragma once

#include "assets/files/AssetPath.h"
#include "assets/load/AssetLoadFlag.h"
#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// The base of the icons that show one picture of their own: skills, enemies, cards. Of several pictures only the latest
// is shown.
class IconBase : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<SplitAlphaImage> img_IconImage; // either of them
  engine::Ref<SplitAlphaRawImage> img_IconRawImage;

  virtual void SetViewStatus(int32_t /*viewStatus*/) {}
  virtual bool IsValid() const { return true; }
  virtual void Initialize() {}
  virtual void Load() {}
  virtual void ShowIconImage(bool isShow);

  // The picture is hidden until it has come. The callback runs at once for one that was asked for already.
  void LoadIconImage(const AssetPath& path, const Done& on_complete = nullptr);

  static void ShowObject(const engine::Component* component, bool isShow) {
    if (component) component->Object().SetActive(isShow);
  }
  static void ShowObject(const engine::Ref<engine::SceneObject>& object, bool isShow) {
    if (object) object->SetActive(isShow);
  }

  COMPONENT_CLASS(IconBase, Component)

 protected:
  AssetLoader& loader();
  virtual bool UsesRawImage() const { return !img_IconImage; }
  // The one under way is no longer wanted.
  void ForgetIconImage() { loadIconPath_.Clear(); }

 private:
  void LoadIconAsset(AssetLoader& loader, const AssetPath& path, AssetLoadFlag flags, const Done& on_complete);
  // Gives the image its picture, unless another one was asked for since.
  template <class Image, class Picture>
  void Arrive(Image& image, const AssetPath& path, Picture* picture, engine::Texture* alpha, const Done& on_complete);

  engine::Ref<AssetLoader> loader_;
  AssetPath loadIconPath_; // asked for last
  bool isIconThere_ = false;
};
