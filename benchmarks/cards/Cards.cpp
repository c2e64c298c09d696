/*
 * Measures how long it takes to make a player's cards, to sort and filter them and to build a deck
 * from them. Game fills the tables with generated rows, goes through the handshakes and hands over
 * one reply that holds all the player owns. The owned cards come from the same function as the
 * card tables, so their ids match. Each benchmark needs a Game first, then a CardManager, and then
 * ReceiveFirst, which makes the manager build its cards out of the received data.
 */
#include <benchmark/benchmark.h>

#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "cards/lists/CardFilter.h"
#include "cards/lists/CardSort.h"
#include "data/player/DiffResultDataManager.h"
#include "data/player/UserAccount.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SkillDescriptions.h"
#include "engine/describe/Json.h"
#include "engine/objects/World.h"
#include "game/decks/DeckAutoBuildRune.h"
#include "game/decks/DeckManager.h"
#include "game/decks/UserDeckCards.h"
#include "game/items/RuneManager.h"
#include "net/NetworkTmpl.h"
#include "net/http/HttpClient.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"

// A player who owns all 2,000 cards of a game, with the pieces of each, decks and money.

namespace {

// The cards are divided evenly: 1,000 battle cards and 1,000 assist cards.
constexpr int32_t cardCount = 2000, charaCount = 150, levelCount = 100, breakItem = 20;

// Owns a table and makes it the current instance after filling and preparing it, so lookups don't
// meet a half-made one. As a member of Game it lasts as long as the benchmark's cards need it.
template <class Table>
class Loaded {
 public:
  explicit Loaded(std::vector<typename Table::Row> rows) {
    table_.Fill(std::move(rows));
    table_.Prepare();
    table_._SetInstance();
  }

 private:
  Table table_;
};

// Rows refer to each other by such names: Name("tag", 7) gives "tag7" both in a card and in the
// table of tags.
std::string Name(const char* kind, int32_t number) {
  return kind + std::to_string(number);
}

// Makes the rows of one kind, 1 for battle cards and 2 for assist cards. The result depends on
// nothing but the kind, so Everything can call it again and get the keys that the tables hold.
template <class Row>
std::vector<Row> CardRows(int32_t kind) {
  std::vector<Row> rows(cardCount / 2);
  for (int32_t i = 0; i < cardCount / 2; i++) {
    Row& row = rows[i];
    row.charaid = i % charaCount + 1;
    // Kind, character and index each have their own digits, so no key occurs twice: battle card
    // 150 belongs to character 1 and gets 100,100,150.
    row.key = kind * 100'000'000 + row.charaid * 100'000 + i;
    row.rarity = static_cast<Rarity>(i % 5 + 1);
    row.element = static_cast<ElementType>(i % 6 + 1);
    row.rankGrowName = row.limitBreakGrowName = row.powerupGrowName = row.powerupCostName = "common";
    // The values repeat with different periods, so sorting meets ties as well as differences, and
    // cards that share one value differ in others.
    row.hp = 1000 + i % 97;
    row.atk = row.support = row.def = 200 + i % 31;
    row.agi = 100;
    row.skillid1 = i % 200 + 1;
    // The remainders stay below 300, the number of rows that Tags makes, so each tag named here
    // exists.
    row.skilltagName1 = Name("tag", i % 300);
    row.skilltagName2 = Name("tag", i % 170);
    row.skilltagName3 = Name("tag", i % 40);
    row.cost = i % 20;
  }
  return rows;
}

// One group under the name "common", to which all card rows point, with steps from 1 to count.
// Step 10 has the value 1,100.
template <class Group>
std::vector<Group> Common(int32_t count) {
  std::vector<Group> rows(1);
  rows[0].key = "common";
  for (int32_t i = 1; i <= count; i++) {
    auto& step = rows[0].container.items.emplace_back();
    step.key = i;
    step.hp = step.atk = step.support = step.def = 1000 + i * 10;
  }
  return rows;
}

std::vector<CharaRow> Charas() {
  std::vector<CharaRow> rows(charaCount);
  for (int32_t i = 0; i < charaCount; i++) {
    rows[i].key = i + 1;
    rows[i].name = rows[i].kana = "あいうえおかきくけこさしすせそ";
    // Each of the 15 characters takes three bytes in UTF-8, so the cut never falls inside one. For
    // i = 16 it drops the first character and appends "16"; the number makes each reading unique,
    // while the name stays the same for all.
    rows[i].kana = rows[i].kana.substr(i % 15 * 3) + Name("", i);
  }
  return rows;
}

std::vector<CardSkilltagRow> Tags() {
  std::vector<CardSkilltagRow> rows(300);
  for (int32_t i = 0; i < 300; i++) {
    rows[i].key = rows[i].kana = Name("tag", i);
    rows[i].skilltagType = SkilltagType::Passive;
    // Wraps around at 200, the number of rows in Skills: tag 250 gets skill 51.
    rows[i].skillid = i % 200 + 1;
  }
  return rows;
}

std::vector<SkillRow> Skills() {
  std::vector<SkillRow> rows(200);
  for (int32_t i = 0; i < 200; i++) {
    rows[i].key = i + 1;
    rows[i].type = SkillType::Passive;
    // Every third skill, beginning with the first, has a trigger.
    rows[i].trigger = i % 3 == 0 ? SkillTrigger::BattleStart : SkillTrigger::None;
  }
  return rows;
}

std::vector<SkillDescriptionGen2Container::Row> SkillTexts() {
  std::vector<SkillDescriptionGen2Container::Row> rows(200);
  for (int32_t i = 0; i < 200; i++) {
    rows[i].key = i + 1;
    // The remainder is taken before the shift, so the flags go round through 1, 2, 4 and 8.
    rows[i].container.items.emplace_back().skillCategoryTypeFlags = 1 << i % 4;
  }
  return rows;
}

std::vector<CardRankRow> Levels() {
  std::vector<CardRankRow> rows(levelCount);
  // The second value grows with the square of the index: level 3 gets 400.
  for (int32_t i = 0; i < levelCount; i++) rows[i] = {i + 1, i * i * 100};
  return rows;
}

std::vector<CardPowerupRankRow> PowerSteps() {
  std::vector<CardPowerupRankRow> rows(20);
  for (int32_t i = 0; i < 20; i++) rows[i] = {i + 1, i, i * 100, i * 100, 1};
  return rows;
}

std::vector<CardPowerupRankCostRow> PowerCosts() {
  std::vector<CardPowerupRankCostRow> rows;
  for (int32_t element = 1; element <= 6; element++) {
    for (int32_t step = 1; step <= 20; step++) {
      CardPowerupRankCostRow& row = rows.emplace_back();
      // The key joins the cost name of the cards, the element and the step, as in "common_3_7".
      // Six elements with 20 steps each give 120 rows.
      row.key = Name("common_", element) + Name("_", step);
      // The first item depends on the element, 31 to 36, and the second is the same for all.
      row.itemId1 = 30 + element;
      row.num1 = step;
      row.itemId2 = 40;
      row.num2 = 1;
    }
  }
  return rows;
}

std::vector<CardLimitBreakCostRow> BreakCosts() {
  std::vector<CardLimitBreakCostRow> rows(5);
  for (int32_t i = 0; i < 5; i++) rows[i] = {static_cast<Rarity>(i + 1), 1, 2, 3, 4, 5};
  return rows;
}

constexpr int32_t runeCount = 1000;

// Of every shape, in twenty sets.
std::vector<ItemRuneRow> RuneRows() {
  std::vector<ItemRuneRow> rows(80);
  for (int32_t i = 0; i < 80; i++) {
    rows[i].key = i + 1;
    rows[i].rarity = static_cast<Rarity>(i % 5 + 1);
    rows[i].runeShape = static_cast<ItemRuneShapeType>(i % 4 + 1);
    // Four rows in a row share a set and have the four shapes between them: rows 0 to 3 are in
    // "set0", rows 76 to 79 in "set19". RuneSets has to make the same twenty names.
    rows[i].setName = Name("set", i / 4);
  }
  return rows;
}

std::vector<ItemRuneSetContainer::Row> RuneSets() {
  std::vector<ItemRuneSetContainer::Row> rows(20);
  for (int32_t i = 0; i < 20; i++) {
    rows[i].key = Name("set", i);
    // Each set gets one entry for two runes and one for four, which is as many as RuneRows gives a
    // set.
    for (const int32_t runes : {2, 4}) rows[i].container.items.emplace_back().key = runes;
  }
  return rows;
}

proto::DiffResultReceiveData Everything() {
  proto::DiffUserBattleCard battle;
  proto::DiffUserAssistCard assist;
  proto::DiffUserItem items;
  // The second argument is the card's key, not its index, and the remainders spread the cards over
  // the ranks. Key 100,100,150 gets rank 51 and 260,100 experience. The ranks stay within the 100
  // levels and 20 powerup steps of the tables.
  const auto grow = [](auto& card, int32_t i) {
    card.card_grow_rank = i % levelCount + 1;
    card.card_grow_exp = card.card_grow_rank * card.card_grow_rank * 100;
    card.card_grow_limit_break_count = static_cast<int8_t>(i % 6 + 1);
    card.card_grow_powerup_rank = i % 19 + 1;
    card.card_grow_skill_rank1 = 1;
  };
  for (const BattleCardRow& row : CardRows<BattleCardRow>(1)) {
    proto::UserBattleCardInfo& card = battle.modify.emplace_back();
    card.battle_card_uniqid = 7'000'000'000 + row.key * 13LL;
    card.battle_cardid = row.key;
    grow(card, row.key);
    // The param ties the pieces to their card, and the item id is the one that the server
    // constants name below. Where the key divides by 7 the number is 0, so some cards have no
    // pieces.
    items.modify.push_back({.uniqid = row.key, .itemid = breakItem, .param = row.key, .num = row.key % 7});
  }
  for (const AssistCardRow& row : CardRows<AssistCardRow>(2)) {
    proto::UserAssistCardInfo& card = assist.modify.emplace_back();
    // The factor is 64 bits wide because the product passes the range of an int32_t: the smallest
    // key here already gives 2,601,300,000. The unique ids of the two kinds don't meet either, as
    // those of battle cards end below 8,500,000,000 and these begin above 10,600,000,000.
    card.assist_card_uniqid = 8'000'000'000 + row.key * 13LL;
    card.assist_cardid = row.key;
    grow(card, row.key);
    items.modify.push_back({.uniqid = row.key, .itemid = breakItem, .param = row.key, .num = row.key % 7});
  }
  for (int32_t i = 0; i < 3; i++) {
    // The unique ids 0 to 2 stay clear of the card keys that serve as unique ids above.
    items.modify.push_back({.uniqid = i, .itemid = 110'001'001 + i, .num = 50});
  }
  proto::DiffUserRune runes;
  for (int32_t i = 0; i < runeCount; i++) {
    // The 1,000 runes go round through the 80 rows of RuneRows, so the player owns each at least
    // twelve times, at levels from 1 to 15.
    runes.modify.push_back({.uniqid = i + 1, .runeid = i % 80 + 1, .num = 1, .lv = static_cast<int8_t>(i % 15 + 1)});
  }
  proto::DiffUserDeck decks;
  for (int16_t i = 0; i < 20; i++) {
    proto::UserDeckInfo& deck = decks.modify.emplace_back();
    deck.deck_type = DeckType::Common;
    deck.deckid = static_cast<int16_t>(101 + i);
    deck.decks.emplace_back().slots.resize(4);
    for (int32_t slot = 0; slot < 4; slot++) {
      // Deck i takes the battle cards from 4 * i to 4 * i + 3, so the 20 decks use the first 80
      // and share none.
      deck.decks[0].slots[slot].battle_card_uniqid = battle.modify[i * 4 + slot].battle_card_uniqid;
    }
  }
  proto::DiffServerConst constants;
  proto::ServerConstInfo& rates = constants.modify.emplace_back();
  rates.card_power_hp_rate = rates.card_power_attack_rate = rates.card_power_defence_rate =
      rates.card_power_support_rate = rates.card_power_agi_rate = 10'000;
  rates.card_rank_exp_rate_rarity_n = rates.card_rank_exp_rate_rarity_r = rates.card_rank_exp_rate_rarity_sr =
      rates.card_rank_exp_rate_rarity_ssr = rates.card_rank_exp_rate_rarity_ur = 100;
  rates.card_skill_rank_max_limit_break_1 = rates.card_skill_rank_max_limit_break_6 = 10;
  rates.item_card_limit_break_itemid = breakItem;
  proto::DiffResultReceiveData diff;
  diff.user_battle_card = {battle};
  diff.user_assist_card = {assist};
  diff.user_item = {items};
  diff.user_rune = {runes};
  diff.user_deck = {decks};
  diff.server_const = {constants};
  return diff;
}

// The tables, and a player who has logged in and received everything.
class Game {
 public:
  Game() {
    engine::SceneObject::Create("Settings").Add<GlobalSettings>();
    engine::SceneObject& resident = engine::SceneObject::Create("Resident");
    resident.Add<HttpClient>();
    NetworkTmpl& network = resident.Add<Network>();
    RecvFunc receive;
    // Takes the place of the social server: the callback keeps the receiver it is given and
    // returns 0. HandshakeSocialsv has to come before the reply at the end, which goes through
    // that receiver.
    const engine::Connection sending =
        SocialsvProtoGen::onSendCall.Connect({&network, [&](const std::string&, int, const RecvFunc& receiver) {
                                                receive = receiver;
                                                return 0;
                                              }});
    network.HandshakeLoginsv("php", "127.0.0.1", "1", "device", false, {}, false);
    // Set by hand between the handshakes, because no login server answers here.
    NetworkTmpl::ilogin()->loginData = std::make_shared<proto::LoginReceiveData>();
    network.HandshakeSocialsv(nullptr, {});
    user.rankMaxInfo = {.user_rank_max = levelCount, .card_powerup_rank_max = 20};
    user.status = std::make_shared<proto::UserStatusInfo>(proto::UserStatusInfo{.rank = levelCount});
    DiffResultDataManager::EnableDiff({}, {});
    proto::BodyHeaderReceiveData header;
    header.sv.emplace_back();
    header.cmn.emplace_back();
    header.diff.push_back(Everything());
    // The reply is two JSON texts divided by a line break, the header with the player's data and
    // then a short body.
    receive({.status = 200, .text = engine::ToJson(header) + "\n{\"next_idx\":-1}"});
  }

  // The first data of each kind arrives: cards are made, and with the last kind their growth is judged.
  static void ReceiveFirst(CardManager& manager) {
    // The arguments can be empty, because the manager takes the cards from what the reply has
    // already stored; the calls tell it that a kind has come.
    manager.OnDiffUserCardReceive(proto::DiffUserAssistCard());
    manager.OnDiffUserCardReceive(proto::DiffUserBattleCard());
    manager.OnDiffUserMoneyReceive();
    manager.OnDiffUserStatusReceive();
    manager.OnDiffUserItemReceive(proto::DiffUserItem());
    manager.OnUserRankMaxInfoReceive();
  }

 private:
  // The order of the members counts: the world is there before the objects created in it, and the
  // tables before the account and the managers at the end. All of them exist when the
  // constructor's body hands over the reply.
  engine::World world_;
  Loaded<CharaContainer> charas_{Charas()};
  Loaded<CardSkilltagContainer> tags_{Tags()};
  Loaded<SkillContainer> skills_{Skills()};
  Loaded<SkillDescriptionGen2Container> skillTexts_{SkillTexts()};
  Loaded<BattleCardContainer> battleCards_{CardRows<BattleCardRow>(1)};
  Loaded<AssistCardContainer> assistCards_{CardRows<AssistCardRow>(2)};
  Loaded<CardRankGrowContainer> levelGrowth_{Common<CardRankGrowContainer::Row>(levelCount)};
  Loaded<CardLimitBreakGrowContainer> breakGrowth_{Common<CardLimitBreakGrowContainer::Row>(6)};
  Loaded<CardPowerupRankGrowContainer> powerGrowth_{Common<CardPowerupRankGrowContainer::Row>(20)};
  Loaded<CardRankContainer> levels_{Levels()};
  Loaded<CardPowerupRankContainer> powerSteps_{PowerSteps()};
  Loaded<CardPowerupRankCostContainer> powerCosts_{PowerCosts()};
  Loaded<CardLimitBreakCostContainer> breakCosts_{BreakCosts()};
  Loaded<ItemRuneContainer> runes_{RuneRows()};
  Loaded<ItemRuneSetContainer> runeSets_{RuneSets()};

 public:
  UserAccount& user = engine::SceneObject::Create("User").Add<UserAccount>();
  DeckManager& decks = engine::SceneObject::Create("Decks").Add<DeckManager>();
  SkillTagManager& skillTags = engine::SceneObject::Create("Tags").Add<SkillTagManager>();
};

void MakeCards(benchmark::State& state) {
  const Game game;
  for (auto _ : state) {
    // Making and destroying the manager stays outside the measured time. Each iteration starts
    // with a new one, since a manager that already has its cards wouldn't make them from nothing.
    state.PauseTiming();
    engine::SceneObject& object = engine::SceneObject::Create("Cards");
    auto& manager = object.Add<CardManager>();
    state.ResumeTiming();
    Game::ReceiveFirst(manager);
    state.PauseTiming();
    // Only battle cards are in this list, hence half of the count.
    if (manager.haveBattleCards().list.Count() != cardCount / 2) state.SkipWithError("cards are missing");
    engine::DestroyNow(&object);
    state.ResumeTiming();
  }
}
BENCHMARK(MakeCards)->Name("cards/making 2,000 cards and judging their growth")->Unit(benchmark::kMillisecond);

// The values of the cards are known, as after the first look at a list.
void Sort(benchmark::State& state) {
  const Game game;
  auto& manager = engine::SceneObject::Create("Cards").Add<CardManager>();
  Game::ReceiveFirst(manager);
  CardArray cards = manager.CreateCardArray(CardManager::CardListType::Have);
  const auto key = static_cast<CardSortType>(state.range(0));
  state.SetLabel(std::string(engine::EnumName(key)));
  // Each run gets the array as the last one left it. Turning the order around keeps the later runs
  // from sorting what is sorted already.
  bool reverse = false;
  for (auto _ : state) {
    CardSortEx::Run(cards, key, reverse, SpCardSortTypeFlags::None);
    reverse = !reverse;
  }
}
// One benchmark for each key from 0 to the last before Sizeof, told apart by the label with the
// key's name.
BENCHMARK(Sort)
    ->Name("cards/sorting 2,000 cards by key")
    ->DenseRange(0, static_cast<int>(CardSortType::Sizeof) - 1)
    ->Unit(benchmark::kMillisecond);

void Filter(benchmark::State& state) {
  const Game game;
  auto& manager = engine::SceneObject::Create("Cards").Add<CardManager>();
  Game::ReceiveFirst(manager);
  const CardArray cards = manager.CreateCardArray(CardManager::CardListType::Have);
  CardFilterWords words;
  // This text stands inside names such as "tag1" and "tag150", not at their start.
  words.fill("ag1");
  for (auto _ : state) {
    // The argument is the number of a bit, so each benchmark tries a single filter: 3 becomes the
    // flag 8.
    benchmark::DoNotOptimize(CardFilterEx::Run(cards, static_cast<CardFilterTypeFlags>(1 << state.range(0)), words));
  }
}
BENCHMARK(Filter)
    ->Name("cards/filtering 2,000 cards by filter")
    ->DenseRange(0, static_cast<int>(CardFilterType::Sizeof) - 1)
    ->Unit(benchmark::kMillisecond);

void BuildDeck(benchmark::State& state) {
  const Game game;
  // Only this benchmark deals with runes, so the manager for them is made here and not in Game.
  engine::SceneObject::Create("Runes").Add<RuneManager>();
  Game::ReceiveFirst(engine::SceneObject::Create("Cards").Add<CardManager>());
  DeckBuildWishes wishes;
  for (auto& places : wishes.targets) places.fill(true);
  for (auto _ : state) {
    // A new deck each time, or later iterations would begin with one that is already filled.
    proto::UserDeckInfo deck = UserDeckInfoEx::Make(DeckType::Common, 101);
    // The cards go in before the runes, so that the second step works on a deck that has its
    // members.
    DeckAutoBuildCard(wishes).Fill(deck);
    DeckAutoBuildRune(wishes).Fill(deck);
    if (!UserDeckInfoEx::IsFullTeamMember(deck)) state.SkipWithError("the deck has gaps");
  }
}
BENCHMARK(BuildDeck)->Name("cards/the best deck of 2,000 cards and 1,000 runes")->Unit(benchmark::kMillisecond);

} // namespace
