/*
 * Checks how the way back through the pages is stored and restored. Entries are stacked with a
 * page history of their own; UpdatePageHistory writes the newest entry's way into the main
 * context, PopLookupData drops that entry, and the next update follows the one below. Entries also
 * carry what the player looks for and the settings of a card list.
 */
#include "cards/info/ICardInfo.h"
#include "cards/lists/CardInventoryManager.h"
#include "cards/lists/CardList.h"
#include "game/session/PageHistoryDataManager.h"
#include "tests/app/GameDesk.h"

namespace {

using Back = PageHistoryDataManager::BattleResulteBackTo;

struct PageHistoryDataManagerTest : GameDesk {
  PageHistoryDataManagerTest() : GameDesk({"HomeTop"}) {}

  // As a character's details do when they are entered and have started.
  void Visit(int32_t chara, const std::string& way) {
    PageHistory history;
    history.Push(way);
    returns.AddCharaDetailHistoryData({.selectCharaID = chara}, history);
    // The way goes in without the details page, which is added here: Visit(3, "Gacha") stores
    // Gacha Details.
    returns.OverridePageHistoryData("Details");
  }
  std::string Way() const {
    std::string names;
    for (const std::string& name : pages->mainContext->history.GetList().datas) names += name + " ";
    return names;
  }

  PageHistoryDataManager& returns = engine::SceneObject::Create("Returns").Add<PageHistoryDataManager>();
};

TEST_F(PageHistoryDataManagerTest, AReturnLeadsAlongTheFirstWay) {
  Visit(1, "CharacterTop");
  // A character right after a character joins the entry on top: it brings its id, 2, but keeps the
  // first way, CharacterTop. The inventory entry added next keeps character 3 apart, hence two
  // character entries for three visits.
  Visit(2, "Quest");
  returns.AddItemInventoryHistoryData(0, 1, {});
  Visit(3, "Gacha");
  EXPECT_EQ(returns.historyEntryCount(PageHistoryDataManager::HistoryType::CharaDetail), 2);
  returns.UpdatePageHistory("Popup");
  EXPECT_EQ(Way(), "Gacha Details Popup ");

  returns.PopLookupData();
  EXPECT_EQ(returns.newest().backTo, Back::ItemInventory);
  returns.UpdatePageHistory("Items");
  EXPECT_EQ(Way(), "Items ") << "it was left before it had started";

  returns.PopLookupData();
  EXPECT_EQ(returns.Last<PageHistoryDataManager::CharaDetailHistory>()->selectCharaID, 2);
  returns.UpdatePageHistory();
  EXPECT_EQ(Way(), "CharacterTop Details ");
  returns.RemovePageHistoryData("Never");
  returns.RemovePageHistoryData("CharacterTop");
  returns.UpdatePageHistory();
  EXPECT_EQ(Way(), "Details ");
}

TEST_F(PageHistoryDataManagerTest, EachVisitOfAPageRemembersItsOwn) {
  PageHistory way;
  way.Push("Team");
  way.MemoryOf("Team").Get<int>() = 1;
  returns.AddCharaDetailHistoryData({}, way);
  PageHistory& now = pages->mainContext->history;
  now.MemoryOf("Team").Get<int>() = 2; // opened once more, for what the card needs
  // The added visit of Team takes the memory of the live one, 2, while the Team of the stored way
  // keeps its 1.
  returns.UpdatePageHistory("Team");
  EXPECT_EQ(now.MemoryOf("Team").Get<int>(), 2);
  returns.UpdatePageHistory();
  EXPECT_EQ(now.MemoryOf("Team").Get<int>(), 1) << "back to the card, and to the team before it";
}

TEST_F(PageHistoryDataManagerTest, KnowsWhatThePlayerLooksFor) {
  returns.AddHistoryItemData(7);
  // Without an entry there is nowhere to put the value, and newest() answers with a default.
  returns.Set(&PageHistoryDataManager::History::questFocusId, 4);
  EXPECT_FALSE(returns.isFromLookup()) << "nobody keeps it";
  EXPECT_EQ(returns.newest().questFocusId, 0);

  Visit(1, "CharacterTop");
  returns.AddHistoryItemData(0, 5);
  EXPECT_FALSE(returns.isFromLookup());
  returns.AddHistoryItemData(7, 5, nullptr, "ToLevelUp", 2);
  EXPECT_TRUE(returns.isFromLookup());
  EXPECT_EQ(returns.newest().sendEventName, "ToLevelUp");
  returns.RemoveHistoryItemData();
  EXPECT_FALSE(returns.isFromLookup());
}

TEST_F(PageHistoryDataManagerTest, ForgetsTheChosenCardsWithTheLastEntry) {
  auto& lists = engine::SceneObject::Create("Lists").Add<CardInventoryManager>();
  const auto shown = lists.Get("CharacterTop");
  shown->selectCardId = 9;
  returns.AddCharaDetailHistoryData({.settings = shown}, {});
  shown->selectCardId = 10;
  EXPECT_EQ(returns.Last<PageHistoryDataManager::CharaDetailHistory>()->settings->selectCardId, 9) << "a copy";
  // Clearing also resets the list on show, although the entry held just a copy of its settings.
  returns.ClearLookupData();
  EXPECT_EQ(shown->selectCardId, -1);
  EXPECT_FALSE(returns.isExistHistory());
}

} // namespace
