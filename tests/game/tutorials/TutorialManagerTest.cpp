/*
 * Checks how the tutorial manager leads a player through the prologue, the explanations of pages
 * and those of events. The server's side is played with JSON: Receive brings in player data, the
 * manager picks a step or a script from small tables, the script ends at once, and the request
 * that follows is found in requests. Answer then gives the reply. Settle comes before a look at
 * the outcome, as the manager's work isn't over when a call returns.
 */
#include "assets/load/AssetLoadManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/OpenConditionText.h"
#include "game/tutorials/TutorialManager.h"
#include "game/tutorials/TutorialScreens.h"
#include "records/methods/EventGachas.h"
#include "settings/OutGameSettings.h"
#include "shared/download/DownloadManager.h"
#include "tests/app/GameDesk.h"
#include "tests/data/tables/TableMaker.h"

namespace {

// Each script is over as soon as it begins.
struct ShortScripts : TutorialScreens {
  bool IsPlaying() const override { return false; }
  // Keeps the order of a real script: begun, read, ended. lastWords runs before on_end, so
  // whatever it calls meets a manager whose script is still under way. It is emptied before it is
  // called, so a script started from within doesn't run it again.
  void PlayAdventure(int32_t id, const Started& on_start, const Ended& on_end) override {
    on_start();
    read.push_back(id);
    if (const auto last = std::exchange(lastWords, {})) last();
    on_end(true);
  }
  void PlayTutorialAdventure(int32_t id, const Started& on_start, const Ended& on_end) override {
    PlayAdventure(id, on_start, on_end);
  }
  // Goes to the screens that were in use before these.
  void CheckAndLoadInTutorial(const Loaded& callback) override { screens->CheckAndLoadInTutorial(callback); }

  std::vector<int32_t> read;
  std::function<void()> lastWords; // of the next one

  // Must stay above inUse: this takes the former screens before inUse puts this object in their
  // place. The other way round, CheckAndLoadInTutorial would call itself without end.
  TutorialScreens* screens = current; // fetching is as ever
  engine::ScopedValue<TutorialScreens*> inUse{current, this};
};

struct TutorialManagerTest : GameDesk {
  // The tests start on Opening because nothing of the prologue plays while TitleTop is shown.
  TutorialManagerTest() : GameDesk({"TitleTop", "HomeTop", "Opening"}) {
    Login();
    pages->mainContext->Change("Opening");
    Settle();
  }

  // The server leads the player to that step of the prologue.
  void LeadTo(int index) {
    Receive(R"("user_tutorial":[{"modify":[{"play_tutorial_type":1,"play_tutorial_idx":)" + std::to_string(index) +
            "}]}]");
    Settle();
  }
  // The method numbers of the requests noted so far, in the order they were sent.
  std::vector<int> Sent() {
    std::vector<int> methods;
    for (const Request& request : requests) methods.push_back(request.method);
    return methods;
  }

  ShortScripts scripts;
  OutGameSettings& outGame = engine::SceneObject::Create("OutGame").Add<OutGameSettings>();
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  AssetLoadManager& assets = main.Add<AssetLoadManager>();
  DownloadManager& downloads = main.Add<DownloadManager>();
  TutorialManager& tutorials = main.Add<TutorialManager>();
  // A row gives a step, the step after it, the step to go to when skipping, how it goes on, and
  // its script. Step 0 (ClOnly) passes to step 1 without the server; step 1 (NextTutorial) sends a
  // request and waits.
  TableMaker<TutorialFlowContainer> flow{"tutorialflow",
                                         "group,key,next_tutorial_idx,skip_next_tutorial_idx,tutorialNextProtoType,"
                                         "script\n"
                                         "Prologue,0,1,4,ClOnly,100\n"
                                         "Prologue,1,2,4,NextTutorial,101\n"
                                         "Prologue,2,3,4,ClOnlyOrSkipWithHome,102\n"
                                         "Prologue,3,4,4,NextTutorial,103\n"
                                         "Prologue,4,5,5,DownloadTutorial,104\n"};
  // Shop has two rows that differ in param; a call with -1 picks 130.
  TableMaker<SubTutorialContainer> explanations{"subtutorial",
                                                "key,param,page,script\n130,0,Shop,9\n131,2,Shop,10\n132,0,Rune,11\n"};
};

constexpr int NextTutorialMethod = 271, CompleteSubTutorialMethod = 273;

} // namespace

TEST_F(TutorialManagerTest, ContentsAreLockedUntilTheirTutorialIsComplete) {
  EXPECT_FALSE(TutorialManager::IsContentLock(TutorialType::Event)) << "nothing is known yet";
  const TableMaker<OpenConditionTextContainer> texts(
      "openconditiontext", "group,key,openConditionText1,openConditionText2,openConditionText3\nTutorial,10,later,,\n");
  // 64 is bit 6 alone. With it Arena counts as open, while Event is locked.
  Receive(R"("user_tutorial":[{"modify":[{"complete_flag":64}]}])");
  EXPECT_FALSE(TutorialManager::IsContentLock(TutorialType::Arena));
  EXPECT_EQ(TutorialManager::GetContentLockMessage(TutorialType::Event), "later");
  // The last argument decides whether the player is told: the result is true both times, but the
  // message belt opens with true alone.
  EXPECT_TRUE(tutorials.CheckContentLock(TutorialType::Event, false));
  Settle();
  EXPECT_EQ(System(), "");
  EXPECT_TRUE(tutorials.CheckContentLock(TutorialType::Event, true));
  Settle();
  EXPECT_EQ(System(), "SystemMessageBelt");
}

TEST_F(TutorialManagerTest, FlagsOfThePlayer) {
  EXPECT_TRUE(TutorialManager::IsCompleteSubTutorial(7)) << "there is no such explanation";
  EXPECT_FALSE(TutorialManager::IsCompleteSubTutorial(130));
  // Explanation 130 is 2 * 64 + 2, so its flag is bit 2 of the word with index 2, and 1 << 2 is 4.
  // The next one, 131, would be bit 3 and stays unset.
  Receive(R"("user_flag":[{"modify":[{"flag_type":1,"flag_index":2,"flag":4},
             {"flag_type":4,"flag_index":9,"flag":2}]}],"user_event":[{"modify":[{"eventid":5}]}])");
  EXPECT_TRUE(TutorialManager::IsCompleteSubTutorial(130));
  EXPECT_FALSE(TutorialManager::IsCompleteSubTutorial(131));
  EXPECT_TRUE(TutorialManager::IsUnlockUserExpansion(UserExpansionType::OfficeWorkAdd));
  EXPECT_FALSE(TutorialManager::IsUnlockUserExpansion(UserExpansionType::DeckAssistAdd));
  EXPECT_TRUE(TutorialManager::IsPlayedEventSubTutorial(5) && !TutorialManager::IsPlayedEventSubTutorial(6));
}

TEST_F(TutorialManagerTest, StepsFollowEachOtherUntilOneWaitsForTheServer) {
  // Script 100 ends and step 1 follows by itself. Its script 101 ends too, so no tutorial plays
  // any more, but the pages stay blocked until the server answers.
  LeadTo(0);
  EXPECT_FALSE(tutorials.isPlayTutorial());
  EXPECT_TRUE(pages->isBlocking()) << "step 1 is over, its request under way";
  LeadTo(2);
  EXPECT_TRUE(pages->isBlocking()) << "step 3 now, after step 2 has played";
  // A warning from the server has to lift the block, or the player would be stuck on the page.
  SocialsvProtoGen::onWarningRecvCall.Emit(-1, "no");
  EXPECT_FALSE(pages->isBlocking()) << "what is refused can be tried again";

  // The table has no step 9: nothing plays and nothing is blocked, yet the player still counts as
  // being in the prologue.
  LeadTo(9);
  EXPECT_FALSE(pages->isBlocking() || tutorials.isPlayTutorial());
  EXPECT_TRUE(TutorialManager::isPrologue() && TutorialManager::isTutorial());
}

// Whoever is on the way into the game isn't to be held up by it.
TEST_F(TutorialManagerTest, NothingPlaysBelowTheTitle) {
  pages->mainContext->Change("TitleTop");
  Settle();
  // The step arrives while the title is shown and is kept. It plays once the page changes to
  // Opening, without the server sending it again.
  LeadTo(0);
  EXPECT_FALSE(pages->isBlocking());
  pages->mainContext->Change("Opening");
  Settle();
  EXPECT_TRUE(pages->isBlocking()) << "step 1 is over, its request under way";
}

TEST_F(TutorialManagerTest, TheSkippedPrologueEndsAtItsDownload) {
  // 4 is the row with DownloadTutorial, which steps 0 to 3 also name as their target when
  // skipping.
  outGame.tutorial.indexSkipTutorial = 4;
  LeadTo(0);
  tutorials.SkipGoToDownloadTutorial();
  // Drops what the skipping has sent, so the expectation below counts the requests from here on.
  requests.clear();
  tutorials.isSkipTutorial = false;
  LeadTo(3);
  tutorials.NextTutorial();
  EXPECT_EQ(Sent(), std::vector{NextTutorialMethod});
}

TEST_F(TutorialManagerTest, APageIsExplainedOnce) {
  int ended = 0, begun = 0;
  const TutorialManager::Done end(&tutorials, [&] { ended++; });
  const engine::Connection listening = tutorials.onPlaySubTutorial.Connect({&tutorials, [&] { begun++; }});
  // A page without an explanation gives false, but still calls end, so a caller can always go on
  // from there.
  EXPECT_FALSE(tutorials.CheckSubTutorial("HomeTop", -1, end));
  EXPECT_EQ(ended, 1);
  // The script is over after Settle, yet end waits for the server's answer: the count becomes 2
  // after Answer.
  EXPECT_TRUE(tutorials.CheckSubTutorial("Shop", -1, end));
  Settle();
  ASSERT_EQ(Sent(), std::vector{CompleteSubTutorialMethod});
  EXPECT_EQ(requests[0].json, R"({"sub_tutorial_idx":130})");
  Answer(Diff(R"("user_flag":[{"modify":[{"flag_type":1,"flag_index":2,"flag":4}]}])"));
  EXPECT_EQ(ended, 2);
  EXPECT_FALSE(tutorials.CheckSubTutorial("Shop", 2, end));
  EXPECT_EQ(begun, 1);
  EXPECT_FALSE(tutorials.isPlaySubTutorial() || pages->isBlocking());
}

TEST_F(TutorialManagerTest, WhatTheLastWordsOfAnExplanationLeadToIsExplainedAtTheNextVisit) {
  // Called from inside the ending explanation of Shop. The result is true, but Rune's script 11
  // isn't read now; that happens when the page is asked for again.
  scripts.lastWords = [&] { EXPECT_TRUE(tutorials.CheckSubTutorial("Rune")); };
  EXPECT_TRUE(tutorials.CheckSubTutorial("Shop"));
  Settle();
  EXPECT_EQ(scripts.read, std::vector<int32_t>{9});
  EXPECT_TRUE(tutorials.CheckSubTutorial("Rune"));
  Settle();
  EXPECT_EQ(scripts.read, (std::vector<int32_t>{9, 11}));
}

TEST_F(TutorialManagerTest, AnEventIsCompletedOnceHoweverOftenItIsExplained) {
  Receive(R"("event_top_cache":[{"modify":[{"event_topid":3,"sub_tutorials":[{"eventid":5,"scriptid":8}]}]}])");
  std::string seen;
  const TutorialManager::Seen note(&tutorials, [&](bool isSeen) { seen += isSeen ? "yes " : "no "; });
  // There is no top page 4 in the data, so note hears "no" at once.
  tutorials.PlayEventTopTutorial(4, false, {}, note, {});
  tutorials.PlayEventTopTutorial(3, false, {}, note, {});
  Settle();
  ASSERT_EQ(requests.size(), 1u);
  Answer(Diff(R"("user_event":[{"modify":[{"eventid":5}]}])"));
  // The event is now marked as played, so this call gives "no". With true as the second argument
  // the next one shows the explanation again and gives "yes", but sends no second request.
  tutorials.PlayEventTopTutorial(3, false, {}, note, {});
  tutorials.PlayEventTopTutorial(3, true, {}, note, {});
  Settle();
  EXPECT_EQ(seen, "no yes no yes ");
  EXPECT_TRUE(requests.empty());
}
