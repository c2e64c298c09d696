/*
 * Pins down the asset paths and names that the functions of LoadSupportUtility make out of ids,
 * flags and kinds. The first test needs no world, settings or player, and compares fixed results.
 * The second builds a world and adds settings and a player step by step, since some paths depend
 * on them. The third puts up a small card table, because a card can borrow the picture of another.
 */
#include <gtest/gtest.h>

#include "data/player/UserAccount.h"
#include "data/tables/CardTables.h"
#include "data/tables/ShopTables.h"
#include "engine/objects/World.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/images/ImagePaths.h"

using namespace LoadSupportUtility;

namespace {

TEST(ImagePathsTest, NameWhatIsPublished) {
  // Most ids are filled up with zeros to nine digits, and a longer one such as 1234567890 stays
  // whole. Others differ: the tower picture has ten digits and the coop challenge none to fill. A
  // negative background id leads to ui_prefab without its sign, so -12 gives 000000012, while 0
  // still counts as an ordinary background. The {0} of the campaign path passes through as it is.
  const std::pair<std::string, std::string> cases[] = {
      {GetItemIconPath(5), "xor/one/icon_item/icon_item_000000005"},
      {GetItemIconPath(1234567890), "xor/one/icon_item/icon_item_1234567890"},
      {GetCardCutinImageAssetPath(123, true, true).ToString(), "xor/one/card_cutin/card_cutin_000000123_e_a"},
      {GetCardBustImagePath(7, true, Rarity::Sr), "xor/one/card_alpha/card_alpha_000000007_e_na"},
      {GetCardBustImagePath(7, false, Rarity::R), "xor/one/card_alpha/card_alpha_000000007"},
      {GetCardFullEffectAssetPath(7).ToString(), "xor/one/card_home/card_home_000000007_02_e"},
      {GetCardIconBGName(false, ElementType::None), "deck_bg_06"},
      {GetBackGroundAssetPath(-12).ToString(), "xor/one/ui_prefab/common_bg_000000012"},
      {GetBackGroundAssetPath(0).ToString(), "xor/one/background/bg_000000000"},
      {GetRuneIconAssetPath(1, 0).ToString(), "xor/one/rune/rune_icon_180001101"},
      {GetStorySeriesKeyVisualAssetPath(3).ToString(), "xor/one/story/keyvisual_image_100030001"},
      {GetTowerQuestThumbnailAssetPath(5).ToString(), "xor/one/story/tower_tmb_0000000005"},
      {GetChallengeThumbnailAssetPath(7, ContentType::Coop).ToString(), "xor/one/story/challenge_tmb_coop_7"},
      {GetChallengeTmbAssetPath(ContentType::Arena).ToString(), "xor/one/story/challenge_tmb_02"},
      {GetPurchaseItemPath(PurchaseItemEffectType::ShopLineup), "xor/one/icon_item/icon_item_110009001"},
      {GetActorPropImagePath(3, 2).ToString(), "xor/dir/actor_prop/000000003/actor_prop_000000003_02"},
      {GetLimitBreakIconFrameName(true), "common_limitbreak_icon_frame_01"},
      {GetCampaignPath("{0}"), "xor/one/home/{0}"},
  };
  for (const auto& [path, expected] : cases) EXPECT_EQ(path, expected);
  // The last six digits are cut off: 101000123 leaves 101.
  EXPECT_EQ(GetCharaIdFromStoryCharaID(101000123), 101);
}

TEST(ImagePathsTest, FollowTheSettingsAndThePlayer) {
  // Scene objects live in a world, so it has to stand before the first Create.
  engine::World world;
  auto& main = engine::SceneObject::Create("Main");
  auto& settings = main.Add<GlobalSettings>();
  EXPECT_EQ(GetEventTopBanner(42), "xor/one/event_img/banner_000000042");
  // With this setting the path falls into two parts, a bundle named banner and the asset in it,
  // instead of one long path.
  settings.isEventSpriteLoadDir = true;
  const AssetPath banner = GetEventTopBannerAssetPath(42);
  EXPECT_EQ(banner.bundle.ToString() + " " + banner.asset.ToString(), "banner banner_000000042");

  auto& faces = main.Add<OutGameSettings>().uiSettings;
  faces.maleFaceImageId = 1;
  faces.femaleFaceImageId = 2;
  // An id of 0 stands for the player's own face. While there is no account the male one is taken.
  EXPECT_EQ(GetAdventureFaceImageAssetPath(0).bundle.ToString(), "card_face_000000001");
  auto& user = main.Add<UserAccount>();
  // sex is written through this pointer, so the info has to be made first.
  user.userinfo = std::make_shared<proto::UserInfo>();
  user.userinfo->sex = Sex::Female;
  EXPECT_EQ(GetAdventureFaceImageAssetPath(0).bundle.ToString(), "card_face_000000002");
  EXPECT_EQ(GetCardAlphaImageAssetPath(0).bundle.ToString(), "card_face_000000002");
}

TEST(ImagePathsTest, ACardMayShowThePictureOfAnother) {
  // The lookups below are not handed the table, so it is held by name to last until the end of the
  // test.
  const TableMaker<BattleCardContainer> cards("battlecard", "key,imageid\n100100101,100100102\n100100103,0\n");
  // 100100101 shows image 100100102. An imageid of 0 and a key missing from the table both lead
  // back to the card's own number.
  EXPECT_EQ(GetFaceImageName(100100101, true), "card_face_100100102_e");
  EXPECT_EQ(GetFaceImageName(100100103), "card_face_100100103") << "without one of its own";
  EXPECT_EQ(GetFaceImageName(100100109), "card_face_100100109") << "unknown";
}

} // namespace
