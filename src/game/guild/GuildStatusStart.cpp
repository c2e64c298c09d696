#include "game/guild/GuildStatusStart.h"

#include "game/guild/GuildManager.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageEvent.h"

using Guild = proto::GetGuildDetailAndMemberGuildReceiveData;

GuildStatusStart GuildStatusStart::Of(const PageEvent& ev) {
  return {ev.GetObject(0).GetShared<Guild>(), Mode(ev.GetInt(0))};
}

void GuildStatusStart::Write(PageEvent& ev) const {
  ev.objects.Clear();
  ev.objects.Add(std::const_pointer_cast<Guild>(guild));
  ev.ints.Clear();
  ev.ints.Add(int32_t(mode));
}

void GuildStatusStart::Fetch(PageEvent& ev, int64_t guildid, const std::string& eventName, Mode mode) {
  GuildManager& guilds = Guilds();
  const auto show = [held = PageEvent::Var(&ev), eventName, mode](const std::shared_ptr<const Guild>& reply) {
    GuildStatusStart{reply, mode}.Write(*held.obj());
    held->name = eventName;
  };
  guilds.SendGetGuildDetailAndMemberGuild(guildid, {&guilds, show}, GuildManager::OrStay(ev));
}
