/*
 * Gives a card icon cards of a chosen limit break and reads back its stars and its number. Three
 * sprites stand in the common atlas for the kinds of stars, and Stars turns the six images into a
 * string of signs. The icon remembers its card from one call to the next, so the steps of the test
 * build on each other.
 */
#include <gtest/gtest.h>

#include "assets/load/AssetLoadManager.h"
#include "cards/info/ICardInfo.h"
#include "cards/status/CloneCardStatus.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Text.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/CharacterCardIcon.h"
#include "ui/images/ImageEx.h"

namespace {

// The id is the key of the row, so two objects made from one row are the same card to the icon,
// even with different limit breaks.
class GrownCard : public ICardInfo {
 public:
  GrownCard(const BattleCardRow& row, int8_t limitBreak) : ICardInfo(row.key, std::make_shared<ICardData>(row)) {
    auto status = std::make_shared<CloneCardStatus>();
    status->numbers.limitBreak = limitBreak;
    status->numbers.level = 42;
    status_ = status;
  }
};

struct CharacterCardIconTest : testing::Test {
  // Runs when the members are built, so the icon is cloned already; the atlas only has to be
  // filled before the first SetCard.
  CharacterCardIconTest() {
    auto& atlas = main.Add<OutGameSettings>().linkResources.commonAtlas;
    main.Add<AssetLoadManager>(); // it has no pictures
    atlas.common_tmb_icon_rarity_on = &on;
    atlas.common_tmb_icon_rarity_pink = &pink;
    atlas.common_tmb_icon_rarity_off = &off;
  }
  std::string Stars() const {
    std::string signs;
    for (const auto* star : {&icon.cmp_Rarity_01, &icon.cmp_Rarity_02, &icon.cmp_Rarity_03, &icon.cmp_Rarity_04,
                             &icon.cmp_Rarity_05, &icon.cmp_Rarity_06}) {
      const engine::Sprite* sprite = (*star)->GetSprite();
      // The sprites are told apart by address, so they can share one texture. A dot stands for the
      // off sprite and also for none.
      signs += sprite == &on ? '*' : sprite == &pink ? '+' : '.';
    }
    return signs;
  }

  engine::ManualClock clock;
  engine::World world;
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  engine::Texture texture{1, 1};
  engine::Sprite on{&texture}, pink{&texture}, off{&texture};
  std::unique_ptr<engine::SceneObject> made = engine::MakeTemplate<CharacterCardIcon>();
  CharacterCardIcon& icon = *engine::SceneObject::Clone(*made).Get<CharacterCardIcon>();
};

TEST_F(CharacterCardIconTest, ShowsHowFarACardHasGrown) {
  BattleCardRow row;
  row.key = 100100101;
  row.rarity = Rarity::Sr;
  icon.SetCard(std::make_shared<GrownCard>(row, 5), false);
  // Limit break 5 lights five stars: three for Sr, 5 - 3 = 2 in pink, and the sixth stays off.
  EXPECT_EQ(Stars(), "***++.") << "those beyond its rarity are pink";
  icon.SetCard(std::make_shared<GrownCard>(row, 0), false);
  EXPECT_EQ(Stars(), "***++.") << "the same card";
  // With true the icon is drawn again even for the same card, and limit break 0 lights no star.
  icon.SetCard(std::make_shared<GrownCard>(row, 0), true);
  EXPECT_EQ(Stars(), "......");

  const engine::SceneObject& stars = *icon.cmp_Rarity_01->Object().Parent();
  icon.SetEmpty();
  EXPECT_FALSE(stars.IsActiveSelf());
  // SetEmpty hides the group of stars, so the shortcut for the same card must not apply after it.
  icon.SetCard(std::make_shared<GrownCard>(row, 0), false);
  EXPECT_TRUE(stars.IsActiveSelf()) << "the same card comes back to its place";

  icon.SetViewStatus(CardSortType::Element);
  EXPECT_EQ(icon.txt_ViewParamNum->GetText(), "42") << "a list by element shows levels";
  icon.Clear();
  icon.SetViewStatus(CardSortType::Hp);
  // The 42 is left from the card before, as Clear doesn't touch the text.
  EXPECT_EQ(icon.txt_ViewParamNum->GetText(), "42") << "without a card nothing changes";
}

} // namespace
