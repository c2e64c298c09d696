#pragma once

#include <string>

#include "ui/navigation/Page.h"

// A page on the way into a guild. Where the player wants to go then, such as to an event for guilds, is its event's
// first text; otherwise that is the guild's hall.
class GuildEntryPage : public Page {
 public:
  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT(GuildEntryPage, Page)

 protected:
  // Joins the guilds that an event asks for, where the player isn't in one, and leads on.
  engine::Task<> JoinThenGoOn();

  std::string changePageName;
};

// Found a guild, or join one for the length of the event?
class GuildJoinSelect : public GuildEntryPage {
 public:
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;

  COMPONENT(GuildJoinSelect, GuildEntryPage)
};
