/*
 * Shows what the guild's machine offers, what each way to pay would cost and every rank with its
 * yield, and lets the player go on to the question only when a trade is possible. On opening, the
 * page sets up the ways to pay, then fills the list of ranks; both read the state that the guild
 * manager holds. A button carries the index of its way as event id, and OnEvent hands this to
 * CanBuy before the page change is let through. GuildMachine's helpers are shared with the
 * confirmation page, and a further page shows a change of rank.
 */
#include "pages/guild/GuildVendingmachine.h"

#include "data/player/UserAccount.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "records/data/Guilds.h"
#include "shared/icons/Icon.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildVendingmachineSelectListItem, txt_ItemName, txt_BeforeNum, txt_AfterNum, txt_UseNum,
                 btn_TradeButton, txt_TradeButton, cmp_ItemIcon)
COMPONENT_FIELDS(GuildVendingmachine, txt_Rank, lst_RankList, img_Vendingmachine, tbl_VendingmachineImgTable1,
                 tbl_VendingmachineImgTable2, go_StaminaTraded, go_BeforeTotalGauge, txt_BeforeTotalGauge, selectItems)
COMPONENT_FIELDS(GuildVendingmachineListItem, txt_Rank, go_Suppression, txt_Suppression, go_Disable, go_Enable,
                 go_NowRank, cmp_ItemIcon)
COMPONENT_FIELDS(GuildVendingmachineRankUpdate, txt_RankBefore, txt_RankAfter, img_Vendingmachine,
                 tbl_VendingmachineImgTable1, upColor, evenColor, downColor)

namespace {

// Puts separators between thousands: 12500 becomes "12,500", and 0 stays "0".
std::string Grouped(int64_t number) {
  return engine::Format("{0:#,0}", number);
}

} // namespace

std::string GuildMachine::NameOf(RewardType money) {
  return RewardManager::instance()->GetRewardName(money, 0, 0, 0, 0);
}

int32_t GuildMachine::Rank() {
  return Guilds().myStaminaTrade ? Guilds().myStaminaTrade->trade_rank : 0;
}

void GuildMachine::ShowPicture(const engine::Ref<SplitAlphaRawImage>& image, const std::vector<int32_t>& table,
                               int32_t rank) {
  // An empty table has to be turned away here, because the fallback below reads entry 0.
  if (!image || table.empty()) return;
  // The rank is itself the index. With five entries, ranks 0 to 4 find their own picture, while 5
  // or -1 gets entry 0.
  const int32_t picture = table[rank >= 0 && size_t(rank) < table.size() ? size_t(rank) : 0];
  ShowPicture(image, LoadSupportUtility::GetGuildVendingmachineAssetPath(picture));
}

// What it costs

void GuildVendingmachineSelectListItem::Setup(int32_t way) {
  const auto offer = Guilds().nowStaminaTradeInfo();
  SetUsable(btn_TradeButton, offer != nullptr);
  // Without a current offer the row is filled with placeholders and left early. The item icon and
  // the button's event id then keep what they had.
  if (!offer) {
    SetText(txt_ItemName, "-");
    for (const auto& number : {txt_BeforeNum, txt_AfterNum, txt_UseNum}) SetText(number, "0");
    ZunUIUtility::ShowButtonDisable(btn_TradeButton.Get(), true);
    return SetText(txt_TradeButton, "");
  }
  const RewardType money = GuildMachine::MoneyOf(way);
  const GuildManager::Price price = Guilds().GetStaminaTradeMoneyInfo(money);
  // May be negative: 300 held and 500 needed give -200, which is shown as a phrase instead of a
  // number and greys the button. Exactly 0 still counts as enough.
  const int64_t left = price.held - price.needed;
  cmp_ItemIcon->SetRewardIcon(cache::RewardSimple{.type = money, .num = static_cast<int32_t>(price.needed)});
  SetText(txt_ItemName, GuildMachine::NameOf(money));
  SetText(txt_BeforeNum, Grouped(price.held));
  SetText(txt_UseNum, Grouped(price.needed));
  SetText(txt_AfterNum, left < 0 ? Words("story_detail", 12) : Grouped(left));
  SetText(txt_TradeButton, Words("guild_vendingmachine_trade_button", 1, offer->get_stamina));
  // This id comes back in OnEvent as ev.id, so it has to be the same index that MoneyOf
  // understands.
  btn_TradeButton->clickEventID = way;
  // It can still be pressed, and says why not.
  ZunUIUtility::ShowButtonDisable(btn_TradeButton.Get(),
                                  left < 0 || !Guilds().isCanStaminaTrade() || Guilds().isStaminaTradeOver());
}

engine::Task<> GuildVendingmachine::OnInitialize(PageEvent&) {
  // The position in selectItems decides how one pays: entry 0 is the ticket, any later one the
  // coins. An empty slot is skipped but still takes up its index, so reordering the slots changes
  // the payment.
  for (size_t i = 0; i < selectItems.size(); i++) {
    if (selectItems[i]) selectItems[i]->Setup(int32_t(i));
  }
  Show(go_StaminaTraded, !Guilds().isCanStaminaTrade());
  ShowRanks();
  return {};
}

void GuildVendingmachine::ShowRanks() {
  const auto machine = Guilds().myStaminaTrade;
  const auto now = Guilds().nowStaminaTradeInfo();
  // Only the first old gauge is used. Where there is none it counts as 0, which hides the whole
  // gauge.
  const int32_t former = machine && !machine->old_total_gauge.empty() ? machine->old_total_gauge[0] : 0;
  Show(go_BeforeTotalGauge, former > 0);
  SetNumber(txt_BeforeTotalGauge, former);
  // The list is filled from a reversed copy, leaving the manager's own order alone. Without a
  // machine, the rows are drawn as if the guild had rank 1.
  const auto& ranks = Guilds().staminaTradeInfos;
  FillList<GuildVendingmachineListItem>(
      lst_RankList, std::vector(ranks.rbegin(), ranks.rend()), this,
      [own = machine ? machine->trade_rank : 1](auto& row, const auto& rank) { row.Show(*rank, own); });
  // The list is filled even without a current offer; only the heading, the scrolling and the
  // picture depend on one.
  if (!now) return;
  SetNumber(txt_Rank, machine->trade_rank);
  // Turns a rank into its row in the reversed list: of 10 ranks, rank 10 is row 0 and rank 1 is
  // row 9. This holds as long as the ranks run from 1 upwards without gaps.
  lst_RankList->FocusIndex(int(ranks.size()) - machine->trade_rank, true);
  GuildMachine::ShowPicture(img_Vendingmachine, tbl_VendingmachineImgTable2, machine->trade_rank);
}

bool GuildVendingmachine::OnEvent(PageEvent& ev) {
  // Returning true uses up the event, so a refused purchase never reaches the page change in the
  // base class.
  if (ev.name == "ToConfirm" && !CanBuy(ev.id)) return true;
  return Page::OnEvent(ev);
}

// The checks run in a fixed order and the first that fails gives the one message the player sees.
// The price comes last, so a lack of money is named only when nothing else stands in the way.
bool GuildVendingmachine::CanBuy(int32_t way) {
  PageManager& pages = *PageManager::instance();
  const auto refuse = [&pages](const std::string& why) { return pages.OpenSystemMessageBelt(why), false; };
  if (Guilds().isStaminaTradeOver()) return refuse(Words("guild_vendingmachine_trade_error", 3));
  if (UserAccount::instance()->IsChangeDate()) {
    // A new day gets a dialog instead of a belt, since the player has to leave: closing it goes
    // back from this page and then returns home.
    pages.OpenSystemMessage(Words("go_home_datechange", 1), {this, [this] {
                                                               PostEvent("[BACK]");
                                                               GameManager::instance()->HomeReturn();
                                                             }});
    return false;
  }
  if (!Guilds().isCanStaminaTrade()) return refuse(Words("guild_vendingmachine_trade_error", 1));
  const RewardType money = GuildMachine::MoneyOf(way);
  const GuildManager::Price price = Guilds().GetStaminaTradeMoneyInfo(money);
  if (price.held >= price.needed) return true;
  return refuse(Words("guild_vendingmachine_trade_error", 2, GuildMachine::NameOf(money)));
}

// Ranks

void GuildVendingmachineListItem::Show(const proto::GuildStaminaTradeInfo& rank, int32_t own) {
  // The gauge is shown times 0.1, so 455 reads 45.5. From 1000 on another text is used, and a
  // negative gauge gets a text without a number while its group is hidden.
  constexpr int32_t full = 1000;
  SetText(txt_Rank, Words("guild_vendingmachine_rank", 1, rank.trade_rank));
  SetText(txt_Suppression, rank.total_gauge < 0
                               ? Words("guild_vendingmachine_suppression", 12)
                               : Words("guild_vendingmachine_suppression", rank.total_gauge >= full ? 11 : 10,
                                       float(rank.total_gauge) * 0.1f));
  ::Show(go_Suppression, rank.total_gauge >= 0);
  // The icon's count is the stamina this rank yields. Of the marks below, a rank above the guild's
  // own shows as disabled, its own as enabled and current, and a lower one shows none of them.
  cmp_ItemIcon->SetRewardIcon(cache::RewardSimple{.type = RewardType::Stamina, .num = rank.get_stamina});
  ::Show(go_Disable, rank.trade_rank > own);
  ::Show(go_Enable, rank.trade_rank == own);
  ::Show(go_NowRank, rank.trade_rank == own);
}

engine::Task<> GuildVendingmachineRankUpdate::OnInitialize(PageEvent&) {
  const auto machine = Guilds().myStaminaTrade;
  // Without a former rank there is nothing to compare, and the page keeps the look it was laid out
  // with.
  if (machine && !machine->old_trade_rank.empty()) {
    const int32_t before = machine->old_trade_rank[0], after = machine->trade_rank;
    SetNumber(txt_RankBefore, before);
    SetNumber(txt_RankAfter, after);
    // Compares new with old: 3 to 4 takes upColor, 4 to 3 downColor, and an unchanged rank
    // evenColor.
    txt_RankAfter->SetColor(after > before ? upColor : after < before ? downColor : evenColor);
    GuildMachine::ShowPicture(img_Vendingmachine, tbl_VendingmachineImgTable1, after);
  }
  return {};
}
