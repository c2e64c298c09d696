#pragma once

#include <memory>
#include <vector>

#include "game/story/StoryItems.h"
#include "pages/quests/EventQuestInfo.h"
#include "pages/quests/QuestCategoryController.h"
#include "records/enums/Home.h"

class QuestBaseButtonListItem;

// Events: a row of those that run, and of a story event its own top, from which its quests and its stories open. All
// others lead to pages of their own. Nothing of an event opens once its time is over.
class EventQuestController : public QuestCategoryController {
 public:
  using QuestCategoryController::QuestCategoryController;

  engine::Task<> OnMakePage() override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnFinalize() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnPageStart() override;
  void LoadBackGround() override;
  int32_t FocusOnWayBack() const override;

 private:
  using EventTop = std::shared_ptr<proto::EventTopCacheInfo>;
  using QuestType = EventQuestInfo::EventQuestType;
  enum class Screen { Events, Top, Quests, Stories };

  static EventTop Selected(); // the event that the player has opened; null for none
  void Enter(Screen screen);
  void ShowHelp() const;

  // The events
  void MakeChapterList(int32_t left = 0); // the event that was left comes into focus
  int IndexOf(int32_t event) const;
  void FillCard(QuestBaseButtonListItem& card, int index);
  bool FocusCard(PageEvent& ev); // false when another one was in focus: then this was all
  bool OpenFlood(PageEvent& ev);
  void OpenCompetition(PageEvent& ev);
  bool OpenLimitedPvp(PageEvent& ev);
  void OpenRecaptureBattle(PageEvent& ev);
  void OpenEventMissions(PageEvent& ev);
  void OpenStoryEvent(PageEvent& ev);

  // One of them
  static void TakeUp(const proto::EventTopCacheInfo& event);
  void MakeEventQuestTop();
  engine::Task<> WelcomePlayer();
  void MakeEventQuestList(QuestType type, bool isImmediately);
  void ShowGauge(QuestType type, bool isImmediately);
  void MakeEventStoryList();
  void ShowUnlock();
  void OpenQuests();
  void ChangeQuestTab(PageEvent& ev);
  void SelectScenario(PageEvent& ev);
  void TellStoryLock(PageEvent& ev);
  void ReceiveStars(PageEvent& ev);
  void OpenCard(PageEvent& ev);
  bool ShowNewCard(PageEvent& ev);
  void OpenInformation();
  bool GoBack(PageEvent& ev);
  engine::Task<> ReadStory(int32_t story_id);

  bool IsInTime(PageEvent& ev);

  Detail::LargeItems events_;
  Screen screen_ = Screen::Events;
  Detail::SmallItems stages_; // or stories: what the list shows
  int32_t newCardId_ = 0;     // that the player is about to get
};
