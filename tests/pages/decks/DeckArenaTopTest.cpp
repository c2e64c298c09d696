#include <set>

#include "data/player/PlayerPrefsWrapper.h"
#include "game/decks/DeckBuildStart.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "pages/decks/DeckArenaTop.h"
#include "pages/decks/DeckRuneEquip.h"
#include "records/player/Cards.h"
#include "shared/icons/Icon.h"
#include "shared/icons/RuneIconListItem.h"
#include "shared/icons/SmallIconParts.h"
#include "tests/pages/PageTest.h"
#include "tests/pages/WholeGame.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"

namespace {

// Three teams of one deck, each with cards and runes of its own.
struct DeckArenaTopTest : PageTest {
  void OpenTeams(DeckType type) {
    Open<DeckArenaTop>([type] {
      const PageEvent::Var ev = PageEvent::Make();
      ev->Give(DeckBuildStart{WorkerType::ArenaTrinity, type});
      PageManager::instance()->mainContext->Change("DeckBuildTop", ev.obj());
    });
  }
  static const proto::UserDeckInfo& Stored(DeckType type) { return *DeckUtility::GetDeckInfo(type, 1); }
  static void ExpectAllDifferent(const std::vector<int64_t>& ids) {
    std::multiset<int64_t> all(ids.begin(), ids.end());
    all.erase(0);
    for (const int64_t id : all) EXPECT_EQ(all.count(id), 1u) << id;
  }
};

TEST_F(DeckArenaTopTest, WhatOneTeamHasNoOtherGets) {
  constexpr DeckType type = DeckType::ArenaTrinityAttack;
  OpenTeams(type);
  Picture("teams");
  const auto first = UserDeckInfoEx::GetBattleCardUniqIDs(Stored(type), 0);
  Tap("btn_Team", 1);
  Tap("btn_Auto");
  Tap("btn_Ok");
  ASSERT_EQ(Front(), "DeckBuildTop");
  EXPECT_EQ(UserDeckInfoEx::GetBattleCardUniqIDs(Stored(type), 0), first);
  EXPECT_EQ(Stored(type).decks.size(), 3u);
  ExpectAllDifferent(UserDeckInfoEx::GetBattleCardUniqIDs(Stored(type)));
  ExpectAllDifferent(UserDeckInfoEx::GetAssistCardUniqIDs(Stored(type)));
  ExpectAllDifferent(UserDeckInfoEx::GetRuneUniqIDs(Stored(type)));

  Tap("btn_Battle");
  ASSERT_EQ(Front(), "DeckCardSelect");
  Picture("cards");
  GoBack();
  EXPECT_EQ(Front(), "DeckBuildTop");
  EXPECT_EQ(DeckManager::instance()->editDeckIndex(), 1);
}

// They fight together: a rune can serve only one of them.
TEST_F(DeckArenaTopTest, RunesOfTheOtherTeamsAreMarkedAsWorn) {
  OpenTeams(DeckType::ArenaTrinityAttack);
  const std::vector<int64_t> first = UserDeckInfoEx::GetRuneUniqIDs(*DeckManager::instance()->GetEditDeckInfo(0));
  Tap("btn_Team", 1);
  Tap("cmp_RuneIcons/btn_LongDownableButton");
  ASSERT_EQ(Front(), "DeckRuneEquip");
  Picture("runes");
  int marked = 0;
  for (const auto& item : On<DeckRuneEquip>().lst_RuneList->GetItemList()) {
    const RuneIcon& icon = *item->As<RuneIconListItem>()->cmp_RuneIcon;
    if (icon.uniqId() == 0 || std::ranges::count(first, icon.uniqId()) == 0) continue;
    marked++;
    EXPECT_TRUE(icon.icon().status->isVisbleEquipment());
  }
  EXPECT_GT(marked, 0);
}

TEST_F(DeckArenaTopTest, WhereThereAreNoGroupsNothingIsToldOfThem) {
  constexpr auto groups = DeckManager::DeckUnlockEffectType::DeckGroupInformation;
  PlayerPrefsWrapper::SetIsDeck(groups, false);
  OpenTeams(DeckType::ArenaTrinityAttack);
  EXPECT_EQ(Front(), "DeckBuildTop");
  EXPECT_FALSE(PlayerPrefsWrapper::GetIsDeck(groups));
}

TEST_F(DeckArenaTopTest, TheGuildSendsTheTeamThatIsShownAndLetsTheTiredRest) {
  constexpr DeckType type = DeckType::EventGuildBattleRaid;
  OpenTeams(type);
  DeckManager::instance()->GetEditDeckInfo(0)->keeps = {
      {.keep = {{}}, .cant_use_reason = {DeckTrinityCantUseReason::TurnOver}}};
  for (const char* change : {"btn_Battle", "btn_Auto"}) {
    Tap(change);
    EXPECT_EQ(Front(), "SystemMessageBelt") << change;
    WaitUntil([this] { return Front() == "DeckBuildTop"; });
  }
  Picture("guild_teams");
  Tap("btn_Team", 2);
  Tap("btn_Done");
  EXPECT_EQ(Stored(type).select_deck_idx.at(0), 2);

  // Whichever way they leave, and what is refused holds nobody up.
  for (const bool isRefused : {true, false}) {
    OpenTeams(type);
    Tap("btn_Team", 1);
    if (isRefused) Refuse("UpdateDeck");
    PageManager::instance()->mainContext->Change("CharacterTop");
    Settle();
    if (isRefused) {
      ASSERT_EQ(Front(), "SystemMessage");
      Tap("btn_Button1");
      PageManager::instance()->mainContext->Change("CharacterTop");
      Settle();
    }
    EXPECT_EQ(Front(), "CharacterTop");
    EXPECT_EQ(Stored(type).select_deck_idx.at(0), isRefused ? 2 : 1);
  }
}

} // namespace
