/*
 * Plays the guild rules from the client's side: requests go in through Ask or Get for whoever is
 * the turn's current player, and the answers and the stored guild state are checked afterwards.
 * Ask gives the raw answer, "{}" or a text that begins with "refused", while Get gives the parsed
 * one. Tests with several players switch between them on one shared world, so what one does
 * reaches another with that one's own next request. Time moves when a test passes seconds on the
 * clock or goes on by whole days, and the guilds' other members talk, apply and help in between.
 * Some tests also change the guild or player in memory, to reach a rank or a post without playing
 * for it.
 */
#include <algorithm>

#include "records/methods/Account.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Guilds.h"
#include "records/methods/Home.h"
#include "records/methods/OfficeWork.h"
#include "records/methods/RecaptureBattle.h"
#include "records/methods/Story.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "servers/rules/GuildTitles.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/People.h"
#include "servers/rules/Points.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Victories.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// The blank after the number belongs to the match: without it, an expected code 12 would also
// accept "refused 123 ".
auto RefusedWith(SvErr code) {
  return StartsWith("refused " + std::to_string(int(code)) + " ");
}

struct GuildsTest : ServerRulesTest {
  // Somebody else on these servers, who plays from now on.
  int32_t Newcomer(const std::string& name) {
    // The starting belongings are a common template, so its user entry has to get this player's
    // own id before anything looks the player up by it. Play must come before NewDay, which works
    // on the turn's current player. The newcomer stays the current player afterwards, so a test
    // that wants somebody else to act has to call Play again.
    Player& player = common.state.Add(name);
    player.belongings = common.content.Read<proto::DiffResultReceiveData>("new_player");
    player.belongings.user.at(0).modify.at(0).userid = player.userid;
    player.belongings.user_name = {{{{name}}}};
    player.last_home_time = turn.Now();
    Play(player.userid);
    NewDay(turn);
    return player.userid;
  }
  // Makes this player the one whose requests follow. The diff is emptied because it belongs to the
  // player before; otherwise those changes would still be there when the next one asks.
  void Play(int32_t userid) {
    turn.player = common.state.Find(userid);
    turn.diff.clear();
  }

  // Gives the lines with an id above the given one, so passing the last known chatid yields just
  // what was said since. It is a real request of the current player and has effects: it marks the
  // chat as read and lets the guild catch up with the clock.
  std::vector<proto::GuildChatInfo> Chat(int64_t since = 0) {
    return Get(proto::GetGuildChatListSendData{since}).chat_list;
  }
  // Reads the current player's record without a request. A player without such a record gets a
  // default one instead of a failure. What others did to this player shows here once the player
  // has asked for something.
  proto::UserGuildInfo Own() { return turn.Find<proto::UserGuildInfo>().value_or(proto::UserGuildInfo()); }
  void SetRank(int32_t rank) {
    auto status = Status();
    status.rank = rank;
    turn.Put(status);
  }

  // A valid request that tests send as it is or with one field changed. Since it needs a permit,
  // applicants wait until somebody answers them; a test that wants people to walk in sets Freedom
  // first. Each test gets its own fixture, so a changed field doesn't reach the next one.
  proto::CreateGuildSendData newGuild{.name = "灯りの下",
                                      .style = GuildStyle::Casual,
                                      .activity_time = GuildActivityTimeType::Night,
                                      .request_type = GuildRequestType::NeedPermit,
                                      .is_search = 1,
                                      .comment = "よろしく"};
};

} // namespace

// Follows two players through a whole membership: application, acceptance, chat, exile, and at
// last the deletion of an account. The order matters, since each step needs the state that the one
// before it left.
TEST_F(GuildsTest, PlayersMeet) {
  const int32_t leader = Newcomer("ミラ");
  ASSERT_EQ(Ask(newGuild), "{}");
  EXPECT_EQ(Own().post_type, GuildPostType::Leader);
  const int64_t guildid = Own().cache_guildid;

  const int32_t guest = Newcomer("テオ");
  const auto found = Get(proto::SearchGuildSendData{.name = "灯りの下"});
  ASSERT_EQ(found.infos.size(), 1u);
  EXPECT_EQ(found.infos[0].leader.battle_user.name, "ミラ");
  ASSERT_EQ(Ask(proto::JoinRequestGuildSendData{guildid}), "{}");
  // The first application still waits, so the same one again is refused, and the list below holds
  // one entry and not two.
  EXPECT_THAT(Ask(proto::JoinRequestGuildSendData{guildid}), RefusedWith(SvErr::GuildJoinRequestWarn));
  EXPECT_EQ(Get(proto::GetTopGuildSendData()).recruit.at(0).request_get_info.size(), 1u);

  Play(leader);
  EXPECT_THAT(Get(proto::GetTopGuildSendData()).request_guild_num, ElementsAre(1));
  ASSERT_EQ(Ask(proto::AcceptGuildJoinRequestSendData{guest}), "{}");
  // Text that looks like markup and a placeholder has to come back unchanged, which the guest
  // checks further down.
  ASSERT_EQ(Ask(proto::SubmitGuildChatSendData{"<b>{0}</b>"}), R"({"chat_list":[]})");
  const auto isUnread = [this] { return !Get(proto::GetEventRecaptureBattleTopSendData{6}).is_new_guild_chat.empty(); };
  EXPECT_TRUE(isUnread()) << "the map of the event tells it";
  Chat();
  EXPECT_FALSE(isUnread());

  Play(guest);
  // This request has to come before Own(): the leader's acceptance changed the guild, and the
  // guest's own record follows when the guest next asks.
  const auto chat = Chat();
  EXPECT_EQ(Own().cache_guildid, guildid) << "heard with the next request";
  ASSERT_FALSE(chat.empty());
  EXPECT_EQ(chat.back().msg.at(0).text, "<b>{0}</b>");
  EXPECT_EQ(chat.back().user.at(0).user_inviteid, leader);
  // The line is the leader's, and an ordinary member may not delete what somebody else wrote.
  EXPECT_THAT(Ask(proto::DeleteGuildChatSendData{chat.back().chatid}), RefusedWith(SvErr::GuildNotPostWarn));
  EXPECT_EQ(Ask(proto::SubmitGuildChatSendData{"よろしく"}), R"({"chat_list":[]})");

  // Asking is what uses the news up, so the same call gives 1 after the exile and then 0. Calling
  // it once more in between would break the checks below.
  const auto news = [this] { return Get(proto::GetHomeSendData()).info.size(); };
  EXPECT_EQ(news(), 0u);
  Play(leader);
  ASSERT_EQ(Ask(proto::GuildMemberExileSendData{guest}), "{}");
  Play(guest);
  EXPECT_THAT(Ask(proto::GetMemberGuildSendData()), RefusedWith(SvErr::GuildNotJoinWarn));
  Get(proto::GetTopGuildSendData()); // the client's next question after that
  EXPECT_EQ(Own().cache_guildid, 0);
  EXPECT_GT(Own().penalty_time, turn.Now());
  EXPECT_EQ(news(), 1u);
  EXPECT_EQ(news(), 0u);

  // The guest is still the current player here, so it is the guest's account that goes. The line
  // they wrote stays in the leader's chat, marked as that of a deleted account.
  Ask(proto::DeletePlayDataSendData());
  Play(leader);
  const auto after = Chat();
  const auto said = std::ranges::find_if(after, [](const auto& line) { return line.msg.at(0).text == "よろしく"; });
  ASSERT_NE(said, after.end());
  EXPECT_EQ(said->delete_type, GuildChatDeleteType::AccountDelete) << "nobody has that name any more";
}

TEST_F(GuildsTest, RefusesWhatOnlyOthersMay) {
  EXPECT_THAT(Ask(proto::GetMemberGuildSendData()), RefusedWith(SvErr::GuildNotJoinWarn));
  newGuild.name = "灯";
  EXPECT_THAT(Ask(newGuild), RefusedWith(SvErr::GuildNameTooshortWarn));
  // Blanks at the ends don't make a name different, whether they are plain ones, the wide U+3000
  // or the no-break U+00A0. Any refusal will do here; the code isn't checked.
  for (const char* taken : {"八点鐘", " 八点鐘", "八点鐘\u3000 ", "\u00A0八点鐘"}) {
    newGuild.name = taken;
    EXPECT_THAT(Ask(newGuild), StartsWith("refused")) << "another one has this name: " << taken;
  }

  constexpr int32_t free = -27; // of content/server/people.csv
  // Joined as an ordinary member, the player may introduce somebody but neither accept nor scout
  // them. The post is then changed directly in the guild, to go through the same requests with
  // other rights.
  JoinGuild(4);
  EXPECT_THAT(Ask(proto::AcceptGuildJoinRequestSendData{free}), RefusedWith(SvErr::GuildNotPostWarn));
  EXPECT_THAT(Ask(proto::RequestScoutingGuildSendData{free}), RefusedWith(SvErr::GuildNotPostWarn));
  EXPECT_EQ(Ask(proto::RequestInviteGuildSendData{free}), "{}");
  EXPECT_THAT(Ask(proto::RequestInviteGuildSendData{free}), RefusedWith(SvErr::GuildScoutingInvalidWarn));
  FindMember(*FindGuild(turn, 4), turn.player->userid)->post = GuildPostType::SubLeader;
  // The right to answer is there now, but this person never applied, so the refusal changes from
  // one about the post to one about the missing application.
  EXPECT_THAT(Ask(proto::AcceptGuildJoinRequestSendData{free}), RefusedWith(SvErr::GuildDropJoinRequestWarn));
  EXPECT_EQ(ScoutStateOf(turn, free), UserGuildScoutState::Possible) << "who was only introduced";
  EXPECT_EQ(Ask(proto::RequestScoutingGuildSendData{free}), "{}");
  EXPECT_EQ(ScoutStateOf(turn, free), UserGuildScoutState::Ongoing);
  FindMember(*FindGuild(turn, 4), turn.player->userid)->post = GuildPostType::General;
  EXPECT_EQ(ScoutStateOf(turn, free), UserGuildScoutState::Impossible) << "only those who lead may take that back";
  FindMember(*FindGuild(turn, 4), turn.player->userid)->post = GuildPostType::SubLeader;
  // A subleader may send members away, but not the leader.
  EXPECT_THAT(Ask(proto::GuildMemberExileSendData{LeaderOf(*FindGuild(turn, 4)).userid}),
              RefusedWith(SvErr::GuildNotPostWarn));
  EXPECT_THAT(Ask(proto::SubmitGuildChatSendData{std::string(41, 'a')}), RefusedWith(SvErr::GuildChatToolongWarn));
}

// A leader who is a player has to answer in person, so an application waits for as long as they
// don't. Once they leave, somebody else leads, and the application no longer waits.
TEST_F(GuildsTest, WhoeverLeadsNowAnswersAnApplication) {
  const int32_t leader = Newcomer("ミラ");
  JoinGuild(4);
  LetLead(turn, *FindGuild(turn, 4), leader, turn.Now());
  FindGuild(turn, 4)->info.request_type = GuildRequestType::NeedPermit;
  Newcomer("テオ");
  ASSERT_EQ(Ask(proto::JoinRequestGuildSendData{4}), "{}");
  // Newcomer made the applicant the current player, so this looks at the applicant's own page. The
  // request also lets the guild act on the time that has passed.
  const auto waits = [this] { return !Get(proto::GetTopGuildSendData()).recruit.at(0).request_get_info.empty(); };
  clock.Pass(3600);
  EXPECT_TRUE(waits());
  Leave(turn, *FindGuild(turn, 4), leader, turn.Now(), GuildChatSystemInfoType::Leave);
  EXPECT_FALSE(waits());
}

TEST_F(GuildsTest, LivesWhileNobodyLooks) {
  JoinGuild(4);
  const int32_t exp = FindGuild(turn, 4)->info.total_exp;
  const auto before = Chat();
  // The player did nothing that day and is left out. Each other member brings 20 points, so with 9
  // others the total would rise by 180.
  const size_t others = FindGuild(turn, 4)->members.size() - 1;
  GoOn(1);
  // Asking from the last line known before gives the new day's lines alone, which the checks of
  // number and order below rely on.
  const auto after = Chat(before.back().chatid);
  EXPECT_EQ(FindGuild(turn, 4)->info.total_exp, exp + int32_t(others) * 20);
  ASSERT_GT(after.size(), 10u) << "they talk from time to time";
  EXPECT_GT(FindGuild(turn, 4)->said, 10) << "a title counts that";
  EXPECT_TRUE(std::ranges::is_sorted(after, {}, &proto::GuildChatInfo::chatid));
  EXPECT_TRUE(std::ranges::is_sorted(after, {}, &proto::GuildChatInfo::time));
  EXPECT_LE(after.back().time, turn.Now());
  EXPECT_TRUE(Chat(after.back().chatid).empty());
}

TEST_F(GuildsTest, WhoJoinedIsHeardFromThenOn) {
  // Nobody has to let people in now, so the guild fills by itself during the three days and there
  // are members to talk.
  newGuild.request_type = GuildRequestType::Freedom;
  ASSERT_EQ(Ask(newGuild), "{}");
  GoOn(3);
  ASSERT_GT(Chat().size(), 10u);
  Guild& guild = *FindGuild(turn, Own().cache_guildid);
  for (const GuildPost& post : guild.chat) {
    // Ids below zero are those of people the rules play, like -27 above. Nobody among them may
    // have a line in the chat from before the time they joined, even though the days are filled in
    // afterwards.
    if (post.userid < 0) EXPECT_GE(post.time, FindMember(guild, post.userid)->joined) << post.text;
  }
}

TEST_F(GuildsTest, NobodyAnswersThemselves) {
  JoinGuild(6); // a small one
  Chat();
  GoOn(3);
  ASSERT_GT(Chat().size(), 10u);
  GuildPost before;
  for (const GuildPost& post : FindGuild(turn, 6)->chat) {
    // A line counts as an answer when it comes less than ten minutes after the one before. Lines
    // with userid 0 are not checked but still become the line before, so A, 0, A passes while A, A
    // within ten minutes fails.
    const bool isAnswer = post.time - before.time < 10 * minute && post.userid != 0;
    if (isAnswer) EXPECT_NE(post.userid, before.userid) << post.text;
    before = post;
  }
}

// Twenty greetings, ten seconds apart, have to bring at least one answer but fewer than twelve, so
// the others react without answering each time.
TEST_F(GuildsTest, OthersAnswerButNotForever) {
  JoinGuild(4);
  int answers = 0;
  for (int i = 0; i < 20; i++) {
    // Taken before the greeting is sent, so the count below sees everything from this round. The
    // player's own greeting is among it and is left out by its id.
    const int64_t last = Chat().back().chatid;
    ASSERT_THAT(Ask(proto::SubmitGuildChatSendData{"おはよう"}), HasSubstr("{")) << i;
    // The same greeting at once comes too early; the ten seconds that follow are enough for the
    // next round to be accepted.
    EXPECT_THAT(Ask(proto::SubmitGuildChatSendData{"おはよう"}), RefusedWith(SvErr::GuildChatTextSubmitIntervalWarn));
    clock.Pass(10);
    answers += std::ranges::count_if(Chat(last), [&](const proto::GuildChatInfo& line) {
      return !line.user.empty() && line.user[0].user_inviteid != turn.player->userid;
    });
  }
  EXPECT_GT(answers, 0);
  const auto& chat = FindGuild(turn, 4)->chat;
  // Searching from the end finds the latest line by one of the people the rules play. Their last
  // visit home may not lie before that line, or they would have spoken while away.
  const auto spoke =
      std::ranges::find_if(chat.rbegin(), chat.rend(), [](const GuildPost& post) { return post.userid < 0; });
  EXPECT_GE(FindNeighbour(turn, spoke->userid)->last_home_time, spoke->time) << "and were at home for that";
  EXPECT_LT(answers, 12);
}

TEST_F(GuildsTest, WhoHasSpokenIsHeardAgainWhenTheClockIsSetBack) {
  JoinGuild(4);
  Ask(proto::SubmitGuildChatSendData{"おはよう"});
  // The last line now lies an hour in the future. Measured naively, the time since then would be
  // negative and below the interval, and the player would be kept silent until the clock caught
  // up.
  clock.Pass(-hour);
  EXPECT_EQ(Ask(proto::SubmitGuildChatSendData{"おはよう"}), R"({"chat_list":[]})");
}

// Of the 400 points earned, 300 can be handed in today, so 100 remain. The total goes from 2900 to
// 3200 and passes the 3000 that the next rank takes, so rank 2 is reported as the old one.
TEST_F(GuildsTest, ExperienceComesFromBattlesAndMakesTheGuildRise) {
  JoinGuild(1); // of rank 2, with 1200 points; the next rank takes 3000
  EarnGuildExp(turn, 400);
  FindGuild(turn, 1)->info.total_exp = 2900;
  Ask(proto::GetTopGuildSendData());
  const auto given = Get(proto::AddExpGuildSendData());
  EXPECT_EQ(Own().user_guild_exp_point_num, 100) << "300 a day";
  EXPECT_EQ(given.old_total_exp, 2900);
  EXPECT_EQ(given.guild.total_exp, 3200);
  EXPECT_THAT(given.rankup_old_guildrank, ElementsAre(2));
  EXPECT_GT(turn.Find<proto::UserMoneyInfo>(RewardType::MoneyGuild, 0)->num, 0);
  EXPECT_TRUE(Get(proto::GetTopGuildSendData()).my_guild.at(0).rankup_old_guildrank.empty()) << "told already";
  // The 100 points left don't help: the day's 300 are used up, so handing in is refused and
  // doesn't just give nothing.
  EXPECT_THAT(Ask(proto::AddExpGuildSendData()), RefusedWith(SvErr::Generic)) << "nothing more today";
}

// It costs nothing, and could be called off again and again.
TEST_F(GuildsTest, AStageThatIsCalledOffBringsNoExperience) {
  constexpr int32_t stage = 100010101;
  JoinGuild(1);
  ASSERT_EQ(Ask(proto::StartStorySendData{stage, 101, 1}), "{}");
  Ask(proto::CancelStorySendData());
  EXPECT_EQ(Own().user_guild_exp_point_num, 0);
  // Counts a finished play of the same stage directly, to show that the zero above comes from
  // calling it off and not from a stage that never brings anything.
  CountPlays(turn, stage, 1);
  EXPECT_GT(Own().user_guild_exp_point_num, 0);
}

TEST_F(GuildsTest, TheFirstVisitOfADayBringsSomething) {
  const auto isMarkedAtHome = [this] { return !Get(proto::GetHome2SendData()).new_guild_info.empty(); };
  EXPECT_FALSE(isMarkedAtHome());
  JoinGuild(4);
  EXPECT_TRUE(isMarkedAtHome());
  // Read after joining and before the first visit, so the 10 of the visit and the machine's share
  // can be told apart in the sums below.
  const int32_t stamina = Stamina().point;
  const auto first = Get(proto::GetTopGuildSendData());
  EXPECT_THAT(first.received_guild_visit_stamina, ElementsAre(10));
  EXPECT_EQ(first.remain_rewards.size(), 1u) << "a ticket for the machine";
  EXPECT_TRUE(first.my_guild.at(0).my_stamina_trade.at(0).old_trade_rank.empty()) << "it rose before they came";
  EXPECT_FALSE(isMarkedAtHome());
  EXPECT_EQ(Stamina().point, stamina + 10);
  const proto::TradeGuildStaminaSendData trade{RewardType::MoneyGuildStaminaTradeTicket};
  EXPECT_EQ(Ask(trade), "{}");
  const proto::GuildMyInfo& own = first.my_guild.at(0);
  const int32_t rank = own.my_stamina_trade.at(0).trade_rank;
  EXPECT_GT(rank, 1) << "the guild has won back its last map";
  // Ranks count from 1 and the list from 0, so rank 2 reads entry 1. The 10 of the visit are still
  // included, as nothing has been spent in between.
  EXPECT_EQ(Stamina().point, stamina + 10 + own.stamina_trade_infos.at(size_t(rank) - 1).get_stamina);
  EXPECT_THAT(Ask(trade), StartsWith("refused"));
  const auto second = Get(proto::GetTopGuildSendData());
  EXPECT_TRUE(second.received_guild_visit_stamina.empty());
  EXPECT_TRUE(second.remain_rewards.empty());
  EXPECT_GT(second.my_guild.at(0).my_stamina_trade.at(0).next_trade_time, turn.Now());
  turn.player->guild_visits.trade_rank = rank - 1; // as if it rose only now
  turn.player->guild_visits.trade_gauge = 300;
  // The first request tells of the rise and the second doesn't, while the gauge is there both
  // times. The stored 300 is sent as 30, a tenth of it.
  for (const size_t isNews : {1, 0}) {
    const auto machine = Get(proto::GetTopGuildSendData()).my_guild.at(0).my_stamina_trade.at(0);
    EXPECT_EQ(machine.old_trade_rank.size(), isNews);
    EXPECT_THAT(machine.old_total_gauge, ElementsAre(30)) << "the machine's page shows it from then on";
  }
  // The visit's stamina comes again each day, but the ticket doesn't. The test gets one on its
  // first day and none on its second because it begins on a Monday.
  GoOn(1);
  const auto next = Get(proto::GetTopGuildSendData());
  EXPECT_EQ(next.received_guild_visit_stamina.size(), 1u);
  EXPECT_TRUE(next.remain_rewards.empty()) << "on Mondays only";
  EXPECT_EQ(next.my_guild.at(0).my_stamina_trade.at(0).next_trade_time, 0);
}

// When a leader is lost, a member may take the lead. The popup offers this once a day; the first
// request uses it up, which is why its answer is kept for both checks.
TEST_F(GuildsTest, ALostLeaderCanBeReplaced) {
  JoinGuild(9);
  GoOn(1);
  for (const proto::GuildChatInfo& line : Chat()) {
    EXPECT_FALSE(!line.user.empty() && line.user[0].user_inviteid == 91) << "who is lost says nothing";
  }
  const auto own = Get(proto::GetTopGuildSendData()).my_guild.at(0);
  EXPECT_EQ(own.on_leader_change_popup.size(), 1u);
  EXPECT_EQ(own.on_leader_change_button.size(), 1u);
  EXPECT_TRUE(Get(proto::GetTopGuildSendData()).my_guild.at(0).on_leader_change_popup.empty()) << "asked once a day";
  Get(proto::ForceLeaderChangeGuildSendData());
  EXPECT_EQ(Own().post_type, GuildPostType::Leader);
  // The player leads now, so there is no lost leader left to replace.
  EXPECT_THAT(Ask(proto::ForceLeaderChangeGuildSendData()), RefusedWith(SvErr::GuildForceLeaderChangeWarn));

  Ask(proto::LeaveGuildSendData());
  EXPECT_EQ(LeaderOf(*FindGuild(turn, 9)).userid, -92) << "who helped to lead";
}

// Offers come and go by the day: two at a time, and neither a guild refused yesterday nor one just
// left is among the next. The rest goes through the ways into a guild, and ends with people
// applying to the player's own.
TEST_F(GuildsTest, GuildsAndPeopleFindEachOther) {
  SetRank(45);
  EXPECT_EQ(Get(proto::GetTopGuildSendData()).recruit.at(0).is_scout, 1);
  const auto offers = [this] {
    std::vector<int64_t> guilds;
    for (const auto& info : Get(proto::GetScoutedListGuildSendData()).infos) {
      EXPECT_EQ(info.is_permission, 1) << "whoever asks somebody lets them in";
      guilds.push_back(info.get_info.guild.guildid);
    }
    return guilds;
  };
  const auto refuse = [this](int64_t guildid) { EXPECT_EQ(Ask(proto::RejectScoutedGuildSendData{guildid}), "{}"); };
  const auto first = offers();
  ASSERT_EQ(first.size(), 2u);
  refuse(first[0]);
  EXPECT_THAT(offers(), ElementsAre(first[1]));
  refuse(first[1]);
  GoOn(1);
  const auto next = offers();
  ASSERT_EQ(next.size(), 2u);
  for (const int64_t guildid : next) {
    EXPECT_EQ(std::ranges::count(first, guildid), 0) << "who was refused yesterday doesn't ask again today";
    refuse(guildid);
  }

  // A guild that wants strong people only answers after a while.
  ASSERT_EQ(Ask(proto::JoinRequestGuildSendData{4}), "{}");
  EXPECT_EQ(Own().cache_guildid, 0);
  // After 301 seconds the answer is due, but it arrives with a request, so the home page has to be
  // asked before Own() can show the guild.
  clock.Pass(301);
  Get(proto::GetHome2SendData());
  EXPECT_EQ(Own().cache_guildid, 4);
  Ask(proto::LeaveGuildSendData());
  GoOn(2);
  const auto later = offers();
  ASSERT_EQ(later.size(), 2u);
  EXPECT_EQ(std::ranges::count(later, 4), 0) << "they have just left it";
  // This guild has already asked for the player, so the application is accepted at once, without
  // the wait that guild 4 needed.
  ASSERT_EQ(Ask(proto::JoinRequestGuildSendData{later[0]}), "{}");
  EXPECT_EQ(Own().cache_guildid, later[0]) << "also by the search";
  Ask(proto::LeaveGuildSendData());

  ASSERT_EQ(Ask(newGuild), "{}");
  GoOn(1);
  EXPECT_EQ(Get(proto::GetGuildJoinRequestListSendData()).infos.size(), 2u) << "two people a day";
}

TEST_F(GuildsTest, ItsNameHasNoBlanksAtItsEnds) {
  const auto name = [this] { return FindGuild(turn, Own().cache_guildid)->info.name; };
  // The blank inside the name stays; the plain one in front and the wide one behind go. Renaming
  // follows the same rule, as the no-break blank below shows.
  newGuild.name = " 灯り の下\u3000";
  ASSERT_EQ(Ask(newGuild), "{}");
  EXPECT_EQ(name(), "灯り の下");
  // The request for changed options carries the title too, so the guild's present one is sent
  // along to leave it as it is.
  const int32_t title = FindGuild(turn, Own().cache_guildid)->info.guild_title.guild_titleid;
  ASSERT_EQ(
      Ask(proto::ChangeOptionGuildSendData{.name = "\u00A0丘の下", .comment = "よろしく", .guild_titleid = title}),
      "{}");
  EXPECT_EQ(name(), "丘の下");
}

// Somebody who applied must have been home at that moment or later. It has to hold in the list of
// applications and also once they are a member, when the time is read from the person and no
// longer from the list.
TEST_F(GuildsTest, WhoWantsToJoinHasJustBeenHome) {
  ASSERT_EQ(Ask(newGuild), "{}");
  GoOn(1);
  const auto requests = Get(proto::GetGuildJoinRequestListSendData()).infos;
  ASSERT_FALSE(requests.empty());
  for (const auto& request : requests) EXPECT_GE(request.guild_user.last_home_time, request.request_time);
  const int32_t person = requests.back().guild_user.battle_user.buser.userid;
  ASSERT_EQ(Ask(proto::AcceptGuildJoinRequestSendData{person}), "{}");
  EXPECT_GE(UserOf(turn, person).last_home_time, requests.back().request_time) << "also once they are in";
}

TEST_F(GuildsTest, WhoWasTurnedAwayDoesntAskAgain) {
  const auto applicants = [this] {
    std::vector<int32_t> people;
    for (const auto& info : Get(proto::GetGuildJoinRequestListSendData()).infos) {
      people.push_back(info.guild_user.battle_user.buser.userid);
    }
    return people;
  };
  ASSERT_EQ(Ask(newGuild), "{}");
  GoOn(1);
  const auto first = applicants();
  ASSERT_EQ(first.size(), 2u);
  // Two ways of being turned away are tried: one person is refused outright, the other let in and
  // sent off again. Neither may be among the next day's applicants, though there must again be
  // two.
  EXPECT_EQ(Ask(proto::RejectGuildJoinRequestSendData{first[0]}), "{}");
  EXPECT_EQ(Ask(proto::AcceptGuildJoinRequestSendData{first[1]}), "{}");
  EXPECT_EQ(Ask(proto::GuildMemberExileSendData{first[1]}), "{}");
  GoOn(1);
  const auto next = applicants();
  EXPECT_EQ(next.size(), 2u) << "others do";
  for (const int32_t person : next) EXPECT_EQ(std::ranges::count(first, person), 0) << person;
}

TEST_F(GuildsTest, MembersAskForHelpWithTheirOffice) {
  JoinGuild(4);
  clock.Pass(12 * 3600); // by midnight all have asked
  const auto list = Get(proto::GetGuildOfficeWorkSupportListSendData());
  ASSERT_FALSE(list.office_work_support_requests.empty());
  const auto& first = list.office_work_support_requests[0];
  // An order is named by its owner and its id together. Sending the same help twice counts once
  // and uses up one reward, so the remaining number falls by 1 and not by 2.
  const proto::SupportGuildOfficeWorkSendData help{{{first.userid, first.orders.at(0).office_work_orderid}}};
  const auto helped = Get(help);
  EXPECT_EQ(helped.result_count, 1);
  EXPECT_EQ(helped.rewards.size(), 1u);
  EXPECT_EQ(Get(help).result_count, 0) << "once is enough";
  EXPECT_EQ(Get(proto::GetGuildOfficeWorkSupportListSendData()).reward_receive_remain, list.reward_receive_remain - 1);
}

TEST_F(GuildsTest, PlayersHelpEachOtherWithTheirOffice) {
  JoinGuild(4);
  const int32_t owner = turn.player->userid;
  const auto order = Get(proto::GetOfficeWorkOrderListSendData()).office_work_orders.at(0).order;
  const int64_t worker = turn.All<proto::UserAssistCardInfo>().at(0).assist_card_uniqid;
  Get(proto::StartOfficeWorkSendData{1, order.office_work_orderid, {worker}});

  Newcomer("テオ");
  JoinGuild(4);
  const auto requests = Get(proto::GetGuildOfficeWorkSupportListSendData()).office_work_support_requests;
  // Others in this guild ask for help as well, so the request is looked up by its owner and not
  // taken from the front.
  const auto asked = std::ranges::find(requests, owner, &proto::GuildOfficeWorkSupportRequestInfo::userid);
  ASSERT_NE(asked, requests.end());
  EXPECT_EQ(asked->orders.at(0).name, order.name);
  const proto::SupportGuildOfficeWorkSendData help{{{owner, order.office_work_orderid}}};
  EXPECT_EQ(Get(help).result_count, 1);
  EXPECT_EQ(Get(help).result_count, 0) << "once";

  Play(owner);
  // The work's length is in minutes and the clock takes seconds. Help doesn't have to shorten the
  // work for this test, as the full time is waited out.
  clock.Pass(order.order_base.work_minute * 60.0);
  const auto result = Get(proto::FinishOfficeWorkSendData{{1}}).result_infos.at(0);
  EXPECT_EQ(result.supports.at(0).name, "テオ");
  EXPECT_FALSE(result.cannable_guild_thanks.empty());
}

TEST_F(GuildsTest, InstantGuildsLastAsLongAsTheirEvent) {
  std::vector<proto::InstantGuildJoinInfo> types;
  // Such guilds are not on offer on each day, so this goes on day by day until one is, for four
  // weeks at most. Finding none leaves the list empty, and the check after the loop reports it.
  for (int day = 0; day < 28 && types.empty(); day++) {
    GoOn(1);
    types = Get(proto::GetInstantGuildJoinSendData()).instant_guild_join_list;
  }
  ASSERT_FALSE(types.empty());
  const int64_t type = types[0].instant_guild_typeid;
  EXPECT_THAT(Ask(proto::GetMemberInstantGuildSendData{type}), RefusedWith(SvErr::InstantGuildNotJoinWarn));
  ASSERT_EQ(Ask(proto::JoinInstantGuildSendData{type}), "{}");
  EXPECT_EQ(Get(proto::GetTopGuildSendData()).instant_guilds.at(0).instant_guild_typeid, type);
  EXPECT_GE(Get(proto::GetMemberInstantGuildSendData{type}).guild_members.size(), 6u);
  EXPECT_EQ(Ask(proto::SubmitInstantGuildChatSendData{"やあ", {}, type}), R"({"chat_list":[]})");
  // By 42 days after joining the event must be over, and the guild answers just as it did before
  // the player joined.
  GoOn(28);
  GoOn(14);
  EXPECT_THAT(Ask(proto::GetMemberInstantGuildSendData{type}), RefusedWith(SvErr::InstantGuildNotJoinWarn));
}

TEST_F(GuildsTest, VictoriesOverAFloodWinTitles) {
  constexpr int32_t fifty = 40002201;
  JoinGuild(4);
  const auto hasTitle = [this] {
    return std::ranges::any_of(FindGuild(turn, 4)->titles,
                               [](const auto& title) { return title.guild_title.guild_titleid == fifty; });
  };
  EXPECT_FALSE(hasTitle());
  // Stops on the day the title appears. Running through all 28 days is no failure in itself; the
  // check after the loop decides.
  for (int day = 0; day < 28 && !hasTitle(); day++) {
    GoOn(1);
    Ask(proto::GetTopGuildSendData());
  }
  EXPECT_TRUE(hasTitle());
}

TEST_F(GuildsTest, TitlesAreAnnouncedOnce) {
  ASSERT_EQ(Ask(newGuild), "{}");
  const auto first = Get(proto::GetTopGuildSendData()).new_guild_title;
  ASSERT_EQ(first.size(), 1u);
  EXPECT_EQ(first[0].popup_info.at(0).guild_title.at(0).guild_titleid, 10001201);
  EXPECT_TRUE(Get(proto::GetTopGuildSendData()).new_guild_title.at(0).popup_info.empty()) << "a mark stays";
  // The page gives how far the player had looked before this visit, so it says 0 the first time
  // and 1 the second. Having seen the titles there is what removes the mark from the guild's top
  // page.
  EXPECT_EQ(Get(proto::GetGuildTitleSendData()).user_checked_index, 0);
  EXPECT_EQ(Get(proto::GetGuildTitleSendData()).user_checked_index, 1);
  EXPECT_TRUE(Get(proto::GetTopGuildSendData()).new_guild_title.empty()) << "all have been seen";

  const auto past = Get(proto::GetPlayRankingGuildSendData{4}).play_rankings;
  ASSERT_FALSE(past.empty());
  const auto ranking = Get(proto::GetRankingGuildSendData{past[0].ranking_type, past[0].id, 1}).ranking_users;
  // Places count from 1, so a guild in place 3 has to be entry 2 of the ranking.
  EXPECT_EQ(ranking.at(size_t(past[0].rank) - 1).detail.ranking_guild.at(0).guildid, 4);
}

TEST_F(GuildsTest, PlacesOfPastEventsStay) {
  constexpr int32_t battle = 3, amongThree = 20003501;
  constexpr int64_t ended = 12345;
  ASSERT_EQ(Ask(newGuild), "{}");
  Guild& guild = *FindGuild(turn, Own().cache_guildid);
  // Puts these scores in place of the event's real ones and gives the number in the resulting
  // title, or 0 without one. Titles are reckoned once a day, so the day is set back to 0 to have
  // it done again at once.
  const auto place = [&](const std::vector<GuildScore>& scores) {
    for (EventResult& result : common.state.SharedWorld().event_results) {
      if (result.event_topid == battle) result.scores = scores;
    }
    guild.titles_day = 0;
    ReceiveTitles(turn, guild);
    const auto title =
        std::ranges::find(guild.titles, amongThree, [](const auto& one) { return one.guild_title.guild_titleid; });
    return title != guild.titles.end() ? title->guild_title.guild_title_param : 0;
  };
  ReceiveTitles(turn, guild); // the last turns are reckoned now
  const int64_t own = guild.info.guildid;
  // The best score belongs to an id that no guild has now. It still keeps its place, so with 40,
  // 30 and 20 points the player's guild is third and doesn't move up to second.
  EXPECT_EQ(place({{ended, 40}, {4, 30}, {own, 20}}), 3);
  const auto past = Get(proto::GetPlayRankingGuildSendData{own}).play_rankings;
  ASSERT_FALSE(past.empty());
  const auto ranking = Get(proto::GetRankingGuildSendData{past[0].ranking_type, past[0].id, 1}).ranking_users;
  ASSERT_EQ(ranking.size(), 3u);
  EXPECT_EQ(ranking[0].ranking_rank, 1);
  EXPECT_TRUE(ranking[0].detail.ranking_guild.empty()) << "it is no longer there";

  // The guild wears the title for third place. When it then comes first, the worn title has to
  // change along with the one in the list; the second place after that leaves both alone.
  guild.info.guild_title = {amongThree, 3};
  EXPECT_EQ(place({{own, 50}, {4, 30}}), 1);
  EXPECT_EQ(guild.info.guild_title.guild_title_param, 1);
  EXPECT_EQ(place({{4, 60}, {own, 50}}), 1) << "the best one";
}

TEST_F(GuildsTest, TwoWhoLeadAnswerTheSameApplication) {
  const int32_t leader = Newcomer("ミラ");
  ASSERT_EQ(Ask(newGuild), "{}");
  const int64_t guildid = Own().cache_guildid;
  const int32_t helper = Newcomer("テオ");
  // Joined directly with the post, so there are two who may answer without going through an
  // application first.
  Join(turn, *FindGuild(turn, guildid), helper, turn.Now(), GuildPostType::SubLeader);
  const int32_t guest = Newcomer("ノエル");
  ASSERT_EQ(Ask(proto::JoinRequestGuildSendData{guildid}), "{}");
  Play(leader);
  ASSERT_EQ(Ask(proto::AcceptGuildJoinRequestSendData{guest}), "{}");
  Play(helper);
  // The leader was faster. The helper's page may still show the application, and each of the three
  // things it can do about it gets a refusal of its own.
  EXPECT_THAT(Ask(proto::AcceptGuildJoinRequestSendData{guest}), RefusedWith(SvErr::GuildJoinAcceptWarn));
  EXPECT_THAT(Ask(proto::RejectGuildJoinRequestSendData{guest}), RefusedWith(SvErr::GuildDropJoinRequestWarn));
  EXPECT_THAT(Ask(proto::RequestScoutingGuildSendData{guest}), RefusedWith(SvErr::GuildJoinWarn))
      << "pages know this as news of the one who is asked";
}

TEST_F(GuildsTest, AsksAsManyPeopleAsItHasPlacesFor) {
  ASSERT_EQ(Ask(newGuild), "{}");
  Guild& guild = *FindGuild(turn, Own().cache_guildid);
  guild.info.rank = 3;                                                               // for 14 people
  for (const int32_t person : {27, 28, 29, 30, 102, 103, 104, 105, 106, 107, 108}) { // who have no guild
    EXPECT_EQ(Ask(proto::RequestScoutingGuildSendData{-person}), "{}") << person;
  }
  // The eleven open requests fit a guild for 14. Lowering the rank withdraws none of them, so they
  // are already too many for 10, and one more is refused.
  guild.info.rank = 1; // for 10
  EXPECT_THAT(Ask(proto::RequestScoutingGuildSendData{-109}), RefusedWith(SvErr::GuildScoutingLimitOverWarn));
}

TEST_F(GuildsTest, ItsRankMakesVictoriesWorthMore) {
  // The same stage is rewarded each time, so a difference in money can come from the guild alone.
  const auto money = [this] {
    const auto rewards = RewardVictory(turn, BattleType::Story, 100010101, {}).rewards;
    return std::ranges::find(rewards, RewardType::Money, &cache::RewardCommon::type)->num;
  };
  const int32_t alone = money();
  ASSERT_EQ(Ask(newGuild), "{}");
  EXPECT_EQ(money(), alone);
  FindGuild(turn, Own().cache_guildid)->info.rank = 10;
  // At rank 10 there are 5 percent more, rounded down: 1010 gives 50 and becomes 1060. Multiplying
  // first matters with whole numbers, as 5 / 100 by itself would be 0. The new guild's first rank
  // adds nothing.
  EXPECT_EQ(money(), alone + alone * 5 / 100);
}

TEST_F(GuildsTest, WhoTakesNoPartInEventsHasNoPlace) {
  ASSERT_EQ(Ask(newGuild), "{}");
  // Applicants of these days wait outside, since this guild needs a permit, so the player stays
  // its one member and fights in no event.
  GoOn(28);
  EXPECT_TRUE(Get(proto::GetPlayRankingGuildSendData{Own().cache_guildid}).play_rankings.empty());
  EXPECT_EQ(Get(proto::GetGuildTitleSendData()).guild_titles.size(), 1u) << "only that of a new guild";
}

// An introduction by an ordinary member shows up like an offer, but it lacks the permission that
// an offer from those who lead carries. Accepting it is therefore refused.
TEST_F(GuildsTest, WhoIsIntroducedHearsOfTheGuild) {
  const int32_t guest = Newcomer("ノエル");
  Newcomer("テオ");
  JoinGuild(4);
  ASSERT_EQ(Ask(proto::RequestInviteGuildSendData{guest}), "{}");
  Play(guest);
  EXPECT_EQ(Get(proto::GetTopGuildSendData()).recruit.at(0).is_scout, 1);
  const auto offer = Get(proto::GetScoutedListGuildSendData()).infos.at(0);
  EXPECT_EQ(offer.get_info.guild.guildid, 4);
  EXPECT_EQ(offer.is_permission, 0) << "those who lead decide";
  EXPECT_THAT(Ask(proto::AcceptScoutedGuildSendData{4}), RefusedWith(SvErr::GuildScoutingInvalidWarn));
}
