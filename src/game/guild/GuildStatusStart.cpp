/*
 * Asks the server for a guild's details and members while a page event waits, then gives the event
 * the reply with the mode and renames it to eventName; a refusal clears the name before onRefused
 * gets code and text.
 */
#include "game/guild/GuildStatusStart.h"

#include "game/guild/GuildManager.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageEvent.h"

using Guild = proto::GetGuildDetailAndMemberGuildReceiveData;

void GuildStatusStart::Fetch(PageEvent& ev, int64_t guildid, const std::string& eventName, const Refused& onRefused,
                             Mode mode) {
  GuildManager& guilds = Guilds();
  const PageEvent::Var held(&ev);
  const auto show = [held, eventName, mode](const std::shared_ptr<const Guild>& reply) {
    held->Give(GuildStatusStart{reply, mode});
    held->name = eventName;
  };
  const auto stay = [held, onRefused](int64_t code, const std::string& text) {
    held->name.clear();
    onRefused(code, text);
  };
  guilds.SendGetGuildDetailAndMemberGuild(guildid, {&guilds, show}, {&guilds, stay});
}
