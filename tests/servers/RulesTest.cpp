/*
 * Checks the server's rules for goods, points, events, missions, ranks, decks and damage against
 * the tables of the game. Most tests change the player's belongings through a turn, call one rule
 * and read the result back, while turn.diff holds what the client is told. Ids and expected
 * amounts come from the tables, so a change there can need one here. The tables themselves are
 * read from content by a relative path, so the tests have to run where that folder is.
 */
#include <set>

#include "data/tables/CardGrowTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/LimitBreakPieces.h"
#include "data/tables/RuneTables.h"
#include "data/tables/UserTables.h"
#include "engine/files/Files.h"
#include "records/methods/Account.h"
#include "records/methods/Competitions.h"
#include "records/methods/EventGachas.h"
#include "records/methods/Rooms.h"
#include "records/methods/Story.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "servers/battle/Parties.h"
#include "servers/rules/BossBonuses.h"
#include "servers/rules/Coops.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Experience.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Hits.h"
#include "servers/rules/Missions.h"
#include "servers/rules/People.h"
#include "servers/rules/Points.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Tutorials.h"
#include "servers/rules/Victories.h"
#include "tests/servers/ServerRulesTest.h"
#include "tools/packer/tables/TableSource.h"

using namespace servers;
using enum RewardType;
using testing::ElementsAre;

TEST_F(ServerRulesTest, PutsAndRemovesForPlayerAndClientTogether) {
  turn.Put(proto::UserMoneyInfo{MoneyEventPoint, 7, 5});
  // The same type and param name the same record, so the second Put replaces the first, and the
  // client gets one entry and not two.
  turn.Put(proto::UserMoneyInfo{MoneyEventPoint, 7, 6});
  EXPECT_EQ(turn.Find<proto::UserMoneyInfo>(MoneyEventPoint, 7)->num, 6);
  EXPECT_FALSE(turn.Find<proto::UserMoneyInfo>(MoneyEventPoint, 8));
  EXPECT_EQ(turn.diff.at(0).user_money.at(0).modify.size(), 1u);

  turn.Remove<proto::UserMoneyInfo>(MoneyEventPoint, 7);
  turn.Remove<proto::UserBattleCardInfo>(2);
  EXPECT_FALSE(turn.Find<proto::UserMoneyInfo>(MoneyEventPoint, 7));
  // The removed record has left modify and stands in del by its key alone. The client must not get
  // both for the same record.
  EXPECT_EQ(engine::ToJson(turn.diff.at(0).user_money), R"([{"modify":[],"del":[{"type":34,"param":7}]}])");
  EXPECT_THAT(turn.diff.at(0).user_battle_card.at(0).del, ElementsAre(2));
}

TEST_F(ServerRulesTest, SpendsWhatIsThere) {
  // The last argument names the card a key belongs to. Keys with the same id for another card are
  // a separate stock.
  EXPECT_EQ(Held(turn, Item, 1, ownCard), 5);
  EXPECT_EQ(Held(turn, Item, 1, newCard), 0) << "these keys are for one card";
  // Each cost is taken from where it belongs: 1000 - 300 = 700 money, 5 - 2 = 3 keys and 50 - 10 =
  // 40 stamina.
  Spend(turn, {{Money, 0, 300}, {Item, 1, 2, ownCard}, {RewardType::Stamina, 0, 10}});
  EXPECT_EQ(Held(turn, Money, 0), 700);
  EXPECT_EQ(Held(turn, Item, 1, ownCard), 3);
  EXPECT_EQ(Stamina().point, 40);
  // Either cost alone would fit into the 700 that are left, but together they need 800. A check of
  // single costs would miss that.
  EXPECT_THROW(Spend(turn, {{Money, 0, 400}, {Money, 0, 400}}), Refusal);
  // A negative cost would add money, so it is refused.
  EXPECT_THROW(Spend(turn, {{Money, 0, -1}}), Refusal);
}

TEST_F(ServerRulesTest, GivesRewardsTheirPlaces) {
  // The first copy of the card is given as a card. The second, and both copies of the assist card
  // that is there already, turn into keys for that very card.
  auto given = Grant<cache::RewardSimple>(turn, {{BattleCard, newCard, 1},
                                                 {BattleCard, newCard, 1},
                                                 {AssistCard, ownAssist, 2},
                                                 {Money, 0, 50},
                                                 {Item, 3, 4},
                                                 {PaypointFree, 0, 10},
                                                 {UserTitle, 20011301, 1}});
  EXPECT_EQ(given[0].type, BattleCard);
  EXPECT_EQ(given[1].type, Item) << "keys for a card that is there already";
  EXPECT_EQ(Held(turn, Item, 1, newCard), 1);
  EXPECT_EQ(Held(turn, Item, 1, ownAssist), 2);
  EXPECT_EQ(Held(turn, Money, 0), 1050);
  // One was there before, four are added.
  EXPECT_EQ(Held(turn, Item, 3), 5);
  EXPECT_EQ(turn.Find<proto::UserInfo>()->paypoint_free, 310);
  EXPECT_EQ(Status().battle_card_num, 3);
  const auto& card = turn.All<proto::UserBattleCardInfo>().back();
  // A new card doesn't begin with a limit break count of 0 but with the number of its rarity.
  EXPECT_EQ(card.card_grow_limit_break_count, int(common.tables.Get<BattleCardContainer>().Get(newCard)->rarity));
  EXPECT_TRUE(turn.Find<proto::UserCharaInfo>(3));
  for (const int32_t title : {20011101, 20011201, 20011301}) {
    EXPECT_TRUE(turn.Find<proto::UserUserTitleInfo>(title)) << "of a line of titles all up to that one";
  }
  // The line goes on, but nothing above the granted title is given.
  EXPECT_FALSE(turn.Find<proto::UserUserTitleInfo>(20011401));
}

TEST_F(ServerRulesTest, WhatDoesNotFitGoesToThePresentBox) {
  const int32_t most = turn.Constants().inventory_item_max;
  // One such item is held already, so this amount is one too many. The stamina is above its limit
  // as well, and there is no guild to take the points.
  Grant<cache::RewardSimple>(turn, {{Item, 3, most}, {RewardType::Stamina, 0, 1000}, {UserGuildExpPoint, 0, 5}});
  // Still the one from before: the lot isn't split, and all of it goes to the box.
  EXPECT_EQ(Held(turn, Item, 3), 1);
  EXPECT_EQ(turn.player->presents.size(), 3u);
  EXPECT_EQ(turn.Find<proto::UserPresentBoxCountCacheInfo>()->count, 3);
  EXPECT_THAT(turn.Notes().is_reward_present_box, ElementsAre(1));
  // Give reports by its return value what doesn't fit, while Grant sends it to the present box.
  cache::RewardSimple runes{Rune, common.tables.Get<ItemRuneContainer>().items[0].key, 501};
  EXPECT_EQ(Give(turn, runes), SvErr::RuneInventoryOverWarn);

  // Of the usual money the rest is lost.
  AddMoney(turn, Money, 0, turn.Constants().money_max);
  // 1000 or more were there before, so the sum would be above the limit; it is cut off there and
  // nothing is sent.
  EXPECT_EQ(Held(turn, Money, 0), turn.Constants().money_max);
}

// What is bought or given stays as it is.
TEST_F(ServerRulesTest, OnlyWhatBattlesDropIsTakenApart) {
  const ItemRuneRow& rune = common.tables.Get<ItemRuneContainer>().items[0];
  const int32_t whetstone = turn.Constants().rune_refine_cost_item;
  const auto runes = [this] { return turn.All<proto::UserRuneInfo>().size(); };
  auto status = Status();
  // The setting is a mask with one bit for each rarity. A rarity of 2 would give 1 << 2 = 4.
  status.rune_auto_disassemble = int16_t(1 << int(rune.rarity));
  turn.Put(status);
  const int64_t stones = Held(turn, Item, whetstone);
  const size_t before = runes();
  // Grant leaves the rune whole in spite of the setting, and no whetstones come of it.
  Grant<cache::RewardSimple>(turn, {{Rune, rune.key, 1}});
  EXPECT_EQ(runes(), before + 1);
  EXPECT_EQ(Held(turn, Item, whetstone), stones);
  // PayOut follows the setting. The reply still shows the rune and its rarity, but what is stored
  // are whetstones.
  const cache::RewardCommon shown = PayOut(turn, {{Rune, rune.key, 1}}).at(0);
  EXPECT_EQ(shown.view_type, RewardViewType::RuneDisassemble);
  EXPECT_EQ(shown.rarity, rune.rarity);
  EXPECT_EQ(runes(), before + 1);
  EXPECT_GT(Held(turn, Item, whetstone), stones);
}

TEST_F(ServerRulesTest, BattlesFillTheRuneStorageToOverflowing) {
  const int32_t rune = common.tables.Get<ItemRuneContainer>().items[0].key;
  const auto most = size_t(turn.Constants().inventory_rune_max);
  // The first reward fills the storage exactly, and the second goes one above the limit. With
  // PayOut it is still stored there and not sent to the box.
  PayOut(turn, {{Rune, rune, int32_t(most - turn.All<proto::UserRuneInfo>().size())}, {Rune, rune, 1}});
  EXPECT_EQ(turn.All<proto::UserRuneInfo>().size(), most + 1) << "so that the next battle asks for room";
  EXPECT_TRUE(turn.player->presents.empty());
  const Rarity rarity = common.tables.Get<ItemRuneContainer>().items[0].rarity;
  // Once the storage is overfull, Grant sends the rune to the box. Its rarity has to be filled in
  // on that way, too, since the reward above doesn't give one.
  EXPECT_EQ(Grant<cache::RewardSimple>(turn, {{Rune, rune, 1}}).at(0).rarity, rarity);
  ASSERT_EQ(turn.player->presents.size(), 1u);
  EXPECT_EQ(turn.player->presents[0].reward.rarity, rarity);
}

TEST_F(ServerRulesTest, PointsComeBackWithTime) {
  // 50 - 20 leaves 30, and the recovery begins. After 100 seconds another 10 are taken, which
  // leaves 20. The next 80 seconds complete a step of 180 and bring 21; had the second payment
  // restarted the step, it would still be 20.
  AddPoint(turn, LimitedPointType::Stamina, 0, -20);
  clock.Pass(100);
  AddPoint(turn, LimitedPointType::Stamina, 0, -10);
  clock.Pass(80);
  EXPECT_EQ(PointNow(turn, Stamina()), 21) << "what had passed of the first step still counts";
  // 28 steps of 180 seconds: 21 + 28 = 49, one below the limit.
  clock.Pass(28 * 180);
  EXPECT_EQ(PointNow(turn, Stamina()), 49);
  clock.Pass(day / 2);
  // Half a day would bring far more than one point, but recovery stops at 50.
  EXPECT_EQ(PointNow(turn, Stamina()), 50);
  // Points that are given may go above the limit. There is nothing to wait for then, so the next
  // time is 0.
  AddPoint(turn, LimitedPointType::Stamina, 0, 30);
  EXPECT_EQ(Stamina().point, 80);
  EXPECT_EQ(Stamina().point_next_time, 0u);
  // 80 are there, so 81 can't be paid, and no point falls below zero.
  EXPECT_THROW(AddPoint(turn, LimitedPointType::Stamina, 0, -81), Refusal);

  // Emptied, so that what follows can only come from SettlePoints.
  turn.diff.clear();
  SettlePoints(turn);
  const auto& told = turn.diff.at(0).user_limited_point.at(0).modify;
  EXPECT_EQ(std::ranges::count(told, LimitedPointType::OfficeRoomStaminaNormal, &proto::UserLimitedPointInfo::type), 1)
      << "the tea shows without being reckoned";
  const auto toldCoopStamina = [this] {
    SettlePoints(turn);
    return turn.Find<proto::UserLimitedPointInfo>(LimitedPointType::CoopStamina, 0)->point;
  };
  clock.Pass(day / 2);
  EXPECT_EQ(toldCoopStamina(), 1500) << "more would invite a newcomer to what is still locked";
  OpenPart(TutorialType::Coop);
  // 900 more than before are three steps of 300, as many as half a day holds.
  EXPECT_EQ(toldCoopStamina(), 2400) << "300 every four hours";

  const int32_t hardStory = 100010181;
  // This stage has three plays a day. They are used up here, the fourth is refused, and the next
  // day brings all three back.
  for (int i = 0; i < 3; i++) AddPoint(turn, LimitedPointType::StoryHardModePlay, hardStory, -1);
  EXPECT_THROW(AddPoint(turn, LimitedPointType::StoryHardModePlay, hardStory, -1), Refusal);
  GoOn(1);
  EXPECT_EQ(FindPoint(turn, LimitedPointType::StoryHardModePlay, hardStory).point, 3);
}

TEST_F(ServerRulesTest, CampaignsMakeStoriesCheaper) {
  constexpr int32_t story = 100010101;
  const std::string folder = testing::TempDir() + "campaigns";
  auto everybody = turn.Everybody();
  // Writes content with one campaign of this kind and end, loads it, and returns what the story
  // costs under it.
  const auto price = [&](ZunEventType type, int64_t end) {
    proto::EventTopCacheInfo event;
    event.event_topid = 999; // it has no turns
    event.schedule.end_time = end;
    // With CutStamina the rate of 5000 brings the price from 5 down to 2, which is half of it,
    // rounded down.
    event.battle_boosts = {{.event_info = {}, .rate = 5000, .targetid = {}, .story_type = StoryType::MainQuest}};
    event.battle_boosts[0].event_info.event_type = type;
    everybody.event_top_cache[0].modify = {event};
    engine::WriteFile(folder + "/everybody.json", engine::ToJson(everybody));
    common.content = Content(folder);
    // A new turn is made after the content has changed. It shares the player, so what it takes can
    // be read from the first turn.
    SocialTurn next(common);
    next.player = turn.player;
    const int32_t before = Stamina().point;
    PayForStory(next, story, 1);
    return before - Stamina().point;
  };
  // An end of 0 means no end at all. The next line sets the end to the present moment, and there
  // the campaign is already over.
  EXPECT_EQ(price(ZunEventType::CutStamina, 0), 2);
  EXPECT_EQ(price(ZunEventType::CutStamina, turn.Now()), 5) << "it is over";
  EXPECT_EQ(price(ZunEventType::BattleBoostFirstClearStaminaZero, 0), 0);
  ClearStory(turn, story);
  // The story has been cleared in between, so the offer for the first time no longer holds and the
  // full price is back.
  EXPECT_EQ(price(ZunEventType::BattleBoostFirstClearStaminaZero, 0), 5);
}

TEST_F(ServerRulesTest, StagesOfTheMainQuestBringPointsToTheirEvent) {
  constexpr int32_t event = 9, stage = 100010101, hardStage = 100010181, growing = 321010001;
  // Pays a victory and returns by how much the event's points grew. The difference keeps the
  // earlier victories of this test out.
  const auto found = [this](int32_t storyid) {
    const int64_t before = Held(turn, MoneyEventPoint, 0, event);
    for (const cache::RewardCommon& reward : RewardVictory(turn, BattleType::Story, storyid, {}).rewards) {
      // Both sides have to agree: event points are marked as a bonus, and no other reward is.
      EXPECT_EQ(reward.view_type == RewardViewType::Bonus, reward.type == MoneyEventPoint);
    }
    return Held(turn, MoneyEventPoint, 0, event) - before;
  };
  EXPECT_EQ(found(stage), 50);
  EXPECT_EQ(found(hardStage), 120);
  // Stages for growing are stories as well, but not of the main quest, so they bring no points.
  EXPECT_EQ(found(growing), 0);
}

TEST_F(ServerRulesTest, WhatStagesAreSaidToDropTheyDrop) {
  for (const auto& item : turn.Table<ItemLookupContainer>().items) {
    for (const ItemLookup& place : item.container.items) {
      if (place.contentType != ContentType::StoryMainQuest) continue;
      const auto isMeant = [&](const cache::RewardSimple& drop) {
        // The parameter has to match, too, since one item can stand for several things. The check
        // goes one way: a drop that the lookup doesn't name isn't noticed here.
        return drop.type == Item && drop.id == item.key && drop.param1 == place.param1;
      };
      EXPECT_TRUE(std::ranges::any_of(SamplesOf(turn, BattleType::Story, place.contentid).each, isMeant))
          << item.key << " of " << place.param1 << " in " << place.contentid;
    }
  }
}

TEST_F(ServerRulesTest, WhatComesOnTopOfSkipsSaysSo) {
  constexpr int32_t event = 1, boss = 400010301, atOnce = 10;
  // Skipping needs a stage that was won before. The 7 sets all of the lowest three bits of the
  // goals.
  turn.Put(proto::UserStoryInfo{.storyid = boss, .state = StoryState::OnceRewardReceived, .subgoal_flag = 7});
  // Enough for ten rounds of ten skips, so the loop never fails for want of tickets.
  AddMoney(turn, MoneyEventBossTicket, event, 10 * atOnce);
  std::vector<cache::RewardCommon> onTop;
  // The bonus depends on chance. At one half for each round, all ten would miss it about once in a
  // thousand runs.
  for (int i = 0; i < 10 && onTop.empty(); i++) {
    const auto reply = Get(proto::SkipStorySendData{boss, atOnce, 0});
    EXPECT_EQ(reply.reward_lists.at(0).rewards.at(0).view_type, RewardViewType::Normal);
    onTop = reply.bonus_rewards;
  }
  ASSERT_FALSE(onTop.empty()) << "each time as likely as not";
  for (const cache::RewardCommon& reward : onTop) EXPECT_EQ(reward.view_type, RewardViewType::Bonus);
}

TEST_F(ServerRulesTest, BossesOfEventsTakeTicketsInPlaceOfStamina) {
  constexpr int32_t event = 1, boss = 400010301, hardest = 400010382;
  const int32_t stamina = Stamina().point;
  // Refused for want of a ticket, although there is stamina enough.
  EXPECT_THROW(PayForStory(turn, boss, 1), Refusal);
  AddMoney(turn, MoneyEventBossTicket, event, 3);
  PayForStory(turn, boss, 2);
  EXPECT_EQ(Held(turn, MoneyEventBossTicket, 0, event), 1);
  // A negative count gives back what was paid: one ticket returns, and 1 becomes 2.
  PayForStory(turn, boss, -1);
  EXPECT_EQ(Held(turn, MoneyEventBossTicket, 0, event), 2);
  AddMoney(turn, MoneyEventBossTicket, event, 1);
  // The hardest stage also uses up one of its plays of the day, on top of the tickets.
  PayForStory(turn, hardest, 1);
  EXPECT_EQ(FindPoint(turn, LimitedPointType::EventBossVeryHardModePlay, hardest).point, 2) << "of three a day";
  // Whatever was paid above, stamina was never part of it.
  EXPECT_EQ(Stamina().point, stamina);
}

TEST_F(ServerRulesTest, CardsOfTheEventEarnMoreAgainstItsBoss) {
  constexpr int32_t event = 1, boss = 400010301, named = 100500101, points = 150;
  const auto win = [this] {
    const int32_t before = Held(turn, MoneyEventPoint, 0, event);
    RewardVictory(turn, BattleType::Story, boss, {});
    return Held(turn, MoneyEventPoint, 0, event) - before;
  };
  EXPECT_EQ(win(), points);
  // The card that leads the deck is turned into one that the event names, instead of building a
  // new deck around such a card.
  auto card = *turn.Find<proto::UserBattleCardInfo>(int64_t{1});
  card.battle_cardid = named; // which leads the deck
  card.card_grow_limit_break_count = 6;
  turn.Put(card);
  // 150 * 14 / 10 = 210. The bonus of 400 below is the same two fifths, counted in thousandths.
  EXPECT_EQ(win(), points * 14 / 10);
  EXPECT_EQ(BestBossBonus(turn, boss), 400);
  card.card_grow_limit_break_count = 0;
  turn.Put(card);
  // The named card alone earns nothing more; it is the limit break count that brings the bonus.
  EXPECT_EQ(win(), points);
  RewardSkip(turn, boss);
  // The best bonus is remembered from an earlier victory and doesn't follow the deck, which has no
  // bonus at this point.
  EXPECT_EQ(BestBossBonus(turn, boss), 400) << "skipped as at its best";
}

TEST_F(ServerRulesTest, EventsRunOnAnyDayOfTwoYears) {
  common.clock = 1091 * day; // from 27 December 2026 on
  int floods = 0;
  // The common clock moves by whole days here, so each day of the two years is looked at once.
  for (int today = 0; today < 730; today++, common.clock += day) {
    std::set<int32_t> running;
    for (const proto::EventTopCacheInfo& event : Events(turn)) {
      if (IsRunning(turn, event.main_schedule)) running.insert(event.event_topid);
    }
    // The ids 21 to 24 are campaigns that follow each other. Exactly one has to run on any day,
    // with no gap and no overlap.
    const int campaigns = int(std::ranges::count_if(running, [](int32_t id) { return id > 20 && id < 25; }));
    ASSERT_EQ(campaigns, 1) << today;
    for (int32_t id : {1, 4, 5, 6, 8, 9, 10, 9001}) ASSERT_TRUE(running.contains(id)) << id << " on day " << today;
    floods += running.contains(2);
  }
  // A quarter of 730 days is 182. The span needn't begin or end with a whole round of four weeks,
  // so up to one week more or less is allowed.
  EXPECT_NEAR(floods, 730 / 4, 7) << "one week in four";
}

TEST_F(ServerRulesTest, ANewTurnOfAnEventBeginsAnew) {
  constexpr int32_t fair = 1, collect = 300010605, floods = 2, withPass = 900090101, pass = 5, panel = 1000100101,
                    drops = 9;
  // Reads the start from what the client was told, so it works only after a new day has sent the
  // events.
  const auto begin = [this] { return turn.diff.at(0).event_top_cache.at(0).modify.at(0).schedule.start_time; };
  const auto held = [this](int32_t event) { return Held(turn, MoneyEventPoint, 0, event); };
  GoOn(1);
  const int64_t first = begin();
  // Adding four hours gives a full day in UTC, so the turn starts at 20:00 UTC, which is five in
  // the morning in Japan.
  EXPECT_EQ((first + 4 * 3600) % day, 0) << "at five in the morning";
  Grant<cache::RewardSimple>(turn, {{MoneyEventPoint, 0, 3000, fair}, {MoneyEventPoint, 0, 10, floods}});
  EXPECT_EQ(Mission(collect).state, MissionState::Clear);
  Grant<cache::RewardSimple>(turn, {{MoneyEventPoint, 0, 100000, drops}});
  // Points alone don't open the row of the pass, however many there are. Once the pass is given,
  // the points from before count at once.
  EXPECT_EQ(Mission(withPass).state, MissionState::Open);
  Grant<cache::RewardSimple>(turn, {{PurchaseItem, pass, 1}});
  EXPECT_EQ(Mission(withPass).state, MissionState::Clear);
  EXPECT_GT(Mission(panel).end_time, turn.Now());

  // Emptied, so that begin() reads the new turn and not the one told before.
  turn.diff.clear();
  // With the day above this makes 14 days, the length of one turn of the first event.
  GoOn(13);
  EXPECT_EQ(begin(), first + 14 * day);
  EXPECT_EQ(Mission(collect).num, 0);
  // Points belong to a turn and are gone with it. Those of the other event stay, since its turn
  // isn't over yet.
  EXPECT_EQ(held(fair), 0);
  EXPECT_EQ(held(floods), 10) << "they last for four weeks";
}

TEST_F(ServerRulesTest, APanelOpensOnceTheOneBeforeItIsComplete) {
  constexpr int32_t firstPanel = 10001001, completion = 1000100110, fight = 1000100208, refine = 1000100207;
  // Done while the second panel is still closed. The plays have to be remembered until it opens.
  Count(turn, RecordCountType::ArenaPlay, 0, 20);
  EXPECT_EQ(Mission(fight).state, MissionState::None);
  // Goes through a copy, because Put and JudgeMissions change the list that is being read.
  for (proto::UserMissionInfo mission : std::vector(turn.All<proto::UserMissionInfo>())) {
    // All but the last two digits name the panel: 1000100102 / 100 = 10001001. The mission for
    // completing it is left out, as JudgeMissions has to clear that one by itself.
    if (mission.missionid / 100 != firstPanel || mission.missionid == completion) continue;
    JudgeMissions(turn);
    // Checked before each further mission is marked, so the next panel must stay closed while even
    // one is missing.
    EXPECT_EQ(Mission(refine).state, MissionState::None);
    mission.state = MissionState::Clear;
    turn.Put(mission);
  }
  JudgeMissions(turn);
  EXPECT_EQ(Mission(refine).state, MissionState::Open);
  EXPECT_EQ(Mission(fight).state, MissionState::Clear) << "what was done before counts";
}

TEST_F(ServerRulesTest, CoopPaysInFullWhileItsStaminaLasts) {
  constexpr int32_t quest = 1000101;
  int full = 0;
  for (int32_t time = 1; time <= 8; time++) {
    // Replaces the list of games by a single won one, with the time as its number, so that each
    // round receives another game.
    turn.player->coop_games = {{.history = {quest, GameResult::Win, time, time}, .members = {}, .damage_battle = {}}};
    // A game paid in full brings more than one reward, and the comparison adds 1 for it. Five of
    // the eight games are paid like that.
    full += ReceiveCoopGame(turn, BattleType::Coop, time)->reward.battle_rewards.size() > 1;
  }
  EXPECT_EQ(full, 5);
}

TEST_F(ServerRulesTest, OneWeekOfFourGivesMoreExperience) {
  std::vector<int32_t> given;
  // The same stage is won once in each of four weeks.
  for (int week = 0; week < 4; week++, GoOn(7)) {
    given.push_back(RewardVictory(turn, BattleType::Story, 100010101, {}).rewards.at(0).num);
  }
  // Which week is the better one depends on the day the test begins, so the amounts are sorted. If
  // the first and the third are equal, the second is, too, and the last is half as much again,
  // such as 150 to 100.
  std::ranges::sort(given);
  EXPECT_EQ(given[0], given[2]);
  EXPECT_EQ(given[3], given[0] + given[0] / 2);
}

TEST_F(ServerRulesTest, AfterTheFirstVictoryACardCanStillGrow) {
  RewardVictory(turn, BattleType::Story, 100010101, {});
  const int32_t level = turn.Find<proto::UserBattleCardInfo>(int64_t{1})->card_grow_rank;
  EXPECT_GT(level, 1);
  // The player has risen by the same victory, and the card stays below that rank and can go on
  // growing.
  EXPECT_LT(level, turn.Find<proto::UserStatusInfo>()->rank) << "no card gets above its player";
}

// Words of cards and stories of people that the game got after the player had earned them.
TEST_F(ServerRulesTest, TheNextDayBringsWhatIsNewToWhoHasEarnedItBefore) {
  constexpr int32_t reader = 100600101, person = 6, secondStory = 500060102;
  Grant<cache::RewardSimple>(turn, {{BattleCard, reader, 1}});
  AddCharaExp(turn, person, 1'000'000);
  proto::UserBattleCardInfo card = turn.All<proto::UserBattleCardInfo>().back();
  // The word looked at below belongs to the last limit break, so the card is brought there
  // directly.
  card.card_grow_limit_break_count = LimitBreakPieces::LastLimit;
  turn.Put(card);
  const std::string& word = turn.Table<BattleCardContainer>().Get(reader)->skilltagName6;
  const int32_t tag = turn.Table<CardSkilltagContainer>().Get(word)->uniqueSkilltagId;
  // Takes away what the player has already earned. It looks then as if the word and the story had
  // come into the game later.
  turn.Remove<proto::UserCardUniqueSkilltagInfo>(tag);
  turn.Remove<proto::UserStoryInfo>(secondStory);
  GoOn(1);
  EXPECT_TRUE(turn.Find<proto::UserCardUniqueSkilltagInfo>(tag));
  const auto story = turn.Find<proto::UserStoryInfo>(secondStory);
  // The state is read right after, so a missing story has to end the test here.
  ASSERT_TRUE(story);
  EXPECT_EQ(story->state, StoryState::Open);
}

TEST_F(ServerRulesTest, DecksFightWithWhatTheyWearOrBorrow) {
  constexpr int32_t story = 100010101;
  // Reckons the party anew at each call, so every change of the deck or the runes shows in the
  // next one.
  const auto party = [&] { return PartyOf(turn, WorkerType::Story, story); };
  proto::UserDeckInfo deck = *turn.Find<proto::UserDeckInfo>(
      DeckType::Common, turn.Find<proto::UserDeckTypeInfo>(DeckType::Common)->select_deckid);
  const int32_t atk = party().at(0).atk;
  ASSERT_FALSE(party()[0].record.assist_cards.empty()) << "runes raise what these add, too";
  turn.Put(proto::UserRuneInfo{.uniqid = 1, .runeid = 101, .lv = 3, .subid1 = 2});
  turn.Put(proto::UserRuneInfo{.uniqid = 2, .runeid = 102, .lv = 1, .subid1 = 25, .subid2 = 34});
  // The runes are worn by the first member only, whose values are compared below.
  deck.decks[0].slots[0].rune_uniqids = {1, 2, 3};
  turn.Put(deck);
  const int32_t value = 8 + 2 * 3 + 6; // the rune at its level and its sub effect; two of a set add a twentieth
  // The runes add 8 + 6 + 6 = 20, and the set takes its share of the raised value, not of the bare
  // one. An attack of 100 would become 120, and a twentieth of that makes 126.
  EXPECT_EQ(party()[0].atk, atk + value + (atk + value) * 50 / 1000);
  EXPECT_EQ(party()[0].Sum(BattleParamType::ElementBlueDamageRate), 50);
  EXPECT_EQ(party()[0].Sum(BattleParamType::DamageCutElementGray), 50);

  cache::RentalDeckCache lent{.slots = {{newCard, {ownAssist}}}, .npc_grow = {30, 3, 4}};
  deck.rental_decks = {{1, "", {lent}}};
  turn.Put(deck);
  // The lent deck replaces the player's own as a whole. It has one slot, so one member fights.
  ASSERT_EQ(party().size(), 1u);
  EXPECT_EQ(party()[0].record.cardid, newCard);
  // A lent card has the rank it was lent with and isn't held down by the rank of the player.
  EXPECT_EQ(party()[0].record.card_grow.rank, 30);
  EXPECT_EQ(party()[0].record.assist_cards.size(), 1u);
}

TEST_F(ServerRulesTest, ExperienceRaisesRanks) {
  const auto& ranks = common.tables.Get<UserRankContainer>();
  AddCardExp(turn, 1, 1'000'000);
  const auto card = turn.Find<proto::UserBattleCardInfo>(1).value();
  EXPECT_EQ(card.card_grow_rank, 1) << "no card gets above its player";
  const int32_t next = common.tables.Get<CardRankContainer>().Get(2)->totalExp;
  // What doesn't fit is lost: the card stops one point below the next rank, so it rises with the
  // first experience after the player has.
  EXPECT_EQ(card.card_grow_exp, next * turn.Constants().card_rank_exp_rate_rarity_r / 100 - 1);
  EXPECT_EQ(AddUserExp(turn, ranks.Get(3)->totalExp), 0);
  EXPECT_EQ(Status().rank, 3);
  EXPECT_EQ(Stamina().point_max, ranks.Get(3)->maxStamina);
  // A new rank brings stamina, even above the former limit of 50.
  EXPECT_GT(Stamina().point, 50);
  // At ten points of experience for each stamina, what a rank gives has to be worth less than what
  // it took. Otherwise the player could rise for ever without waiting.
  EXPECT_LT(10 * (Stamina().point - 50), ranks.Get(3)->totalExp) << "no rank pays for the next";
  AddCardExp(turn, 1, 1'000'000);
  AddCardExp(turn, 3, 100);
  // Now the player has rank 3, and the card goes up to that and no further.
  EXPECT_EQ(turn.Find<proto::UserBattleCardInfo>(1)->card_grow_rank, 3);
  EXPECT_GT(turn.Find<proto::UserAssistCardInfo>(3)->card_grow_exp, 0);
  // There is no card with this id, which is refused and not ignored.
  EXPECT_THROW(AddCardExp(turn, 99, 1), Refusal);

  AddCharaExp(turn, 1, 300);
  EXPECT_EQ(turn.Find<proto::UserCharaInfo>(1)->chara_rank, 3);
  AddCharaExp(turn, 1, 1'000'000);
  EXPECT_EQ(turn.Find<proto::UserCharaInfo>(1)->chara_rank, turn.Constants().chara_rank_max);

  // Reckoned before the experience is added, since the total changes with it.
  const int32_t toTheTop = ranks.items.back().totalExp - Status().total_exp;
  const int32_t before = Stamina().point;
  // Seven points are left over at the highest rank, and each is worth ten of money.
  EXPECT_EQ(AddUserExp(turn, toTheTop + 7), 70) << "what the highest rank can't take becomes money";
  EXPECT_EQ(Status().rank, ranks.items.back().key);
  EXPECT_EQ(Stamina().point, turn.Constants().stamina_point_max);
  const auto& sent = turn.player->presents.back().reward;
  EXPECT_EQ(sent.type, RewardType::Stamina) << "what has no room";
  // Part of the stamina went to the box, so it is added here. Even all ranks together must not pay
  // for themselves.
  EXPECT_LT(10 * (Stamina().point - before + sent.num), toTheTop);
  EXPECT_THAT(turn.Notes().is_player_level_up_reward_present_box, ElementsAre(1));
}

TEST_F(ServerRulesTest, MissionsCountAndBeginAgain) {
  constexpr int32_t logIn = 100000001, win = 100000002, raiseCard = 500000002, firstStory = 500000001,
                    reach5 = 500000005, raiseAny = 100000004;
  EXPECT_EQ(Mission(logIn).state, MissionState::Clear);
  EXPECT_FALSE(Mission(logIn).rewards.empty());
  Count(turn, RecordCountType::PveWin, 0, 2);
  EXPECT_EQ(Mission(win).num, 2);
  EXPECT_EQ(Mission(win).num_max, 3);
  // One count can serve several missions: the lasting one is clear now, and so is the daily one
  // that is looked for among the presents below.
  Count(turn, RecordCountType::CardRankup);
  EXPECT_EQ(Mission(raiseCard).state, MissionState::Clear);

  turn.Put(proto::UserStoryInfo{.storyid = 100010101, .state = StoryState::OnceRewardReceived});
  // Put only stores the story. The missions that ask for it notice it when they are judged.
  JudgeMissions(turn);
  EXPECT_EQ(Mission(firstStory).state, MissionState::Clear);
  EXPECT_EQ(Mission(reach5).num, 1);

  // Without this, notes from before would hide whether NewDay has written any.
  turn.notes.reset();
  clock.Pass(16 * 3600);
  NewDay(turn);
  EXPECT_FALSE(turn.notes) << "the day goes on until five";
  clock.Pass(3600);
  // Seventeen hours have passed since the start, and now the day changes. The hour before, the
  // same call did nothing.
  NewDay(turn);
  EXPECT_THAT(turn.Notes().is_home_return, ElementsAre(IsHomeReturnType::DateChange));
  // The daily mission begins at 0 again, while the one for the first story, which comes once,
  // keeps its state.
  EXPECT_EQ(Mission(win).num, 0);
  EXPECT_EQ(Mission(firstStory).state, MissionState::Clear);
  constexpr int32_t weeklyWins = 390010102;
  // The two victories still count for the week, although the day has changed.
  EXPECT_EQ(Mission(weeklyWins).num, 2);
  size_t earned = 0;
  for (int32_t id : {logIn, raiseAny}) earned += Mission(id).rewards.size();
  EXPECT_EQ(turn.player->presents.size(), earned) << "what was earned and not fetched";
  clock.Pass(6 * day);
  NewDay(turn);
  // Six more days lead into another week, and only then does the weekly count go back.
  EXPECT_EQ(Mission(weeklyWins).num, 0);
}

TEST_F(ServerRulesTest, TutorialGoesOnByTheKindOfItsSteps) {
  using enum TutorialNextProtoType;
  const auto step = [this] { return turn.Find<proto::UserTutorialInfo>()->play_tutorial_idx; };
  // A step is left just by the kind of call it waits for. Another kind does nothing, so a repeated
  // or early request can't skip a step.
  LeaveTutorialStep(turn, NextTutorial);
  EXPECT_EQ(step(), 0) << "this step waits for a name";
  LeaveTutorialStep(turn, TutorialNextProtoType::ChangeUserName);
  LeaveTutorialStep(turn, TutorialNextProtoType::ChangeUserSex);
  EXPECT_EQ(step(), 2);
  LeaveTutorialStep(turn, NextTutorial);
  // The name leads to step 1, the sex to step 2, and the next call passes both 2 and 3.
  EXPECT_EQ(step(), 4) << "the client takes step 2 alone";
  LeaveTutorialStep(turn, NextTutorial);
  LeaveTutorialStep(turn, DownloadTutorial);
  LeaveTutorialStep(turn, NextTutorial);
  const auto tutorial = *turn.Find<proto::UserTutorialInfo>();
  EXPECT_EQ(tutorial.play_tutorial_type, TutorialType::None);
  // The one bit of the prologue is set and no other, so no further part counts as explained.
  EXPECT_EQ(tutorial.complete_flag, 1 << int(TutorialType::Prologue));
}

TEST_F(ServerRulesTest, PartsOfTheGameOpenAsTheirConditionsTell) {
  // Opens what is due before it looks, so asking isn't without effect. The shift comes before the
  // & and leaves the bit of this part.
  const auto isOpen = [this](TutorialType part) {
    OpenParts(turn);
    return (turn.Find<proto::UserTutorialInfo>()->complete_flag >> int(part) & 1) != 0;
  };
  ClearStory(turn, 100010101);
  // The story that the part asks for has been won, yet nothing opens while the bit of the prologue
  // is missing.
  EXPECT_FALSE(isOpen(TutorialType::OfficeRoom)) << "the prologue comes first";
  auto tutorial = *turn.Find<proto::UserTutorialInfo>();
  tutorial.complete_flag = 1 << int(TutorialType::Prologue);
  turn.Put(tutorial);
  EXPECT_TRUE(isOpen(TutorialType::OfficeRoom));
  EXPECT_FALSE(isOpen(TutorialType::Guild));
  // Brings the player to rank 10, which opens the guild; the story alone didn't.
  AddUserExp(turn, common.tables.Get<UserRankContainer>().Get(10)->totalExp);
  EXPECT_TRUE(isOpen(TutorialType::Guild));
  EXPECT_FALSE(turn.Find<proto::UserFlagInfo>(FlagType::UserExpansion, 0));
  EXPECT_FALSE(HasNewChapter(turn, ContentType::StoryMainQuest));
  constexpr int32_t moonlitStall = 6;
  EXPECT_EQ(turn.Find<proto::UserShopInfo>(moonlitStall)->state, ShopState::Close);
  ClearStory(turn, storyThatExpands);
  // A chapter counts as new from the end of the one before until its own first stage has been won,
  // as the next lines show.
  EXPECT_TRUE(HasNewChapter(turn, ContentType::StoryMainQuest)) << "that was the end of the first one";
  ClearStory(turn, 100010201);
  EXPECT_FALSE(HasNewChapter(turn, ContentType::StoryMainQuest));
  EXPECT_TRUE(isOpen(TutorialType::ItemRune));
  const auto expansions = turn.Find<proto::UserFlagInfo>(FlagType::UserExpansion, 0);
  ASSERT_TRUE(expansions) << "each member has one assist card for ever";
  // The shift binds more tightly than the &. The result can only be 1 if the expansion stands for
  // the lowest bit.
  EXPECT_EQ(expansions->flag & 1 << int(UserExpansionType::DeckAssistAdd), 1);
  EXPECT_EQ(turn.Find<proto::UserShopInfo>(moonlitStall)->state, ShopState::Open);
  EXPECT_GT(FindPoint(turn, LimitedPointType::LimitedShopUpdate, 0).point, 0);
}

// By an explanation of their own, which plays as long as its flag isn't set.
TEST_F(ServerRulesTest, OnlyPartsThatOpenFromNowOnAreShownOpening) {
  constexpr int32_t guild = 200, quests = 201, flags = 64;
  const auto isDue = [this](int32_t explanation) {
    OpenParts(turn);
    // The flags lie in records of 64 bits: 200 is in record 3 as bit 8, and 201 next to it as bit
    // 9.
    const auto seen = turn.Find<proto::UserFlagInfo>(FlagType::SubTutorial, explanation / flags);
    // No record at all counts as not seen, so an explanation would play. Those that must not play
    // need their bit set beforehand.
    return !seen || (seen->flag >> explanation % flags & 1) == 0;
  };
  EXPECT_FALSE(isDue(guild)) << "the prologue comes first";
  auto tutorial = *turn.Find<proto::UserTutorialInfo>();
  // The guild is open here before OpenParts runs for it, as with a player who has had it for long.
  tutorial.complete_flag = 1 << int(TutorialType::Prologue) | 1 << int(TutorialType::Guild);
  turn.Put(tutorial);
  EXPECT_FALSE(isDue(guild) || isDue(quests));
  ClearStory(turn, storyThatExpands);
  EXPECT_TRUE(isDue(quests));
  EXPECT_FALSE(isDue(guild)) << "it was open before";
  // The client reports the explanation as played, and this sets its bit.
  Ask(proto::CompleteSubTutorialSendData{quests});
  EXPECT_FALSE(isDue(quests));
}

TEST_F(ServerRulesTest, ChanceKeepsToItsShares) {
  // A fixed start of the chance gives the same draws in each run, so the bounds below can't fail
  // now and then.
  common.chance = Chance(1);
  int drawn[3] = {};
  // The shares add up to 4, so the first gets about 1000 of the 4000 draws, and the one with 0
  // never comes.
  const int32_t shares[] = {1, 0, 3};
  for (int i = 0; i < 4000; i++) drawn[common.chance.Draw(shares)]++;
  EXPECT_NEAR(drawn[0], 1000, 100);
  EXPECT_EQ(drawn[1], 0);
  // Without any shares there is nothing to choose, and -1 is no valid index. Callers have to check
  // for it.
  EXPECT_EQ(common.chance.Draw({}), -1);

  EXPECT_EQ(DrawRewards(turn, "first100010101").size(), 2u) << "these always come";
  int drops = 0;
  for (int i = 0; i < 1000; i++) drops += int(DrawRewards(turn, "main1").size());
  // More than one reward and fewer than three on average, so some of them come by chance and not
  // each time.
  EXPECT_GT(drops, 1000);
  EXPECT_LT(drops, 3000);
}

namespace {

Conversion ReadTable(const std::string& folder, const std::string& file) {
  Conversion conversion(file);
  // The folder has to end with a slash, as the two names are just put together. The table takes
  // its name from the file up to the first dot, and a file that can't be read throws.
  TableSource(file.substr(0, file.find('.')), engine::ReadFile(folder + file).value(), conversion).Convert();
  // Any complaint of the conversion fails the calling test, so the callers needn't look at it.
  EXPECT_THAT(conversion.complaints, testing::IsEmpty());
  return conversion;
}

} // namespace

TEST(ServerTables, ReferToWhatTheGameHas) {
  // All definitions are gathered first. A need can only be judged when every table has been read,
  // whatever the order of the files.
  std::set<std::string> defined;
  for (const std::string& file : engine::ListFiles("content/tables")) {
    if (!file.ends_with(".csv")) continue;
    for (const std::string& name : ReadTable("content/tables/", file).definitions) defined.insert(name);
  }
  for (const std::string& file : engine::ListFiles("content/server")) {
    // The folder also has files that belong to no table class. They can't be converted and are
    // passed over.
    if (!file.ends_with(".csv") || !TableClassBase::Find(file.substr(0, file.find('.')))) continue;
    for (const Need& need : ReadTable("content/server/", file).needs) {
      // The message names file and line, since the wrong reference is in the server's data and not
      // in this code.
      EXPECT_TRUE(defined.contains(need.name)) << TellPlace(file, need.line) << need.name;
    }
  }
}

TEST(ServerHits, OnlyTheRelationOfAttackAndDefenceCounts) {
  Chance chance(1);
  const auto average = [&](Attack attack) {
    // The attack is a copy, so critical hits are switched off for the average alone. Single hits
    // vary, and a thousand of them bring the mean close to the expected value.
    attack.criticalHitRate = 0;
    int64_t sum = 0;
    for (int i = 0; i < 1000; i++) sum += Strike(attack, chance).damage;
    return double(sum) / 1000;
  };
  EXPECT_NEAR(average({.attack = 200, .defence = 200}), 100, 2);
  // Ten times both values gives ten times the damage: equal attack and defence bring half of the
  // attack at any height.
  EXPECT_NEAR(average({.attack = 2000, .defence = 2000}), 1000, 20);
  // The skill rate is counted in thousandths: 2500 makes two and a half times the 100 from above.
  EXPECT_NEAR(average({.attack = 200, .defence = 200, .skillRate = 2500}), 250, 5);
  EXPECT_NEAR(average({.attack = 200, .defence = 200, .elementAdvantage = 1}), 130, 3);
  // The element isn't symmetric: an advantage adds 30%, a disadvantage takes 25%.
  EXPECT_NEAR(average({.attack = 200, .defence = 200, .elementAdvantage = -1}), 75, 2);
  // A rate of 1000 is certain, so one strike is enough. Critical hits do half as much again.
  const Hit critical = Strike({.attack = 200, .defence = 200, .criticalHitRate = 1000}, chance);
  EXPECT_TRUE(critical.isCritical);
  EXPECT_NEAR(critical.damage, 150, 8);
  // Even without any attack a hit does 1, and a defence of 0 must not lead to a division by zero.
  EXPECT_EQ(Strike({.attack = 0, .defence = 0}, chance).damage, 1);
  // 208 * 1250 / 1000 = 260. Healing takes the same thousandths and no chance.
  EXPECT_EQ(Healing(208, 1250), 260);
  // Speed is in percent: 1000 * 100 / 125 = 800, so a faster one acts sooner.
  EXPECT_EQ(TimeToNextAction(1000, 125), 800);
}

TEST_F(ServerRulesTest, BattlesAreFoughtWithDecksThatSomebodyIsIn) {
  proto::UserDeckInfo deck{.deck_type = DeckType::Common, .deckid = 1};
  deck.decks.emplace_back().slots.resize(2);
  turn.Put(deck);
  turn.Put(proto::UserDeckTypeInfo{DeckType::Common, 1});
  // The deck exists and is the selected one, but nobody is in it.
  EXPECT_THROW(ChooseDeck(turn, DeckType::Common, 1), Refusal);

  // Written straight into the belongings, past the turn, to have a deck with a number below 101
  // and two slots as the move expects it.
  turn.player->belongings.user_deck[0].modify[0].decks[0].slots[1].battle_card_uniqid = 7;
  MoveDecksIntoGroups(*turn.player);
  // The number 1 is no longer valid after the move, though the deck now has a member.
  EXPECT_THROW(ChooseDeck(turn, DeckType::Common, 1), Refusal);
  const auto chosen = ChosenDeck(turn, DeckType::Common);
  ASSERT_TRUE(chosen);
  // The deck has become 101, the selection has followed it, and its two slots have grown to four.
  EXPECT_EQ(chosen->deckid, 101);
  EXPECT_EQ(chosen->decks[0].slots.size(), 4u);
  EXPECT_NO_THROW(ChooseDeck(turn, DeckType::Common, 101));
}

TEST_F(ServerRulesTest, SomeFloorsOfTheTowerAskWhoComes) {
  constexpr int32_t warmFloor = 1000010102;
  turn.Put(proto::UserStoryInfo{.storyid = warmFloor, .state = StoryState::Open});
  // The same request is sent twice. Only the deck changes in between, so the different answers
  // depend on who is in it.
  const proto::StartStorySendData start{warmFloor, 101, 1};
  EXPECT_THAT(Ask(start), testing::HasSubstr("赤・緑・白")) << "the second one is grey";
  auto deck = *turn.Find<proto::UserDeckInfo>(DeckType::Common, int16_t{101});
  // The grey card is taken out and the slot left empty. Empty slots don't count against the
  // floor's condition.
  deck.decks[0].slots[1] = {};
  turn.Put(deck);
  EXPECT_EQ(Ask(start), "{}");
}

TEST_F(ServerRulesTest, RoomsForSeveralFindGuestsThoughEverybodyHasAGuild) {
  constexpr int32_t quest = 1000101;
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    // Puts whoever has no guild into one, so that nobody without a guild is left to be a guest.
    if (!GuildOf(turn, -person.key)) Join(turn, *FindGuild(turn, 4), -person.key, turn.Now());
  }
  // The room is reserved for a quest that has begun, so this has to succeed first.
  ASSERT_THAT(Ask(proto::StartCoopSendData{quest, 101}), testing::Not(testing::StartsWith("refused")));
  EXPECT_THAT(Ask(proto::ReserveActionsvRoomSendData{servers::Rooms::OfTheHouse(quest), ""}),
              testing::HasSubstr("\"roomid\""));
}

TEST_F(ServerRulesTest, AnEventThatIsOverCanOnlyBeRead) {
  constexpr int32_t event = 1, story = 400010101, boss = 400010301;
  Get(proto::GetEventStoryTopSendData{event});
  // The stage is won already, so the refusals below can't come from a stage that is still locked
  // or can't be skipped yet.
  turn.Put(proto::UserStoryInfo{.storyid = boss, .state = StoryState::OnceRewardReceived, .subgoal_flag = 7});
  const proto::StartStorySendData start{boss, 101, 1};
  EXPECT_EQ(Ask(start), "{}");
  // Ends the battle begun above. Otherwise the later refusal might be due to it and not to the end
  // of the event.
  Ask(proto::CancelStorySendData());
  // Goes exactly to the end time, which no longer belongs to the event.
  clock.Pass(double(FindEvent(turn, event)->main_schedule.end_time - turn.Now()));
  EXPECT_THAT(Ask(start), testing::HasSubstr("終わりました"));
  EXPECT_THAT(Ask(proto::SkipStorySendData{boss, 1, 0}), testing::HasSubstr("終わりました"));
  // A story that is only read needs no deck, hence the zeros, and it still opens after the end.
  EXPECT_EQ(Ask(proto::StartStorySendData{story, 0, 0}), "{}");
}

// Sets of runes only help when each of their shapes can be had.
TEST_F(ServerRulesTest, EveryRuneAndPieceOfFurnitureIsSomewhereToBeHad) {
  std::set<std::string> had;
  // Furniture that a new player owns from the start counts as had. The names are built the way the
  // tables write them, to match the needs below.
  for (const auto& piece : turn.All<proto::UserOfficeFurnitureInfo>()) {
    had.insert("officeroomfurniture/" + std::to_string(piece.furnitureid));
  }
  // Whatever these files refer to is sold, given or drawn somewhere, so their needs serve as the
  // list of what can be had.
  for (const char* file : {"deals.csv", "missionreward.csv", "rewards.csv", "stars.csv"}) {
    for (const Need& need : ReadTable("content/server/", file).needs) had.insert(need.name);
  }
  for (const char* file : {"itemrune.csv", "officeroomfurniture.csv"}) {
    for (const std::string& name : ReadTable("content/tables/", file).definitions) {
      EXPECT_TRUE(had.contains(name)) << name;
    }
  }
}

TEST_F(ServerRulesTest, DailyMissionsOfAnEventComeOnTheDaysOnWhichItIsPlayed) {
  constexpr int32_t event = 3, daily = 200030501, other = 300030601;
  const auto isThere = [this](int32_t id) { return turn.Find<proto::UserMissionInfo>(id).has_value(); };
  // Four weeks are enough to see days with the event, days when it is only shown, and days without
  // it.
  for (int32_t i = 0; i < 28; i++) {
    GoOn(1);
    // Looked up again each day, because its times change when a new turn begins.
    const auto now = FindEvent(turn, event);
    ASSERT_TRUE(now);
    EXPECT_EQ(isThere(other), IsRunning(turn, now->schedule)) << i;
    // The daily mission follows main_schedule, in which the event is played; the other one above
    // stays as long as the whole schedule.
    EXPECT_EQ(isThere(daily), IsRunning(turn, now->main_schedule)) << i;
  }
}
