/*
 * Shows the standings of the player's group. `OnPretreat` picks the title and the bottom message
 * by the event id, orders the group by place and fills the prepared rows, then sets phase, round
 * and class looks from the manager's info. Without that info all rows are hidden and the other
 * widgets stay as they are.
 */
#include "pages/arena/LimitedPvpRankingResult.h"

#include <algorithm>
#include <vector>

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpLook.h"
#include "pages/arena/LimitedPvpRankingResultListItem.h"
#include "records/data/PvpAndRaids.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/SideColor.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(LimitedPvpRankingResult, txt_Phase, txt_Round, img_BackBase, cmp_BackBase, img_Class, txt_TopTitle,
                 go_BottomMessage, limitedPvpRankingResultListItems)

engine::Task<> LimitedPvpRankingResult::OnPretreat(PageEvent& ev) {
  barsHidden_ = HideMenuBars(true);
  const bool isFinal = ev.id == Final;
  SetText(txt_TopTitle, Words("limited_pvp_ranking_title", isFinal ? 2 : 1));
  Show(go_BottomMessage, !isFinal);
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  std::vector<const proto::EventLimitedPvpBattleUser*> users; // who has climbed since the server told them, too
  for (size_t i = 0; info && i < info->users.size(); i++) users.push_back(&info->users[i]);
  // Only pointers are sorted: the manager's own list keeps its order, by which other pages look
  // users up. The sort is stable, so users sharing a place stay in the server's order.
  std::ranges::stable_sort(users, {}, &proto::EventLimitedPvpBattleUser::rank_number);
  for (size_t i = 0; i < limitedPvpRankingResultListItems.size(); i++) {
    const auto& row = limitedPvpRankingResultListItems[i];
    Show(row, i < users.size());
    if (row && i < users.size()) row->Setup(*users[i]);
  }
  if (info) {
    SetText(txt_Phase, LimitedPvpLook::PhaseText(info->battle_idx));
    SetText(txt_Round, LimitedPvpLook::RoundText(info->battle_idx, info->day));
    LimitedPvpLook::ShowEmblem(img_Class, info->battle_idx_rank);
    LimitedPvpLook::TintBoard(img_BackBase, cmp_BackBase, info->battle_idx_rank);
  }
  return {};
}
