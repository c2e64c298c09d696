/*
 * Takes a new player through one mission: its button leads into the battle, the result clears it,
 * and a second visit collects the reward.
 */
#include "data/player/DiffResultDataManagerGen.h"
#include "pages/missions/MissionTop.h"
#include "records/player/User.h"
#include "tests/battle/screen/BattlePageTest.h"

namespace {

// What keeps players going.
struct MissionLoopTest : BattlePageTest {
  static constexpr int32_t FirstSteps = 500000001; // the first story is to be cleared

  MissionLoopTest() : BattlePageTest(Player::New) { HaveBeenHome(); }
  // Looks the record up at each call, so it sees what the last answer changed. The mission has to
  // be among the player's, as the result of Find is used unchecked.
  static MissionState State() { return DiffResultDataManagerGen::Current().user_mission().Find(FirstSteps)->state; }
};

TEST_F(MissionLoopTest, AMissionLeadsIntoItsBattleAndHasARewardAfterwards) {
  Open<MissionTop>();
  Tap("tgl_MissionTabs", 0);
  Tap("btn_GetBtn");
  GoToBattle();
  FightToTheEnd();
  SeeResult();
  EXPECT_EQ(State(), MissionState::Clear);
  Tap("btn_NextButton");
  Reach("QuestSelectTop");
  Open<MissionTop>();
  Picture("reward");
  Tap("btn_GetBtn");
  Tap("btn_Button1");
  EXPECT_EQ(State(), MissionState::Received);
}

} // namespace
