/*
 * Leads the player through login bonuses: the board with its stamp, the reward, a choice where
 * there is one, and the way home. Most tests clear otherLoginBonusList, add their own bonuses with
 * Wait and only then change to the page, which shows one waiting bonus after another. The ten-day
 * test takes its bonuses from the server's answers instead and compares them from day to day.
 * Since stamps and dialogs take their time, tests wait for a page to come to the front rather than
 * for a fixed moment.
 */
#include "app/start/Visitor.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "pages/missions/LoginBonus.h"
#include "pages/missions/LoginBonusIcon.h"
#include "pages/missions/LoginBonusItemSelection.h"
#include "pages/missions/LoginBonusList.h"
#include "pages/missions/LoginBonusView.h"
#include "records/methods/Account.h"
#include "records/methods/Home.h"
#include "shared/dialogs/CommonItemGet.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

namespace {

using Layout = LoginBonusLayoutType;

struct LoginBonusTest : PageTest {
  LoginBonusTest() { HaveBeenHome(); }
  // Bonuses that the server might have told of.
  static void Wait(Layout layout, size_t days, int32_t received) {
    // The id is new for each call, which keeps two waiting bonuses apart. The number received
    // includes today: with 3, the third icon gets its stamp. Day n gives n of Money, so a reward's
    // number tells which day it belongs to.
    proto::LoginBonusInfo bonus{
        .login_bonus_id = ++id, .imageid = 2, .layout_type = layout, .received_total = received};
    for (size_t day = 1; day <= days; day++) {
      bonus.bonuses.push_back({.day = int32_t(day), .rewards = {{.type = RewardType::Money, .num = int32_t(day)}}});
    }
    UserManager::instance()->SetupLoginBonuses({bonus});
  }
  // A stamp takes its time, though nothing is busy meanwhile.
  void Reach(const std::string& page) {
    // Gives up after sixty rounds, so that a page that never comes fails the check below instead
    // of blocking the test.
    for (int i = 0; i < 60 && Front() != page; i++) Settle();
    EXPECT_EQ(Front(), page);
  }
  void SkipToTheBonusAtHome() {
    UserManager& user = *UserManager::instance();
    // Fresh home data and an emptied list leave just the two bonuses below. LoginBonus shows the
    // first, which is skipped; the Normal one is left for home to give.
    user.getHomeData = std::make_shared<proto::GetHomeReceiveData>();
    user.otherLoginBonusList.Clear();
    Wait(Layout::Screenful, 7, 3);
    Wait(Layout::Normal, 7, 3);
    Open<LoginBonus>([] { PageManager::instance()->mainContext->Change("LoginBonus"); }).PostEvent("Skip");
  }
  // Shared by all tests of the fixture and raised before use, so the first bonus gets 1001 and no
  // later one repeats it.
  static inline int32_t id = 1000;

  // Marks tell whether there are more days before and after those that are seen.
  void ScrollsDayByDay(LoginBonusView& page) {
    const auto& marks = page.cmp_bonusListC2->go_ScrollBtns;
    // Asks the objects anew at each call, since the marks change with every step to the right.
    const auto seen = [&marks] { return std::pair(marks[0]->IsActiveSelf(), marks[1]->IsActiveSelf()); };
    EXPECT_EQ(seen(), std::pair(false, true));
    page.PostEvent("Right");
    Settle();
    EXPECT_EQ(seen(), std::pair(true, true));
    // With the step above these make five: days 1 and 2 are seen at first, days 6 and 7 at the
    // end, where nothing follows.
    for (int i = 0; i < 4; i++) {
      page.PostEvent("Right");
      Settle();
    }
    EXPECT_EQ(seen(), std::pair(true, false)) << "two of seven are seen at once";
  }
};

TEST_F(LoginBonusTest, StampsTheDayAndGivesItsReward) {
  UserManager::instance()->otherLoginBonusList.Clear();
  // Two bonuses wait, at day 3 of 7 and at day 2 of 5, so the reward dialog has to come twice
  // before home does.
  Wait(Layout::Screenful, 7, 3);
  Wait(Layout::ScreenfulMultiple, 5, 2);
  auto& page = Open<LoginBonus>([] { PageManager::instance()->mainContext->Change("LoginBonus"); });
  Picture("board");
  page.PostEvent("Next");
  Reach("SystemItemGet");
  // Icons count from 0, so index 2 is day 3, which is today. Its reward is three of Money, hence
  // the "×3" below.
  const auto* today = page.cmp_bonusListDefault->lnk_BonusIcons[2]->GetBelow<LoginBonusIcon>(true);
  EXPECT_TRUE(today->go_Get->IsActiveSelf()) << "its stamp";
  EXPECT_TRUE(On<CommonItemGet>().txt_ItemName->GetText().ends_with("×3"));
  Picture("reward");
  Tap("btn_Button1");
  Picture("tomorrow");
  page.PostEvent("Next");
  Settle();
  Picture("list");
  Tap("lst_BonusIconList3/touch"); // the list is no hole in the screen that is to be tapped
  Reach("SystemItemGet");
  Tap("btn_Button1");
  page.PostEvent("Skip");
  Reach("HomeTop");
}

TEST_F(LoginBonusTest, ADayWithoutAChoiceGetsNoStampOnABoardOfChoices) {
  UserManager::instance()->otherLoginBonusList.Clear();
  Wait(Layout::ScreenfulSelect, 5, 2);
  auto& page = Open<LoginBonus>([] { PageManager::instance()->mainContext->Change("LoginBonus"); });
  page.PostEvent("Next");
  // Leaves the page time enough to go on by itself. Only after that does it mean something that it
  // is still in front.
  for (int i = 0; i < 10; i++) Settle();
  ASSERT_EQ(Front(), "LoginBonus") << "only the player goes on";
  Picture("without_stamp");
  page.PostEvent("Next");
  Reach("SystemItemGet");
  Tap("btn_Button1");
  page.PostEvent("Next");
  Reach("HomeTop");
}

// The server knows nothing of that bonus today.
TEST_F(LoginBonusTest, AChoiceThatComesADayTooLateLeadsHomeAtOnce) {
  UserManager& user = *UserManager::instance();
  user.getHomeData = std::make_shared<proto::GetHomeReceiveData>();
  user.otherLoginBonusList.Clear();
  Wait(Layout::ScreenfulSelect, 5, 2);
  // Wait gives fixed rewards only, so the choice is added to the waiting bonus afterwards. It is
  // the only one in the list, and index 1 is day 2, which is today. The server has no such choice,
  // so the decision below ends in a message.
  user.otherLoginBonusList.datas[0]->bonuses[1].select_rewards = {
      {.select_idx = 1, .rewards = {{.type = RewardType::Money, .num = 1}}}};
  Open<LoginBonus>([] { PageManager::instance()->mainContext->Change("LoginBonus"); }).PostEvent("Next");
  Reach("LoginBonusItemSelection");
  Tap("button");
  On<LoginBonusItemSelection>().SendEvent("BLOCKER");
  Settle();
  EXPECT_EQ(Front(), "LoginBonusItemSelection") << "who has chosen isn't told to choose";
  Tap("btn_DecideBtn");
  Reach("SystemMessage");
  Tap("btn_Button1");
  Reach("HomeTop");
  EXPECT_EQ(GameManager::instance()->homeReturnFlag(), IsHomeReturnType::None) << "home knows of the new day";
}

TEST_F(LoginBonusTest, AChoiceWithoutRewardsLeavesTheOthersInTheirPlaces) {
  proto::LoginBonusRewardInfo day{.day = 1};
  const auto money = [](int32_t num) {
    return std::vector<cache::RewardSimple>{{.type = RewardType::Money, .num = num}};
  };
  // The middle choice gives nothing. Its slot is hidden, but the third choice stays in the third
  // slot instead of moving up.
  day.select_rewards = {
      {.select_idx = 4, .rewards = money(1)}, {.select_idx = 5}, {.select_idx = 6, .rewards = money(3)}};
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(day);
  auto& page = Open<LoginBonusItemSelection>(ev.obj());
  EXPECT_FALSE(page.items[1].go->IsActive());
  EXPECT_TRUE(page.items[2].go->IsActive());
  Tap("button", 1); // the second one that is seen
  const PageEvent::Var decision = PageEvent::Make();
  decision->name = "[CLOSE]";
  // On closing, the page writes the decision into the event it is handed. The id is the select_idx
  // of the chosen entry, here 6, and neither its slot nor its place among the visible buttons.
  page.OnEvent(*decision.obj());
  EXPECT_EQ(decision->id, 6);
}

TEST_F(LoginBonusTest, WithoutABonusItLeadsHome) {
  UserManager::instance()->otherLoginBonusList.Clear();
  PageManager::instance()->mainContext->Change("LoginBonus");
  Settle();
  EXPECT_EQ(Front(), "HomeTop");
  Tap("btn_View"); // and its menu is back
}

TEST_F(LoginBonusTest, HomeIsNotSeenBeforeTheBonusThatIsGivenThere) {
  SkipToTheBonusAtHome();
  bool isHomeSeen = false;
  WaitUntil([this, &isHomeSeen] {
    // The condition also keeps watch while it waits: a single moment with home in front and the
    // screen not faded out is remembered. Home may well be in front below the fade, as the bonus
    // is opened from there.
    isHomeSeen |= Front() == "HomeTop" && !UIManager::instance()->isFadeOut();
    return Front() == "HomeLoginBonus";
  });
  EXPECT_FALSE(isHomeSeen);
  Settle();
  // The fade that hid home must be lifted again, or the bonus would stay covered.
  EXPECT_FALSE(UIManager::instance()->isFadeOut());
}

// Somebody stands in the room to give it, though the player has chosen a picture.
TEST_F(LoginBonusTest, ThePictureAtHomeIsBackAfterTheBonusThatIsGivenThere) {
  RoomTop::SetIsHome2DProtoMode(true);
  SkipToTheBonusAtHome();
  WaitUntil([this] { return Front() == "HomeLoginBonus"; });
  Settle();
  // The same page is asked twice: its picture is off while the bonus is given and on again when
  // home is back in front.
  const auto& home = *PageManager::instance()->mainContext->FindPage<HomeTop>();
  EXPECT_FALSE(home.isShow2DCharaImage);
  PageManager::instance()->GetTopPage()->PostEvent("Skip");
  WaitUntil([this] { return Front() == "HomeTop"; });
  EXPECT_TRUE(home.isShow2DCharaImage);
}

// The game stays open: as soon as it hears of the new day, it leads home over the day's bonuses.
TEST_F(LoginBonusTest, TenDaysOneOfThemLeftOut) {
  // The button that closes each dialog which may come up on the way. Pages that aren't listed get
  // an event instead, further below.
  const std::map<std::string, std::string> buttons{{"SystemEditButtonMessage", "btn_Button2"},
                                                   {"SystemItemGet", "btn_Button1"},
                                                   {"SystemRichMessage", "btn_Button1"},
                                                   {"SystemItemsGet", "btn_Button1"},
                                                   {"LoginBonusItemSelection", "btn_DecideBtn"}};
  Open<HomeTop>();
  std::map<int32_t, int32_t> received; // days, of each bonus
  for (int day = 1; day <= 10; day++) {
    SCOPED_TRACE(day);
    Settle(); // home may still have to tell of the day before
    // The sixth round skips a day, so eleven days pass in ten rounds.
    PassDays(day == 6 ? 2 : 1);
    SocialsvProtoGen::Send(proto::ActiveSendData(), {}); // by which the client hears of it
    // The round is over once home is in front after a stamp of the new day. A bonus seen before
    // SystemEditButtonMessage belongs to the day before, so it leaves isStamped false.
    bool hasBegun = false, isStamped = false;
    for (int i = 0; i < 100 && !(isStamped && Front() == "HomeTop"); i++) {
      // Lets 31 looks pass before the front page is judged again, as the last touch needs time to
      // take effect.
      WaitUntil([frames = 0]() mutable { return ++frames > 30; });
      hasBegun |= Front() == "SystemEditButtonMessage"; // until then it is the day before that is still told of
      if (Front() == "LoginBonusItemSelection") {
        Picture("choice");
        if (!Visitor::PlacesOf("btn_InfoBtn").empty()) { // a look into the box, and one has to choose
          Tap("btn_InfoBtn");
          GoBack();
          ASSERT_EQ(Front(), "LoginBonusItemSelection");
          GoBack();
          WaitUntil([this] { return Front() == "LoginBonusItemSelection"; });
        }
        // This only marks a choice. The page is still in front, so the lookup below finds it in
        // the map and taps its btn_DecideBtn.
        Tap("button");
      }
      if (const auto button = buttons.find(Front()); button != buttons.end()) {
        Tap(button->second);
      } else if (Front().ends_with("LoginBonus")) {
        // Holds for LoginBonus as well as HomeLoginBonus, as both names end alike.
        isStamped = hasBegun;
        PageManager::instance()->GetTopPage()->PostEvent("Next");
      } else if (!Front().empty() && Front() != "HomeTop") { // what shop and events have to tell that day
        PageManager::instance()->GetTopPage()->PostEvent("[BACK]");
      }
    }
    ASSERT_EQ(Front(), "HomeTop");
    for (const auto& bonus : UserManager::instance()->getHomeData->login_bonuses) {
      // Adds the bonus when it is seen for the first time and otherwise leaves the old number,
      // which the next line swaps for the new one. From 3 to 4 is the next day and from 7 to 1 a
      // new turn, but from 3 to 5 fails: the day left out must not count.
      const auto [before, isFirst] = received.try_emplace(bonus.login_bonus_id, bonus.received_total);
      const int32_t last = std::exchange(before->second, bonus.received_total);
      const bool isNextDay = bonus.received_total == last + 1 || bonus.received_total == 1; // of a new turn
      EXPECT_TRUE(isFirst || isNextDay) << bonus.login_bonus_id << ": " << last << ", " << bonus.received_total;
    }
  }
  EXPECT_FALSE(received.empty());
}

TEST_F(LoginBonusTest, AllBonusesCanBeSeenAgain) {
  auto& page = Open<LoginBonusView>();
  // Three views follow one another, and only the third is scrolled. Next on the last one leads
  // home.
  for (int i = 0; i < 3; i++) {
    Picture("view_" + std::to_string(i));
    if (i == 2) ScrollsDayByDay(page);
    page.PostEvent("Next");
    Settle();
  }
  EXPECT_EQ(Front(), "HomeTop");
}

} // namespace
