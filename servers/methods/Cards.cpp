// Cards grow. The client works out what that costs by the same tables, and shows the same cards before it asks.
#include "records/methods/Cards.h"

#include <algorithm>
#include <set>

#include "data/tables/CardGrowTables.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/LimitBreakPieces.h"
#include "records/methods/Account.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/ByRarity.h"
#include "servers/rules/Experience.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

using Price = std::vector<cache::RewardSimple>;

[[noreturn]] void RefuseGrowth() {
  Refuse(SvErr::Generic, "これ以上は強化できません。");
}

// Lets `change` have the player's card and its row, and keeps what it makes of the card.
void ChangeCard(SocialTurn& turn, int64_t uniqid, bool isAssist, auto change) {
  const auto keep = [&](auto card, const auto& cards, auto id) {
    if (!card) Refuse(SvErr::Generic, "そのカードは持っていません。");
    change(*card, *cards.Get((*card).*id));
    turn.Put(*card);
  };
  if (isAssist) {
    keep(turn.Find<proto::UserAssistCardInfo>(uniqid), turn.Table<AssistCardContainer>(),
         &proto::UserAssistCardInfo::assist_cardid);
  } else {
    keep(turn.Find<proto::UserBattleCardInfo>(uniqid), turn.Table<BattleCardContainer>(),
         &proto::UserBattleCardInfo::battle_cardid);
  }
}

void HaveGrown(SocialTurn& turn, RecordCountType kind, int32_t steps) {
  Count(turn, kind, 0, steps);
  LeaveTutorialStep(turn, TutorialNextProtoType::StatusupCard);
}

proto::RankupCardReceiveData RankupCard(SocialTurn& turn, const proto::RankupCardSendData& request) {
  ChangeCard(turn, request.uniqid, request.is_assist, [&](const auto& card, const auto&) {
    if (card.card_grow_rank >= turn.Find<proto::UserStatusInfo>().value().rank) RefuseGrowth();
  });

  Price price;
  int64_t exp = 0;
  for (const cache::ItemSimpleCommon& item : request.items) {
    const auto row = turn.Table<ItemContainer>().Get(item.itemid);
    if (!row || row->type != ItemType::CardAddExp) Refuse(SvErr::Generic, "そのアイテムでは強化できません。");
    price.push_back({RewardType::Item, item.itemid, item.num});
    exp += int64_t{row->value1} * item.num;
  }
  Spend(turn, price);
  AddCardExp(turn, request.uniqid, int32_t(std::min<int64_t>(exp, INT32_MAX)));
  LeaveTutorialStep(turn, TutorialNextProtoType::StatusupCard);
  return {};
}

proto::PowerupCardReceiveData PowerupCard(SocialTurn& turn, const proto::PowerupCardSendData& request) {
  const int32_t highest =
      turn.common.Sample<proto::GetUserReceiveData>("GetUser").user_login_info.user_rank_max_info.card_powerup_rank_max;
  ChangeCard(turn, request.uniqid, request.is_assist, [&](auto& card, const auto& row) {
    int32_t& rank = card.card_grow_powerup_rank;
    if (request.count < 1 || request.count > highest - rank) RefuseGrowth();
    const std::string costName = row.powerupCostName + "_" + std::to_string(int(row.element)) + "_";
    Price price = {{RewardType::Money, 0, 0}};
    bool costsItems = true; // up to the first step without a row
    for (const int32_t end = rank + request.count; rank < end; rank++) {
      const auto step = turn.Table<CardPowerupRankContainer>().Get(rank);
      if (!step || card.card_grow_rank < step->needCardRank) RefuseGrowth();
      price[0].num += request.is_assist ? step->assistUseMoney : step->battleUseMoney;
      const auto cost = turn.Table<CardPowerupRankCostContainer>().Get(costName + std::to_string(rank));
      costsItems = costsItems && cost;
      if (!costsItems) continue;
      for (const auto& [itemid, num] : {std::pair(cost->itemId1, cost->num1), std::pair(cost->itemId2, cost->num2),
                                        std::pair(cost->itemId3, cost->num3), std::pair(cost->itemId4, cost->num4)}) {
        if (itemid != 0 && num > 0) price.push_back({RewardType::Item, itemid, num});
      }
    }
    if (price[0].num != request.use_money) Refuse(SvErr::Generic, "必要なお金が変わりました。");
    Spend(turn, price);
  });
  HaveGrown(turn, RecordCountType::CardPowerupRankup, request.count);
  CountInEvents(turn,
                request.is_assist ? CompleteCountType::EventTermAssistCardPowerupRankup
                                  : CompleteCountType::EventTermBattleCardPowerupRankup,
                request.count);
  return {};
}

proto::LimitBreakCardReceiveData LimitBreakCard(SocialTurn& turn, const proto::LimitBreakCardSendData& request) {
  int32_t steps = 0;
  ChangeCard(turn, request.uniqid, request.is_assist, [&](auto& card, const auto& row) {
    const auto cost = turn.Table<CardLimitBreakCostContainer>().Get(int(row.rarity));
    if (!cost) RefuseGrowth();
    const int32_t needNums[] = {0, cost->needNum1, cost->needNum2, cost->needNum3, cost->needNum4, cost->needNum5};
    // The number of pieces tells how many steps are meant.
    int32_t num = 0;
    do {
      if (card.card_grow_limit_break_count >= LimitBreakPieces::LastLimit) RefuseGrowth();
      num += needNums[std::max<int>(card.card_grow_limit_break_count++, 0)];
      steps++;
    } while (num < request.need_num);
    if (num != request.need_num) Refuse(SvErr::Generic, "必要な鍵の数が変わりました。");
    Spend(turn, {{RewardType::Item, turn.Constants().item_card_limit_break_itemid, num, row.key}});
  });
  GiveLastTags(turn);
  HaveGrown(turn, RecordCountType::CardLimitBreak, steps);
  return {};
}

proto::SkillRankupCardReceiveData SkillRankupCard(SocialTurn& turn, const proto::SkillRankupCardSendData& request) {
  const int32_t steps = request.skill_up_ranks.empty() ? 0 : request.skill_up_ranks[0];
  const proto::ServerConstInfo& of = turn.Constants();
  const int32_t highest[] = {of.card_skill_rank_max_limit_break_1, of.card_skill_rank_max_limit_break_1,
                             of.card_skill_rank_max_limit_break_2, of.card_skill_rank_max_limit_break_3,
                             of.card_skill_rank_max_limit_break_4, of.card_skill_rank_max_limit_break_5,
                             of.card_skill_rank_max_limit_break_6};
  ChangeCard(turn, request.uniqid, request.is_assist, [&](auto& card, const auto&) {
    int32_t& rank = card.card_grow_skill_rank1;
    const int32_t most = highest[std::clamp<int>(card.card_grow_limit_break_count, 0, LimitBreakPieces::LastLimit)];
    if (steps < 1 || steps > most - rank) RefuseGrowth();
    Price price = {{RewardType::Item, of.card_active_skill_rankup_cost_item1, 0},
                   {RewardType::Item, of.card_active_skill_rankup_cost_item2, 0},
                   {RewardType::Item, of.card_active_skill_rankup_cost_item3, 0}};
    bool costsItems = true;
    for (const int32_t end = rank + steps; rank < end; rank++) {
      const auto cost = turn.Table<CardSkillRankCostContainer>().Get(rank);
      costsItems = costsItems && cost;
      if (!costsItems) continue;
      price[0].num += cost->itemNum1;
      price[1].num += cost->itemNum2;
      price[2].num += cost->itemNum3;
    }
    std::erase_if(price, [](const cache::RewardSimple& item) { return item.num == 0; });
    Spend(turn, price);
  });
  HaveGrown(turn, RecordCountType::CardSkillup, steps);
  return {};
}

proto::OpenRuneSlotCardReceiveData OpenRuneSlotCard(SocialTurn& turn, const proto::OpenRuneSlotCardSendData& request) {
  ChangeCard(turn, request.battle_card_uniqid, false, [&](auto& card, const auto&) {
    if constexpr (requires { card.card_grow_open_rune_slot_count; }) {
      const auto slot = turn.Table<CardOpenRuneSlotContainer>().Get(request.open_rune_slot_count);
      const bool isNext = request.open_rune_slot_count == card.card_grow_open_rune_slot_count + 1;
      if (!slot || !isNext || card.card_grow_limit_break_count < slot->needLimitBreakCount) RefuseGrowth();
      Spend(turn, {{RewardType::Item, slot->itemid, slot->num}});
      card.card_grow_open_rune_slot_count = request.open_rune_slot_count;
    }
  });
  return {};
}

proto::EquipCardSkillTagReceiveData EquipCardSkillTag(SocialTurn& turn,
                                                      const proto::EquipCardSkillTagSendData& request) {
  for (const proto::EquipCardSkillTagInfo& info : request.equip_infos) {
    ChangeCard(turn, info.card_uniqid, info.is_assist, [&](auto& card, const auto& row) {
      const std::set ids(info.unique_skilltagids.begin(), info.unique_skilltagids.end());
      if (ids.size() < info.unique_skilltagids.size()) Refuse(SvErr::Generic, "同じタグは、ひとつしか付けられません。");
      int32_t cost = 0;
      for (const int32_t id : ids) {
        if (!turn.Find<proto::UserCardUniqueSkilltagInfo>(id)) Refuse(SvErr::Generic, "そのタグは持っていません。");
        const auto& tags = turn.Table<CardSkilltagContainer>().items;
        const auto tag = std::ranges::find(tags, id, &CardSkilltagRow::uniqueSkilltagId);
        if (tag != tags.end()) cost += tag->cost;
      }
      if (cost > row.cost) Refuse(SvErr::Generic, "コストが足りません。");
      card.equip_unique_skilltagids = info.unique_skilltagids;
    });
  }
  return {};
}

// A card that the player lacks, for its limit-break items.
proto::ExchangeFirstCardReceiveData ExchangeFirstCard(SocialTurn& turn,
                                                      const proto::ExchangeFirstCardSendData& request) {
  const bool isAssist = CardId::IsAssist(request.cardid);
  const auto rarityIn = [&](const auto& cards) {
    const auto row = cards.Get(request.cardid);
    return row ? row->rarity : Rarity::None;
  };
  const Rarity rarity =
      isAssist ? rarityIn(turn.Table<AssistCardContainer>()) : rarityIn(turn.Table<BattleCardContainer>());
  const proto::ServerConstInfo& of = turn.Constants();
  const int32_t price = ByRarity(rarity, {of.card_exchange_need_material_num_n, of.card_exchange_need_material_num_r,
                                          of.card_exchange_need_material_num_sr, of.card_exchange_need_material_num_ssr,
                                          of.card_exchange_need_material_num_ur});
  if (price < 1 || price != request.price) Refuse(SvErr::Generic, "必要な鍵の数が変わりました。");
  const bool isOwned = std::ranges::count(turn.All<proto::UserBattleCardInfo>(), request.cardid,
                                          &proto::UserBattleCardInfo::battle_cardid) > 0 ||
                       std::ranges::count(turn.All<proto::UserAssistCardInfo>(), request.cardid,
                                          &proto::UserAssistCardInfo::assist_cardid) > 0;
  if (isOwned) Refuse(SvErr::Generic, "もう仲間になっています。");
  Spend(turn, {{RewardType::Item, of.item_card_limit_break_itemid, price, request.cardid}});
  cache::RewardSimple card{isAssist ? RewardType::AssistCard : RewardType::BattleCard, request.cardid, 1};
  if (const SvErr error = Give(turn, card); error != SvErr::None) Refuse(error, "いまは仲間にできません。");
  return {};
}

const SocialMethods cards{answers<RankupCard>,       answers<PowerupCard>,      answers<LimitBreakCard>,
                          answers<SkillRankupCard>,  answers<OpenRuneSlotCard>, answers<EquipCardSkillTag>,
                          answers<ExchangeFirstCard>};

} // namespace
} // namespace servers
