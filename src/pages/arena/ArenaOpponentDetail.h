#pragma once

#include <vector>

#include "shared/dialogs/CommonDialog.h"
#include "ui/navigation/Page.h"

// The team of the opponent whom the player fights.
class ArenaOpponentDetail : public Page {
 public:
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaOpponentDetail, Page)
};

// All three teams of everybody who can be fought.
class ArenaTrinityOpponentDetail : public Page {
 public:
  engine::Ref<DynamicList> lst_List;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaTrinityOpponentDetail, Page)
};

// The player's own three, before they fight.
class ArenaTrinityBattleStartConfirm : public CommonDialog {
 public:
  std::vector<engine::Ref<engine::Text>> txt_TotalPowers;
  std::vector<engine::Ref<TemplateLinker>> lnk_Decks;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaTrinityBattleStartConfirm, CommonDialog)
};
