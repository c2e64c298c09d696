#include "battle/net/CoopRooms.h"
#include "battle/result/InGameBattleResultTop.h"
#include "game/decks/DeckUtility.h"
#include "game/quests/CoopManager.h"
#include "tests/battle/screen/BattlePageTest.h"

// A battle of several players on the screen. Where nobody comes, the server plays the others.
struct CoopBattlePageTest : BattlePageTest {
  void Start() {
    CoopManager::instance()->mode = BattleJoinType::Matching;
    CoopRooms::StartCoop(WorkerType::Coop, 1000101, DeckUtility::GetDeckTypeSelectDeckID(DeckType::Common), {});
    WaitUntil([] { return Actor() != nullptr; });
  }
};

TEST_F(CoopBattlePageTest, IsFoughtWithOthersAndOffersAnother) {
  Start();
  Picture("coop_turn");
  Tap("btn_MultiDeck");
  Picture("coop_deck");
  FightToTheEnd();
  Reach("InGameBattleResult");
  const auto& result = On<InGameBattleResultTop>();
  WaitUntil([&result] { return result.go_Button->IsActive(); });
  Settle();
  Picture("coop_result");
  Tap("btn_RematchButton");
  EXPECT_EQ(Front(), "InGameRematch");
  Picture("coop_rematch");
  Tap("btn_Button2");
  EXPECT_EQ(Front(), "InGameBattleResult");
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  EXPECT_FALSE(InGameMediator::isValid());
}
