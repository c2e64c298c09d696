#include "pages/home/HomeTop.h"

#include <set>

#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/system/Websites.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/menus/Header.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

engine::Task<> HomeTop::OnPretreat(PageEvent& ev) {
  if (RecaptureBattleManager::isValid()) RecaptureBattleManager::instance()->UpdateCache();
  return RoomTop::OnPretreat(ev);
}

engine::Task<> HomeTop::OnInitialize(PageEvent& ev) {
  HideMarks();
  if (PageHistoryDataManager::isValid()) PageHistoryDataManager::instance()->ClearLookupData();
  GameManager::instance()->isCanHomeReturn = true;
  const UISettings& settings = OutGameSettings::instance()->uiSettings;
  if (BackGroundManager::isValid()) {
    BackGroundManager::instance()->LoadImage(OutGameSettings::instance()->bgFadeTime, settings.homeBackGround);
  }
  co_await RoomTop::OnInitialize(ev);
  SetActiveCursor(Home);
  SetActiveButton(Home);
  StartTask(OpenHeader());
}

// The first time it is still being made.
engine::Task<> HomeTop::OpenHeader() {
  co_await engine::Until([] { return Header::isValid() && !PageManager::instance()->headerContext->isChanging; });
  Header::Instance()->OpenByHome(false);
}

void HomeTop::OnChangeActiveUI(int index) {
  for (size_t i = 0; i < go_MessageTexts.size(); i++) {
    Show(go_MessageTexts[i], int(i) == index && index == Home);
  }
}

// Marks, counters and banners show only what somebody has found waiting.
void HomeTop::HideMarks() {
  static const std::set<std::string_view> marks{"go_PanelMissionIcon",
                                                "go_MainStoryCampaignIcon",
                                                "go_EventCarnivalsButtonBase",
                                                "cmp_HomeEventBannerInfo",
                                                "cmp_NoticeBannerInfo",
                                                "cmp_EventBannerInfo",
                                                "cmp_Stamina",
                                                "cmp_RoomOfficeWorkTopInfo",
                                                "go_OfficeWorkSlots",
                                                "go_NormalGachaBadge",
                                                "cmp_RoomGachaBadgeController",
                                                "go_MissionNumBadge",
                                                "go_PresentBadge",
                                                "go_ShopLabel",
                                                "go_GuildBadge",
                                                "go_QuorinCityCampaignIcon",
                                                "go_QuorinCityLabel",
                                                "go_Campain",
                                                "go_MainCampaignLabel",
                                                "go_EventCampaignLabel",
                                                "go_EventBadge",
                                                "go_GrowCampaignLabel",
                                                "go_CoopMax",
                                                "go_CoopBadge",
                                                "go_QuestBadge",
                                                "go_OfficeWorkBadge",
                                                "go_NewStoryBadge",
                                                "go_NewMainStoryLabel",
                                                "go_NewCharaStoryLabel",
                                                "go_NewEventStoryLabel",
                                                "go_NewMainStoryChapterLabel",
                                                "go_NewQuestChapterLabel"};
  for (const engine::RectTransform* shape : Object().GetAllBelow<engine::RectTransform>(true)) {
    engine::SceneObject& mark = shape->Object();
    if (!marks.contains(mark.Name())) continue;
    const bool isLabel = mark.Get<engine::Text>(); // the plate behind it bears no name
    (isLabel ? *mark.Parent() : mark).SetActive(false);
  }
}

void HomeTop::ShowUI(bool isShown) {
  Show(go_Info, isShown);
  Show(go_HomeHideBlocker, !isShown);
}

bool HomeTop::OnEvent(PageEvent& ev) {
  static const std::set<std::string_view> awaited{
      "Banner",     "Change2DLeft",        "Change2DRight",       "ChangeCharaMode",
      "GetStamina", "StoryCampaignBanner", "ToEventCarnivalsIcon"};
  if (ev.name == "BACK_KEY") {
    AskToQuit();
  } else if (ev.name == "HideUI" || ev.name == "HideBlocker") {
    ShowUI(ev.name == "HideBlocker");
  } else if (ev.name == "ToInfo") {
    Utility::ShowWebsite(OutGameSettings::instance()->news, BusyUntilCalled());
  } else if (awaited.contains(ev.name)) {
    PageManager::instance()->OpenComingSoon();
  } else {
    return RoomTop::OnEvent(ev);
  }
  return true;
}
