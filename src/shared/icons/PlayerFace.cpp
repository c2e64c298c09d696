/*
 * Loads a card's face into an image through a loader kept on the image's own object. Reusing that
 * loader ties each new request to the one before it.
 */
#include "shared/icons/PlayerFace.h"

#include "assets/load/SingleAssetLoader.h"
#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

namespace {

void ShowFace(const engine::Ref<SplitAlphaImage>& image, int32_t cardId, bool countsOwnGrowth) {
  if (!image) return;
  auto& loader = image->Object().GetOrAdd<SingleAssetLoader>();
  Hide(image); // it comes with the picture: until then it would be a white square, or who stood there before
  std::shared_ptr<ICardInfo> card;
  // A plain return would let an earlier request finish and show its face in a row that now has no
  // card.
  if (!CardManager::isValid() || !CardManager::instance()->GetCard(cardId, card)) return loader.CancelLoad();
  const auto& status = card->status();
  // The grown face needs all of these: a companion's card, a status of the player's own, a rarity
  // above N and the last limit broken.
  const bool isLimitBreakMax = countsOwnGrowth && status && card->data()->rarity > Rarity::N &&
                               CardUtility::IsLimitBreakMax(status->limitBreak());
  LoadSupportUtility::LoadSprite(loader, *image, LoadSupportUtility::GetFaceImageAssetPath(cardId, isLimitBreakMax),
                                 true, nullptr, false);
}

} // namespace

void ShowPlayerFace(const engine::Ref<SplitAlphaImage>& image, int32_t cardId) {
  ShowFace(image, cardId, false);
}

void ShowCompanionFace(const engine::Ref<SplitAlphaImage>& image, int32_t cardId) {
  ShowFace(image, cardId, true);
}
