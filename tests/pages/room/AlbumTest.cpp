/*
 * Walks through the album as a player would, and checks the rules for voice lines directly. The
 * page tests tap their way from the list of characters to secrets, voices and pictures, and after
 * a step compare the name of the page in front. A grown player finds these open, while a new
 * player meets a stranger whose secrets stay shut. The last two tests open no page: they ask the
 * voice code which lines exist, which are locked and who may say them.
 */
#include "game/room/CharaVoices.h"
#include "pages/room/RoomArchive.h"
#include "pages/room/RoomArchiveCharacter.h"
#include "pages/room/RoomCharacterVoicePlay.h"
#include "sound/SoundSettings.h"
#include "tests/pages/PageTest.h"

namespace {

struct AlbumTest : PageTest {
  explicit AlbumTest(Player player = Player::Grown) : PageTest(player) { HaveBeenHome(); }
};

TEST_F(AlbumTest, AFriendsPageLeadsToSecretsVoicesAndPictures) {
  Open<RoomArchive>();
  Picture("album");
  Tap("lst_CharaList/btn");
  EXPECT_EQ(Front(), "RoomCharaDetail");
  Picture("profile");
  auto& page = On<RoomArchiveCharacter>();
  TapFor("SelectSecret");
  Picture("secrets");
  EXPECT_FALSE(page.isBusy()) << "all that is new has opened";

  TapFor("ToVoicePlayCostumeSelect");
  Picture("voice_costumes");
  Tap("btn_Buttton");
  EXPECT_EQ(Front(), "RoomCharacterVoicePlay");
  Picture("voices");
  TapFor("VoicePlay", 0);
  TapFor("Tab", 3);
  Picture("other_voices");
  GoBack();
  GoBack();
  TapFor("ToIllustrationCostumeSelect");
  Picture("pictures");
  Tap("btn_Buttton");
  EXPECT_EQ(Front(), "RoomCharacterIllustration");
  Picture("picture");
  // Leaving the picture can take more than one step back, so this goes back until another page is
  // in front. The limit of three keeps a page that never closes from hanging the test.
  for (int i = 0; i < 3 && Front() == "RoomCharacterIllustration"; i++) GoBack();
  GoBack();
  GoBack();
  EXPECT_EQ(Front(), "RoomArchive");
}

struct NewPlayersAlbumTest : AlbumTest {
  NewPlayersAlbumTest() : AlbumTest(Player::New) {}
};

TEST_F(NewPlayersAlbumTest, StrangersKeepTheirSecrets) {
  Open<RoomArchive>();
  Picture("new_album");
  Tap("lst_CharaList/btn", 4);
  Picture("stranger");
  TapFor("SelectSecret");
  EXPECT_EQ(Front(), "SystemMessageBelt");
  // The message alone would not prove it: the view of the secrets, tab 1, must have stayed hidden
  // as well.
  EXPECT_FALSE(On<RoomArchiveCharacter>().cmp_Tab.at(1).view->IsActive());
}

TEST_F(NewPlayersAlbumTest, LinesAreTheCharactersOwnAndTellWhatOpensThem) {
  constexpr int32_t mira = 1;
  int locked = 0, open = 0;
  for (const auto& lines : CharaVoices(mira, 0).MakeTabs()) {
    for (const CharaVoiceData& line : lines) {
      // The character's number stands above the last twelve digits of a voice id, so every id from
      // 1'000'000'000'000 to 1'999'999'999'999 gives 1.
      EXPECT_EQ(line.voic_id / 1'000'000'000'000, mira);
      EXPECT_EQ(line.isLock, !line.lockMessage.empty()) << line.serif;
      line.isLock ? locked++ : open++;
    }
    EXPECT_TRUE(std::ranges::adjacent_find(lines, {}, &CharaVoiceData::voic_id) == lines.end()) << "each once";
  }
  // Without these two counts the loop would also pass with empty tabs, or with lines that are all
  // locked or all open.
  EXPECT_GT(open, 0);
  EXPECT_GT(locked, 0);
}

TEST_F(NewPlayersAlbumTest, WhoFightsSaysOtherLinesThanWhoAssists) {
  using enum CharaVoiceIds::VoiceCharaSystemID;
  const auto& lines = SoundSettings::instance()->charaVoiceId;
  const struct {
    int32_t line;
    CharaVoiceIds::VoiceCharaSystemID kind;
    bool isBattle, isAssist;
  } cases[] = {{lines.ingameEntry, Battle, true, false},
               {lines.ingameAssistSkill1, Battle, false, true},
               {lines.systemADV, Live2D, true, false},
               {lines.systemDispatch, Live2D, false, true},
               {lines.systemQuestStart, System, true, true}};
  // The kind alone doesn't decide: two lines of the same kind, Battle or Live2D, belong to
  // opposite roles, and the System line is for both.
  for (const auto& [line, kind, isBattle, isAssist] : cases) {
    EXPECT_EQ(CharaVoices::IsPlayBattleCharaVoice(line, kind), isBattle) << line;
    EXPECT_EQ(CharaVoices::IsPlayAssistCharaVoice(line, kind), isAssist) << line;
  }
}

} // namespace
