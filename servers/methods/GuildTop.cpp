// What a guild tells its members when they come, and what they do for it.
#include "data/tables/GuildTables.h"
#include "engine/text/Utf.h"
#include "records/ConstGen.h"
#include "records/methods/Guilds.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/rules/Days.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GuildChat.h"
#include "servers/rules/GuildMachine.h"
#include "servers/rules/GuildSupport.h"
#include "servers/rules/GuildTitles.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/Points.h"
#include "servers/rules/RecaptureRanks.h"

namespace servers {
namespace {

// Whoever is new in a guild has seen all that was before. For its founder everything is news.
GuildVisits& VisitsTo(const SocialTurn& turn, Guild& guild) {
  ReckonMachine(turn, guild);
  GuildVisits& visits = turn.player->guild_visits;
  // The exchange stores this guild's id and returns the one from the last visit. If both are
  // equal, the marks stay as they are; otherwise all below start anew. The days of drink, ticket
  // and leader popup aren't reset, so changing guilds brings no second drink on the same day.
  if (std::exchange(visits.guildid, guild.info.guildid) == guild.info.guildid) return visits;
  // Only works for the guild that the player is in, since the member found is used at once.
  // CreateGuild gives the first order number to the founder.
  const bool isFounder = FindMember(guild, turn.player->userid)->order == 1;
  visits.rank = guild.info.rank;
  visits.trade_rank = guild.trade_rank;
  visits.trade_gauge = guild.trade_gauge;
  visits.former_gauge = 0;
  // Both marks are counts of titles. Who joins a guild with 4 titles starts at 4 and hears only of
  // a fifth; the founder starts at 0 and hears of the first.
  visits.told_title = visits.checked_title = isFounder ? 0 : int32_t(guild.titles.size());
  visits.comment_time = guild.inner_comment_time;
  return visits;
}

// Somebody who can't be found counts as last at home at time 0, longer ago than any limit.
// IsLeaderLost then takes such a leader for lost.
int64_t LastHomeTime(const SocialTurn& turn, int32_t userid) {
  const auto neighbour = FindNeighbour(turn, userid);
  return neighbour ? neighbour->last_home_time : 0;
}

// Its leader hasn't been at home for long: any other member may take over.
bool IsLeaderLost(const SocialTurn& turn, const Guild& guild) {
  const int32_t leader = LeaderOf(guild).userid;
  const int64_t longest = turn.Constants().guild_leader_change_becomes_possible_day * day;
  // A leader never counts as lost to themselves. The limit is strict: with 7 days allowed, exactly
  // 7 days away isn't enough yet.
  return leader != turn.player->userid && LastHomeTime(turn, leader) < turn.Now() - longest;
}

// Compares the guild with the player's marks and moves some of them on, so a second call tells
// less than the first. It needs VisitsTo first, or the marks could still belong to a former guild.
proto::GuildMyInfo TellOwn(const SocialTurn& turn, Guild& guild) {
  GuildVisits& visits = VisitsTo(turn, guild);
  const int32_t today = GameDay(turn, turn.Now());
  proto::GuildMyInfo own;
  own.guild = InfoOf(turn, guild);
  // A rise is told once: from rank 3 to 5 the reply carries 3 and the mark becomes 5, so the next
  // call says nothing.
  const int32_t formerRank = std::exchange(visits.rank, guild.info.rank);
  if (formerRank < guild.info.rank) own.rankup_old_guildrank = {formerRank};
  if (IsLeaderLost(turn, guild)) {
    own.on_leader_change_button = {1};
    // The button comes with each call while the leader is away, the popup just once in a game day,
    // as leader_day takes today's value here.
    if (std::exchange(visits.leader_day, today) != today) own.on_leader_change_popup = {{}};
  }
  // The mark isn't moved here. The comment stays new until GetInnerCommentGuild hands it out.
  if (visits.comment_time < guild.inner_comment_time) own.new_inner_comment = {1};
  own.stamina_trade_infos = MachineOffers(turn);
  own.my_stamina_trade = {MachineFor(turn, guild)};
  // Starts from now, so that the smallest time wins. A member who can't be found brings it down to
  // 0.
  own.member_oldest_home_time = turn.Now();
  for (const GuildMember& member : guild.members) {
    own.member_oldest_home_time = std::min(own.member_oldest_home_time, LastHomeTime(turn, member.userid));
  }
  return own;
}

constexpr int32_t drink = 10; // stamina, once a day

bool HasDrink(const SocialTurn& turn) {
  // The whole drink has to fit: with a maximum of 100, a player with 90 gets it and one with 91
  // doesn't. The day isn't used up then, so they can still have it later that day.
  const bool hasRoom = Held(turn, RewardType::Stamina, 0) + drink <= turn.Constants().stamina_point_max;
  return turn.player->guild_visits.visit_day != GameDay(turn, turn.Now()) && hasRoom;
}

// Once a day there is a drink, and each Monday a ticket for the machine.
void Welcome(SocialTurn& turn, proto::GetTopGuildReceiveData& top) {
  GuildVisits& visits = turn.player->guild_visits;
  const int32_t today = GameDay(turn, turn.Now());
  if (HasDrink(turn)) {
    visits.visit_day = today;
    AddPoint(turn, LimitedPointType::Stamina, 0, drink);
    top.received_guild_visit_stamina = {drink};
  }
  // The day is stored with each visit, with or without a ticket. A ticket is due if the last visit
  // was in another week, or if there was none, which the 0 stands for.
  const int32_t formerTicket = std::exchange(visits.ticket_day, today);
  if (formerTicket != 0 && NextWeek(formerTicket) == NextWeek(today)) return;
  top.remain_rewards = GiveAll(turn, {{.type = RewardType::MoneyGuildStaminaTradeTicket, .num = 1}});
}

// They are announced once, and marked as new until the player has looked at them.
std::vector<proto::NewGuildTitleInfo> NewTitles(GuildVisits& visits, const Guild& guild) {
  proto::NewGuildTitlePopupInfo popup;
  for (const cache::GuildTitleCache& title : guild.titles) {
    // Compares an index with a count, so the indexes must run from 1 in step with the list. If 2
    // of 4 titles were told, the third and fourth go into the popup.
    if (title.received_index > visits.told_title) popup.guild_title.push_back(title.guild_title);
  }
  visits.told_title = int32_t(guild.titles.size());
  proto::NewGuildTitleInfo news;
  if (!popup.guild_title.empty()) news.popup_info = {popup};
  // An entry without a popup still marks the titles as new. The list is empty once GetGuildTitle
  // has raised checked_title to the full count.
  return visits.checked_title < visits.told_title ? std::vector{news} : std::vector<proto::NewGuildTitleInfo>();
}

// Who has no guild hears of the one that they have asked, and whether others ask them.
proto::GuildRecruitInfo Recruit(SocialTurn& turn) {
  MakeOffers(turn);
  proto::GuildRecruitInfo recruit{.request_get_info = {}, .is_scout = OffersFor(turn) > 0};
  for (Guild& guild : AllGuilds(turn)) {
    const GuildWish* wish = FindWish(guild, turn.player->userid);
    const bool isAsked = wish && wish->kind == GuildWishKind::Request;
    // JoinRequestGuild refuses a second request while one is open, so normally there is one entry
    // at most.
    if (isAsked) recruit.request_get_info.push_back(IntroductionOf(turn, guild));
  }
  return recruit;
}

proto::GetTopGuildReceiveData GetTopGuild(SocialTurn& turn, const proto::GetTopGuildSendData&) {
  proto::GetTopGuildReceiveData top;
  top.instant_guilds = InstantGuildsOf(turn);
  top.guild_prohibit_info = Prohibitions(turn);
  Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild) {
    top.recruit = {Recruit(turn)};
    return top;
  }
  // TellOwn goes before NewTitles and Welcome. They read guild_visits directly and rely on
  // VisitsTo having fitted it to this guild.
  top.my_guild = {TellOwn(turn, *guild)};
  top.recapture_battle_result = TellEndedMap(turn, *guild);
  top.new_guild_title = NewTitles(turn.player->guild_visits, *guild);
  Welcome(turn, top);
  if (!SupportRequests(turn, *guild).empty()) top.is_office_work_support_request = {1};
  if (WaitingRequests(turn) > 0) top.request_guild_num = {1};
  return top;
}

proto::ForceLeaderChangeGuildReceiveData ForceLeaderChangeGuild(SocialTurn& turn,
                                                                const proto::ForceLeaderChangeGuildSendData&) {
  Guild& guild = MyGuild(turn);
  // Asked again here, whatever the client's button said. A player who leads already is refused,
  // too.
  if (!IsLeaderLost(turn, guild)) Refuse(SvErr::GuildForceLeaderChangeWarn);
  LetLead(turn, guild, turn.player->userid, turn.Now());
  return {TellOwn(turn, guild)};
}

// As much of what the player has as the day still allows, for guild coins.
proto::AddExpGuildReceiveData AddExpGuild(SocialTurn& turn, const proto::AddExpGuildSendData&) {
  Guild& guild = MyGuild(turn);
  // This is a copy. What is taken from it below counts only after Put.
  auto own = turn.Find<proto::UserGuildInfo>().value();
  if (own.penalty_time > turn.Now())
    Refuse(SvErr::Generic, "ギルドを移ったばかりです。一日たつと、経験値をわたせます。");
  const auto today = FindPoint(turn, LimitedPointType::UserGuildExpNumAddMax, 0);
  // With 500 in hand, a daily limit of 300 and 100 given already, 200 go to the guild and 300 stay
  // with the player.
  const int32_t exp = std::min(own.user_guild_exp_point_num, today.point_max - today.point);
  if (exp <= 0) Refuse(SvErr::Generic, "今日はもう贈れません。つづきは、またあした。");
  proto::AddExpGuildReceiveData reply{.rankup_old_guildrank = {}, .old_total_exp = guild.info.total_exp};
  const int32_t formerRank = guild.info.rank;
  own.user_guild_exp_point_num -= exp;
  turn.Put(own);
  AddPoint(turn, LimitedPointType::UserGuildExpNumAddMax, 0, exp);
  // Must come before AddExp, as the coins are reckoned from the guild's total before this gift.
  // The old total and rank are kept above for the same reason.
  AddMoney(turn, RewardType::MoneyGuild, 0,
           GuildRankContainerEx::CalcMoneyGuildNum(&turn.Table<GuildRankContainer>(), turn.Constants(),
                                                   guild.info.total_exp, exp));
  AddExp(turn, guild, exp, turn.Now());
  Comment(turn, guild, "gave", turn.player->userid, turn.Now());
  reply.guild = InfoOf(turn, guild);
  if (guild.info.rank > formerRank) reply.rankup_old_guildrank = {formerRank};
  // The reply has told this player of the rise already, so their mark moves on and TellOwn won't
  // repeat it. The other members still hear of it.
  VisitsTo(turn, guild).rank = guild.info.rank;
  return reply;
}

proto::GetInnerCommentGuildReceiveData GetInnerCommentGuild(SocialTurn& turn,
                                                            const proto::GetInnerCommentGuildSendData&) {
  Guild& guild = MyGuild(turn);
  VisitsTo(turn, guild).comment_time = guild.inner_comment_time;
  return {guild.inner_comment};
}

proto::ChangeInnerCommentGuildReceiveData ChangeInnerCommentGuild(
    SocialTurn& turn, const proto::ChangeInnerCommentGuildSendData& request) {
  Guild& guild = GuildThatILead(turn);
  // Counts UTF-16 units and not bytes: a kana counts as one, though it takes three bytes in UTF-8.
  // An empty comment is allowed here.
  if (engine::Utf16Length(request.inner_comment) > size_t(ConstGen::GuildinnerCommentMax)) {
    Refuse(SvErr::GuildInnerCommentToolongWarn);
  }
  guild.inner_comment = request.inner_comment;
  // The writer's own mark gets the same time, so the comment is new to the others but not to them.
  guild.inner_comment_time = VisitsTo(turn, guild).comment_time = turn.Now();
  return {guild.inner_comment};
}

proto::GetGuildTitleReceiveData GetGuildTitle(SocialTurn& turn, const proto::GetGuildTitleSendData&) {
  Guild& guild = MyGuild(turn);
  GuildVisits& visits = VisitsTo(turn, guild);
  // Replies with the former count and stores the present one. With 3 looked at and 5 owned it
  // sends 3 and keeps 5, and NewTitles stops marking them.
  return {guild.titles, std::exchange(visits.checked_title, int32_t(guild.titles.size()))};
}

proto::GetPlayRankingGuildReceiveData GetPlayRankingGuild(SocialTurn& turn,
                                                          const proto::GetPlayRankingGuildSendData& request) {
  const Guild* guild = FindGuild(turn, request.guildid);
  if (!guild) Refuse(SvErr::GuildNotGuildWarn);
  return {PastEvents(turn, *guild)};
}

proto::GetRankingGuildReceiveData GetRankingGuild(SocialTurn& turn, const proto::GetRankingGuildSendData& request) {
  constexpr size_t page = ConstGen::GuildRankingUserPageMax;
  auto users = PastRanking(turn, request.ranking_id);
  // Filter first, then cut to a page. The other way round, a request from a rank beyond the first
  // page would come back empty.
  std::erase_if(users, [&request](const auto& user) { return user.ranking_rank < request.rank_min; });
  if (users.size() > page) users.resize(page);
  return {std::move(users)};
}

const SocialMethods guildTop{answers<GetTopGuild>,          answers<ForceLeaderChangeGuild>,  answers<AddExpGuild>,
                             answers<GetInnerCommentGuild>, answers<ChangeInnerCommentGuild>, answers<GetGuildTitle>,
                             answers<GetPlayRankingGuild>,  answers<GetRankingGuild>};

// Home marks the guild as long as the next visit has something to tell. A number of requests says more than that.
const HomeNews<proto::GetHome2ReceiveData> guildTopNews([](SocialTurn& turn, proto::GetHome2ReceiveData& home) {
  Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild || WaitingRequests(turn) > 0) return;
  // Only compares and leaves the marks for GetTopGuild, so looking at home doesn't use up the
  // news. VisitsTo keeps somebody who has just joined from seeing old things as new.
  const GuildVisits& visits = VisitsTo(turn, *guild);
  const bool isNews = HasDrink(turn) || visits.rank < guild->info.rank ||
                      visits.told_title < int32_t(guild->titles.size()) ||
                      visits.comment_time < guild->inner_comment_time;
  if (isNews) home.new_guild_info = {1};
});

} // namespace
} // namespace servers
