/*
 * Drives the events of the quest page as four screens: a row of cards, one event's top, its quests
 * and its stories. Touches arrive at OnEvent, pass the time check and then reach one method
 * through a table of names. The number of the open event lives in StoryManager, where Selected,
 * the background and the way back read it, so it has to be chosen there before Enter switches
 * screens. The last touched card is kept in the page's visit data, from which the row restores its
 * focus.
 */
#include "pages/quests/EventQuestController.h"

#include <algorithm>
#include <array>

#include "core/text/IsOneOf.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "game/characters/CardDetail.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "game/guild/GuildManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "game/story/PlayerStories.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/quests/QuestBaseButtonListItem.h"
#include "pages/quests/QuestSelectTop.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/menus/Header.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"

// The row of events, and what holds for all that the player does here. EventQuestTop.cpp has what belongs to one event.

namespace {

using EventTop = proto::EventTopCacheInfo;

// What an event is about, and what a touch of its card does.
struct Kind {
  ContentType content;
  std::string_view event;
  bool (*holds)(const EventTop& top);
  bool hasOwnPicture = false; // by the event's number
};
// FindKind takes the first entry that holds, so the order decides for an event with several
// contents: without story content, one with both recapture_battle and competitions counts as
// EventRecaptureBattle. The story entry stands first and therefore excludes flood_coops itself;
// otherwise a flood event with story content would get the story card.
const std::array kinds{
    Kind{ContentType::StoryEvent, "ToEventChapter",
         [](const EventTop& top) {
           return QuestUtility::HasContent(top, ContentType::StoryEvent) && top.flood_coops.empty();
         }},
    Kind{ContentType::EventRecaptureBattle, "CheckRecaptureBattle",
         [](const EventTop& top) { return !top.recapture_battle.empty(); }},
    Kind{ContentType::EventGuildBattle, "ToEventChapter",
         [](const EventTop& top) { return !top.guild_battles.empty(); }},
    Kind{ContentType::EventWorldStepupCount, "ToEventChapter", [](const EventTop& top) { return !top.worlds.empty(); }},
    Kind{ContentType::EventFloodCoop, "ToEventFloodCoop", [](const EventTop& top) { return !top.flood_coops.empty(); },
         true},
    Kind{ContentType::EventLimitedPvp, "ToEventLimitedPvp",
         [](const EventTop& top) { return !top.limited_pvps.empty(); }},
    Kind{ContentType::EventCompetition, "ToEventCompetition",
         [](const EventTop& top) { return !top.competitions.empty(); }, true},
    Kind{ContentType::Mission, "ToNewAdditionalStoryEvent",
         [](const EventTop& top) { return EventTopCacheInfoEx::IsNewAdditionalStoryEvent(&top); }},
};

struct TouchedEvent { // its card is in focus, also when the player comes back to the page
  int32_t event_topid = 0;
};

// Null for an event that has no card of its own kind.
const Kind* FindKind(const std::shared_ptr<EventTop>& top) {
  const auto found = std::ranges::find_if(kinds, [&](const Kind& kind) { return top && kind.holds(*top); });
  return found != kinds.end() ? &*found : nullptr;
}

// Each only once.
std::vector<CampaignManager::CheckContentTypeData> ContentsOf(const Detail::LargeItems& events) {
  std::vector<CampaignManager::CheckContentTypeData> contents;
  for (const Detail::LargeItem& event : events) {
    const Kind* kind = FindKind(PlayerStories::Events().Find(event.llll));
    // Dereferences kind, so it may run only behind the null test in the next condition.
    const auto isListed = [kind](const auto& other) { return other.content_type == kind->content; };
    if (kind && std::ranges::none_of(contents, isListed)) contents.push_back({kind->content});
  }
  return contents;
}

} // namespace

// Its life

engine::Task<> EventQuestController::OnMakePage() {
  StoryManager& stories = *StoryManager::instance();
  page.Fade(page.go_AcquiredStar, false);
  page.Fade(page.go_ToggleQuestLevelTop, false);
  if (page.prevPageName != "InGameBattleResult") stories.prevClearStarNum = -1;
  const bool isStory = StoryId::IsEvent(focusId);
  const bool isChosen = focusId == QuestCategories::SelectedEvent || focusId == QuestCategories::FloodCoopEvent;
  if (focusId > 0 && !isChosen) {
    // Has to come before Selected() below, which reads this choice. A story id is cut down to the
    // event within it, while another number is taken as the event itself; SelectedEvent and
    // FloodCoopEvent keep what StoryManager already holds.
    stories.ChooseEvent(isStory ? StoryId::LargeId(focusId) : focusId);
  }
  if (focusId < 1 || !Selected()) {
    MakeChapterList();
  } else if (isStory && StoryId::MiddleId(focusId) != StoryManager::EVENT_STORY_MIDDLE_NUM) {
    // The focus names a stage here: its kind picks the tab, and its detail opens only if the
    // event's quests have a main schedule. The id of a story goes to the top instead, as does a
    // bare event number.
    MakeEventQuestList(EventQuestInfo::TypeOf(focusId), false);
    if (QuestUtility::CheckContentSchedule(ContentType::EventQuest, stories.selectEventId()).main) OpenFocusedDetail();
  } else {
    MakeEventQuestTop();
  }
  return {};
}

engine::Task<> EventQuestController::OnFinalize() {
  // Enter hides the tabs on an event's own screens, so leaving the page from there has to bring
  // them back.
  Show(page.go_TabBase);
  return {};
}

engine::Task<> EventQuestController::OnReturn(PageEvent& ev) {
  const EventTop event = Selected();
  if (!event || !page.cmp_EventQuestInfo) return {};
  EventQuestInfo& info = *page.cmp_EventQuestInfo;
  if (screen_ == Screen::Quests) {
    page.lst_QuestList->UpdateAllItem();
    info.ShowMoneys(info.eventQuestMenuInfo, event->event_topid);
  } else if (screen_ == Screen::Top) {
    info.ShowTop(*event);
  }
  if (ev.page == "QuestCharacterGetDirection" && newCardId_ != 0) {
    // std::exchange empties newCardId_ as the lambda is made, not when the popup opens, so a
    // second return finds 0 and doesn't show the same card again.
    PageContextBaseEx::PlayInTurn(*PageManager::instance()->mainContext,
                                  {this, [card = std::exchange(newCardId_, 0)] { Open(CardPopup{.cardId = card}); }});
  }
  return {};
}

void EventQuestController::OnPageStart() {
  ShowHelp();
}

void EventQuestController::ShowHelp() const {
  Header* header = Header::Instance();
  if (!header) return;
  header->SetHelp(screen_ == Screen::Events ? HeaderHelp::EventQuest : HeaderHelp::EventScenario);
  const bool isList = screen_ == Screen::Quests || screen_ == Screen::Stories; // what is explained lies behind it
  header->SetSubTutorial(isList ? HeaderSubTutorial::None : HeaderSubTutorial::Quest_Event);
}

void EventQuestController::LoadBackGround() {
  if (screen_ == Screen::Events || !BackGroundManager::isValid()) return QuestCategoryController::LoadBackGround();
  BackGroundManager::instance()->LoadImage(
      OutGameSettings::Current().bgFadeTime,
      LoadSupportUtility::GetEventQuestBackGroundAssetPath(StoryManager::instance()->selectEventId()));
}

// Packs the screen into one number of the form that OnMakePage reads from focusId: 0 for the row,
// a story id for the quests with their open tab, the event's number for its top. The stories give
// the event's number too, so they lead back to the top.
int32_t EventQuestController::FocusOnWayBack() const {
  const int32_t event = screen_ != Screen::Events ? StoryManager::instance()->selectEventId() : 0;
  const bool isInQuests = event != 0 && screen_ == Screen::Quests;
  return isInQuests ? EventQuestInfo::StoryIdOf(event, page.cmp_EventQuestInfo->selectEventQuestType()) : event;
}

EventQuestController::EventTop EventQuestController::Selected() {
  return QuestUtility::GetEventTopCacheInfoToTopID(StoryManager::instance()->selectEventId());
}

// The panel and the tabs are those of the screen.
void EventQuestController::Enter(Screen screen) {
  // Set first, because LoadBackGround and ShowHelp below choose by screen_. The event must be
  // chosen in StoryManager by then as well, since the background is looked up by its number.
  screen_ = screen;
  Show(page.go_TabBase, screen == Screen::Events);
  Show(page.cmp_EventQuestInfo, screen != Screen::Events);
  if (screen != Screen::Events) page.ShowCampaigns({}); // the panel has icons of its own
  LoadBackGround();
  ShowHelp();
}

// The events

void EventQuestController::MakeChapterList(int32_t left) {
  StoryManager::instance()->ChooseEvent(0);
  Enter(Screen::Events);
  events_ = StoryManager::instance()->GetEventLargeItems();
  // Stored before the list is built, since the callback below takes its focus from here. A left of
  // 0 keeps the card touched earlier.
  if (left != 0) page.Visit<TouchedEvent>() = {left};
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Chapter,
                          {this, [this] {
                             page.UpdateChapterInfo();
                             page.ShowCampaigns(ContentsOf(events_));
                             page.UpdateChapterList(int(events_.size()), "QuestEventBtn_0",
                                                    {this, [this](int, QuestChapterScrollListItemBase& card) {
                                                       auto* event = card.As<QuestBaseButtonListItem>();
                                                       if (!event) return;
                                                       event->cbUpdateItem = {this, &EventQuestController::FillCard};
                                                     }});
                             // IndexOf gives 0 for an empty list too, and there would be no card 0
                             // to focus.
                             if (events_.empty()) return;
                             const int touched = IndexOf(page.Visit<TouchedEvent>().event_topid);
                             page.lst_QuestChapterScrollList->FocusIndex(touched, true);
                           }});
}

void EventQuestController::FillCard(QuestBaseButtonListItem& card, int index) {
  if (size_t(index) >= events_.size()) return;
  const Detail::LargeItem& event = events_[size_t(index)];
  const auto top = PlayerStories::Events().Find(event.llll); // perhaps only announced
  const Kind* kind = FindKind(top);
  // Without a kind the card falls back to picture 0 and ToEventChapter. With one, hasOwnPicture
  // chooses: an EventFloodCoop numbered 12 shows picture 12, a StoryEvent its home_iconid. That
  // last branch reads top without a test because FindKind finds a kind only when top is there.
  card.Setup({.contentType = kind ? kind->content : ContentType{},
              .questType = QuestCategory::Event,
              .drawQuestName = top ? top->name : event.title,
              .uniqueImageID = !kind                 ? 0
                               : kind->hasOwnPicture ? event.llll
                                                     : top->home_iconid,
              .eventTopId = event.llll,
              .buttonEvent = std::string(kind ? kind->event : "ToEventChapter"),
              .buttonEventId = event.llll});
}

// An event that isn't in the row gives 0, the same as the first card, so the focus falls back to
// the start.
int EventQuestController::IndexOf(int32_t event) const {
  const auto found = std::ranges::find(events_, event, &Detail::LargeItem::llll);
  return found != events_.end() ? int(found - events_.begin()) : 0;
}

// Remembers the touched event, then compares its place with the focus. With card 0 in focus, a
// touch of card 2 moves the focus and gives false; touched again once it is in focus, it gives
// true and the caller can open it.
bool EventQuestController::FocusCard(PageEvent& ev) {
  page.Visit<TouchedEvent>() = {ev.id};
  QuestChapterScrollList& list = *page.lst_QuestChapterScrollList;
  const int index = IndexOf(ev.id);
  if (index == list.focusIndex) return true;
  list.FocusIndex(index, false);
  return false;
}

bool EventQuestController::OpenFlood(PageEvent& ev) {
  if (!FocusCard(ev)) return true;
  ev.Give(StoryManager::instance()->toPlay().WithEvent(ev.id));
  return false;
}

void EventQuestController::OpenCompetition(PageEvent& ev) {
  if (FocusCard(ev)) page.PostEvent("ToAuction");
}

bool EventQuestController::OpenLimitedPvp(PageEvent& ev) {
  const auto tutorials = TutorialManager::instance();
  // The lock is looked up after the focus test, so a touch that only moves the row doesn't run the
  // check. Without a TutorialManager nothing counts as locked.
  return !FocusCard(ev) || (tutorials && tutorials->CheckContentLock(TutorialType::Arena, true));
}

void EventQuestController::OpenRecaptureBattle(PageEvent& ev) {
  if (FocusCard(ev)) GuildManager::instance()->ChangeRecaptureBattleTop();
}

void EventQuestController::OpenEventMissions(PageEvent& ev) {
  if (FocusCard(ev)) {
    page.PostEvent("ToMission", MissionManager::MakePageEventID(ev.id, MissionCategory::EventPointTotal));
    StoryManager& stories = *StoryManager::instance();
    stories.Choose({.battle = stories.workerType()});
  }
}

void EventQuestController::OpenStoryEvent(PageEvent& ev) {
  constexpr int64_t isFull = -10120006;
  const bool isMeant = FocusCard(ev);
  const auto top = QuestUtility::GetEventTopCacheInfoToTopID(ev.id);
  if (top && !top->guild_battles.empty()) { // it has neither stories nor quests
    if (isMeant) PageManager::instance()->mainContext->Change("GuildBattleTop", &ev);
    return;
  }
  StoryManager& stories = *StoryManager::instance();
  // The event is chosen in StoryManager only in the success callback, so a refused request leaves
  // that choice alone. The id is copied because ev may be gone by then, and the captured hold
  // lasts as long as the callback itself.
  stories.GetEventStoryTopSend(ev.id,
                               {this,
                                [this, busy = page.HoldBusy(), id = ev.id] {
                                  StoryManager::instance()->ChooseEvent(id);
                                  MakeEventQuestTop();
                                }},
                               {this, [this](int64_t code, const std::string& text) {
                                  // The isFull code is passed on as 0 with a text from the tables;
                                  // other codes keep their value and the text that came with them.
                                  page.CommonWarningCallbackWithMaintenance(
                                      code == isFull ? 0 : code,
                                      code == isFull ? Words("arena_battle_check", 30) : text);
                                }});
}

// What the player does

// Nothing but the way to another event is open once this one is over. Its quests end before its pages.
bool EventQuestController::IsInTime(PageEvent& ev) {
  const bool isPlay = IsOneOf(ev.name, "ToEventQuest", "ToDeckSelect", "ToChacarterBonus");
  const bool isDoor = IsOneOf(ev.name, "ToEventChapter", "ToEventLimitedPvp");
  if (screen_ == Screen::Events && !isPlay && !isDoor) return true;
  // A door carries the number of the event it leads to; for the rest it is the one chosen already.
  const int32_t event_topid = isDoor ? ev.id : StoryManager::instance()->selectEventId();
  const Kind* kind = FindKind(PlayerStories::Events().Find(event_topid));
  const auto now = QuestUtility::CheckContentSchedule(kind ? kind->content : ContentType::EventQuest, event_topid);
  // The publish schedule binds whatever gets this far, the main one only play. If the main
  // schedule has ended while the event is still published, ToEventStory passes and ToEventQuest
  // fails.
  if (!QuestUtility::IsAvailablePublishSchedule(now.publish, {}, true)) return false;
  return !isPlay || QuestUtility::IsAvailableMainSchedule(now.main, {}, true, true,
                                                          {this, &EventQuestController::MakeEventQuestTop});
}

bool EventQuestController::OnEvent(PageEvent& ev) {
  static const PageActions<EventQuestController> actions{
      {"ToEventFloodCoop", &EventQuestController::OpenFlood},
      {"ToEventCompetition", &EventQuestController::OpenCompetition},
      {"ToEventLimitedPvp", &EventQuestController::OpenLimitedPvp},
      {"CheckRecaptureBattle", &EventQuestController::OpenRecaptureBattle},
      {"ToNewAdditionalStoryEvent", &EventQuestController::OpenEventMissions},
      {"ToEventChapter", &EventQuestController::OpenStoryEvent},
      {"ToEventQuest", &EventQuestController::OpenQuests},
      {"ToEventQuestCategory", &EventQuestController::ChangeQuestTab},
      {"ToEventStory", &EventQuestController::MakeEventStoryList},
      {"SelectScenario", &EventQuestController::SelectScenario},
      {"LockStory", &EventQuestController::TellStoryLock},
      {"MissionStar", &EventQuestController::ReceiveStars},
      {"ToDeckSelect", &EventQuestController::ChooseStory},
      {"ToCharaDetail", &EventQuestController::OpenCard},
      {"ToGetCharaDetail", &EventQuestController::OpenCard},
      {"ToCharaGetDirection", &EventQuestController::ShowNewCard},
      {"ToEventInfo", &EventQuestController::OpenInformation},
      {"[BACK]", &EventQuestController::GoBack}};
  // The order matters: a failed time check gives true at once and the action isn't run.
  // ToSelectCampaingEvent skips the check and goes straight to the table.
  return (ev.name != "ToSelectCampaingEvent" && !IsInTime(ev)) || actions.Run(*this, ev);
}
