#include "game/home/HomeManager.h"
#include "pages/missions/CampaignList.h"
#include "tests/pages/PageTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct CampaignListTest : PageTest {};

TEST_F(CampaignListTest, LeadsToWhereACampaignHolds) {
  CampaignManager& campaigns = *CampaignManager::instance();
  campaigns.UpdateEventList(ContentType::Home, false, 0, 0, true);
  ASSERT_FALSE(campaigns.campaignInfos().empty()) << "one runs each week";
  HomeManager::SetIsCampaignBadge(true);
  Open<CampaignList>();
  EXPECT_FALSE(HomeManager::isCampaignBadge()) << "the player has looked";
  Picture("campaigns");
  Tap("lst_List/btn_Button");
  EXPECT_TRUE(PageManager::instance()->mainContext->FindPage("QuestSelectTop"));
  EXPECT_EQ(Front(), "StoryDetail") << "of the newest stage among them";
}

} // namespace
