#include "game/guild/GuildStatusStart.h"

#include "game/guild/GuildManager.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageEvent.h"

using Guild = proto::GetGuildDetailAndMemberGuildReceiveData;

void GuildStatusStart::Fetch(PageEvent& ev, int64_t guildid, const std::string& eventName, Mode mode) {
  GuildManager& guilds = Guilds();
  const auto show = [held = PageEvent::Var(&ev), eventName, mode](const std::shared_ptr<const Guild>& reply) {
    held->Give(GuildStatusStart{reply, mode});
    held->name = eventName;
  };
  guilds.SendGetGuildDetailAndMemberGuild(guildid, {&guilds, show}, GuildManager::OrStay(ev));
}
