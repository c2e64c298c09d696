/*
 * Makes sure that one page event can carry records of different types side by side: each type
 * writes to and reads from the same object, and writing one leaves the other in place.
 */
#include "game/quests/QuestDetail.h"
#include "game/quests/ToPlay.h"
#include "ui/navigation/PageEvent.h"

namespace {

TEST(ToPlayTest, TravelsBehindWhateverElseAPageIsOpenedWith) {
  const PageEvent::Var ev = PageEvent::Make();
  // An event that nobody has written to yields no ToPlay.
  EXPECT_FALSE(ToPlay::Of(*ev.obj()));
  QuestDetail{.workerType = WorkerType::Coop, .isItemRoute = true}.Write(*ev.obj());
  ToPlay{.battle = WorkerType::Coop}.Write(*ev.obj());
  ToPlay{.battle = WorkerType::Story, .story = 100010101}.Write(*ev.obj()); // the last word counts
  EXPECT_TRUE(QuestDetail::Of(*ev.obj()).isItemRoute);
  const auto toPlay = ToPlay::Of(*ev.obj());
  ASSERT_TRUE(toPlay);
  EXPECT_EQ(toPlay->battle, WorkerType::Story);
  EXPECT_EQ(toPlay->story, 100010101);
}

} // namespace
