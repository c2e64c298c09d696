// Items are sold, exchanged and taken out of boxes.
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/LimitBreakPieces.h"
#include "data/tables/RuneTables.h"
#include "records/methods/Competitions.h"
#include "records/methods/Home.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "servers/rules/ByRarity.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

// Sells items, opens boxes, exchanges materials and draws sample rewards. The handlers that change
// something compare the prices, rates or numbers sent by the client with those worked out here
// from the tables, and refuse when they differ. After that, Spend takes what is given up, and
// Grant or Give hands over what comes in return. Both sales check their sums in CheckSum, and
// UseItemBox gets its choices from GetItemBoxDetail, so a box opens to what was shown. The code
// after a Refuse counts on it not returning.
struct BoxedItem {
  int32_t choose = 0;
  std::string name; // of the choice
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  DESCRIBE(BoxedItem, choose, name, type, id, num)
};
using ItemBoxContainer = IntKeyContainerBase<GroupRow<int32_t, BoxedItem>>;
// Rows are grouped by the id of the box item. Several rows with the same choose form one choice,
// and its rewards are given together.
const TableClass<ItemBoxContainer> itemBoxes("itembox");

// The reference points into the table itself, so two calls with one id give the same address.
// ExchangePowerUpItem relies on that when it compares rows.
const ItemRow& RowOf(const SocialTurn& turn, int32_t itemid) {
  const auto row = turn.Table<ItemContainer>().Get(itemid);
  if (!row) Refuse(SvErr::Generic, "そのアイテムはありません。");
  return *row;
}

// The client shows the sum in 32 bits.
int32_t CheckSum(int64_t sum, int32_t shown) {
  // The product comes in as 64 bits so that it can't wrap before it is compared. A price of 50,000
  // times 50,000 makes 2,500,000,000, which no int32_t equals, so it is refused. A sum that passes
  // therefore fits the 32 bits returned.
  if (sum != shown) Refuse(SvErr::Generic, "売値が変わりました。");
  return shown;
}

proto::SellItemReceiveData SellItem(SocialTurn& turn, const proto::SellItemSendData& request) {
  const ItemRow& row = RowOf(turn, request.itemid);
  const bool isPiece = row.type == ItemType::CardLimitBreak; // these have a sale of their own
  // A number below 1 has to stop here, since it would turn the sale round: a negative count to
  // spend and a negative sum of money.
  if (row.not_sell || isPiece || request.sell_num < 1) Refuse(SvErr::Generic, "このアイテムは売れません。");
  const int32_t money = CheckSum(int64_t{row.price} * request.sell_num, request.total_price);
  Spend(turn, {{RewardType::Item, row.key, request.sell_num}});
  return {Grant<cache::RewardSimple>(turn, {{RewardType::Money, 0, money}})};
}

// What the pieces for a card's limit break are worth, by its rarity.
int32_t PieceValue(const SocialTurn& turn, int32_t cardid) {
  // The lambda is generic because battle cards and assist cards lie in tables of different types.
  // A card that its table doesn't have counts as Rarity::None.
  const auto rarityIn = [cardid](const auto& cards) {
    const auto row = cards.Get(cardid);
    return row ? row->rarity : Rarity::None;
  };
  const Rarity rarity = CardId::IsAssist(cardid) ? rarityIn(turn.Table<AssistCardContainer>())
                                                 : rarityIn(turn.Table<BattleCardContainer>());
  const proto::ServerConstInfo& of = turn.Constants();
  // Characters of events have rates of their own. Both lists run from n to ur, and that order has
  // to stay the same in the two.
  if (CardId::IsEventChara(cardid)) {
    return ByRarity(rarity, {of.item_limit_break_event_sell_rate_n, of.item_limit_break_event_sell_rate_r,
                             of.item_limit_break_event_sell_rate_sr, of.item_limit_break_event_sell_rate_ssr,
                             of.item_limit_break_event_sell_rate_ur});
  }
  return ByRarity(rarity,
                  {of.item_limit_break_sell_rate_n, of.item_limit_break_sell_rate_r, of.item_limit_break_sell_rate_sr,
                   of.item_limit_break_sell_rate_ssr, of.item_limit_break_sell_rate_ur});
}

// While a card has a limit to break, and before the player has it, its pieces aren't to be sold.
bool NeedsPieces(const SocialTurn& turn, int32_t cardid) {
  // The two kinds of cards name their id differently, so the field comes in as a pointer to
  // member. One copy at the last limit is enough, however many others have grown less.
  const auto isGrownIn = [cardid](const auto& cards, auto id) {
    return std::ranges::any_of(cards, [cardid, id](const auto& card) {
      return card.*id == cardid && card.card_grow_limit_break_count >= LimitBreakPieces::LastLimit;
    });
  };
  // This is also true for a card that the player doesn't own at all, as no copy of it is found in
  // either list.
  return !isGrownIn(turn.All<proto::UserBattleCardInfo>(), &proto::UserBattleCardInfo::battle_cardid) &&
         !isGrownIn(turn.All<proto::UserAssistCardInfo>(), &proto::UserAssistCardInfo::assist_cardid);
}

// The three lists of the request run in parallel: entry i names a card, the number of its pieces
// and the price shown. With values of 3 and 5 and numbers of 10 and 2, the prices must be 30 and
// 10, and the player gets 40 of the item paid for pieces, not money.
proto::SellItemLimitBreakMultipleReceiveData SellItemLimitBreakMultiple(
    SocialTurn& turn, const proto::SellItemLimitBreakMultipleSendData& request) {
  const size_t kinds = request.limit_break_params.size();
  // The loop below uses one index for all three lists, so lists of unequal length have to be
  // turned away before it.
  const bool isWhole = kinds > 0 && request.total_nums.size() == kinds && request.total_prices.size() == kinds;
  if (!isWhole || request.itemid != turn.Constants().item_card_limit_break_itemid) {
    throw ProtocolError("these aren't pieces of cards, each with a number and a price");
  }
  int64_t sum = 0;
  for (size_t i = 0; i < kinds; i++) {
    const int32_t cardid = request.limit_break_params[i], num = request.total_nums[i];
    const int32_t value = PieceValue(turn, cardid);
    if (value < 1 || num < 1 || NeedsPieces(turn, cardid)) Refuse(SvErr::Generic, "この絆の鍵は交換できません。");
    sum += CheckSum(int64_t{value} * num, request.total_prices[i]);
    Spend(turn, {{RewardType::Item, request.itemid, num, cardid}});
  }
  // CheckSum has kept each price within 32 bits, but their sum may still exceed them, and it is
  // narrowed in the next statement.
  if (sum > INT32_MAX) Refuse(SvErr::Generic, "一度に売る数が多すぎます。");
  return {Grant<cache::RewardSimple>(
      turn, {{RewardType::Item, turn.Constants().card_active_skill_rankup_cost_item3, int32_t(sum)}})};
}

// Turns the flat rows of a box into choices, in the order in which they first appear. Rows with
// choose 1, 1 and 2 become two choices, the first with two rewards. The name comes from the first
// row of a choice.
proto::GetItemBoxDetailReceiveData GetItemBoxDetail(SocialTurn& turn, const proto::GetItemBoxDetailSendData& request) {
  const auto box = turn.Table<ItemBoxContainer>().Get(request.itemid);
  if (!box) Refuse(SvErr::Generic, "このアイテムはあけられません。");
  proto::GetItemBoxDetailReceiveData reply;
  for (const BoxedItem& item : box->container.items) {
    auto choice = std::ranges::find(reply.chooses, std::vector{item.choose}, &proto::ItemBoxChooseInfo::chooseid);
    if (choice == reply.chooses.end()) {
      // Inserting may move the list, so the iterator is taken anew from insert before the reward
      // is added through it.
      choice = reply.chooses.insert(choice, {.choose_name = item.name, .chooseid = {item.choose}, .rewards = {}});
    }
    choice->rewards.push_back(RewardOf(item.type, item.id, item.num));
  }
  return reply;
}

proto::UseItemBoxReceiveData UseItemBox(SocialTurn& turn, const proto::UseItemBoxSendData& request) {
  const std::vector<proto::ItemBoxChooseInfo> choices = GetItemBoxDetail(turn, {request.itemid}).chooses;
  const auto choice = std::ranges::find(choices, std::vector{request.chooseid}, &proto::ItemBoxChooseInfo::chooseid);
  if (choice == choices.end()) Refuse(SvErr::Generic, "その品物は選べません。");
  for (const auto& reward : choice->rewards) { // tea waits until there is room for all of it
    // With a limit of 100 and 90 held, a reward of 20 is refused. This comes before Spend, so the
    // box isn't used up for it.
    const bool isTooMuch = reward.type == RewardType::Stamina &&
                           Held(turn, reward.type, 0) + reward.num > turn.Constants().stamina_point_max;
    if (isTooMuch) Refuse(SvErr::UserLimitedPointStaminaOver);
  }
  Spend(turn, {{RewardType::Item, request.itemid, 1}});
  return {Grant(turn, choice->rewards)};
}

// Materials of one level become another of the same. The request tells how many there are to be afterwards.
proto::ExchangePowerUpItemReceiveData ExchangePowerUpItem(SocialTurn& turn,
                                                          const proto::ExchangePowerUpItemSendData& request) {
  const int32_t rate = ExchangeRate(turn);
  if (request.exchange_rate != rate) {
    // The rate is the number of materials for one new item, so a lower one is better for the
    // player. If the client still sends 3 and it is 2 now, the better rate has begun; the other
    // way round it has ended.
    const bool hasBegun = rate < request.exchange_rate;
    Refuse(hasBegun ? SvErr::ExchangePowerupRateUpStartWarn : SvErr::ExchangePowerupRateUpEndWarn);
  }
  const ItemRow& wanted = RowOf(turn, request.exchange_itemid);
  // With 7 held and 10 asked for, 3 are to be made, which at a rate of 2 takes exactly 6
  // materials. The wanted item can't be among those used, so the loop doesn't disturb this count.
  const int64_t made = int64_t{request.exchange_num} - Held(turn, RewardType::Item, wanted.key);
  int64_t used = 0;
  for (const proto::UsePowerUpItemInfo& item : request.use_items) {
    const ItemRow& row = RowOf(turn, item.itemid);
    const bool fits = row.type == ItemType::CardStatusup && row.material_lv == wanted.material_lv && &row != &wanted;
    if (!fits || item.num < 1) Refuse(SvErr::Generic, "このアイテムとは交換できません。");
    Spend(turn, {{RewardType::Item, item.itemid, item.num}});
    used += item.num;
  }
  // Colourless materials may be used up, but they can't be the ones asked for.
  const bool isExchangeable = wanted.type == ItemType::CardStatusup && wanted.element != ElementType::Colorless;
  if (!isExchangeable || made < 1 || made * rate != used) Refuse(SvErr::Generic, "交換する数が変わりました。");
  cache::RewardSimple exchanged{RewardType::Item, wanted.key, int32_t(made)};
  if (const SvErr problem = Give(turn, exchanged); problem != SvErr::None) Refuse(problem);
  return {};
}

// Developers look at how rewards are shown: items, or anything.
proto::GetRandomRewardSimpleReceiveData GetRandomRewardSimple(SocialTurn& turn,
                                                              const proto::GetRandomRewardSimpleSendData& request) {
  // Equal weights give every index from 0 to end - 1 the same chance, so 1 + below(99) makes
  // numbers from 1 to 99.
  const auto below = [&turn](size_t end) { return size_t(turn.common.chance.Draw(std::vector<int32_t>(end, 1))); };
  const auto oneOf = [&below](const auto& table) { return table.items[below(table.items.size())].key; };
  proto::GetRandomRewardSimpleReceiveData reply;
  for (int i = 0; i < request.num; i++) {
    // One reward of each kind is drawn every time, and then one of the four is taken: the item, or
    // any of them with is_all_random.
    const cache::RewardSimple some[] = {
        RewardOf(RewardType::Item, oneOf(turn.Table<ItemContainer>()), int32_t(1 + below(99))),
        RewardOf(RewardType::Rune, oneOf(turn.Table<ItemRuneContainer>()), 1),
        RewardOf(RewardType::BattleCard, oneOf(turn.Table<BattleCardContainer>()), 1),
        RewardOf(RewardType::AssistCard, oneOf(turn.Table<AssistCardContainer>()), 1)};
    reply.rewards.push_back(some[request.is_all_random ? below(std::size(some)) : 0]);
  }
  return reply;
}

// The handlers have no name outside this file, so a new one can be reached only once it is listed
// here.
const SocialMethods items{answers<SellItem>,   answers<SellItemLimitBreakMultiple>, answers<GetItemBoxDetail>,
                          answers<UseItemBox>, answers<ExchangePowerUpItem>,        answers<GetRandomRewardSimple>};

} // namespace
} // namespace servers
