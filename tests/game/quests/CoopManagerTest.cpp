/*
 * Plays the server for coop battles: a test starts something, looks at the request that is
 * waiting, answers it and checks what follows. Callbacks write their names into events, which
 * shows both which one was called and when. The order of requests is the main concern, because a
 * battle that has begun must be ended before the caller hears that it failed. Stamina and its
 * notices are driven by received points alone.
 */
#include "battle/net/CoopRooms.h"
#include "battle/state/InGameMediator.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/decks/DeckManager.h"
#include "game/quests/CoopManager.h"
#include "game/story/StoryManager.h"
#include "records/SvErr.h"
#include "records/methods/Competitions.h"
#include "records/methods/Rooms.h"
#include "records/player/Battles.h"
#include "tests/app/GameDesk.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct CoopManagerTest : GameDesk {
  // Opening the home page may send requests of its own, so they are dropped and Sent() begins
  // empty in each test.
  CoopManagerTest() : GameDesk({"HomeTop", "QuestSelectTop", "EventFloodCoopTop"}) {
    Login();
    pages->mainContext->Change("HomeTop");
    Settle();
    requests.clear();
  }
  // The flag is set through a static method and doesn't go away with the manager, so it is put
  // back for the next test.
  ~CoopManagerTest() override { CoopManager::SetCheckDailyCoopStaminaGet(false); }

  void Points(int type, int point, int extra = 0, int max = 4500) {
    Receive(R"("user_limited_point":[{"modify":[{"type":)" + std::to_string(type) + R"(,"point":)" +
            std::to_string(point) + R"(,"extra_point":)" + std::to_string(extra) + R"(,"point_max":)" +
            std::to_string(max) + "}]}]");
  }
  // The first callback stays empty, and a call of it would leave no note. The notes keep plain
  // pointers, which is fine for string literals but not for texts built on the spot.
  CoopRooms::Callbacks Notes() {
    const auto note = [this](const char* text) {
      return CoopRooms::Done(http, [this, text] { events.push_back(text); });
    };
    const auto warn = [this](const char* text) {
      return Refused(http, [this, text](int64_t, const std::string&) { events.push_back(text); });
    };
    return {{{}, note("cancel"), note("failure"), note("retry"), warn("warning")}, warn("start refused")};
  }
  // Lists the requests still waiting for an answer, oldest first.
  std::vector<int> Sent() {
    std::vector<int> methods;
    for (const Request& request : requests) methods.push_back(request.method);
    return methods;
  }

  engine::SceneObject& main = engine::SceneObject::Create("Main");
  CoopManager& coop = main.Add<CoopManager>();
  StoryManager& stories = main.Add<StoryManager>();
  DeckManager& decks = main.Add<DeckManager>();
  MatchingManager& matching = main.Add<MatchingManager>();
  std::vector<std::string> events;
};

constexpr int StaminaType = 1, CoopStamina = 5, Purchase = 18;
constexpr int StartCoop = proto::StartCoopSendData::Method, SearchRoom = proto::SearchCoopRoomSendData::Method,
              EndCoop = proto::EndCoopSendData::Method, Reserve = proto::ReserveActionsvRoomSendData::Method;

} // namespace

TEST_F(CoopManagerTest, StaminaIsCountedInUnits) {
  // Without any received points both numbers are 0.
  EXPECT_EQ(CoopManager::coopStaminaTotal(), 0);
  EXPECT_EQ(CoopManager::getCoopStaminaBuyRemain(), 0);
  Points(CoopStamina, 800, 99);
  Points(Purchase, 301);
  // A unit is 300 points: 800 + 99 gives 2 and 301 gives 1. Added up first, the 1200 points would
  // make 4.
  EXPECT_EQ(CoopManager::coopStaminaTotal(), 3) << "each is rounded down";
  EXPECT_EQ(CoopManager::coopStaminaPointTotal(), 1200);
  EXPECT_EQ(CoopManager::getCoopStaminaBuyRemain(), 11);
}

TEST_F(CoopManagerTest, ANoticeComesWithEachNewUnit) {
  // One point below the fourth unit, so that a single point more brings a notice.
  Points(CoopStamina, 1199);
  const auto notice = [&](int type, int point) {
    Points(type, point);
    return std::string(coop.isNeedNotice ? "notice" : "") + (coop.isNeedNoticeForce ? "!" : "");
  };
  settings.option.systemNoticeCoopStamina = true;
  EXPECT_EQ(notice(CoopStamina, 1200), "notice");
  EXPECT_FALSE(coop.IsSkipOpenCommonCoopStaminaGet());
  CoopManager::SetCheckDailyCoopStaminaGet(true);
  EXPECT_TRUE(coop.IsSkipOpenCommonCoopStaminaGet());
  // 1499 is still within the unit that began at 1200.
  EXPECT_EQ(notice(CoopStamina, 1499), "");
  const engine::Hold bought = coop.AddMoneyLimitedPoint();
  EXPECT_EQ(notice(CoopStamina, 1800), "") << "it was bought";
  // 4500 is the maximum, which forces the notice although the hold is still alive and the daily
  // check is set.
  EXPECT_EQ(notice(CoopStamina, 4500), "notice!");
  EXPECT_FALSE(coop.IsSkipOpenCommonCoopStaminaGet());
  coop.ClearCoopStaminaGetNotice();
  EXPECT_EQ(notice(StaminaType, 50), "");
  // Stamina falling from 50 to 40 means that some was spent. The coop points are at their maximum,
  // so the notice is forced again.
  EXPECT_EQ(notice(StaminaType, 40), "notice!") << "there is no room for what comes back";
}

TEST_F(CoopManagerTest, AGuestLooksForTheRoomOfTheNextGame) {
  stories.Choose({.battle = WorkerType::Coop});
  // Reserve makes this player a guest, who has to find the host's new room before starting.
  stories.coopToPlay().mode = BattleJoinType::Reserve;
  CoopRooms::RematchCoop(WorkerType::Coop, Notes());
  EXPECT_THAT(Sent(), ElementsAre(StartCoop));
  Answer("");
  // The exchange empties events, so the next check sees new notes only.
  EXPECT_THAT(std::exchange(events, {}), ElementsAre("cancel")) << "there was no room before";

  coop.recentRoomNumber = 77;
  CoopRooms::RematchCoop(WorkerType::Coop, Notes());
  Answer("");
  EXPECT_TRUE(coop.isWaitingRejoinRoom);
  EXPECT_THAT(Sent(), ElementsAre(SearchRoom));
  Answer("", R"({"rooms":[]})");
  // An empty answer is followed by a pause: after 50 steps nothing has been sent, and 20 more
  // bring the next search.
  Settle(50);
  EXPECT_THAT(Sent(), IsEmpty());
  Settle(20);
  EXPECT_THAT(Sent(), ElementsAre(SearchRoom));
  Answer("", R"({"rooms":[{"roomid":9,"passwd":"p","coop":{"coopid":1000201}}]})");
  Settle(2);
  EXPECT_FALSE(coop.isWaitingRejoinRoom);
  EXPECT_THAT(Sent(), ElementsAre(StartCoop));
  EXPECT_EQ(coop.coopId(), 1000201);
  // The room is reserved only after the start was accepted, with the number and password from the
  // search.
  Answer("");
  ASSERT_THAT(Sent(), ElementsAre(Reserve));
  EXPECT_EQ(requests.front().json, R"({"roomid":9,"passwd":"p"})");
  Answer(Warning(-1));
  EXPECT_THAT(std::exchange(events, {}), ElementsAre("start refused"));

  CoopRooms::RematchCoop(WorkerType::Coop, Notes());
  Answer("");
  // Both kinds of warning lead to another search. After the seventh the player gets a message, and
  // closing it is what calls cancel. 70 steps are enough for the pause in between.
  for (int i = 0; i < 7; i++) {
    ASSERT_THAT(Sent(), ElementsAre(SearchRoom)) << i;
    Answer(Warning(i % 2 == 0 ? -1 : int(SvErr::RoomRematchTimeOverWarn)));
    Settle(70);
  }
  EXPECT_EQ(System(), "SystemMessage");
  Close("[OK]");
  EXPECT_THAT(std::exchange(events, {}), ElementsAre("cancel"));
}

TEST_F(CoopManagerTest, NothingStaysBegunForWhoeverHasLeft) {
  // No battle was chosen beforehand, unlike in the next test, so the start that the server
  // accepted has to be undone.
  CoopRooms::StartCoop(WorkerType::Coop, 1000201, 3, Notes());
  Answer("");
  EXPECT_THAT(Sent(), ElementsAre(EndCoop));
  // The caller is told after the answer to EndCoop and not before.
  EXPECT_THAT(events, IsEmpty());
  Answer("");
  EXPECT_THAT(events, ElementsAre("failure"));
  EXPECT_EQ(coop.recentDeckId(), 3);
}

TEST_F(CoopManagerTest, WhoGetsNoRoomPaysNothing) {
  stories.Choose({.battle = WorkerType::Coop});
  stories.coopToPlay().mode = BattleJoinType::Reserve;
  CoopRooms::StartCoop(WorkerType::Coop, 1000201, 3, Notes());
  // The answer records a begun battle, so a refused reservation can't simply be reported: EndCoop
  // goes first and the refusal is passed on after it.
  Answer(Diff(R"("user_play_battle_content":[{"modify":[{"battle_type":2,"state":1}]}])"));
  EXPECT_THAT(Sent(), ElementsAre(Reserve));
  Answer(Warning(-1));
  EXPECT_THAT(Sent(), ElementsAre(EndCoop));
  EXPECT_THAT(events, IsEmpty());
  Answer("");
  EXPECT_THAT(events, ElementsAre("start refused"));
}

TEST_F(CoopManagerTest, AStartThatIsGivenUpLeadsBack) {
  stories.coopToPlay().coopid = 2001203;
  CoopRooms::CancelRetry(WorkerType::EventFloodCoop);
  // No battle is recorded as begun yet, so the way back needs no answer from the server.
  Settle();
  EXPECT_EQ(Main(), "HomeTop EventFloodCoopTop");
  EXPECT_EQ(CoopManager::chosen().coopid, 0);
  EXPECT_FALSE(InGameMediator::isValid());

  Receive(R"("user_play_battle_content":[{"modify":[{"battle_type":2,"state":1}]}])");
  CoopRooms::CancelRetry(WorkerType::Coop);
  EXPECT_THAT(Sent(), ElementsAre(EndCoop));
  // Even if the server refuses to end the battle, the player gets back to the quests after closing
  // the message.
  Answer(Warning(-1));
  Settle();
  EXPECT_EQ(System(), "SystemMessage");
  Close("[OK]");
  EXPECT_EQ(Main(), "HomeTop EventFloodCoopTop QuestSelectTop");
}
