// From the connection to a player with a name.
#include "records/methods/Account.h"

#include "engine/describe/WholeNumber.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Utf.h"
#include "records/player/User.h"
#include "servers/ContentFiles.h"
#include "servers/rules/Days.h"
#include "servers/rules/Decks.h"
#include "servers/rules/Events.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Recapture.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Towers.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

// Exchanges the one-time key of a login for a session. The key stays until Connect clears it and
// an existing session is kept, so a repeated request gets the same player and session.
proto::CreateAccountReceiveData CreateAccount(SocialTurn& turn, const proto::CreateAccountSendData& request) {
  turn.player = turn.common.state.Find(&Player::one_time_key, request.auth_code_one_time_key);
  if (!turn.player) throw ProtocolError("no login has given this key", SvErr::NoSessionErr);
  if (turn.player->session.empty()) turn.player->session = State::NewKey();
  return {{turn.player->userid}};
}

// All moments in it, the fields called "..._time" and "..._tm", come so much later. A 0 stands for 'never', a small
// number for a duration.
void MoveTimes(const engine::Type& type, void* value, int64_t seconds, bool isTime = false) {
  // Whether a number is a moment depends on the name of the field that holds it. Lists hand this
  // on to their elements, while a record inside a list decides anew for each of its fields.
  if (type.kind == engine::Kind::Record) {
    for (const engine::Field& field : type.record().fields) {
      const bool isMoment = field.name.ends_with("_time") || field.name.ends_with("_tm");
      MoveTimes(*field.type, field.In(value), seconds, isMoment);
    }
  } else if (type.elements) {
    const std::span<std::byte> elements = type.elements(value);
    // The elements are raw bytes here, so the step is the size of one element.
    for (size_t at = 0; at < elements.size(); at += type.element->size) {
      MoveTimes(*type.element, &elements[at], seconds, isTime);
    }
  } else if (isTime) {
    constexpr int64_t longestDuration = 1'000'000'000;
    const engine::WholeNumber time = engine::LoadWhole(type.kind, value);
    // The limit is about 31.7 years in seconds. With seconds = 500, a time of 1'700'000'000
    // becomes 1'700'000'500, while 86'400 counts as a duration and stays, as does 0.
    if (!time.isNegative && time.bits > longestDuration) {
      engine::StoreWhole(type.kind, value, engine::WholeNumber::Of(int64_t(time.bits) + seconds));
    }
  }
}

// Replaces what the player has by a sample. The same sample is read twice, as belongings that the
// client is told of and as what the servers keep besides.
void BeginWith(SocialTurn& turn, const std::string& sample) {
  Player& player = *turn.player;
  auto belongings = turn.common.content.Read<proto::DiffResultReceiveData>(sample);
  // The sample has a userid of its own, which must not reach this player. A sample without a user
  // throws here, before the player is changed.
  belongings.user.at(0).modify.at(0).userid = player.userid;
  auto besides = turn.common.content.Read<Besides>(sample);
  player.belongings = std::move(belongings);
  player.presents = besides.presents;
  player.store = besides.store;
  player.won_battles = besides.won_battles;
  if (besides.as_of != 0) { // as if that moment were now
    // A sample taken ten days ago moves by 864'000 seconds, so what had an hour left then has an
    // hour left now.
    const int64_t seconds = turn.Now() - besides.as_of;
    MoveTimes(engine::typeOf<decltype(player.belongings)>, &player.belongings, seconds);
    MoveTimes(engine::typeOf<decltype(player.presents)>, &player.presents, seconds);
    MoveTimes(engine::typeOf<decltype(player.store)>, &player.store, seconds);
  }
  MeetStories(turn);
  NewDay(turn);
  for (int64_t& time : besides.recapture_victories) time += turn.Now() - besides.as_of;
  RememberVictories(turn, besides.recapture_victories);
}

proto::ConnectReceiveData Connect(SocialTurn& turn, const proto::ConnectSendData&) {
  Player& player = *turn.player;
  // Only somebody without a user gets the sample; on later connections it would wipe out what has
  // been played since.
  if (turn.common.grown && player.belongings.user.empty()) BeginWith(turn, "grown_player");
  MoveDecksIntoGroups(player);
  NameDecks(player);
  RememberTowerVictories(turn);
  ResumeTutorial(turn);
  player.is_connected = true;
  // The key has served its purpose, and CreateAccount no longer finds the player by it.
  player.one_time_key.clear();
  auto reply = turn.common.Sample<proto::ConnectReceiveData>("Connect");
  reply.hand_shake.userid = reply.inviteid = player.userid;
  // Asked after the grown sample may have been put in, so such a player isn't sent to CreateUser,
  // which would refuse.
  reply.do_create_user = player.belongings.user.empty();
  reply.tutorial_download_idx = !IsBeforeDownload(turn);
  reply.is_comeback_battle = HasLeftBattle(turn);
  turn.notes.reset(); // whoever has just come needn't return to the home screen
  return reply;
}

proto::CreateUserReceiveData CreateUser(SocialTurn& turn, const proto::CreateUserSendData&) {
  Player& player = *turn.player;
  // BeginWith replaces all belongings, so a second call would cost the player everything.
  if (!player.belongings.user.empty()) throw ProtocolError("there is a user already");
  BeginWith(turn, "new_player");
  NameDecks(player);
  IsNews(turn, arrival, 0);
  return turn.common.Sample<proto::CreateUserReceiveData>("CreateUser");
}

// All that the player has and what is the same for everybody, in pages by kinds.
proto::GetOnceDiffResultAllReceiveData GetOnceDiffResultAll(SocialTurn& turn,
                                                            const proto::GetOnceDiffResultAllSendData& request) {
  constexpr int pages = 3;
  // The index comes from the client and picks the range of fields below, so it has to be checked
  // first.
  if (request.idx < 0 || request.idx >= pages) throw ProtocolError("there is no page " + std::to_string(request.idx));
  const proto::DiffResultReceiveData everybodys = EverybodyNow(turn);
  const auto fields = engine::DescriptionOf<proto::DiffResultReceiveData>().fields;
  proto::DiffResultReceiveData& page = turn.Told();
  // Multiplying before dividing leaves no field out: 20 fields make the pages 0 to 5, 6 to 12 and
  // 13 to 19.
  const size_t first = fields.size() * size_t(request.idx) / pages;
  const size_t end = fields.size() * size_t(request.idx + 1) / pages;
  for (const engine::Field& field : fields.subspan(first, end - first)) {
    // A kind that has entries for everybody is taken from there as a whole; the two sources are
    // never mixed within one kind.
    const bool isEverybodys = field.type->Count(field.In(&everybodys)) > 0;
    field.type->Copy(field.In(&page), field.In(isEverybodys ? &everybodys : &turn.player->belongings));
  }
  // The page to ask for next: 1 after 0, 2 after 1, and -1 after the last.
  return {request.idx + 1 < pages ? request.idx + 1 : -1};
}

proto::ChangeUserNameReceiveData ChangeUserName(SocialTurn& turn, const proto::ChangeUserNameSendData& request) {
  constexpr size_t longest = 10;
  const std::u16string name = engine::ToUtf16(request.name);
  // This holds for an empty name too, as all_of is true when there are no letters.
  const bool isBlank = std::ranges::all_of(name, [](char16_t letter) { return engine::IsBlank(char32_t(letter)); });
  if (isBlank) Refuse(SvErr::UserNameNoNameWarn); // nobody could call the player so
  // Counts UTF-16 units, so a letter that needs a surrogate pair takes two of the ten.
  if (name.size() > longest) Refuse(SvErr::UserNameToolongWarn);
  turn.Put(proto::UserNameInfo{request.name});
  LeaveTutorialStep(turn, TutorialNextProtoType::ChangeUserName);
  return {};
}

proto::ChangeUserSexReceiveData ChangeUserSex(SocialTurn& turn, const proto::ChangeUserSexSendData& request) {
  // Throws when the player has no user yet.
  auto user = turn.Find<proto::UserInfo>().value();
  user.sex = request.sex;
  turn.Put(user);
  LeaveTutorialStep(turn, TutorialNextProtoType::ChangeUserSex);
  return {};
}

// The account remains: who logs in by it again begins anew.
proto::DeletePlayDataReceiveData DeletePlayData(SocialTurn& turn, const proto::DeletePlayDataSendData&) {
  Player& player = *turn.player;
  // Guild, wishes and rooms know the player by userid, so they have to let go of it separately;
  // replacing the Player below doesn't reach them.
  if (Guild* guild = GuildOf(turn, player.userid)) {
    Leave(turn, *guild, player.userid, turn.Now(), GuildChatSystemInfoType::Leave);
  }
  DropWishesOf(turn, player.userid);
  turn.common.rooms.Leave(player.userid);
  // Only what is copied from here on survives. A new field of Player that has to outlast the
  // deletion must be added to this list.
  Player fresh;
  fresh.uuid = player.uuid;
  fresh.userid = player.userid;
  fresh.auth_code = player.auth_code;
  fresh.former_session = player.session; // for a client that missed the reply
  fresh.is_crypt = player.is_crypt;
  fresh.last_uniqid = player.last_uniqid;                          // by which recordings are known, too
  fresh.store.transactions = std::move(player.store.transactions); // no receipt brings anything twice
  fresh.last_change = std::move(player.last_change);
  fresh.last = std::move(player.last);
  fresh.answered = std::move(player.answered);
  // Assigned into the same object, so turn.player still points to the right one.
  player = std::move(fresh);
  return {};
}

// Nobody has its number again.
proto::DeleteAccountReceiveData DeleteAccount(SocialTurn& turn, const proto::DeleteAccountSendData&) {
  // This keeps uuid and auth_code for the next login. Clearing them afterwards cuts the account
  // off, while its record stays with the userid.
  DeletePlayData(turn, {});
  turn.player->uuid.clear();
  turn.player->auth_code.clear();
  return {};
}

proto::UpdPushOptionReceiveData UpdPushOption(SocialTurn& turn, const proto::UpdPushOptionSendData& request) {
  // A player without a device record gets a default one; in an existing one only the flag changes.
  auto device = turn.Find<proto::UserDeviceInfo>().value_or(proto::UserDeviceInfo());
  device.push_enable_flag = request.option.enable_flag;
  turn.Put(device);
  return {};
}

// The functions above are local to this file, so a new method can be reached from outside only
// when it is listed here.
const SocialMethods account{answers<CreateAccount>,        answers<Connect>,        answers<CreateUser>,
                            answers<GetOnceDiffResultAll>, answers<ChangeUserName>, answers<ChangeUserSex>,
                            answers<DeletePlayData>,       answers<DeleteAccount>,  answers<UpdPushOption>};

} // namespace
} // namespace servers
