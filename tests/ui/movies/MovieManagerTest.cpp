#include <gtest/gtest.h>

#include "engine/base/Hold.h"
#include "settings/GlobalSettings.h"
#include "sound/SoundManagerEx.h"
#include "tests/assets/load/LoadingGame.h"
#include "tests/engine/movies/MovieMaker.h"
#include "tests/engine/sound/SoundDesk.h"
#include "ui/movies/MovieManager.h"

using engine::Color32;

namespace {

constexpr Color32 red(255, 0, 0), green(0, 255, 0);

class MovieManagerTest : public testing::Test {
 protected:
  MovieManagerTest() {
    game.Begin();
    movies = &game.main->Add<MovieManager>();
    sound = &game.main->Add<SoundManagerEx>();
    settings = &game.main->Add<GlobalSettings>();
    image = &engine::SceneObject::Create("Screen").Add<engine::RawImage>();
    sound->InitializeDrav("{}");
    ZunMovie::isMoviePlayImpossible = false;
  }

  engine::Ref<ZunMovie> Play(std::vector<std::string> names, bool loop = false) {
    movies->settings.Clear();
    movies->settings.nameList = std::move(names);
    movies->settings.targetImage = image;
    movies->settings.loop = loop;
    const auto note = [this](const char* what) {
      return ZunMovie::OnMovie(movies.Get(), [this, what](ZunMovie*) { told += what; });
    };
    const engine::Ref<ZunMovie> movie = movies->Play(note("error "), note("ready "), note("end "), note("next "));
    movies->settings.Clear(); // for whoever comes next
    return movie;
  }

  StorageFolder storage;
  BundleServer server{storage.path + "/server",
                      {{"shipped.txt", ""},
                       {"xor/one/bgm/bgm_000000005.sab.ogg", synth::WriteOgg(engine::Tone(440, 1), 0.3f)},
                       {"xor/one/movie_common/op_1.usm.ogg", engine::MakeMovie(32, 16, {red, red, red})},
                       {"xor/one/movie_common/op_2.usm.ogg", engine::MakeMovie(64, 16, {green, green})},
                       {"xor/one/movie_common/broken.usm.ogg", "no movie"}}};
  engine::AudioMixer mixer;
  engine::ScopedValue<engine::AudioMixer*> used{engine::AudioMixer::replacement, &mixer};
  LoadingGame game{server};
  engine::Ref<MovieManager> movies;
  engine::Ref<SoundManagerEx> sound;
  engine::Ref<GlobalSettings> settings;
  engine::Ref<engine::RawImage> image;
  std::string told;
};

} // namespace

TEST_F(MovieManagerTest, PlaysPieceAfterPieceWithoutTheMusic) {
  sound->currentBGMID = 5;
  const engine::Ref<ZunMovie> movie = Play({"op_1", "op_2"});
  EXPECT_TRUE(game.Reaches([&] { return movie->status == ZunMovie::STATUS::Playing; }));
  EXPECT_EQ(image->GetTexture()->Width(), 32);
  EXPECT_EQ(sound->GetBGMID(), -1);
  EXPECT_NE(settings->sleepTimeoutFlag, 0);
  // From one piece to the next there is always a picture.
  EXPECT_TRUE(game.Reaches([&] {
    EXPECT_NE(image->GetTexture(), nullptr);
    return movie->playNo == 1;
  }));
  EXPECT_EQ(image->GetTexture()->Width(), 64);
  EXPECT_TRUE(game.Reaches([&] { return !movie; }));
  EXPECT_EQ(told, "ready next end ");
  EXPECT_FALSE(image->Object().IsActive());
  EXPECT_EQ(settings->sleepTimeoutFlag, 0);
  game.Frame();
  EXPECT_EQ(sound->GetBGMID(), 5);
}

TEST_F(MovieManagerTest, ALoopGoesOnUntilItIsEnded) {
  const engine::Ref<ZunMovie> movie = Play({"op_2"}, true);
  EXPECT_TRUE(game.Reaches([&] { return told == "ready next next next "; }));
  movies->PlayEnd("op_2");
  EXPECT_EQ(told, "ready next next next end ");
  game.Frame();
  game.Frame();
  EXPECT_FALSE(movie);
  EXPECT_FALSE(movies->IsNotPlayEnd());
}

TEST_F(MovieManagerTest, WhatCannotPlayTellsIt) {
  EXPECT_FALSE(Play({}));
  EXPECT_EQ(told, "error ");
  Play({"broken"});
  EXPECT_TRUE(game.Reaches([&] { return told == "error error "; }));
  ZunMovie::isMoviePlayImpossible = true; // one took too long
  Play({"op_1"});
  EXPECT_EQ(told, "error error error ");
  ZunMovie::isMoviePlayImpossible = false;
}

TEST(MovieManager, KnowsWhereAMovieLies) {
  EXPECT_EQ(MovieManager::GetMovieAssetPath("gacha_0001"), "xor/one/movie_gacha/gacha_0001.usm");
  EXPECT_EQ(MovieManager::GetMovieAssetPath("story_0203"), "xor/one/movie_story/story_0203.usm");
  EXPECT_EQ(MovieManager::GetMovieAssetPath("title"), "xor/one/movie_common/title.usm");
}
