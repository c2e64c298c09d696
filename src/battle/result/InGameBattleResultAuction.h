#pragma once

#include <memory>
#include <vector>

#include "battle/result/InGameBattleResultPanel.h"
#include "data/tables/RegulationTables.h"
#include "shared/icons/AssistCardIcon.h"
#include "shared/icons/DeckMemberIcon.h"
#include "ui/lists/FilledList.h"

namespace proto {
struct CompetitionDetailInfo;
}

// A condition that the player had chosen to make the competition harder, or an empty place.
class InGameBattleResultAuctionCondListItem : public FilledListItem {
 public:
  engine::Ref<ImageEx> img_IconImage;
  engine::Ref<TextEx> txt_RateLabel;
  engine::Ref<engine::SceneObject> go_Empty;

  void Setup(const CompetitionCondition& condition);
  void SetupEmpty();

  COMPONENT_CLASS(InGameBattleResultAuctionCondListItem, FilledListItem)
};

class InGameBattleResultAuctionDeckMemberAssist : public AssistCardIcon {
  COMPONENT(InGameBattleResultAuctionDeckMemberAssist, AssistCardIcon)
};

// One of the four that fought, with both assist cards.
class InGameBattleResultAuctionDeckMember : public DeckMemberIcon {
 public:
  engine::Ref<InGameBattleResultAuctionDeckMemberAssist> cmp_AssistIcon_01;
  engine::Ref<InGameBattleResultAuctionDeckMemberAssist> cmp_AssistIcon_02;

  COMPONENT(InGameBattleResultAuctionDeckMember, DeckMemberIcon, cmp_AssistIcon_01, cmp_AssistIcon_02)
};

// The result of a won competition: its score, and with what the player has reached that.
class InGameBattleResultAuction : public InGameBattleResultPanel {
 public:
  engine::Ref<TextEx> txt_Cost;
  engine::Ref<TextEx> txt_Score;
  engine::Ref<engine::SceneObject> go_NewRecord;
  engine::Ref<ImageEx> img_Rank;
  engine::Ref<DynamicList> lst_Cond; // has a row for each condition that there may be
  std::vector<engine::Ref<InGameBattleResultAuctionDeckMember>> cmp_DeckMember;

  void Setup() override;

  COMPONENT_CLASS(InGameBattleResultAuction, InGameBattleResultPanel)

 private:
  void SetupDeck();
};
