#pragma once

#include <string>

#include "ui/navigation/Page.h"

// On the way to an event for guilds: joins those that it asks for, where the player isn't in one, and opens that page;
// without a name the guild's hall.
engine::Task<> JoinGuildThenOpen(std::string page);

// Found a guild, or join one for the length of the event?
class GuildJoinSelect : public Page {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT(GuildJoinSelect, Page)

 private:
  std::string changePageName_;
};
