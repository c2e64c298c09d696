/*
 * Tests the show that advertises gachas, both as a screen of its own after the login and behind
 * the gacha page. Small tests check how a lineup splits into rows and how a table becomes groups
 * of cards. The others run the show in the whole game, wait for its moments one by one, and check
 * that the stage is given back when it ends or pauses.
 */
#include "assets/load/AssetLoader.h"
#include "battle/stage/GachaDirectionSp.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "pages/gacha/Ads_Gacha.h"
#include "pages/gacha/GachaTop.h"
#include "pages/home/HomeTop.h"
#include "records/methods/Home.h"
#include "shared/menus/Header.h"
#include "shared/story/AdventureTop.h"
#include "stage/scene/StageGroundManager.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/images/ImageEx.h"
#include "ui/images/RawImageEx.h"

namespace {

// Rows hold two, and an odd one joins the first row: 5 gives 3 and 2, 7 gives 3, 2 and 2.
TEST(AdsGacha, NobodyStandsAloneInTheLineup) {
  using Rows = std::vector<size_t>;
  EXPECT_EQ(Ads_Gacha::SplitLineup(2), Rows({2}));
  EXPECT_EQ(Ads_Gacha::SplitLineup(4), Rows({2, 2}));
  EXPECT_EQ(Ads_Gacha::SplitLineup(5), Rows({3, 2}));
  EXPECT_EQ(Ads_Gacha::SplitLineup(7), Rows({3, 2, 2}));
}

// With PICTURES=folder its moments are seen.
struct AdsGachaTest : WholeGame<PageTest> {
  AdsGachaTest() { HaveBeenHome(); }

  // Replaces the home data with one that holds a single notice for this promotion, then opens the
  // show. The data must be in place before the change of page, and the page named in the event is
  // where the show leads at its end.
  void Present(const std::string& promotion) {
    proto::NoticeInfo notice;
    notice.notice_type = NoticeType::GachaMovie;
    notice.movie_name = promotion;
    const auto home = std::make_shared<proto::GetHomeReceiveData>();
    home->notices = {notice};
    UserManager::instance()->getHomeData = home;
    const PageEvent::Var ev = PageEvent::Make();
    ev->page = "HomeTop";
    PageManager::instance()->mainContext->Change("Ads", ev.obj());
    WaitUntil([this] { return Front() == "Ads"; });
  }
  void See(const engine::Ref<engine::SceneObject>& part, const std::string& name, double later = 1) {
    const Ads_Gacha& show = *engine::World::Current().GetAll<Ads_Gacha>().front();
    // An active part may still lie under the fader, so the picture waits until that is almost
    // clear.
    WaitUntil([&] { return part->IsActive() && show.img_Fader->GetColor().a < 0.1f; });
    PassSeconds(later);
    Picture(name);
  }
};

TEST_F(AdsGachaTest, ATableSaysWhatIsShownOfWhom) {
  const TableMaker<GachaAdsMovieSetting> table("gachaadsmoviesetting",
                                               R"(group,key,bgmID,gachaImage,cardID,serif,sp,data
1,1,5,,0,,,
2,1,0,7,100500101,On,Default,Off
2,2,0,,100100102,Default,On,Default
2,3,12,9,0,,,
)");
  const auto behind = Ads_Gacha::CreateGroups(*table, true), full = Ads_Gacha::CreateGroups(*table, false);
  // The one row of group 1 has card 0, so the group is dropped and group 2 becomes the first.
  ASSERT_EQ(behind.size(), 1u) << "a group without cards has nothing to show";
  ASSERT_EQ(behind[0].cards.size(), 2u);
  // The row with card 0 adds no card but gives the closing music. Its image 9 doesn't count; the
  // group keeps the 7 from its first row.
  EXPECT_EQ(behind[0].closingMusic, 12);
  EXPECT_EQ(behind[0].gachaImage, 7);
  const auto& [top, usual] = std::tie(behind[0].cards[0], behind[0].cards[1]);
  EXPECT_TRUE(top.needSerif && top.needSP && !top.needData);
  EXPECT_TRUE(!usual.needSerif && usual.needData);
  // On in the table can't bring what the card doesn't have.
  EXPECT_FALSE(usual.needSP) << "it has no special skill";
  // Default for the line depends on the place: off behind the page, as checked above, and on in
  // the full show.
  EXPECT_TRUE(full[0].cards[1].needSerif);
}

TEST_F(AdsGachaTest, AfterTheLoginTheyComeOneAfterTheOtherAndATapLeadsHome) {
  Open<HomeTop>();
  Present("gacha_promotion_2");
  auto& show = *engine::World::Current().GetAll<Ads_Gacha>().front();
  See(show.go_Serif, "line", 0); // as long as the voice
  EXPECT_FALSE(Header::Instance()->isVisible()) << "the whole screen is its own";
  See(show.go_Skill, "special");
  Tap("btn_Screen");
  See(show.go_BtlCardData, "card");
  See(show.go_AstCardData, "lineup");
  // By the lineup the special's scene must have been taken down.
  EXPECT_FALSE(GachaDirectionSp::isValid());
  TapUntil("btn_Screen", [this] { return Front() == "HomeTop"; });
  Settle();
  EXPECT_TRUE(Header::Instance()->isVisible());
}

TEST_F(AdsGachaTest, BehindTheGachasPageItLeavesTheStageToOthers) {
  constexpr int32_t firstHalf = 2, secondHalf = 4; // of four weeks
  constexpr int32_t explanation = 270;
  Gachas().SendGetGachaList({}, {});
  Settle();
  auto& page = Open<GachaTop>([] {
    const PageEvent::Var ev = PageEvent::Make();
    // One of the two is running at a time, so the test takes whichever is there today.
    ev->id = Gachas().GetGachaInfo(firstHalf) ? firstHalf : secondHalf;
    PageManager::instance()->mainContext->Change("GachaTop", ev.obj());
  });
  const Ads_Gacha& show = *page.cmp_Ads;
  const auto& stage = *StageGroundManager::instance();
  WaitUntil([&] { return stage.loader->isLoading(); });
  // Paused in the middle of loading: the stage that was on its way must not appear afterwards.
  page.PauseMovie(); // before it is there
  Settle();
  EXPECT_FALSE(stage.sceneSettings);
  page.ResumeMovie();
  See(show.go_Serif, "behind_line");
  See(&show.img_3DImage->Object(), "behind_special", 0);
  // A story takes the stage while the special is shown. Once it has been skipped, the special's
  // scene and its texture must both be there again.
  AdventureTop::PlayTutorialAdventure(explanation, {}, {});
  WaitUntil(&AdventureTop::IsPlaying);
  AdventureTop::Skip();
  WaitUntil([this] { return Front() == "GachaTop" && !AdventureTop::IsPlaying(); });
  EXPECT_TRUE(GachaDirectionSp::isValid() && show.img_3DImage->GetTexture());
  page.PauseMovie();
  Settle();
  EXPECT_FALSE(GachaDirectionSp::isValid());
  // While paused, the show keeps neither its scene nor a stage name, so that others can use the
  // stage.
  EXPECT_EQ(stage.stageName, "");
  page.ResumeMovie();
  See(show.go_BtlCardData, "behind_card");
}

} // namespace
