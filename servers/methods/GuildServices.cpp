// The guilds' machine, help with office work, and guilds for the length of an event.
#include "data/tables/GuildTables.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Guilds.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Days.h"
#include "servers/rules/Goods.h"
#include "servers/rules/GuildChat.h"
#include "servers/rules/GuildMachine.h"
#include "servers/rules/GuildSupport.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/InstantGuilds.h"
#include "servers/rules/Points.h"

namespace servers {
namespace {

// Handles the guild's stamina machine, help with office work and instant guilds. The trade is open
// once a game day, which the player's guild_visits remember; the checks come first, then the
// price, the stamina and the mark for the day. Help is carried out by Support, and the price and
// coins follow from how many of the requested helps succeeded. The instant guild methods pass on
// to the shared rules.
proto::TradeGuildStaminaReceiveData TradeGuildStamina(SocialTurn& turn,
                                                      const proto::TradeGuildStaminaSendData& request) {
  const Guild& guild = MyGuild(turn);
  GuildVisits& visits = turn.player->guild_visits;
  const int32_t today = GameDay(turn, turn.Now());
  if (visits.trade_day == today) Refuse(SvErr::Generic, "きょうは、もう飲みました。またあした。");
  const auto offers = MachineOffers(turn);
  const auto offer = std::ranges::find(offers, guild.trade_rank, &proto::GuildStaminaTradeInfo::trade_rank);
  // The rank noted in the player's visits must still be the guild's, so that nobody pays for an
  // offer of another rank.
  if (offer == offers.end() || visits.trade_rank != guild.trade_rank) Refuse(SvErr::GuildStaminaTradeRankChangeWarn);
  // Checked before anything is spent. With a maximum of 100 and 80 held, an offer of 20 fits
  // exactly and one of 21 is refused.
  if (Held(turn, RewardType::Stamina, 0) + offer->get_stamina > turn.Constants().stamina_point_max) {
    Refuse(SvErr::UserLimitedPointStaminaOver);
  }
  // Any type other than the ticket is taken as payment in guild money.
  const bool isByTicket = request.use_reward_type == RewardType::MoneyGuildStaminaTradeTicket;
  Spend(turn, {{isByTicket ? request.use_reward_type : RewardType::MoneyGuild, 0,
                isByTicket ? offer->trade_need_ticket_num : offer->trade_need_money_guild}});
  AddPoint(turn, LimitedPointType::Stamina, 0, offer->get_stamina);
  // Marked at the end, so a refusal above leaves today's trade open.
  visits.trade_day = today;
  return {};
}

proto::GetGuildOfficeWorkSupportListReceiveData GetGuildOfficeWorkSupportList(
    SocialTurn& turn, const proto::GetGuildOfficeWorkSupportListSendData&) {
  return {SupportRequests(turn, MyGuild(turn)), RewardedSupportsLeft(turn)};
}

// Each costs a little; the first ones of a day bring guild coins.
proto::SupportGuildOfficeWorkReceiveData SupportGuildOfficeWork(SocialTurn& turn,
                                                                const proto::SupportGuildOfficeWorkSendData& request) {
  Guild& guild = MyGuild(turn);
  const proto::ServerConstInfo& constants = turn.Constants();
  // Read before Support runs, so that it shows what was left ahead of this request's own helps.
  const int32_t rewardsLeft = RewardedSupportsLeft(turn);
  const auto count = int32_t(Support(turn, guild, request.office_work_supports).size());
  proto::SupportGuildOfficeWorkReceiveData reply{
      .rewards = {}, .support_count = int32_t(request.office_work_supports.size()), .result_count = count};
  if (count == 0) return reply;
  Spend(turn, {{RewardType::Money, 0, count * constants.office_work_guild_support_need_money}});
  // Every help that succeeded costs money, but coins come just for those still rewarded: with 5
  // helps and 3 left, the player pays for 5 and gets coins for 3.
  const int32_t rewarded = std::min(count, rewardsLeft);
  if (rewarded > 0) {
    reply.rewards = GiveAll(turn, {{.type = RewardType::MoneyGuild,
                                    .num = rewarded * constants.office_work_guild_support_reward_guild_coin}});
  }
  Comment(turn, guild, "support", turn.player->userid, turn.Now());
  return reply;
}

// Instant guilds

proto::GetInstantGuildJoinReceiveData GetInstantGuildJoin(SocialTurn& turn, const proto::GetInstantGuildJoinSendData&) {
  return {InstantGuildsToJoin(turn)};
}

proto::JoinInstantGuildReceiveData JoinInstantGuild(SocialTurn& turn, const proto::JoinInstantGuildSendData& request) {
  JoinInstant(turn, request.instant_guild_typeid);
  return {};
}

proto::GetMemberInstantGuildReceiveData GetMemberInstantGuild(SocialTurn& turn,
                                                              const proto::GetMemberInstantGuildSendData& request) {
  proto::GetMemberInstantGuildReceiveData reply;
  for (const proto::GuildMemberInfo& member : MembersOf(turn, MyInstantGuild(turn, request.instant_guild_typeid))) {
    reply.guild_members.push_back({member, ScoutStateOf(turn, member.guild_user.battle_user.buser.userid)});
  }
  return reply;
}

const SocialMethods guildServices{answers<TradeGuildStamina>,      answers<GetGuildOfficeWorkSupportList>,
                                  answers<SupportGuildOfficeWork>, answers<GetInstantGuildJoin>,
                                  answers<JoinInstantGuild>,       answers<GetMemberInstantGuild>};

} // namespace
} // namespace servers
