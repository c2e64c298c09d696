// Where the doors of the guild's hall lead. Most ask the server first: the page is busy meanwhile, and the event goes
// on afterwards as the answer has made it.
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/GuildTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/tasks/Answer.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildStatusStart.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildCoinGet.h"
#include "pages/guild/GuildPointInfo.h"
#include "pages/guild/GuildRecruit.h"
#include "pages/guild/GuildSearchInfo.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildTop.h"
#include "records/data/Guilds.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

bool GuildTop::OnEvent(PageEvent& ev) {
  // The table is built once and shared by all halls, so it holds methods and no object. Some names
  // share a handler: the five dropdowns are told apart there by ev.name, while ChatDelete and
  // ChatMenu ask the same question.
  static const PageActions<GuildTop> actions{
      {"ToMember", &GuildTop::ToMember},
      {"ToHelpRequest", &GuildTop::ToHelpRequest},
      {"ToRecruit", &GuildTop::ToRecruit},
      {"ToIntroduce", &GuildTop::ToIntroduce},
      {"ToScout", &GuildTop::ToScout},
      {"ToInformation", &GuildTop::ToInformation},
      {"ToRequest", &GuildTop::ToRequest},
      {"GuildInfo", &GuildTop::ToFoundGuild},
      {"ToMyGuildStatus", &GuildTop::ToMyGuildStatus},
      {"ToCheckOfficeWorkSupportList", &GuildTop::ToCheckOfficeWorkSupportList},
      {"ToOfficeWorkSupportList", &GuildTop::ToOfficeWorkSupportList},
      {"ToVendingmachine", &GuildTop::ToVendingmachine},
      {"ToCreate", &GuildTop::ToCreate},
      {"ToGuildBattle", &GuildTop::ToGuildBattle},
      {"ToEventFloodCoop", &GuildTop::ToEventFloodCoop},
      {"ToRecaptureBattle", &GuildTop::ToRecaptureBattle},
      {"UpdateSearchList", &GuildTop::Search},
      {"LevelDropdown", &GuildTop::ChooseForSearch},
      {"PolicyDropdown", &GuildTop::ChooseForSearch},
      {"TimeDropdown", &GuildTop::ChooseForSearch},
      {"TermsDropdown", &GuildTop::ChooseForSearch},
      {"InstantDropdown", &GuildTop::ChooseForSearch},
      {"UpdateGuild", &GuildTop::UpdateGuild},
      {"ChangeGuildMode", &GuildTop::ChangeGuildMode},
      {"AddExp", &GuildTop::AddExp},
      {"GuildExpInfo", &GuildTop::TellGuildExpInfo},
      {"ChatSend", &GuildTop::SendChat},
      {"Bottom", &GuildTop::ToBottom},
      {"ChatManage", &GuildTop::ToggleChatManage},
      {"ChatDelete", &GuildTop::AskToDelete},
      {"ChatMenu", &GuildTop::AskToDelete},
      {"ChatAccusation", &GuildTop::ToAccusation},
      {"OfficeWorkStampFilterEnabled", &GuildTop::ChangeFilter},
      {"ToStamp", &GuildTop::ToggleStamps},
      {"StampTab", &GuildTop::ChangeStampTab},
      {"Stamp", &GuildTop::TapStamp},
      {"[BACK]", &GuildTop::BackToShop},
  };
  // A handler that returns true ends the event here. After false it goes on to Page::OnEvent with
  // the name, id and data that the handler has put into it.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// People

bool GuildTop::ToMember(PageEvent& ev) {
  // The answer can come after this method has returned, so the callback holds the event by a
  // PageEvent::Var and not by the reference. The new name must be set before the event goes on,
  // for it decides which member list opens.
  const Done fetched(this, [held = PageEvent::Var(&ev)] {
    if (Guilds().IsInstantMode()) held->name = "ToInstantMemberList";
  });
  Guilds().SendGetMemberGuild(fetched, GuildManager::OrStay(ev));
  return false;
}

bool GuildTop::ToHelpRequest(PageEvent& ev) {
  Guilds().SendGetScroungeList({}, GuildManager::OrStay(ev));
  return false;
}

bool GuildTop::ToRecruit(PageEvent& ev) {
  // Nothing is asked of the server here: the event only gets the kind of recruiting, and goes on
  // at once.
  ev.Give(GuildRecruitStart{GuildRecruitType::Scouting});
  return false;
}

bool GuildTop::ToIntroduce(PageEvent& ev) {
  // Given before the request is sent, so that the event already carries the kind when it goes on
  // after the answer.
  ev.Give(GuildRecruitStart{GuildRecruitType::Introduction});
  Guilds().SendGetInviteUserListGuild({}, GuildManager::OrStay(ev));
  return false;
}

bool GuildTop::ToScout(PageEvent& ev) {
  Guilds().SendGetScoutOfferListGuild({}, GuildManager::OrStay(ev));
  return false;
}

bool GuildTop::ToInformation(PageEvent& ev) {
  Guilds().SendGetInnerCommentGuild({}, GuildManager::OrStay(ev));
  return false;
}

// The guild that the player has asked to let them in.
bool GuildTop::ToRequest(PageEvent& ev) {
  // The guild stays null when there is no recruit record or its list of requests is empty;
  // otherwise it is the first entry. In both cases the event goes on as ToRequestCancel.
  GuildJoinConfirmStart start{.guild = nullptr, .showType = GuildJoinConfirmStart::ShowType::JoinCancel};
  const auto recruit = Guilds().recruit;
  if (recruit && !recruit->request_get_info.empty()) start.guild = {recruit, &recruit->request_get_info[0]};
  ev.Give(start);
  ev.name = "ToRequestCancel";
  return false;
}

bool GuildTop::ToFoundGuild(PageEvent& ev) {
  const auto& found = Guilds().guildSearchInfos;
  // ev.id is a place in the list of the last search. Outside that list nothing is fetched, and the
  // event goes on under its own name.
  if (ev.id < 0 || size_t(ev.id) >= found.size()) return false;
  GuildStatusStart::Fetch(ev, found[size_t(ev.id)]->guild.guildid, "ToGuildStatus", ShowRefusalWithMaintenanceToHome(),
                          GuildStatusStart::Mode::Join);
  return false;
}

bool GuildTop::ToMyGuildStatus(PageEvent& ev) {
  const auto own = GuildManager::guild();
  GuildStatusStart::Fetch(ev, own ? own->cache_guildid : 0, "ToGuildStatus", &GuildManager::WarningCallback,
                          GuildStatusStart::Mode::Mine);
  return false;
}

// Works in two steps: the reply is kept in supportList_, then ToOfficeWorkSupportList is posted,
// and its handler hands the list to the page. An event for that page posted without this step
// would carry whatever list was kept last.
void GuildTop::ToCheckOfficeWorkSupportList() {
  if (Guilds().IsInstantMode()) return;
  // Dropped before asking, so that a refused request doesn't leave an older list behind.
  supportList_ = nullptr;
  const auto show = [this](const auto& reply) {
    supportList_ = reply;
    PostEvent("ToOfficeWorkSupportList");
  };
  Guilds().SendGetGuildOfficeWorkSupportList({this, show}, &GuildManager::WarningCallback);
}

bool GuildTop::ToOfficeWorkSupportList(PageEvent& ev) {
  ev.Give(GuildSupportListStart{supportList_});
  return false;
}

// Things to do

bool GuildTop::ToVendingmachine(PageEvent&) {
  // False lets the event go on to the machine. While the trade is closed the belt says so, and
  // true keeps the event from going further.
  if (Guilds().isOpenStaminaTrade()) return false;
  ShowBelt("guild_vendingmachine_notopen", 1);
  return true;
}

bool GuildTop::ToCreate(PageEvent&) {
  if (!Guilds().IsGuildProhibit(GuildProhibitType::Create)) return false;
  Guilds().OpenGuildLockMessage();
  return true;
}

bool GuildTop::ToGuildBattle(PageEvent& ev) {
  const auto event = GuildBattleManager::instance()->currentEventTopInfo;
  // The same test that greys the banner, made again because time may have passed since the banner
  // was drawn. Without an event the first part is already false, and the schedules aren't touched.
  const bool isOpen = event && ScheduleSimpleEx::Available(event->schedule) &&
                      !SvTime::Available(int64_t(event->main_schedule.start_time));
  if (!isOpen) return ShowBelt("guildbattle_notopen", 1), true;
  // The id that came with the tap is replaced, so the page gets the battle that is the primary one
  // now.
  ev.id = GuildBattleManager::GetPrimaryGuildBattleID();
  return false;
}

bool GuildTop::ToEventFloodCoop(PageEvent& ev) {
  if (TutorialManager::instance()->CheckContentLock(TutorialType::Event, true)) return true;
  // Without a running event in the cache, ev.id stays as it came.
  if (const auto flood = EventFloodCoopManager::GetAvailableEventFloodCoopEventTopCache()) ev.id = flood->event_topid;
  return false;
}

bool GuildTop::ToRecaptureBattle(PageEvent&) {
  if (TutorialManager::instance()->CheckContentLock(TutorialType::Event, true)) return true;
  const auto event = RecaptureBattleManager::instance()->recaptureBattleCache;
  if (!event || ScheduleSimpleEx::IsOver(event->schedule)) {
    ShowBelt("event_deadline_caution", 0);
  } else {
    // Joining needs the server's answer, so it runs as a task. The move to the battle comes from
    // the event which that task posts, not from the one handled here.
    StartTask(JoinThenRecapture());
  }
  return false;
}

engine::Task<> GuildTop::JoinThenRecapture() {
  // Joined and Closed are the two results that lead to something here; after any other the player
  // simply stays in the hall.
  const GuildManager::InstantJoin result = co_await Guilds().RequestInstantGuildJoin();
  if (result == GuildManager::InstantJoin::Joined) PostEvent("ToChangeRecaptureBattle");
  if (result == GuildManager::InstantJoin::Closed) GuildManager::TellEventIsOver();
}

// The search

void GuildTop::Search() {
  // Who may not join a guild may not search for one either: the lock's message takes the place of
  // the request.
  if (Guilds().IsGuildProhibit(GuildProhibitType::Join)) {
    Guilds().OpenGuildLockMessage();
  } else {
    cmp_GuildSearchInfo->UpdateSearchList(&GuildManager::WarningCallback);
  }
}

void GuildTop::ChooseForSearch(PageEvent& ev) {
  if (ev.name == "LevelDropdown") cmp_GuildSearchInfo->SelectLevelDropdown();
  if (ev.name == "PolicyDropdown") cmp_GuildSearchInfo->SelectPolicyDropdown();
  if (ev.name == "TimeDropdown") cmp_GuildSearchInfo->SelectTimeDropdown();
  if (ev.name == "TermsDropdown") cmp_GuildSearchInfo->SelectTermsDropdown();
  if (ev.name == "InstantDropdown") cmp_GuildSearchInfo->SelectSearchInstantDropdown();
}

// The guild itself

void GuildTop::ChangeGuildMode() {
  GuildManager& guilds = Guilds();
  // Read before guildInfoDrawMode changes, and used for every later choice, so that it keeps
  // telling where the switch leads.
  const bool toInstant = !guilds.IsInstantMode();
  cmp_GuildChat->SetChatManageMode(false);
  guilds.guildInfoDrawMode = toInstant ? GuildTitleMode::Instant : GuildTitleMode::ShowButtons;
  cmp_GuildChat->InitChatList();
  // The round of news ends with UpdateAll, which draws the hall for the new mode. Nothing here
  // waits for it: the marks are updated right away from what the manager holds.
  StartTask(CheckUpdate(true)); // with what is known
  UpdateMarks();
  guilds.topUpdateFlag = GuildManager::TopUpdateFlag::None;
  // Only the way back to the player's own guild fetches it anew; the instant mode makes do with
  // what is known.
  if (!toInstant) UpdateGuild();
  SetGuildBG();
}

void GuildTop::AddExp() {
  if (Guilds().IsInstantMode()) return;
  // Taken before the request, because afterwards the account holds the new sum and the coin page
  // needs both. With 100 before and 130 after, it is given 100 and 130.
  const int64_t oldMoney = UserAccount::instance()->moneyGuild();
  cmp_GuildPointInfo->AddExp(&GuildManager::WarningCallback,
                             {this, [this, oldMoney] { StartTask(ShowGrowth(oldMoney)); }});
}

// The gauge, a new level, then the coins that the player got.
engine::Task<> GuildTop::ShowGrowth(int64_t oldMoney) {
  // The guild is looked up again after the answer, so its rank and exp are the new ones; the old
  // exp comes from the manager.
  const proto::GuildInfo* own = Guilds().myGuildInfo();
  if (!own) co_return;
  const int64_t money = UserAccount::instance()->moneyGuild();
  cmp_GuildSearchInfo->SetGuildPoint(std::to_string(money));
  const int32_t oldExp = Guilds().oldExp, newExp = own->total_exp;
  // The old rank is worked out from the old exp through the rank table, since own already has the
  // new one. The gauge needs both ends to run across a change of rank.
  const int32_t oldRank = GuildRankContainerEx::GetRankByTotalExp(GuildRankContainer::instance(), oldExp);
  {
    // The page is busy until the end of this block, that is until the gauge has run. The pages
    // that follow are opened after the hold is gone.
    const engine::Hold busy = HoldBusy();
    const engine::Answer<bool> filled;
    lnk_GuildTitle->PlayGaugeAnimation({oldRank, oldExp, own->rank, newExp},
                                       {this, [take = filled.Taker()] { take(true); }});
    co_await filled;
  }
  co_await CheckLevelUp();
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(GuildCoinGetStart{oldMoney, money, oldExp, newExp});
  PageManager::instance()->mainContext->Change("GuildCoinGet", ev.obj());
  co_await AwaitReturn();
  // A whole round of news again, for its redraw at the end. The new level isn't told a second
  // time, as CheckLevelUp has cleared the old rank.
  StartTask(CheckUpdate(true));
}

void GuildTop::TellGuildExpInfo() {
  const auto* constants = ServerConstants();
  // Two limits go into the text, and each becomes 0 when its record isn't there.
  const auto given = UserAccount::instance()->GetLimitedPointInfo(LimitedPointType::UserGuildExpNumAddMax, 0);
  PageManager::instance()->OpenSystemMessage(
      Words("guild_exp", 2, given ? given->point_max : 0, constants ? constants->user_guild_exp_point_max : 0));
}

bool GuildTop::BackToShop(PageEvent& ev) {
  // Who didn't come by the shop takes the usual way back. For the others the way back from the
  // shop is set to HomeTop, so that it doesn't lead into the hall again.
  if (!isViaShop_) return false;
  ev.wayBack = {"HomeTop"};
  PageManager::instance()->mainContext->Change("ShopTop", &ev);
  return true;
}
