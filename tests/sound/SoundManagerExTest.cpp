/*
 * Checks the sound manager of the game, which has to load a file from a bundle server before it
 * can play it. A test asks for music, an effect or a voice, lets frames pass until the load is
 * done, and looks at the handlers its callback collected in started. A handler without a player
 * means there was no such sound. The last test needs no game and checks the arithmetic of voice
 * numbers.
 */
#include <gtest/gtest.h>

#include "SoundStage.h"
#include "assets/files/AssetBundleFiles.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "sound/SoundManagerEx.h"
#include "tests/assets/load/LoadingGame.h"
#include "tests/data/tables/TableMaker.h"

namespace {

std::string Ogg(float frequency, float seconds) {
  return synth::WriteOgg(engine::Tone(frequency, seconds), 0.3f);
}

// The manager in a game that loads what it plays.
class SoundManagerExTest : public testing::Test {
 protected:
  // The game must have begun before the manager is added and its initialization can load the
  // configuration.
  SoundManagerExTest() {
    game.Begin();
    manager = &game.main->Add<SoundManagerEx>();
    game.StartSound(*manager);
  }

  struct Game : LoadingGame {
    using LoadingGame::LoadingGame;
    // Initialization is a task that goes on over several frames, so this waits until the
    // controller reports that it is enabled.
    void StartSound(SoundManagerEx& manager) {
      manager.StartTask(manager.DoInitialize());
      EXPECT_TRUE(Reaches([] { return DravController::isEnabled; }));
    }
  };

  SoundCallback Count() {
    // The first part is the listener on whose behalf the callback is kept; the game's manager
    // stays for the whole test.
    return {game.manager.Get(), [this](const SoundHandler& handler) { started.push_back(handler); }};
  }
  // Whether there is such a sound. Who asked for it hears so in any case.
  bool Says(const std::function<void(SoundCallback)>& play) {
    // Counted before playing, because a sound that is already loaded answers within the call.
    const size_t before = started.size();
    play(Count());
    EXPECT_TRUE(game.Reaches([&] { return started.size() > before; }));
    const bool has = bool(started.back().soundPlayer);
    for (int i = 0; i < 30; i++) game.Frame(); // the same may start again
    return has;
  }

  StorageFolder storage;
  const std::string voices = "xor/dir/voice_chara/";
  // Voice files carry their number padded to 15 digits, in a directory padded to 10. Character 12
  // has one line under costume and variation 1 and 2, and two under 0 and 0.
  BundleServer server{storage.path + "/server",
                      {{"shipped.txt", "xor/one/drav_config\n"},
                       {"xor/one/drav_config/drav.config.mixer.txt", "bus all\n"},
                       {"xor/one/bgm/bgm_000000005.sab.ogg", Ogg(440, 3)},
                       {"xor/one/bgm/bgm_000000006.sab.ogg", Ogg(880, 3)},
                       {"xor/one/se/se_tap.sab.ogg", Ogg(880, 0.2f)},
                       {"xor/one/se/se_0000000000012.sab.ogg", Ogg(880, 0.2f)},
                       {voices + "0120010210/vc_chara_012001021010001.sab.ogg", Ogg(300, 0.2f)},
                       {voices + "0120000010/vc_chara_012000001010001.sab.ogg", Ogg(300, 0.2f)},
                       {voices + "0120000010/vc_chara_012000001060002.sab.ogg", Ogg(300, 0.2f)}}};
  engine::AudioMixer mixer;
  engine::ScopedValue<engine::AudioMixer*> used{engine::AudioMixer::replacement, &mixer};
  Game game{server};
  engine::Ref<SoundManagerEx> manager;
  std::vector<SoundHandler> started;
};

} // namespace

TEST_F(SoundManagerExTest, TheLastMusicAskedForPlays) {
  manager->ChangeBGM(5);
  manager->ChangeBGM(5);
  manager->ChangeBGM(6);
  // Counts as playing from the request on, though the piece is still loading.
  EXPECT_TRUE(manager->isPlayingBGM());
  EXPECT_TRUE(game.Reaches([&] { return !manager->isLoading(); }));
  for (int i = 0; i < 5; i++) game.Frame();
  EXPECT_EQ(manager->GetBGMID(), 6);
  // Neither request for piece 5 has left a voice behind.
  EXPECT_EQ(mixer.VoiceCount(), 1);

  manager->ChangeBGM(0, 1, 0);
  for (int i = 0; i < 5; i++) game.Frame();
  EXPECT_FALSE(manager->isPlayingBGM());

  // After a piece that isn't there the former one can still be silenced.
  manager->ChangeBGM(6);
  EXPECT_TRUE(game.Reaches([&] { return !manager->isLoading(); }));
  // Piece 9 isn't on the server. The handler answers true for the missing path, and the load then
  // comes to an end with nothing to play.
  AssetLoadManager::instance()->onNotFoundInManifest = [](const AssetPath&) { return true; };
  manager->ChangeBGM(9);
  EXPECT_TRUE(game.Reaches([&] { return !manager->isLoading(); }));
  for (int i = 0; i < 5; i++) game.Frame();
  manager->ChangeBGM(-1, 1, 0);
  for (int i = 0; i < 5; i++) game.Frame();
  EXPECT_FALSE(manager->isPlayingBGM());
}

TEST_F(SoundManagerExTest, EffectsAreLoadedOnceAndTellWhenTheyStart) {
  manager->PlaySE("se_tap", Count());
  EXPECT_EQ(started.size(), 0);
  // An empty handler asks about all sounds, including those still loading.
  EXPECT_TRUE(SoundHandlerEx::IsPlayingOrLoadingAny({}));
  EXPECT_TRUE(game.Reaches([&] { return started.size() == 1; }));
  EXPECT_TRUE(started[0].IsPlaying());
  manager->PlaySE("se_tap", Count());
  // The same effect asked for right after its start is dropped together with its callback: the
  // count stays 1 here and reaches 2 with the third request.
  EXPECT_EQ(started.size(), 1);
  // Long enough for the effect of 0.2 seconds to end.
  for (int i = 0; i < 20; i++) game.Frame();
  EXPECT_FALSE(SoundHandlerEx::IsPlayingOrLoadingAny(started[0]));
  manager->PlaySE("se_tap", Count());
  EXPECT_EQ(started.size(), 2);
  started[0].Stop(); // its player plays another sound now
  for (int i = 0; i < 5; i++) game.Frame();
  EXPECT_TRUE(started[1].IsPlaying());
  // A number is padded to 13 digits, so 12 finds se_0000000000012.
  EXPECT_TRUE(Says([&](SoundCallback cb) { manager->PlaySE(12, cb); }));
}

TEST_F(SoundManagerExTest, AVoiceIsFoundByWhoSaysWhat) {
  // The first row lets lines of kind 1010000 play one at a time; the second has three recordings
  // to draw from and keeps the draw.
  const TableMaker<CharaVoiceSettingsContainer> settings(
      "charavoicesettings",
      "key,applyCostume,applyVariation,playSingle,randomNum,randomKeep\n1010000,0,0,1,0,0\n1060000,0,0,0,3,1\n");
  EXPECT_TRUE(Says([&](SoundCallback cb) { manager->PlayVoiceChara(12001021010001, 0, cb); }));
  EXPECT_TRUE(Says([&](SoundCallback cb) { manager->PlayVoiceChara(12, 1, 2, 1010001, 0, cb); }));
  // No file ends in 1010000, so a line number of 0 is answered with recording 1.
  EXPECT_TRUE(Says([&](SoundCallback cb) { manager->PlayVoiceChara(12, 1, 2, 1010000, 0, cb); }));
  EXPECT_FALSE(Says([&](SoundCallback cb) { manager->PlayVoiceChara(12, 1, 2, 1020001, 0, cb); }));
  EXPECT_FALSE(Says([&](SoundCallback cb) { manager->PlayVoiceChara(13, 0, 0, 1010001, 0, cb); }));

  const BattleCardRow silent{.voiceDisabled = true};
  // A card with its voice disabled still gets its callback, with an empty handler.
  EXPECT_FALSE(Says([&](SoundCallback cb) { manager->PlayVoiceCharaCard(&silent, 1010001, 0, cb); }));
  EXPECT_FALSE(Says([&](SoundCallback cb) { manager->PlayVoiceStory(1, 1, 1, cb); }));
  started.clear();
  for (int i = 0; i < 2; i++) manager->PlayVoiceChara(12, 1, 2, 1010001, 0, Count());
  EXPECT_EQ(started.size(), 2) << "whoever says the same at once waits for nothing";
  for (int i = 0; i < 30; i++) game.Frame();

  // One of three recordings, of which the second is there; the same until the scene changes.
  int found = 0;
  // Just one of three recordings exists, so about a third of the rounds find a voice. With even
  // draws, 40 rounds without one have a chance of (2/3)^40, about one in ten million. The second
  // call in a round must repeat the draw of the first.
  for (int i = 0; i < 40; i++) {
    manager->UpdateVoiceCharaRandom();
    const auto draw = [&](SoundCallback cb) { manager->PlayVoiceChara(12, 0, 0, 1060000, 0, cb); };
    const bool has = Says(draw);
    EXPECT_EQ(Says(draw), has);
    found += has;
  }
  EXPECT_GT(found, 0);
  EXPECT_LT(found, 40);

  // Only one of those that speak alone.
  manager->PlayVoiceChara(12, 0, 0, 1010001, 0, Count());
  manager->PlayVoiceChara(12001021010001, 0, Count());
  for (int i = 0; i < 5; i++) game.Frame();
  // Both lines have started, and the later one has stopped the earlier.
  EXPECT_FALSE(started[started.size() - 2].IsPlaying());
  EXPECT_TRUE(started.back().IsPlaying());
}

// On a slow line the player may have left, or have chosen another line, before the voice is there.
TEST_F(SoundManagerExTest, AVoiceThatNobodyWaitsForStaysSilent) {
  engine::Tracked listener;
  const auto ask = [&] {
    manager->PlayVoiceChara(12001021010001, 0,
                            {&listener, [this](const SoundHandler& voice) { started.push_back(voice); }});
  };
  ask();
  // Drops the callbacks handed over so far. The voice still finishes loading, but then neither
  // plays nor reports.
  listener.EndWork();
  EXPECT_TRUE(game.Reaches([] { return !SoundHandlerEx::IsPlayingOrLoadingAny({}); }));
  EXPECT_TRUE(manager->playSound.empty());
  EXPECT_EQ(started.size(), 0);
  // The same listener can ask again after that, and as the voice is loaded now, it plays within
  // the call.
  ask();
  EXPECT_FALSE(manager->playSound.empty());
  EXPECT_EQ(started.size(), 1);
}

TEST(CharaVoiceIds, AreJoinedAndSplit) {
  using Ids = CharaVoiceIds;
  // The parts are joined as 12, 001, 02 and 1010001, that is with three digits for the second and
  // two for the third.
  EXPECT_EQ(Ids::GetCharaVoiceID(12, 1, 2, 1010000), 12001021010001);
  EXPECT_EQ(Ids::TieCharaVoiceID(12001021010001), (Ids::Voice{12, 1, 2, 1010001}));
  // One digit, two digits and four digits: 4, 17 and 0002.
  EXPECT_EQ(Ids::TieCharaVoiceCategoryID(4170002), (Ids::Category{4, 17, 2}));
  EXPECT_EQ(Ids::GetCharaVoiceDirectoryID(12, 0, 0, 3050000), 120000031);
  EXPECT_EQ(Ids::GetCharaVoiceDirectoryID(12, 0, 0, 3080000), 120000030);
  EXPECT_EQ(Ids::GetCharaVoiceDirectoryID(12001021010001), 120010210);
  // No card 123 is set up here, which gives -1 and not an invalid voice number.
  EXPECT_EQ(Ids::GetCharaVoiceIDFromCardID(123, 1010001), -1);
}
