/*
 * Plays small encoded movies and checks the state of the player, the colour that reaches the
 * screen and the sound in the mixer. Movie time comes from the manual clock or from the sound that
 * is mixed, while decoding takes real time. That is why each Frame also sleeps for a moment before
 * it updates the player.
 */
#include <thread>

#include "MovieMaker.h"
#include "engine/device/ManualClock.h"
#include "engine/movies/MoviePlayer.h"
#include "tests/engine/draw/Studio.h"
#include "tests/engine/sound/SoundDesk.h"

using namespace engine;
using State = MoviePlayer::State;

namespace {

class MoviePlayerTest : public Studio {
 protected:
  MoviePlayerTest() { Place(Mesh::Square(), &wall, {}, 4); }

  void Prepare(std::string movie) {
    player.Prepare(std::make_shared<const std::string>(std::move(movie)));
    // Gives up after 5000 frames, so a player that never gets ready fails the test's next check
    // and doesn't hang it.
    for (int i = 0; i < 5000 && player.GetState() == State::Prep; i++) Frame(0);
  }
  // Decoding goes on beside the clock of the test.
  void Frame(double seconds) {
    clock.Pass(seconds);
    world.Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(seconds > 0 ? 5 : 1));
    player.Update();
  }
  // What colour the movie shows: 'r', 'g', 'b', or '-' for none.
  char Shown() {
    if (!player.Picture()) return '-';
    wall.SetTexture(mainTextureId, player.Picture());
    const Color32 seen = Center();
    // Encoding changes colours a little, so a strong channel is enough and no exact value is asked
    // for.
    return seen.r > 150 ? 'r' : seen.g > 150 ? 'g' : seen.b > 150 ? 'b' : '?';
  }

  AudioMixer mixer;
  ScopedValue<AudioMixer*> heard{AudioMixer::replacement, &mixer};
  ManualClock clock;
  Material wall{"Unlit"};
  // Members are destroyed from the last to the first, so the player goes while clock and mixer
  // still exist.
  MoviePlayer player;
};

} // namespace

TEST_F(MoviePlayerTest, ShowsItsPicturesInTimeAndEnds) {
  Prepare(MakeMovie(50, 30, {Red, Red, Green, Green, Blue, Blue}));
  EXPECT_EQ(player.GetState(), State::Ready);
  EXPECT_EQ(player.Width(), 50);
  EXPECT_EQ(player.Height(), 30);
  for (int i = 0; i < 3; i++) Frame(0.1);
  EXPECT_EQ(Shown(), 'r'); // the first one waits
  player.Start();
  // Half a picture ahead, so the looks below fall at 0.05, 0.15 and so on, in the middle of each
  // picture and not on its edge.
  Frame(0.05);
  std::string shown;
  for (int i = 0; i < 6; i++) {
    shown += Shown();
    Frame(0.1);
  }
  EXPECT_EQ(shown, "rrggbb");
  Frame(0.1);
  EXPECT_EQ(player.GetState(), State::PlayEnd);
}

TEST_F(MoviePlayerTest, EndsInTimeThoughDecodingIsSlow) {
  Prepare(MakeMovie(16, 16, std::vector(200, Red)));
  player.Start();
  for (int i = 0; i < 40; i++) Frame(1); // few pictures get ready in a second
  EXPECT_EQ(player.GetState(), State::PlayEnd);
}

TEST_F(MoviePlayerTest, WaitsForWhoeverPutsTheGameAside) {
  Prepare(MakeMovie(16, 16, std::vector(30, Red)));
  player.Start();
  Frame(0.1);
  // The movie lasts 3 seconds. If this gap counted in full, it would be over, but it has to be
  // still playing.
  Frame(60); // without a frame in between
  for (int i = 0; i < 50; i++) Frame(0.01);
  EXPECT_EQ(player.GetState(), State::Playing);
}

TEST_F(MoviePlayerTest, ThePicturesFollowTheSound) {
  const synth::Sound tone = Tone(440, 0.6f);
  Prepare(MakeMovie(32, 32, {Red, Red, Green, Green, Blue, Blue}, &tone));
  player.SetVolume(0.5f);
  player.Start();
  mixer.SetHasDevice(true);
  Frame(0.05);
  Recording recording(mixer);
  // Only 0.06 seconds pass on the clock, which would still be red. The sound has come to 0.25,
  // where the third picture is due, and that one is green.
  recording.Run(0.25);
  Frame(0.01);
  EXPECT_EQ(Shown(), 'g');
  EXPECT_NEAR(recording.Strength(440, 0.1, 0.2), 0.25, 0.03);
  player.SetPaused(true);
  // Unpaused, this would lead to 0.55 and blue. As it doesn't count, the 0.2 seconds after the
  // pause lead to 0.45.
  recording.Run(0.3);
  Frame(0.3);
  EXPECT_EQ(Shown(), 'g');
  player.SetPaused(false);
  recording.Run(0.2);
  Frame(0.01);
  for (int i = 0; i < 1000 && Shown() != 'b'; i++) Frame(0); // decoding is late on a busy machine
  EXPECT_EQ(Shown(), 'b');
  recording.Run(0.3);
  for (int i = 0; i < 5; i++) Frame(0.1);
  EXPECT_EQ(player.GetState(), State::PlayEnd);
}

TEST_F(MoviePlayerTest, WhatIsNoMovieEndsInError) {
  const std::string whole = MakeMovie(32, 32, {Red, Green, Blue});
  for (const std::string& bytes : {std::string(), std::string("no movie"), whole.substr(0, 60), whole.substr(0, 1000),
                                   synth::WriteOgg(Tone(440, 0.1f), 0.3f)}) {
    Prepare(bytes);
    EXPECT_EQ(player.GetState(), State::Error) << bytes.size();
  }
  // Damage further on costs pictures, not the game.
  for (size_t at = 200; at < whole.size(); at += 97) {
    std::string damaged = whole;
    damaged.replace(at, 8, 8, '\xA5');
    Prepare(damaged);
    // Damage may end in Ready or in Error, and Start is called in both cases. What may not happen
    // is preparing without end, or playing on after 0.8 seconds of a movie of 0.3.
    EXPECT_NE(player.GetState(), State::Prep);
    player.Start();
    for (int i = 0; i < 8; i++) Frame(0.1);
    EXPECT_NE(player.GetState(), State::Playing) << at;
  }
}
