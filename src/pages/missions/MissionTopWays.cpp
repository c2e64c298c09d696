// Where the mission page leads.

#include "data/tables/MissionTables.h"
#include "data/tables/OpenConditionText.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/text/Format.h"
#include "game/arena/CompetitionManager.h"
#include "game/characters/CardDetail.h"
#include "game/gacha/NewCard.h"
#include "game/guild/GuildManager.h"
#include "game/session/GameManager.h"
#include "game/session/MaintenanceManager.h"
#include "game/shops/PurchaseShopStart.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/missions/MissionTop.h"
#include "pages/missions/PanelMissionCompleteDetail.h"
#include "records/player/Events.h"
#include "records/player/Story.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "shared/menus/HeaderTopics.h"
#include "shared/menus/MenuDoors.h"
#include "ui/navigation/PageManager.h"

namespace {

PageContextBase& MainContext() {
  return *PageManager::instance()->mainContext;
}

// Past the missions, to where the player came from.
std::vector<std::string> WayBack() {
  // Works on a copy, so the history itself stays as it is. "HomeTop", "MissionTop_Quorin" becomes
  // "HomeTop"; if only the mission page was in it, "HomeTop" is put in, so that the way is never
  // empty.
  std::vector<std::string> way = MainContext().history.GetList().datas;
  std::erase(way, "MissionTop_Quorin");
  return way.empty() ? std::vector<std::string>{"HomeTop"} : way;
}

} // namespace

// Leads to where a mission is done. An unknown mission, a closed event, maintenance and a tutorial
// lock all give true, as they are dealt with here. False is left for a destination that names no
// page.
bool MissionTop::Exec(PageEvent& ev) {
  PageManager& pages = *PageManager::instance();
  const auto row = MissionContainer::Find(ev.id);
  if (!row) return true;
  const auto mission = MissionManager::instance()->GetMissionInfo(ev.id, category_);
  const bool isOfEvent = MissionManager::GetMissionIDItems(ev.id).type == int32_t(MissionCategory::Event);
  // Only missions of events are tested for their time, and only if the manager still has them
  // under the chosen tab.
  if (isOfEvent && mission && !UserMissionInfoEx::Available(*mission)) {
    pages.OpenSystemMessageAndChangeHomeTop(Words("event_deadline_caution", 2));
    return true;
  }
  // This asks about the content the mission leads to, whereas IsUnderMaintenance asks about the
  // missions themselves.
  if (MaintenanceManager::instance()->IsSelectContentUnderMaintenance(row->contentType)) {
    ev.name.clear();
    pages.OpenSystemTopMaintenanceContent();
    return true;
  }
  const TutorialType tutorial = TutorialManager::GetContentTutorialType(row->contentType);
  if (tutorial != TutorialType::None && TutorialManager::instance()->CheckContentLock(tutorial, true)) return true;

  const MissionManager::Destination to = MissionManager::GetDestination(row);
  StoryManager& stories = *StoryManager::instance();
  stories.Choose({.battle = stories.workerType(), .event = to.selectEventId});
  return !to.page.empty() && GoTo(ev, to, row->contentType);
}

// The order of the cases counts: the menu and the quest tutorial come first, then a running
// competition, and only then the lock. Everything after the lock can rely on an open destination.
// Each case returns true.
bool MissionTop::GoTo(PageEvent& ev, const MissionManager::Destination& to, ContentType content) {
  if (to.page == "MenuTop") {
    // The menu belongs to the header, so it gets an event and no page is changed.
    PageManager::instance()->headerContext->TopPage()->PostEvent("SwitchMenu");
    return true;
  }
  if (to.page == "QuestSelectTop" && !TutorialManager::IsCompleteSubTutorial(int32_t(HeaderSubTutorial::Home_Quest))) {
    ev.Give(HomeManager::Tab::Quest); // home explains it first
    MainContext().Change("HomeTop", &ev);
    return true;
  }
  // Tried before the lock, so a running competition opens even where isOpen is false. If it isn't
  // running, the usual cases below go on.
  if (content == ContentType::EventCompetition && to.id > 0 && GoToCompetition(to.id)) return true;
  if (!to.isOpen) return TellContentLock(to.id);
  if (content == ContentType::EventRecaptureBattle) {
    // Who joins a guild for it has been away for long: behind the map are the quests.
    const auto leadToQuests = [] { MainContext().history.Replace({"QuestSelectTop"}); };
    Guilds().ChangeRecaptureBattleTop({&Guilds(), leadToQuests});
    return true;
  }
  if (StoryId::GetStoryType(to.id) == StoryType::Event) return GoToEventStory(ev, to);
  // Going back from the new page skips the missions and leads to what lay before them.
  ev.wayBack = WayBack();
  ev.id = to.id;
  MainContext().Change(to.page, &ev);
  return true;
}

bool MissionTop::GoToEventStory(PageEvent& ev, const MissionManager::Destination& to) {
  // The reply comes after this method has returned, so the event is held and the destination
  // copied. True therefore means that the story was asked for, not that the page has changed.
  const PageEvent::Var held(&ev);
  StoryManager::instance()->GetEventStoryTopSend(StoryId::LargeId(to.id),
                                                 {this,
                                                  [held, to] {
                                                    held->wayBack = {"HomeTop"};
                                                    held->id = to.id;
                                                    MainContext().Change(to.page, held.obj());
                                                  }},
                                                 ShowRefusal());
  return true;
}

bool MissionTop::GoToCompetition(int32_t topId) {
  const auto top = MissionManager::GetEventTopCacheInfoToTopID(topId, true);
  // There must be a competition, and one of the two schedules has to be running. False sends GoTo
  // on to its other cases.
  const bool isOn = top && !top->competitions.empty() &&
                    (ScheduleSimpleEx::Available(top->main_schedule) || ScheduleSimpleEx::Available(top->schedule));
  if (!isOn) return false;
  CompetitionManager::instance()->SetCheckContentType(ContentType::EventCompetition);
  // Set before the page changes, so that the choice is already made when the competition page
  // opens.
  CompetitionManager::instance()->selectEventTopid = topId;
  // A fresh event is used instead of the touched one, and it carries the name of this page.
  const PageEvent::Var opening = PageEvent::Make();
  opening->page = hierarchyData->name;
  MainContext().Change("CompetitionTop", opening.obj());
  return true;
}

// What the story still waits for.
bool MissionTop::TellContentLock(int32_t storyId) {
  const StoryManager::Story story = StoryManager::GetStory(storyId);
  // A story that isn't found counts as having no flags. If that yields no text, nothing is shown,
  // yet the touch still counts as handled.
  const std::string text = StoryManager::GetOpenConditionFromStoryId(storyId, story ? story->lock_index_flags : 0);
  if (!text.empty()) PageManager::instance()->OpenSystemMessageBelt(text);
  return true;
}

void MissionTop::GoHomeForDay() {
  // Home is reached from the message's callback, not while it is being opened.
  PageManager::instance()->OpenSystemMessage(Words("mission", 30),
                                             {this, [] { GameManager::instance()->HomeReturn(); }});
}

void MissionTop::GoHomeForEvent() {
  PageManager::instance()->OpenSystemMessage(Words("mission", 31),
                                             {this, [] { GameManager::instance()->HomeReturn(); }});
}

void MissionTop::ToChangeStory() {
  const PageEvent::Var opening = PageEvent::Make();
  opening->name = "ToMainStory";
  MainContext().Change("QuestSelectTop", opening.obj());
}

void MissionTop::ShowEventNotice() {
  const OutGameSettings& settings = OutGameSettings::Current();
  // The path is a pattern from the settings, into which the id of the shown event is put.
  const std::string path = engine::Format(settings.miscSettings.event_info_path, TopId());
  Utility::ShowWebsite(settings.eventInfo, path, BusyUntilCalled());
}

bool MissionTop::ToPanelDetail(PageEvent& ev) {
  // Only adds to the event which panels are meant and returns false. ShowNewCard and
  // ToPurchaseShop do likewise with their own data.
  ev.Give(PanelsOf{TopId()});
  return false;
}

void MissionTop::ToCharaDetail(PageEvent& ev) {
  // Has to be kept here, because ShowNewCard takes the card from this field and not from its
  // event.
  openedCard_ = ev.id;
  ::Open(CardPopup{.cardId = ev.id});
}

// The player has got it there.
bool MissionTop::ShowNewCard(PageEvent& ev) {
  ev.Give(NewCard{openedCard_});
  return false;
}

bool MissionTop::ToPurchaseShop(PageEvent& ev) {
  constexpr int32_t none = -1;
  // With -1 no category is handed on. The purchase check below is made either way.
  if (ev.id != none) ev.Give(PurchaseShopStart{.category = ev.id});
  MenuDoors::CheckPurchase(*this, ev);
  return false;
}
