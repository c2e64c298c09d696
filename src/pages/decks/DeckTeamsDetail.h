#pragma once

#include "ui/navigation/Page.h"

class DeckMemberList;

// The edited deck with all values of its members, whose skills it leads to.
class DeckTeamsDetail : public Page {
 public:
  engine::Ref<DeckMemberList> cmp_MemberList;
  engine::Ref<engine::Text> txt_TeamName;
  engine::Ref<engine::Text> txt_TeamStrength;
  engine::Ref<engine::SceneObject> go_TeamCost; // in competitions
  engine::Ref<engine::Text> txt_TeamCost;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckTeamsDetail, Page)
};
