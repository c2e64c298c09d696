/*
 * Shows the numbers of the finished competition, the conditions chosen for it and the deck that
 * fought. Setup reads the competition info once and leaves the panel as it is when there is none.
 * The conditions go through a list whose rows are either filled or marked as empty, and the deck
 * is then put into the fixed member icons.
 */
#include "battle/result/InGameBattleResultAuction.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "battle/state/InGameCardInfo.h"
#include "game/arena/CompetitionManager.h"
#include "records/data/Arena.h"
#include "shared/icons/CompetitionIcons.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameBattleResultAuctionCondListItem, img_IconImage, txt_RateLabel, go_Empty)
COMPONENT_FIELDS(InGameBattleResultAuction, txt_Cost, txt_Score, go_NewRecord, img_Rank, lst_Cond, cmp_DeckMember)

// Conditions

void InGameBattleResultAuctionCondListItem::Setup(const CompetitionCondition& condition) {
  Hide(go_Empty);
  CompetitionUtility::ShowCondition(txt_RateLabel, img_IconImage, Object().GetOrAdd<AssetLoader>(), condition);
}

void InGameBattleResultAuctionCondListItem::SetupEmpty() {
  Show(go_Empty);
  Hide(img_IconImage);
  Hide(txt_RateLabel);
}

// The panel

void InGameBattleResultAuction::Setup() {
  const auto info = CompetitionManager::instance()->GetEndBattleCompetitionInfo();
  if (!info) return;
  SetNumber(txt_Cost, info->deck_cost);
  SetNumber(txt_Score, info->score);
  // Only a higher score counts: with 5000 before and 5000 now the mark stays hidden.
  Show(go_NewRecord, info->old_high_score < info->high_score);
  CompetitionUtility::LoadRankImage(Object().GetOrAdd<AssetLoader>(), *img_Rank, info->score_rank);

  std::vector<CompetitionCondition> chosen;
  // Only the first detail is read; without one, all rows are empty.
  if (!info->detail.empty()) {
    chosen = CompetitionBattleRegulationConditionContainerEx::GetChosen(
        CompetitionBattleRegulationConditionContainer::instance(), info->detail.front());
  }
  // The number of rows comes from the list's settings. With 5 rows and 2 conditions, rows 2 to 4
  // are empty. The conditions are captured as a copy, so the rows don't depend on this local
  // vector.
  FillList<InGameBattleResultAuctionCondListItem>(
      lst_Cond, lst_Cond->settings.itemCount, this, [chosen](InGameBattleResultAuctionCondListItem& row, int index) {
        size_t(index) < chosen.size() ? row.Setup(chosen[size_t(index)]) : row.SetupEmpty();
      });
  SetupDeck();
}

void InGameBattleResultAuction::SetupDeck() {
  const InGameExtension::DeckSlotCards deck = InGameExtension::GetDeckSlotCardInfo();
  for (size_t i = 0; i < std::min(cmp_DeckMember.size(), deck.size()); i++) {
    InGameBattleResultAuctionDeckMember* member = cmp_DeckMember[i].Get();
    if (!member) continue;
    // In each slot, place 0 is the member and places 1 and 2 are its assist cards.
    member->SetCardData(deck[i][0]);
    if (member->cmp_AssistIcon_01) member->cmp_AssistIcon_01->SetCardData(deck[i][1].get());
    if (member->cmp_AssistIcon_02) member->cmp_AssistIcon_02->SetCardData(deck[i][2].get());
  }
}
