/*
 * Adds experience to the player, to cards and to characters, and settles what their new ranks
 * bring. The three ways are alike: Sum caps the total, the rank follows from the totals in a rank
 * table, the record is stored, and stamina, counts or rewards come from the ranks gained. Cards
 * can't pass the rank of the player, so a player who rises first lets them take more. What the
 * player's own total can't hold is paid out as money. The loops rely on rank tables whose rows
 * rise.
 */
#include "Experience.h"

#include "ByRarity.h"
#include "Goods.h"
#include "Missions.h"
#include "Points.h"
#include "Stories.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/LimitBreakPieces.h"
#include "data/tables/UserTables.h"
#include "game/home/UserTitleId.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

namespace servers {
namespace {

// Never lowers a total: a negative addition counts as 0, and what is above the limit already
// stays. With a limit of 100, 90 and 30 give 100, while 120 remains 120. The sum is made in 64
// bits, so it can't overflow.
int32_t Sum(int32_t exp, int32_t more, int64_t most) {
  return int32_t(std::min<int64_t>(int64_t{exp} + std::max(more, 0), std::max<int64_t>(most, exp)));
}

// Cards of a higher rarity need more for each rank. The client reckons with the same numbers of single precision.
float RateOf(const proto::ServerConstInfo& of, Rarity rarity) {
  const int32_t hundredths =
      ByRarity(rarity, {of.card_rank_exp_rate_rarity_n, of.card_rank_exp_rate_rarity_r, of.card_rank_exp_rate_rarity_sr,
                        of.card_rank_exp_rate_rarity_ssr, of.card_rank_exp_rate_rarity_ur});
  // 150 hundredths are a rate of 1.5. Cards without a row in their table come with None and need
  // just what the rank table says.
  return rarity == Rarity::None ? 1.0f : float(hundredths) / 100.0f;
}

// Of a battle card or an assist card. False when the player has no such card.
template <class Info>
bool AddExp(SocialTurn& turn, int64_t uniqid, int32_t exp, auto rarityOf) {
  auto card = turn.Find<Info>(uniqid);
  if (!card) return false;
  const float rate = RateOf(turn.Constants(), rarityOf(*card));
  const int32_t highest = turn.Find<proto::UserStatusInfo>().value().rank;
  const auto& ranks = turn.Table<CardRankContainer>();
  // Cuts off the fraction. Double precision or rounding could move a rank by a point from where
  // the client sees it.
  const auto totalExp = [rate](const CardRankRow& rank) { return int32_t(rate * float(rank.totalExp)); };
  const int32_t before = card->card_grow_rank;
  // All that fits into the last rank that the card may have now.
  const auto next = std::ranges::find_if(ranks.items, [=](const CardRankRow& rank) { return rank.key > highest; });
  // For a player of rank 10, with rank 11 at 1000 and a rate of 1.5, the card holds up to 1499.
  // When no higher rank exists, the total of the last one is the limit.
  const int32_t most = next != ranks.items.end() ? totalExp(*next) - 1 : totalExp(ranks.items.back());
  card->card_grow_exp = Sum(card->card_grow_exp, exp, most);
  for (const CardRankRow& rank : ranks.items) {
    const bool isReached = rank.key <= highest && card->card_grow_exp >= totalExp(rank);
    // The rank only rises, even if the card's experience alone would give a lower one.
    if (isReached) card->card_grow_rank = std::max(card->card_grow_rank, rank.key);
  }
  turn.Put(*card);
  if (card->card_grow_rank > before) Count(turn, RecordCountType::CardRankup, 0, card->card_grow_rank - before);
  return true;
}

void GiveRankReward(SocialTurn& turn, int32_t charaid, const CharaRankRewardRow& row) {
  // Items that raise a status are no belongings: they count by the rank alone.
  const bool isItem = row.reward_type == RewardType::Item;
  if (isItem && ItemContainerEx::IsCharaStatusUp(turn.Table<ItemContainer>().Get(row.reward_id))) return;
  cache::RewardSimple reward = RewardOf(row.reward_type, row.reward_id, row.reward_num);
  // The title is a different one for each character, so its id is made from both.
  if (reward.type == RewardType::UserTitleWithChara) reward.id = UserTitleId::OfCharaBenefit(charaid, reward.id);
  GiveOrSend(turn, reward, PresentBoxReason::InventoryOver);
}

// For the ranks that a character has reached since.
void GiveRankRewards(SocialTurn& turn, int32_t charaid, int32_t before, int32_t now) {
  for (const CharaRankBenefitRow& rank : turn.Table<CharaRankBenefitContainer>().items) {
    // The former rank is left out and the new one included: from 3 to 5, ranks 4 and 5 give their
    // rewards.
    if (rank.key <= before || rank.key > now) continue;
    for (const auto& [type, name, icon] : CharaRankBenefitContainerEx::BenefitsOf(rank)) {
      if (type != CharaRankBenefitType::Reward) continue;
      if (const auto row = turn.Table<CharaRankRewardContainer>().Get(name)) GiveRankReward(turn, charaid, *row);
    }
  }
}

} // namespace

int64_t AddUserExp(SocialTurn& turn, int32_t exp, bool isByMission) {
  auto status = turn.Find<proto::UserStatusInfo>().value();
  const auto& ranks = turn.Table<UserRankContainer>().items;
  const int32_t before = status.total_exp;
  status.total_exp = Sum(before, exp, ranks.empty() ? 0 : ranks.back().totalExp);

  int32_t stamina = 0, former = 0;
  for (const UserRankRow& rank : ranks) {
    // This must come before the ranks are skipped, so that former moves on with each of them.
    // Otherwise the first new rank would count all experience since the beginning.
    const int32_t step = rank.totalExp - std::exchange(former, rank.totalExp);
    if (rank.key <= status.rank || rank.totalExp > status.total_exp) continue;
    status.rank = rank.key;
    // Rounds up for each rank: 300 points bring 10 stamina, 301 bring 11.
    stamina += (step + 29) / 30; // quests give ten points for each that they take
  }
  turn.Put(status);
  if (stamina > 0) {
    auto point = FindPoint(turn, LimitedPointType::Stamina, 0);
    point.point_max = turn.Table<UserRankContainer>().Get(status.rank)->maxStamina;
    turn.Put(point);
    // With a limit of 100 and 95 points at hand, 8 stamina become 5 that are added now and 3 that
    // are sent as a present.
    const int32_t given = std::min(stamina, std::max(turn.Constants().stamina_point_max - point.point, 0));
    AddPoint(turn, LimitedPointType::Stamina, 0, given);
    if (given < stamina) {
      SendPresent(turn, {.type = RewardType::Stamina, .num = stamina - given}, PresentBoxReason::InventoryOver);
      turn.Notes().is_player_level_up_reward_present_box = {1};
    }
  }

  // Rates are in thousandths. When 500 come and only 200 fit, 300 are over, and a rate of 1500
  // makes 450 money of them.
  const int64_t over = exp - (status.total_exp - before);
  const int64_t rate = isByMission ? turn.Constants().user_rank_over_exp_exchange_rate_by_mission
                                   : turn.Constants().user_rank_over_exp_exchange_rate;
  const int64_t money = over * rate / 1000;
  if (money <= 0) return 0;
  AddMoney(turn, RewardType::Money, 0, money);
  return money;
}

void AddCardExp(SocialTurn& turn, int64_t uniqid, int32_t exp) {
  // Assist cards are searched only when no battle card has this id.
  const bool isThere =
      AddExp<proto::UserBattleCardInfo>(turn, uniqid, exp,
                                        [&](const auto& card) {
                                          const auto row = turn.Table<BattleCardContainer>().Get(card.battle_cardid);
                                          return row ? row->rarity : Rarity::None;
                                        }) ||
      AddExp<proto::UserAssistCardInfo>(turn, uniqid, exp, [&](const auto& card) {
        const auto row = turn.Table<AssistCardContainer>().Get(card.assist_cardid);
        return row ? row->rarity : Rarity::None;
      });
  if (!isThere) Refuse(SvErr::Generic, "そのカードは持っていません。");
}

void AddCharaExp(SocialTurn& turn, int32_t charaid, int32_t exp) {
  // The first experience with a character creates its record.
  auto chara = turn.Find<proto::UserCharaInfo>(charaid).value_or(proto::UserCharaInfo{.charaid = charaid});
  const auto& ranks = turn.Table<CharaRankContainer>();
  const int32_t highest = turn.Constants().chara_rank_max;
  int32_t most = 0;
  for (const CharaRankRow& rank : ranks.items) {
    // Ends with the total of the highest rank allowed. Unlike a card, a character gathers nothing
    // beyond the point where that rank is reached.
    if (rank.key <= highest) most = rank.totalExp;
  }
  const int32_t before = chara.chara_rank;
  chara.chara_exp = Sum(chara.chara_exp, exp, most);
  chara.chara_rank = std::min(CharaRankContainerEx::GetRankFromCp(&ranks, chara.chara_exp), highest);
  turn.Put(chara);
  ShowStoriesOf(turn, chara);
  GiveRankRewards(turn, charaid, before, chara.chara_rank);
}

void GiveLastTags(SocialTurn& turn) {
  // The id is a pointer to the member that holds the card's number, so the same steps serve both
  // kinds of cards.
  const auto giveFor = [&turn](const auto& cards, const auto& rows, auto id) {
    for (const auto& card : cards) {
      const auto row = card.card_grow_limit_break_count >= LimitBreakPieces::LastLimit ? rows.Get(card.*id) : nullptr;
      const auto tag = row ? turn.Table<CardSkilltagContainer>().Get(row->skilltagName6) : nullptr;
      if (!tag || tag->uniqueSkilltagId == 0) continue;
      // Makes repeated calls harmless, and a second copy of a card gives nothing more.
      if (turn.Find<proto::UserCardUniqueSkilltagInfo>(tag->uniqueSkilltagId)) continue;
      turn.Put(proto::UserCardUniqueSkilltagInfo{.unique_skilltagid = tag->uniqueSkilltagId});
    }
  };
  giveFor(turn.All<proto::UserBattleCardInfo>(), turn.Table<BattleCardContainer>(),
          &proto::UserBattleCardInfo::battle_cardid);
  giveFor(turn.All<proto::UserAssistCardInfo>(), turn.Table<AssistCardContainer>(),
          &proto::UserAssistCardInfo::assist_cardid);
}

} // namespace servers
