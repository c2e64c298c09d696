#include "cards/CardManager.h"
#include "cards/growth/GrowBulkCardStatus.h"
#include "cards/growth/GrowLimitBreakCardStatus.h"
#include "cards/growth/GrowOpenRuneSlotCardStatus.h"
#include "cards/status/CloneCardStatus.h"
#include "data/player/UserAccount.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "records/player/DiffResult.h"
#include "servers/rules/Goods.h"
#include "tests/data/player/PlayerDataTest.h"

using enum RewardType;

namespace {

// The client and the rules of the local server, with the tables of the game.
struct GrowthOnServerTest : PlayerDataTest {
  static constexpr int32_t ownCard = 100100101;

  GrowthOnServerTest() {
    turn.player = &common.state.Add("device");
    turn.player->belongings = common.content.Read<proto::DiffResultReceiveData>("new_player");
    auto status = *turn.Find<proto::UserStatusInfo>();
    status.rank = 30;
    turn.Put(status);
    std::vector<cache::RewardSimple> gifts = {{Money, 0, 1'000'000},
                                              {Item, turn.Constants().item_card_limit_break_itemid, 60, ownCard}};
    for (const ItemRow& item : common.tables.Get<ItemContainer>().items) {
      const bool grows = item.type == ItemType::CardAddExp || item.type == ItemType::CardStatusup ||
                         item.type == ItemType::CardSkillRankup || item.type == ItemType::CardOpenRuneSlot;
      if (grows) gifts.push_back({Item, item.key, 99});
    }
    servers::Grant(turn, gifts);

    Use<BattleCardContainer, AssistCardContainer, CardRankContainer, CardRankGrowContainer, CardLimitBreakGrowContainer,
        CardPowerupRankGrowContainer, CardPowerupRankContainer, CardPowerupRankCostContainer,
        CardLimitBreakCostContainer, CardSkillRankCostContainer, CardOpenRuneSlotContainer, ItemContainer,
        CharaContainer>();
    Login();
    user.rankMaxInfo = {100, 10};
    turn.diff = {turn.player->belongings};
    turn.diff[0].server_const = common.content.Read<proto::DiffResultReceiveData>("everybody").server_const;
    SocialsvProtoGen::Send(proto::GetOnceDiffResultAllSendData());
    Answer("\"diff\":" + engine::ToJson(turn.diff));
    manager.OnUserRankMaxInfoReceive();
    requests.clear();
  }

  // The client reads the same tables until the test ends.
  template <class... Tables>
  void Use() {
    (const_cast<Tables&>(common.tables.Get<Tables>())._SetInstance(), ...);
  }

  const ICardInfo& Card() const { return *manager.battleCards().Item(ownCard); }

  // Sends what a screen would; the server answers everything. Tells what came of it.
  std::string Grow(const auto& status) {
    std::string outcome = "nothing";
    const auto note = [&](const char* what) {
      return engine::Callback<void()>(network, [&, what] { outcome = what; });
    };
    status->Send(note("grown"), note("refused"));
    while (!requests.empty()) {
      turn.diff.clear();
      try {
        const std::string record =
            servers::SocialMethods::Find(requests.front().method)->answer(turn, requests.front().json);
        Answer("\"diff\":" + engine::ToJson(turn.diff), record);
      } catch (const servers::Refusal& refusal) {
        Answer(Warning(static_cast<int>(refusal.result)));
      }
    }
    return outcome;
  }

  servers::Common common{.addresses = {},
                         .state = servers::State(""),
                         .content = servers::Content("content/server"),
                         .tables = servers::Tables("content/server")};
  servers::SocialTurn turn{common};
  UserAccount& user = engine::SceneObject::Create("User").Add<UserAccount>();
  CardManager& manager = engine::SceneObject::Create("Cards").Add<CardManager>();
};

} // namespace

TEST_F(GrowthOnServerTest, GivesWhatWasPromised) {
  const auto grows = [&](const auto& status) {
    const CloneCardStatus promised(*status);
    EXPECT_GT(promised.totalPower(), Card().status()->totalPower());
    EXPECT_EQ(Grow(status), "grown");
    EXPECT_EQ(Card().status()->totalPower(), promised.totalPower());
  };
  const auto level = Card().grow().level.CreateEditStatus();
  ASSERT_TRUE(level->LimitMax());
  grows(level);
  EXPECT_EQ(Card().status()->level(), 30);
  while (Card().grow().limitBreak.condition().IsSuccess()) grows(Card().grow().limitBreak.CreateEditStatus());
  EXPECT_GT(Card().status()->limitBreak(), 3);
  const auto power = Card().grow().power.CreateEditStatus();
  power->LimitMax();
  while (power->conditionInfo()->IsFailure() && power->Decrement()) continue; // down to what can be paid
  grows(power);
  const auto skill = Card().grow().skill1.CreateEditStatus();
  skill->LimitMax();
  grows(skill);
  ASSERT_TRUE(Card().grow().openRuneSlot.condition().IsSuccess());
  EXPECT_EQ(Grow(Card().grow().openRuneSlot.CreateEditStatus()), "grown");
  EXPECT_EQ(Card().GetTotalRuneSlotNum(), 4);
}

TEST_F(GrowthOnServerTest, RefusesWhatTheClientWouldNotOffer) {
  const auto power = Card().grow().power.CreateEditStatus();
  power->Increment(9);
  ASSERT_TRUE(power->conditionInfo()->IsFailure());
  const auto limitBreak = Card().grow().limitBreak.CreateEditStatus();
  limitBreak->Increment(9);
  const auto skill = Card().grow().skill1.CreateEditStatus();
  skill->Increment(99);
  const int32_t before = Card().status()->totalPower();
  EXPECT_EQ(Grow(power) + Grow(limitBreak) + Grow(skill), "refusedrefusedrefused");
  EXPECT_EQ(Grow(Card().grow().level.CreateEditStatus()), "grown") << "no items, no growth";
  EXPECT_EQ(Card().status()->totalPower(), before);
}
