// Whatever missions ask for, they move when players do it.
#include <map>
#include <set>

#include "data/tables/CardGrowTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/StoryId.h"
#include "records/methods/Account.h"
#include "records/methods/Arena.h"
#include "records/methods/Cards.h"
#include "records/methods/Competitions.h"
#include "records/methods/EventGachas.h"
#include "records/methods/Gacha.h"
#include "records/methods/OfficeWork.h"
#include "records/methods/Rooms.h"
#include "records/methods/Shops.h"
#include "records/methods/Story.h"
#include "records/player/Battles.h"
#include "records/player/Story.h"
#include "servers/battle/Room.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Missions.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::Not;
using testing::StartsWith;

namespace {

using Kind = std::pair<CompleteCountType, RecordCountType>;

// Only the first condition of a row is looked at. The second half keeps apart rows that share a
// count type, such as the Record ones, which differ by what they record.
Kind KindOf(const MissionRow& row) {
  return {row.completeCountType1, row.completeCountrecordCountType1};
}

// Somebody who has played for months, and for whom every mission begins anew.
struct MissionKindsTest : ServerRulesTest {
  MissionKindsTest() {
    // The login has to come after the settings above it. The belongings are emptied first, so the
    // cards and runes that the cases pick with at(0) were brought by the login or by requests
    // after it.
    common.chance = Chance(1);
    common.addresses.action = "here:1";
    common.grown = true;
    turn.player->belongings = {};
    Do(proto::ConnectSendData());
    clock.Pass(8 * day); // all who were at work are back, and no campaign makes stories cheaper
    // Collects the work in slot 1, because Work() later sends a worker to that same slot.
    Do(proto::FinishOfficeWorkSendData{{1}});
  }

  template <class Request>
  void Do(const Request& request) {
    // A refusal fails the test under the request's name but doesn't stop it, so the steps after it
    // still run.
    EXPECT_THAT(Ask(request), Not(StartsWith("refused"))) << engine::DescriptionOf<Request>().name;
  }

  // Opens all missions of the table again with no progress, so each case counts from zero even if
  // an earlier one has moved or cleared them. The goal lies far above the largest count expected
  // here, which is 30, so a mission doesn't end while it is being counted.
  void BeginAll() {
    constexpr int64_t most = 1'000'000'000;
    for (const MissionRow& row : turn.Table<MissionContainer>().items) {
      turn.Put(proto::UserMissionInfo{.missionid = row.key, .state = MissionState::Open, .num_max = most});
    }
  }

  // As the client does it, up to the battle's end.
  void Play(int32_t storyid) {
    // The story has to be started before its room is made, and the room has to exist before the
    // battle can be looked up by the player's id. The finish request comes last, once the battle
    // has a result.
    Do(proto::StartStorySendData{storyid, 101, true});
    Do(proto::CreateActionsvRoomSendData{.worker_type = WorkerType::Story, .storyid = storyid, .is_rematch = {}});
    Battle& battle = common.rooms.OfUser(turn.player->userid)->battle;
    battle.BringWave();
    // The battle runs until it waits for nobody. When it waits for a wave, the next one is
    // brought; otherwise it waits for a command and gets the one that the battle itself advises.
    for (Battle::Waits waits; (waits = battle.GoOn()) != Battle::Waits::ForNobody;) {
      waits == Battle::Waits::ForWave ? battle.BringWave() : battle.CarryOut(battle.Advise(Battle::UsualMode()));
    }
    // A lost battle leaves Play here, before the finish is asked for. The calling case goes on,
    // and its counts then fail as well.
    ASSERT_EQ(battle.ResultOf(turn.player->userid), GameResult::Win) << storyid;
    Do(proto::FinishActionsvRoomSendData());
  }
  void ClearFirstChapterByNight() {
    // The five stories are written as finished straight into the player's records, without a
    // battle. The missions can learn of them only when they are judged afterwards.
    for (int32_t storyid = 100010181; storyid <= 100010185; storyid++) {
      turn.Put(proto::UserStoryInfo{.storyid = storyid, .state = StoryState::OnceRewardReceived, .rewards = {}});
    }
  }
  void EarnWhatIsCounted() {
    for (const MissionRow& row : turn.Table<MissionContainer>().items) {
      if (row.contentType == ContentType::Mission) continue;
      // Missions whose content is other missions are passed over. They stay open as BeginAll left
      // them and can count the ones cleared here.
      turn.Put(proto::UserMissionInfo{.missionid = row.key, .state = MissionState::Clear});
    }
  }
  void WinCoop() {
    const auto now = int32_t(turn.Now());
    // The finished game is put into the player's history by hand, and the request then names it by
    // the same time, so both have to use one value of now.
    turn.player->coop_games = {{.history = {1000101, GameResult::Win, now, now}, .members = {}, .damage_battle = {}}};
    Do(proto::ReceiveCoopRewardListSendData{{now}});
  }
  // Takes either kind of card. It is set to rank 1 first, because the price sent is read from row
  // 1 of the rank table, and that row has separate prices for battle and assist cards.
  void PowerUp(auto card, bool isAssist) {
    card.card_grow_powerup_rank = 1;
    turn.Put(card);
    const auto step = turn.Table<CardPowerupRankContainer>().Get(1);
    const int64_t id = [&] {
      // The two card types name their id differently. The type depends on the template, so the
      // branch that doesn't fit is dropped and needn't compile.
      if constexpr (requires { card.battle_card_uniqid; })
        return card.battle_card_uniqid;
      else
        return card.assist_card_uniqid;
    }();
    Do(proto::PowerupCardSendData{id, isAssist, 1, isAssist ? step->assistUseMoney : step->battleUseMoney, {}});
  }
  // Puts the first battle card back to fixed ranks, so that raising the card and raising its skill
  // start from the same state whatever the cases before them did to it.
  proto::UserBattleCardInfo Young() {
    auto card = turn.All<proto::UserBattleCardInfo>().at(0);
    card.card_grow_rank = 20;
    card.card_grow_exp = 0;
    card.card_grow_skill_rank1 = 1;
    turn.Put(card);
    return card;
  }
  void Work() {
    const auto order = Get(proto::GetOfficeWorkOrderListSendData()).office_work_orders.at(0).order;
    const int64_t worker = turn.All<proto::UserAssistCardInfo>().at(0).assist_card_uniqid;
    Do(proto::StartOfficeWorkSendData{1, order.office_work_orderid, {worker}});
    // The clock counts in seconds and the order in minutes: an order of 60 minutes passes 3600.
    clock.Pass(order.order_base.work_minute * 60.0);
    Do(proto::FinishOfficeWorkSendData{{1}});
  }
  void Buy() {
    const auto shop = Get(proto::GetShopListSendData()).shop_info_list.at(0);
    // The shop's index and the price are taken from the list just received, so the purchase agrees
    // with what the shop offers now.
    Do(proto::BuyShopLineupsSendData{shop.shopid, shop.update_idx, {0}, {1}, shop.deals.at(0).deals.at(0).need_price});
  }
  void WinInArena() {
    // Tries again on a new day until a fight is won. The missions begin anew inside the loop, so
    // lost days leave no counts behind and the expected 1 belongs to the winning day alone.
    for (bool isWon = false; !isWon;) {
      clock.Pass(day);
      NewDay(turn);
      BeginAll();
      const int32_t userid = Get(proto::GetArenaTargetUserListSendData()).users.back().battle_user.userid;
      Do(proto::LockArenaTargetUserSendData{userid});
      Do(proto::StartBattleArenaSendData{userid, 101});
      Do(proto::BackstageActionsvRoomSendData{WorkerType::Arena});
      // Time has to pass between sending the fight backstage and asking for its result; the end of
      // the battle is requested only after that.
      clock.Pass(6);
      Do(proto::BackstageCheckResultActionsvRoomSendData{WorkerType::Arena});
      isWon = Get(proto::EndBattleArenaSendData()).rank_reason == ArenaRankReason::Win;
    }
  }
};

// Each case begins all missions anew, carries out one act and compares the counts. The kinds that
// moved are gathered over all cases, and at the end each kind in the table must be among them or
// be listed as tested elsewhere. The cases share one player and run in order, so what one leaves
// behind is there for the next.
TEST_F(MissionKindsTest, EachMovesByWhatItAsksFor) {
  constexpr int32_t story = 100010101, stall = 400010201, boss = 400010301, bread = 4001;
  const int64_t rune = turn.All<proto::UserRuneInfo>().at(0).uniqid;
  struct Case {
    std::string act;
    std::function<void()> carryOut;
    std::map<int32_t, int64_t> counts; // by missions
  } cases[] = {
      {"log in", [&] { GoOn(1); }, {{100000001, 1}, {300080601, 1}, {100000009, 0}}},
      {"play on in the evening, which counts once",
       [&] {
         // Three returns within 8.5 hours: the evening mission must show 1, not 3, and the login
         // mission must stay at 0.
         for (const double time : {5.5 * hour, 1.0 * hour, 2.0 * hour}) {
           clock.Pass(time);
           NewDay(turn);
         }
       },
       {{100000001, 0}, {100000009, 1}}},
      {"win", [&] { Play(story); }, {{100000002, 1}, {100000003, 5}, {1000100102, 5}, {1000100103, 1}}},
      {"win at the stalls", [&] { Play(stall); }, {{200010501, 1}}},
      {"fight the guardian",
       [&] {
         Do(proto::GetEventStoryTopSendData{StoryId::LargeId(boss)}); // brings the day's tickets
         Play(boss);
       },
       {{200010502, 1}, {100000003, 0}}},
      {"skip",
       [&] {
         // Two skips of the story won above count like two wins: 2 where one win gave 1, and 10
         // where it gave 5.
         Do(proto::SkipStorySendData{story, 2, 0});
       },
       {{100000002, 2}, {100000003, 10}}},
      {"win with others", [&] { WinCoop(); }, {{100000007, 1}, {1000100109, 1}}},
      {"raise a card",
       [&] {
         Do(proto::RankupCardSendData{Young().battle_card_uniqid, false, {{110001003, 20}}});
       },
       {{100000004, 19}}},
      {"power a battle card up",
       [&] { PowerUp(turn.All<proto::UserBattleCardInfo>().at(0), false); },
       {{500000003, 1}}},
      {"power an assist card up",
       [&] { PowerUp(turn.All<proto::UserAssistCardInfo>().at(0), true); },
       {{500000003, 1}}},
      {"raise a skill",
       [&] {
         Do(proto::SkillRankupCardSendData{Young().battle_card_uniqid, false, {1}});
       },
       {{500000007, 1}}},
      {"draw",
       [&] {
         Do(proto::ExecuteGachaSendData{1, GachaPayType::PayPoint, 0, 0, 1});
       },
       {{500000004, 1}, {1000100104, 1}, {300080602, 1}}},
      {"find the treasure of the day, in which nobody is",
       [&] {
         // The same three missions that the draw before moved by 1 must stay at 0 here.
         Do(proto::ExecuteGachaSendData{7, GachaPayType::Free, 0, 0, 1});
       },
       {{500000004, 0}, {1000100104, 0}, {300080602, 0}}},
      {"give",
       [&] {
         Do(proto::UseCharaPresentItemSendData{newCard, bread, 2});
       },
       {{100000006, 2}}},
      {"work", [&] { Work(); }, {{500000010, 1}, {100000005, 1}, {1000100108, 1}, {1000100209, 1}}},
      {"buy", [&] { Buy(); }, {{500000012, 1}, {1000100106, 1}}},
      {"raise a rune",
       [&] {
         Do(proto::RankupRuneSendData{rune, 1, {}});
       },
       {{390010106, 1}, {1000100206, 1}}},
      {"refine a rune",
       [&] {
         Do(proto::RefineRuneSendData{rune, 2, {}});
       },
       {{400001101, 2}, {1000100207, 2}}},
      {"win in the arena", [&] { WinInArena(); }, {{390010107, 1}, {400000801, 1}, {1000100208, 1}}},
      {"clear a chapter by night", [&] { ClearFirstChapterByNight(); }, {{400000211, 1}}},
      {"earn other missions", [&] { EarnWhatIsCounted(); }, {}},
      {"find points", [&] { AddMoney(turn, RewardType::MoneyEventPoint, 1, 30); }, {{300010605, 30}}},
  };
  // Read off what the player has, or looked at by the tests of their events.
  using enum CompleteCountType;
  // Listed by count type alone, so a type named here excuses all its rows, whatever they record.
  std::set<CompleteCountType> elsewhere{EventFloodCoopClearCount,
                                        EventFloodCoopScore,
                                        EventFloodCoopGuildClearCount,
                                        EventFloodCoopGuildScore,
                                        EventUserGuildBattleScorePointTotal,
                                        EventCompetitionPlayCount,
                                        EventCompetitionHighScore,
                                        EventCompetitionTotalHighScore,
                                        EventLimitedPvpBattleCount,
                                        EventLimitedPvpTotalScore,
                                        EventLimitedPvpBestRank,
                                        RecaptureBattleCount,
                                        RecaptureBattleGuildLocationCompleteTotal};
  // Starts with one Record kind that no case here moves. Without it, the last check would fail for
  // its rows.
  std::set<Kind> moved{{Record, RecordCountType::GuildBattlePlay}};
  for (const auto& [act, carryOut, counts] : cases) {
    SCOPED_TRACE(act);
    BeginAll();
    carryOut();
    JudgeMissions(turn);
    for (const auto& [mission, count] : counts) {
      EXPECT_EQ(Mission(mission).num, count) << mission;
      // Also taken in when the expected count is 0. The missions listed with a 0 each have another
      // case that expects more of them.
      moved.insert(KindOf(*turn.Table<MissionContainer>().Get(mission)));
    }
    for (const proto::UserMissionInfo& mission : turn.All<proto::UserMissionInfo>()) {
      const auto row = turn.Table<MissionContainer>().Get(mission.missionid);
      // Other missions that moved along count too, except Record ones. Those prove their kind only
      // by being named in a case with their number, so a new Record kind needs an entry of its
      // own.
      if (row && row->completeCountType1 != Record && mission.num > 0) moved.insert(KindOf(*row));
    }
  }
  // A new row in the table with a kind that nothing moves fails here, which asks for a new case
  // above or a place in elsewhere.
  for (const MissionRow& row : turn.Table<MissionContainer>().items) {
    EXPECT_TRUE(moved.contains(KindOf(row)) || elsewhere.contains(row.completeCountType1)) << row.key << row.desc;
    const bool isOfQuests = std::set{StoryClear, StoryBookClear, StoryBookHardClear}.contains(row.completeCountType1);
    EXPECT_FALSE(isOfQuests && row.content_param1.empty()) << row.desc << " leads to no quest of its own";
  }
}

// A picture stays covered until each mission of the one before it is done.
TEST_F(MissionKindsTest, WhoHasNothingLeftToRaiseUncoversAllPictures) {
  using enum CompleteCountType;
  constexpr int32_t panels = 10; // how their missions' ids begin
  // These counts stop growing once there is nobody left to give to and no card left to power up,
  // so a picture that asked for them could stay covered for good.
  const std::set ending{EventTermCharaPresentItemTotal, EventTermBattleCardPowerupRankup,
                        EventTermAssistCardPowerupRankup};
  for (const MissionRow& row : turn.Table<MissionContainer>().items) {
    // Whole division leaves the leading digits of the id: 1000100102 gives 10 and belongs to the
    // pictures, while 500000003 gives 5 and may ask for such things.
    EXPECT_FALSE(row.key / 100'000'000 == panels && ending.contains(row.completeCountType1)) << row.desc;
  }
}

} // namespace
