/*
 * Plays in the guild's hall: gives experience, buys at the machine, and looks at what becomes of
 * the hall when the server refuses something or the player is no longer a member. Successes are
 * checked against figures noted before the tap. Failures come from Refuse, from a warning raised
 * by hand or from leaving without the page's knowledge. After the message is closed, the hall
 * either asks for its guild again, closes, or shows the search, in which go_Main is inactive.
 */
#include "data/player/UserAccount.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildTop.h"
#include "pages/home/HomeTop.h"
#include "records/SvErr.h"
#include "records/data/Guilds.h"
#include "records/player/Battles.h"
#include "tests/pages/guild/GuildHallTest.h"
#include "ui/navigation/PageManager.h"

namespace {

struct GuildTopTest : GuildHallTest {};

} // namespace

TEST_F(GuildTopTest, GivesItsExperienceToTheGuild) {
  Enter();
  Picture("top");
  // Both sides are noted, because the 300 points have to leave the player and reach the guild.
  const int32_t exp = GuildManager::instance()->myGuildInfo()->total_exp;
  const int32_t held = GuildManager::guild()->user_guild_exp_point_num;
  Requests();
  Tap("btn_AddExpButton");
  Settle();
  EXPECT_EQ(Front(), "GuildCoinGet");
  EXPECT_EQ(GuildManager::instance()->myGuildInfo()->total_exp, exp + 300);
  EXPECT_EQ(GuildManager::guild()->user_guild_exp_point_num, held - 300);
  Picture("coins");
}

TEST_F(GuildTopTest, BuysADrink) {
  Enter();
  const size_t former = GuildManager::instance()->staminaTradeInfos.size();
  EXPECT_GT(former, 0u);
  Tap("btn_VendingmachineSimple");
  EXPECT_EQ(Front(), "GuildVendingmachine");
  Picture("machine");
  Tap("btn_TradeButton", 1);
  EXPECT_EQ(Front(), "GuildVendingmachineConfirm");
  GoBack();
  EXPECT_EQ(Front(), "GuildVendingmachine") << "for another price";
  const UserAccount& player = *UserAccount::instance();
  // Offer, coins and stamina are noted before the trade: player refers to the live account, whose
  // figures change with it.
  const auto offer = Guilds().nowStaminaTradeInfo();
  const int64_t coins = player.moneyGuild();
  const int32_t stamina = player.stamina();
  Tap("btn_TradeButton", 1);
  Tap("btn_Trade");
  Settle();
  EXPECT_EQ(Front(), "GuildGoodSend");
  EXPECT_EQ(player.moneyGuild(), coins - offer->trade_need_money_guild);
  // A lower bound is enough for the stamina, while the coins have to match exactly.
  EXPECT_GE(player.stamina(), stamina + offer->get_stamina);
  GoBack();
  Settle();
  EXPECT_FALSE(GuildManager::instance()->isCanStaminaTrade());
  EXPECT_EQ(Front(), "GuildTop");
}

// Another member may have changed its rank, or thrown the player out.
TEST_F(GuildTopTest, FetchesTheGuildAnewWhenItsMachineRefuses) {
  Enter();
  // Both errors call for the same answer: a message, then the hall with its guild fetched anew.
  // The second round also shows that the machine can be used again after the first.
  for (const SvErr why : {SvErr::GuildStaminaTradeRankChangeWarn, SvErr::GuildNotJoinWarn}) {
    SCOPED_TRACE(engine::EnumName(why));
    Tap("btn_VendingmachineSimple");
    Tap("btn_TradeButton", 1);
    Refuse("TradeGuildStamina", int32_t(why));
    Tap("btn_Trade");
    Settle();
    EXPECT_EQ(Front(), "SystemMessage");
    // Forgets what was asked until now, so that GetTopGuild counts only if it comes after the
    // message is closed.
    Requests();
    GoBack();
    Settle();
    ASSERT_EQ(Front(), "GuildTop");
    // Requests() hands out what has been asked since its last call, so the pieces are joined until
    // GetTopGuild is among them.
    std::string asked;
    WaitUntil([&] { return (asked += Requests()).find("GetTopGuild") != asked.npos; });
  }
}

// Whatever the server refuses leaves the player on a page that still works.
TEST_F(GuildTopTest, StaysUsableWhenTheServerRefuses) {
  Enter();
  Refuse("GetMemberGuild");
  Tap("btn_MemberButton");
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Settle();
  EXPECT_EQ(Front(), "GuildTop");
  Refuse("AddExpGuild");
  Tap("btn_AddExpButton");
  GoBack();
  Settle();
  EXPECT_EQ(Front(), "GuildTop");
  // The refused request mustn't leave the hall waiting for a reply.
  EXPECT_FALSE(On<GuildTop>().isBusy());
}

TEST_F(GuildTopTest, ClosesWhenItsGuildIsntTold) {
  HaveBeenHome();
  Open<HomeTop>();
  Refuse("GetTopGuild");
  // Enter can't be used here, as it expects the hall to stay open. HomeTop lies beneath, so there
  // is a page to fall back to when the hall closes with its message.
  PageManager::instance()->mainContext->Change("GuildTop");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  EXPECT_EQ(Front(), "HomeTop");
  EXPECT_TRUE(Enter().go_Main->IsActive()) << "the next time";
}

TEST_F(GuildTopTest, ShowsTheGuildAnewWhenItHasChanged) {
  Enter();
  Requests();
  // Raises the warning by hand, so no request has to fail first.
  GuildManager::WarningCallback(int64_t(SvErr::GuildNotPostWarn), "You no longer lead the guild");
  Settle();
  EXPECT_EQ(Front(), "SystemMessage");
  GoBack();
  Settle();
  EXPECT_EQ(Front(), "GuildTop");
  std::string asked;
  WaitUntil([&] { return (asked += Requests()).find("GetTopGuild") != asked.npos; });
}

TEST_F(GuildTopTest, ShowsTheSearchToWhoIsThrownOut) {
  Enter();
  // The hall asks for its chat by itself, so waiting is enough to meet this refusal.
  Refuse("GetGuildChatList", int32_t(SvErr::GuildNotJoinWarn));
  WaitUntil([this] { return Front() == "SystemMessage"; });
  GuildManager::instance()->SendLeaveGuild({}, {}); // as if somebody else had done it
  Settle();
  // Closed only after the leaving has gone through: the hall then looks for its guild and has to
  // find that there is none.
  GoBack();
  Settle();
  EXPECT_FALSE(On<GuildTop>().go_Main->IsActive());

  constexpr int64_t takesAnybody = 9;
  GuildManager::instance()->SendJoinRequestGuild(takesAnybody, {}, {});
  // No event is posted after the request: the hall has to notice by itself that the player is in a
  // guild.
  WaitUntil([this] { return On<GuildTop>().go_Main->IsActive(); });
}

TEST_F(GuildTopTest, WhoGoesOnSearchingHearsWhatAGuildHasAnsweredWhenTheyAsk) {
  Enter();
  Tap("btn_Stamp"); // the open palette keeps nobody in a hall that isn't theirs
  Refuse("GetGuildChatList", int32_t(SvErr::GuildNotJoinWarn));
  WaitUntil([this] { return Front() == "SystemMessage"; });
  Guilds().SendLeaveGuild({}, {});
  Settle();
  GoBack();
  WaitUntil([this] { return !On<GuildTop>().go_Main->IsActive(); });
  constexpr int64_t thinksFirst = 4;
  Guilds().SendJoinRequestGuild(thinksFirst, {}, {});
  On<GuildTop>().PostEvent("UpdateGuild");
  // recruit is tested first because it may still be null while the reply is on its way.
  WaitUntil([] { return Guilds().recruit && !Guilds().recruit->request_get_info.empty(); });
  PassMinutes(10);
  // The guild has had ten minutes to decide, and this second question brings its answer. The first
  // one merely showed the request as open.
  On<GuildTop>().PostEvent("UpdateGuild");
  WaitUntil([this] { return On<GuildTop>().go_Main->IsActive(); });
}
