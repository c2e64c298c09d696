/*
 * Takes one report of expired medals from HomeManager's notices and shows the old points, the
 * reward they became and the banners of the gachas that shared them. Opening the page uses the
 * report up, so the next opening shows the one after it.
 */
#include "pages/gacha/GachaPointReset.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/rewards/RewardManager.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(GachaPointReset, txt_ItemName, txt_ItemNum, img_PointIcon, txt_PointBefore, txt_PointAfter,
                 txt_BottomMessage)

using ZunUIUtility::Grouped;

engine::Task<> GachaPointReset::OnInitialize(PageEvent&) {
  auto& reports = HomeManager::instance()->notices.gachaPointResetInfoList;
  // With no report left the page keeps its texts and pictures as they are.
  if (reports.empty()) return {};
  // A copy, because the erase below would leave a reference to the front pointing at something
  // else.
  const proto::GachaPointResetInfo report = reports.front();
  reports.erase(reports.begin());
  const std::string name = RewardManager::instance()->GetRewardName(report.reward);
  SetText(txt_ItemName, name);
  SetText(txt_ItemNum, Grouped(report.reward.num));
  SetText(txt_PointBefore, Grouped(report.past_point));
  SetText(txt_PointAfter, "0");
  SetText(txt_BottomMessage, Words("gacha_point_reset", 2, 1, name, report.ratio));
  ShowPicture(img_PointIcon, LoadSupportUtility::GetItemIconAssetPath(report.point_iconid));
  ShowBanners(report.share_title_imageids);
  return {};
}
