/*
 * Shows banner pictures either in the page's fixed places or, when these are too few, in a
 * scrolling list with arrows at its ends. A derived page calls ShowBanners with the picture
 * numbers, and from then on the list's scrolling drives ShowArrows.
 */
#include "pages/gacha/GachaPointPage.h"

#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"

COMPONENT_FIELDS(GachaPointPage, go_FixedBanners, img_Banners, go_BannerList, lst_BannerList, go_ScrollLeftIcon,
                 go_ScrollRightIcon)
COMPONENT_FIELDS(GachaPointBannerListItem, img_Banner)

void GachaPointPage::ShowBanners(const std::vector<int32_t>& imageIds) {
  // With three places, three pictures stay fixed and a fourth moves them all into the list.
  const bool isList = imageIds.size() > img_Banners.size();
  Show(go_FixedBanners, !isList);
  Show(go_BannerList, isList);
  for (size_t i = 0; i < img_Banners.size(); i++) {
    Hide(img_Banners[i]);
    if (isList || i >= imageIds.size()) continue;
    ShowPicture(img_Banners[i], LoadSupportUtility::GetGachaAssetPath(imageIds[i]));
  }
  if (!isList) return;
  scrolled_ = lst_BannerList->onValueChanged.Connect({this, &GachaPointPage::ShowArrows});
  FillList<GachaPointBannerListItem>(
      lst_BannerList, int(imageIds.size()), this, [imageIds](GachaPointBannerListItem& row, int index) {
        ShowRowPicture(row.img_Banner, LoadSupportUtility::GetGachaAssetPath(imageIds[size_t(index)]));
      });
  // The start of either direction, so the arrows are right before the first scroll.
  ShowArrows({0, 1});
}

// 0 to 1, to the right and upwards.
void GachaPointPage::ShowArrows(const engine::Vector2& position) {
  constexpr float end = 0.99f;
  // Upright, y falls from 1 at the top, so it is turned round. At 0.5 both arrows show, at 0.995
  // just the left one.
  const float way = lst_BannerList->vertical ? 1 - position.y : position.x;
  Show(go_ScrollLeftIcon, way > 1 - end);
  Show(go_ScrollRightIcon, way < end);
}
