#pragma once

#include "battle/net/MatchingManager.h"
#include "battle/result/InGameBattleResult01.h"
#include "battle/result/InGameBattleResultTop.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/tables/StoryId.h"
#include "engine/device/Input.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"
#include "net/NetworkTmpl.h"
#include "net/action/ActionsvClient.h"
#include "net/action/messages/ActionsvMsgPackGen.h"
#include "shared/story/AdventureTop.h"
#include "tests/pages/PageTest.h"

// Battles on their page, fought as a finger does it.
struct BattlePageTest : PageTest {
  using PageTest::PageTest;

  // The card whose skill the player can choose now.
  static InGameCard* Actor() {
    InGameManager* battle = InGameMediator::manager();
    const InGameActiveCharacter* panel = battle ? PartOf(*battle, &InGameTop::cmp_ActiveCharacter) : nullptr;
    InGameCard* card = panel ? panel->card.Get() : nullptr;
    const bool canChoose = card && card->CanUseSkill() && !card->isRequestingUseSkill && !panel->isDecided;
    return canChoose && panel->canTouch() && !panel->isPlayingSlide() ? card : nullptr;
  }
  static bool IsOver() {
    return !InGameMediator::isValid() || (InGameMediator::manager()->playerGame &&
                                          InGameMediator::manager()->playerGame->gameState >= GameState::End);
  }

  // The battle of a story, up to the first turn.
  void StartStory(int32_t storyId) {
    const auto battle = [storyId] {
      MatchingManager::instance()->CreateRoom(StoryId::GetWorkerType(storyId), {.storyid = storyId}, {});
    };
    StoryManager::instance()->StartStory(storyId, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), true,
                                         {StoryManager::instance().Get(), battle}, {});
    WaitUntil([] { return Actor() != nullptr; });
  }
  void Reach(const std::string& page) {
    WaitUntil([&] { return Front() == page; });
    Settle();
  }

  // As developers do.
  static void Order(const std::string& command) {
    auto* data = ActionsvMsgPackGen::AdminCmd::Get();
    data->str = command;
    NetworkTmpl::iact()->Handler.SendPacket(data);
  }

  void Swipe(const engine::Vector2& from, const engine::Vector2& to) {
    using enum engine::TouchPhase;
    for (const auto& [phase, place] : {std::pair(Began, from), {Moved, to}, {Ended, to}}) {
      engine::Input::Current().TellTouch(0, phase, place);
      PassSeconds(.05);
    }
  }
  void Touch(const engine::SceneObject& object) {
    const auto place = Visitor::PlaceOn(object, engine::Vector2(.5f));
    Swipe(*place, *place);
  }

  // Below the special skill, at the right edge. The second tap on a skill means it.
  void TapAttack() { Tap("cmp_SkillIcons/btn_SkillIcon", 1); }
  void FightToTheEnd() {
    while (!IsOver() && !HasFailure()) {
      WaitUntil([] { return Actor() || IsOver(); });
      if (IsOver()) return;
      TapAttack();
      if (Actor()) TapAttack();
    }
  }

  // What is told before a battle and after it.
  void SkipStory() {
    if (!AdventureTop::IsPlaying()) return;
    AdventureTop::Skip();
    Settle();
  }
  // From the page that tells about a story.
  void GoToTeam() {
    ASSERT_EQ(Front(), "StoryDetail");
    Tap("btn_StaminaUseButton");
    Dismiss("SystemMessage"); // the first time, news of teams
    Settle();
    SkipStory(); // the first time, how teams are made
    ASSERT_EQ(Front(), "DeckQuestTop");
  }
  // And to the first turn.
  void GoToBattle() {
    GoToTeam();
    Tap("btn_Start");
    SkipStory();
    WaitUntil([] { return Actor() != nullptr; });
  }
  // A battle that was won, up to its buttons.
  void SeeResult() {
    Reach("InGameBattleResult");
    const auto& result = On<InGameBattleResultTop>();
    WaitUntil([&result] { return result.go_Tap->IsActive(); });
    Picture("result_1");
    Touch(*result.cmp_Sub01->go_ClearListText); // anywhere will do
    WaitUntil([&] { return result.go_Button->IsActive() || Front() != "InGameBattleResult"; });
    BackTo("InGameBattleResult"); // from a new rank, and what it opens
    WaitUntil([&result] { return result.go_Button->IsActive(); });
    Settle();
    Picture("result_2");
  }
};
