/*
 * Feeds events and purchased passes to the player's data and asks CampaignManager which of them
 * count as campaigns. The first test picks events by the content they boost, the second turns the
 * effects of passes into a list and sets the badge on the home page. Both depend on the time 1000,
 * which is set before the login.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "data/time/SvTime.h"
#include "game/home/HomeManager.h"
#include "game/missions/CampaignManager.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

namespace {

using enum ContentType;

struct CampaignManagerTest : PlayerDataTest {
  CampaignManagerTest() {
    // Both clocks have to agree: an end at 999 is over, and a start at 2000 is still to come.
    clock.unixTime = 1000;
    SvTime::Setup(1000);
    Login();
  }
  // An event with one boost for battles.
  static std::string Boost(int32_t topId, const std::string& boost) {
    // The boost is put behind a comma inside an object, so it has to be at least one JSON field
    // without braces of its own.
    return "{\"event_topid\":" + std::to_string(topId) +
           ",\"battle_boosts\":[{\"event_info\":{\"event_type\":\"BattleBoostItem\"}," + boost + "}]}";
  }
  // A blank follows each id, the last one too, and no campaigns give an empty string.
  static std::string Ids(const CampaignManager::Campaigns& campaigns) {
    std::string ids;
    for (const auto& campaign : campaigns) ids += std::to_string(campaign.eventTopID) + " ";
    return ids;
  }
  // Wraps the one check in a span without copying it. A braced argument lives until the whole call
  // is done, so the span stays valid.
  std::string Of(const CampaignManager::CheckContentTypeData& check) {
    return Ids(CampaignManager::GetCampaignList(std::span(&check, 1)));
  }

  CampaignManager& campaigns = engine::SceneObject::Create("Main").Add<CampaignManager>();
};

} // namespace

TEST_F(CampaignManagerTest, KnowsWhichPartOfTheGameTheyAreFor) {
  // Event 3 names just a book and is still taken as a main quest. Event 7 ended at 999, so even
  // Home, which takes every running event, leaves it out.
  Receive("\"event_top_cache\":[{\"modify\":[" + Boost(1, R"("story_type":"MainQuest")") + "," +
          Boost(2, R"("story_type":"MainQuest","is_hard":1)") + "," + Boost(3, R"("story_bookid":1000102)") + "," +
          Boost(4, R"("story_type":"Grow")") + "," + Boost(5, R"("story_type":"Event")") + "," +
          R"({"event_topid":6,"coop_boosts":[{"event_info":{"event_type":"CoopBoostDrop"}}]},
             {"event_topid":7,"main_schedule":{"end_time":999},"coop_boosts":[{}]}]}])");
  EXPECT_EQ(Of({StoryMainQuest}), "1 3 ");
  // Normal and hard exclude each other: event 2 is missing above and alone here.
  EXPECT_EQ(Of({StoryMainQuest, true}), "2 ");
  // A book in the question drops events meant for another book, while event 1, which names none,
  // fits all of them. Without a book, event 3 is found as well.
  EXPECT_EQ(Of({StoryMainQuest, false, 1000101}), "1 ");
  EXPECT_EQ(Of({StoryMainQuest, false, 1000102}), "1 3 ");
  EXPECT_EQ(Of({StoryGrow}), "4 ");
  EXPECT_EQ(Of({EventQuest}), "5 ");
  EXPECT_EQ(Of({Coop}), "6 ");
  EXPECT_EQ(Of({Home}), "1 2 3 4 5 6 ");
  EXPECT_TRUE(CampaignManager::IsCampaign(Coop, false, 0, false));
  EXPECT_FALSE(CampaignManager::IsCampaign(Arena, false, 0, false));
}

TEST_F(CampaignManagerTest, ListsWhatPassesDoAndTellsHomeOfNewOnes) {
  const TableMaker<PurchaseItemContainer> passes{"purchaseitem", R"(key,name,purchaseItemType,seasonPassType
1,City,SeasonPass,QuorinCity
2,Points,Pass,None
3,Old,Pass,None
)"};
  const TableMaker<PurchaseItemEffectGroupContainer> effects{"purchaseitemeffectgroup",
                                                             R"(group,idx,name,type,type_targetid
1,1,One more,AddOfficeWorkAddSlot,0
1,2,More growth,AddMaxLimitedPointStoryBookGrowPlay,0
2,1,Steps,Mission,9000901
3,1,Gone,AddOfficeRoomStamina,0
)"};
  // Pass 1 starts at 2000, pass 2 runs until 5000 and pass 3 ended at 999. The first is listed
  // although it has not begun, the last is not.
  Receive(R"("user_purchase_item":[{"modify":[{"purchase_itemid":1,"enable_time":2000},
             {"purchase_itemid":2,"limit_time":[5000]},{"purchase_itemid":3,"limit_time":[999]}]}])");
  // Cleared beforehand so that the badge seen later can only come from the update.
  HomeManager::SetIsCampaignBadge(false);
  campaigns.UpdateEventList(Home, false, 0, 0, true);
  std::string names;
  for (const auto& info : campaigns.purchaseInfos()) names += info.purchaseItemData.purchaseItemName + ", ";
  // There is one entry for each effect and not for each pass, so pass 1 appears twice, behind the
  // running pass 2.
  EXPECT_EQ(names, "Steps, One more, More growth, ") << "what isn't in force yet comes last";
  EXPECT_EQ(campaigns.quorinPassInfos().size(), 2u);
  EXPECT_TRUE(HomeManager::isCampaignBadge());
  HomeManager::SetIsCampaignBadge(false);
  // The same passes are no longer new the second time, so the badge stays off.
  campaigns.UpdateEventList(Home, false, 0, 0, true);
  EXPECT_FALSE(HomeManager::isCampaignBadge()) << "the player has seen them";
  EXPECT_EQ(CampaignManager::GetMissionTargetEventTopID(9000901), 9);
  // Pass 2 has an effect of type Mission whose target belongs to event 9. That link is what
  // unlocks the event here and supplies the name of the pass.
  EXPECT_TRUE(CampaignManager::IsUnlockMainStoryCampaignPurchaseSlot(9));
  EXPECT_EQ(CampaignManager::GetUnlockPurchaseItemName(9), "Points");
}
