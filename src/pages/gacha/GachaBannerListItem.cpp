/*
 * Fills one row of the banner list from GachaManager's gachaInfos, looked up by index at each
 * update.
 */
#include "pages/gacha/GachaBannerListItem.h"

#include "game/gacha/GachaManager.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GachaBannerListItem, go_Base, img_Banner, btn_Banner, go_New, go_Badge)

void GachaBannerListItem::UpdateItem(int index, int, int) {
  const GachaManager& gachas = *GachaManager::instance();
  const bool isThere = index >= 0 && size_t(index) < gachas.gachaInfos.size();
  Show(go_Base, isThere);
  // The other widgets keep their old content, hidden with the base.
  if (!isThere) return;
  const proto::GachaInfo& gacha = *gachas.gachaInfos[size_t(index)];
  // A tap tells the index, not the gacha's id.
  btn_Banner->clickEventID = index;
  ShowRowPicture(img_Banner, LoadSupportUtility::GetGachaAssetPath(gacha.gacha_base.title_imageid));
  const bool isNew = gachas.IsNew(gacha.gacha_base.gachaid);
  Show(go_New, isNew);
  // The mark for new ones goes first, so the two are never seen together.
  Show(go_Badge, !isNew && GachaPay::IsTreasureWaiting(gacha));
}
