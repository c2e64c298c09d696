#pragma once

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

class CommonGuildInfo;

// The guilds that ask the player to join.
class GuildScoutList : public Page {
 public:
  engine::Ref<DynamicList> lst_ScoutList;
  engine::Ref<engine::SceneObject> go_Empty;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildScoutList, Page)

 private:
  void UpdateList();
  bool ShowGuild(PageEvent& ev);
  bool Join(PageEvent& ev);
  bool Reject(PageEvent& ev);
};

class GuildScoutListItem : public DynamicListItemBase {
 public:
  engine::Ref<CommonGuildInfo> lnk_GuildInfo;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(GuildScoutListItem, DynamicListItemBase)
};
