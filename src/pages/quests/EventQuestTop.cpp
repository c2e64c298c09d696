/*
 * Leads the player through one event: its top, its list of quests and its list of stories, with
 * screen_ telling which of them is shown. Each of the three builders asks Selected() first and
 * falls back to the chapter list when there is no event; then it enters its screen and hands
 * UpdateSelectStatus a callback that fills the page. The quest and story lists share stages_, and
 * the story rows' events carry an index into it, so it has to match what is on display. Coroutines
 * look at screen_ again after a wait, because the player may have gone elsewhere by then.
 */
#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "game/characters/CardDetail.h"
#include "game/events/CharacterBonusList.h"
#include "game/events/CharacterBonusManager.h"
#include "game/gacha/NewCard.h"
#include "game/quests/QuestUtility.h"
#include "game/session/GameManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/quests/EventQuestController.h"
#include "pages/quests/QuestSelectTop.h"
#include "records/player/Events.h"
#include "records/player/Story.h"
#include "settings/OutGameSettings.h"
#include "shared/story/StoryPlay.h"
#include "shared/story/StoryScenarioScenarioItem.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

// One event: its top, its quests and its stories.

// Its top

void EventQuestController::MakeEventQuestTop() {
  const EventTop event = Selected();
  if (!event) return MakeChapterList();
  TakeUp(*event);
  Enter(Screen::Top);
  page.cmp_EventQuestInfo->ShowTop(*event);
  Hide(page.go_AcquiredStar); // with the list that it belongs to
  // The callback takes nothing of the event with it; WelcomePlayer, which it starts last, asks
  // Selected() anew.
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Quest, {this, [this] {
                                                                  page.UpdateChapterInfo();
                                                                  page.SetupListNoticeLabel(false);
                                                                  Hide(page.go_SelectQuestTop);
                                                                  StartTask(WelcomePlayer());
                                                                }});
}

// What the player does from now on is for this event: its cards count more.
void EventQuestController::TakeUp(const proto::EventTopCacheInfo& event) {
  StoryManager::instance()->ChooseBattle(WorkerType::Story);
  CharacterBonusManager::instance()->UpdateBonus(event.event_topid);
}

// The event's first story comes by itself until it is read, then what there is to explain. A refusal leads home: asked
// for again it would keep the event shut.
engine::Task<> EventQuestController::WelcomePlayer() {
  const EventTop event = Selected();
  if (!event) co_return;
  const GameManager& game = *GameManager::instance();
  // Outside the main period of the event, or while the player is on a forced way home, the top
  // stands there without story or explanation.
  const bool isOpen = QuestUtility::CheckContentSchedule(ContentType::EventQuest, event->event_topid).main.has_value();
  if (!isOpen || game.homeReturnFlag() != IsHomeReturnType::None) co_return;
  StoryManager& stories = *StoryManager::instance();
  const Detail::SmallItems told = stories.GetSmallItems(StoryType::Event, EventQuestInfo::StoryEventOf(*event),
                                                        StoryManager::EVENT_STORY_MIDDLE_NUM);
  // Only the last entry of the list is looked at, so the event's first story has to stand there.
  // Its state must be exactly Open, and an empty list is skipped before back() is called.
  if (!told.empty() && told.back()->state == StoryState::Open && !StoryPlay::WasRefused(told.back()->storyid)) {
    co_await ReadStory(told.back()->storyid);
    // Reading can take long. If the player is no longer on the top, neither the redraw nor the
    // explanation may touch the page.
    if (screen_ != Screen::Top) co_return;
    page.cmp_EventQuestInfo->ShowTop(*event);
  }
  // Runs once the tutorial call is through, whether or not it told anything. The list of bonus
  // characters has precedence if it was open; only otherwise does the card come back that the
  // player had been looking at.
  const auto explained = [this](bool wasTold) {
    if (wasTold) LoadBackGround(); // a stage of its own takes it away
    const auto* card = PageHistoryDataManager::instance()->LeftAbove(page.hierarchyData->name);
    if (page.Visit<CharacterBonusList>().isOpen) {
      page.PostEvent("ToChacarterBonus");
    } else if (card) { // whom the player had looked at before they went for something, perhaps for what invites them
      // Kept beside the popup because ShowNewCard hands this card on later.
      newCardId_ = card->selectCharaID;
      Open(CardPopup{.cardId = newCardId_});
    }
  };
  TutorialManager::instance()->PlayEventTopTutorial(*event, false, {}, {this, explained}, {});
}

void EventQuestController::OpenInformation() {
  const OutGameSettings& settings = OutGameSettings::Current();
  // The page stays busy until the website calls back, so the player can't start anything else on
  // it meanwhile.
  Utility::ShowWebsite(settings.eventInfo,
                       engine::Format(settings.miscSettings.event_info_path, StoryManager::instance()->selectEventId()),
                       page.BusyUntilCalled());
}

void EventQuestController::OpenCard(PageEvent& ev) {
  // Only this event changes the remembered card. With other names the popup opens all the same,
  // and ShowNewCard still gives the card remembered before.
  if (ev.name == "ToGetCharaDetail") newCardId_ = ev.id;
  Open(CardPopup{.cardId = ev.id});
}

bool EventQuestController::ShowNewCard(PageEvent& ev) {
  // An id other than 0 means that the event brings its own card. The remembered one is dropped for
  // good then, so a later event with id 0 gets nothing from here either.
  if (ev.id != 0) newCardId_ = 0; // a star's reward brings somebody else
  if (newCardId_ != 0) ev.Give(NewCard{newCardId_});
  return false;
}

// Goes up one level at a time: from quests or stories to the top, from the top to the list of
// events. In that list it answers false and leaves the step back to others.
bool EventQuestController::GoBack(PageEvent&) {
  if (screen_ == Screen::Events) return false;
  StoryManager& stories = *StoryManager::instance();
  if (screen_ != Screen::Top) {
    MakeEventQuestTop();
  } else {
    // Read before Choose, which gets a selection that names a battle type but no event. The id
    // then goes to MakeChapterList, which can tell from it which event was left.
    const int32_t left = stories.selectEventId();
    stories.Choose({.battle = stories.workerType()});
    // Resets the star count, so that the one from this event isn't carried over to the next.
    stories.prevClearStarNum = -1;
    MakeChapterList(left);
  }
  return true;
}

// Its quests

void EventQuestController::OpenQuests() {
  MakeEventQuestList(QuestType::Normal, true);
}

void EventQuestController::ChangeQuestTab(PageEvent& ev) {
  const auto type = QuestType(ev.id);
  // A locked tab is never switched to; the player is told the condition instead, provided there is
  // a text for it.
  if (!page.cmp_EventQuestInfo->IsLockSelectQuestListTab(type)) return MakeEventQuestList(type, true);
  // StoryIdOf gives the number that the group starts from, and its first stage is one higher: with
  // 5000 the condition of 5001 is asked for.
  const int32_t first = EventQuestInfo::StoryIdOf(StoryManager::instance()->selectEventId(), type) + 1;
  const std::string why = StoryManager::GetOpenConditionFromStoryId(first, 0);
  if (!why.empty()) PageManager::instance()->OpenSystemMessageBelt(why);
}

void EventQuestController::MakeEventQuestList(QuestType type, bool isImmediately) {
  const EventTop event = Selected();
  if (!event) return MakeChapterList(); // it has ended meanwhile
  StoryManager& stories = *StoryManager::instance();
  const int32_t id = event->event_topid, first = EventQuestInfo::StoryIdOf(id, type), mm = StoryId::MiddleId(first);
  // Done again here although the top does it too, since the selection and the card bonus must
  // belong to this event whenever its quests are listed.
  TakeUp(*event);
  stages_ = stories.GetEventSmallItems(id, mm, type != QuestType::Normal);
  // The call above asks with true for a boss, this one with false for the same id and group, and
  // the results are joined in that order. Two entries from the first and three from the second
  // make five rows, the first two at index 0 and 1.
  if (type == QuestType::Boss) { // of all difficulties
    const Detail::SmallItems usual = stories.GetEventSmallItems(id, mm, false);
    stages_.insert(stages_.end(), usual.begin(), usual.end());
  }
  Enter(Screen::Quests);
  page.Fade(page.go_AcquiredStar, true);
  // The event and the type are copied into the callback, so it draws what was asked for even if
  // the selection changes before it runs.
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Quest, {this, [this, event, type, isImmediately] {
                                                                  page.UpdateChapterInfo();
                                                                  page.cmp_EventQuestInfo->ShowQuestList(*event, type);
                                                                  ShowGauge(type, isImmediately);
                                                                  ShowStages(stages_, 501);
                                                                }});
}

// Reads the progress anew at each call, which is why ReceiveStars can use it to bring the stars up
// to date after a reward.
void EventQuestController::ShowGauge(QuestType type, bool isImmediately) {
  const int32_t id = StoryManager::instance()->selectEventId();
  page.ShowStars({.id = StoryId::BookId(EventQuestInfo::StoryIdOf(id, type)),
                  .isHard = type == QuestType::Hard,
                  .progress = EventQuestInfo::ProgressOf(id, type)},
                 isImmediately);
}

void EventQuestController::ReceiveStars(PageEvent& ev) {
  // The event carries no quest type, so it is taken from the tab on display. The callback keeps
  // that type for the gauge it redraws.
  const QuestType type = page.cmp_EventQuestInfo->selectEventQuestType();
  const int32_t first = EventQuestInfo::StoryIdOf(StoryManager::instance()->selectEventId(), type);
  TakeStarReward(StoryId::BookId(first), type == QuestType::Hard, ev.id,
                 {this, [this, type] { ShowGauge(type, true); }});
}

// Its stories

void EventQuestController::MakeEventStoryList() {
  const EventTop event = Selected();
  if (!event) return MakeChapterList(); // while the player was reading
  // Asked for afresh each time, since reading a story changes the states. ReadStory relies on this
  // when it comes back here.
  stages_ = StoryManager::instance()->GetSmallItems(StoryType::Event, EventQuestInfo::StoryEventOf(*event),
                                                    StoryManager::EVENT_STORY_MIDDLE_NUM);
  Enter(Screen::Stories);
  page.Fade(page.go_AcquiredStar, false);
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Quest,
                          {this, [this, event] {
                             page.UpdateChapterInfo();
                             page.cmp_EventQuestInfo->ShowStoryList(*event);
                             // Looks into stages_ when a row is drawn and not into a copy. A row
                             // whose index is past the end stays as it is, and so does one with a
                             // negative index, which turns into a huge number in the cast.
                             const auto fill = [this](StoryScenarioScenarioItem& story, int index) {
                               if (size_t(index) < stages_.size()) story.Setup(stages_[size_t(index)]);
                             };
                             page.UpdateQuestList<StoryScenarioScenarioItem>(
                                 int(stages_.size()), "StorySectionSelectListItem", this, fill, 502);
                             // Comes after the list is filled, because it focuses a row and
                             // searches the rows for it.
                             ShowUnlock();
                           }});
}

// The story that has just opened, or else the first new one.
void EventQuestController::ShowUnlock() {
  StoryManager& stories = *StoryManager::instance();
  // The id is taken and set to 0 in one step, so the effect plays once and not again when the list
  // is next built.
  const int32_t opened = std::exchange(stories.unlockEffectStoryId, 0);
  const auto story = std::ranges::find_if(stages_, [opened](const auto& one) {
    // With an id only that story will do: if it isn't in this list, nothing is focused, even when
    // another story is new.
    return opened != 0 ? one->storyid == opened : UserStoryInfoEx::IsNew(*one);
  });
  if (story == stages_.end()) return;
  const int index = int(story - stages_.begin());
  page.lst_QuestList->FocusIndex(index, true);
  if (opened == 0) return;
  for (const auto& item : page.lst_QuestList->GetItemList()) {
    // The position in GetItemList need not be that of the story, so the row is found by the index
    // it shows at present.
    auto* row = item && item->nowIndex == index ? item->As<StoryScenarioScenarioItem>() : nullptr;
    if (!row) continue;
    // BusyUntilCalled is evaluated as the callback is made, so the page is busy from here until
    // the effect ends and calls shown.
    row->UnlockItem({this, [shown = page.BusyUntilCalled()] {
                       shown();
                       StoryManager::instance()->ShowAdded({});
                     }});
  }
}

void EventQuestController::TellStoryLock(PageEvent& ev) {
  if (size_t(ev.id) >= stages_.size()) return;
  const auto& story = stages_[size_t(ev.id)];
  const std::string why = StoryManager::GetOpenConditionFromStoryId(story->storyid, story->lock_index_flags);
  if (!why.empty()) PageManager::instance()->OpenSystemMessageBelt(why);
}

void EventQuestController::SelectScenario(PageEvent& ev) {
  // The row's event is not enough to go by; the story itself must be open. The index is checked
  // first, as stages_ may be shorter than the list the event came from.
  if (size_t(ev.id) >= stages_.size() || !UserStoryInfoEx::IsOpen(*stages_[size_t(ev.id)])) return;
  // The id is passed by value, so ReadStory keeps it even though it replaces stages_ on its way.
  StartTask(ReadStory(stages_[size_t(ev.id)]->storyid));
}

engine::Task<> EventQuestController::ReadStory(int32_t story_id) {
  StoryManager& stories = *StoryManager::instance();
  // A local of the coroutine: it lasts through every wait below and ends with it on each way out.
  const engine::Hold stays = GameManager::KeepFromHome();
  stories.isShowSideStory = true;
  if (!co_await StoryPlay::Read(page, story_id)) co_return;
  LoadBackGround(); // the story has taken it away
  co_await StoryPlay::ShowRewards(page);
  stories.isShowSideStory = false;
  stories.ChooseStory(0);
  // WelcomePlayer calls this from the top as well. It ends here then, and the caller redraws the
  // top itself.
  if (screen_ != Screen::Stories) co_return;
  // The list is rebuilt before OfferNext, which needs stages_ with the states after the reading.
  MakeEventStoryList();
  if (screen_ == Screen::Stories) StoryPlay::OfferNext(page, stages_, story_id); // else the event has ended
}
