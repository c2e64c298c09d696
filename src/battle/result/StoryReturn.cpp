/*
 * Leads from a battle's result to another page and puts the page history in order, so that
 * stepping back works from there. GoBack chooses the target from the state of the tutorial and
 * from who sent the player to the story; LeaveTo goes to a page that the caller names. Both end in
 * Change, which takes the battle's pages out of the history before it changes the page.
 */
#include "battle/result/StoryReturn.h"

#include <algorithm>

#include "data/tables/StoryId.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "ui/navigation/PageManager.h"

using Ways = PageHistoryDataManager;
using Flag = PageEvent::ChangeControlType;

namespace {

void Change(const std::string& pageName, int32_t storyId, Flag flag) {
  StoryReturn::ForgetBattle();
  const PageEvent::Var ev = PageEvent::Make();
  ev->id = storyId;
  ev->page = "InGameBattleResult";
  ev->SetChangeControlFlag(flag, true);
  ev->SetChangeControlFlag(Flag::ResetMemory, true);
  PageManager::instance()->mainContext->Change(pageName, ev.obj());
}

void ToStoryPage(int32_t storyId) {
  const std::string page = StoryReturn::PageOf(storyId);
  StoryReturn::RepairHistory(page);
  Change(page, storyId, Flag::ResetMemoryOnLow);
}

// False when nobody had sent the player to the story.
bool ToWhoAsked(Ways& ways) {
  const auto* detail = ways.Last<Ways::CharaDetailHistory>();
  switch (ways.newest().backTo) {
    case Ways::BattleResulteBackTo::CharaDetail:
      // The detail was a popup over another page, so the last page of the main history is opened
      // instead of the page of the character.
      if (detail && detail->isDetailPopup) ways.UpdatePageHistory();
      Change(detail && detail->isDetailPopup ? PageManager::mainHistory().last() : "CharacterDetailTop_Quorin", 0,
             Flag::FadeOut);
      ways.Set(&Ways::History::isSendInGameResult, true);
      return true;
    case Ways::BattleResulteBackTo::ItemInventory:
      Change("ItemInventoryTop", 0, Flag::FadeOut);
      ways.Set(&Ways::History::isSendInGameResult, true);
      return true;
    default:
      return false;
  }
}

} // namespace

std::string StoryReturn::PageOf(int32_t storyId) {
  switch (StoryId::GetStoryType(storyId)) {
    case StoryType::Side:
    case StoryType::Chara:
    case StoryType::MainStory:
      return "StoryScenarioTop";
    default:
      return "QuestSelectTop";
  }
}

void StoryReturn::LeaveTo(const std::string& pageName) {
  RepairHistory(pageName);
  Change(pageName, 0, Flag::FadeOut);
}

void StoryReturn::GoBack(int32_t storyId) {
  if (TutorialManager::isPrologue()) return LeaveTo("Opening");
  const engine::Ref<Ways> ways = Ways::instance();
  if (!ways || !ways->isFromLookup()) {
    if (!TutorialManager::isTutorial()) PageManager::mainHistory().Forget("ItemInventoryTop");
    return ToStoryPage(storyId);
  }
  if (TutorialManager::isTutorial()) {
    // Without "HomeTop" in it the emptied history is built anew by RepairHistory, on the way
    // through ToStoryPage.
    PageManager::mainHistory().Clear();
    ToStoryPage(storyId);
  } else {
    StoryManager::instance()->ChooseStory(0);
    if (!ToWhoAsked(*ways)) ToStoryPage(storyId);
  }
  // Comes last because ToWhoAsked still reads these entries.
  ways->RemoveHistoryItemEventData();
}

// A history with "HomeTop" and without "DeckRuneEquip" is kept as it is. Otherwise it is rebuilt:
// for "LimitedPvpOpponent" it becomes "HomeTop", "QuestSelectTop", "LimitedPvpTop", while for
// "StoryScenarioTop" it is "HomeTop" alone.
void StoryReturn::RepairHistory(const std::string& pageName) {
  PageHistory& history = PageManager::mainHistory();
  if (history.Has("HomeTop") && !history.Has("DeckRuneEquip")) return;
  history.Replace({"HomeTop"});
  if (pageName == "HomeTop") return;
  if (pageName != "StoryScenarioTop") history.Push("QuestSelectTop");
  if (pageName == "LimitedPvpOpponent") history.Push("LimitedPvpTop");
}

void StoryReturn::ForgetBattle() {
  PageManager::mainHistory().Forget({"DeckQuestTop", "InGameTop", "InGameBattleResult"});
}
