#pragma once

#include "data/time/SvTime.h"
#include "data/time/UnixTime.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/quests/QuestUtility.h"
#include "records/data/PvpAndRaids.h"
#include "records/player/Events.h"
#include "tests/battle/screen/BattlePageTest.h"
#include "tests/pages/WholeGame.h"

// The cup of limited PvP at any of its hours, as the local server holds it.
struct CupTest : WholeGame<BattlePageTest> {
  static constexpr int32_t event = 5;

  CupTest() { HaveBeenHome(); }

  // So many hours after the beginning of the next cup; later ones are of the same.
  void GoTo(double hours) {
    const auto top = QuestUtility::GetEventTopCacheInfoToTopID(event);
    ASSERT_TRUE(top);
    constexpr int64_t week = 7 * 24 * 60 * 60;
    if (begin_ == 0) begin_ = top->schedule.start_time + week;
    const double passed = (SvTime::NowUniversal() - UnixTime::FromUnixTime(begin_)).TotalHours();
    PassMinutes(int32_t((hours - passed) * 60));
    Restart(); // a new day leads home
    HaveBeenHome();
  }
  // Up to whatever it shows first.
  void OpenCup() {
    LimitedPvp().selectEventTopid = event;
    LimitedPvpManager::ChangeToTop();
    WaitUntil([this] { return Front().starts_with("LimitedPvp"); });
  }
  // All that is told on a visit, up to the page of the cup.
  void HearAll() {
    for (int i = 0; i < 8; i++) {
      Settle();
      if (Front() == "LimitedPvpTop" && !AdventureTop::IsPlaying()) return;
      Picture("heard_" + Front());
      AdventureTop::IsPlaying() ? AdventureTop::Skip() : GoBack();
    }
    FAIL() << "it stays on " << Front();
  }

 private:
  int64_t begin_ = 0; // of the cup
};
