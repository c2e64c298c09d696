/*
 * Watches over what the game manager does between and after requests. It reads the common part of
 * each reply, keeps a quiet session alive, leads the player home when the server says so, and
 * knows which schedule tags are released. The way home can be put off by holds, which are counted,
 * so the tests check that it opens only when the last is given back. Maintenance of contents and
 * the clearing of stored preferences are covered at the end.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/SceneTables.h"
#include "data/tables/TextTables.h"
#include "game/session/GameManager.h"
#include "game/session/MaintenanceManager.h"
#include "net/login/AuthCode.h"
#include "settings/OutGameSettings.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"

namespace {

struct GameManagerTest : GameDesk {
  GameManagerTest() : GameDesk({"HomeTop", "Shop"}) {
    outGame.activeSendIntervalTime = 100;
    game.RegistCommonResultRecvCall();
    Wait(0);
  }
  void Wait(double seconds) {
    // Passing the time does nothing by itself; the step after it lets the manager notice.
    clock.Pass(seconds);
    Settle(1);
  }
  // Some reply with that common result.
  void Hear(const std::string& result) {
    // Which method is sent doesn't matter, as the manager reads only the common part of the
    // answer.
    SocialsvProtoGen::Send(proto::GetOnceDiffResultAllSendData());
    Answer("\"cmn\":[{" + result + "}]");
  }
  int Sent() const { return requests.empty() ? 0 : requests.back().method; }

  OutGameSettings& outGame = engine::SceneObject::Create("OutGame").Add<OutGameSettings>();
  GameManager& game = engine::SceneObject::Create("Game").Add<GameManager>();
  TableMaker<StringContainer> strings{"string", "group,key,text\ngo_home_datechange,1,a new day\ncommon,5,home\n"};
};

constexpr int Active = 39;

} // namespace

TEST_F(GameManagerTest, KeepsAQuietSessionAlive) {
  Wait(1000);
  EXPECT_TRUE(requests.empty()) << "not before the server has spoken";

  Hear("");
  // Twice 90 is more than the interval of 100, but the reply in between starts the count again.
  Wait(90);
  Hear("");
  Wait(90);
  EXPECT_TRUE(requests.empty()) << "each reply counts as a sign of life";
  game.activeStopFlag = GameManager::Purchase;
  // Now 110 have passed since the last reply. The flag holds the request back without resetting
  // the count, so it goes out as soon as the flag is cleared.
  Wait(20);
  EXPECT_TRUE(requests.empty());
  game.activeStopFlag = 0;
  Wait(1);
  ASSERT_EQ(Sent(), Active);
  Answer("\"cmn\":[{}]");

  Wait(110);
  ASSERT_EQ(Sent(), Active);
  Define("System", {.name = "SystemTopScrollMessage", .className = "BlankPage"});
  SocialsvProtoGen::onErrorRecvCall.Emit(500, "gone", false);
  requests.clear();
  Wait(1000);
  EXPECT_TRUE(requests.empty()) << "until the next good reply";
}

TEST_F(GameManagerTest, TheServerSendsPlayersHome) {
  pages->mainContext->Change("Shop");
  Settle();
  const std::string newDay = R"("result_info":[{"is_home_return":[1],"is_home_return_param":[1]}])";
  engine::Hold stays = GameManager::KeepFromHome();
  Hear(newDay);
  Settle();
  EXPECT_EQ(System(), "") << "not from what must not be left";
  // The call is only put off: the flags remember it while the hold lasts.
  EXPECT_TRUE(game.IsSetNoticeFlag() && game.IsCalledHome());

  stays.GiveBack();
  Hear(newDay);
  Hear(newDay);
  Settle();
  EXPECT_EQ(System(), "SystemEditButtonMessage");
  Close("[CLOSE]");
  EXPECT_EQ(System(), "") << "asked once";
  EXPECT_EQ(Main(), "HomeTop");
  EXPECT_TRUE(game.isDoHomeReturn());
  EXPECT_FALSE(game.IsHomeReturn());

  pages->mainContext->Change("Shop");
  Settle();
  Hear(R"("result_info":[{"is_home_return":[2]}])");
  Settle();
  EXPECT_EQ(System() + Main(), "HomeTop") << "without a word";
}

TEST_F(GameManagerTest, AnOpenQuestionIsAnsweredBeforeAnybodyIsLedHome) {
  pages->mainContext->Change("Shop");
  Settle();
  engine::Hold payment;
  const SystemDialogs::YesNo pay(pages, [&payment](bool isYes) {
    if (isYes) payment = GameManager::KeepFromHome();
  });
  pages->OpenSystemYesNo("buy it?", pay);
  Settle();
  // Set while the dialog is open, so the way home has to wait. The answer takes a hold before the
  // manager acts, and the player stays until the payment gives it back.
  game.SetHomeReturnFlag(IsHomeReturnType::Back);
  Settle();
  Close("[YES]");
  EXPECT_EQ(System() + Main(), "Shop") << "what the answer began goes on";
  payment.GiveBack();
  Settle();
  EXPECT_EQ(Main(), "HomeTop");
}

// Whoever must finish captures the hold, so that it is given back however the work ends.
TEST_F(GameManagerTest, NobodyIsLedHomeUntilAllHaveFinished) {
  const struct {
    const char* how;
    std::function<void()> end;
  } cases[] = {
      {"success", [this] { Answer(""); }},
      {"refusal", [this] { Answer(Warning(-1)); }},
      {"lost callbacks", [this] { requests.clear(); }},
      {"the page is gone",
       [this] {
         // With its owner gone the callback must not run, yet its hold has to be given back all
         // the same.
         engine::DestroyNow(&pages->mainContext->TopPage()->Object());
         Answer("");
       }},
  };
  for (const auto& [how, end] : cases) {
    // Clears the wish left by the case before, or the new Shop page would be left at once.
    game.SetHomeReturnFlag(IsHomeReturnType::None);
    pages->mainContext->Change("Shop");
    Settle();
    game.SetHomeReturnFlag(IsHomeReturnType::Back);
    EXPECT_TRUE(game.IsHomeReturn());
    // A second hold beside the one in the request: giving back this one first shows that a single
    // release isn't enough while another lasts.
    engine::Hold other = GameManager::KeepFromHome();
    SocialsvProtoGen::Send(proto::ActiveSendData(),
                           {pages->mainContext->TopPage(),
                            [stays = GameManager::KeepFromHome()](std::shared_ptr<proto::ActiveReceiveData>) {}},
                           {pages->mainContext->TopPage(), [](int64_t, const std::string&) {}});
    other.GiveBack();
    EXPECT_FALSE(game.IsHomeReturn()) << "the request is under way";
    end();
    Settle();
    EXPECT_TRUE(game.isDoHomeReturn()) << how;
    // The mark of a finished return stays until it is taken away, and would make the next case
    // pass by itself.
    game.SetDoHomeReturnFlag(false);
  }
}

TEST_F(GameManagerTest, TagsAreReleasedByTheScheduleOfTheServer) {
  const TableMaker<ScheduleTagListContainer> tags("scheduletaglist", "key,scheduleVer\nsummer,3\nwinter,7\n");
  Hear(R"("tag_schedule_version":5)");
  // Version 5 covers summer, which asks for 3, but not winter, which asks for 7. An empty tag and
  // one missing from the table count as released. Below, 7 meets 7: the version itself is enough.
  EXPECT_TRUE(game.IsReleasedScheduleTag("") && game.IsReleasedScheduleTag("summer") &&
              game.IsReleasedScheduleTag("?"));
  EXPECT_FALSE(game.IsReleasedScheduleTag("winter"));
  EXPECT_EQ(game.GetScheduleNotReleasedTags(), "winter");
  Hear(R"("tag_schedule_version":7)");
  EXPECT_TRUE(game.IsReleasedScheduleTag("winter"));
}

TEST_F(GameManagerTest, ContentsUnderMaintenanceAreThoseOfTheLastWord) {
  Login();
  const auto& maintenance = engine::SceneObject::Create("Maintenance").Add<MaintenanceManager>();
  const auto isClosed = [&](ContentType type) { return maintenance.IsSelectContentUnderMaintenance(type); };
  // Type 14 comes twice, and its later mode 0 wins over the 1. Type 11 has mode 2, which doesn't
  // close it, and Home isn't named at all.
  Receive(R"("content_maintenance_cache":[{"modify":[{"content_type":15,"mode":1},{"content_type":14,"mode":1},
             {"content_type":14,"mode":0},{"content_type":11,"mode":2}]}])");
  EXPECT_TRUE(isClosed(ContentType::Gacha));
  EXPECT_FALSE(isClosed(ContentType::Shop) || isClosed(ContentType::Coop) || isClosed(ContentType::Home));
}

TEST_F(GameManagerTest, TheStoreIsEmptiedButForWhoPlaysHere) {
  using namespace PlayerPrefsWrapper;
  PlayerPrefsWrapper::DeleteAll();
  settings.serverInfos = {{.name = "one"}, {.name = "two"}};
  ForceUpdateUUID("it's me");
  AuthCode::Set("secret");
  SetIsAgreed(true);
  SetIsFirstTutorial(false);
  PlayerPrefsWrapper::SetAuthCode("two", "2");
  SetInt("DebugGameManager_dummyModel", 3);
  SetInt("gacha_new_badge", 1);
  SetDeckEditSort(4);

  // The player's id, the auth codes of the listed servers, the agreement, the tutorial's state and
  // the debug setting survive. The badge is gone and reads as the given default, and the sort
  // order falls back from 4 to its own default, 8.
  GameManager::ClearPlayerPrefs();
  EXPECT_EQ(GetUuid(), "it's me");
  EXPECT_EQ(AuthCode::Get(), "secret");
  EXPECT_TRUE(GetIsAgreed() && !GetIsLoggedin() && !GetIsFirstTutorial());
  // Server one never had a code, and keeping the others must not create an entry for it.
  EXPECT_EQ(PlayerPrefsWrapper::GetAuthCode("two", "") + (HasAuthCode("one") ? "?" : ""), "2");
  EXPECT_EQ(GetInt("DebugGameManager_dummyModel"), 3);
  EXPECT_EQ(GetInt("gacha_new_badge", -1), -1);
  EXPECT_EQ(GetDeckEditSort(), 8);
  PlayerPrefsWrapper::DeleteAll();
}
