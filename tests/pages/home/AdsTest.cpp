#include "game/home/UserManager.h"
#include "pages/home/Ads.h"
#include "records/methods/Home.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct AdsTest : PageTest {
  AdsTest() { HaveBeenHome(); }
};

TEST_F(AdsTest, FilmsThatAreMissingArePassedOverOnTheWayHome) {
  const auto home = std::make_shared<proto::GetHomeReceiveData>();
  UserManager::instance()->getHomeData = home;
  proto::NoticeInfo film;
  film.notice_type = NoticeType::GachaMovie;
  film.movie_name = "gacha_nobody_made";
  home->notices = {film, film};
  const PageEvent::Var ev = PageEvent::Make();
  ev->page = "HomeTop";
  PageManager::instance()->mainContext->Change("Ads", ev.obj());
  WaitUntil([this] { return Front() == "HomeTop"; });
  EXPECT_TRUE(home->notices.empty());
}

} // namespace
