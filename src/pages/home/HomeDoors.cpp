/*
 * Takes the home page's events and either acts on them at once or turns them into the name of
 * another page. OnEvent asks one handler after another until one returns true, so a handler
 * returning false passes the event on, changed or not. That is how the gifts and the carnival
 * reach their doors: they rewrite the event and let the later handlers open it.
 */
#include "cards/info/ICardInfo.h"
#include "game/room/GiftChoice.h"
#include "game/system/Websites.h"
#include "pages/home/HomeTop.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/menus/MenuDoors.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageWays.h"

// What the player can do at home, and where the doors lead.

bool HomeTop::OnEvent(PageEvent& ev) {
  static const PageActions<HomeTop> actions{
      {"BACK_KEY", &HomeTop::AskToQuit},
      {"Gift", &HomeTop::GiveGift},
      {"RightTab", &HomeTop::ToNextTab},
      {"LeftTab", &HomeTop::ToNextTab},
      {"ToRoomDispatch", &HomeTop::ToOffice},
      {"Change2DRight", &HomeTop::ToNextFavorite},
      {"Change2DLeft", &HomeTop::ToNextFavorite},
      {"ChangeCharaMode", &HomeTop::ToggleCharaMode},
      {"HideUI", &HomeTop::ToggleUI},
      {"HideBlocker", &HomeTop::ToggleUI},
      {"OpenEventDetail", &HomeTop::OpenEventDetail},
      {"ToEventCarnivalsIcon", &HomeTop::ToCarnival},
      {"SelectMissionNotice", &HomeTop::ToNoticedMission},
      {"ToSendMission", &HomeTop::ToMissionAbove},
  };
  IOfficeWorkView* office = IsRoomAlone() ? nullptr : Office(); // what isn't seen hears no keys
  // The order matters: the office view comes first, the page's own actions may rename the event,
  // and only then do the doors look at its name. The notice for what is still to come is the last
  // resort.
  return (office && office->OnEvent(ev)) || actions.Run(*this, ev) || MenuDoors(*this).Open(ev) ||
         RoomTop::OnEvent(ev) || IsComingSoon(*this, ev.name);
}

// In the room

bool HomeTop::IsRoomAlone() const {
  return go_HomeHideBlocker->IsActive();
}

bool HomeTop::GiveGift(PageEvent& ev) {
  const std::shared_ptr<ICardInfo> card = WhoGetsGifts();
  // With no one to receive a gift, true ends the event here and no page opens.
  if (!card) return true;
  ev.Give(GiftsFor{card});
  // The new name is meant for the handlers after this one, which is why false is returned below.
  ev.name = "ToHomeGiftCPItem";
  return false;
}

bool HomeTop::ToNextTab(PageEvent& ev) {
  constexpr int32_t tabs = int32_t(Tab::sizeOf);
  const int32_t step = ev.name == "RightTab" ? 1 : -1;
  if (RoomStageManager::isValid()) {
    // Adding tabs before the remainder keeps it from going negative: from tab 0 a step of -1 gives
    // tabs - 1, the last one. The step is passed too, so the direction isn't lost when wrapping
    // round.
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
  // The stored mode is flipped first, and the next line reads the new value back.
  SetIsHome2DProtoMode(!isHome2DProtoMode());
  StartTask(ChangeCharaMode(isHome2DProtoMode(), true));
  return false;
}

bool HomeTop::ToggleUI(PageEvent& ev) {
  // "HideBlocker" brings the UI back; "HideUI" takes it away.
  ShowUI(ev.name == "HideBlocker");
  return false;
}

// News

bool HomeTop::OpenEventDetail(PageEvent& ev) {
  const OutGameSettings& settings = OutGameSettings::Current();
  Utility::ShowWebsite(settings.eventInfo, engine::Format(settings.miscSettings.event_info_path, ev.id),
                       BusyUntilCalled());
  return false;
}

bool HomeTop::ToNoticedMission(PageEvent&) {
  // While listening, the press does nothing and the notice stays.
  if (isListening()) return false;
  cmp_NoticeTag->Skip(true);
  PostEvent("ToMission");
  return false;
}

bool HomeTop::ToMissionAbove(PageEvent&) {
  PostEvent("ToMission>Global");
  return false;
}

// The first that runs has a shop or a gacha of its own.
bool HomeTop::ToCarnival(PageEvent& ev) {
  const auto& carnivals = Home().eventCarnivalsDatas;
  if (carnivals.empty()) return true;
  const auto& top = *carnivals.front().eventTopInfo;
  const ZunEventType type = top.event_carnivals[0].event_type;
  // Both known types rewrite the event for the doors. Any other type leaves it as it came.
  if (type == ZunEventType::EventCarnivalGacha) {
    ev.name = "ToEventPointGacha";
    ev.id = top.event_topid;
  } else if (type == ZunEventType::EventCarnivalShop) {
    ev.name = "ToShop";
    ev.Give(type);
  }
  return false;
}

// From the page of missions

void HomeTop::GoToMission(int32_t destination) {
  // Destinations count from 1 and tabs from 0, so 1 selects tab 0. Only the stored index is set
  // here; the camera isn't moved.
  if (destination >= 1 && destination <= int32_t(Tab::sizeOf)) {
    Home().selectTabIndex = destination - 1;
  } else if (destination == 6) {
    PostEvent("ToProfileIconInventory");
  } else if (destination == ToGifts) {
    // Goes through OnEvent again, so GiveGift chooses the card just as for a press on the button.
    PostEvent("Gift");
  }
}
