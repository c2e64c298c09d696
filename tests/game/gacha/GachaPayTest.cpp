/*
 * Checks which ways to pay are offered for a gacha, and what a manager remembers from one list of
 * gachas to the next. A login and one reply fill the player's purses with fixed amounts, WaysToPay
 * judges a gacha built by hand against them, and Told turns the answer into text to compare. The
 * other two tests hand several lists to one manager, because the selection and the marks for new
 * gachas depend on the lists before.
 */
#include "data/tables/GachaTables.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Format.h"
#include "game/gacha/GachaManager.h"
#include "game/home/UserManager.h"
#include "tests/data/player/PlayerDataTest.h"
#include "tests/data/tables/TableMaker.h"

namespace {

using enum GachaPayType;
using Ways = std::vector<GachaPay::Info>;

constexpr int32_t ticket = 1, small = 2, pebble = 3, lacking = 4;

struct GachaPayTest : PlayerDataTest {
  // Members are built before this body runs, so the item table and the UserManager are there when
  // the login and the reply arrive.
  GachaPayTest() {
    Login();
    // The purses hold 1000 gems, 100 of them paid for, 5000 coins, 7 tickets, 25 small ones and 9
    // pebbles. Item 4 is in the table but isn't given, so it serves as what the player lacks.
    Receive(R"("user":[{"modify":[{"paypoint_free":900,"paypoint_googleplay":100}]}],
               "user_money":[{"modify":[{"type":24,"num":5000}]}],
               "user_item":[{"modify":[{"uniqid":1,"itemid":1,"num":7},{"uniqid":2,"itemid":2,"num":25},
                                       {"uniqid":3,"itemid":3,"num":9}]}])");
  }

  const TableMaker<ItemContainer> items{
      "item", "key,name,type\n1,T,GachaTicket\n2,S,GachaSubTicket\n3,P,Normal\n4,L,GachaTicket\n"};
  UserManager& user = engine::SceneObject::Create("Managers").Add<UserManager>();
};

// Writes type, id, price and count, with a mark if the way isn't valid: "Item1:2x3 " is three
// draws at two of item 1 each.
std::string Told(const Ways& ways) {
  std::string told;
  for (const GachaPay::Info& way : ways) {
    told += engine::Format("{0}{1}:{2}x{3}{4} ", engine::EnumName(way.type), way.id, way.num, way.count,
                           way.isValid ? "" : "!");
  }
  return told;
}

} // namespace

TEST_F(GachaPayTest, AnotherListStillShowsTheSelectedGacha) {
  GachaManager& gachas = engine::SceneObject::Create("Gachas").Add<GachaManager>();
  const auto take = [&](std::initializer_list<int32_t> ids) {
    proto::GetGachaListReceiveData reply;
    for (const int32_t id : ids) {
      reply.gacha_list.push_back({.gacha_base = {.gachaid = id}, .play_infos = {{.out_num_max = 1}}});
    }
    gachas.TakeGachaList(reply);
    return gachas.SelectedGacha()->gacha_base.gachaid;
  };
  EXPECT_EQ(take({1, 2, 3, 4}), 1);
  gachas.SelectGachaInfo(3);
  EXPECT_EQ(take({2, 3, 4}), 3);
  EXPECT_EQ(take({4, 2, 1, 3}), 3);
  // 3 is gone, and 5 is selected, which stands where 3 stood in the list before, not the first
  // entry.
  EXPECT_EQ(take({4, 2, 1, 5}), 5) << "it is over";
}

TEST_F(GachaPayTest, ThereIsAWayForEachPurse) {
  struct Case {
    const char* what;
    GachaPayType type;
    int32_t id;
    proto::GachaPlayInfo play;
    std::string ways;
  };
  // The last number is the price of one draw: 7 tickets at 2 pay for 3 draws, 25 small ones at 10
  // for 2. 5000 coins at 1000 would pay for 5, but an out_num_max of 3 cuts that down.
  const cache::GachaPayReplace_Info forTicket{Item, ticket, 2}, forSmall{Item, small, 10}, forCoins{Money, 0, 1000},
      forLacking{Item, lacking, 1};
  const Case cases[] = {
      {"gems buy one at a time", PayPoint, 0, {.out_num_max = 10, .pay_point_num = 100}, "PayPoint0:100x1 "},
      {"too few of them", PayPoint, 0, {.out_num_max = 1, .pay_point_num = 1001}, "PayPoint0:1001x1! "},
      {"only those that were paid for",
       PayPoint,
       0,
       {.out_num_max = 1, .is_pay = 1, .pay_point_num = 101},
       "PayPoint0:101x1! "},
      {"tickets go before gems",
       PayPoint,
       0,
       {.out_num_max = 10, .pay_point_num = 50, .pay_replace_infos = {forTicket, forSmall}},
       "Item1:2x3 Item2:10x2 "},
      {"but not for what only gems buy",
       PayPoint,
       0,
       {.out_num_max = 10, .is_pay = 1, .pay_point_num = 50, .pay_replace_infos = {forTicket}},
       "PayPoint0:50x1 "},
      {"tickets that the player lacks",
       PayPoint,
       0,
       {.out_num_max = 10, .pay_point_num = 50, .pay_replace_infos = {forLacking}},
       "PayPoint0:50x1 "},
      {"coins in place of a thing",
       Item,
       pebble,
       {.out_num_max = 3, .pay_point_num = 1, .pay_replace_infos = {forCoins}},
       "Money0:1000x3 "},
      {"a ticket whose others are tickets, too",
       Item,
       ticket,
       {.out_num_max = 10, .pay_point_num = 2, .pay_replace_infos = {forSmall}},
       "Item1:2x3 Item2:10x2 "},
      {"nothing", Free, 0, {.out_num_max = 1}, "Free0:0x1 "},
      {"for nothing but an item", Item, pebble, {.out_num_max = 5, .pay_point_num = 0}, "Item3:0x1 "},
      {"a negative price", Item, pebble, {.out_num_max = 5, .pay_point_num = -1}, "Item3:-1x1! "},
  };
  for (const Case& one : cases) {
    const proto::GachaInfo gacha{.gacha_base = {.def_pay_type = one.type, .def_pay_typeid = one.id},
                                 .play_infos = {one.play}};
    // With a price of 0 or less, the purse can't be divided by it to get a count, so those cases
    // expect 1.
    EXPECT_EQ(Told(GachaPay::WaysToPay(gacha, one.play, true)), one.ways) << one.what;
  }

  // 9 pebbles would pay for 9 draws and out_num_max allows 10, but 3 things are left, so the box
  // sets the count.
  proto::GachaInfo box{.gacha_base = {.gacha_type = GachaType::Box, .def_pay_type = Item, .def_pay_typeid = pebble},
                       .play_infos = {{.out_num_max = 10, .pay_point_num = 1}},
                       .box_info = {{0, 3}}};
  EXPECT_EQ(Told(GachaPay::WaysToPay(box, box.play_infos[0], true)), "Item3:1x3 ") << "what is left in it";
  box.box_info[0].remain_num = 0;
  EXPECT_FALSE(GachaPay::WaysToPay(box, box.play_infos[0], true)[0].isValid);
}

TEST_F(GachaPayTest, AGachaThatComesAgainIsNewAgain) {
  const TableMaker<GachaClientContainer> all{"gachaclient", "key,caution_text\n1,always\n2,at times\n"};
  GachaManager& gachas = engine::SceneObject::Create("Gachas").Add<GachaManager>();
  const proto::GachaInfo always{.gacha_base = {.gachaid = 1}}, atTimes{.gacha_base = {.gachaid = 2}};
  gachas.TakeGachaList({{always, atTimes}});
  for (const int32_t id : {1, 2}) gachas.CheckNew(id);
  gachas.TakeGachaList({{always, atTimes}});
  EXPECT_FALSE(gachas.IsNew(2));
  // Gacha 2 is missing here, which drops its mark as seen, while 1 stays listed and keeps it.
  gachas.TakeGachaList({{always}});
  gachas.TakeGachaList({{always, atTimes}});
  EXPECT_FALSE(gachas.IsNew(1));
  EXPECT_TRUE(gachas.IsNew(2));

  gachas.CheckNew(2);
  proto::GachaInfo next = atTimes;
  // The start moves to 28 days in seconds, but the id stays in the list, and that is what counts.
  next.schedule.start_time = 28 * 86400;
  gachas.TakeGachaList({{always, next}});
  EXPECT_FALSE(gachas.IsNew(2)) << "it was listed all the time";
}
