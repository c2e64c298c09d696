/*
 * Gives the widgets of one battle their pictures through three loaders: skill icons, status icons
 * and card images. The loaders are components of the battle's own object, and Of makes the set
 * once and shares it through the manager. A widget passes an image to Into and hands the callback
 * it gets to one of the Load methods. requests_ makes sure that a late picture doesn't replace a
 * newer choice.
 */
#include "battle/screen/InGameAssetLoaders.h"

#include "assets/load/AssetLoader.h"
#include "battle/state/InGameManager.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

using LoadSupportUtility::LoadSprite;

namespace {

constexpr AssetLoadFlag withAlpha = AssetLoadFlag::LoadAllAssets;

} // namespace

InGameAssetLoaders::InGameAssetLoaders(engine::SceneObject& owner)
    : skillIconLoader_(&owner.Add<AssetLoader>()),
      statusIconLoader_(&owner.Add<AssetLoader>()),
      cardLoader_(&owner.Add<AssetLoader>()) {}

InGameAssetLoaders& InGameAssetLoaders::Of(InGameManager& battle) {
  if (!battle.assetLoaders) battle.assetLoaders = std::make_shared<InGameAssetLoaders>(battle.Object());
  return *battle.assetLoaders;
}

bool InGameAssetLoaders::isLoading() const {
  return skillIconLoader_->isLoading() || statusIconLoader_->isLoading() || cardLoader_->isLoading();
}

void InGameAssetLoaders::LoadSkillIcon(int32_t imageId, const Arrived& arrived) {
  LoadSprite(*skillIconLoader_, LoadSupportUtility::GetSkillIconAssetPath(imageId), withAlpha, arrived);
}

void InGameAssetLoaders::LoadStatusIcon(std::string_view iconId, const Arrived& arrived) {
  const AssetPath path = GetStatusIconAssetPath(iconId);
  // Without a path nothing is loaded and the callback doesn't run, so an image prepared by Into
  // stays hidden.
  if (!path.isEmpty()) LoadSprite(*statusIconLoader_, path, withAlpha, arrived);
}

void InGameAssetLoaders::LoadCardCutinImage(Card card, const Arrived& arrived) {
  LoadSprite(*cardLoader_, LoadSupportUtility::GetCardCutinImageAssetPath(card.imageid, card.isLimitBreakMax),
             AssetLoadFlag::None, arrived);
}

void InGameAssetLoaders::LoadCardFaceIcon(Card card, const Arrived& arrived) {
  LoadSprite(*cardLoader_, LoadSupportUtility::GetFaceImageAssetPath(card.imageid, card.isLimitBreakMax), withAlpha,
             arrived);
}

void InGameAssetLoaders::LoadCardAlphaImage(Card card, const Arrived& arrived) {
  LoadSprite(*cardLoader_, LoadSupportUtility::GetCardBustImageAssetPath(card.imageid, card.isLimitBreakMax), withAlpha,
             arrived);
}

void InGameAssetLoaders::LoadCardTimelineIcon(Card card, const Arrived& arrived) {
  LoadSprite(*cardLoader_, LoadSupportUtility::GetCardTimelineImageAssetPath(card.imageid, card.isLimitBreakMax),
             withAlpha | AssetLoadFlag::IgnoreError, arrived);
}

InGameAssetLoaders::Arrived InGameAssetLoaders::Into(const engine::Ref<SplitAlphaImage>& image) {
  if (!image) return {};
  image->Object().SetActive(false);
  // Each image counts its requests, whatever kind of picture they are for. If request 2 is made
  // before picture 1 arrives, picture 1 finds the count at 2 and is dropped.
  const uint32_t request = ++requests_[image];
  const engine::Ref<InGameAssetLoaders> loaders = this;
  return {image.Get(), [loaders, image, request](engine::Sprite* sprite, engine::Texture* alpha) {
            // The picture may arrive after the loaders are gone, so they are checked before their
            // map is read.
            if (!loaders || loaders->requests_[image] != request) return;
            image->SetSpriteData({sprite, alpha});
            image->Object().SetActive(sprite != nullptr);
          }};
}

AssetPath InGameAssetLoaders::GetStatusIconAssetPath(std::string_view iconId) {
  constexpr std::string_view lowered = "_down";
  std::string id(iconId);
  // Removes the suffix wherever it occurs: "12_down_down" becomes "12".
  for (size_t at; (at = id.find(lowered)) != id.npos;) id.erase(at, lowered.size());
  const auto number = engine::ParseInt<int32_t>(id);
  return number ? AssetPath(engine::Format("xor/one/status_icon/{0}", *number)) : AssetPath();
}
