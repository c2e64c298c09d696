/*
 * Builds the fighters of both sides from decks, lent cards, fixed samples or enemy tables, and
 * reckons the power of cards. A card's growth is first gathered in a Growth, from which StatusOf
 * derives its status and MakeFighter the fighter. For players, assist cards are added next, then
 * runes where a user owns the cards, and Take completes the fighter last. That order matters,
 * because runes raise the totals that include the assists, and Take copies the final maximum HP
 * into the current HP. BeginWith can then apply what an earlier battle has left.
 */
#include "Parties.h"

#include "Passives.h"
#include "cards/info/ActiveSkillTags.h"
#include "cards/status/CardMainStatusCalculator.h"
#include "cards/status/StatusCharaRankCalculator.h"
#include "cards/status/TotalPower.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/RuneTables.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Plays.h"

namespace servers {
namespace {

struct Enemy {
  int32_t wave = 0;
  // Becomes the number that clients see, whereas Fighter::place counts through the enemies of all
  // waves.
  int32_t place = 0;
  int32_t cardid = 0;
  int32_t level = 0;
  int32_t hp = 0; // per mille of what the card has at this level
  // Per mille as well: 1500 turns an attack of 2000 into 3000.
  int32_t atk = 0;
  bool boss = false;
  DESCRIBE(Enemy, wave, place, cardid, level, hp, atk, boss)
};
using EnemiesContainer = LongKeyContainerBase<GroupRow<int64_t, Enemy>>;
// Rows are grouped by BattleContentKey, so one entry holds all waves of a battle.
const TableClass<EnemiesContainer> enemies("enemies");

// Against the 200 SP that a special skill costs in battle, a player's card starts 50 short of one
// and can store three.
constexpr int32_t spAtStart = 150, spMax = 600;
constexpr size_t partySize = 4;

// What separates one copy of a card from another. The defaults describe an ungrown card, and
// callers such as EnemiesOf rely on them for what they leave out.
struct Growth {
  int32_t rank = 1;
  int32_t limitBreaks = 1;
  int32_t powerupRank = 1;
  int32_t skillRank = 1;
  int32_t equippedTags = 0;
  int32_t characterRank = 0; // 0 for cards that no player owns
};

// As the client reckons it, without runes.
template <class Row>
cache::CardStatusCommon StatusOf(const Tables& tables, const Row& card, const Growth& growth) {
  const auto rank = CardRankGrowContainerEx::Get(&tables.Get<CardRankGrowContainer>(), card.rankGrowName, growth.rank);
  const auto limitBreak = CardLimitBreakGrowContainerEx::Get(&tables.Get<CardLimitBreakGrowContainer>(),
                                                             card.limitBreakGrowName, growth.limitBreaks);
  const auto powerup = CardPowerupRankGrowContainerEx::Get(&tables.Get<CardPowerupRankGrowContainer>(),
                                                           card.powerupGrowName, growth.powerupRank);
  // Used for each rate whose growth row isn't found, with 0 for the fixed gains, so a card that
  // lacks one kind of growth still gets a status from the others.
  constexpr int32_t unchanged = 1000;
  const auto value = [&](int32_t full, StatusType type) {
    int64_t grown = CardMainStatusCalculator::CalcValue(
        full, rank ? CardRankGrowContainerItemEx::GetRate(*rank, type) : unchanged,
        limitBreak ? CardLimitBreakGrowItemEx::GetRate(*limitBreak, type) : unchanged,
        limitBreak ? CardLimitBreakGrowItemEx::GetFixed(*limitBreak, type) : 0,
        powerup ? CardPowerupRankGrowItemEx::GetRate(*powerup, type) : unchanged,
        powerup ? CardPowerupRankGrowItemEx::GetFixed(*powerup, type) : 0);
    // The character's bonus is added after growth, so the rates above don't multiply it. At rank 0
    // it is left out, which holds for enemies and for the parties of PartyAt.
    if (growth.characterRank > 0) {
      grown += StatusCharaRankCalculator::Calc({&tables.Get<CharaRankBenefitContainer>(),
                                                &tables.Get<CharaRankRewardContainer>(), &tables.Get<ItemContainer>()},
                                               type, growth.characterRank);
    }
    return int32_t(grown);
  };
  return {value(card.hp, StatusType::Hp), value(card.atk, StatusType::Atk), value(card.support, StatusType::Support),
          value(card.def, StatusType::Def), value(card.agi, StatusType::Agi)};
}

Fighter::Worth WorthOf(const auto& card, const Growth& growth, const cache::CardStatusCommon& status) {
  // Only tags that work count: those of the card itself that its limit breaks have opened, and
  // those equipped.
  return {growth.rank, growth.skillRank, CountOwnSkillTags(card, growth.limitBreaks) + growth.equippedTags, status};
}

CommonMsgPackGen::CardGrow GrowRecord(const Growth& growth) {
  return {.rank = int16_t(growth.rank),
          .powerup_rank = int16_t(growth.powerupRank),
          .limit_break_count = int8_t(growth.limitBreaks),
          .attack_skill_ranks = {int16_t(growth.skillRank)}, // both grow together
          .powerful_skill_ranks = {int16_t(growth.skillRank)}};
}

// With the passive skills that work at this place, but not those of its words.
Fighter MakeFighter(const Tables& tables, const BattleCardRow& card, const Growth& growth,
                    FavoritePlace place = FavoritePlace::None) {
  const cache::CardStatusCommon status = StatusOf(tables, card, growth);
  Fighter fighter;
  fighter.record.cardid = card.key;
  fighter.record.card_grow = GrowRecord(growth);
  fighter.record.param.element = card.element;
  fighter.record.param.hp_max = status.hp;
  fighter.record.param.sp_max = spMax;
  // Gives the record as many entries as there are commands, so both lists can be indexed alike.
  fighter.record.param.skills.resize(fighter.skills.size(), {0, -1});
  fighter.atk = status.atk;
  fighter.support = status.support;
  fighter.def = status.def;
  fighter.agi = status.agi;
  // The card itself has to stay first in this list, because AddRunes raises the entry at index 0.
  fighter.cards = {WorthOf(card, growth, status)};
  fighter.skillTags = SkillTagsOf(card);
  // A card has one tension entry, and it goes only to the skill whose type it names; the other
  // skill gets an empty name.
  const auto skill = [&](int32_t id, SkillType type) {
    return FindSkill(tables, id, growth.skillRank, card.skillTensionType == type ? card.skillTensionName : "");
  };
  fighter.SkillOf(GameCardSelectSkill::Attack) = skill(card.attackSkillid, SkillType::Normal);
  fighter.SkillOf(GameCardSelectSkill::Special) = skill(card.skillid1, SkillType::Special);
  // For a player's card, the first assist card replaces this skill in AddAssist.
  fighter.SkillOf(GameCardSelectSkill::Assist1) = FindSkill(tables, card.skillid2, growth.skillRank); // of some bosses
  // All three passive skills share the rank that the card's powerup gives, which is 1 if the row
  // is missing or holds less.
  const auto powerup = tables.Get<CardPowerupRankContainer>().Get(growth.powerupRank);
  for (const int32_t passive : {card.passiveSkillid1, card.passiveSkillid2, card.passiveSkillid3}) {
    AddPassive(tables, fighter, passive, powerup ? std::max(powerup->passiveSkillRank, 1) : 1, place);
  }
  return fighter;
}

// They raise all that the card brings into battle with its assist cards; its power counts what they add to it alone.
void AddRunes(const SocialTurn& turn, Fighter& fighter, const std::vector<int64_t>& uniqids) {
  // Runes are looked up among the user's own, and ids that aren't found are passed over.
  std::vector<proto::UserRuneInfo> worn;
  for (int64_t uniqid : uniqids) {
    if (const auto rune = turn.Find<proto::UserRuneInfo>(uniqid)) worn.push_back(*rune);
  }
  if (worn.empty()) return;
  const RuneEffects effects{&turn.Table<ItemRuneContainer>(), &turn.Table<ItemRuneSubEffectContainer>(),
                            &turn.Table<ItemRuneSetContainer>()};
  // Fixed gains and rates are summed separately, each over single runes and completed sets, since
  // Gain takes them as two figures.
  const auto gain = [&](int32_t status, StatusType type) {
    const auto sum = [&](ItemRuneEffectType kind) {
      return effects.OfRunes(worn, type, kind) + effects.OfSets(worn, type, kind);
    };
    return RuneEffects::Gain(status, sum(ItemRuneEffectType::ParamValue), sum(ItemRuneEffectType::ParamRate));
  };
  cache::CardStatusCommon& own = fighter.cards[0].status;
  // Two totals rise side by side: `alone` is the card's own status, which PowerOf reads, and `all`
  // is what fights, assists included. Each gain is reckoned from its own base, so a rate brings
  // more to `all`. Assists therefore have to be added before the runes.
  for (const auto& [type, alone, all] : {std::tuple(StatusType::Hp, &own.hp, &fighter.record.param.hp_max),
                                         {StatusType::Atk, &own.atk, &fighter.atk},
                                         {StatusType::Support, &own.support, &fighter.support},
                                         {StatusType::Def, &own.def, &fighter.def},
                                         {StatusType::Agi, &own.agi, &fighter.agi}}) {
    *alone += gain(*alone, type);
    *all += gain(*all, type);
  }
  // These statuses have no base value on the fighter. Reckoning the gain on 1000 turns it into the
  // per mille that passives hold and Fighter::Sum adds up.
  constexpr int32_t whole = 1000; // of which these are shares
  const auto add = [&](BattleParamType param, StatusType type) {
    fighter.passives.push_back({.param = param, .value = gain(whole, type)});
  };
  add(BattleParamType::CriticalHitRate, StatusType::CriticalHitRate);
  add(BattleParamType::CriticalDamage, StatusType::CriticalDamage);
  // Steps through both enumerations with one index, so they have to list the elements in the same
  // order, with the second group directly after the first.
  for (int i = 0; i < 2 * Fighter::elements; i++) { // damage to each element, then from each
    add(BattleParamType(int(BattleParamType::ElementRedDamageRate) + i),
        StatusType(int(StatusType::DamageUpElementRed) + i));
  }
}

// One of the fighter's element gains that much, per mille.
void AddAssist(const Tables& tables, Fighter& fighter, const AssistCardRow& card, const Growth& growth,
               int32_t pairBonus = 0) {
  const size_t place = fighter.record.assist_cards.size();
  // A fighter has two commands for assist cards, so further cards add neither status nor skill.
  if (place >= 2) return;
  cache::CardStatusCommon status = StatusOf(tables, card, growth);
  if (card.element == fighter.record.param.element) {
    // Agility gets no pair bonus. With a bonus of 50, an attack of 2000 becomes 2100; the product
    // is formed in 64 bits.
    for (int32_t* value : {&status.hp, &status.atk, &status.support, &status.def}) {
      *value = int32_t(*value * (int64_t{1000} + pairBonus) / 1000);
    }
  }
  // Stored after the pair bonus, so the bonus counts in the team's power too.
  fighter.cards.push_back(WorthOf(card, growth, status));
  fighter.record.param.hp_max += status.hp;
  fighter.atk += status.atk;
  fighter.support += status.support;
  // Agility isn't passed on to the fighter. The assist's own agility remains only in its Worth,
  // for the power.
  fighter.def += status.def;
  auto& assist = fighter.record.assist_cards.emplace_back();
  assist.assist_cardid = card.key;
  assist.card_grow = GrowRecord(growth);
  // The second assist card goes to the command after Assist1, so those two have to be neighbours
  // in the enumeration.
  fighter.skills[size_t(GameCardSelectSkill::Assist1) + place] = FindSkill(tables, card.skillid1, growth.skillRank);
}

// Ready to begin, at its place in the party.
void Take(std::vector<Fighter>& party, Fighter fighter) {
  auto& param = fighter.record.param;
  // The maximum has to be final here: usualHp keeps it as the measure by which Left and BeginWith
  // convert HP between battles.
  param.hp_now = fighter.usualHp = param.hp_max;
  param.sp_now = spAtStart;
  param.place = GameCardPlace::Hand;
  // The party's size before the insertion is the place, so skipped slots leave no gap. Clients
  // count from 1 instead.
  fighter.place = int32_t(party.size());
  fighter.record.number = fighter.place + 1;
  party.push_back(std::move(fighter));
  // Those who joined earlier need the new total as well.
  for (Fighter& one : party) one.record.number_max = int32_t(party.size());
}

// How well the player knows somebody helps all cards of that character, also lent ones.
int32_t CharacterRank(const SocialTurn& turn, int32_t charaid) {
  const auto character = turn.Find<proto::UserCharaInfo>(charaid);
  // A character the user has no record of counts as rank 1, not 0, so the character's bonus is
  // still reckoned.
  return character ? character->chara_rank : 1;
}

Growth GrowthOf(const SocialTurn& turn, const auto& card, int32_t charaid) {
  return {.rank = card.card_grow_rank,
          .limitBreaks = card.card_grow_limit_break_count,
          .powerupRank = card.card_grow_powerup_rank,
          .skillRank = std::max(card.card_grow_skill_rank1, 1),
          .equippedTags = int32_t(card.equip_unique_skilltagids.size()),
          .characterRank = CharacterRank(turn, charaid)};
}

// Cards that nobody owns. `growthOf` tells how grown one is, and hears whether it assists.
std::vector<Fighter> MakeParty(const Tables& tables, const std::vector<cache::CardDeckSimpleSlot>& slots,
                               FavoritePlace place, int32_t pairBonus, const auto& growthOf) {
  std::vector<Fighter> party;
  for (const cache::CardDeckSimpleSlot& slot : slots) {
    const auto row = tables.Get<BattleCardContainer>().Get(slot.battle_cardid);
    // Unknown cards don't use up a place: with five slots of which the second is unknown, the
    // other four all fight.
    if (!row || party.size() == partySize) continue;
    Fighter fighter = MakeFighter(tables, *row, growthOf(*row, false), place);
    for (int32_t cardid : slot.assist_cardids) {
      const auto assist = tables.Get<AssistCardContainer>().Get(cardid);
      if (assist) AddAssist(tables, fighter, *assist, growthOf(*assist, true), pairBonus);
    }
    Take(party, std::move(fighter));
  }
  return party;
}

// Somebody else's cards, all as grown as the lender says.
std::vector<Fighter> LentParty(const SocialTurn& turn, const cache::RentalDeckCache& lent, FavoritePlace place) {
  const auto growth = [&](const auto& card, bool /*isAssist*/) {
    // Rank, powerup and skill are the same for the whole deck, while limit breaks follow each
    // card's rarity. The character rank is that of the user who borrows.
    return Growth{.rank = lent.npc_grow.card_rank,
                  .limitBreaks = std::max(int32_t(card.rarity), 1),
                  .powerupRank = lent.npc_grow.powerup_rank,
                  .skillRank = std::max(lent.npc_grow.skill_rank, 1),
                  .characterRank = CharacterRank(turn, card.charaid)};
  };
  return MakeParty(turn.common.tables, lent.slots, place, turn.Constants().card_pair_bonus_rate, growth);
}

} // namespace

std::vector<Fighter> PartyOf(const SocialTurn& turn, WorkerType type, int32_t contentid, std::optional<size_t> team) {
  // Without a deck the party is empty. A team given by the caller goes before the one chosen in
  // the deck.
  const auto deck = ChosenDeck(turn, DeckTypeOf(type));
  return deck ? PartyOf(turn, *deck, team.value_or(ChosenTeam(*deck)), PlaceOf(turn.common.tables, type, contentid))
              : std::vector<Fighter>();
}

std::vector<Fighter> PartyOf(const SocialTurn& turn, const proto::UserDeckInfo& deck, size_t team,
                             FavoritePlace place) {
  const Tables& tables = turn.common.tables;
  std::vector<Fighter> party;
  // A lent deck takes precedence over the user's own teams, and only the first one is used. A team
  // number beyond the end gives an empty party.
  if (!deck.rental_decks.empty()) {
    const auto& lent = deck.rental_decks.front().rental_decks;
    return team < lent.size() ? LentParty(turn, lent[team], place) : party;
  }
  if (team >= deck.decks.size()) return party;
  for (const cache::CardDeckSlot& slot : deck.decks[team].slots) {
    const auto card = turn.Find<proto::UserBattleCardInfo>(slot.battle_card_uniqid);
    // The slot names a card the user owns, and that card names its row; if either is missing, the
    // slot is skipped.
    const auto row = card ? tables.Get<BattleCardContainer>().Get(card->battle_cardid) : nullptr;
    if (!row || party.size() == partySize) continue;
    Fighter fighter = MakeFighter(tables, *row, GrowthOf(turn, *card, row->charaid), place);
    // Adds what the card's words bring, which MakeFighter leaves out; this needs the limit breaks
    // and tags of this very copy.
    AddSkillTags(tables, fighter, SkillTagsOf(*row), card->card_grow_limit_break_count, card->equip_unique_skilltagids,
                 place);
    for (int64_t uniqid : slot.assist_card_uniqids) {
      const auto assist = turn.Find<proto::UserAssistCardInfo>(uniqid);
      const auto assistRow = assist ? tables.Get<AssistCardContainer>().Get(assist->assist_cardid) : nullptr;
      if (!assistRow) continue;
      AddAssist(tables, fighter, *assistRow, GrowthOf(turn, *assist, assistRow->charaid),
                turn.Constants().card_pair_bonus_rate);
      AddSkillTags(tables, fighter, SkillTagsOf(*assistRow), assist->card_grow_limit_break_count,
                   assist->equip_unique_skilltagids, place, assistRow->key);
    }
    // Comes after the assist loop because the runes also raise what the assists have added, and
    // before Take, which fills up the HP.
    AddRunes(turn, fighter, slot.rune_uniqids);
    Take(party, std::move(fighter));
  }
  return party;
}

std::vector<Fighter> SampleParty(const Tables& tables, int32_t level) {
  static constexpr int32_t cards[partySize] = {100100101, 100400101, 100200101, 100300101};
  static constexpr int32_t assists[] = {200100101, 200400101, 200200101, 200300101,
                                        200600101, 200800101, 200500101, 201200101};
  // Members and helpers grow with the level: 2 members below 4, 3 below 6, then 4. Assist cards
  // number 1 below level 5, 4 below 12, then 8.
  const size_t members = level < 4 ? 2 : level < 6 ? 3 : partySize;
  const size_t helpers = level < 5 ? 1 : level < 12 ? partySize : std::size(assists);
  std::vector<cache::CardDeckSimpleSlot> slots;
  for (size_t i = 0; i < members; i++) {
    cache::CardDeckSimpleSlot& slot = slots.emplace_back();
    slot.battle_cardid = cards[i];
    // Deals the assist cards round the party. With all eight, the first member gets those at 0 and
    // 4; with only one, the others get none.
    for (size_t helper = i; helper < helpers; helper += partySize) slot.assist_cardids.push_back(assists[helper]);
  }
  return PartyAt(tables, slots, level);
}

std::vector<Fighter> PartyAt(const Tables& tables, const std::vector<cache::CardDeckSimpleSlot>& slots, int32_t level,
                             FavoritePlace place) {
  // Assist cards lag behind at four fifths of the level, rounded down: level 30 gives 24, and
  // level 1 still gives 1.
  const int32_t assistLevel = std::max(level * 4 / 5, 1);
  int32_t powerupRank = 1;
  // Looks for the highest powerup rank that a card of the assists' level may have, so the rows
  // needn't be sorted.
  for (const CardPowerupRankRow& row : tables.Get<CardPowerupRankContainer>().items) {
    if (row.needCardRank <= assistLevel) powerupRank = std::max(powerupRank, row.key);
  }
  const auto growth = [&](const auto& card, bool isAssist) {
    // Limit breaks begin at the rarity and gain one at level 25 and one at 40, up to 6. A card of
    // rarity 4 has 5 at level 30.
    const int32_t breaks = std::min(int32_t(card.rarity) + (level >= 25) + (level >= 40), 6);
    // An assist card is one powerup rank lower, but not below 1. Skills rise every eight levels:
    // level 30 gives 1 + 3 = 4, and from level 56 on it is 8.
    return Growth{isAssist ? assistLevel : level, breaks, std::max(powerupRank - isAssist, 1),
                  std::min(1 + level / 8, 8)};
  };
  return MakeParty(tables, slots, place, 0, growth);
}

void BeginWith(std::vector<Fighter>& party, const std::vector<cache::BattleKeepBaseParamCache>& left) {
  for (const cache::BattleKeepBaseParamCache& one : left) {
    // Matched by place, not by position in the list, because fighters who fell earlier may be
    // gone. Entries without a fighter are ignored, and fighters without an entry keep their HP.
    const auto fighter = std::ranges::find(party, one.idx, &Fighter::place);
    if (fighter != party.end()) fighter->BeginWith(one);
  }
  // Has to follow the loop above, which may have set HP to 0.
  std::erase_if(party, [](const Fighter& fighter) { return fighter.record.param.hp_now <= 0; });
  // Closes the gaps in the numbers within each wave but leaves `place` alone, since Left stores it
  // for the next battle. If the second of four is gone, places 0, 2 and 3 become numbers 1, 2 and
  // 3 of 3.
  for (auto one = party.begin(); one != party.end(); ++one) {
    const auto isBeside = [&](const Fighter& other) { return other.wave == one->wave; };
    one->record.number = int32_t(std::count_if(party.begin(), one, isBeside)) + 1;
    one->record.number_max = int32_t(std::ranges::count_if(party, isBeside));
  }
}

int32_t PowerOf(const proto::ServerConstInfo& constants, const Fighter& fighter) {
  int32_t power = 0;
  for (const Fighter::Worth& card : fighter.cards) {
    // Each card is reckoned by itself with its one skill rank, so changes made later to the
    // fighter's atk or hp_max don't alter the power.
    power += TotalPower(constants, card.rank, card.status, {&card.skillRank, 1}, card.skillTags);
  }
  return power;
}

int32_t PowerOf(const SocialTurn& turn, const proto::UserAssistCardInfo& card) {
  const Tables& tables = turn.common.tables;
  const auto row = tables.Get<AssistCardContainer>().Get(card.assist_cardid);
  if (!row) return 0;
  const Growth growth = GrowthOf(turn, card, row->charaid);
  // The card counts for itself here, without the pair bonus that it may get beside a fighter of
  // its element.
  const Fighter::Worth worth = WorthOf(*row, growth, StatusOf(tables, *row, growth));
  return TotalPower(turn.Constants(), worth.rank, worth.status, {&worth.skillRank, 1}, worth.skillTags);
}

FavoritePlace PlaceOf(const Tables& tables, WorkerType type, int32_t contentid) {
  const auto battle =
      BattleContentContainerEx::Get(&tables.Get<BattleContentContainer>(), BattleTypeOf(type), contentid);
  return battle ? battle->place : FavoritePlace::None;
}

int32_t HighestRank(const Tables& tables, const std::string& rankGrowName) {
  const auto group = tables.Get<CardRankGrowContainer>().Get(rankGrowName);
  // Callers cap a level with this so that the growth row is found. An unknown name gives 1; a
  // known group must have at least one row.
  return group ? std::ranges::max(group->container.items, {}, &CardRankGrow::key).key : 1;
}

int32_t LevelOf(const Tables& tables, BattleType type, int32_t contentid) {
  const auto battle = BattleContentContainerEx::Get(&tables.Get<BattleContentContainer>(), type, contentid);
  // Battles without a row, or with a level below 1, count as level 1.
  return battle ? std::max(battle->lv, 1) : 1;
}

std::vector<Fighter> EnemiesOf(const Tables& tables, BattleType type, int32_t contentid, int32_t levels) {
  constexpr int32_t bossBreakGauge = 100;
  std::vector<Fighter> party;
  const auto battle = tables.Get<EnemiesContainer>().Get(BattleContentKey(type, contentid));
  // A battle that isn't in the table has no enemies.
  if (!battle) return party;
  for (const Enemy& enemy : battle->container.items) {
    const auto row = tables.Get<BattleCardContainer>().Get(enemy.cardid);
    if (!row) continue;
    // Capped before the skill rank is derived: an enemy of level 20 with 5 levels more, in a table
    // that ends at 24, gets rank 24 and skill rank 4.
    const int32_t level = std::min(enemy.level + levels, HighestRank(tables, row->rankGrowName));
    Fighter fighter = MakeFighter(tables, *row, {.rank = level, .skillRank = 1 + level / 8});
    fighter.wave = enemy.wave;
    // Counts on through all waves, so the place identifies one enemy in the whole battle, as
    // BeginWith needs.
    fighter.place = int32_t(party.size());
    fighter.isBoss = enemy.boss;
    auto& param = fighter.record.param;
    // The table's share is applied before usualHp is set, so HP kept between battles refer to the
    // scaled maximum. The product is formed in 64 bits, as large HP times a per mille could exceed
    // 32.
    param.hp_max = int32_t(int64_t{param.hp_max} * enemy.hp / 1000);
    param.hp_now = fighter.usualHp = param.hp_max;
    param.bg_now = param.bg_max = enemy.boss ? bossBreakGauge : 0;
    // Fighter::IsWorking asks for Hand, so an enemy doesn't count as working while it is in the
    // Stack.
    param.place = GameCardPlace::Stack;
    fighter.atk = int32_t(int64_t{fighter.atk} * enemy.atk / 1000);
    fighter.record.number = enemy.place;
    fighter.record.number_max = int32_t(std::ranges::count(battle->container.items, enemy.wave, &Enemy::wave));
    party.push_back(std::move(fighter));
  }
  return party;
}

} // namespace servers
