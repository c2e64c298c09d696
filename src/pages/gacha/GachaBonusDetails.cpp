/*
 * Lists the bonuses of a gacha's draws: the page has GachaManager build them, and each row then
 * shows one as a title with its reward icons.
 */
#include "pages/gacha/GachaBonusDetails.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(GachaBonusDetails, lst_List)
COMPONENT_FIELDS(GachaBonusDetailsListItem, txt_Titles, lnk_Items)

engine::Task<> GachaBonusDetails::OnInitialize(PageEvent&) {
  GachaManager& gachas = *GachaManager::instance();
  gachas.CreateGachaBonsuList();
  // The callback keeps its own copy of the list, so rows filled later still match the count given
  // here.
  FillList<GachaBonusDetailsListItem>(lst_List, int(gachas.gachaBonusInfos.size()), this,
                                      [bonuses = gachas.gachaBonusInfos](GachaBonusDetailsListItem& row, int index) {
                                        row.ShowBonus(bonuses[size_t(index)]);
                                      });
  return {};
}

void GachaBonusDetailsListItem::ShowBonus(const GachaManager::GachaBonusInfo& bonus) {
  for (size_t i = 0; i < txt_Titles.size(); i++) Show(txt_Titles[i], i == 0);
  if (!txt_Titles.empty()) {
    // Steps use text 3 with their number; other draws use text 2 if paid, else 1, with the number
    // of draws.
    SetText(txt_Titles[0], bonus.step > 0 ? Words("gacha_bonus_detail", 3, bonus.step)
                                          : Words("gacha_bonus_detail", bonus.is_pay ? 2 : 1, bonus.play_num));
  }
  for (size_t i = 0; i < lnk_Items.size(); i++) {
    const bool isThere = i < bonus.rewards.size();
    // Icons left over are hidden: 2 rewards on 5 icons hide the last 3.
    Show(lnk_Items[i], isThere);
    if (!isThere || !lnk_Items[i]) continue;
    lnk_Items[i]->SetRewardIcon(bonus.rewards[i]);
    IconDetails::SetTouch(*lnk_Items[i], "", 0, "OpenItemSimpleDetail");
  }
}
