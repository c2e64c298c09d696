#include <algorithm>
#include <map>
#include <tuple>

#include "battle/result/StoryReturn.h"
#include "cards/CardManager.h"
#include "cards/growth/GrowLevelCardStatus.h"
#include "data/player/UserAccount.h"
#include "game/characters/CardDetail.h"
#include "game/story/StoryManager.h"
#include "pages/characters/CharaDetailLevel.h"
#include "pages/characters/CharacterDetailBreakLimitReinforce.h"
#include "pages/characters/CharacterDetailBulkRelease.h"
#include "pages/characters/CharacterDetailLevelup.h"
#include "pages/characters/CharacterDetailPopup.h"
#include "pages/characters/CharacterDetailRelease.h"
#include "pages/characters/CharacterDetailSkillReinforce.h"
#include "pages/characters/CharacterDetailTop.h"
#include "pages/items/AcquisitionRoute.h"
#include "pages/items/CommonItemDetails_2.h"
#include "shared/cards/ExpMaterialIcon.h"
#include "shared/icons/ItemIcon.h"
#include "tests/pages/PageTest.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageManager.h"

namespace {

struct GrowthTest : PageTest {
  // A battle card of the player that can grow in that way.
  static std::shared_ptr<ICardInfo> CardThat(const std::function<bool(const GrowCardInfo& grow)>& canGrow) {
    const CardArray cards = CardManager::instance()->CreateCardArray(CardManager::CardListType::HaveBattle);
    const auto found = std::ranges::find_if(cards, [&](const auto& card) { return canGrow(card->grow()); });
    if (found == cards.end()) throw std::runtime_error("no card of the player can grow like that");
    return *found;
  }
  void LetMessagePass() {
    WaitUntil([] { return !PageManager::instance()->systemContext->isActive(); });
  }
  void WaitForCelebration() {
    WaitUntil([this] { return Front() != "CharacterDetailLimitBreakDirection"; });
  }
  void OpenDetail(const ICardInfo& card, CardDetail::Tab tab) {
    Open<CharacterDetailTop>([&] { ::Open(CardDetail{.cardId = card.cardId(), .tab = tab}); });
  }
};

TEST_F(GrowthTest, ALevelRisesOnceTheServerAgrees) {
  const auto card = CardThat([](const auto& grow) { return grow.level.condition().IsSuccess(); });
  const int32_t before = card->status()->level();
  OpenDetail(*card, CardDetail::Tab::Level);
  Tap("btn_ToLvUp");
  Refuse("RankupCard");
  Tap("btn_LevelUp");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(card->status()->level(), before);
  Requests();
  Tap("btn_LevelUp");
  EXPECT_EQ(Requests(), "") << "a refused panel must be opened anew";
  EXPECT_EQ(Front(), "SystemMessageBelt") << "and says so";
  LetMessagePass();
  Tap("btn_Back");
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");

  Tap("btn_ToLvUp");
  Tap("btn_LevelUp");
  EXPECT_GT(card->status()->level(), before);
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  Picture("level");
}

TEST_F(GrowthTest, OnItsPageACardGrowsInEveryWay) {
  const auto card = CardThat(
      [](const auto& grow) { return grow.power.condition().IsSuccess() && grow.skill1.condition().IsSuccess(); });
  const int32_t rank = card->status()->powerLv(), skill = card->status()->skillRank1();
  OpenDetail(*card, CardDetail::Tab::Status);
  Picture("status");

  Tap("btn_TabRank");
  Picture("rank");
  Refuse("PowerupCard");
  Tap("btn_RankUp");
  EXPECT_EQ(Front(), "SystemMessage");
  Tap("btn_Button1");
  EXPECT_EQ(card->status()->powerLv(), rank);
  Requests();
  Tap("btn_RankUp");
  EXPECT_EQ(card->status()->powerLv(), rank + 1);
  Picture("rank_up");
  Tap("btn_Skip");
  Tap("btn_RankUp"); // while the values that have risen fly up
  EXPECT_EQ(Requests(), "PowerupCard");
  LetMessagePass(); // nothing is left for another

  Tap("btn_TabSkill");
  Picture("skill");
  Tap("btn_SkillLevelup");
  EXPECT_EQ(card->status()->skillRank1(), skill + 1);
  Tap("btn_Skip");

  Tap("btn_TabRank");
  Tap("btn_RankMax");
  EXPECT_EQ(Front(), "CharacterDetailRelease_Quorin");
  Picture("release");
  Tap("btn_Cancel");
  Tap("btn_TabSkill");
  Tap("btn_ToSkillLvUp");
  EXPECT_EQ(Front(), "CharacterDetailSkillUp");
  Picture("skill_up");
  Tap("btn_Cancel");
  Tap("btn_TabStatus");
  Tap("btn_Bulk");
  Picture("bulk");
  const int32_t level = card->status()->level(), promoted = card->status()->powerLv();
  const std::string moneyLeft = On<CharacterDetailBulkRelease>().txt_MoneyNum->GetText();
  Tap("btn_LevelUp");
  EXPECT_GT(card->status()->level(), level);
  EXPECT_GT(card->status()->powerLv(), promoted);
  EXPECT_EQ(std::to_string(UserAccount::instance()->money()), moneyLeft) << "it costs what was told";
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
}

TEST_F(GrowthTest, ALimitBreakAsTheFirstActOfADayIsSeenToItsEnd) {
  const auto card = CardThat([](const auto& grow) { return grow.limitBreak.condition().IsSuccess(); });
  OpenDetail(*card, CardDetail::Tab::Status);
  Tap("btn_LimitBreak");
  PassDays(1);
  Tap("btn_LevelUp");
  WaitUntil([this] { return Front() == "SystemEditButtonMessage"; }); // only now the day leads home
  EXPECT_EQ(PageManager::instance()->mainContext->TopPage()->hierarchyData->name, "CharacterDetailTop_Quorin");
}

TEST_F(GrowthTest, ACardGrowsAsFarAsTheItemsReach) {
  std::shared_ptr<ICardInfo> card;
  ASSERT_TRUE(CardManager::instance()->GetCard(100600101, card));
  const int32_t rank = card->status()->powerLv(), skill = card->status()->skillRank1();
  EXPECT_EQ(card->status()->limitBreak(), 2);
  OpenDetail(*card, CardDetail::Tab::Status);
  for (int step = 3; step <= 6; step++) {
    Tap("btn_LimitBreak");
    Tap("btn_LevelUp");
    WaitForCelebration();
    EXPECT_EQ(card->status()->limitBreak(), step);
  }
  Tap("btn_TabLevel");
  Tap("btn_ToLvUp");
  const auto& panel = On<CharacterDetailLevelup>();
  const std::string chosen = panel.cmp_Level->txt_Level->GetText();
  Tap("btn_Auto");
  Picture("highest_level");
  EXPECT_EQ(panel.txt_NextExpValue->GetText(), "82334/85050");
  EXPECT_EQ(panel.txt_NextValue->GetText(), std::to_string(GrowLevelCardEx::GetLimitMaxLevel()));
  EXPECT_EQ(panel.cmp_Level->txt_Level->GetText(), chosen);
  Tap("btn_Back");
  const struct {
    std::string tab, panel, button;
  } ways[] = {{"btn_TabLevel", "btn_ToLvUp", "btn_LevelUp"},
              {"btn_TabRank", "btn_RankMax", "btn_Powerup"},
              {"btn_TabSkill", "btn_ToSkillLvUp", "btn_LevelUp"}};
  for (const auto& way : ways) {
    SCOPED_TRACE(way.panel);
    Tap(way.tab);
    Tap(way.panel);
    Tap("btn_MaxButton");
    Tap(way.button);
    Tap("btn_Skip");
  }
  Picture("highest");
  EXPECT_EQ(card->status()->level(), GrowLevelCardEx::GetLimitMaxLevel());
  EXPECT_GT(card->status()->powerLv(), rank);
  EXPECT_GT(card->status()->skillRank1(), skill);
  EXPECT_FALSE(card->grow().power.condition().IsSuccess());
  EXPECT_FALSE(card->grow().skill1.condition().IsSuccess());

  // The tag that its last limit break has won is for other cards of the character.
  Tap("btn_TabStatus");
  Picture("all_tags");
  GoBack();
  ASSERT_TRUE(CardManager::instance()->GetCard(100600102, card));
  OpenDetail(*card, CardDetail::Tab::Status);
  Tap("btn_EquipButton");
  Tap("lst_TagList/btn_SkillTag");
  Picture("tags");
  Refuse("EquipCardSkillTag");
  Requests();
  GoBack();
  EXPECT_EQ(Requests(), "EquipCardSkillTag EquipCardSkillTag");
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin") << "granted after all: nothing is told";
  Picture("tag_worn");
}

TEST_F(GrowthTest, WhatIsRefusedIsNeitherCelebratedNorPaid) {
  const auto card = CardThat([](const auto& grow) {
    return grow.level.condition().IsSuccess() && grow.power.condition().IsSuccess() &&
           grow.skill1.condition().IsSuccess();
  });
  const auto now = [&] {
    const auto& status = *card->status();
    return std::tuple{status.level(), status.powerLv(), status.skillRank1(), UserAccount::instance()->money()};
  };
  const auto before = now();
  OpenDetail(*card, CardDetail::Tab::Status);
  struct Way {
    std::string tab, panel, button, method;
  };
  for (const Way& way : {Way{"btn_TabRank", "btn_RankMax", "btn_Powerup", "PowerupCard"},
                         Way{"btn_TabSkill", "btn_ToSkillLvUp", "btn_LevelUp", "SkillRankupCard"},
                         Way{"btn_TabStatus", "btn_Bulk", "btn_LevelUp", "RankupCard"}}) {
    SCOPED_TRACE(way.panel);
    Tap(way.tab);
    Tap(way.panel);
    Refuse(way.method);
    Tap(way.button);
    ASSERT_EQ(Front(), "SystemMessage");
    Tap("btn_Button1");
    Tap("btn_Cancel");
    EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
    EXPECT_EQ(now(), before);
  }
}

TEST_F(GrowthTest, MaterialMadeFromItsDetailsCountsAtOnce) {
  const auto card = CardThat([](const auto& grow) { return grow.power.condition().IsSuccess(); });
  OpenDetail(*card, CardDetail::Tab::Rank);
  Tap("btn_RankMax");
  const auto held = [&] { // what is shown, by item
    std::map<int32_t, int32_t> counts;
    for (const auto* icon : On<CharacterDetailRelease>().Object().GetAllBelow<ExpMaterialIcon>()) {
      if (icon->itemIcon) counts[icon->itemIcon->itemId()] = icon->materialHaveNum();
    }
    return counts;
  };
  const auto before = held();
  Tap("lst_ItemList/btn_LongDownableButton");
  Tap("btn_Synthetic");
  Tap("lst_MaterialItems/btn_LongDownableButton");
  Tap("btn_SyntheticButton");
  Tap("btn_Exchange");
  Tap("btn_Close");
  EXPECT_EQ(Front(), "ItemDetail");
  BackTo("CharacterDetailRelease_Quorin");
  EXPECT_TRUE(std::ranges::any_of(held(), [&](const auto& item) { return item.second > before.at(item.first); }));
  Picture("material_made");
}

TEST_F(GrowthTest, ABrokenLimitIsCelebratedAndCounted) {
  const auto card = CardThat([](const auto& grow) { return grow.limitBreak.condition().IsSuccess(); });
  const int32_t before = card->status()->limitBreak();
  OpenDetail(*card, CardDetail::Tab::Status);
  Tap("btn_LimitBreak");
  EXPECT_EQ(Front(), "CharacterDetailBreakLimit");
  Picture("break_limit");
  Refuse("LimitBreakCard");
  Tap("btn_LevelUp");
  Tap("btn_Button1");
  Tap("btn_Cancel");
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  EXPECT_EQ(card->status()->limitBreak(), before);

  Tap("btn_LimitBreak");
  Tap("btn_LevelUp");
  EXPECT_EQ(card->status()->limitBreak(), before + 1);
  EXPECT_EQ(Front(), "CharacterDetailLimitBreakDirection");
  PassSeconds(1.5);
  Picture("limit_broken");
  WaitForCelebration();
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
}

TEST_F(GrowthTest, ALimitIsAlsoBrokenAboveOtherPages) {
  const auto card = CardThat([](const auto& grow) { return grow.limitBreak.condition().IsSuccess(); });
  const int32_t before = card->status()->limitBreak();
  Open<CharacterDetailPopup>([&] { ::Open(CardPopup{.cardId = card->cardId()}); });
  Picture("popup");
  Tap("btn_LimitBreak");
  Tap("btn_LevelUp");
  EXPECT_EQ(Front(), "CharacterDetailLimitBreakDirection");
  PassSeconds(1.5);
  Picture("popup_limit_broken");
  WaitForCelebration();
  EXPECT_EQ(Front(), "CharacterDetailPopup_Quorin");
  EXPECT_EQ(card->status()->limitBreak(), before + 1);
}

TEST_F(GrowthTest, AShopForMaterialLeadsBackOnce) {
  const auto card = CardThat([](const auto& grow) { return grow.power.condition().IsSuccess(); });
  OpenDetail(*card, CardDetail::Tab::Rank);
  Tap("cmp_Materials/btn_LongDownableButton");
  auto& ways = On<CommonItemDetails_2>();
  int32_t shop = 0;
  while (ways.RouteAt(shop)->itemLookup.contentType != ContentType::Shop) shop++;
  TapFor("ToShop", shop);
  ASSERT_EQ(Front(), "ShopBuyConfirm");
  for (const char* page : {"ShopTop", "ItemDetail", "CharacterDetailTop_Quorin"}) {
    GoBack();
    EXPECT_EQ(Front(), page);
  }
}

// From the page itself as from a panel above it.
TEST_F(GrowthTest, WhoFightsForMaterialComesBackToWhereItWasMissed) {
  const auto card = CardThat([](const auto& grow) { return grow.skill1.condition().IsSuccess(); });
  OpenDetail(*card, CardDetail::Tab::Level);
  {
    const engine::ScopedValue asHigh(UserAccount::instance()->status->rank, card->status()->level());
    Tap("btn_ToLvUp");
    ASSERT_EQ(Front(), "SystemMessageBelt") << "the panel doesn't open, so nothing leads back to it";
    LetMessagePass();
  }
  Tap("btn_TabRank");
  const auto prepareToFightFor = [this](const std::string& material) {
    Tap(material);
    EXPECT_EQ(Front(), "ItemDetail");
    Tap("lst_DynamicList/btn_Base");
    EXPECT_EQ(Front(), "StoryDetail");
    Tap("btn_StaminaUseButton");
    Dismiss("SystemMessage"); // the first time, news of teams
    EXPECT_EQ(Front(), "DeckQuestTop");
  };
  const auto endFight = [this] {
    StoryReturn::GoBack(StoryManager::instance()->storyId);
    Settle();
    EXPECT_EQ(Front(), "ItemDetail");
    GoBack();
  };
  prepareToFightFor("cmp_Materials/btn_LongDownableButton");
  endFight();
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
  Picture("back_to_rank");
  Tap("btn_TabSkill");
  Tap("btn_ToSkillLvUp");
  prepareToFightFor("items/btn_LongDownableButton");
  endFight();
  EXPECT_EQ(Front(), "CharacterDetailSkillUp");
  GoBack();
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");

  // Who gives the fight up goes the same way, step by step.
  Tap("btn_TabRank");
  prepareToFightFor("cmp_Materials/btn_LongDownableButton");
  for (const char* page : {"StoryDetail", "ItemDetail", "CharacterDetailTop_Quorin"}) {
    GoBack();
    EXPECT_EQ(Front(), page);
  }
}

TEST_F(GrowthTest, ALookAtTheCardKeepsWhatWasChosenForIt) {
  const auto card = CardThat([](const auto& grow) { return grow.level.condition().IsSuccess(); });
  OpenDetail(*card, CardDetail::Tab::Level);
  const auto uses = [this] {
    const auto& part = On<CharacterDetailTop>().detailPatras.at(size_t(CardDetail::Tab::Level));
    return part->As<CharaDetailLevel>()->items.at(0)->use;
  };
  Tap("btn_Plus");
  ASSERT_EQ(uses(), 1);
  Tap("btn_BreakLimitDetail");
  ASSERT_EQ(Front(), "CharacterDetailBreakLimitDetail");
  GoBack();
  EXPECT_EQ(uses(), 1);
  TapFor("ToCharaProfile");
  ASSERT_EQ(Front(), "RoomCharaDetail");
  GoBack();
  EXPECT_EQ(uses(), 0) << "the page was made anew";
  Tap("btn_Plus");
  const int32_t exp = card->status()->exp();
  Tap("btn_LvUp");
  EXPECT_GT(card->status()->exp(), exp);
  EXPECT_EQ(uses(), 0) << "they are used up";
  Tap("cmp_LevelupItem/btn_LongDownableButton");
  EXPECT_EQ(Front(), "ItemDetail") << "where there are more";
}

TEST_F(GrowthTest, ALimitBrokenForTheSkillLeadsBackToIt) {
  const auto card = CardThat([](const auto& grow) { return grow.limitBreak.condition().IsSuccess(); });
  OpenDetail(*card, CardDetail::Tab::Skill);
  Tap("btn_ToSkillLvUp");
  Tap("btn_ToBreakLimit");
  Tap("btn_LevelUp");
  EXPECT_EQ(Front(), "CharacterDetailSkillUp");
  GoBack();
  EXPECT_EQ(Front(), "CharacterDetailTop_Quorin");
}

TEST_F(GrowthTest, SkillsPromiseNoMoreThanALimitBreakGives) {
  for (const auto& [cardId, isRaised] : {std::pair(100500101, true), std::pair(100300103, false)}) {
    std::shared_ptr<ICardInfo> card; // with 4 and with 5 limits broken
    ASSERT_TRUE(CardManager::instance()->GetCard(cardId, card));
    OpenDetail(*card, CardDetail::Tab::Skill);
    Tap("btn_ToSkillLvUp");
    const auto& page = On<CharacterDetailSkillReinforce>();
    EXPECT_EQ(page.txt_Annotation->Object().IsActive(), isRaised) << card->status()->limitBreak();
    GoBack();
    GoBack();
  }
}

} // namespace
