#include "battle/net/MatchingManager.h"
#include "battle/result/InGameBattleResultTop.h"
#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "game/decks/DeckUtility.h"
#include "game/story/StoryManager.h"
#include "tests/pages/PageTest.h"

namespace {

// The battles of a story on the screen, from the first touch to where the result leads.
struct StoryBattlePageTest : PageTest {
  static constexpr int32_t FirstStory = 100010101;

  StoryBattlePageTest() : PageTest(Player::New) {}

  void Start(int32_t storyId) {
    const auto battle = [storyId] {
      MatchingManager::instance()->CreateRoom(WorkerType::Story, {.storyid = storyId}, {});
    };
    StoryManager::instance()->StartStory(storyId, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), true,
                                         {StoryManager::instance().Get(), battle}, {});
    WaitUntil([] { return Actor() != nullptr; });
  }

  // The card whose skill the player can choose now.
  static InGameCard* Actor() {
    InGameManager* battle = InGameMediator::manager();
    const InGameActiveCharacter* panel = battle ? battle->activeCharacter() : nullptr;
    InGameCard* card = panel ? panel->card.Get() : nullptr;
    const bool canChoose = card && card->CanUseSkill() && !card->isRequestingUseSkill && !panel->isDecided;
    return canChoose && panel->canTouch() && !panel->isPlayingSlide() ? card : nullptr;
  }
  static bool IsOver() {
    return !InGameMediator::isValid() || InGameMediator::manager()->playerGame->gameState >= GameState::End;
  }

  void Reach(const std::string& page) {
    WaitUntil([&] { return Front() == page; });
    Settle();
  }

  // Below the special skill, at the right edge.
  void TapAttack() { Tap("cmp_SkillIcons/btn_SkillIcon", 1); }
};

} // namespace

TEST_F(StoryBattlePageTest, IsWonByTouchesAndLeadsToTheNextStory) {
  Start(FirstStory);
  Picture("battle_turn");
  InGameCard& card = *Actor();
  TapAttack();
  EXPECT_EQ(card.skillOrder.command, GameCardSelectSkill::Attack);
  ASSERT_NE(card.skillOrder.targets.FrontCard(), nullptr);
  EXPECT_FALSE(card.skillOrder.targets.FrontCard()->player.isFriendSide());
  Picture("battle_skill");
  TapAttack(); // the second time it is meant

  while (!IsOver() && !HasFailure()) {
    WaitUntil([] { return Actor() || IsOver(); });
    if (IsOver()) break;
    TapAttack();
    if (Actor()) TapAttack();
  }
  Picture("battle_end");
  Reach("InGameBattleResult");
  WaitUntil([this] { return !On<InGameBattleResultTop>().go_Tap || On<InGameBattleResultTop>().go_Tap->IsActive(); });
  Picture("result_1");
  Tap("btn_Tap");
  Reach("CommonLevelUp"); // the first victory brings the second rank
  GoBack();
  WaitUntil([this] { return On<InGameBattleResultTop>().go_Button->IsActive(); });
  Picture("result_2");
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
}

TEST_F(StoryBattlePageTest, IsGivenUpAfterAQuestionAndLeadsToAdvice) {
  Start(FirstStory);
  GoBack();
  EXPECT_EQ(Front(), "InGameYesNo");
  Picture("battle_giveup");
  Tap("btn_Button2");
  EXPECT_EQ(Front(), "InGameTop");
  EXPECT_NE(Actor(), nullptr) << "the battle goes on";
  GoBack();
  Tap("btn_Button1");
  Reach("InGameDefeatTipsScreen");
  Picture("defeat");
  Tap("btn_Next");
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
}
