/*
 * Plays a player's turn against the server rules for characters: presents and experience, the
 * stories these open, who may stand on the home screens, and where furniture may be put. Requests
 * go in through Ask, which returns the reply as text: "{}" for one carried out, a text starting
 * with "refused" for one turned down. Each test then reads the player's rows back from the turn to
 * see what changed. Goods that a request needs are granted first, and some steps call the rules
 * directly where a request would be a long way round.
 */
#include "data/tables/CardId.h"
#include "data/tables/CharaTables.h"
#include "records/methods/Cards.h"
#include "records/methods/OfficeWork.h"
#include "records/player/ServerConst.h"
#include "records/player/Story.h"
#include "servers/rules/Experience.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Stories.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

struct FriendsTest : ServerRulesTest {
  static constexpr int32_t bread = 4001, ownTag = 4101, somebodyElsesBird = 4102, mira = 1;

  // Gives a copy of the row as it is at that moment, so call it again after each change. The row
  // has to exist, because the result of Find is dereferenced unchecked.
  proto::UserCharaInfo Mira() { return *turn.Find<proto::UserCharaInfo>(mira); }
  int64_t Items(int32_t id) { return Held(turn, RewardType::Item, id); }
};

} // namespace

TEST_F(FriendsTest, PresentsMakeFriendsAndRanksBringTheirRewards) {
  Grant(turn,
        std::vector<cache::RewardSimple>{
            {RewardType::Item, bread, 10}, {RewardType::Item, ownTag, 4}, {RewardType::Item, somebodyElsesBird, 1}});
  // One reason for each row: no piece at all, 11 where 10 are held, a present meant for somebody
  // else, an item that wasn't granted here, and a card whose character the player doesn't know.
  const proto::UseCharaPresentItemSendData refused[] = {{ownCard, bread, 0},
                                                        {ownCard, bread, 11},
                                                        {ownCard, somebodyElsesBird, 1},
                                                        {ownCard, 2111, 1},
                                                        {newCard, bread, 1}};
  for (const auto& request : refused) EXPECT_THAT(Ask(request), StartsWith("refused")) << request.use_itemid;
  // A refusal must not have taken anything on its way.
  EXPECT_EQ(Items(bread), 10);

  const int32_t before = Mira().chara_exp;
  EXPECT_EQ(Ask(proto::UseCharaPresentItemSendData{ownCard, bread, 10}), "{}");
  // Each piece of bread is worth 20, so ten of them add 200.
  EXPECT_EQ(Mira().chara_exp, before + 10 * 20);
  EXPECT_EQ(Items(bread), 0);

  const int32_t stranger = CardId::GetCharaId(newCard);
  // Experience for a character without a row is dropped; granting it must not create the row, or
  // the player would know somebody they never got.
  Grant(turn, std::vector<cache::RewardSimple>{RewardOf(RewardType::ExpCharaUnique, stranger, 100)});
  EXPECT_FALSE(turn.Find<proto::UserCharaInfo>(stranger)) << "whose order was carried out";

  const int32_t rank = Mira().chara_rank;
  // Both are counted before the rank rises, so that the checks below see just what the ranks
  // brought.
  const int64_t fruits = Items(2401), coins = Held(turn, RewardType::Money, 0);
  EXPECT_EQ(Ask(proto::UseCharaPresentItemSendData{ownCard, ownTag, 4}), "{}");
  EXPECT_GT(Mira().chara_rank, rank);
  EXPECT_EQ(Items(2401), fruits) << "what raises a status counts by the rank alone";
  // Far more than the last rank needs: the rank has to stop at the maximum from the constants
  // instead of running past the table.
  AddCharaExp(turn, mira, 100'000'000);
  EXPECT_EQ(Mira().chara_rank, turn.Constants().chara_rank_max);
  EXPECT_GT(Held(turn, RewardType::Money, 0), coins) << "some ranks bring coins";
  // One fresh piece is granted, so the refusal below can't come from an empty stock.
  Grant(turn, std::vector<cache::RewardSimple>{{RewardType::Item, bread, 1}});
  EXPECT_THAT(Ask(proto::UseCharaPresentItemSendData{ownCard, bread, 1}), StartsWith("refused")) << "nothing to win";
}

TEST_F(FriendsTest, HowWellOneKnowsSomebodyOpensTheirStories) {
  constexpr int32_t first = 500010101, second = first + 1;
  // Dereferences the story's row, which therefore has to be there while the story is still closed.
  const auto isOpen = [this](int32_t story) {
    return turn.Find<proto::UserStoryInfo>(story)->state != StoryState::Close;
  };
  const auto& ranks = turn.Table<CharaRankContainer>();
  // Adds the difference between the rank's total and what is there now, so the ranks must be asked
  // for in rising order.
  const auto reach = [&](int32_t rank) { AddCharaExp(turn, mira, ranks.Get(rank)->totalExp - Mira().chara_exp); };
  reach(5);
  // The first story is read well before the rank is reached. Nothing but AddCharaExp runs between
  // the last two checks, so it is the gain of experience that has to open the second one.
  ClearStory(turn, first);
  reach(13);
  EXPECT_FALSE(isOpen(second)) << "reading alone doesn't";
  reach(14);
  EXPECT_TRUE(isOpen(second));
}

TEST_F(FriendsTest, OnlyWhomThePlayerKnowsLivesAtHome) {
  using enum HomeUitabType;
  // The first list holds who lives at home, the second who stands on the tabs. An unknown card is
  // refused in either of them.
  EXPECT_THAT(Ask(proto::ChangeHomeCharaSendData{{}, {{Story, newCard}}}), StartsWith("refused"));
  EXPECT_THAT(Ask(proto::ChangeHomeCharaSendData{{{newCard, 0}}, {}}), StartsWith("refused"));
  EXPECT_EQ(Ask(proto::ChangeHomeCharaSendData{{{ownAssist, 1}, {ownCard, 0}}, {{Quest, ownCard}}}), "{}");
  EXPECT_EQ(Status().homeuitab_quest_battle_cardid, ownCard);
  ASSERT_EQ(Status().home_charas.home_charas.size(), 2u);
  // The order of the request is kept: the assist card was sent first and stays first.
  EXPECT_EQ(Status().home_charas.home_charas[0].cardid, ownAssist);
}

// Choosing a card that already stands on another tab makes the two tabs swap, so that the choice
// leaves no second copy and no gap.
TEST_F(FriendsTest, NobodyStandsAtTwoPlaces) {
  using enum HomeUitabType;
  using Status = proto::UserStatusInfo;
  // The order of these pointers is the order of the numbers in before and after: Home, Quest,
  // Chara, Story.
  constexpr int32_t Status::*places[] = {&Status::homeuitab_home_battle_cardid, &Status::homeuitab_quest_battle_cardid,
                                         &Status::homeuitab_chara_battle_cardid,
                                         &Status::homeuitab_story_battle_cardid};
  constexpr int32_t a = ownCard, b = 100400101, c = 100300101, d = 100500101;
  for (const int32_t card : {b, c, d}) {
    Grant(turn, std::vector<cache::RewardSimple>{{RewardType::BattleCard, card, 1}});
  }
  struct Case {
    std::vector<int32_t> before;
    std::vector<proto::HomeUiTabCharaInfo> chosen;
    std::vector<int32_t> after;
  };
  // Choices are carried out one after the other. In the second case b goes Home and a takes its
  // place at Quest, giving b, a, c, d; then a goes to Story and d moves to Quest, giving b, d, c,
  // a. In the third, b and the a at Quest swap, and the other copies of a stay.
  for (const Case& each :
       {Case{{a, b, c, d}, {{Home, b}}, {b, a, c, d}}, Case{{a, b, c, d}, {{Home, b}, {Story, a}}, {b, d, c, a}},
        Case{{b, a, a, a}, {{Quest, b}}, {a, b, a, a}}}) { // who is new knows few people
    // The alias above hides the fixture's method of the same name, hence the full name. The row is
    // overwritten for each case, so none depends on the one before.
    auto status = ServerRulesTest::Status();
    for (size_t i = 0; i < std::size(places); i++) status.*places[i] = each.before[i];
    turn.Put(status);
    EXPECT_EQ(Ask(proto::ChangeHomeCharaSendData{{}, each.chosen}), "{}");
    std::vector<int32_t> after;
    for (const auto place : places) after.push_back(ServerRulesTest::Status().*place);
    EXPECT_EQ(after, each.after);
  }
}

TEST_F(FriendsTest, FurnitureStandsWhereItFits) {
  using enum OfficeRoomFurnitureType;
  constexpr int32_t desk = 1, brazier = 101;
  Grant(turn, std::vector<cache::RewardSimple>{{RewardType::OfficeFurniture, desk, 1},
                                               {RewardType::OfficeFurniture, brazier, 1}});
  // Relies on the pieces being listed in the order in which they were granted.
  const int64_t deskId = turn.All<proto::UserOfficeFurnitureInfo>()[0].uniqid;
  const int64_t brazierId = turn.All<proto::UserOfficeFurnitureInfo>()[1].uniqid;
  // Sends a single kind of furniture, which lets the test see that the other kinds keep their
  // places.
  const auto place = [this](OfficeRoomFurnitureType type, std::vector<int64_t> pieces) {
    return Ask(proto::UpdateOfficeRoomPlacementFurnitureSendData{{{{type, std::move(pieces)}}}});
  };
  EXPECT_THAT(place(Main, {brazierId}), StartsWith("refused"));
  // Differs from the accepted request below just in its second place: a piece can't stand twice,
  // while -1 may be repeated.
  EXPECT_THAT(place(Ornament, {brazierId, brazierId, -1, -1}), StartsWith("refused"));
  EXPECT_EQ(place(Ornament, {brazierId, 0, -1, -1}), "{}");
  EXPECT_EQ(place(Main, {deskId}), "{}");
  ASSERT_EQ(turn.player->furniture.furnitures.size(), 2u) << "one kind leaves the others alone";
  EXPECT_THAT(turn.player->furniture.furnitures[0].uniqids, ElementsAre(brazierId, 0, -1, -1));

  // Looks the row up at each call, since the request below changes it.
  const auto isByChance = [&] { return turn.Find<proto::UserOfficeFurnitureInfo>(deskId)->placement == 1; };
  EXPECT_TRUE(isByChance()) << "a place that is left to chance isn't empty";
  EXPECT_EQ(Ask(proto::UpdateOfficeRoomPlacementFurnitureFlagSendData{{{deskId, 0}}}), "{}");
  EXPECT_FALSE(isByChance());
  EXPECT_THAT(Ask(proto::UpdateOfficeRoomPlacementFurnitureFlagSendData{{{99, 1}}}), StartsWith("refused"));
}
