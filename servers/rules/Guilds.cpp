/*
 * Keeps the guilds of the shared world: who is in them, who wants in, who leads, and how they
 * grow. The world is filled from tables at first use, and the lookups here hand out pointers and
 * references straight into its lists, so these last only until a guild or member is added or
 * removed. People of the tables have negative ids and players positive ones. Join, LetLead and
 * Leave change membership and tell the chat of it, while TellGuild afterwards brings a player's
 * own record in line with the guild's list, which is what counts.
 */
#include "Guilds.h"

#include <numeric>

#include "GuildChat.h"
#include "data/tables/GuildTables.h"
#include "records/player/Battles.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/battle/Parties.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

// The guilds besides those of players, of content/server/guilds.csv.
struct GuildRow {
  // The key becomes the guild's id, and the rows of people name it as their guild.
  int32_t key = 0;
  std::string name;
  int32_t rank = 0;
  int32_t totalExp = 0;
  GuildStyle style{};
  GuildActivityTimeType activityTime{};
  GuildRequestType requestType{};
  std::string comment;
  int32_t title = 0;
  std::string innerComment;
  DESCRIBE(GuildRow, key, name, rank, totalExp, style, activityTime, requestType, comment, title, innerComment)
};
using GuildContainer = IntKeyContainerBase<GuildRow>;
const TableClass<GuildContainer> sampleGuilds("guilds");

// With the people who are in it from the beginning.
Guild MakeGuild(const SocialTurn& turn, const GuildRow& row) {
  Guild guild;
  guild.info = {.guildid = row.key,
                .name = row.name,
                .rank = row.rank,
                .total_exp = row.totalExp,
                .style = row.style,
                .activity_time = row.activityTime,
                .request_type = row.requestType,
                .is_search = 1,
                .comment = row.comment,
                .guild_title = {row.title, 0}};
  guild.inner_comment = row.innerComment;
  guild.lived_until = turn.Now();
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    // The person's key is negated to make the user id, which keeps it apart from those of players.
    // Orders start at 1 and last_order remembers the last one given.
    if (person.guild == row.key) guild.members.push_back({-person.key, person.post, ++guild.last_order});
  }
  return guild;
}

// The list is filled on the first call that finds it empty. Code here has to reach the guilds
// through this method or AllGuilds, or it might see none.
World& TheWorld(const SocialTurn& turn) {
  World& world = turn.common.state.SharedWorld();
  if (world.guilds.empty()) {
    for (const GuildRow& row : turn.Table<GuildContainer>().items) world.guilds.push_back(MakeGuild(turn, row));
  }
  return world;
}

// As strong as is usual at their rank, some more and some less.
int32_t PowerOfPerson(const SocialTurn& turn, const PersonRow& person) {
  int64_t power = 0;
  for (const Fighter& fighter : SampleParty(turn.common.tables, person.rank)) {
    power += PowerOf(turn.Constants(), fighter);
  }
  constexpr int32_t usualSkill = 700;
  // A skill of 700 gives the full power of the sample party, 0 half of it and 350 three quarters
  // (1050 / 1400). The sum is 64 bits wide, so the product has room before the division.
  return int32_t(power * (usualSkill + person.skill) / (2 * usualSkill));
}

int32_t PowerOfPlayer(const SocialTurn& theirs) {
  constexpr int32_t anyPlace = 1;
  int32_t power = 0;
  for (const Fighter& fighter : PartyOf(theirs, WorkerType::Arena, anyPlace)) {
    power += PowerOf(theirs.Constants(), fighter);
  }
  return power;
}

int32_t RankFor(const SocialTurn& turn, int32_t exp) {
  return GuildRankContainerEx::GetRankByTotalExp(&turn.Table<GuildRankContainer>(), exp,
                                                 turn.Constants().guild_rank_max);
}

} // namespace

// People

std::optional<Neighbour> FindNeighbour(const SocialTurn& turn, int32_t userid) {
  // People are looked up first, then players; an empty result means that the id is neither.
  if (const auto person = FindPerson(turn, userid)) {
    Neighbour neighbour{person->name, person->rank, person->profile_cardid, turn.Now() - person->hours * hour, {}};
    neighbour.titles.select_user_title_list = {{person->title1, 0}, {person->title2, 0}};
    // Lost people keep the time from their row, whatever the chat or the guilds still hold of
    // them.
    if (person->IsLost()) return neighbour;
    // Who speaks, joins or asks to be let in is at home.
    const auto wasHome = [&neighbour](int64_t time) {
      // Only ever moves the time forward, so the order of the checks below doesn't matter.
      neighbour.last_home_time = std::max(neighbour.last_home_time, time);
    };
    if (Guild* guild = GuildOf(turn, userid)) {
      wasHome(FindMember(*guild, userid)->joined);
      for (const GuildPost& post : guild->chat) {
        if (post.userid == userid) wasHome(post.time);
      }
    }
    for (Guild& guild : AllGuilds(turn)) {
      const GuildWish* wish = FindWish(guild, userid);
      // Only a request is the person's own doing; an invitation or a scouting comes from the guild
      // and proves nothing.
      if (wish && wish->kind == GuildWishKind::Request) wasHome(wish->time);
    }
    return neighbour;
  }
  const auto theirs = TurnOf(turn, userid);
  if (!theirs) return std::nullopt;
  const auto status = theirs->Find<proto::UserStatusInfo>().value_or(proto::UserStatusInfo());
  return Neighbour{theirs->Find<proto::UserNameInfo>().value_or(proto::UserNameInfo()).name, status.rank,
                   theirs->Find<proto::UserInfo>()->profile_cardid, theirs->player->last_home_time,
                   status.select_user_titles};
}

// For an unknown id the record holds nothing but the id, so a list keeps its row.
proto::GuildUserInfo UserOf(const SocialTurn& turn, int32_t userid) {
  proto::GuildUserInfo user;
  auto& battler = user.battle_user;
  battler.buser.userid = userid;
  const auto neighbour = FindNeighbour(turn, userid);
  if (!neighbour) return user;
  battler.name = neighbour->name;
  battler.buser.rank = neighbour->rank;
  battler.buser.profile_cardid = user.profile_cardid = neighbour->profile_cardid;
  battler.buser.select_user_titles = neighbour->titles;
  user.last_home_time = int32_t(neighbour->last_home_time);
  const auto person = FindPerson(turn, userid);
  cache::BattleDeckCardCache card;
  // Who isn't a person but was found by FindNeighbour is a player, so TurnOf has an answer here.
  card.power = person ? PowerOfPerson(turn, *person) : PowerOfPlayer(*TurnOf(turn, userid));
  // The strength of the whole party is told as the power of a single card.
  battler.buser.player.decks = {{.cards = {card}, .ev_card_bonus = {}}};
  return user;
}

// Hidden where there is nothing to do: the player has no guild, the other is in one already, or
// both are the same.
UserGuildScoutState ScoutStateOf(const SocialTurn& turn, int32_t userid) {
  Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild || GuildOf(turn, userid) || userid == turn.player->userid) return UserGuildScoutState::Hide;
  const GuildWish* wish = FindWish(*guild, userid);
  const bool isLeading = Leads(FindMember(*guild, turn.player->userid)->post);
  const bool isIntroduced = wish && wish->kind == GuildWishKind::Invite;
  const bool isScouted = wish && wish->kind == GuildWishKind::Scout;
  // Once the guild has scouted somebody, those who lead see it as under way, and the others can't
  // add to it.
  if (isScouted) return isLeading ? UserGuildScoutState::Ongoing : UserGuildScoutState::Impossible;
  // An introduction by a member is under way for members, but leaders can still turn it into a
  // scouting. A request of the other's own leaves it possible for both.
  return isIntroduced && !isLeading ? UserGuildScoutState::Ongoing : UserGuildScoutState::Possible;
}

// Members who don't lead are told 0, even if requests are waiting.
int32_t WaitingRequests(const SocialTurn& turn) {
  Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild || !Leads(FindMember(*guild, turn.player->userid)->post)) return 0;
  return int32_t(std::ranges::count(guild->wishes, GuildWishKind::Request, &GuildWish::kind));
}

// Guilds

std::vector<Guild>& AllGuilds(const SocialTurn& turn) {
  return TheWorld(turn).guilds;
}

// Null for an unknown or ended guild. The pointer goes stale as soon as the list of guilds grows
// or shrinks.
Guild* FindGuild(const SocialTurn& turn, int64_t guildid) {
  auto& guilds = AllGuilds(turn);
  const auto found = std::ranges::find(guilds, guildid, [](const Guild& guild) { return guild.info.guildid; });
  return found != guilds.end() ? &*found : nullptr;
}

Guild* GuildOf(const SocialTurn& turn, int32_t userid) {
  auto& guilds = AllGuilds(turn);
  // Searches members only, so guests and those with a wish don't count as being in the guild.
  const auto found = std::ranges::find_if(guilds, [userid](Guild& guild) { return FindMember(guild, userid); });
  return found != guilds.end() ? &*found : nullptr;
}

// A guild may end while its id is still in use; the player's present guild then stands in, and
// null is left only if there is none.
Guild* GuildFoughtFor(const SocialTurn& turn, int64_t guildid) {
  Guild* guild = FindGuild(turn, guildid);
  return guild ? guild : GuildOf(turn, turn.player->userid);
}

GuildMember* FindMember(Guild& guild, int32_t userid) {
  const auto found = std::ranges::find(guild.members, userid, &GuildMember::userid);
  return found != guild.members.end() ? &*found : nullptr;
}

const GuildMember& LeaderOf(const Guild& guild) {
  const auto leader = std::ranges::find(guild.members, GuildPostType::Leader, &GuildMember::post);
  // Without a leader the first member stands in. An empty guild makes at() throw, so the guild
  // must have members.
  return leader != guild.members.end() ? *leader : guild.members.at(0);
}

void AddWhoWasThere(const SocialTurn& turn, const std::vector<GuildMember>& members, int64_t time,
                    std::vector<const PersonRow*>& people) {
  for (const GuildMember& member : members) {
    // The time of joining counts and that of leaving doesn't: from 100 to 200 somebody is there at
    // 100 and 199, but not at 200. A left of 0 means still there.
    const bool wasThere = member.joined <= time && (member.left == 0 || time < member.left);
    const auto person = wasThere ? FindPerson(turn, member.userid) : nullptr;
    if (person) people.push_back(&*person);
  }
}

// Both lists are needed, since Leave moves people from the one to the other. Players who have left
// aren't kept, and players have no row here anyway.
std::vector<const PersonRow*> PeopleAt(const SocialTurn& turn, const Guild& guild, int64_t time) {
  std::vector<const PersonRow*> people;
  AddWhoWasThere(turn, guild.members, time, people);
  AddWhoWasThere(turn, guild.former_people, time, people);
  return people;
}

// PeopleAt can look back only as far as this leaves entries.
void ForgetLongGone(std::vector<GuildMember>& people, int64_t time) {
  constexpr int64_t longest = 60 * day;
  std::erase_if(people, [=](const GuildMember& former) { return former.left < time - longest; });
}

std::vector<int32_t> PeopleNotLost(const SocialTurn& turn, const Guild& guild) {
  std::vector<int32_t> people;
  for (const GuildMember& member : guild.members) {
    const auto person = FindPerson(turn, member.userid);
    if (person && !person->IsLost()) people.push_back(member.userid);
  }
  return people;
}

Guild& MyGuild(const SocialTurn& turn) {
  Guild* guild = GuildOf(turn, turn.player->userid);
  // Relies on Refuse not coming back, as the pointer is used right after it.
  if (!guild) Refuse(SvErr::GuildNotJoinWarn);
  return *guild;
}

Guild& GuildThatILead(const SocialTurn& turn) {
  Guild& guild = MyGuild(turn);
  // MyGuild has found the guild by this very member, so FindMember isn't null.
  if (!Leads(FindMember(guild, turn.player->userid)->post)) Refuse(SvErr::GuildNotPostWarn);
  return guild;
}

proto::GuildInfo InfoOf(const SocialTurn& turn, const Guild& guild) {
  proto::GuildInfo info = guild.info;
  // The number of members is reckoned anew for each copy, so nothing has to keep the stored one up
  // to date.
  info.member_num = int32_t(guild.members.size());
  for (const GuildMember& member : guild.members) {
    const auto neighbour = FindNeighbour(turn, member.userid);
    // The guild was last active when the latest of its members was at home.
    if (neighbour) info.last_active_time = std::max(info.last_active_time, int32_t(neighbour->last_home_time));
  }
  return info;
}

proto::GuildGetInfo IntroductionOf(const SocialTurn& turn, const Guild& guild) {
  return {InfoOf(turn, guild), UserOf(turn, LeaderOf(guild).userid)};
}

std::vector<proto::GuildMemberInfo> MembersOf(const SocialTurn& turn, const Guild& guild) {
  std::vector<proto::GuildMemberInfo> members;
  for (const GuildMember& member : guild.members) {
    members.push_back({UserOf(turn, member.userid), member.post, member.order});
  }
  return members;
}

// Membership

std::vector<proto::GuildProhibitInfo> Prohibitions(const SocialTurn& turn) {
  // One bit for each kind, at the position of its enum value; CheckAllowed reads it back with the
  // same shift.
  constexpr int32_t forbidden = 1 << int32_t(GuildProhibitType::Leave) | 1 << int32_t(GuildProhibitType::Exile);
  std::vector<proto::GuildProhibitInfo> prohibitions;
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    const cache::ScheduleSimple& played = event.main_schedule;
    // Only an event with guild battles that is running now forbids anything.
    if (event.guild_battles.empty() || !IsRunning(turn, played)) continue;
    prohibitions.push_back({played.start_time, played.end_time, event.event_topid, forbidden});
  }
  return prohibitions;
}

void CheckAllowed(const SocialTurn& turn, GuildProhibitType what) {
  for (const proto::GuildProhibitInfo& prohibition : Prohibitions(turn)) {
    if (prohibition.restrict_bit >> int32_t(what) & 1) Refuse(SvErr::GuildPlayGuildBattle);
  }
}

// May fall below 0 if a guild has more members than its rank allows; a rank without a row gives 0.
// Either way HasPlace says no.
int64_t PlacesLeft(const SocialTurn& turn, const Guild& guild) {
  const auto rank = turn.Table<GuildRankContainer>().Get(guild.info.rank);
  return rank ? rank->maxMemberNum - int64_t(guild.members.size()) : 0;
}

bool HasPlace(const SocialTurn& turn, const Guild& guild) {
  return PlacesLeft(turn, guild) > 0;
}

GuildWish* FindWish(Guild& guild, int32_t userid) {
  const auto found = std::ranges::find(guild.wishes, userid, &GuildWish::userid);
  return found != guild.wishes.end() ? &*found : nullptr;
}

// True for invitations and scoutings, not for what the user has requested.
bool IsAskedBy(Guild& guild, int32_t userid) {
  const GuildWish* wish = FindWish(guild, userid);
  return wish && wish->kind != GuildWishKind::Request;
}

void WelcomeNewcomers(const SocialTurn& turn) {
  World& world = TheWorld(turn);
  const int64_t now = turn.Now();
  for (const GuildRow& row : turn.Table<GuildContainer>().items) {
    // A guild that has ended stays ended; without that list its row would bring it back here.
    if (FindGuild(turn, row.key) || std::ranges::count(world.ended_guilds, row.key) > 0) continue;
    Guild guild = MakeGuild(turn, row);
    // The founding time keeps a new guild from earning titles for event turns that began before
    // it.
    guild.founded = now;
    // Whoever is in another guild by now stays there. The new guild isn't in the world yet, so its
    // own members don't count as taken.
    std::erase_if(guild.members, [&turn](const GuildMember& member) { return GuildOf(turn, member.userid); });
    for (GuildMember& member : guild.members) member.joined = now;
    if (!guild.members.empty()) world.guilds.push_back(std::move(guild));
  }
  // Comes after the guilds, so people can also join those that were just added. Their home guild
  // must have room and not have been left by them before.
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    Guild* guild = FindGuild(turn, person.guild);
    if (!guild || GuildOf(turn, -person.key) || !HasPlace(turn, *guild)) continue;
    const bool hasLeft = std::ranges::count(guild->turned_away, -person.key) > 0;
    if (!hasLeft) Join(turn, *guild, -person.key, now);
  }
}

void DropWishesOf(const SocialTurn& turn, int32_t userid) {
  for (Guild& guild : AllGuilds(turn)) {
    std::erase_if(guild.wishes, [userid](const GuildWish& wish) { return wish.userid == userid; });
  }
}

// Checks neither for room nor for another guild; callers have to do so first, or the user would be
// a member twice. The user's wishes go in all the guilds, as they are settled now.
void Join(const SocialTurn& turn, Guild& guild, int32_t userid, int64_t time, GuildPostType post) {
  DropWishesOf(turn, userid);
  for (Guild& host : AllGuilds(turn)) { // who was a guest is one no longer
    for (GuildMember& guest : host.guests) {
      // A stay that has ended earlier keeps its end.
      if (guest.userid == userid) guest.left = std::min(guest.left, time);
    }
  }
  guild.members.push_back({.userid = userid, .post = post, .order = ++guild.last_order, .joined = time});
  // Who is let in again may later be brought back by WelcomeNewcomers too.
  std::erase(guild.turned_away, userid);
  TellNews(turn, guild, GuildChatSystemInfoType::Join, NameOf(turn, userid), time);
  Comment(turn, guild, "joined", userid, time);
}

void LetLead(const SocialTurn& turn, Guild& guild, int32_t userid, int64_t time) {
  // All leaders step down before the new one is named, so there is exactly one afterwards, even if
  // that user was leading already. The user must be a member, as the pointer below isn't checked.
  for (GuildMember& member : guild.members) {
    if (member.post == GuildPostType::Leader) member.post = GuildPostType::General;
  }
  FindMember(guild, userid)->post = GuildPostType::Leader;
  TellNews(turn, guild, GuildChatSystemInfoType::ChgLeader, NameOf(turn, userid), time);
  Comment(turn, guild, "leading", userid, time);
}

void Leave(const SocialTurn& turn, Guild& guild, int32_t userid, int64_t time, GuildChatSystemInfoType news) {
  // Has to be asked before the member is erased, when LeaderOf would name somebody else.
  const bool wasLeading = LeaderOf(guild).userid == userid;
  const GuildMember* member = FindMember(guild, userid);
  if (userid < 0 && member) {
    // Copied while the pointer still holds; the erasing below moves the members. The entry in
    // turned_away keeps WelcomeNewcomers from bringing the person straight back.
    guild.former_people.emplace_back(*member).left = time;
    guild.turned_away.push_back(userid);
  }
  ForgetLongGone(guild.former_people, time);
  std::erase_if(guild.members, [userid](const GuildMember& one) { return one.userid == userid; });
  if (guild.members.empty()) {
    // The id is copied because guild itself is destroyed by the erasing. After this return the
    // caller's reference is no longer valid, and pointers to other guilds may be off as well.
    const int64_t id = guild.info.guildid;
    World& world = TheWorld(turn);
    // Only guilds of the table need to be remembered, as only those would be made again.
    if (turn.Table<GuildContainer>().Get(int32_t(id))) world.ended_guilds.push_back(int32_t(id));
    std::erase_if(world.guilds, [id](const Guild& other) { return other.info.guildid == id; });
    return;
  }
  TellNews(turn, guild, news, NameOf(turn, userid), time);
  Comment(turn, guild, "left", userid, time);
  if (!wasLeading) return;
  const auto worth = [&turn](const GuildMember& member) {
    const auto neighbour = FindNeighbour(turn, member.userid);
    // Pairs compare by the post first and the rank second: a sub-leader of rank 5 goes before a
    // general of rank 80. Among equals the earliest in the list leads.
    return std::pair(member.post == GuildPostType::SubLeader, neighbour ? neighbour->rank : 0);
  };
  LetLead(turn, guild, std::ranges::max_element(guild.members, {}, worth)->userid, time);
}

// Experience

void AddExp(const SocialTurn& turn, Guild& guild, int32_t exp, int64_t time) {
  proto::GuildInfo& info = guild.info;
  // Added in 64 bits and held at the largest int32_t, so a full guild stays full instead of
  // turning negative.
  info.total_exp = int32_t(std::min<int64_t>(int64_t(info.total_exp) + exp, std::numeric_limits<int32_t>::max()));
  // The rank never falls, even if the table would give less for this experience, as with guilds
  // that start with a higher rank. Several ranks at once make one piece of news.
  const int32_t former = std::exchange(info.rank, std::max(info.rank, RankFor(turn, info.total_exp)));
  if (info.rank == former) return;
  TellNews(turn, guild, GuildChatSystemInfoType::Rankup, std::to_string(info.rank), time);
  Comment(turn, guild, "risen", 0, time);
}

void EarnGuildExp(SocialTurn& turn, int32_t stamina) {
  auto own = turn.Find<proto::UserGuildInfo>();
  if (!own || own->cache_guildid == 0 || stamina <= 0) return;
  const int32_t most = turn.Constants().user_guild_exp_point_max;
  // One point for each stamina, up to the limit: 95 and 10 more with a limit of 100 gives 100, and
  // the rest is lost.
  own->user_guild_exp_point_num = std::min(own->user_guild_exp_point_num + stamina, most);
  turn.Put(*own);
}

// What the player hears

int32_t OffersFor(const SocialTurn& turn) {
  return int32_t(
      std::ranges::count_if(AllGuilds(turn), [&turn](Guild& guild) { return IsAskedBy(guild, turn.player->userid); }));
}

void MakeOffers(const SocialTurn& turn) {
  constexpr int32_t fromRank = 10;
  constexpr size_t most = 2;
  const int32_t userid = turn.player->userid, today = GameDay(turn, turn.Now());
  const auto neighbour = FindNeighbour(turn, userid);
  if (!neighbour || neighbour->rank < fromRank || GuildOf(turn, userid)) return;
  // Comes after the checks above, so a day spent in a guild or below the rank isn't used up, and
  // offers can still come later that day.
  if (std::exchange(turn.player->guild_visits.offer_day, today) == today) return;

  std::vector<std::pair<int32_t, Guild*>> guilds; // by how far their members are from the player's rank
  size_t offers = 0;
  for (Guild& guild : AllGuilds(turn)) {
    // Wishes of either direction count, so a player with two open requests gets no new offers.
    offers += FindWish(guild, userid) != nullptr;
    const bool isLeft = guild.info.guildid == turn.player->guild_visits.guildid; // it was the player's last one
    // Only guilds led by people scout by themselves; a positive id means that a player leads and
    // decides.
    if (isLeft || LeaderOf(guild).userid > 0 || FindWish(guild, userid) || !HasPlace(turn, guild)) continue;
    const int32_t sum = std::accumulate(guild.members.begin(), guild.members.end(), 0,
                                        [&turn](int32_t ranks, const GuildMember& member) {
                                          const auto other = FindNeighbour(turn, member.userid);
                                          return ranks + (other ? other->rank : 0);
                                        });
    // Whole numbers: ranks of 95 over 4 members make 23, which is 3 away from a player of rank 20.
    // Members can't be empty, as LeaderOf would have thrown. The pointers hold because no guild is
    // added or removed in here.
    guilds.emplace_back(std::abs(sum / int32_t(guild.members.size()) - neighbour->rank), &guild);
  }
  std::ranges::sort(guilds, {}, &std::pair<int32_t, Guild*>::first);
  const bool isTurnOfNext = today % 2 != 0 && guilds.size() > most;
  // On odd days the two nearest go to the end, so others get their turn: distances 1, 2, 5, 9
  // become 5, 9, 1, 2.
  if (isTurnOfNext) std::ranges::rotate(guilds, guilds.begin() + most);
  for (const auto& [distance, guild] : guilds) {
    // Offers that are still open count towards the two, so with one left over only one is added.
    if (offers++ >= most) break;
    guild->wishes.push_back({GuildWishKind::Scout, userid, turn.Now()});
  }
}

void TellGuild(SocialTurn& turn) {
  Player& player = *turn.player;
  const auto former = turn.Find<proto::UserGuildInfo>();
  proto::UserGuildInfo own = former.value_or(proto::UserGuildInfo());
  // Who comes with a guild, as the samples of players do, is in it from then on.
  if (!std::exchange(player.guild_visits.is_known, true) && own.cache_guildid != 0) {
    // Has to come before GuildOf below. Otherwise the guild in the player's record would look like
    // one that was left, and bring the penalty.
    Guild* theirs = FindGuild(turn, own.cache_guildid);
    if (theirs && !FindMember(*theirs, player.userid)) {
      theirs->members.push_back({player.userid, own.post_type, ++theirs->last_order});
    }
  }
  Guild* guild = GuildOf(turn, player.userid);
  own.cache_guildid = guild ? guild->info.guildid : 0;
  own.cache_guild_name = guild ? guild->info.name : "";
  own.post_type = guild ? FindMember(*guild, player.userid)->post : GuildPostType::None;
  // Joining for the first time costs nothing; leaving, changing or losing a guild sets the penalty
  // to a day from now. The new id is stored with it, so the next call finds no difference and
  // doesn't prolong it.
  if (former && former->cache_guildid != 0 && former->cache_guildid != own.cache_guildid) {
    own.penalty_time = uint32_t(turn.Now() + day);
  }
  // Compared as text over all the fields, so the record is put only when something in it has
  // changed.
  if (engine::ToJson(own) != engine::ToJson(former.value_or(proto::UserGuildInfo()))) turn.Put(own);
}

} // namespace servers
