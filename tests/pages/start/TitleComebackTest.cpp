/*
 * Follows a player who comes back to the title while a battle or story may still be open.
 * TitleComeback works on a real title page, and its Done callback counts in home how often the way
 * home was taken. The server's data is fed in through Receive, and a pending request has to be
 * answered before home changes.
 */
#include "battle/net/MatchingManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "game/arena/CompetitionManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/start/TitleComeback.h"
#include "tests/app/GameDesk.h"

namespace {

struct TitleComebackTest : GameDesk {
  TitleComebackTest() : GameDesk({"TitleTop", "Opening"}) {
    Login();
    pages->mainContext->Change("TitleTop");
    Settle();
    // The title has to have settled first, since TitleComeback is built on the page found here.
    title = pages->mainContext->FindPage<Page>();
    comeback = std::make_unique<TitleComeback>(*title, TitleComeback::Done(network, [this] { home++; }));
    PlayerPrefsWrapper::DeleteAll();
    main.Add<GameManager>();
    main.Add<StoryManager>();
    main.Add<MatchingManager>();
    main.Add<CompetitionManager>();
  }
  ~TitleComebackTest() override { PlayerPrefsWrapper::DeleteAll(); }
  int Sent() const { return requests.empty() ? 0 : requests.back().method; }

  engine::SceneObject& main = engine::SceneObject::Create("Main");
  Page* title;
  std::unique_ptr<TitleComeback> comeback;
  int home = 0;
};

constexpr int ComebackBattle = 55, CancelComebackBattle = 56;

} // namespace

TEST_F(TitleComebackTest, ThePlayerIsAskedAfterSomeStartsInARow) {
  // With a limit of 1 the first start still sends ComebackBattle and raises the count to 1. The
  // second start finds the limit reached, sends nothing and asks.
  Receive(R"("server_const":[{"modify":[{"actionsv_comeback_battle_count":1}]}])");
  comeback->StartComebackInGame();
  EXPECT_EQ(Sent(), ComebackBattle);
  EXPECT_EQ(TitleComeback::comebackInGameCount(), 1);
  requests.clear();

  comeback->StartComebackInGame();
  Settle();
  for (const char* noAnswer : {"", "[BACK]"}) { // the device's key says neither
    if (*noAnswer) Close(noAnswer);
    EXPECT_EQ(System(), "SystemYesNo");
    EXPECT_EQ(Sent(), 0);
  }
  // Declining cancels the battle on the server; after its answer the count is back at 0 and the
  // way leads home.
  Close("[NO]");
  ASSERT_EQ(Sent(), CancelComebackBattle);
  Answer("");
  EXPECT_EQ(home, 1);
  EXPECT_EQ(TitleComeback::comebackInGameCount(), 0);
}

TEST_F(TitleComebackTest, WithoutARoomTheWayLeadsHomeOrIntoThePrologue) {
  // The limit of 3 keeps the question away at this first start, so the answer without a room
  // decides.
  Receive(R"("server_const":[{"modify":[{"actionsv_comeback_battle_count":3}]}])");
  comeback->StartComebackInGame();
  Answer("");
  EXPECT_EQ(home, 1);
  // An unfinished tutorial turns the way to "Opening", and home stays at 1.
  Receive(R"("user_tutorial":[{"modify":[{"play_tutorial_type":1}]}])");
  comeback->OnComebackOutGame();
  Settle();
  EXPECT_EQ(home, 1);
  EXPECT_EQ(Main(), "TitleTop Opening");
}

TEST_F(TitleComebackTest, WhatIsOpenIsEndedFirst) {
  Receive(R"("user_play_battle_content":[{"modify":[{"battle_type":1,"battle_contentid":100010101,"state":2,
             "play_story":[{"state":2}]}]}],"user_story":[{"modify":[{"storyid":100010101}]}])");
  comeback->OnComebackOutGame();
  EXPECT_EQ(home, 0);
  ASSERT_EQ(requests.size(), 1u);
  Answer("");
  EXPECT_EQ(home, 1);

  // The content now has battle type 3, and it too must be ended by a request before home rises to
  // 2.
  Receive(R"("user_play_battle_content":[{"modify":[{"battle_type":3,"battle_contentid":4,"state":3}],"del":[1]}])");
  comeback->OnComebackOutGame();
  ASSERT_EQ(requests.size(), 1u) << "a competition, too";
  Answer("");
  EXPECT_EQ(home, 2);
  EXPECT_FALSE(title->isBusy());
}
