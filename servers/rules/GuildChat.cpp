#include "GuildChat.h"

#include <map>

#include "Guilds.h"
#include "People.h"
#include "data/tables/RowTables.h"
#include "engine/text/Format.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"

namespace servers {
namespace {

struct FormerLine {
  int32_t person = 0;
  int32_t minutes = 0;
  int32_t stamp = 0;
  std::string text;
  DESCRIBE(FormerLine, person, minutes, stamp, text)
};
using FormerChatContainer = IntKeyContainerBase<GroupRow<int32_t, FormerLine>>;
const TableClass<FormerChatContainer> formerChats("guildchat");

// One line of a talk. For the whole talk, from, to and event count only where its first line has
// them. The speaker is the number of a part, from 1 on, and wait is added to the time of the line
// before.
struct TalkLine {
  int32_t from = 0;
  int32_t to = 0;
  int32_t event = 0;
  int32_t speaker = 0;
  int32_t wait = 0;
  int32_t stamp = 0;
  std::string text;
  DESCRIBE(TalkLine, from, to, event, speaker, wait, stamp, text)
};
using TalkContainer = IntKeyContainerBase<GroupRow<int32_t, TalkLine>>;
const TableClass<TalkContainer> talks("guildtalk");

// The group is the kind of answer. A lower key wins over a higher one when a text holds several
// words.
struct Word {
  int32_t key = 0;
  std::string word;
  DESCRIBE(Word, key, word)
};
using WordsContainer = NotValueKeyContainerBase<GroupRow<std::string, Word>>;
const TableClass<WordsContainer> words("guildwords");

struct AnswerLine {
  int32_t stamp = 0;
  std::string text;
  DESCRIBE(AnswerLine, stamp, text)
};
using AnswersContainer = NotValueKeyContainerBase<GroupRow<std::string, AnswerLine>>;
const TableClass<AnswersContainer> answerLines("guildanswers");

struct NewsRow {
  std::string key; // a GuildChatSystemInfoType
  std::string text;
  DESCRIBE(NewsRow, key, text)
};
using NewsContainer = NotValueKeyContainerBase<NewsRow>;
const TableClass<NewsContainer> news("guildnews");

GuildPost PostOf(int32_t userid, int64_t time, int32_t stamp, const std::string& text) {
  const bool isStamp = stamp != 0;
  return {.time = time,
          .userid = userid,
          .text = isStamp ? std::to_string(stamp) : text,
          .text_type = isStamp ? GuildChatTextType::Stamp : GuildChatTextType::Normal,
          .reported = {}};
}

bool HasPlayers(const Guild& guild) {
  return std::ranges::any_of(guild.members, [](const GuildMember& member) { return member.userid > 0; });
}

// Who could speak then, as talks count them: who leads, who helps to, then as they joined. Who is lost keeps silent.
std::vector<int32_t> Speakers(const SocialTurn& turn, const Guild& guild, int64_t time) {
  std::vector<GuildMember> members = guild.members;
  std::erase_if(members, [&](const GuildMember& member) {
    const auto person = FindPerson(turn, member.userid);
    return !person || person->IsLost() || member.joined > time;
  });
  const auto place = [](const GuildMember& member) {
    return member.post == GuildPostType::Leader ? 0 : member.post == GuildPostType::SubLeader ? 1 : 2;
  };
  std::ranges::stable_sort(members, {}, place);
  std::vector<int32_t> speakers;
  for (const GuildMember& member : members) speakers.push_back(member.userid);
  return speakers;
}

// With what was said before the player came.
void BeginChat(const SocialTurn& turn, Guild& guild, int64_t time) {
  // 0 means that there is no chat yet, so the former lines can come in only once.
  if (guild.chat_since != 0) return;
  guild.chat_since = time;
  const auto former = turn.Table<FormerChatContainer>().Get(int32_t(guild.info.guildid));
  if (!former) return;
  for (const FormerLine& line : former->container.items) {
    guild.coming.push_back(PostOf(-line.person, time - line.minutes * minute, line.stamp, line.text));
  }
}

std::string KindOf(const SocialTurn& turn, const std::string& text) {
  std::pair<int32_t, std::string> first{0, "other"};
  for (const auto& row : turn.Table<WordsContainer>().items) {
    for (const Word& word : row.container.items) {
      // A key of 0 stands for nothing found yet. If a text holds a word with key 7 in one group
      // and one with key 3 in another, the second group is the kind, whatever their order in the
      // table.
      const bool isEarlier = first.first == 0 || word.key < first.first;
      if (isEarlier && text.find(word.word) != text.npos) first = {word.key, row.key};
    }
  }
  return first.second;
}

// One or two of them, in no hurry. Who has been answered three times in five minutes is left alone for ten.
void Answer(const SocialTurn& turn, Guild& guild, std::string_view kind) {
  constexpr size_t few = 3;
  const int64_t now = turn.Now();
  auto& answered = guild.answers;
  if (answered.size() >= few) {
    const int64_t last = answered.back(), first = answered[answered.size() - few];
    // With answers at minutes 0, 2 and 4, a line at minute 13 gets none, as 4 is less than 5 and 9
    // less than 10; one at minute 14 does. Because of abs, a clock set back by ten minutes or more
    // doesn't silence them either.
    if (last - first < 5 * minute && std::abs(now - last) < 10 * minute) return;
  }
  answered.push_back(now);
  if (answered.size() > few) answered.erase(answered.begin());
  Comment(turn, guild, kind, 0, now);
  // Comment adds 15 to 90 seconds itself, so this second one comes 45 to 120 seconds after the
  // player's line.
  if (turn.common.chance.Happens(1, 3)) Comment(turn, guild, kind, 0, now + minute / 2);
}

bool IsEventOn(const SocialTurn& turn, int32_t event_topid) {
  return std::ranges::any_of(Events(turn), [&](const proto::EventTopCacheInfo& event) {
    return event.event_topid == event_topid && IsRunning(turn, event.main_schedule);
  });
}

// Who says which part; none when they are too few. In a small guild others stand in, so that nobody answers themselves.
std::map<int32_t, int32_t> PartsOf(const GroupRow<int32_t, TalkLine>& talk, const std::vector<int32_t>& speakers) {
  std::map<int32_t, int32_t> parts;
  for (const TalkLine& line : talk.container.items) parts[line.speaker];
  if (parts.size() > speakers.size()) return {};
  // Parts 1 and 4 with three speakers: 4 is more than 3, so they go to the first and the second in
  // turn. With five speakers part 4 goes to the fourth.
  const bool isSmall = size_t(parts.rbegin()->first) > speakers.size();
  size_t next = 0;
  for (auto& [number, speaker] : parts) speaker = speakers.at(isSmall ? next++ : size_t(number - 1));
  return parts;
}

// Not the same twice within three days.
void BeginTalk(const SocialTurn& turn, Guild& guild, int64_t time, double choice) {
  const std::vector<int32_t> speakers = Speakers(turn, guild, time);
  if (speakers.size() < 2) return;
  std::erase_if(guild.talks, [time](const GuildTalk& talk) { return talk.time < time - 3 * day; });
  const auto hourNow = int32_t((time + gameZone) % day / hour);
  std::vector<const GroupRow<int32_t, TalkLine>*> fitting;
  for (const auto& talk : turn.Table<TalkContainer>().items) {
    const TalkLine& first = talk.container.items.at(0);
    const bool isNew = std::ranges::count(guild.talks, talk.key, &GuildTalk::key) == 0;
    if (PartsOf(talk, speakers).empty()) continue;
    if (isNew && hourNow >= first.from && hourNow < first.to && (first.event == 0 || IsEventOn(turn, first.event))) {
      fitting.push_back(&talk);
    }
  }
  if (fitting.empty()) return;
  // With three fitting talks a choice of .5 gives 1.5, so index 1. A choice of exactly 1 would
  // give 3, past the end, which the remainder turns into 0.
  const auto& talk = *fitting[size_t(choice * double(fitting.size())) % fitting.size()];
  guild.talks.push_back({talk.key, time});
  const auto parts = PartsOf(talk, speakers);
  for (const TalkLine& line : talk.container.items) {
    // Later lines may lie after the moment of the request; they wait in coming until Deliver finds
    // them due.
    time += line.wait;
    guild.coming.push_back(PostOf(parts.at(line.speaker), time, line.stamp, line.text));
  }
}

} // namespace

std::string NameOf(const SocialTurn& turn, int32_t userid) {
  const auto neighbour = FindNeighbour(turn, userid);
  return neighbour ? neighbour->name : "";
}

void TellNews(const SocialTurn& turn, Guild& guild, GuildChatSystemInfoType type, const std::string& about,
              int64_t time, int32_t number) {
  // News without a row in the table are left out silently. The userid of the post stays 0, by
  // which Deliver and ChatSince know the server.
  const auto row = turn.Table<NewsContainer>().Get(engine::EnumName(type));
  if (!row || !HasPlayers(guild)) return;
  BeginChat(turn, guild, time);
  guild.coming.push_back({.time = time,
                          .text = engine::Format(row->text, about, number),
                          .text_type = GuildChatTextType::SystemInfo,
                          .news = type,
                          .reported = {}});
}

void Comment(const SocialTurn& turn, Guild& guild, std::string_view kind, int32_t userid, int64_t time) {
  std::vector<int32_t> speakers = Speakers(turn, guild, time);
  std::erase(speakers, userid);
  const auto answers = turn.Table<AnswersContainer>().Get(kind);
  if (!answers || speakers.empty() || !HasPlayers(guild)) return;
  Chance& chance = turn.common.chance;
  const auto anyOf = [&chance](const auto& all) -> const auto& {
    return all[std::min(size_t(chance.Between(0, double(all.size()))), all.size() - 1)];
  };
  const AnswerLine& line = anyOf(answers->container.items);
  guild.coming.push_back(PostOf(anyOf(speakers), time + int64_t(chance.Between(15, 90)), line.stamp, line.text));
}

void Say(const SocialTurn& turn, Guild& guild, const std::string& text, GuildChatTextType type) {
  guild.coming.push_back(
      {.time = turn.Now(), .userid = turn.player->userid, .text = text, .text_type = type, .reported = {}});
  // At once, so that the player's own line has its chatid before Say returns; a line of this very
  // second counts as due.
  Deliver(turn, guild);
  Answer(turn, guild, type == GuildChatTextType::Stamp ? "stamp" : KindOf(turn, text));
}

void LetTalk(const SocialTurn& turn, Guild& guild, int64_t from, int64_t to) {
  if (!HasPlayers(guild)) return;
  BeginChat(turn, guild, to);
  // A chat that BeginChat has just opened has chat_since equal to to, so from becomes to and no
  // talk begins before the next call.
  from = std::max(from, guild.chat_since);
  for (int32_t today = GameDay(turn, from); today <= GameDay(turn, to); today++) {
    // Seeded by guild and day alone, so each call goes through the same moments again, however the
    // time is cut into spans.
    Chance chance(uint32_t(guild.info.guildid * 100003 + today));
    const int64_t end = StartOfDay(turn, today + 1);
    int64_t time = StartOfDay(turn, today);
    while (true) {
      time += int64_t(chance.Between(20 * minute, 90 * minute));
      // Drawn even for moments outside the span: skipping it there would shift the numbers after
      // it, and so the moments and talks of the rest of the day.
      const double choice = chance.Between(0, 1);
      if (time >= end) break;
      // Open at from and closed at to, so that of two spans that meet only one holds the moment.
      if (time > from && time <= to) BeginTalk(turn, guild, time, choice);
    }
  }
}

void Deliver(const SocialTurn& turn, Guild& guild) {
  const int64_t now = turn.Now();
  std::ranges::stable_sort(guild.coming, {}, &GuildPost::time);
  const auto end = std::ranges::find_if(guild.coming, [now](const GuildPost& post) { return post.time > now; });
  for (auto post = guild.coming.begin(); post != end; ++post) {
    post->chatid = ++guild.last_chatid;
    if (post->userid != 0) guild.said++;
    guild.chat.push_back(std::move(*post));
  }
  guild.coming.erase(guild.coming.begin(), end);
  // Only the newest stay: of 103 lines with a limit of 100, the first three go. The ids go on from
  // last_chatid, so none is given twice.
  const auto most = size_t(turn.Constants().guildchat_get_list_max);
  if (guild.chat.size() > most) guild.chat.erase(guild.chat.begin(), guild.chat.end() - ptrdiff_t(most));
}

std::vector<proto::GuildChatInfo> ChatSince(const SocialTurn& turn, const Guild& guild, int64_t chatid) {
  std::map<int32_t, rocache::ReadOnlyUser> known;
  const auto sender = [&](int32_t userid) {
    const auto [found, isNew] = known.try_emplace(userid);
    const auto neighbour = isNew ? FindNeighbour(turn, userid) : std::nullopt;
    found->second.user_inviteid = std::abs(userid);
    if (neighbour) {
      found->second.name = neighbour->name;
      found->second.rank = neighbour->rank;
      found->second.profile_cardid = neighbour->profile_cardid;
    }
    return found->second;
  };
  std::vector<proto::GuildChatInfo> chat;
  for (const GuildPost& post : guild.chat) {
    if (post.chatid <= chatid) continue;
    proto::GuildChatInfo& line = chat.emplace_back();
    line.chatid = post.chatid;
    line.time = uint32_t(post.time);
    line.msg = {{post.text, post.text_type, post.news}};
    line.delete_type = post.delete_type;
    if (post.userid != 0) line.user = {sender(post.userid)};
    // A sender without a name counts as deleted. The server's lines have no user at all, so userid
    // must be tested before user[0] is read.
    const bool isGone = post.userid != 0 && line.user[0].name.empty();
    if (isGone) line.delete_type = GuildChatDeleteType::AccountDelete;
    if (std::ranges::count(post.reported, turn.player->userid)) line.reported = {1};
  }
  return chat;
}

} // namespace servers
