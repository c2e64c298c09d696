/*
 * Feeds the Ads page hand-made notices and checks that the player still reaches home when a notice
 * has nothing to show or its story is refused. Both tests go through Show, which puts the notices
 * into the home data before it changes the page, and names HomeTop as the page in the event.
 */
#include "game/home/UserManager.h"
#include "pages/home/Ads.h"
#include "records/methods/Home.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct AdsTest : PageTest {
  AdsTest() { HaveBeenHome(); }

  // As after the day's bonuses.
  void Show(const std::vector<proto::NoticeInfo>& notices) {
    const auto home = std::make_shared<proto::GetHomeReceiveData>();
    home->notices = notices;
    UserManager::instance()->getHomeData = home;
    const PageEvent::Var ev = PageEvent::Make();
    ev->page = "HomeTop";
    PageManager::instance()->mainContext->Change("Ads", ev.obj());
  }
};

TEST_F(AdsTest, FilmsThatAreMissingArePassedOverOnTheWayHome) {
  proto::NoticeInfo film;
  film.notice_type = NoticeType::GachaMovie;
  film.movie_name = "gacha_nobody_made";
  proto::NoticeInfo unnamed;
  unnamed.notice_type = NoticeType::Movie;
  // The named film stands on both sides of the unnamed one, so passing over has to work several
  // times in a row.
  Show({film, unnamed, film});
  WaitUntil([this] { return Front() == "HomeTop"; });
}

TEST_F(AdsTest, WhoMayNotReadAStoryIsToldAndLedHome) {
  // Set before the page opens, because the story is asked for without a tap.
  Refuse("StartStory");
  proto::NoticeInfo story;
  story.notice_type = NoticeType::Story;
  story.param1 = 100010101;
  Show({story});
  WaitUntil([this] { return Front() == "SystemMessage"; });
  Settle();
  Tap("btn_Button1");
  EXPECT_EQ(Front(), "HomeTop");
  Tap("btn_View"); // home is as free as ever
}

} // namespace
