/*
 * Drives the home page and the menu over it against a test server: what is told on arrival and in
 * which order, how banners follow the events of the server, where buttons lead, and how home copes
 * with refused or lost requests. Most tests begin with OpenHome, which skips the bonuses of the
 * day; those about a new day change to HomeTop themselves or let days pass, then clear the dialogs
 * with CloseAll. Managers and the server's clock are shared state, so tests often plant data there
 * and start the page again to have it noticed.
 */
#include "app/start/Visitor.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/UserAccount.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Image.h"
#include "game/gacha/GachaManager.h"
#include "game/home/UserManager.h"
#include "game/missions/MissionManager.h"
#include "game/session/GameManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Cards.h"
#include "records/methods/Home.h"
#include "records/player/User.h"
#include "shared/banners/EventBannerInfo.h"
#include "shared/banners/NoticeBannerInfo.h"
#include "shared/banners/NoticeBannerListItem.h"
#include "shared/dialogs/CommonNoticeTag.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "shared/menus/RoomGachaBadgeController.h"
#include "shared/room/RoomCharaManager.h"
#include "tests/pages/PageTest.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Connecting.h"
#include "ui/root/UIEffectScreen.h"
#include "ui/root/UIManager.h"

namespace {

struct HomeTopTest : PageTest {
  explicit HomeTopTest(Player player = Player::Grown) : PageTest(player) {}

  // As after the day's bonuses, but the server is asked.
  HomeTop& OpenHome() {
    HaveBeenHome();
    return Open<HomeTop>();
  }
  // Whatever the player is told, one after the other, until home is there.
  std::string CloseAll() {
    std::string told;
    // Twenty rounds at most, so a dialog that will not close fails the caller's check instead of
    // hanging the run. The names come back with single spaces between them, and the result is
    // empty if home is in front already.
    for (int i = 0; i < 20 && Front() != "HomeTop"; i++) {
      told += (told.empty() ? "" : " ") + Front();
      Picture("told_" + std::to_string(i));
      // Endings are compared, so LoginBonus and HomeLoginBonus are both skipped, and
      // PurchaseShopSeasonPassNoticePopup leaves by the back key.
      if (Front() == "EventInformation" || Front().ends_with("PassNoticePopup")) {
        GoBack();
      } else {
        Tap(Front().ends_with("LoginBonus") ? "btn_Skip" : "btn_Button1");
      }
    }
    return told;
  }
};

TEST_F(HomeTopTest, TheServerTellsOfHomeAndSomebodyStandsAtEachPlace) {
  HaveHeardOfEvents();
  // Not through OpenHome, which would count the bonuses of the day as received.
  PageManager::instance()->mainContext->Change("HomeTop");
  Settle();
  // Reading the requests also empties the list, so the later check sees just what came after this
  // one.
  EXPECT_EQ(Requests(), "GetHome GetHome2");
  EXPECT_EQ(Front(), "LoginBonus") << "the first one of a day comes before home";
  UserManager& user = *UserManager::instance();
  while (user.GetOtherLoginBonuses() || user.GetHomeLoginBonuses()) continue;
  // The loop above has used up the waiting bonuses, so this time home itself comes to the front.
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "LoginBonus";
  Open<HomeTop>(ev.obj());
  EXPECT_EQ(Requests(), "") << "the server has told already";
  Picture("home");
  for (int i = 0; i < 5; i++) {
    ASSERT_TRUE(RoomCharaManager::instance()->Find(i)) << i;
  }
  Tap("t_Tabs", 3);
  EXPECT_EQ(HomeManager::instance()->selectTab(), HomeManager::Tab::Quest);
  Picture("quests");
  Tap("t_Tabs", 0);
  Picture("stories");
  Tap("t_Tabs", 1);
  Picture("people");
  Tap("t_Tabs", 4);
  Picture("office");
}

TEST_F(HomeTopTest, AllThatIsNewIsToldOnceOneAfterTheOther) {
  auto& page = OpenHome();
  proto::ShortComebackLoginInfo login{.login_interval_day = 12, .get_day = 1, .rewards = {}};
  login.rewards = {{.type = RewardType::PaypointFree, .num = 100}, {.type = RewardType::PaypointFree, .num = 50}};
  // Nine copies of one login must give nine popups. With the letter that makes ten dialogs, well
  // within the twenty rounds of CloseAll.
  UserManager::instance()->getHomeData->short_comeback_login.assign(9, login);
  HomeManager::instance()->notices.informationMessageInfo =
      proto::InformationMessageInfo{.title = "お知らせ", .message = "灯りがともりました。"};
  // Home was open before the news was planted, so its start is called by hand to make it look
  // again.
  page.OnPageStart();
  Settle();
  std::string expected = "SystemRichMessage";
  for (int i = 0; i < 9; i++) expected += " SystemComebackLoginPopup";
  EXPECT_EQ(CloseAll(), expected);
  // A second start with nothing new must stay silent, which shows that telling uses the news up.
  page.OnPageStart();
  Settle();
  EXPECT_EQ(Front(), "HomeTop");
}

TEST_F(HomeTopTest, AClearedMissionIsToldForAWhile) {
  HomeTop& page = OpenHome();
  const engine::SceneObject& notice = page.cmp_NoticeTag->Object();
  // A tag left over from the opening would satisfy the check below without any mission being told.
  WaitUntil([&] { return !notice.IsActive(); }); // what home told as it opened
  MissionManager::instance()->showInfoMissionID.clear();
  page.ShowMissionInfo();
  PassSeconds(1);
  EXPECT_FALSE(Visitor::ButtonsInReach("cmp_NoticeTag/btn_Base").empty())
      << "it has come into sight and leads to the missions";
  Picture("mission");
  // Seen after one second and gone after four in all.
  PassSeconds(3);
  EXPECT_FALSE(notice.IsActive());
}

TEST_F(HomeTopTest, WhoIsInTheShopHearsAfterwardsThatAPassEnds) {
  constexpr const char* popup = "PurchaseShopSeasonPassNoticePopup";
  auto& page = OpenHome();
  // Planted after home has opened, so that its first start cannot tell it before the shop is
  // there.
  HomeManager::instance()->notices.seasonPassNotices = {
      {.purchase_itemid = 3, .type = SeasonPassExpiredNotifyType::ExpiredSoon}};
  PurchaseShopManager::instance()->OpenPurchaseShop({}, {});
  Settle();
  // Home starts again underneath the shop. The popup has to wait, and comes when the back key
  // closes the shop.
  page.OnPageStart();
  Settle();
  EXPECT_FALSE(PageManager::instance()->mainContext->FindPage(popup));
  GoBack();
  EXPECT_EQ(Front(), popup);
}

TEST_F(HomeTopTest, TheBackKeyAsksWhetherToQuitWhateverIsHiddenOrOpen) {
  const auto& page = OpenHome();
  // The second button declines, so the game goes on in the state it was in and the next step can
  // build on it.
  const auto askAndStay = [this] {
    GoBack();
    EXPECT_EQ(Front(), "SystemYesNo");
    Tap("btn_Button2");
  };
  TapFor("HideUI");
  Picture("room_alone");
  EXPECT_FALSE(Header::Instance()->isVisible());
  askAndStay();
  // Asking must not bring the hidden parts back; that is left to the touch on HideBlocker.
  EXPECT_FALSE(page.go_Info->IsActive());
  TapFor("HideBlocker");
  EXPECT_TRUE(page.go_Info->IsActive() && Header::Instance()->isVisible());
  Tap("btn_View");
  askAndStay();
  // The back key asked with the menu open and did not close it.
  EXPECT_TRUE(GlobalMenu::Instance()->isShowMainMenu());
}

TEST_F(HomeTopTest, TheMenuLeadsOnFromHomeAndCloses) {
  OpenHome();
  Tap("btn_View");
  EXPECT_TRUE(GlobalMenu::Instance()->isShowMainMenu());
  Picture("menu");
  // Blur and menu must go on and off together, so the same camera object is looked at after each
  // way of closing.
  const auto& blurred = UIManager::instance()->effectScreen->camera->Object();
  EXPECT_TRUE(blurred.IsActive());
  Tap("cmp_Hide/btn_Button");
  EXPECT_FALSE(GlobalMenu::Instance()->isShowMainMenu());
  EXPECT_FALSE(blurred.IsActive());
  TapFor("View");
  // Called before Settle, while the menu is still on its way in. It must end closed and without
  // blur, not half open.
  GlobalMenu::Instance()->AfterUpdate(); // a page comes while it opens
  Settle();
  EXPECT_FALSE(GlobalMenu::Instance()->isShowMainMenu());
  EXPECT_FALSE(blurred.IsActive());
  Tap("btn_View");
  Tap("cmp_Mission/btn_Button");
  EXPECT_EQ(Front(), "MissionTop_Quorin");
  EXPECT_FALSE(GlobalMenu::Instance()->isShowMainMenu());
  Tap("btn_View");
  // The office is a tab of home and no page of its own, hence both the page and the tab are
  // checked.
  Tap("cmp_Office/btn_Button");
  EXPECT_EQ(Front(), "HomeTop");
  EXPECT_EQ(HomeManager::instance()->selectTab(), HomeManager::Tab::OfficeWork);
}

// Nobody has a voice for it: the words alone must last.
TEST_F(HomeTopTest, WhoBringsTheTeaCanBeReadBeforeTheDialogCovers) {
  auto& page = OpenHome();
  const auto& words = page.go_MessageTexts.at(size_t(HomeManager::Tab::Home));
  page.SendEvent("GetStamina");
  // Ends on whichever comes first. If the dialog were first, the checks below would fail with a
  // clear reason instead of the wait running out.
  WaitUntil([&] { return words->IsActive() || Front() == "RoomStaminaGet"; });
  PassSeconds(1);
  EXPECT_TRUE(words->IsActive());
  Settle();
  EXPECT_EQ(Front(), "RoomStaminaGet");
}

struct NewHomeTest : HomeTopTest {
  NewHomeTest() : HomeTopTest(Player::New) {}
};

TEST_F(NewHomeTest, DoorsOfTheMenuStayShutUntilTheirLesson) {
  OpenHome();
  CloseAll();
  Tap("btn_View");
  Picture("menu_new");
  Tap("cmp_Guild/btn_Button");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  // The number of the lesson is the place of its bit, and or-ing it in leaves the finished lessons
  // as they are.
  DiffResultDataManagerGen::Current().user_tutorial()->complete_flag |= 1 << int(TutorialType::Guild);
  Tap("cmp_Guild/btn_Button");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("GuildTop")) << Front();
}

TEST_F(HomeTopTest, BannersShowThePicturesOfTheServer) {
  OpenHome();
  const auto& banners = UserManager::instance()->banners;
  ASSERT_FALSE(banners.empty());
  // The picture arrives first and is put on a row later, so the two are waited for separately.
  WaitUntil([&] { return UserManager::bannerTextureDic.ContainsKey(banners[0].image_url); });
  WaitUntil([] {
    const auto rows = engine::World::Current().GetAll<NoticeBannerListItem>();
    return std::ranges::any_of(rows, [](const NoticeBannerListItem* row) {
      return row->img_Banner && row->img_Banner->GetTexture() && row->img_Banner->Object().IsActive();
    });
  });
  Picture("banners");
}

TEST_F(HomeTopTest, ABannerWithoutItsPictureNamesNoEvent) {
  const NoticeBannerInfo& banners = *OpenHome().cmp_NoticeBannerInfo;
  for (const engine::Image* image : banners.lst_BannerList->Object().GetAllBelow<engine::Image>()) {
    // An image without a sprite gives an empty name and passes: showing nothing is fine, showing
    // some event's picture is not.
    const std::string name = image->GetSprite() ? image->GetSprite()->Name() : "";
    EXPECT_EQ(name.find("event"), std::string::npos) << name;
  }
}

TEST_F(HomeTopTest, ABannerThatAFingerPushesOnStopsInItsPlace) {
  const DynamicList& banners = *OpenHome().cmp_NoticeBannerInfo->lst_BannerList;
  engine::Vector2 finger = *Visitor::PlaceOn(banners.Object(), engine::Vector2(0.5f));
  using enum engine::TouchPhase;
  // The finger starts in the middle and goes 60 to the left after each step: the moves are told at
  // -60, -120 and -180, the release at -240, all within 0.15 seconds. That is a quick push, after
  // which the list must come to rest within half a second.
  for (const auto phase : {Began, Moved, Moved, Moved, Ended}) {
    engine::Input::Current().TellTouch(0, phase, finger);
    PassSeconds(0.03);
    finger.x -= 60;
  }
  PassSeconds(0.5);
  EXPECT_FALSE(banners.isMove());
}

TEST_F(HomeTopTest, TheBannerOfAnEventLeadsToItsPage) {
  constexpr int32_t limitedPvp = 5, recapture = 6;
  for (const auto& [event, page] : {std::pair(limitedPvp, "LimitedPvpTop"), {recapture, "RecaptureBattleInfoTop"}}) {
    // Opened anew for each event, since the banner before has led away from home.
    OpenHome();
    TapFor("EventBanner", event);
    EXPECT_TRUE(PageManager::instance()->mainContext->FindPage(page)) << Front();
  }
}

TEST_F(HomeTopTest, EachEventHasItsBanner) {
  std::set<int32_t> seen;
  int most = 0; // at the same time
  // The days pass in the step of the loop, so there are fourteen looks, on days 0, 2 and so on up
  // to 26.
  for (int day = 0; day < 28; day += 2, PassDays(2)) {
    SocialsvProtoGen::Send(proto::GetHome2SendData(), {});
    Settle();
    // The answer alone does not renew the list; it is built again from the data here.
    HomeManager::instance()->UpdateEventList();
    const auto& banners = HomeManager::instance()->homeBannerEventDatas.list;
    for (const auto& data : banners.datas) seen.insert(data.key);
    most = std::max(most, int(banners.Count()));
  }
  EXPECT_THAT(seen, testing::IsSupersetOf({1, 2, 3, 4, 5, 6}));
  // The dots must suffice for the fullest day seen above, not just for today.
  EXPECT_GE(int(OpenHome().cmp_HomeEventBannerInfo->switcherObjList.size()), most) << "a dot for each";
}

TEST_F(HomeTopTest, TheGachaTellsOfTheFestivalInItsWeek) {
  const auto& badges = GameManager::instance()->menuDecorations;
  int weeks = 0;
  // Four looks, on days 0, 7, 14 and 21. The sum must be one, which rules out a second week as
  // well as the same badge twice in one week.
  for (int week = 0; week < 4; week++, PassDays(7)) {
    SocialsvProtoGen::Send(proto::GetHomeSendData(), {});
    Settle();
    constexpr int32_t festival = RoomGachaBadgeController::SpBadgeIdFestival;
    weeks += int(std::ranges::count(badges, festival, &proto::MenuDecoration::sp_badgeid));
  }
  EXPECT_EQ(weeks, 1);
}

TEST_F(HomeTopTest, ADayMayBeginAtHome) {
  OpenHome();
  constexpr int32_t mira = 100100101, bread = 4001; // which a mission of the day asks for
  // Clears a mission before the day turns, so that its reward is still waiting the next morning
  // and is told before the bonus.
  SocialsvProtoGen::Send(proto::UseCharaPresentItemSendData{mira, bread, 1}, {});
  Settle();
  TapFor("HideUI"); // the new day brings all back
  PassDays(1);
  HomeManager::instance()->AgainGetHome();
  Settle();
  EXPECT_EQ(Front(), "SystemItemsGet") << "of yesterday's missions";
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "LoginBonus");
  // Just the end of the row matters here, so a part of the text is looked for and other dialogs
  // may come earlier.
  EXPECT_THAT(CloseAll(), testing::HasSubstr("HomeLoginBonus SystemRichMessage")) << "the letter comes after all";
  EXPECT_EQ(Front(), "HomeTop");
  // The tabs were hidden before the night; that they can be tapped shows that home is whole again.
  Tap("t_Tabs", 3);
}

TEST_F(HomeTopTest, ALoginEndsAtHomeThoughTheServerRefusesEverySecondRequest) {
  RefuseEvery(2);
  for (int i = 0; i < 2; i++) { // the refused ones become the others
    PassDays(1);
    PageManager::instance()->mainContext->Change("HomeTop");
    Settle();
    CloseAll();
    EXPECT_EQ(Front(), "HomeTop");
    Tap("t_Tabs", 3);
    // One request more shifts whose turn it is to be refused in the next round.
    SocialsvProtoGen::Send(proto::GetHomeSendData(), {});
    Settle();
  }
}

TEST_F(HomeTopTest, HomeOpensThoughTheServerRefusesToTellOfIt) {
  HaveBeenHome();
  for (const char* method : {"GetHome", "GetHome2"}) {
    Refuse(method);
    PageManager::instance()->mainContext->Change("HomeTop");
    Settle();
    CloseAll();
    EXPECT_EQ(Front(), "HomeTop") << method;
    // A tap on a tab shows that home can be used and does not merely lie in front.
    Tap("t_Tabs", 3);
  }
}

TEST_F(HomeTopTest, ABannerOfTheOpenPageLeadsOutOfTheMenu) {
  OpenHome();
  Tap("btn_Gacha");
  Tap("btn_View");
  constexpr int gacha = 1, quest = 2; // among the server's banners
  // The gacha page is open already, so the menu must close even though the banner leads to where
  // the player is.
  TapFor("Banner", gacha);
  EXPECT_FALSE(GlobalMenu::Instance()->isShowMainMenu());
  EXPECT_EQ(Front(), "GachaTop");
  EXPECT_EQ(GachaManager::instance()->SelectedGacha()->gacha_base.gachaid, 1) << "which the banner shows";
  // The first round comes from the gachas. The second starts where the first ended, on the quests,
  // and so asks for the page that is open.
  for (const char* from : {"the gachas", "the quests"}) {
    Tap("btn_View");
    TapFor("Banner", quest);
    EXPECT_FALSE(GlobalMenu::Instance()->isShowMainMenu()) << from;
    EXPECT_EQ(Front(), "QuestSelectTop") << from;
  }
}

TEST_F(HomeTopTest, AnEventsBannerInTheMenuShowsItsMissionsOnTheOpenPage) {
  constexpr int32_t storyDrops = 9;
  OpenHome();
  Tap("btn_View");
  Tap("cmp_Mission/btn_Button");
  Tap("btn_View");
  const MissionManager& missions = *MissionManager::instance();
  const auto shown = [&missions] {
    return missions.GetEventMissionTopID(missions.ToEventIndex(missions.displayIndex()));
  };
  // If these missions were shown from the start, the last check would pass without the banner
  // doing anything.
  ASSERT_NE(shown(), storyDrops);
  GlobalMenu::Instance()->PostEvent("StoryCampaignBanner", storyDrops);
  Settle();
  EXPECT_FALSE(GlobalMenu::Instance()->isShowMainMenu());
  EXPECT_EQ(shown(), storyDrops);
}

TEST_F(HomeTopTest, TheSignStaysWhileThePlayerReadsThatTheLineIsLost) {
  OpenHome();
  const auto isSignShown = [] {
    return std::ranges::any_of(engine::World::Current().GetAll<Connecting>(),
                               [](const Connecting* sign) { return sign->go_Base && sign->go_Base->IsActive(); });
  };
  // The first request and its three repeats are lost, then the dialog comes. The tap on its first
  // button sends a fifth, which gets through.
  HangUp("GetPresentList", 4); // three times the client asks again by itself
  PageManager::instance()->mainContext->TopPage()->PostEvent("ToPresent");
  WaitUntil(isSignShown);
  WaitUntil([this] { return Front() == "SystemTopYesNo"; });
  // The sign must not vanish a moment after the dialog has come, so it is looked at again after
  // two seconds.
  PassSeconds(2);
  EXPECT_TRUE(isSignShown());
  Tap("btn_Button1");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("PresentTop"));
}

} // namespace
