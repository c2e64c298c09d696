/*
 * Loads a background image by name or number and shows it across the whole canvas behind the
 * pages. The picture's object is made only once the image has loaded, if there is none yet;
 * otherwise just its sprite changes.
 */
#include "home/BackGroundManager.h"

#include "assets/load/AssetLoader.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Image.h"
#include "ui/root/CanvasContainer.h"
#include "ui/root/UIManager.h"

void BackGroundManager::LoadImage(float, const std::string& name) {
  const auto show = [this] {
    engine::SceneObject* picture = Object().FindChild("picture");
    if (!picture) {
      CanvasItem canvas = UIManager::instance()->canvasContainer->Get("BackGround", 0, true, false);
      picture = &engine::SceneObject::Create("picture");
      picture->Add<engine::RectTransform>();
      canvas.AttachUI(*picture, 0, true);
      // Anchors at opposite corners and no extra size make the picture fill its parent at any
      // resolution.
      picture->Get<engine::RectTransform>()->SetAnchors({0, 0}, {1, 1});
      picture->Get<engine::RectTransform>()->SetSizeDelta({0, 0});
    }
    auto& image = picture->GetOrAdd<engine::Image>();
    image.SetSprite(AssetLoadManager::current->GetAsset<engine::Sprite>());
  };
  Object().GetOrAdd<AssetLoader>().Load<engine::Sprite>(AssetPath("xor/one/background/" + name), AssetLoadFlag::None,
                                                        {this, show});
}

void BackGroundManager::LoadImage(float fade_time, int id) {
  // The number is padded to nine digits: 12 becomes bg_000000012.
  LoadImage(fade_time, engine::Format("bg_{0:D9}", id));
}
