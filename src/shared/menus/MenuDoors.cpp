/*
 * Decides where the buttons and banners of the menu and home lead, and whether they open at all.
 * Open runs the handler for the event's name first and then StaysShut, which refuses for
 * maintenance or for a tutorial not yet done. A handler may change the event and let it go on,
 * post a new one to page_, change the main context directly or show a website. Where the server
 * must answer first, the way continues in a callback bound to the page. LeadBackHome and
 * CheckPurchase serve other pages too, the header among them.
 */
#include "shared/menus/MenuDoors.h"

#include <map>

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "engine/text/Numbers.h"
#include "game/arena/ArenaManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildManager.h"
#include "game/home/MenuBadges.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/shops/PurchaseShopStart.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/tweens/TweenGroup.h"

bool MenuDoors::Open(PageEvent& ev) {
  static const PageActions<MenuDoors> actions{
      {"ToInfo", &MenuDoors::OpenInfo},
      {"Banner", &MenuDoors::OpenBanner},
      {"EventBanner", &MenuDoors::OpenEventBanner},
      {"StoryCampaignBanner", &MenuDoors::ToStoryCampaign},
      {"ToCompetitionBanner", &MenuDoors::ToCompetitionEvent},
      {"ToCheckQuorinCityPassCampaign", &MenuDoors::ToPass},
      {"ToQuorinCityPassShop", &MenuDoors::ToPassShop},
      {"ToArena", &MenuDoors::ToArena},
      {"ToStoryScenario", &MenuDoors::ToStoryScenario},
  };
  // True ends the event here. A name can stand in both tables, as ToArena does, and then StaysShut
  // still has its say after the handler returned false.
  return actions.Run(*this, ev) || StaysShut(ev);
}

void MenuDoors::LeadBackHome(const Page& menu, PageEvent& ev) {
  const PageData::TransitionData* way = menu.hierarchyData->pageData->FindTransition(ev.name);
  const PageSceneData* scene = nullptr;
  const PageData* page = nullptr;
  // Fills scene and page. Without a transition both stay null and the event is left unchanged.
  if (way) PageManager::GUIDToName(way->nextPage, scene, page);
  // Popups and pages of other contexts keep their usual way back; only a full page in the main
  // context is made to return to HomeTop.
  const bool isInPlace = page && !page->popup && scene->contextID() == PageManager::instance()->mainContext->id;
  if (isInPlace) ev.wayBack = {"HomeTop"};
}

void MenuDoors::Unlock(const std::string& unlockKey, const engine::Ref<engine::SceneObject>& guildLock,
                       const engine::Callback<void()>& cb_end) {
  TweenGroup* group = guildLock ? guildLock->Get<TweenGroup>() : nullptr;
  // cb_end must still run when there is nothing to unlock, as the caller may be waiting for it.
  if (unlockKey != "Guild" || !group) return cb_end();
  // The lock is shown before IsActive is asked below; it can still be inactive then if something
  // above it is hidden.
  Show(guildLock);
  group->SetEnabled(true);
  const engine::Callback<void()> opened(group, [guildLock, cb_end] {
    Hide(guildLock);
    cb_end();
  });
  // Out of sight nothing moves, and so nothing would end.
  guildLock->IsActive() ? group->PlayTweens(opened) : opened();
}

// What closes them for now, and the tutorial that opens them.
bool MenuDoors::StaysShut(PageEvent& ev) {
  struct Door {
    ContentType content{}; // Home: never closed
    TutorialType lesson = TutorialType::None;
  };
  // A door without a lesson is shut by maintenance alone, one with Home by its tutorial alone. A
  // name missing here is never held back, so a new door that can be shut needs an entry.
  static const std::map<std::string_view, Door> doors{
      {"ToMission", {ContentType::Mission}},
      {"ToShop", {ContentType::Shop}},
      {"ToPresent", {ContentType::Presentbox}},
      {"ToGuild", {ContentType::Guild, TutorialType::Guild}},
      {"ToOffice", {ContentType::OfficeRoom, TutorialType::OfficeRoom}},
      {"ToGrow", {ContentType::StoryGrow, TutorialType::StoryGrow}},
      {"ToEvent", {ContentType::StoryEvent, TutorialType::Event}},
      {"ToTower", {ContentType::StoryTower, TutorialType::StoryTower}},
      {"ToCoop", {ContentType::Coop, TutorialType::Coop}},
      {"ToSelectCampaignMulti", {ContentType::Coop, TutorialType::Coop}},
      {"ToSelectMultiRscueRoomList", {ContentType::Coop, TutorialType::Coop}},
      {"ToCompetition", {ContentType::EventCompetition, TutorialType::Competition}},
      {"ToArena", {ContentType::Arena, TutorialType::Arena}},
      {"ToEventPointGacha", {ContentType::Gacha}},
      {"ToRuneTop", {ContentType::Home, TutorialType::ItemRune}},
      {"ToCardOpenRuneSlotList", {ContentType::Home, TutorialType::ItemRune}},
  };
  const auto door = doors.find(ev.name);
  if (door == doors.end()) return false;
  const auto [content, lesson] = door->second;
  // Maintenance goes before the tutorial. Its refusal also empties the name, so that the event
  // can't lead on behind the window.
  if (content != ContentType::Home && MenuBadges::IsShut(content)) {
    ev.name.clear();
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
    return true;
  }
  return lesson != TutorialType::None && TutorialManager::instance()->CheckContentLock(lesson, true);
}

bool MenuDoors::ToArena(PageEvent&) {
  // Stops the event only when the arena is open, its tutorial is still locked and ArenaManager
  // refuses. Under maintenance it returns false on purpose, so that StaysShut can show the
  // maintenance window.
  return !MenuBadges::IsShut(ContentType::Arena) && TutorialManager::IsContentLock(TutorialType::Arena) &&
         !ArenaManager::instance()->IsPlayArenaState(true);
}

bool MenuDoors::ToStoryScenario(PageEvent& ev) {
  // The id arrives as a StoryType and leaves as a book id, so the type has to be read before it is
  // overwritten below.
  const bool isEvent = StoryType(ev.id) == StoryType::Event;
  if (isEvent && TutorialManager::instance()->CheckContentLock(TutorialType::Event, true)) return true;
  ev.id = StoryId::BookId(ev.id, 0, 0);
  return false;
}

void MenuDoors::OpenInfo() {
  Utility::ShowWebsite(OutGameSettings::Current().news, page_.BusyUntilCalled());
}

// Banners. The server's lead to a page of the web, or into the game.

void MenuDoors::OpenBanner(PageEvent& ev) {
  const auto& banners = UserManager::instance()->banners;
  // The cast covers both ends: an id of -1 becomes a huge number and fails the same test as one
  // past the end.
  if (size_t(ev.id) >= banners.size()) return;
  const proto::BannerInfo banner = banners[size_t(ev.id)];
  // A web address wins over content: a banner with both opens the website. Content is used only
  // without an address, and purchases among it go through their own check.
  if (!banner.open_url.empty() && !banner.open_url[0].empty()) {
    // Everything but the url comes from the settings, in a copy that leaves them unchanged.
    WebViewSetting web = OutGameSettings::Current().homeBanner;
    web.url = banner.open_url[0];
    Utility::ShowWebsite(web, page_.BusyUntilCalled());
  } else if (!banner.content.empty() && banner.content[0].type == ContentType::Purchase) {
    ToPurchase("ToPurchaseShop");
  } else {
    OpenBannerContent(banner);
  }
}

void MenuDoors::OpenBannerContent(const proto::BannerInfo& banner) {
  if (banner.content.empty()) return;
  const auto& [type, param] = banner.content[0];
  const bool isQuest = type == ContentType::StoryMainQuest || type == ContentType::StoryMainAnimeQuest;
  const bool isStory = type == ContentType::StoryMainStory, isGacha = type == ContentType::Gacha;
  if (!isQuest && !isStory && !isGacha) return;
  const PageEvent::Var ev = PageEvent::Make();
  if (isQuest) ev->name = "ToMainStory";
  // A param of "12" gives gacha 12, one that is no number gives 0.
  if (isGacha) ev->id = engine::ParseInt(param).value_or(0);
  if (!isGacha) {
    const auto story = StoryManager::GetStory(StoryManager::instance()->selectStoryId());
    // For quests this replaces the ToMainStory set above. A story that can't be found counts as
    // locked.
    if (!story || !UserStoryInfoEx::IsOpen(*story)) ev->name = "LockStory";
  }
  if (PageHistoryDataManager::isValid()) PageHistoryDataManager::instance()->ClearLookupData();
  const std::string page = isQuest ? "QuestSelectTop" : isStory ? "StoryScenarioTop" : "GachaTop";
  PageContextBase& context = *PageManager::instance()->mainContext;
  // It may be open, with another tab or another gacha: then it hears of it once it is in front.
  if (PageBase* open = isStory ? nullptr : context.FindPage(page)) {
    open->PostEvent(isQuest ? "ToSelectCampaignMain" : "ToGacha", ev->id);
  }
  context.Change(page, ev.obj());
}

void MenuDoors::OpenEventBanner(PageEvent& ev) {
  const HomeManager::EventData* event = HomeManager::instance()->homeBannerEventDatas.Find(ev.id);
  // The lock is asked before the event is tested, so it is checked even for an id that no banner
  // has.
  if (TutorialManager::instance()->CheckContentLock(TutorialType::Event, true) || !event) return;
  if (!event->isTrailer) return OpenEvent(event->eventTopInfo);
  OpenTrailer(event->eventTopInfo->event_topid);
}

void MenuDoors::OpenEvent(const std::shared_ptr<proto::EventTopCacheInfo>& event) {
  const int32_t id = event->event_topid;
  // Has to come before the switch, as these events are told by their own test and not by their
  // content type.
  if (EventTopCacheInfoEx::IsEventFloodCoopEvent(event.get())) {
    page_.PostEvent("ToSelectEventFloodCoop", id);
    return;
  }
  const PageEvent::Var ev = PageEvent::Make();
  switch (EventTopCacheInfoEx::GetEventContentType(*event)) {
    case ContentType::StoryEvent:
      OpenStoryEvent(id);
      break;
    case ContentType::EventLimitedPvp:
      // A locked arena leaves the switch without changing the page.
      if (TutorialManager::instance()->CheckContentLock(TutorialType::Arena, true)) break;
      ev->id = id;
      PageManager::instance()->mainContext->Change("LimitedPvpTop", ev.obj());
      break;
    case ContentType::EventRecaptureBattle:
      Guilds().ChangeRecaptureBattleTop();
      break;
    case ContentType::EventGuildBattle:
      ev->id = id;
      PageManager::instance()->mainContext->Change("GuildBattleTop", ev.obj());
      break;
    default: // the banners of the others lead nowhere
      break;
  }
}

void MenuDoors::OpenStoryEvent(int32_t event_topid) {
  // The callback takes the page and not this, so the answer doesn't need this MenuDoors to be
  // alive still. The page hears of the event only after its data has come.
  Page* page = &page_;
  StoryManager::instance()->GetEventStoryTopSend(
      event_topid, {page, [page, event_topid] { page->PostEvent("ToSelectEvent", event_topid); }}, page->ShowRefusal());
}

void MenuDoors::OpenTrailer(int32_t event_topid) {
  const OutGameSettings& settings = OutGameSettings::Current();
  Utility::ShowWebsite(settings.eventInfo, engine::Format(settings.miscSettings.event_info_trailer_path, event_topid),
                       page_.BusyUntilCalled());
}

void MenuDoors::ToStoryCampaign(PageEvent& ev) {
  const HomeManager::EventData* event = HomeManager::instance()->homeBannerEventDatas.Find(ev.id);
  // The id carries both the event and the mission category, so that ToMission can open at the
  // right place. An unknown event does nothing.
  if (event) page_.PostEvent("ToMission", MissionManager::MakePageEventID(ev.id, MissionCategory::EventPointTotal));
}

void MenuDoors::ToCompetitionEvent(PageEvent& ev) {
  const HomeManager::EventData* event = HomeManager::instance()->homeBannerEventDatas.Find(ev.id);
  // Unlike in ToStoryCampaign an unknown event still goes on to ToCompetition; only a trailer is
  // sent to the website.
  if (event && event->isTrailer) {
    OpenTrailer(event->eventTopInfo->event_topid);
  } else {
    page_.PostEvent("ToCompetition", ev.id);
  }
}

// What is sold

bool MenuDoors::ToPass(PageEvent& ev) {
  // A pass that still runs leads to its campaign, and true ends the original event. An expired one
  // leads to the shop instead.
  if (!HomeManager::IsExpiredSeasonPass(SeasonPassType::QuorinCity)) {
    page_.PostEvent("ToCampaign", 1);
    return true;
  }
  ev.name = "ToQuorinCityPassShop";
  // The start of the shop must be in the event before CheckPurchase holds it. The new name comes
  // first too, because the check may replace it with ToAgeVerification.
  ToPassShop(ev);
  CheckPurchase(page_, ev);
  return false;
}

bool MenuDoors::ToPassShop(PageEvent& ev) {
  constexpr int32_t passes = 2; // a tab of the shop
  ev.Give(PurchaseShopStart{.category = passes});
  return false;
}

void MenuDoors::CheckPurchase(Page& page, PageEvent& ev, const std::function<void(PageEvent& ev)>& onAllowed) {
  // The answer comes after this call has returned, so the callbacks hold on to the event and keep
  // the page busy until then.
  const PageEvent::Var held(&ev);
  engine::Hold busy = page.HoldBusy();
  PurchaseShopManager::instance()->SendCheck(
      {&page,
       [held, busy, onAllowed] {
         if (!PurchaseShopManager::instance()->isAgeVerified()) held->name = "ToAgeVerification";
         // Runs after the age check, also when that has renamed the event, so the caller has the
         // last word on the name.
         if (onAllowed) onAllowed(*held.obj());
       }},
      {&page, [&page, held, busy](int64_t code, const std::string& text) {
         // A failed check empties the name, so the event leads nowhere. The page stays busy until
         // the warning calls back.
         held->name.clear();
         page.CommonWarningCallbackWithMaintenance(code, text, {&page, [busy]() mutable { busy.GiveBack(); }});
       }});
}

void MenuDoors::ToPurchase(const std::string& shopEvent) {
  Page* page = &page_;
  const engine::Hold busy = page->HoldBusy();
  // There is no event to hold here, so the outcome is posted as a new one: shopEvent if the age is
  // verified, otherwise ToAgeVerification.
  PurchaseShopManager::instance()->SendCheck(
      {page,
       [page, shopEvent, busy] {
         page->PostEvent(PurchaseShopManager::instance()->isAgeVerified() ? shopEvent : "ToAgeVerification");
       }},
      page->ShowRefusalWithMaintenance());
}
