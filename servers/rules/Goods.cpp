/*
 * Gives players their rewards and takes what things cost. Give sends each type to its own
 * function, and a failure there comes before anything has changed; that lets GiveOrSend put the
 * whole reward into the present box instead. Records are read from the turn as copies, changed,
 * and stored with Put, and without that last step a change is lost. Spend takes items, stamina and
 * money, while the paid and free points go through TakeFrom and are noted in the history of the
 * store. Named sets of rewards come from a table, either drawn by chance or taken whole, and
 * PayOut pays battle drops with a rule of its own for runes.
 */
#include "Goods.h"

#include <limits>

#include "Days.h"
#include "Decks.h"
#include "Experience.h"
#include "GuildBoosts.h"
#include "Missions.h"
#include "Passes.h"
#include "Points.h"
#include "Stories.h"
#include "data/tables/CardTables.h"
#include "data/tables/MoneyLimit.h"
#include "data/tables/RuneCosts.h"
#include "data/tables/ShopTables.h"
#include "data/tables/UserTables.h"
#include "engine/base/Log.h"
#include "engine/text/Format.h"
#include "game/rewards/EnumGenEx.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/Events.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

namespace servers {
namespace {

using cache::RewardSimple;
using enum RewardType;

// One row of a set. The rate matters to DrawRewards only; RewardsOf takes the row whatever it is.
// A card other than 0 ends up in param1 of the reward.
struct DrawnReward {
  RewardType type{};
  int32_t id = 0;
  int32_t num = 0;
  int32_t rate = 0; // of 10000
  int32_t card = 0; // that a key is for
  DESCRIBE(DrawnReward, type, id, num, rate, card)
};
using RewardsContainer = NotValueKeyContainerBase<GroupRow<std::string, DrawnReward>>;
const TableClass<RewardsContainer> rewardSets("rewards");

// What "read100010103" hasn't of its own is that of all: "read".
const std::vector<DrawnReward>& FindSet(const SocialTurn& turn, std::string_view name) {
  const RewardsContainer& sets = turn.Table<RewardsContainer>();
  const auto own = sets.Get(name);
  // A name without digits is looked up whole both times. One of the two sets has to exist, since
  // the result is used without a check.
  return (own ? own : sets.Get(name.substr(0, name.find_first_of("0123456789"))))->container.items;
}

// The text that goes with a present, found by the name of its reason. SendPresent leaves the
// comment as it is for reasons without a row.
struct PresentWordsRow {
  std::string key; // a PresentBoxReason
  std::string text;
  DESCRIBE(PresentWordsRow, key, text)
};
using PresentWordsContainer = NotValueKeyContainerBase<PresentWordsRow>;
const TableClass<PresentWordsContainer> presentWords("presentwords");

proto::UserItemInfo FindItem(const SocialTurn& turn, int32_t itemid, int32_t param) {
  for (const proto::UserItemInfo& item : turn.All<proto::UserItemInfo>()) {
    if (item.itemid == itemid && item.param == param) return item;
  }
  // Whoever holds none gets an empty record with num 0 and uniqid 0. Held can read it like any
  // other, and GiveItem knows by the 0 that it needs a new id.
  return {.itemid = itemid, .param = param};
}

proto::UserMoneyInfo FindMoney(const SocialTurn& turn, RewardType type, int32_t param) {
  return turn.Find<proto::UserMoneyInfo>(type, param).value_or(proto::UserMoneyInfo{.type = type, .param = param});
}

SvErr GiveItem(SocialTurn& turn, int32_t itemid, int32_t param, int32_t n) {
  proto::UserItemInfo item = FindItem(turn, itemid, param);
  // All or nothing: with a limit of 999, 990 held and 20 given, none are added. The sum is made in
  // 64 bits so that it can't overflow before it is compared.
  if (int64_t{item.num} + n > turn.Constants().inventory_item_max) return SvErr::ItemInventoryOver;
  if (item.uniqid == 0) item.uniqid = turn.NewId();
  item.num += n;
  // Counts what was ever received; Spend lowers num and leaves this alone.
  item.total += n;
  turn.Put(item);
  return SvErr::None;
}

SvErr GiveMoney(SocialTurn& turn, const RewardSimple& reward) {
  const MoneyLimit limit = MoneyLimit::Of(turn.Constants(), reward.type);
  // Two kinds of limit. Where isCut is set, AddMoney fills up to the limit and drops the rest;
  // otherwise a sum that doesn't fit is refused whole. With 950 held, 100 given and a limit of
  // 1000, the first kind ends at 1000 and the second stays at 950.
  if (!limit.isCut && Held(turn, reward.type, 0, reward.param1) + reward.num > limit.most) {
    return SvErr::ItemInventoryOver;
  }
  AddMoney(turn, reward.type, reward.param1, reward.num);
  return SvErr::None;
}

// A card of either kind, with its character. Whoever has it already gets keys for its limit break.
template <class Info, class Table>
SvErr GiveCard(SocialTurn& turn, RewardSimple& reward, int64_t Info::*uniqid, int32_t Info::*cardid,
               int32_t proto::UserStatusInfo::*count) {
  const auto row = turn.Table<Table>().Get(reward.id);
  const bool isNew = std::ranges::count(turn.All<Info>(), reward.id, cardid) == 0;
  // The first copy of a new card is the card itself, and the others are keys: 3 copies bring 1
  // card and 2 keys, or 3 keys to whoever has it.
  const int32_t keys = reward.num - isNew, keyItem = turn.Constants().item_card_limit_break_itemid;
  if (keys > 0) {
    // The keys come first because only they can fail. If there is no room for them, the card
    // hasn't been given either and the reward can be sent as it was.
    if (const SvErr problem = GiveItem(turn, keyItem, reward.id, keys); problem != SvErr::None) return problem;
  }
  if (!isNew) {
    // The reward is rewritten so that the caller shows the keys that were really given. Its id
    // moves to param1 to tell which card they are for, and that must happen before the id is
    // replaced.
    reward.param1 = reward.id;
    reward.id = keyItem;
    reward.type = Item;
    return SvErr::None;
  }

  Info card;
  card.*uniqid = turn.NewId();
  card.*cardid = reward.id;
  card.card_grow_rank = card.card_grow_powerup_rank = card.card_grow_skill_rank1 = 1;
  // A new card starts with as many limit breaks as its rarity. The row is there because Give has
  // asked IsInGame before.
  card.card_grow_limit_break_count = int8_t(row->rarity);
  turn.Put(card);
  // The character comes with their first card only; a second card of the same one leaves their
  // record as it is.
  if (!turn.Find<proto::UserCharaInfo>(row->charaid)) {
    const proto::UserCharaInfo chara{row->charaid, 1, 0};
    turn.Put(chara);
    ShowStoriesOf(turn, chara);
  }
  auto status = turn.Find<proto::UserStatusInfo>().value();
  (status.*count)++;
  turn.Put(status);
  return SvErr::None;
}

// Each rune becomes a record of its own with a new id, even when several of a kind come together.
// The room isn't checked here; that is up to the caller.
void AddRunes(SocialTurn& turn, const RewardSimple& reward) {
  const ItemRuneRow& row = *turn.Table<ItemRuneContainer>().Get(reward.id);
  for (int i = 0; i < reward.num; i++) {
    turn.Put(proto::UserRuneInfo{.uniqid = turn.NewId(),
                                 .runeid = reward.id,
                                 .num = 1,
                                 .lv = 1,
                                 .subid1 = row.subId1,
                                 .subid2 = row.subId2,
                                 .subid3 = row.subId3});
  }
}

SvErr GiveRunes(SocialTurn& turn, const RewardSimple& reward) {
  const auto status = turn.Find<proto::UserStatusInfo>().value();
  const proto::ServerConstInfo& constants = turn.Constants();
  // The room grows with each extension: 500 at first and 3 extensions of 10 make 530. If 525 are
  // held, 5 more fit, and 6 are refused together.
  const int64_t room =
      constants.inventory_rune_max + int64_t{status.rune_storage_extend} * constants.rune_inventory_extend_step;
  if (int64_t(turn.All<proto::UserRuneInfo>().size()) + reward.num > room) return SvErr::RuneInventoryOverWarn;
  AddRunes(turn, reward);
  return SvErr::None;
}

// What is left of runes that the player has taken apart at once.
RewardSimple RestOf(const SocialTurn& turn, const RewardSimple& runes) {
  const proto::ServerConstInfo& constants = turn.Constants();
  // 3 runes whose rarity yields 5 items each leave 15.
  return {Item, constants.rune_refine_cost_item, runes.num * RuneCosts::RefineItems(constants, RarityOf(turn, runes))};
}

SvErr GivePaypoints(SocialTurn& turn, int32_t n) {
  auto user = turn.Find<proto::UserInfo>().value();
  // The limit is for this one free balance; those of the two stores aren't counted in.
  if (int64_t{user.paypoint_free} + n > turn.Constants().paypoint_free_max) return SvErr::ItemInventoryOver;
  user.paypoint_free += n;
  turn.Put(user);
  NotePoints(turn, "ごほうび", n);
  return SvErr::None;
}

SvErr GiveStamina(SocialTurn& turn, int32_t n) {
  // More than the limit is refused rather than cut, so that GiveOrSend can keep the stamina for
  // later.
  if (Held(turn, Stamina, 0) + n > turn.Constants().stamina_point_max) return SvErr::UserLimitedPointStaminaOver;
  AddPoint(turn, LimitedPointType::Stamina, 0, n);
  return SvErr::None;
}

SvErr GiveGuildExp(SocialTurn& turn, int32_t n) {
  auto guild = turn.Find<proto::UserGuildInfo>();
  // Without a guild this is an error too, so through GiveOrSend the points wait in the present
  // box.
  if (!guild || guild->cache_guildid == 0) return SvErr::GuildNotJoinWarn;
  if (int64_t{guild->user_guild_exp_point_num} + n > turn.Constants().user_guild_exp_point_max) {
    return SvErr::ItemInventoryOver;
  }
  guild->user_guild_exp_point_num += n;
  turn.Put(*guild);
  return SvErr::None;
}

void OpenTitle(SocialTurn& turn, int32_t id, int32_t param) {
  // A title that the player has keeps its state and the time at which it was received; only the
  // number that goes with it can get better.
  auto title = turn.Find<proto::UserUserTitleInfo>(id);
  if (!title) {
    title = proto::UserUserTitleInfo{
        .user_titleid = id, .state = UserTitleState::Open, .received_time = uint32_t(turn.Now())};
  }
  const bool isPlace = EnumGenEx::IsRankingEvent(UserTitleId::Category(id));
  int32_t& best = title->user_title_param;
  // For a place the smaller number is better, and 0 stands for none. After place 5, a 3 makes it
  // 3, and a 0 changes nothing. Elsewhere the larger number stays.
  best = isPlace && best > 0 && param > 0 ? std::min(best, param) : std::max(best, param);
  turn.Put(*title);
}

// Missions may be paid in any order. Lists would hide a title above one that is missing, so each brings those below it.
void GiveTitle(SocialTurn& turn, const RewardSimple& reward) {
  using namespace UserTitleId;
  OpenTitle(turn, reward.id, reward.param1);
  if (Idx(reward.id) == 0 || Category(reward.id) >= UserTitleCategory::Event) return; // not of a line that is climbed
  for (const UserTitleRow& row : turn.Table<UserTitleContainer>().items) {
    const bool isOfLine = Category(row.key) == Category(reward.id) && Group(row.key) == Group(reward.id);
    // The lower titles are opened with 0, which doesn't replace a number that they already have.
    if (isOfLine && Idx(row.key) != 0 && row.key < reward.id) OpenTitle(turn, row.key, 0);
  }
}

// Who has it already has it for longer.
void GivePass(SocialTurn& turn, int32_t purchaseItemId) {
  const auto row = turn.Table<PurchaseItemContainer>().Get(purchaseItemId);
  const auto held = turn.Find<proto::UserPurchaseItemInfo>(purchaseItemId);
  // The bonus is measured before and after the pass is stored, and only the difference is given at
  // once. Making a pass longer doesn't change the bonus, so it brings nothing here.
  const int32_t coopStaminaBefore = PassBonus(turn, PurchaseItemEffectType::AddFirstLimitedPointCoopStamina);
  proto::UserPurchaseItemInfo pass{purchaseItemId, uint32_t(turn.Now()), {}};
  if (row && row->limitDay > 0) {
    // A pass that has run out counts as not held: the new time starts now, not at the old end.
    const bool isValid = held && !held->limit_time.empty() && turn.Now() < held->limit_time[0];
    if (isValid) pass.enable_time = held->enable_time;
    // With 5 days left, a pass of 30 days ends 35 days from now. Without one it ends after 30.
    const int64_t from = isValid ? held->limit_time[0] : turn.Now();
    pass.limit_time = {uint32_t(from + row->limitDay * day)};
    if (isValid) turn.player->store.longer_passes.push_back({purchaseItemId, row->limitDay});
  }
  turn.Put(pass);
  // The limits and the bonus below depend on the passes that are stored, so this has to come after
  // Put.
  RenewPassLimits(turn);
  const int32_t coopStamina =
      PassBonus(turn, PurchaseItemEffectType::AddFirstLimitedPointCoopStamina) - coopStaminaBefore;
  GiveDailyCoopStamina(turn, coopStamina);
  RenewMissions(turn, turn.player->day); // some are only for who has a pass
}

// The cards of the deck that the player has chosen, for what is given to all of them.
std::vector<int64_t> CardsOfDeck(const SocialTurn& turn) {
  std::vector<int64_t> cards;
  const auto deck = ChosenDeck(turn, DeckType::Common);
  if (!deck) return cards;
  for (const auto& part : deck->decks) {
    for (const auto& slot : part.slots) {
      cards.push_back(slot.battle_card_uniqid);
      cards.insert(cards.end(), slot.assist_card_uniqids.begin(), slot.assist_card_uniqids.end());
    }
  }
  // A 0 stands for an empty slot. The ids of battle and assist cards are mixed in the list, and
  // callers have to sort them out if they need one kind.
  std::erase(cards, 0);
  return cards;
}

void GiveCardExp(SocialTurn& turn, const RewardSimple& reward) {
  if (reward.id == 0) {
    // An id of 0 means the whole chosen deck, and each card in it gets the full amount, not a part
    // of it.
    for (int64_t card : CardsOfDeck(turn)) AddCardExp(turn, card, reward.num);
  }
  // The loop walks a copy, because AddCardExp may store the card and so change the list that All
  // gives. The same holds for the assist cards below.
  for (const auto& card : std::vector(turn.All<proto::UserBattleCardInfo>())) {
    if (card.battle_cardid == reward.id) AddCardExp(turn, card.battle_card_uniqid, reward.num);
  }
  for (const auto& card : std::vector(turn.All<proto::UserAssistCardInfo>())) {
    if (card.assist_cardid == reward.id) AddCardExp(turn, card.assist_card_uniqid, reward.num);
  }
}

// Nobody becomes the friend of a player whom they haven't met.
void GiveCharaExp(SocialTurn& turn, const RewardSimple& reward) {
  if (reward.id != 0) {
    if (turn.Find<proto::UserCharaInfo>(reward.id)) AddCharaExp(turn, reward.id, reward.num);
    return;
  }
  for (int64_t uniqid : CardsOfDeck(turn)) {
    const auto card = turn.Find<proto::UserBattleCardInfo>(uniqid);
    // The ids of assist cards aren't found among battle cards, so only characters of battle cards
    // gain from the deck.
    if (!card) continue;
    AddCharaExp(turn, turn.Table<BattleCardContainer>().Get(card->battle_cardid)->charaid, reward.num);
  }
}

} // namespace

// One way to ask how much there is of a thing. The id matters for items alone and the param for
// items and money. Types other than items and stamina are looked up as money.
int64_t Held(const SocialTurn& turn, RewardType type, int32_t id, int32_t param) {
  if (type == Item) return FindItem(turn, id, param).num;
  if (type == Stamina) return FindPoint(turn, LimitedPointType::Stamina, 0).point;
  return FindMoney(turn, type, param).num;
}

void Spend(SocialTurn& turn, const std::vector<RewardSimple>& price) {
  for (const RewardSimple& part : price) {
    // Each part is compared with what the parts before it have left, so a price that names the
    // same item twice needs enough for both: with 5 held, 3 and 3 fail at the second. A negative
    // number is refused because taking it away would add to what is held.
    if (part.num < 0 || Held(turn, part.type, part.id, part.param1) < part.num) {
      Refuse(SvErr::Generic, IsMoney(part.type) ? "お金が足りません。" : "必要なものが足りません。");
    }
    if (part.num == 0) continue;
    if (part.type == Item) {
      proto::UserItemInfo item = FindItem(turn, part.id, part.param1);
      item.num -= part.num;
      turn.Put(item);
    } else if (part.type == Stamina) {
      AddPoint(turn, LimitedPointType::Stamina, 0, -part.num);
      // Spent stamina also counts for the player's records, which nothing else in a price does.
      Count(turn, RecordCountType::Stamina, 0, part.num);
    } else {
      proto::UserMoneyInfo money = FindMoney(turn, part.type, part.param1);
      money.num -= part.num;
      turn.Put(money);
    }
  }
}

namespace {

using Purse = int32_t proto::UserInfo::*;

void TakeFrom(SocialTurn& turn, std::initializer_list<Purse> purses, int32_t price, const std::string& what) {
  auto user = turn.Find<proto::UserInfo>().value();
  int32_t rest = price;
  for (const Purse purse : purses) {
    // Each balance gives what it can, in the order of the list. For a price of 50 with 30 in the
    // first and 25 in the second, 30 and then 20 are taken.
    const int32_t paid = std::min(rest, user.*purse);
    user.*purse -= paid;
    rest -= paid;
  }
  // The balances have been lowered only in a copy, and Put comes after this check, so a price that
  // isn't covered takes nothing.
  if (rest > 0) Refuse(SvErr::Generic, "宝石が足りません。");
  turn.Put(user);
  NotePoints(turn, what, -price);
}

} // namespace

void PayPoints(SocialTurn& turn, int32_t price, int32_t shownPrice, const std::string& what) {
  // The player has agreed to the price on their screen. If it is another by now, nothing is taken.
  if (price != shownPrice) Refuse(SvErr::Generic, "値段が変わりました。");
  using User = proto::UserInfo;
  // The order matters: the free balances are used up before the bought ones, so what was paid for
  // lasts longest.
  TakeFrom(turn,
           {&User::paypoint_free, &User::paypoint_googleplay_free, &User::paypoint_appstore_free,
            &User::paypoint_googleplay, &User::paypoint_appstore},
           price, what);
}

// Free points don't help here, however many there are; the price has to be covered by the two
// bought balances alone.
void PayBoughtPoints(SocialTurn& turn, int32_t price, const std::string& what) {
  TakeFrom(turn, {&proto::UserInfo::paypoint_googleplay, &proto::UserInfo::paypoint_appstore}, price, what);
}

void NotePoints(SocialTurn& turn, const std::string& what, int32_t change) {
  constexpr size_t most = 100;
  // Something free leaves no line in the history.
  if (change == 0) return;
  auto& history = change > 0 ? turn.player->store.deposits : turn.player->store.payments;
  const std::string amount = engine::Format("{0:N0}", std::abs(change));
  // The newest entry stands first, so the one dropped below is the oldest. Deposits and payments
  // each have a list of up to 100, and the number is stored without its sign.
  history.insert(history.begin(),
                 {what + (change > 0 ? "　+" : "　−") + amount + "個", int32_t(turn.Now()), std::abs(change)});
  if (history.size() > most) history.pop_back();
}

void AddMoney(SocialTurn& turn, RewardType type, int32_t param, int64_t n) {
  proto::UserMoneyInfo money = FindMoney(turn, type, param);
  // Whoever already holds more than the limit keeps it: with 1200 held and a limit of 1000, adding
  // 50 leaves 1200 instead of cutting it to 1000.
  const int64_t most = std::max(MoneyLimit::Of(turn.Constants(), type).most, money.num);
  money.num = std::min(money.num + n, most);
  turn.Put(money);
  // The full number is counted, also the part that the limit has cut off.
  if (type == MoneyEventPoint) Count(turn, CompleteCountType::MoneyEventPointTotal, param, n);
}

// Cards and runes have to be in their tables, because giving them reads the row without a check.
// Other types always pass.
bool IsInGame(const SocialTurn& turn, RewardType type, int32_t id) {
  if (type == BattleCard) return bool(turn.Table<BattleCardContainer>().Get(id));
  if (type == AssistCard) return bool(turn.Table<AssistCardContainer>().Get(id));
  return type != Rune || turn.Table<ItemRuneContainer>().Get(id);
}

// The reward is changed in place when something else was given than was asked for, such as keys
// for a card or money for experience, so callers should show it only after this call. An error
// means that nothing was given.
SvErr Give(SocialTurn& turn, RewardSimple& reward) {
  // Something that the tables don't know is dropped quietly: with None the caller doesn't send it
  // as a present, where it couldn't be taken either.
  if (!IsInGame(turn, reward.type, reward.id)) return SvErr::None;
  if (IsMoney(reward.type)) return GiveMoney(turn, reward);
  switch (reward.type) {
    case ExpUser:
      // AddUserExp returns money when the experience has been turned into it. The reward then
      // becomes that money, cut to what its 32 bits can hold.
      if (const int64_t money = AddUserExp(turn, reward.num); money > 0) {
        reward.type = Money;
        reward.num = int32_t(std::min<int64_t>(money, std::numeric_limits<int32_t>::max()));
        reward.view_type = RewardViewType::UserExpConverted;
      }
      return SvErr::None;
    case BattleCard:
      return GiveCard<proto::UserBattleCardInfo, BattleCardContainer>(
          turn, reward, &proto::UserBattleCardInfo::battle_card_uniqid, &proto::UserBattleCardInfo::battle_cardid,
          &proto::UserStatusInfo::battle_card_num);
    case AssistCard:
      return GiveCard<proto::UserAssistCardInfo, AssistCardContainer>(
          turn, reward, &proto::UserAssistCardInfo::assist_card_uniqid, &proto::UserAssistCardInfo::assist_cardid,
          &proto::UserStatusInfo::assist_card_num);
    case Item:
      return GiveItem(turn, reward.id, reward.param1, reward.num);
    case Rune:
      return GiveRunes(turn, reward);
    case PaypointFree:
      return GivePaypoints(turn, reward.num);
    case ExpChara:
    case ExpCharaUnique:
      GiveCharaExp(turn, reward);
      return SvErr::None;
    case ExpCard:
    case ExpCardUnique:
      GiveCardExp(turn, reward);
      return SvErr::None;
    case Stamina:
      return GiveStamina(turn, reward.num);
    case RaidRescueTicket:
      AddPoint(turn, LimitedPointType::RaidRescueTicket, reward.param1, reward.num);
      return SvErr::None;
    case UserTitle:
    case UserTitleRanking:
    case UserTitleWithChara:
    case UserTitleStepupParam:
      GiveTitle(turn, reward);
      return SvErr::None;
    case Stamp:
      turn.Put(proto::UserStampInfo{reward.id});
      return SvErr::None;
    case OfficeFurniture: // it may stand anywhere by chance, until the player says otherwise
      for (int i = 0; i < reward.num; i++) {
        turn.Put(proto::UserOfficeFurnitureInfo{.uniqid = turn.NewId(), .furnitureid = reward.id, .placement = 1});
      }
      return SvErr::None;
    case PurchaseItem:
      GivePass(turn, reward.id);
      return SvErr::None;
    case UserGuildExpPoint:
      return GiveGuildExp(turn, reward.num);
    case GuildBattleBoost:
      RaiseBoost(turn, reward.id, reward.num);
      return SvErr::None;
    case FloodCoopPoint: { // for the guild in which they were earned
      const auto guild = turn.Find<proto::UserGuildInfo>();
      const int64_t guildid = guild ? guild->cache_guildid : 0;
      auto coop = turn.Find<proto::UserFloodCoopInfo>(reward.param1).value_or(proto::UserFloodCoopInfo());
      // Points don't follow a player into another guild. With 200 earned for one guild and then 30
      // in the next, the score is 30.
      if (coop.guild_point_guildid != guildid) coop.guild_point_score = 0;
      coop.event_topid = reward.param1;
      coop.guild_point_guildid = guildid;
      coop.guild_point_score += reward.num;
      turn.Put(coop);
      return SvErr::None;
    }
    default:
      // A type without a case ends in a line in the log. None keeps it out of the present box,
      // from which it couldn't be given either.
      engine::LogWarning("social server", "nobody has a place for " + std::string(engine::EnumName(reward.type)));
      return SvErr::None;
  }
}

void GiveOrSend(SocialTurn& turn, RewardSimple& reward, PresentBoxReason reason) {
  // The whole reward is sent after a failure, because Give hasn't handed out a part of it by then.
  if (Give(turn, reward) == SvErr::None) return;
  SendPresent(turn, reward, reason);
  turn.Notes().is_reward_present_box = {1};
}

RewardSimple RewardOf(RewardType type, int32_t id, int32_t num) {
  // Money and flood points are told apart by param1, other things by id. Event money with id 12
  // becomes id 0 and param1 12, which is where Held and AddMoney look for it.
  const bool isOfEvent = IsMoney(type) || type == FloodCoopPoint;
  return {.type = type, .id = isOfEvent ? 0 : id, .num = num, .param1 = isOfEvent ? id : 0};
}

Rarity RarityOf(const SocialTurn& turn, const RewardSimple& reward) {
  // A rune's rarity is read from its table, whatever the reward says; other rewards keep their
  // own.
  const auto rune = reward.type == Rune ? turn.Table<ItemRuneContainer>().Get(reward.id) : nullptr;
  return rune ? rune->rarity : reward.rarity;
}

static RewardSimple RewardOf(const DrawnReward& row) {
  RewardSimple reward = RewardOf(row.type, row.id, row.num);
  // After RewardOf, so that the card takes the place of whatever it has put into param1.
  if (row.card != 0) reward.param1 = row.card;
  return reward;
}

std::vector<RewardSimple> DrawRewards(const SocialTurn& turn, std::string_view set) {
  std::vector<RewardSimple> drawn;
  for (const DrawnReward& reward : FindSet(turn, set)) {
    // Each row is drawn by itself, so a set can bring several rewards or none. A rate of 2500
    // comes up once in four times.
    if (turn.common.chance.Happens(reward.rate, 10000)) drawn.push_back(RewardOf(reward));
  }
  return drawn;
}

std::vector<RewardSimple> RewardsOf(const SocialTurn& turn, std::string_view set) {
  std::vector<RewardSimple> all;
  for (const DrawnReward& reward : FindSet(turn, set)) all.push_back(RewardOf(reward));
  return all;
}

void SendPresent(SocialTurn& turn, const RewardSimple& reward, PresentBoxReason reason) {
  // The present goes to the end of the list, and callers may reach it there to change its words.
  proto::PresentInfo& present = turn.player->presents.emplace_back();
  present.presentid = turn.NewId();
  present.add_tm = present.begin_tm = uint32_t(turn.Now());
  present.reward.type = reward.type;
  present.reward.id = reward.id;
  present.reward.num = reward.num;
  present.reward.param1 = reward.param1;
  present.reward.param2 = reward.param2;
  present.reward.param3 = reward.param3;
  present.reward.rarity = RarityOf(turn, reward);
  present.reason = reason;
  if (const auto words = turn.Table<PresentWordsContainer>().Get(engine::EnumName(reason))) {
    present.comment = words->text;
  }
  // Last, when the present is complete, since the count asks IsWaiting about its type and id.
  CountPresents(turn);
}

bool IsWaiting(const SocialTurn& turn, const proto::PresentInfo& present) {
  // A limit of 0 means that the present doesn't run out. One whose card or rune isn't in the
  // tables doesn't count as waiting.
  return present.state == PresentBoxState::NotYet && (present.limit_tm == 0 || turn.Now() < present.limit_tm) &&
         IsInGame(turn, present.reward.type, present.reward.id);
}

void CountPresents(SocialTurn& turn) {
  const auto isWaiting = [&](const proto::PresentInfo& present) { return IsWaiting(turn, present); };
  // The number is stored for the player's page and doesn't follow the list by itself, so it has to
  // be counted again after a present is added or taken.
  turn.Put(proto::UserPresentBoxCountCacheInfo{int32_t(std::ranges::count_if(turn.player->presents, isWaiting))});
}

std::vector<cache::RewardCommon> PayOut(SocialTurn& turn, const std::vector<cache::RewardSimple>& drops) {
  const int32_t unwanted = turn.Find<proto::UserStatusInfo>().value().rune_auto_disassemble;
  std::vector<cache::RewardCommon> paid;
  for (const RewardSimple& reward : drops) {
    if (reward.type != Rune) {
      // One at a time, so that what was paid stays in the order of the drops, with the runes in
      // between.
      std::ranges::move(GiveAll(turn, {reward}), std::back_inserter(paid));
      continue;
    }
    cache::RewardCommon& runes = paid.emplace_back();
    runes.type = Rune;
    runes.id = reward.id;
    runes.num = reward.num;
    runes.rarity = RarityOf(turn, reward);
    // The player's choice has one bit for each rarity. A value of 6, binary 110, takes apart runes
    // of rarity 1 and 2 and keeps those of 0 and 3.
    if (unwanted >> int(runes.rarity) & 1) {
      runes.view_type = RewardViewType::RuneDisassemble;
      RewardSimple rest = RestOf(turn, reward);
      // The drop is still shown as the rune, marked as taken apart; the items left of it aren't in
      // the list. If they don't fit, they wait in the present box.
      if (rest.num > 0) GiveOrSend(turn, rest, PresentBoxReason::InventoryOver);
    } else {
      // Added without the check of room that GiveRunes makes, so runes from drops are neither
      // refused nor sent as presents.
      AddRunes(turn, reward);
    }
  }
  return paid;
}

std::vector<cache::RewardCommon> GiveAll(SocialTurn& turn, const std::vector<cache::RewardSimple>& rewards) {
  std::vector<cache::RewardCommon> given;
  for (const cache::RewardSimple& reward : rewards) {
    // Type, id, number, param1 and view_type are carried over, and Grant does the giving. Its
    // result is returned rather than this list, because giving can change a reward.
    given.push_back({.type = reward.type,
                     .id = reward.id,
                     .num = reward.num,
                     .param1 = reward.param1,
                     .view_type = reward.view_type});
  }
  return Grant(turn, std::move(given));
}

} // namespace servers
