// Runes grow, are refined and taken apart. What that costs stands in the tables; the lists that the client sends along
// are only what it showed.
#include "data/tables/ItemTables.h"
#include "data/tables/RuneCosts.h"
#include "records/methods/Cards.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/ByRarity.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"

namespace servers {
namespace {

proto::UserRuneInfo FindRune(const SocialTurn& turn, int64_t uniqid) {
  const auto rune = turn.Find<proto::UserRuneInfo>(uniqid);
  if (!rune) Refuse(SvErr::Generic, "そのルーンは持っていません。");
  return *rune;
}

const ItemRuneRow& RowOf(const SocialTurn& turn, const proto::UserRuneInfo& rune) {
  return *turn.Table<ItemRuneContainer>().Get(rune.runeid);
}

RuneCosts CostsOf(const SocialTurn& turn) {
  return {&turn.Table<ItemRuneRankCostContainer>(), turn.Constants()};
}

proto::RankupRuneReceiveData RankupRune(SocialTurn& turn, const proto::RankupRuneSendData& request) {
  proto::UserRuneInfo rune = FindRune(turn, request.uniqid);
  const ItemRuneRow& row = RowOf(turn, rune);
  const proto::ServerConstInfo& of = turn.Constants();
  const int32_t highest = ByRarity(row.rarity, {of.rune_rank_limit_n, of.rune_rank_limit_r, of.rune_rank_limit_sr,
                                                of.rune_rank_limit_ssr, of.rune_rank_limit_ur});
  if (request.count < 1 || request.count > highest - rune.lv) Refuse(SvErr::Generic, "これ以上は強化できません。");
  const auto cost = CostsOf(turn).OfLevels(row, rune.lv, rune.lv + request.count);
  if (!cost) Refuse(SvErr::Generic, "これ以上は強化できません。");
  for (const auto& [itemid, num] : *cost) {
    Spend(turn, {{RewardType::Item, itemid, int32_t(num)}});
  }
  rune.lv = int8_t(rune.lv + request.count);
  turn.Put(rune);
  Count(turn, RecordCountType::RuneRankup, 0, request.count);
  return {};
}

// Up to three sub effects; the second and the third come by chance.
cache::RuneSubEffects DrawSubEffects(SocialTurn& turn, const ItemRuneRow& row) {
  const auto lots = turn.Table<ItemRuneSubLotteryContainer>().Get(row.lotName);
  if (!lots) Refuse(SvErr::Generic, "このルーンは精錬できません。");
  std::vector<int32_t> shares;
  for (const ItemRuneSubLottery& lot : lots->container.items) shares.push_back(lot.rate);

  const proto::ServerConstInfo& of = turn.Constants();
  const int32_t rates[] = {
      10000,
      ByRarity(row.rarity, {of.rune_refine_slot2_rate_n, of.rune_refine_slot2_rate_r, of.rune_refine_slot2_rate_sr,
                            of.rune_refine_slot2_rate_ssr, of.rune_refine_slot2_rate_ur}),
      ByRarity(row.rarity, {of.rune_refine_slot3_rate_n, of.rune_refine_slot3_rate_r, of.rune_refine_slot3_rate_sr,
                            of.rune_refine_slot3_rate_ssr, of.rune_refine_slot3_rate_ur})};
  cache::RuneSubEffects drawn;
  for (const int32_t rate : rates) {
    if (!turn.common.chance.Happens(rate, 10000)) break;
    drawn.subids.push_back(lots->container.items.at(size_t(turn.common.chance.Draw(shares))).key);
  }
  return drawn;
}

// The results wait until the player has decided.
proto::RefineRuneReceiveData RefineRune(SocialTurn& turn, const proto::RefineRuneSendData& request) {
  const proto::UserRuneInfo rune = FindRune(turn, request.uniqid);
  const ItemRuneRow& row = RowOf(turn, rune);
  const proto::ServerConstInfo& of = turn.Constants();
  if (request.count < 1 || request.count > of.rune_refine_num_of_exec_onetime) {
    Refuse(SvErr::Generic, "一度に精錬できる回数をこえています。");
  }
  const int32_t price = ByRarity(row.rarity, {of.rune_refine_cost_n, of.rune_refine_cost_r, of.rune_refine_cost_sr,
                                              of.rune_refine_cost_ssr, of.rune_refine_cost_ur});
  Spend(turn, {{RewardType::Item, of.rune_refine_cost_item, price * request.count}});
  proto::UserRuneSubLotInfo waiting{rune.uniqid, {rune.uniqid, {}}};
  for (int i = 0; i < request.count; i++) waiting.detail.results.push_back(DrawSubEffects(turn, row));
  turn.Put(waiting);
  Count(turn, RecordCountType::RuneRefine, 0, request.count);
  return {};
}

proto::DetermineRefineRuneReceiveData DetermineRefineRune(SocialTurn& turn,
                                                          const proto::DetermineRefineRuneSendData& request) {
  proto::UserRuneInfo rune = FindRune(turn, request.uniqid);
  const auto waiting = turn.Find<proto::UserRuneSubLotInfo>(request.uniqid);
  if (!waiting || size_t(request.lot_idx) >= waiting->detail.results.size()) {
    Refuse(SvErr::Generic, "その追加効果は選べません。");
  }
  std::vector<int32_t> chosen = waiting->detail.results[size_t(request.lot_idx)].subids;
  chosen.resize(3);
  rune.subid1 = chosen[0];
  rune.subid2 = chosen[1];
  rune.subid3 = chosen[2];
  turn.Put(rune);
  turn.Remove<proto::UserRuneSubLotInfo>(request.uniqid);
  return {};
}

proto::CancelRefineRuneReceiveData CancelRefineRune(SocialTurn& turn, const proto::CancelRefineRuneSendData& request) {
  turn.Remove<proto::UserRuneSubLotInfo>(request.uniqid);
  return {};
}

// True when the rune was among them.
bool TakeOff(std::vector<int64_t>& worn, int64_t uniqid) {
  const auto place = std::ranges::find(worn, uniqid);
  if (place == worn.end()) return false;
  *place = 0;
  return true;
}

// Nobody wears it any more, nor keeps a place for it.
void TakeOffEverywhere(SocialTurn& turn, int64_t uniqid) {
  for (proto::UserDeckInfo deck : std::vector(turn.All<proto::UserDeckInfo>())) {
    bool isChanged = false;
    for (auto& team : deck.decks) {
      for (auto& slot : team.slots) isChanged |= TakeOff(slot.rune_uniqids, uniqid);
    }
    if (isChanged) turn.Put(deck);
  }
  for (proto::UserBattleCardInfo card : std::vector(turn.All<proto::UserBattleCardInfo>())) {
    bool isChanged = false;
    for (auto& preset : card.rune_presets.rune_presets) isChanged |= TakeOff(preset.rune_uniqids, uniqid);
    if (isChanged) turn.Put(card);
  }
}

// What nobody can hold becomes money.
proto::DisassembleRuneReceiveData DisassembleRune(SocialTurn& turn, const proto::DisassembleRuneSendData& request) {
  std::map<int32_t, int64_t> items;
  for (const int64_t uniqid : request.uniqids) {
    const proto::UserRuneInfo rune = FindRune(turn, uniqid);
    if (rune.is_lock) Refuse(SvErr::Generic, "ロックしたルーンは分解できません。");
    const auto returned = CostsOf(turn).OfDisassembly(RowOf(turn, rune), rune.lv);
    if (!returned) Refuse(SvErr::Generic, "このルーンは分解できません。");
    for (const auto& [itemid, num] : *returned) items[itemid] += num;
    TakeOffEverywhere(turn, uniqid);
    turn.Remove<proto::UserRuneInfo>(uniqid);
    if (turn.Find<proto::UserRuneSubLotInfo>(uniqid)) turn.Remove<proto::UserRuneSubLotInfo>(uniqid);
  }
  int64_t money = 0;
  for (const auto& [itemid, num] : items) {
    const int64_t room = turn.Constants().inventory_item_max - Held(turn, RewardType::Item, itemid);
    const int64_t kept = std::clamp<int64_t>(num, 0, std::max<int64_t>(room, 0));
    cache::RewardSimple item{RewardType::Item, itemid, int32_t(kept)};
    if (kept > 0) Give(turn, item);
    money += (num - kept) * turn.Table<ItemContainer>().Get(itemid)->price;
  }
  if (money == 0) return {};
  AddMoney(turn, RewardType::Money, 0, money);
  return {{1}};
}

proto::LockRuneReceiveData LockRune(SocialTurn& turn, const proto::LockRuneSendData& request) {
  for (const proto::RuneLockInfo& info : request.lock_infos) {
    proto::UserRuneInfo rune = FindRune(turn, info.uniqid);
    rune.is_lock = info.is_lock != 0;
    turn.Put(rune);
  }
  return {};
}

proto::ExtendRuneInventoryPayPointReceiveData ExtendRuneInventoryPayPoint(
    SocialTurn& turn, const proto::ExtendRuneInventoryPayPointSendData& request) {
  auto status = turn.Find<proto::UserStatusInfo>().value();
  const proto::ServerConstInfo& of = turn.Constants();
  if (request.count < 1 || request.count > of.rune_inventory_extend_count_max - status.rune_storage_extend) {
    Refuse(SvErr::Generic, "ルーンの置き場はこれ以上広げられません。");
  }
  PayPoints(turn, of.rune_inventory_extend_price * request.count, request.pay_point, "ルーンの置き場所");
  status.rune_storage_extend = int8_t(status.rune_storage_extend + request.count);
  turn.Put(status);
  return {};
}

proto::SetRuneAutoDisassembleReceiveData SetRuneAutoDisassemble(SocialTurn& turn,
                                                                const proto::SetRuneAutoDisassembleSendData& request) {
  constexpr int32_t all = (1 << (int(Rarity::Ur) + 1)) - (1 << int(Rarity::N));
  if (request.flag & ~all) throw ProtocolError("there is no such rarity");
  auto status = turn.Find<proto::UserStatusInfo>().value();
  status.rune_auto_disassemble = request.flag;
  turn.Put(status);
  return {};
}

const SocialMethods runes{answers<RankupRune>,
                          answers<RefineRune>,
                          answers<DetermineRefineRune>,
                          answers<CancelRefineRune>,
                          answers<DisassembleRune>,
                          answers<LockRune>,
                          answers<ExtendRuneInventoryPayPoint>,
                          answers<SetRuneAutoDisassemble>};

} // namespace
} // namespace servers
