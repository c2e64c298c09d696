// Guilds for the length of an event: who has none joins one before they play.
#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/tasks/Answer.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/SvErr.h"
#include "records/methods/Guilds.h"
#include "records/player/Events.h"
#include "ui/navigation/PageManager.h"

// Replaces the whole list. An empty one leaves isRecInstantGuildJoinRequest() false, which
// RequestInstantGuildJoin reads as nothing to join once it has asked the server.
void GuildManager::SetInstantGuildJoinInfo(const std::vector<proto::InstantGuildJoinInfo>& list) {
  instantGuildJoinList.clear();
  for (const proto::InstantGuildJoinInfo& info : list) instantGuildJoinList.push_back(info.instant_guild_typeid);
}

// With several instant guilds the first one decides.
int64_t GuildManager::InstantGuildType() const {
  return isJoinInstantGuild() ? joinInstantGuilds[0]->instant_guild_typeid : 0;
}

// One after the other, until one lets the player in. An attempt that nobody answers counts as refused. What comes home
// may change the list meanwhile.
engine::Task<GuildManager::InstantJoin> GuildManager::RequestJoinInstantGuild() {
  // Caps the attempts of one call: of 12 types the last two aren't tried, and the player gets the
  // lock message if the first ten refuse.
  constexpr size_t most = 10;
  const std::vector<int64_t> types = instantGuildJoinList;
  for (size_t i = 0; i < std::min(types.size(), most); i++) {
    const engine::Answer<InstantJoin> answer;
    SendJoinInstantGuild(types[i], {this, [take = answer.Taker()] { take(InstantJoin::Joined); }},
                         {this, [take = answer.Taker()](int64_t code, const std::string&) {
                            // A schedule that has ended is told apart from other refusals, since
                            // trying further types is pointless then and the caller has its own
                            // message for it.
                            const bool isOver = code == int64_t(SvErr::InstantGuildEndScheduleWarn);
                            take(isOver ? InstantJoin::Closed : InstantJoin::None);
                          }});
    const InstantJoin result = co_await answer;
    // Drops the remaining types too, so that a later RequestInstantGuildJoin asks the server again
    // before it tries any of them.
    if (result == InstantJoin::Joined) instantGuildJoinList.clear();
    if (result != InstantJoin::None) co_return result;
  }
  // Reached when no attempt got in or found the event closed. The message is given here, so
  // callers stay silent on None.
  PageManager::instance()->OpenSystemMessageAndChangeHomeTop(Words("guild_lock_warn", 1));
  co_return InstantJoin::None;
}

// An empty list may just mean that nobody has asked yet, so the server is asked first and the list
// is looked at a second time. Only if it is still empty is there nothing to join.
engine::Task<GuildManager::InstantJoin> GuildManager::RequestInstantGuildJoin() {
  if (!isRecInstantGuildJoinRequest()) {
    const engine::Answer<bool> known;
    GetInstantGuildJoin({this, [take = known.Taker()] { take(true); }}, &GuildManager::WarningCallback);
    // A refusal goes to WarningCallback, which tells the player, and leaves this answer without
    // true.
    if (!co_await known) co_return InstantJoin::None;
  }
  if (!isRecInstantGuildJoinRequest()) co_return InstantJoin::Joined;
  co_return co_await RequestJoinInstantGuild();
}

void GuildManager::TellEventIsOver() {
  PageManager* manager = PageManager::instance().Get();
  manager->OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
  if (PageBase* selection = manager->mainContext->FindPage("GuildJoinSelect")) selection->PostEvent("[BACK]");
}

engine::Task<> GuildManager::RequestInstantGuildJoinAndChangeEventPage() {
  const InstantJoin result = co_await RequestInstantGuildJoin();
  if (result == InstantJoin::Joined) PageManager::instance()->mainContext->Change("RecaptureBattleInfoTop");
  if (result == InstantJoin::Closed) TellEventIsOver();
}

// Fetches the guild's top data first, so that the choice between entering, the deadline message
// and the join selection rests on a fresh reply.
void GuildManager::ChangeRecaptureBattleTop(const Done& onJoined) {
  const auto enter = [this, onJoined](const std::shared_ptr<const proto::GetTopGuildReceiveData>& reply) {
    RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
    if (isCanJoinRecaptureBattle()) {
      const auto& stamina = reply->received_guild_visit_stamina;
      // An empty list counts as no stamina received.
      recapture.isRecvStamina = !stamina.empty() && stamina[0] > 0;
      EndResult(); // it waits for the guild's page
      StartTask(RequestInstantGuildJoinAndChangeEventPage());
      return;
    }
    recapture.UpdateCache();
    const auto& event = recapture.recaptureBattleCache;
    // Only an event that is in the cache and outside its schedule stops the player; without a
    // cached event they go on to the join selection.
    if (event && !ScheduleSimpleEx::Available(event->main_schedule)) {
      PageManager::instance()->OpenSystemMessage(Words("event_deadline_caution", 2));
      return;
    }
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(GuildJoinStart{"RecaptureBattleInfoTop"});
    // Set before the page changes, so that the selection finds it. This replaces a callback left
    // from an earlier call, also with an empty one.
    onEndGuildJoinSelect = onJoined;
    PageManager::instance()->mainContext->Change("GuildJoinSelect", ev.obj());
  };
  SendGetGuildParam({this, enter}, &GuildManager::WarningCallback);
}
