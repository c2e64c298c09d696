/*
 * Sets the flag for a full update before changing to the guild's top page, so that the page finds
 * it set.
 */
#include "pages/guild/GuildStarts.h"

#include "game/guild/GuildManager.h"
#include "records/methods/GuildBattle.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageManager.h"

void OpenGuildTopAnew() {
  GuildManager::instance()->topUpdateFlag = GuildManager::TopUpdateFlag::All;
  PageManager::instance()->mainContext->Change("GuildTop");
}
