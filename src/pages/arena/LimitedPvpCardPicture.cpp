#include "pages/arena/LimitedPvpCardPicture.h"

#include "assets/load/SingleAssetLoader.h"
#include "cards/CardUtility.h"
#include "data/tables/CardTables.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

void ShowLimitedPvpCard(const engine::Ref<SplitAlphaImage>& image, int32_t cardId, int32_t limitBreak) {
  if (!image) return;
  auto& loader = image->Object().GetOrAdd<SingleAssetLoader>();
  const auto card = BattleCardContainer::Find(cardId);
  if (!card) {
    loader.CancelLoad();
    return Hide(image);
  }
  const bool isMax = card->rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreak);
  LoadSupportUtility::LoadSprite(loader, *image, LoadSupportUtility::GetCardAlphaImageAssetPath(card->imageid, isMax),
                                 true, nullptr, false);
}
