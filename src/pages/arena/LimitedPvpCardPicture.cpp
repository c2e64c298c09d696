/*
 * Looks a battle card up in the table and chooses which of its two pictures to load, or shows
 * nothing for an unknown id.
 */
#include "pages/arena/LimitedPvpCardPicture.h"

#include "cards/CardUtility.h"
#include "data/tables/CardTables.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"

void ShowLimitedPvpCard(const engine::Ref<SplitAlphaImage>& image, int32_t cardId, int32_t limitBreak) {
  const auto card = BattleCardContainer::Find(cardId);
  if (!card) return LoadSupportUtility::ShowNothing(image.Get());
  // A card of rarity N keeps its usual picture even at the highest limit break.
  const bool isMax = card->rarity > Rarity::N && CardUtility::IsLimitBreakMax(limitBreak);
  ShowPicture(image, LoadSupportUtility::GetCardAlphaImageAssetPath(card->imageid, isMax));
}
