#include <gtest/gtest.h>

#include "assets/load/AssetLoadManager.h"
#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/RuneTables.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "game/rewards/RewardManager.h"
#include "records/data/Battle.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/EnemyIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsChara.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/RuneIcon.h"
#include "shared/icons/SmallIconParts.h"
#include "tests/data/tables/TableMaker.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

namespace {

struct IconTest : testing::Test {
  // The layers that are seen, by their names.
  std::string Shown() const {
    std::string names;
    for (IconPartsBase* part : icon.IconPartsList()) {
      if (part->Object().IsActive()) names += part->Object().Name() + " ";
    }
    return names;
  }
  std::string Count() const { return icon.num->txt_UnderNumText->GetText(); }

  const TableMaker<ItemContainer> items{
      "item", "key,image,type,material_lv\n5,7,Normal,0\n6,8,CardStatusup,3\n9,0,CardLimitBreak,0\n"};
  const TableMaker<BattleCardContainer> cards{"battlecard", "key,rarity,element\n100100101,3,Red\n100100102,0,Red\n"};
  const TableMaker<ItemRuneContainer> runes{"itemrune", "key,runeShape,image,rarity\n1,Cross,4,2\n"};
  engine::ManualClock clock;
  engine::World world;
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  GlobalSettings& settings = main.Add<GlobalSettings>();
  AssetLoadManager& assets = main.Add<AssetLoadManager>(); // it has no pictures
  OutGameSettings& pages = main.Add<OutGameSettings>();
  RewardManager& rewards = main.Add<RewardManager>();
  std::unique_ptr<engine::SceneObject> made = engine::MakeTemplate<Icon>();
  Icon& icon = *engine::SceneObject::Clone(*made).Get<Icon>();
};

TEST_F(IconTest, EachKindOfRewardHasItsLayers) {
  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::Money, .num = 1500});
  EXPECT_EQ(Shown(), "backImage num item longDownButton ");
  EXPECT_EQ(Count(), "x 1500");
  for (const RewardType coin : {RewardType::MoneyArena, RewardType::MoneyArenaTrinity}) {
    icon.SetEnableFlags(0);
    icon.SetRewardIcon(cache::RewardSimple{.type = coin, .num = 90});
    EXPECT_EQ(Shown(), "backImage num item longDownButton ") << "each arena's coin has its picture";
  }
  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::ExpChara, .num = 3});
  EXPECT_EQ(Shown(), "") << "it has no icon, and doesn't keep the last one";

  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::BattleCard, .id = 100100101});
  EXPECT_EQ(Shown(), "backImage rarity chara longDownButton ");
  EXPECT_EQ(icon.rarity->rarity(), Rarity::Sr);
  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::BattleCard, .id = 100100102});
  EXPECT_EQ(Shown(), "backImage chara longDownButton ") << "it doesn't keep the last one's stars";

  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::Rune, .id = 1});
  EXPECT_EQ(icon.rarity->rarity(), Rarity::R) << "the rune's own, where the reward names none";
  EXPECT_TRUE(icon.rarity->isRuneRarity());

  icon.SetRewardIcon(cache::RewardSimple{.type = RewardType::Item, .id = 404});
  EXPECT_EQ(Shown(), "") << "an item that no table knows";
  EXPECT_EQ(icon.Get<ItemIcon>()->itemId(), 0);
}

TEST_F(IconTest, LayersAreSwitchedAsAWhole) {
  icon.SetEnableFlags(-1);
  EXPECT_FALSE(icon.elementBackImage->Object().IsActive());
  EXPECT_TRUE(icon.stamp->Object().IsActive());
  icon.stamp->SetVisble(false);
  EXPECT_TRUE(icon.stamp->isEnabled()) << "only hidden for a while";
  icon.SetEnableFlags(0);
  EXPECT_EQ(Shown(), "");
  icon.remove->SetVisble(true);
  icon.SetEnableFlags(FlagOf(IconPartsType::Remove));
  EXPECT_EQ(Shown(), "remove ");
}

TEST_F(IconTest, APictureIsHiddenUntilItHasComeHoweverOftenItIsAskedFor) {
  auto& enemy = engine::SceneObject::Create("enemy").Add<EnemyIcon>();
  enemy.img_IconImage = &engine::SceneObject::Create("picture").Add<SplitAlphaImage>();
  for (int i = 0; i < 2; i++) {
    enemy.LoadIconImage(AssetPath("xor/one/card_face/card_face_000000001"));
    EXPECT_FALSE(enemy.img_IconImage->Object().IsActive());
  }
}

TEST_F(IconTest, AnEnemysElementIsThereBeforeItsPicture) {
  engine::Texture texture(1, 1);
  engine::Sprite red(&texture);
  pages.linkResources.commonAtlas.common_tmb_label_element_red = &red;
  auto& enemy = engine::SceneObject::Create("enemy").Add<EnemyIcon>();
  enemy.img_IconImage = &engine::SceneObject::Create("picture").Add<SplitAlphaImage>();
  enemy.img_Element = &engine::SceneObject::Create("element").Add<SplitAlphaImage>();
  enemy.Show(std::make_shared<proto::EnemyInfo>(proto::EnemyInfo{.imageid = 1, .element = ElementType::Red}), false);
  EXPECT_FALSE(enemy.img_IconImage->Object().IsActive());
  EXPECT_EQ(enemy.img_Element->GetSprite(), &red);
}

TEST_F(IconTest, StarsTellRarityAndBrokenLimits) {
  engine::Texture texture(1, 1);
  engine::Sprite on(&texture), pink(&texture), off(&texture);
  auto& atlas = pages.linkResources.commonAtlas;
  atlas.common_tmb_icon_rarity_on = &on;
  atlas.common_tmb_icon_rarity_pink = &pink;
  atlas.common_tmb_icon_rarity_off = &off;
  IconPartsRarity& stars = *icon.rarity;
  const auto add = [&](IconPartsRarity::Stars& row, int count) {
    for (int i = 0; i < count; i++) row.push_back(&engine::SceneObject::Create("star").Add<SplitAlphaImage>());
  };
  stars.img_Defalute_Stars.clear();
  stars.img_Chara_Stars.clear();
  add(stars.img_Defalute_Stars, 5);
  add(stars.img_Chara_Stars, 6);
  const auto lit = [&] {
    return std::ranges::count_if(stars.img_Defalute_Stars, [](const auto& star) { return star->IsEnabled(); });
  };
  for (const Rarity rarity : {Rarity::None, Rarity::Sr, Rarity::N, static_cast<Rarity>(99)}) {
    stars.SetRarity(rarity);
    EXPECT_EQ(lit(), std::min(int(rarity), 5));
  }
  stars.SetRarity(Rarity::Sr, 5);
  std::vector<engine::Sprite*> row;
  for (const auto& star : stars.img_Chara_Stars) row.push_back(star->GetSprite());
  EXPECT_EQ(row, std::vector({&on, &on, &on, &pink, &pink, &off}));
  EXPECT_FALSE(stars.go_Defalute_Stars->IsActiveSelf()) << "only one row at a time";
}

TEST_F(IconTest, LargeNumbersHaveTheirOwnLayout) {
  icon.num->SetValue(0);
  EXPECT_EQ(Count(), "0") << "in place of the designers' sample";
  icon.num->SetValue(99999);
  EXPECT_EQ(Count(), "99999");
  icon.num->SetValue(100000);
  EXPECT_EQ(icon.num->txt_OverNumText->GetText(), "100000");
  EXPECT_EQ(Count(), "") << "the two may have one place";
}

TEST_F(IconTest, MaterialsTellTheirLevelOnlyWhileTheyAreShown) {
  icon.item->ShowMaterialLevel({.type = RewardType::Item, .id = 6});
  EXPECT_TRUE(icon.item->go_Gauge->IsActiveSelf());
  icon.item->ShowMaterialLevel({.type = RewardType::Money, .id = 6});
  EXPECT_FALSE(icon.item->go_Gauge->IsActiveSelf()) << "a reused row, and no item though the id is that of one";
}

TEST_F(IconTest, ARuneComesBackAfterAnEmptyPlace) {
  auto& rune = *icon.Get<RuneIcon>();
  rune.SetRuneItem(1);
  const std::string shown = Shown();
  EXPECT_NE(shown, "");
  rune.SetRuneData(0);
  EXPECT_TRUE(rune.isEmpty());
  EXPECT_EQ(rune.runeId(), 0);
  rune.SetRuneItem(1);
  EXPECT_EQ(Shown(), shown);
}

} // namespace
