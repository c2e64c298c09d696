#include <map>

#include "cards/CardManager.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/ShopTables.h"
#include "data/tables/StoryId.h"
#include "engine/text/Numbers.h"
#include "game/arena/ArenaManager.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/home/MenuBadges.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/home/HomeTop.h"
#include "records/player/Story.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/room/RoomChara.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

// What the player can do at home, and where the doors lead.

bool HomeTop::OnEvent(PageEvent& ev) {
  static const PageActions<HomeTop> actions{
      {"BACK_KEY", &HomeTop::AskToLeave},
      {"Gift", &HomeTop::GiveGift},
      {"RightTab", &HomeTop::ToNextTab},
      {"LeftTab", &HomeTop::ToNextTab},
      {"ToRoomDispatch", &HomeTop::ToOffice},
      {"Change2DRight", &HomeTop::ToNextFavorite},
      {"Change2DLeft", &HomeTop::ToNextFavorite},
      {"ChangeCharaMode", &HomeTop::ToggleCharaMode},
      {"HideUI", &HomeTop::ToggleUI},
      {"HideBlocker", &HomeTop::ToggleUI},
      {"ToInfo", &HomeTop::OpenInfo},
      {"OpenEventDetail", &HomeTop::OpenEventDetail},
      {"Banner", &HomeTop::OpenBanner},
      {"EventBanner", &HomeTop::OpenEventBanner},
      {"StoryCampaignBanner", &HomeTop::ToStoryCampaign},
      {"ToCompetitionBanner", &HomeTop::ToCompetitionEvent},
      {"ToCheckQuorinCityPassCampaign", &HomeTop::ToPass},
      {"ToQuorinCityPassShop", &HomeTop::ToPassShop},
      {"ToCampaign", &HomeTop::ToCampaign},
      {"SelectMissionNotice", &HomeTop::ToNoticedMission},
      {"ToArena", &HomeTop::ToArena},
      {"ToStoryScenario", &HomeTop::ToStoryScenario},
  };
  return actions.Run(*this, ev) || PassDoor(ev) || RoomTop::OnEvent(ev);
}

// Doors: what closes them for now, and the tutorial that opens them.

bool HomeTop::PassDoor(PageEvent& ev) {
  struct Door {
    ContentType content{}; // Home: never closed
    TutorialType lesson = TutorialType::None;
  };
  static const std::map<std::string_view, Door> doors{
      {"ToMission", {ContentType::Mission}},
      {"ToShop", {ContentType::Shop}},
      {"ToPresent", {ContentType::Presentbox}},
      {"ToGuild", {ContentType::Guild, TutorialType::Guild}},
      {"ToGrow", {ContentType::StoryGrow, TutorialType::StoryGrow}},
      {"ToEvent", {ContentType::StoryEvent, TutorialType::Event}},
      {"ToTower", {ContentType::StoryTower, TutorialType::StoryTower}},
      {"ToCoop", {ContentType::Coop, TutorialType::Coop}},
      {"ToSelectCampaignMulti", {ContentType::Coop, TutorialType::Coop}},
      {"ToCompetition", {ContentType::EventCompetition, TutorialType::Competition}},
      {"ToArena", {ContentType::Arena, TutorialType::Arena}},
      {"ToRuneTop", {ContentType::Home, TutorialType::ItemRune}},
      {"ToCardOpenRuneSlotList", {ContentType::Home, TutorialType::ItemRune}},
  };
  const auto door = doors.find(ev.name);
  if (door == doors.end()) return false;
  const auto [content, lesson] = door->second;
  if (content != ContentType::Home && MenuBadges::IsShut(content)) {
    ev.name.clear();
    PageManager::instance()->OpenSystemTopMaintenanceContent({}, true);
    return true;
  }
  return lesson != TutorialType::None && TutorialManager::instance()->CheckContentLock(lesson, true);
}

bool HomeTop::ToArena(PageEvent&) {
  return TutorialManager::IsContentLock(TutorialType::Arena) && !ArenaManager::instance()->IsPlayArenaState(true);
}

bool HomeTop::ToStoryScenario(PageEvent& ev) {
  const bool isEvent = StoryType(ev.id) == StoryType::Event;
  if (isEvent && TutorialManager::instance()->CheckContentLock(TutorialType::Event, true)) return true;
  ev.id = StoryId::BookId(ev.id, 0, 0);
  return false;
}

// In the room

bool HomeTop::AskToLeave(PageEvent&) {
  AskToQuit();
  return true;
}

bool HomeTop::GiveGift(PageEvent& ev) {
  const RoomChara* chara =
      RoomStageManager::isValid() ? RoomStageManager::instance()->GetChara(Home().selectTabIndex) : nullptr;
  std::shared_ptr<ICardInfo> card;
  if (!chara || !CardManager::instance()->GetCard(chara->cardID, card)) return true;
  ev.objects.Add(card);
  ev.name = "ToHomeGiftCPItem";
  return false;
}

bool HomeTop::ToNextTab(PageEvent& ev) {
  constexpr int32_t tabs = int32_t(Tab::sizeOf);
  const int32_t step = ev.name == "RightTab" ? 1 : -1;
  if (RoomStageManager::isValid()) {
    RoomStageManager::instance()->ChangeCamera((Home().selectTabIndex + step + tabs) % tabs, step);
  }
  return false;
}

bool HomeTop::ToOffice(PageEvent&) {
  if (RoomStageManager::isValid()) RoomStageManager::instance()->ChangeCamera(int32_t(Tab::OfficeWork));
  return false;
}

bool HomeTop::ToNextFavorite(PageEvent& ev) {
  StepFavorite(ev.name == "Change2DRight");
  return false;
}

bool HomeTop::ToggleCharaMode(PageEvent&) {
  SetIsHome2DProtoMode(!isHome2DProtoMode());
  StartTask(ChangeCharaMode(isHome2DProtoMode(), true));
  return false;
}

bool HomeTop::ToggleUI(PageEvent& ev) {
  ShowUI(ev.name == "HideBlocker");
  return false;
}

// News

bool HomeTop::OpenInfo(PageEvent&) {
  Utility::ShowWebsite(OutGameSettings::instance()->news, BusyUntilCalled());
  return false;
}

bool HomeTop::OpenEventDetail(PageEvent& ev) {
  const OutGameSettings& settings = *OutGameSettings::instance();
  Utility::ShowWebsite(settings.eventInfo, engine::Format(settings.miscSettings.event_info_path, ev.id),
                       BusyUntilCalled());
  return false;
}

void HomeTop::OpenTrailer(int32_t event_topid) {
  const OutGameSettings& settings = *OutGameSettings::instance();
  Utility::ShowWebsite(settings.eventInfo, engine::Format(settings.miscSettings.event_info_trailer_path, event_topid),
                       BusyUntilCalled());
}

bool HomeTop::ToNoticedMission(PageEvent&) {
  cmp_NoticeTag->Skip(true);
  PostEvent("ToMission");
  return false;
}

// Banners. The server's lead to a page of the web, or into the game.

bool HomeTop::OpenBanner(PageEvent& ev) {
  const auto& banners = UserManager::instance()->banners;
  if (size_t(ev.id) >= banners.size()) return true;
  const proto::BannerInfo banner = banners[size_t(ev.id)];
  if (!banner.open_url.empty() && !banner.open_url[0].empty()) {
    WebViewSetting page = OutGameSettings::instance()->homeBanner;
    page.url = banner.open_url[0];
    Utility::ShowWebsite(page, BusyUntilCalled());
  } else if (!banner.content.empty() && banner.content[0].type == ContentType::Purchase) {
    return ToPurchase(ev, "ToPurchaseShop");
  } else {
    OpenBannerContent(banner);
  }
  return true;
}

void HomeTop::OpenBannerContent(const proto::BannerInfo& banner) {
  if (banner.content.empty()) return;
  const auto& [type, param] = banner.content[0];
  const bool isQuest = type == ContentType::StoryMainQuest || type == ContentType::StoryMainAnimeQuest;
  const bool isStory = type == ContentType::StoryMainStory, isGacha = type == ContentType::Gacha;
  if (!isQuest && !isStory && !isGacha) return;
  const PageEvent::Var ev = PageEvent::Make();
  if (isQuest) ev->name = "ToMainStory";
  if (isGacha) ev->id = engine::ParseInt(param).value_or(0);
  if (!isGacha) {
    const auto story = StoryManager::GetStory(StoryManager::instance()->selectStoryId);
    if (!story || !UserStoryInfoEx::IsOpen(*story)) ev->name = "LockStory";
  }
  if (PageHistoryDataManager::isValid()) PageHistoryDataManager::instance()->ClearLookupData();
  PageManager::instance()->mainContext->Change(isQuest   ? "QuestSelectTop"
                                               : isStory ? "StoryScenarioTop"
                                                         : "GachaTop",
                                               ev.obj());
}

const HomeManager::EventData* HomeTop::BannerEvent(int32_t index) const {
  const auto& events = Home().homeBannerEventDatas.list;
  return index >= 0 && index < events.Count() ? &events.datas[size_t(index)].value : nullptr;
}

bool HomeTop::OpenEventBanner(PageEvent& ev) {
  const HomeManager::EventData* event = BannerEvent(ev.id);
  if (TutorialManager::instance()->CheckContentLock(TutorialType::Event, true) || !event) return true;
  const auto& top = *event->eventTopInfo;
  const int32_t id = top.event_topid;
  if (event->isTrailer) {
    OpenTrailer(id);
  } else if (EventTopCacheInfoEx::IsEventFloodCoopEvent(&top)) {
    PostEvent("ToSelectEventFloodCoop", id);
  } else if (EventTopCacheInfoEx::GetEventContentType(top) == ContentType::StoryEvent) {
    StoryManager::instance()->GetEventStoryTopSend(
        id,
        {this,
         [this, id] {
           StoryManager::instance()->selectEventId = id;
           PostEvent("ToSelectEvent");
         }},
        {this, [this](int64_t code, const std::string& text) { CommonWarningCallback(code, text); }});
  } else {
    PageManager::instance()->OpenComingSoon();
  }
  return false;
}

bool HomeTop::ToStoryCampaign(PageEvent& ev) {
  const HomeManager::EventData* event = BannerEvent(ev.id);
  if (!event) return true;
  PostEvent("ToMission",
            MissionManager::MakePageEventID(event->eventTopInfo->event_topid, MissionCategory::EventPointTotal));
  return false;
}

bool HomeTop::ToCompetitionEvent(PageEvent& ev) {
  const HomeManager::EventData* event = BannerEvent(ev.id);
  if (event && event->isTrailer) {
    OpenTrailer(event->eventTopInfo->event_topid);
    ev.name.clear();
    return true;
  }
  PostEvent("ToCompetition", ev.id);
  return false;
}

// What is sold

bool HomeTop::ToPass(PageEvent& ev) {
  if (HomeManager::IsExpiredSeasonPass(SeasonPassType::QuorinCity)) return ToPurchase(ev, "ToQuorinCityPassShop");
  PostEvent("ToCampaign", 1);
  return true;
}

bool HomeTop::ToPassShop(PageEvent& ev) {
  constexpr int32_t passes = 2; // a tab of the shop
  ev.ints.Clear();
  ev.ints.Add(passes);
  return false;
}

// Only the server knows whether the player may buy. The first time he tells his age.
bool HomeTop::ToPurchase(PageEvent&, const std::string& shopEvent) {
  const engine::Hold busy = HoldBusy();
  PurchaseShopManager::instance()->SendCheck(
      {this, [this, shopEvent,
              busy] { PostEvent(PurchaseShopManager::instance()->isAgeVerified() ? shopEvent : "ToAgeVerification"); }},
      {this,
       [this, busy](int64_t code, const std::string& text) { CommonWarningCallbackWithMaintenance(code, text); }});
  return true;
}

bool HomeTop::ToCampaign(PageEvent& ev) {
  ev.ints.Add(ev.id);
  return false;
}

// From the page of missions

int32_t HomeTop::ToMissionDestinationEventIdFromMissionItemContentParam(const std::string& param) {
  static const std::map<std::string_view, int32_t> places{
      {"Story", 1}, {"Character", 2}, {"Home", 3}, {"Quest", 4}, {"OfficeWork", 5}, {"CharaFav", 6}, {"Gift", 7}};
  const auto place = places.find(param);
  return place != places.end() ? place->second : 0;
}

void HomeTop::GoToMission(int32_t destination) {
  if (destination >= 1 && destination <= int32_t(Tab::sizeOf)) {
    Home().selectTabIndex = destination - 1;
  } else if (destination == 6) {
    PostEvent("ToProfileIconInventory");
  } else if (destination == 7) {
    SetIsHome2DProtoMode(false);
    PostEvent("Gift");
  }
}
