/*
 * Runs the presentation of a gacha draw from the first cut to the return to the gacha page. The
 * fixture makes up a draw from card ids and opens the page on top of GachaTop, whose coming back
 * to the front is the sign that it is over. The tests go through it by touches, by skipping, and
 * with parts of the scene taken away; time is real here, so they wait for objects to become
 * active.
 */
#include "battle/stage/GachaDirectionSp.h"
#include "engine/device/Clock.h"
#include "engine/draw/Light.h"
#include "engine/motion/Animator.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/gacha/GachaDirectionSettings.h"
#include "pages/gacha/GachaDirection.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"

namespace {

using namespace gacah_direction_settings;

constexpr int32_t usual = 100100102, rare = 100400101, top = 100500101, festival = 300100101;

// The presentation of a draw with these cards, before any page. With PICTURES=folder its moments are seen.
struct GachaDirectionTest : WholeGame<PageTest> {
  GachaDirectionTest() { HaveBeenHome(); }

  // The cards are added behind those already in the hints, so the hints should bring none: the
  // second and third entries are the ones that get a rise in rarity.
  GachaDirection& Present(const std::vector<int32_t>& cards, const GachaDirectionSettings& hints = {}) {
    GachaDirectionSettings draw = hints;
    for (const int32_t card : cards) draw.rewardDetails.emplace_back(card);
    if (cards.size() > 1) draw.rewardDetails[1].SetRarityupType(RarityupType::N_R);
    if (cards.size() > 2) draw.rewardDetails[2].SetRarityupType(RarityupType::R_Sr);
    const PageEvent::Var ev = PageEvent::Make();
    ev->Give(draw);
    // Opened first, so that the presentation has this page to return to and IsOver can tell the
    // end.
    PageManager::instance()->mainContext->Change("GachaTop");
    Settle();
    PageManager::instance()->mainContext->Change("GachaDirection", ev.obj());
    WaitUntil([this] { return Front() == "GachaDirection" && !PageManager::instance()->mainContext->isChanging; });
    return On<GachaDirection>();
  }
  bool IsOver() const { return Front() == "GachaTop"; }
  void See(const engine::Ref<engine::SceneObject>& part, const std::string& name, double later = 0.4) {
    WaitUntil([&] { return part->IsActive(); });
    PassSeconds(later);
    // Checked again after the pause, since a moment that has passed by then would give a picture
    // of something else.
    EXPECT_TRUE(part->IsActive()) << name;
    Picture(name);
  }
};

TEST_F(GachaDirectionTest, EachMomentIsSeenAndGoesOnByTouches) {
  const GachaDirection& page = Present({usual, rare, top, festival}, {.voiceType = VoiceType::Fixed,
                                                                      .binderLogo = BinderLogoType::Rainbow,
                                                                      .binderTap = BinderTapType::Fes,
                                                                      .rewardDetails = {}});
  ASSERT_TRUE(GachaDirectionManager::isValid());
  See(page.go_FirstCutSerif, "1_presenter", 0.8);
  EXPECT_NE(page.txt_FirstCutSerif->GetText(), "");
  See(page.go_Tap, "2_register");
  Tap("btn_Next");
  // The files may not be out yet. Then their parent is awaited, because the root itself might
  // become active too late for this moment.
  See(page.rt_FilesRoot->Object().IsActive() ? &page.rt_FilesRoot->Object() : page.rt_FilesRoot->Object().Parent(),
      "3_open", 0.5);
  WaitUntil([&] { return page.rt_FilesRoot->Object().IsActive(); });
  PassSeconds(1.6);
  Picture("4_letters");
  // In the same order as the cards given to Present; the names serve for the pictures and for the
  // branch below.
  for (const std::string card : {"usual", "rare", "top", "festival"}) {
    // Just these two have a line and a special scene; waiting for one with the others would never
    // end.
    if (card == "top" || card == "festival") {
      See(page.go_Serif, "5_line_" + card);
      WaitUntil([] { return GachaDirectionSp::isValid() && GachaDirectionSp::instance()->isPlaying(); });
      EXPECT_TRUE(StageGroundManager::instance()->sceneSettings->charaLightComponent->Object().IsActive());
      PassSeconds(1);
      Picture("5_special_" + card);
    }
    See(page.go_ProfileStatus, "6_profile_" + card, 1);
    // A single touch may not be enough to close the profile, so it is repeated until the card has
    // gone.
    TapUntil("btn_Next", [&] { return !page.go_ProfileStatus->IsActive(); });
  }
  WaitUntil([this] { return IsOver(); });
  Settle();
  EXPECT_FALSE(GachaDirectionManager::isValid());
}

TEST_F(GachaDirectionTest, SkippingStopsOnlyAtWhoMustBeSeen) {
  const GachaDirection& page = Present({usual, rare, usual, top, usual});
  // The first touches make time run faster. Further ones pass the usual and rare cards and must
  // halt at the fourth, the top one, with time back at its normal pace.
  TapUntil("go_SkipButton", [] { return engine::Clock::Current().TimeScale() > 1; });
  TapUntil("go_SkipButton", [&] { return page.go_Serif->IsActive(); });
  EXPECT_EQ(engine::Clock::Current().TimeScale(), 1) << "somebody new speaks";
  TapUntil("btn_Next", [this] { return IsOver(); });
  Settle();
  // The clock is shared with the rest of the game, so no haste may remain after the page has
  // closed.
  EXPECT_EQ(engine::Clock::Current().TimeScale(), 1);
}

// Whatever the scene lacks, the player comes to the cards.
TEST_F(GachaDirectionTest, ItEndsWithoutPresentersCamerasAndLetters) {
  const GachaDirection& page = Present({usual, top});
  // The parts are taken away after the page has opened, so the running presentation meets the gaps
  // and has to step over them: no animator for the first cut, an empty binder cut, no landing
  // files or rarity effects.
  GachaDirectionManager& manager = *GachaDirectionManager::instance();
  manager.firstCut.cameraAnimator = nullptr;
  manager.binderCut = {};
  manager.fileLandObjs.clear();
  manager.fileRarityupUIObjs.clear();
  // The page still holds its list of files while their objects are destroyed, so it must cope with
  // entries that have no object behind them.
  for (const auto& file : page.rt_Files) engine::Destroy(&file->Object());
  TapUntil("btn_Next", [this] { return IsOver(); });
}

} // namespace
