/*
 * Opens the campaign list, checks that this clears the badge at home, and follows a row's button
 * to the quests.
 */
#include "engine/ui/graphics/Text.h"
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
  // Set by hand, so that the false below can only come from opening the list. The campaigns have
  // to be there before it, since the rows are made from them.
  HomeManager::SetIsCampaignBadge(true);
  const auto rows = Open<CampaignList>().Object().GetAllBelow<CampaignListItem>();
  EXPECT_FALSE(HomeManager::isCampaignBadge()) << "the player has looked";
  Picture("campaigns");
  ASSERT_FALSE(rows.empty());
  EXPECT_THAT(rows[0]->txt_CampaignText->GetText(), testing::HasSubstr("ノーマル"))
      << "it doesn't hold for hard stages";
  Tap("lst_List/btn_Button");
  EXPECT_EQ(Front(), "QuestSelectTop");
  Picture("chapter");
}

} // namespace
