#include "game/guild/GuildManager.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "records/player/Battles.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"

bool GuildManager::isGuildJoined() {
  const auto* player = DiffResultDataManagerGen::Current();
  return player && player->user_guild() && player->user_guild()->cache_guildid != 0;
}

void GuildManager::WarningCallback(int64_t error_code, const std::string& error_string) {
  static constexpr int64_t noGuild = -10190416;
  static constexpr int64_t changedGuild[] = {-10190411, -10190408, -10190407, -10190406, -10190404,
                                             -10190403, -10190402, -10190401, -10190400};
  if (error_code == Page::MaintenanceCode) return PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
  // The manager hears of the answer: the page may be gone by then.
  PageManager* manager = PageManager::instance().Get();
  manager->OpenSystemMessage(error_string,
                             {manager, [manager, error_code] {
                                if (error_code == noGuild) {
                                  manager->mainContext->Change("HomeTop");
                                } else if (std::ranges::find(changedGuild, error_code) != std::end(changedGuild)) {
                                  instance()->topUpdateFlag = TopUpdateFlag::All;
                                  manager->mainContext->Change("GuildTop");
                                }
                              }});
}
