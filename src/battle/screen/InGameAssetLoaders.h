#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "assets/files/AssetPath.h"
#include "assets/load/LoadSupportUtility.h"
#include "battle/state/InGameCardImageLoadData.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class InGameManager;

// Loads the pictures that the widgets of a battle show, and holds them as long as it lasts.
//
//   loaders.LoadCardFaceIcon(card.imageLoadData(), loaders.Into(img_CharaImage));
class InGameAssetLoaders : public engine::Tracked {
 public:
  using Arrived = LoadSupportUtility::SpriteCallback; // never comes for a picture that there isn't
  using Card = InGameCardImageLoadData;

  explicit InGameAssetLoaders(engine::SceneObject& owner);
  static InGameAssetLoaders& Of(InGameManager& battle); // made when they are needed first

  bool isLoading() const;

  void LoadSkillIcon(int32_t imageId, const Arrived& arrived);
  void LoadStatusIcon(std::string_view iconId, const Arrived& arrived);
  void LoadCardCutinImage(Card card, const Arrived& arrived);
  void LoadCardFaceIcon(Card card, const Arrived& arrived);
  void LoadCardAlphaImage(Card card, const Arrived& arrived);
  void LoadCardTimelineIcon(Card card, const Arrived& arrived);

  // Shows the picture in the image, which is hidden until then. Of several for one image the last one asked for stays.
  Arrived Into(const engine::Ref<SplitAlphaImage>& image);

  // "1203_down" has the icon of 1203; what is no number has none.
  static AssetPath GetStatusIconAssetPath(std::string_view iconId);

 private:
  engine::Ref<AssetLoader> skillIconLoader_, statusIconLoader_, cardLoader_;
  std::unordered_map<engine::Ref<SplitAlphaImage>, uint32_t> requests_; // how many pictures an image was to show
};
