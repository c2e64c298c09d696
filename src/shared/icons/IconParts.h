#pragma once

#include "assets/files/AssetPath.h"
#include "engine/base/Callback.h"
#include "records/enums/Cards.h"
#include "shared/icons/IconPartsBase.h"
#include "ui/WidgetClasses.h"

class SingleAssetLoader;

// The base of the layers that load a picture. It is hidden until it has come; of several only the latest is shown.
class IconParts : public IconPartsBase {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<SplitAlphaImage> img_IconImage; // either of them, or both
  engine::Ref<SplitAlphaRawImage> img_IconRawImage;
  engine::Ref<SplitAlphaImage> img_ElementBack;

  // The callback runs at once when the picture was asked for already, or can't be loaded now.
  void LoadIconImage(const AssetPath& path, const Done& onComplete = nullptr);
  void LoadIconRawImage(const AssetPath& path, const Done& onComplete = nullptr);
  void LoadIconImage(const AssetPath& path, SingleAssetLoader& loader, const Done& onComplete = nullptr);
  void LoadIconRawImage(const AssetPath& path, SingleAssetLoader& loader, const Done& onComplete = nullptr);

  void SetIconImage(engine::Sprite* sprite);
  void SetIconImage(engine::Texture* texture);
  void SetIconAlphaTexture(engine::Texture* texture);

  virtual bool IsIconImageValid() const { return visbleIcon_.Get() && isEnabled(); }
  bool isAwaited() const { return isAwaited_; } // its picture is on its way, and will show itself
  virtual void ShowIconImage(bool isShow);
  void ClearIconImage(); // shows nothing until the next one is loaded
  void SetVisbleElementBack(bool isShow);
  void LoadElementBackImage(ElementType element);

  void OnCancelLoad() override;

  COMPONENT_CLASS(IconParts, IconPartsBase)

 protected:
  AssetLoader& loader();
  // Loads into the image, unless that has to be left for now.
  void LoadImage(const AssetPath& path, SplitAlphaImage* image, AssetLoader& loader, const Done& onComplete);
  void LoadImage(const AssetPath& path, SplitAlphaRawImage* image, AssetLoader& loader, const Done& onComplete);

  Known<bool> visbleIcon_;
  bool isAwaited_ = false;

 private:
  bool IsCanLoad() const;
  // False when there is nothing to load; the callback has run then.
  bool Begin(const AssetPath& path, const engine::Component* image, const Done& onComplete);
  // False for a picture that is no longer wanted.
  bool Arrive(const AssetPath& path, const engine::Object* picture);

  Known<bool> visbleElementBack_;
  engine::Ref<AssetLoader> loader_;
  AssetPath loadIconPath_; // asked for last; empty when the part shows no loaded picture
};
