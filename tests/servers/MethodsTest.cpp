#include "data/tables/CardGrowTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/RuneTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "records/methods/Account.h"
#include "records/methods/Arena.h"
#include "records/methods/Cards.h"
#include "records/methods/Competitions.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Home.h"
#include "records/methods/Rooms.h"
#include "records/methods/Shops.h"
#include "records/methods/Story.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "servers/battle/Room.h"
#include "servers/rules/Goods.h"
#include "servers/rules/LoginBonuses.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Points.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using enum RewardType;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

struct ServerMethodsTest : ServerRulesTest {
  void Give(const std::vector<cache::RewardSimple>& rewards) { Grant(turn, rewards); }
  int64_t Items(int32_t id, int32_t param = 0) { return Held(turn, Item, id, param); }
  proto::UserRuneInfo Rune(int64_t uniqid) { return *turn.Find<proto::UserRuneInfo>(uniqid); }
};

} // namespace

TEST_F(ServerMethodsTest, ItemsAreSoldForTheirPrice) {
  constexpr int32_t sand = 3001, chisel = 2501, keys = 1;
  Give({{Item, sand, 10}, {Item, chisel, 1}});
  const int64_t money = Held(turn, Money, 0), own = Items(sand);
  EXPECT_THAT(Ask(proto::SellItemSendData{sand, 3, 60}), HasSubstr(R"("num":60)"));
  EXPECT_EQ(Held(turn, Money, 0), money + 60);
  const proto::SellItemSendData refused[] = {
      {sand, 3, 61}, {sand, 0, 0}, {sand, 100, 2000}, {chisel, 1, 0}, {99, 1, 1}};
  for (const auto& request : refused) EXPECT_THAT(Ask(request), StartsWith("refused -1 ")) << request.itemid;
  EXPECT_EQ(Items(sand), own - 3);

  const int32_t value = turn.Constants().item_limit_break_sell_rate_r;
  const int32_t paidWith = turn.Constants().card_active_skill_rankup_cost_item3;
  const int64_t before = Items(paidWith);
  const proto::SellItemLimitBreakMultipleSendData twoKeys{keys, {ownCard}, {2}, {value * 2}};
  EXPECT_THAT(Ask(twoKeys), StartsWith("refused")) << "the card still needs them";
  for (auto card : turn.All<proto::UserBattleCardInfo>()) {
    card.card_grow_limit_break_count = 6;
    turn.Put(card);
  }
  EXPECT_THAT(Ask(twoKeys), HasSubstr("rewards"));
  EXPECT_EQ(Items(keys, ownCard), 3);
  EXPECT_EQ(Items(paidWith), before + value * 2);
  EXPECT_THAT(Ask(proto::SellItemLimitBreakMultipleSendData{keys, {ownCard, ownCard}, {2, 2}, {value * 2, value * 2}}),
              StartsWith("refused"));
  EXPECT_EQ(Items(keys, ownCard), 3) << "all or nothing";
}

TEST_F(ServerMethodsTest, WhatIsSoldOutIsntOfferedUntilItIsThereAgain) {
  constexpr int32_t tea = 201, price = 50;
  Give({{PaypointFree, 0, 2 * price}});
  const auto isOffered = [&] {
    const auto lineups = Get(proto::GetPurchaseShopLineupSendData()).lineups;
    return std::ranges::count(lineups, tea, &proto::PurchaseShopLineupOneInfo::id) == 1;
  };
  for (int i = 0; i < 2; i++) {
    EXPECT_TRUE(isOffered());
    EXPECT_THAT(Ask(proto::BuyPaypointItemSendData{tea}), StartsWith("{"));
  }
  EXPECT_FALSE(isOffered());
  GoOn(1);
  EXPECT_TRUE(isOffered());
}

// Payments may come late: the client takes them to the store by the list.
TEST_F(ServerMethodsTest, WhatWasSoldForMoneyStaysListedWhenItsSaleIsOver) {
  constexpr int32_t luckyBag = 107, daysOfSale = 14;
  const auto isClosed = [&] {
    const auto lineups = Get(proto::GetPurchaseShopLineupSendData()).lineups;
    return !std::ranges::find(lineups, luckyBag, &proto::PurchaseShopLineupOneInfo::id)->is_close.empty();
  };
  const bool before = isClosed();
  GoOn(daysOfSale); // of twice as many
  EXPECT_NE(isClosed(), before);
}

TEST_F(ServerMethodsTest, HomeTellsWhatIsNewFromTheSecondDayOn) {
  const auto home = [this] { return Get(proto::GetHomeSendData()); };
  const auto first = home();
  EXPECT_TRUE(first.info.empty() && first.notices.empty() && first.short_comeback_login.empty());

  for (int i = 0; i < 2; i++) {
    GoOn(1);
    const auto next = home();
    EXPECT_EQ(next.info.size(), 1u);
    EXPECT_TRUE(next.notices.empty()) << "a story waits for a day without a letter";
    EXPECT_TRUE(next.short_comeback_login.empty());
    EXPECT_TRUE(home().info.empty()) << "once";
  }
  GoOn(1);
  ReceiveLoginBonuses(turn); // they bring gems, too
  const int64_t gems = turn.Find<proto::UserInfo>()->paypoint_free;
  const auto fourth = home();
  ASSERT_EQ(fourth.notices.size(), 1u);
  EXPECT_EQ(turn.Find<proto::UserInfo>()->paypoint_free, gems + fourth.notices[0].rewards[0].num);
  EXPECT_TRUE(home().notices.empty()) << "once";

  GoOn(20);
  const auto late = home();
  ASSERT_EQ(late.short_comeback_login.size(), 1u);
  EXPECT_EQ(late.short_comeback_login[0].login_interval_day, 20);
  EXPECT_TRUE(late.notices.empty());
}

TEST_F(ServerMethodsTest, ArenaPlaysGetDearerAndWaitingIsSkipped) {
  const auto gems = [this] { return turn.Find<proto::UserInfo>()->paypoint_free; };
  const proto::ServerConstInfo& of = turn.Constants();
  Give({{PaypointFree, 0, 1000}});
  EXPECT_THAT(Ask(proto::HealArenaPlayCountSendData{of.arena_play_heal_need_pay_point1}), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::ShortcutArenaPlayIntervalSendData{of.arena_play_shortcut_need_pay_point}),
              StartsWith("refused"))
      << "there is nothing to wait for";
  const int32_t before = gems(), all = FindPoint(turn, LimitedPointType::ArenaPlay, 0).point;
  for (const int32_t price : {of.arena_play_heal_need_pay_point1, of.arena_play_heal_need_pay_point2}) {
    AddPoint(turn, LimitedPointType::ArenaPlay, 0, -all);
    EXPECT_THAT(Ask(proto::HealArenaPlayCountSendData{price}), StartsWith("{"));
    EXPECT_EQ(FindPoint(turn, LimitedPointType::ArenaPlay, 0).point, all);
  }
  EXPECT_EQ(gems(), before - of.arena_play_heal_need_pay_point1 - of.arena_play_heal_need_pay_point2);
  turn.Put(proto::UserArenaInfo{.next_start_time = uint32_t(turn.Now()) + 60, .is_notify_new_season = {}});
  EXPECT_EQ(Ask(proto::ShortcutArenaPlayIntervalSendData{of.arena_play_shortcut_need_pay_point}), "{}");
  EXPECT_EQ(turn.Find<proto::UserArenaInfo>(ArenaType::Normal)->next_start_time, 0u);
}

TEST_F(ServerMethodsTest, ACardIsHadForItsItemsOnce) {
  constexpr int32_t keys = 1;
  const auto row = turn.Table<BattleCardContainer>().Get(newCard);
  const int32_t price = row->rarity == Rarity::Sr  ? turn.Constants().card_exchange_need_material_num_sr
                        : row->rarity == Rarity::R ? turn.Constants().card_exchange_need_material_num_r
                                                   : turn.Constants().card_exchange_need_material_num_n;
  EXPECT_THAT(Ask(proto::ExchangeFirstCardSendData{newCard, price}), StartsWith("refused")) << "without items";
  Give({{Item, keys, price + 1, newCard}});
  EXPECT_THAT(Ask(proto::ExchangeFirstCardSendData{newCard, price - 1}), StartsWith("refused")) << "another price";
  EXPECT_EQ(Ask(proto::ExchangeFirstCardSendData{newCard, price}), "{}");
  EXPECT_EQ(Items(keys, newCard), 1);
  EXPECT_EQ(
      std::ranges::count(turn.All<proto::UserBattleCardInfo>(), newCard, &proto::UserBattleCardInfo::battle_cardid), 1);
  Give({{Item, keys, price, newCard}});
  EXPECT_THAT(Ask(proto::ExchangeFirstCardSendData{newCard, price}), StartsWith("refused")) << "a second time";
}

TEST_F(ServerMethodsTest, TheLastLimitBreakBringsATag) {
  constexpr int32_t reader = 100600101; // one of those who have such a tag
  Give({{BattleCard, reader, 1}});
  proto::UserBattleCardInfo card = turn.All<proto::UserBattleCardInfo>().back();
  const auto row = turn.Table<BattleCardContainer>().Get(reader);
  const auto cost = turn.Table<CardLimitBreakCostContainer>().Get(int(row->rarity));
  const int32_t tag = turn.Table<CardSkilltagContainer>().Get(row->skilltagName6)->uniqueSkilltagId;
  Give({{Item, turn.Constants().item_card_limit_break_itemid, cost->needNum4 + cost->needNum5, reader}});
  card.card_grow_limit_break_count = 4;
  turn.Put(card);

  const auto breakLimit = [&](int32_t pieces) {
    return Ask(proto::LimitBreakCardSendData{card.battle_card_uniqid, 0, pieces});
  };
  EXPECT_EQ(breakLimit(cost->needNum4), "{}");
  EXPECT_FALSE(turn.Find<proto::UserCardUniqueSkilltagInfo>(tag));
  EXPECT_EQ(breakLimit(cost->needNum5), "{}");
  EXPECT_TRUE(turn.Find<proto::UserCardUniqueSkilltagInfo>(tag));
  EXPECT_THAT(breakLimit(cost->needNum5), StartsWith("refused"));

  const auto wear = [&](const std::vector<int32_t>& tags) {
    return Ask(proto::EquipCardSkillTagSendData{{{0, card.battle_card_uniqid, tags}}});
  };
  EXPECT_THAT(wear({tag, tag}), StartsWith("refused")) << "it would work twice";
  EXPECT_EQ(wear({tag}), "{}");
}

TEST_F(ServerMethodsTest, WhoHasClimbedHighestInATowerComesFirst) {
  JoinGuild(4);
  const auto& stories = turn.Table<StoryContainer>().items;
  const int32_t stage = std::ranges::find_if(stories, &StoryId::IsTower, &StoryRow::key)->key;
  const auto climbers = Get(proto::GetStoryTowerClearHighestGuildMemberSendData{stage / StoryId::LargeNum})
                            .story_tower_clear_highest_user_infos;
  ASSERT_GT(climbers.size(), 1u);
  EXPECT_GT(climbers.front().clear_highest_storyid, climbers.back().clear_highest_storyid);
  EXPECT_TRUE(
      std::ranges::is_sorted(climbers, std::greater(), &proto::StoryTowerClearHighestUserInfo::clear_highest_storyid));

  const auto& highest = climbers.front();
  const auto ranking = Get(proto::GetStoryTowerClearGuildMemberSendData{highest.clear_highest_storyid});
  const auto& found = ranking.story_tower_clear_user_infos;
  const auto same = std::ranges::find(found, highest.userid, &proto::StoryTowerClearUserInfo::userid);
  ASSERT_NE(same, found.end());
  EXPECT_EQ(same->story_tower_clear.at(0).clear_time,
            engine::DateTime::FromUnixSeconds(highest.clear_time + gameZone).ToText("yyyy-MM-dd HH:mm:ss"));

  // The player's own victory stands among theirs.
  common.addresses.action = "here:1";
  turn.Put(proto::UserStoryInfo{.storyid = stage, .state = StoryState::Open, .rewards = {}});
  Get(proto::StartStorySendData{stage, 101, 1});
  const auto stronger = [](BattleRegulationConditionType type) {
    return CompetitionCondition{.condType = type, .condValue = 1000000};
  };
  using enum BattleRegulationConditionType;
  BeginPlay(turn, BattleType::Story, stage, {.conditions = {stronger(AllyHpUp), stronger(AllyAtkUp)}});
  Get(proto::CreateActionsvRoomSendData{.worker_type = WorkerType::Story, .storyid = stage, .is_rematch = {}});
  Battle& battle = common.rooms.OfUser(turn.player->userid)->battle;
  battle.BringWave();
  for (Battle::Waits waits; (waits = battle.GoOn()) != Battle::Waits::ForNobody;) {
    waits == Battle::Waits::ForWave ? battle.BringWave() : battle.CarryOut(battle.Advise(Battle::UsualMode()));
  }
  ASSERT_EQ(battle.ResultOf(turn.player->userid), GameResult::Win);
  const int32_t actions = battle.Totals().actions;
  Get(proto::FinishActionsvRoomSendData());
  const auto all = Get(proto::GetStoryTowerClearGuildMemberSendData{stage}).story_tower_clear_user_infos;
  const auto own = std::ranges::find(all, turn.player->userid, &proto::StoryTowerClearUserInfo::userid);
  ASSERT_NE(own, all.end());
  EXPECT_EQ(own->story_tower_clear.at(0).clear_action_count, actions);
  EXPECT_EQ(own->story_tower_clear.at(0).deck.slots.at(0).battle_cardid, ownCard);
  const auto now = Get(proto::GetStoryTowerClearHighestGuildMemberSendData{stage / StoryId::LargeNum})
                       .story_tower_clear_highest_user_infos;
  const auto climbed = std::ranges::find(now, turn.player->userid, &proto::StoryTowerClearHighestUserInfo::userid);
  ASSERT_NE(climbed, now.end());
  EXPECT_EQ(climbed->clear_highest_storyid, stage);
  EXPECT_THAT(Ask(proto::GetGuildChatListSendData()), HasSubstr("塔の1階を")) << "their guild hears of it";

  // Also one of which no victory was kept.
  turn.Put(proto::UserStoryInfo{.storyid = stage + 1, .state = StoryState::OnceRewardReceived, .rewards = {}});
  Get(proto::ConnectSendData());
  EXPECT_THAT(Ask(proto::GetStoryTowerClearGuildMemberSendData{stage + 1}),
              HasSubstr("\"userid\":" + std::to_string(turn.player->userid)));
}

TEST_F(ServerMethodsTest, ABoxGivesWhatWasChosen) {
  constexpr int32_t box = 5001, red = 2111;
  const auto choices = Get(proto::GetItemBoxDetailSendData{box}).chooses;
  ASSERT_EQ(choices.size(), 6u);
  EXPECT_EQ(choices[0].rewards.at(0).id, red);
  EXPECT_THAT(Ask(proto::UseItemBoxSendData{box, 1}), StartsWith("refused")) << "there is none";
  Give({{Item, box, 1}});
  const int64_t before = Items(red);
  EXPECT_THAT(Ask(proto::UseItemBoxSendData{box, 7}), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::UseItemBoxSendData{box, 1}), HasSubstr("2111"));
  EXPECT_EQ(Items(red), before + 3);
  EXPECT_EQ(Items(box), 0);
}

TEST_F(ServerMethodsTest, TeaIsDrunkOnlyWhenThereIsRoomForItAll) {
  constexpr int32_t tea = 1001;
  Give({{Item, tea, 2}});
  const int32_t before = Stamina().point, room = turn.Constants().stamina_point_max - before;
  Ask(proto::UseItemBoxSendData{tea, 1});
  EXPECT_EQ(Stamina().point, before + 50);
  Give({{RewardType::Stamina, 0, room - 60}});
  EXPECT_THAT(Ask(proto::UseItemBoxSendData{tea, 1}), StartsWith("refused"));
  EXPECT_EQ(Items(tea), 1);
}

TEST_F(ServerMethodsTest, MaterialsAreExchangedCheaperInACampaign) {
  constexpr int32_t red = 2111, blue = 2112;
  Give({{Item, red, 12}});
  const auto exchange = [&](int32_t rate, int32_t made) {
    return Ask(proto::ExchangePowerUpItemSendData{blue, rate, int32_t(Items(blue)) + made, {{red, made * rate}}});
  };
  int cheap = 0;
  for (int week = 0; week < 4; week++, common.clock += 7 * day) {
    const std::string usual = exchange(3, 1), cheaper = exchange(2, 1);
    EXPECT_NE(usual.starts_with("refused -1060000"), cheaper.starts_with("refused -1060001")) << usual << cheaper;
    cheap += cheaper == "{}";
  }
  EXPECT_EQ(cheap, 1);
  EXPECT_EQ(Items(red), 12 - 3 * 3 - 2);
  EXPECT_EQ(Items(blue), 4);
}

TEST_F(ServerMethodsTest, RunesGrowAndComeApart) {
  const int32_t runeid = turn.Table<ItemRuneContainer>().items[0].key;
  constexpr int32_t sand = 3001;
  const int32_t drops = turn.Constants().rune_refine_cost_item;
  Give({{RewardType::Rune, runeid, 2}, {Item, sand, 100}, {Item, drops, 20}});
  const int64_t id = turn.All<proto::UserRuneInfo>()[0].uniqid, other = turn.All<proto::UserRuneInfo>()[1].uniqid;
  const int64_t before = Items(sand);

  EXPECT_EQ(Ask(proto::RankupRuneSendData{id, 2, {}}), "{}");
  EXPECT_EQ(Rune(id).lv, 3);
  EXPECT_EQ(Items(sand), before - 9) << "whatever the client says";
  EXPECT_THAT(Ask(proto::RankupRuneSendData{id, 20, {}}), StartsWith("refused"));

  EXPECT_THAT(Ask(proto::RefineRuneSendData{id, 6, {}}), StartsWith("refused"));
  EXPECT_EQ(Ask(proto::RefineRuneSendData{id, 5, {}}), "{}");
  const auto results = turn.Find<proto::UserRuneSubLotInfo>(id)->detail.results;
  ASSERT_EQ(results.size(), 5u);
  EXPECT_THAT(Ask(proto::DetermineRefineRuneSendData{id, -1}), StartsWith("refused"));
  EXPECT_EQ(Ask(proto::DetermineRefineRuneSendData{id, 4}), "{}");
  EXPECT_EQ(Rune(id).subid1, results[4].subids.at(0));
  EXPECT_FALSE(turn.Find<proto::UserRuneSubLotInfo>(id));

  constexpr int32_t carved = 4101; // its effects are those of its row for good
  Give({{RewardType::Rune, carved, 1}});
  const int64_t special = turn.All<proto::UserRuneInfo>().back().uniqid;
  EXPECT_EQ(Rune(special).subid3, turn.Table<ItemRuneContainer>().Get(carved)->subId3);
  EXPECT_GT(Rune(special).subid3, 0);
  EXPECT_THAT(Ask(proto::RefineRuneSendData{special, 1, {}}), StartsWith("refused"));

  auto deck = turn.All<proto::UserDeckInfo>()[0];
  deck.decks[0].slots[0].rune_uniqids = {other, id};
  turn.Put(deck);
  EXPECT_EQ(Ask(proto::LockRuneSendData{{{id, 1}}}), "{}");
  EXPECT_THAT(Ask(proto::DisassembleRuneSendData{{other, id}, {}, {}}), StartsWith("refused"));
  EXPECT_EQ(Ask(proto::LockRuneSendData{{{id, 0}}}), "{}");
  EXPECT_THAT(Ask(proto::DisassembleRuneSendData{{id}, {}, {}}), HasSubstr("[]"));
  EXPECT_EQ(Items(sand), before - 9 + 5) << "half of it, rounded up";
  EXPECT_THAT(turn.All<proto::UserDeckInfo>()[0].decks[0].slots[0].rune_uniqids, testing::ElementsAre(other, 0));
}

TEST_F(ServerMethodsTest, GemsBuyStaminaAndRoomAtTheServersPrice) {
  Give({{PaypointFree, 0, 1000}});
  const auto gems = [this] { return turn.Find<proto::UserInfo>()->paypoint_free; };
  const int32_t before = gems(), stamina = Stamina().point;
  for (const int32_t price : {10, 10, 20}) {
    EXPECT_THAT(Ask(proto::HealStaminaPayPointSendData{price + 1}), StartsWith("refused"));
    EXPECT_THAT(Ask(proto::HealStaminaPayPointSendData{price}), HasSubstr("[]"));
  }
  EXPECT_EQ(gems(), before - 40);
  EXPECT_EQ(Stamina().point, stamina + 3 * 120);
  EXPECT_THAT(Ask(proto::BuyCoopStaminaSendData{10}), HasSubstr("[]"));
  EXPECT_EQ(turn.Find<proto::UserLimitedPointInfo>(LimitedPointType::CoopStaminaPurchase, 0)->point, 300);
  EXPECT_EQ(Ask(proto::ExtendRuneInventoryPayPointSendData{1, 50}), "{}");
  EXPECT_EQ(Status().rune_storage_extend, 1);
  EXPECT_THAT(Ask(proto::ExtendRuneInventoryPayPointSendData{100, 5000}), StartsWith("refused"));
  GoOn(1);
  EXPECT_THAT(Ask(proto::HealStaminaPayPointSendData{20}), HasSubstr("[1]")) << "that was yesterday's price";
  EXPECT_EQ(gems(), before - 100);
}

TEST_F(ServerMethodsTest, NobodyWaitsLongerWhenTheClockIsSetBack) {
  GoOn(7);
  AddPoint(turn, LimitedPointType::Stamina, 0, -20);
  const auto stamina = [this] { return FindPoint(turn, LimitedPointType::Stamina, 0).point; };
  const int32_t before = stamina();
  GoOn(-7);
  EXPECT_EQ(stamina(), before);
  constexpr double hour = 3600;
  clock.Pass(hour / 2);
  EXPECT_EQ(stamina(), before + 10);
}

// One of them is left out.
TEST_F(ServerMethodsTest, EachDayBringsItsBonusOnce) {
  const auto home = [this] { return Get(proto::GetHomeSendData()).login_bonuses; };
  const auto received = [](const std::vector<proto::LoginBonusInfo>& bonuses, int32_t id) {
    const auto bonus = std::ranges::find(bonuses, id, &proto::LoginBonusInfo::login_bonus_id);
    return bonus != bonuses.end() ? bonus->received_total : 0;
  };
  constexpr int32_t weekly = 1, ofEvent = 3, choice = 4;
  const int64_t money = Held(turn, Money, 0);
  const auto first = home();
  EXPECT_EQ(received(first, weekly), 1);
  EXPECT_EQ(received(first, ofEvent), 0) << "the player can't take part yet";
  EXPECT_EQ(Held(turn, Money, 0), money + 1000);
  EXPECT_EQ(received(home(), weekly), 0) << "it is told once";
  const auto startAgain = [&] { return received(Get(proto::GetHomeSendData{{true}}).login_bonuses, weekly); };
  EXPECT_EQ(startAgain(), 1) << "the player hadn't come home yet";
  Get(proto::GetHome2SendData());
  EXPECT_EQ(startAgain(), 0);
  EXPECT_EQ(Held(turn, Money, 0), money + 1000) << "given once";
  GoOn(1);
  EXPECT_EQ(received(home(), weekly), 2);
  GoOn(2);
  EXPECT_EQ(received(home(), weekly), 3);
  GoOn(4);
  EXPECT_EQ(received(home(), weekly), 1) << "a new week";

  int chosen = 0;
  for (int i = 0; i < 28; i++, GoOn(1)) {
    const auto bonuses = home();
    if (received(bonuses, choice) == 0) continue;
    EXPECT_EQ(received(home(), choice), received(bonuses, choice)) << "the choice waits";
    EXPECT_THAT(Ask(proto::SelectLoginBonusSendData{choice, 9}), StartsWith("refused"));
    EXPECT_THAT(Ask(proto::SelectLoginBonusSendData{choice, 1}), HasSubstr(R"("select_idx":[1])"));
    const int64_t held = Held(turn, Money, 0);
    EXPECT_THAT(Ask(proto::SelectLoginBonusSendData{choice, 1}), HasSubstr(R"("select_idx":[1])")) << "as it stands";
    EXPECT_EQ(Held(turn, Money, 0), held) << "given once";
    chosen++;
  }
  EXPECT_EQ(chosen, 5);

  const auto find = [&] { // while it runs
    const auto running = Get(proto::GetLoginBonusInfoSendData()).login_bonuses;
    const auto bonus = std::ranges::find(running, choice, &proto::LoginBonusInfo::login_bonus_id);
    return bonus != running.end() ? std::optional(*bonus) : std::nullopt;
  };
  while (find()) GoOn(1);
  while (!find()) GoOn(1);
  const auto bonus = find().value();
  GoOn(int((bonus.schedule.end_time - 1 - turn.Now()) / 86400)); // to its last day
  EXPECT_EQ(received(home(), choice), 1);
  const cache::RewardSimple& reward = bonus.bonuses[0].select_rewards[0].rewards[0];
  const int64_t held = Held(turn, reward.type, reward.id);
  GoOn(1);
  home();
  EXPECT_EQ(Held(turn, reward.type, reward.id), held + reward.num) << "what nobody chose comes after the end, too";
}

TEST_F(ServerMethodsTest, MissionsAndPresentsAreReceivedOnce) {
  constexpr int32_t logIn = 100000001, win = 100000002;
  const int64_t money = Held(turn, Money, 0);
  EXPECT_THAT(Ask(proto::ReceiveMissionRewardSendData{{logIn, win}}), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::ReceiveMissionRewardSendData{{logIn}}), HasSubstr(R"("missionid":100000001)"));
  EXPECT_EQ(Held(turn, Money, 0), money + 500);
  EXPECT_THAT(Ask(proto::ReceiveMissionRewardSendData{{logIn}}), StartsWith("refused"));

  constexpr int presents = 250;
  for (int i = 0; i < presents; i++) SendPresent(turn, {Money, 0, 1}, PresentBoxReason::System);
  SendPresent(turn, {Item, 3, turn.Constants().inventory_item_max}, PresentBoxReason::System);
  const auto page = Get(proto::GetPresentListSendData{2});
  EXPECT_EQ(page.page_max, 3);
  EXPECT_EQ(page.presents.size(), 51u);
  const auto newest = Get(proto::GetPresentListSendData{0}).presents;
  const auto got = Get(proto::GetPresentSendData{{newest[0].presentid, newest[1].presentid, newest[1].presentid}});
  EXPECT_THAT(got.received_presentids, testing::ElementsAre(newest[1].presentid));
  EXPECT_THAT(got.received_error_codes,
              testing::ElementsAre(int(SvErr::ItemInventoryOver), int(SvErr::PresentBoxGetExpired)));
  EXPECT_EQ(turn.Find<proto::UserPresentBoxCountCacheInfo>()->count, presents);
  const auto history = Get(proto::GetPresentHistorySendData{0}).presents;
  ASSERT_EQ(history.size(), 1u);
  EXPECT_EQ(history[0].presentid, newest[1].presentid);
  EXPECT_FALSE(history[0].comment.empty());

  proto::PresentInfo &later = turn.player->presents[3], &sooner = turn.player->presents[5];
  later.limit_tm = uint32_t(turn.Now() + 2 * day);
  sooner.limit_tm = uint32_t(turn.Now() + day);
  const auto urgent = Get(proto::GetPresentListSendData{0}).presents;
  EXPECT_EQ(urgent[0].presentid, sooner.presentid) << "who receives the first page loses nothing";
  EXPECT_EQ(urgent[1].presentid, later.presentid);
  EXPECT_EQ(urgent[2].presentid, newest[0].presentid);
}

TEST_F(ServerMethodsTest, TheHistoryOfPresentsGoesBackOnlySoFar) {
  constexpr int kept = 300;
  std::vector<int64_t> ids;
  for (int i = 0; i < kept + 2; i++) {
    SendPresent(turn, {Money, 0, 1}, PresentBoxReason::System);
    ids.push_back(turn.player->presents.back().presentid);
  }
  const int64_t waiting = ids.front(), receivedFirst = ids.back();
  Get(proto::GetPresentSendData{{receivedFirst}});
  clock.Pass(1);
  Get(proto::GetPresentSendData{{ids.begin() + 1, ids.end() - 1}});
  const auto last = Get(proto::GetPresentHistorySendData{2});
  EXPECT_EQ(last.page_max, 3);
  EXPECT_EQ(last.presents.back().presentid, ids[1]);
  EXPECT_EQ(Get(proto::GetPresentListSendData{0}).presents.at(0).presentid, waiting);
}

TEST_F(ServerMethodsTest, DecksHoldOnlyWhatThePlayerHas) {
  constexpr int64_t card = 1, second = 2, assist = 3, like = 50;
  auto twin = *turn.Find<proto::UserBattleCardInfo>(card);
  twin.battle_card_uniqid = like;
  turn.Put(twin);
  Give({{RewardType::Rune, turn.Table<ItemRuneContainer>().items[0].key, 1}});
  const int64_t rune = turn.All<proto::UserRuneInfo>()[0].uniqid;
  using Slots = std::vector<cache::CardDeckSlot>;
  const auto update = [&](int16_t id, const Slots& slots, DeckType type = DeckType::Common) {
    proto::UserDeckInfo deck{.deck_type = type, .deckid = id, .name = "灯り", .decks = {{slots}}};
    deck.keeps.resize(1);
    deck.rental_decks = {{1, "", {}}};
    try {
      return Ask(proto::UpdateDeckSendData{type, id, {deck, {}}});
    } catch (const ProtocolError& error) {
      return std::string("error");
    }
  };
  struct Case {
    const char* what;
    int16_t id;
    Slots slots;
    std::string outcome;
  } cases[] = {
      {"all that fits", 203, {{card, {assist, 0}, {rune, 0, 0, 0, 0}}, {second, {}, {}}}, "{}"},
      {"nothing", 204, {{0, {0, 0}, {}}}, "{}"},
      {"somebody else's card", 201, {{99, {}, {}}}, "refused"},
      {"an assist card in a battle card's place", 201, {{assist, {}, {}}}, "refused"},
      {"a card twice", 201, {{card, {}, {}}, {card, {}, {}}}, "refused"},
      {"two of the same card", 201, {{card, {}, {}}, {like, {}, {}}}, "refused"},
      {"an assist card alone", 201, {{0, {assist}, {}}}, "refused"},
      {"a rune in a closed slot", 201, {{card, {}, {0, 0, 0, rune}}}, "refused"},
      {"a rune twice", 201, {{card, {}, {rune}}, {second, {}, {rune}}}, "refused"},
      {"a deck that isn't there", 108, {{card, {}, {}}}, "error"},
      {"five cards", 201, Slots(5), "error"},
  };
  for (const Case& wanted : cases)
    EXPECT_THAT(update(wanted.id, wanted.slots), StartsWith(wanted.outcome)) << wanted.what;
  const auto deck = *turn.Find<proto::UserDeckInfo>(DeckType::Common, int16_t{203});
  EXPECT_TRUE(deck.keeps.empty()) << "only the server wounds and lends";
  EXPECT_TRUE(deck.rental_decks.empty());
  EXPECT_FALSE(turn.Find<proto::UserDeckInfo>(DeckType::Common, int16_t{201}));
  EXPECT_EQ(turn.Find<proto::UserDeckTypeInfo>(DeckType::Common)->select_deckid, 204);

  const auto borrow = [this](int16_t id, int32_t team) {
    return Ask(proto::SetRentalDeckSendData{DeckType::RecaptureBattle, id, team});
  };
  EXPECT_EQ(borrow(1, 2), "{}");
  EXPECT_THAT(borrow(2, 2), StartsWith("refused")) << "they fight elsewhere";
  EXPECT_EQ(update(2, {}, DeckType::RecaptureBattle), "{}");
  EXPECT_EQ(borrow(2, 3), "{}");
  EXPECT_EQ(turn.Find<proto::UserDeckInfo>(DeckType::RecaptureBattle, int16_t{2})->name, "灯り")
      << "the place's own, once they are gone again";
  EXPECT_THAT(borrow(3, 1), StartsWith("refused")) << "two at most";
  EXPECT_EQ(update(1, {}, DeckType::RecaptureBattle), "{}");
  EXPECT_FALSE(turn.Find<proto::UserDeckInfo>(DeckType::RecaptureBattle, int16_t{1})->rental_decks.empty())
      << "a new name for lent cards";

  EXPECT_EQ(Ask(proto::RenameDeckGroupSendData{DeckType::Common, 5, "工房"}), "{}");
  EXPECT_THAT(Ask(proto::RenameDeckGroupSendData{DeckType::Common, 5, " \u3000"}), StartsWith("refused"));
  EXPECT_EQ(Ask(proto::SetRunePresetSendData{card, {{{{rune, 0, 0, 0, 0}}}}}), "{}");
  EXPECT_THAT(Ask(proto::SetRunePresetSendData{card, {{{{99, 0, 0, 0, 0}}}}}), StartsWith("refused"));
}
