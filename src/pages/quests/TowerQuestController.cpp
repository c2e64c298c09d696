/*
 * Runs the tower part of the quest page, which switches between a list of towers and the floors of
 * one tower. The page's select status tells which of the two is shown, and most decisions here ask
 * it. towers_ must be filled before floors can be chosen, and tower_ and floors_ are set before
 * the page builds the floor list from them. Button events come in through OnEvent, which either
 * handles them here or lets them go on with a corrected id.
 */
#include "pages/quests/TowerQuestController.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "game/guild/GuildManager.h"
#include "game/story/StoryManager.h"
#include "pages/quests/QuestSelectTop.h"
#include "pages/quests/QuestStoryChapterSelectQuestListItem.h"
#include "pages/quests/TowerQuestInfo.h"
#include "pages/quests/TowerQuestLargeListItem.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/quests/QuestChapterScrollList.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

engine::Task<> TowerQuestController::OnMakePage() {
  page.Fade(page.go_AcquiredStar, false);
  page.Fade(page.go_ToggleQuestLevelTop, false);
  // With a focus the page opens straight on the floors. FindTowers has to run first, because
  // MakeFloorSelect falls back to the list of towers when towers_ is empty.
  if (focusId != 0) {
    FindTowers();
    MakeFloorSelect(StoryId::LargeId(focusId));
    OpenFocusedDetail();
  } else {
    MakeTowerSelect(0);
  }
  return {};
}

void TowerQuestController::OnUpdate() {
  if (page.cmp_TowerQuestInfo) page.cmp_TowerQuestInfo->UpdateStamina();
}

// The floors have a template in its place.
void TowerQuestController::LoadBackGround() {
  if (!page.cmp_TowerQuestInfo || !BackGroundManager::isValid()) return QuestCategoryController::LoadBackGround();
  const int32_t id = page.cmp_TowerQuestInfo->defaultBgId;
  const bool isInTower = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  // The sign tells the two views apart: a defaultBgId of 300000109 is passed as it is for the
  // towers and as -300000109 for the floors.
  BackGroundManager::instance()->LoadImage(OutGameSettings::Current().bgFadeTime,
                                           LoadSupportUtility::GetBackGroundAssetPath(isInTower ? -id : id));
}

// Refreshes what is on screen after another page may have changed the progress. towers_ and
// floors_ are not fetched again, so the lists keep their length and order.
engine::Task<> TowerQuestController::OnReturn(PageEvent&) {
  if (page.nowSelectStatus() == QuestSelectTop::SelectStatus::Chapter) {
    page.lst_QuestChapterScrollList->UpdateAllItem();
  } else {
    if (page.cmp_TowerQuestInfo) page.cmp_TowerQuestInfo->UpdateClearInfo(tower_);
    page.lst_QuestList->UpdateAllItem();
  }
  return {};
}

// Gives a story id that holds just the tower, or 0 from the list of towers, which is also what
// OnMakePage takes for no focus.
int32_t TowerQuestController::FocusOnWayBack() const {
  const bool isInTower = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  return isInTower ? StoryId::CreateStoryId(int32_t(StoryType::TowerQuest), tower_, 0, 0) : 0;
}

void TowerQuestController::FindTowers() {
  // Called again whenever the tower list is made, so the old numbers must go first or they would
  // be doubled.
  towers_.clear();
  for (const Detail::SeriesItem& series : StoryManager::instance()->GetTowerQuestSeriesItems()) {
    towers_.push_back(series.llll);
  }
}

// With towers 3, 5 and 8, tower 5 gives 1 and an unknown 4 gives 0. An empty list gives 0 too, so
// check for that before using the result as an index.
int TowerQuestController::IndexOf(int32_t llll) const {
  const auto found = std::ranges::find(towers_, llll);
  return found != towers_.end() ? int(found - towers_.begin()) : 0;
}

void TowerQuestController::MakeTowerSelect(int32_t llll) {
  FindTowers();
  // Read before the status changes below, as afterwards it could no longer tell that the player
  // came from the floors.
  const bool isBack = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  page.UpdateSelectStatus(
      QuestSelectTop::SelectStatus::Chapter,
      {this, [this, llll] {
         page.UpdateChapterInfo();
         if (page.cmp_TowerQuestInfo) page.cmp_TowerQuestInfo->HideTower();
         page.UpdateChapterList(
             int(towers_.size()), "TowerQuestLargeListItem",
             {this, [this](int, QuestChapterScrollListItemBase& card) {
                auto* tower = card.As<TowerQuestLargeListItem>();
                if (!tower) return;
                // The card asks for its tower by index on each update. It reads towers_ itself,
                // not a copy, so that list must not shrink while the cards are in use.
                tower->onGetSeriesItem = {this, [this](int index) { return towers_[size_t(index)]; }};
              }});
         // Coming back from a tower lands on its card; 0 lands on the first one.
         page.lst_QuestChapterScrollList->FocusIndex(IndexOf(llll), true);
         page.CentreChaptersThatFit();
       }});
  // Has to follow UpdateSelectStatus, since LoadBackGround picks the picture by the status.
  if (isBack) LoadBackGround();
}

void TowerQuestController::MakeFloorSelect(int32_t llll) {
  if (towers_.empty()) return MakeTowerSelect(0);
  const int index = IndexOf(llll);
  const bool isOpen = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  // Taken from the list and not from llll, so a tower that is no longer there opens the first one
  // and tower_ matches what is shown.
  tower_ = towers_[size_t(index)];
  floors_ = StoryManager::instance()->GetTowerQuestSmallItems(tower_);
  page.UpdateSelectStatus(QuestSelectTop::SelectStatus::Quest,
                          {this, [this, index] {
                             page.UpdateChapterInfo();
                             if (const auto& info = page.cmp_TowerQuestInfo) {
                               // Arrows appear only where a neighbour exists: of three towers,
                               // index 0 has just the right one and index 2 just the left one.
                               info->ShowTower(tower_, index > 0, size_t(index) + 1 < towers_.size());
                               ZunUIUtility::ShowButtonDisable(info->btn_JVMemberProgress.Get(),
                                                               !GuildManager::isGuildJoined()); // it says why
                             }
                             page.UpdateStageList(int(floors_.size()),
                                                  {this, [this](QuestStoryChapterSelectQuestListItem& floor, int at) {
                                                     if (size_t(at) < floors_.size())
                                                       floor.SetupTowerQuest(floors_[size_t(at)]);
                                                   }});
                             // With the two top floors closed and the third open, the list focuses
                             // index 2.
                             const auto highest = std::ranges::find_if(floors_, &Detail::TowerSmallItem::isOpen);
                             page.lst_QuestList->FocusIndex(int(highest - floors_.begin()), false);
                           }});
  // Moving from one tower to its neighbour keeps the status at Quest, so the background isn't
  // loaded again.
  if (!isOpen) LoadBackGround();
}

bool TowerQuestController::OnEvent(PageEvent& ev) {
  // Built once and shared, which works because the entries name methods and the controller is
  // passed to Run.
  static const PageActions<TowerQuestController> actions{
      {"TowerLarge", &TowerQuestController::OpenTower},
      {"Left", &TowerQuestController::OpenNeighbour},
      {"Right", &TowerQuestController::OpenNeighbour},
      {"GetProgress", &TowerQuestController::OpenProgress},
      {"ToDeckSelect", &TowerQuestController::ChooseStory},
      {"[BACK]", &TowerQuestController::GoBack},
      {"ToTowerQuestJVMemberProgress", &TowerQuestController::OpenMembers}};
  return actions.Run(*this, ev);
}

void TowerQuestController::OpenTower(PageEvent& ev) {
  MakeFloorSelect(ev.id);
}

void TowerQuestController::OpenNeighbour(PageEvent& ev) {
  // At index 0 "Left" gives -1 and at the last tower "Right" gives the size; both are ignored, so
  // the row of towers doesn't wrap around.
  const int index = IndexOf(tower_) + (ev.name == "Left" ? -1 : 1);
  if (index >= 0 && size_t(index) < towers_.size()) MakeFloorSelect(towers_[size_t(index)]);
}

// Renames the event and returns false, so that it goes on as "ToTowerProgress". Among the floors
// the tower is tower_; in the list it is the number that the card's button sent.
bool TowerQuestController::OpenProgress(PageEvent& ev) {
  const bool isInTower = page.nowSelectStatus() == QuestSelectTop::SelectStatus::Quest;
  ev.name = "ToTowerProgress";
  ev.id = StoryId::SeriesId(int32_t(StoryType::TowerQuest), isInTower ? tower_ : ev.id);
  return false;
}

// Ends the event without a guild, after telling why, or without floors. Otherwise it goes on with
// the story id of the first floor in the list, from which the member dialog works out the series.
bool TowerQuestController::OpenMembers(PageEvent& ev) {
  if (!GuildManager::isGuildJoined()) ShowBelt("tower_quest_jv_member_warning", 1);
  if (!GuildManager::isGuildJoined() || floors_.empty()) return true;
  ev.id = floors_.front().storyId();
  return false;
}

// Among the floors, back leads to the towers with this one in focus. In the list of towers the
// event is left to others.
bool TowerQuestController::GoBack(PageEvent&) {
  if (page.nowSelectStatus() != QuestSelectTop::SelectStatus::Quest) return false;
  MakeTowerSelect(tower_);
  return true;
}
