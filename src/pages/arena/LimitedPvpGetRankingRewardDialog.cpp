/*
 * Fills the dialog from the result that LimitedPvpManager keeps of the round before: its phase and
 * round, the place, the score, the class with emblem and colour, and the rewards as icons. All of
 * it happens once, in OnInitialize, and no request is sent from here.
 */
#include "pages/arena/LimitedPvpGetRankingRewardDialog.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "pages/arena/LimitedPvpCommonUserRank.h"
#include "pages/arena/LimitedPvpLook.h"
#include "records/data/PvpAndRaids.h"
#include "shared/icons/RewardIcons.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicList.h"

COMPONENT_FIELDS(LimitedPvpGetRankingRewardDialog, lst_List, cmp_UserRank, img_Rank, img_RankBackgroundColor,
                 txt_PhaseRound)

namespace {

// The days of the final phase have no names of their own.
std::string PhaseRoundText(const proto::EventLimitedPvpResult& result) {
  const std::string phase = LimitedPvpLook::PhaseText(result.battle_idx);
  if (LimitedPvp().IsFinalPhase(result.battle_idx)) return phase;
  // For battle_idx 2 and day 3 this joins the name of phase 2 and the text of round 3 with a
  // space.
  return phase + " " + Words("limited_pvp_round", 1, result.day);
}

} // namespace

engine::Task<> LimitedPvpGetRankingRewardDialog::OnInitialize(PageEvent&) {
  // Without a stored result the dialog still opens, with its widgets left as the page has them.
  if (const auto result = LimitedPvp().beforeResult()) {
    SetText(txt_PhaseRound, PhaseRoundText(*result));
    cmp_UserRank->SetRankText(result->rank_number);
    cmp_UserRank->SetScoreText(result->score);
    LimitedPvpLook::TintClass(img_RankBackgroundColor, result->rank);
    LimitedPvpLook::ShowEmblem(img_Rank, result->rank);
    ShowRewardIcons(lst_List, result->rewards, IconDetails::Touch::Long);
  }
  return {};
}
