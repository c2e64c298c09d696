/*
 * Checks the background by reading single pixels from a small screen. Each picture on the test's
 * bundle server has one plain colour, so a pixel tells which picture shows, and a mixture tells of
 * a fade. A test asks for a picture, card or movie, usually waits until isLoading is false, and
 * then looks with Seen. As Seen draws a frame itself, looking also moves time on, and the number
 * of looks matters during a fade.
 */
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "tests/assets/load/LoadingGame.h"
#include "tests/engine/movies/MovieMaker.h"
#include "ui/movies/MovieManager.h"
#include "ui/root/UIManager.h"

using engine::Color32;

namespace engine {

// gtest finds this through the namespace of Color32, so it must stay in engine. The casts print
// numbers where byte components would come out as characters.
void PrintTo(const Color32& color, std::ostream* out) {
  *out << int(color.r) << ' ' << int(color.g) << ' ' << int(color.b);
}

} // namespace engine

namespace {

constexpr Color32 black(0, 0, 0), red(255, 0, 0), green(0, 255, 0), blue(0, 0, 255);
const Color32 plain(UIManager::ClearColor); // without a default picture

// Has the same 16:9 shape as the screen of 160 x 90, so the picture fills it without edges.
std::string Picture(const Color32& color) {
  return engine::Picture{16, 9, std::vector(16 * 9, color)}.EncodePng();
}

// A screen of 160 x 90 pixels with nothing but the background.
class BackGroundManagerTest : public testing::Test {
 protected:
  BackGroundManagerTest() {
    screen.Resize(160, 90);
    game.Begin();
    ui = &engine::SceneObject::Create("UI").Add<UISystemManager>();
    ui->CreateBackScreen(nullptr, nullptr, UISystemManager::BackscreenMatchMode::Expand);
    background = &game.main->Add<BackGroundManager>();
  }
  // Not part of the constructor, because ASSERT_TRUE returns from the function, which a
  // constructor doesn't allow. It also lets a derived fixture add settings before DoInitialize
  // runs.
  void SetUp() override {
    const engine::TaskHandle start = background->StartTask(background->DoInitialize());
    ASSERT_TRUE(game.Reaches([&start] { return !start.IsRunning(); }));
  }

  // Reads at half the usual height, and by default in the middle of the width.
  Color32 Seen(int x = 80) {
    game.Frame();
    return engine::GraphicsContext::Current().ReadScreen().At(x, 45);
  }
  void Load() {
    EXPECT_TRUE(game.Reaches([this] { return !background->isLoading(); }));
  }

  // Members are built in this order: the server needs the folder's path, and the game needs the
  // server.
  StorageFolder storage;
  // A number asks for the bg_ picture with that number, 1 being red and 2 green. Stories, cards
  // and the movie are blue.
  BundleServer server{storage.path + "/server",
                      {{"shipped.txt", ""},
                       {"xor/one/background/bg_000000001.png", Picture(red)},
                       {"xor/one/background/bg_000000002.png", Picture(green)},
                       {"xor/one/story_background/story_1.png", Picture(blue)},
                       {"xor/one/card_cutin/card_cutin_000000001.png", Picture(blue)},
                       {"xor/one/card_cutin/card_cutin_000000002.png", Picture(blue)},
                       {"xor/one/ui_prefab/common_bg_000000001.template.json", R"({"name": "Sea"})"},
                       {"xor/one/movie_common/waves.usm.ogg", engine::MakeMovie(32, 16, {blue, blue, blue})}}};
  engine::Screen screen;
  engine::ScopedValue<engine::Screen*> used{engine::Screen::replacement, &screen};
  LoadingGame game{server};
  UISystemManager* ui;
  BackGroundManager* background;
};

TEST_F(BackGroundManagerTest, FadesFromOnePictureToTheNext) {
  background->LoadImage(0, 1);
  Load();
  EXPECT_EQ(Seen(), red);

  // The first argument is how long the fade lasts. It begins only when the new picture has loaded,
  // so until then the old one must show unmixed.
  background->LoadImage(1, 2);
  while (background->isLoading()) ASSERT_EQ(Seen(), red) << "until the next one is there";
  for (int i = 0; i < 35; i++) game.Frame();
  // Seen draws the 36th frame since loading, in the middle of the fade, where both colours must be
  // present. By the 57th only green is left.
  const Color32 mixed = Seen();
  EXPECT_GT(mixed.r, 50);
  EXPECT_GT(mixed.g, 50);
  for (int i = 0; i < 20; i++) game.Frame();
  EXPECT_EQ(Seen(), green);
}

TEST_F(BackGroundManagerTest, TheLastOfTwoQuickRequestsWins) {
  background->LoadImage(0, 1);
  Load();
  background->LoadImage(0.1f, 2);
  EXPECT_EQ(Seen(), red);
  background->LoadImage(0.1f, "story_1");
  while (background->isLoading()) ASSERT_EQ(Seen(), red);
  // Neither red nor blue has any green in it, so a green part at any moment would mean that
  // picture 2, the request that was replaced, came through.
  for (int i = 0; i < 30; i++) EXPECT_EQ(Seen().g, 0) << "the other one shows";
  EXPECT_EQ(Seen(), blue);
}

TEST_F(BackGroundManagerTest, ACardThatComesLateStaysAway) {
  const auto load = [this](const char* card) {
    background->LoadCardCutinImage(0, AssetPath(std::string("xor/one/card_cutin/card_cutin_00000000") + card), {});
  };
  load("1");
  Load();
  EXPECT_EQ(Seen(), blue);
  // The card is still loading when black is asked for. If its late arrival weren't ignored, blue
  // would show within the next thirty frames.
  load("2");
  background->LoadImage(0, "black");
  for (int i = 0; i < 30; i++) EXPECT_EQ(Seen(), black);
}

TEST_F(BackGroundManagerTest, WhatThereIsNoPictureFor) {
  EXPECT_EQ(Seen(), black) << "nothing was asked for";
  background->LoadImage(0, 77);
  Load();
  EXPECT_EQ(Seen(), plain) << "a missing picture";
  background->LoadImage(0, "black");
  EXPECT_EQ(Seen(), black);
  background->LoadImage(0, "");
  EXPECT_EQ(Seen(), plain);

  background->LoadImage(1, 1);
  // Drops the request for picture 1 while it loads, so isLoading is false at once and red never
  // shows.
  background->LoadImage(1, "disable");
  EXPECT_FALSE(background->isLoading());
  for (int i = 0; i < 10; i++) EXPECT_EQ(Seen(), black);
}

class BackGroundDefaultTest : public BackGroundManagerTest {
 protected:
  // Runs after the base constructor and before SetUp, so the default picture is set when the
  // background initializes.
  BackGroundDefaultTest() { game.main->Add<OutGameSettings>().bgSettings.bg_story_base.texture_name = "bg_000000002"; }
};

// With the mask the picture covers only the left part and the default picture fills the rest. The
// heights besides 90 give screens narrower and wider than the pictures, and the division must hold
// there too.
TEST_F(BackGroundDefaultTest, AMaskLeavesTheRightToTheDefaultPicture) {
  for (const int height : {90, 120, 60}) {
    screen.Resize(160, height);
    background->LoadImage(0, 1, true);
    Load();
    EXPECT_EQ(Seen(5), red);
    EXPECT_EQ(Seen(110), green) << height;
  }
}

TEST_F(BackGroundManagerTest, ATemplateGoesWithTheNextBackground) {
  // The server has no picture of this name, only a template in ui_prefab, and that is what gets
  // used. ResetDefault(false) leaves it standing, and the next picture removes it.
  const AssetPath path("xor/one/background/common_bg_000000001");
  background->LoadImage(0, path);
  Load();
  EXPECT_TRUE(background->isUseTemplate());
  background->ResetDefault(false);
  EXPECT_TRUE(background->isUseTemplate());
  background->LoadImage(0, 1);
  Load();
  EXPECT_FALSE(background->isUseTemplate());
  EXPECT_EQ(Seen(), red);
}

TEST_F(BackGroundManagerTest, PlaysMovies) {
  int started = 0;
  const engine::Callback<void()> onStart(background, [&started] { started++; });
  // With no MovieManager the callback still comes, at once, so whoever waits for the start isn't
  // left waiting.
  background->SetMovie(0, "waves", true, false, 1, false, onStart);
  EXPECT_EQ(started, 1) << "there is nobody who plays movies";

  game.main->Add<MovieManager>();
  background->SetMovie(0.1f, "waves", true, false, 1, false, onStart);
  EXPECT_TRUE(game.Reaches([&] { return started == 2; }));
  // The movie's colours are only roughly kept, so this asks for mostly blue instead of the exact
  // colour.
  EXPECT_TRUE(game.Reaches([&] { return Seen().b > 200 && Seen().r < 50; }));
  const engine::Ref<ZunMovie> movie = background->currentPlayingMovie();
  // Asking for the movie that already plays calls back at once and keeps the same player.
  background->SetMovie(0.1f, "waves", true, false, 1, false, onStart);
  EXPECT_EQ(started, 3);
  EXPECT_EQ(background->currentPlayingMovie(), movie) << "it plays on";

  // A missing movie also calls back, but leaves none playing, and the plain colour shows after the
  // fade.
  background->SetMovie(0.1f, "missing", true, false, 1, false, onStart);
  EXPECT_TRUE(game.Reaches([&] { return started == 4; }));
  EXPECT_FALSE(background->currentPlayingMovie());
  for (int i = 0; i < 10; i++) game.Frame();
  EXPECT_EQ(Seen(), plain);
}

} // namespace
