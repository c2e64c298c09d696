#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Color.h"
#include "records/enums/Rewards.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;
namespace proto {
struct GuildStaminaTradeInfo;
}

// The machine in the guild's hall: stamina for a ticket or for the guild's coins, once a day. The better the guild does
// on the map, the higher its rank, and the more one gets.

namespace GuildMachine {

// The first way to pay is by ticket, the other by coins.
constexpr RewardType MoneyOf(int32_t way) {
  return way == 0 ? RewardType::MoneyGuildStaminaTradeTicket : RewardType::MoneyGuild;
}
std::string NameOf(RewardType money);
int32_t Rank(); // 0 without a machine
// The picture of a rank; the first of the table where that has none.
void ShowPicture(const engine::Ref<SplitAlphaRawImage>& image, const std::vector<int32_t>& table, int32_t rank);

} // namespace GuildMachine

// One of the ways to pay.
class GuildVendingmachineSelectListItem : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_ItemName;
  engine::Ref<engine::Text> txt_BeforeNum;
  engine::Ref<engine::Text> txt_AfterNum;
  engine::Ref<engine::Text> txt_UseNum;
  engine::Ref<ButtonEx> btn_TradeButton;
  engine::Ref<engine::Text> txt_TradeButton;
  engine::Ref<Icon> cmp_ItemIcon;

  void Setup(int32_t way);

  COMPONENT_CLASS(GuildVendingmachineSelectListItem, Component)
};

class GuildVendingmachine : public Page {
 public:
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<DynamicList> lst_RankList;
  engine::Ref<SplitAlphaRawImage> img_Vendingmachine;
  std::vector<int32_t> tbl_VendingmachineImgTable1;
  std::vector<int32_t> tbl_VendingmachineImgTable2; // pictures by rank
  engine::Ref<engine::SceneObject> go_StaminaTraded;
  engine::Ref<engine::SceneObject> go_BeforeTotalGauge;
  engine::Ref<engine::Text> txt_BeforeTotalGauge;
  std::vector<engine::Ref<GuildVendingmachineSelectListItem>> selectItems;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GuildVendingmachine, Page)

 private:
  void ShowRanks();
  bool CanBuy(int32_t way); // otherwise it says why not
};

// A rank; the highest one comes first.
class GuildVendingmachineListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::SceneObject> go_Suppression;
  engine::Ref<engine::Text> txt_Suppression;
  engine::Ref<engine::SceneObject> go_Disable;
  engine::Ref<engine::SceneObject> go_Enable;
  engine::Ref<engine::SceneObject> go_NowRank;
  engine::Ref<Icon> cmp_ItemIcon;

  void Show(const proto::GuildStaminaTradeInfo& rank, int32_t own);

  COMPONENT_CLASS(GuildVendingmachineListItem, FilledListItem)
};

// The rank has changed.
class GuildVendingmachineRankUpdate : public Page {
 public:
  engine::Ref<engine::Text> txt_RankBefore;
  engine::Ref<engine::Text> txt_RankAfter;
  engine::Ref<SplitAlphaRawImage> img_Vendingmachine;
  std::vector<int32_t> tbl_VendingmachineImgTable1;
  engine::Color upColor;
  engine::Color evenColor;
  engine::Color downColor;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildVendingmachineRankUpdate, Page)
};
