/*
 * Lets a player without a guild found one or join one for an event, and then go on to the page
 * they wanted. That page's name comes in with GuildJoinStart, and is either passed on with
 * CreateGuild or given to JoinGuildThenOpen after a yes.
 */
#include "pages/guild/GuildJoinSelect.h"

#include "data/tables/TextTables.h"
#include "game/guild/GuildManager.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/menus/GlobalMenu.h"
#include "ui/navigation/PageManager.h"

engine::Task<> JoinGuildThenOpen(std::string page) {
  // Lives in the coroutine, so it holds across the wait and is released on each way out.
  const engine::Hold stays = GameManager::KeepFromHome();
  GuildManager& guilds = *GuildManager::instance();
  const GuildManager::InstantJoin result = co_await guilds.RequestInstantGuildJoin();
  if (result == GuildManager::InstantJoin::Closed) GuildManager::TellEventIsOver();
  if (result != GuildManager::InstantJoin::Joined) co_return;
  // Taken out before it is called, so it runs once and may itself set a new one.
  std::exchange(guilds.onEndGuildJoinSelect, {})(); // it may choose another way back
  PageContextBase& context = *PageManager::instance()->mainContext;
  const PageEvent::Var ev = PageEvent::Make();
  for (const std::string& name : context.history.GetList()) {
    // The way back leaves out the pages that offered the choice, which is now made.
    if (name != "GuildJoinSelect" && name != "GuildCreate") ev->wayBack.push_back(name);
  }
  context.Change(page.empty() ? "GuildTop" : page, ev.obj());
}

engine::Task<> GuildJoinSelect::OnInitialize(PageEvent& ev) {
  changePageName_ = ev.Take<GuildJoinStart>().page;
  return {};
}

bool GuildJoinSelect::OnEvent(PageEvent& ev) {
  if (ev.name == "CreateGuild") {
    if (TutorialManager::instance()->CheckContentLock(TutorialType::Guild, true)) return true;
    ev.Give(GuildJoinStart{changePageName_});
  } else if (ev.name == "JoinInstantGuild") {
    const auto answered = [this](bool isYes) {
      if (isYes) StartTask(JoinGuildThenOpen(changePageName_));
    };
    PageManager::instance()->OpenSystemYesNo(Words("guild_instant_join_warning", 1), {this, answered});
  } else {
    // Any other event drops the callback, so that a later join doesn't run it.
    GuildManager::instance()->onEndGuildJoinSelect = {};
  }
  return Page::OnEvent(ev);
}

// An event's page has no menus of home.
engine::Task<> GuildJoinSelect::OnFinalize(PageEvent& ev) {
  GlobalMenu* menu = GlobalMenu::Instance();
  if (menu && ev.name != "[BACK]") menu->DoChangeTopMenu(false, false);
  return {};
}
