/*
 * Declares the page of offers from guilds and the row that draws one of them; the page finds an
 * offer by its row number.
 */
#pragma once

#include <memory>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class CommonGuildInfo;
namespace proto {
struct GuildScoutInfo;
}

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
  // This and Join() return false when the event should travel on to another page.
  bool ShowGuild(PageEvent& ev);
  bool Join(PageEvent& ev);
  void Reject(PageEvent& ev);
};

class GuildScoutListItem : public FilledListItem {
 public:
  engine::Ref<CommonGuildInfo> lnk_GuildInfo;

  void Show(const std::shared_ptr<const proto::GuildScoutInfo>& offer);

  COMPONENT_CLASS(GuildScoutListItem, FilledListItem)
};
