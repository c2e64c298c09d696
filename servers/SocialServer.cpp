/*
 * Answers the social server's methods. An Exchange lives for one request: it reads and perhaps
 * deciphers the body, finds the player by the cookie, checks order and repetition, carries the
 * method out and packs the reply. The finished reply is kept with the player, so that a repeated
 * request gets it again without being carried out. A Refusal becomes a warning inside a normal
 * reply, while a ProtocolError ends the exchange with HTTP status 405.
 */
#include "SocialServer.h"

#include "SocialTurn.h"
#include "data/tables/RowTables.h"
#include "engine/base/Log.h"
#include "engine/text/Replace.h"
#include "engine/text/Strings.h"
#include "net/crypt/HttpAESCrypt.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"
#include "records/methods/SocialMethods.h"
#include "servers/rules/Days.h"
#include "servers/rules/Gachas.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/Missions.h"
#include "servers/rules/Points.h"
#include "servers/rules/Stories.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

constexpr const char* CounterVersion = "a";

// The id is the position in socialMethods. A function of the server's own goes before a sampled
// one, and an empty name is turned away even if the list has a nameless entry.
const SocialMethod& MethodOf(std::string_view name) {
  const auto named = std::ranges::find(proto::socialMethods, name, &proto::SocialMethod::name);
  const int id = int(named - proto::socialMethods.begin());
  const SocialMethod* method = nullptr;
  if (!name.empty() && named != proto::socialMethods.end()) {
    method = SocialMethods::Find(id);
    if (!method) method = FindSampledMethod(id);
  }
  if (!method) throw ProtocolError("there is no such method");
  return *method;
}

struct WarningRow {
  std::string key; // the code's name
  std::string text;
  DESCRIBE(WarningRow, key, text)
};
using WarningsContainer = NotValueKeyContainerBase<WarningRow>;
const TableClass<WarningsContainer> warnings("warnings");

std::string TextOf(const Common& common, const Refusal& refusal) {
  const std::string text = refusal.what();
  const auto usual = common.tables.Get<WarningsContainer>().Get(engine::EnumName(refusal.result));
  // The refusal's own text goes first; the table's is used only when that is empty. If the table
  // has none either, the result is empty.
  const std::string told = text.empty() && usual ? usual->text : text;
  // A sentence a line: dialogs would break the second one inside a word.
  return std::string(engine::Trim(engine::Replace(told, "。", "。\n")));
}

// From "a=1; sk=abc" it gives "abc"; the blank after the semicolon is why each part is trimmed.
// Without such a cookie the key is empty.
std::string SessionKeyOf(const HttpRequest& request) {
  for (std::string_view cookie : engine::Split(request.Header("Cookie"), ';')) {
    cookie = engine::Trim(cookie);
    if (cookie.starts_with("sk=")) return std::string(cookie.substr(3));
  }
  return "";
}

// One request on its way from its bytes to the reply.
class Exchange {
 public:
  Exchange(Common& common, const HttpRequest& request, const Fault& fault)
      : common_(common),
        request_(request),
        fault_(fault),
        name_(request.LastPart()),
        sessionKey_(SessionKeyOf(request)) {}

  HttpAnswer Answer() {
    const SocialMethod& method = MethodOf(name_);
    // Has to come before FindPlayer, which needs the counters and whether the body was enciphered.
    ReadBody();
    turn_.player = FindPlayer(method.id);
    // A client that missed the reply gets the same again; nothing is carried out twice.
    const std::string identity = std::to_string(counters_.rc) + name_ + "\n" + record_;
    // A request marked as repeated is still carried out when it differs from the last one
    // answered: its first sending never got that far.
    if (!counters_.rf || !turn_.player || turn_.player->last.identity != identity) {
      CheckOrder(method.id);
      // Suppose a request is delayed, and its marked repetition overtakes it and is carried out.
      // The first one then arrives unmarked with an identity that is already in the list, and must
      // not count twice.
      if (IsBelated(method.id, identity)) throw ProtocolError("it was carried out when the client repeated it");
      std::string reply = CarryOut(method);
      Remember(identity, std::move(reply));
    } else {
      engine::LogInfo("social server", name_ + ": repeated, and gets the reply that it had");
    }
    // The player must be there by now. Only CreateAccount may start without one, so its function
    // has to set turn_.player.
    return Pack(*turn_.player);
  }

 private:
  void ReadBody() {
    // Whether the body can be deciphered decides how it is read; FindPlayer then compares that
    // with what the session demands. The key is the one that AnswerAccounts gives out.
    const std::optional<std::string> plain = crypt_.DecryptBytesToString(request_.body);
    isEnciphered_ = plain.has_value();
    const std::string& body = plain ? *plain : request_.body;
    const size_t lineFeed = body.find('\n');
    if (lineFeed == body.npos) throw ProtocolError("the body has no header line, or another key enciphered it");
    // The first line is the header, and all behind it is the method's record, which may be empty.
    record_ = body.substr(lineFeed + 1);
    const auto header = ReadRequest<proto::BodyHeaderSendData>(std::string_view(body).substr(0, lineFeed));
    // counters_ then keeps its empty cv, by which FindPlayer and IsBelated recognize a client
    // without counters.
    if (header.sv.empty()) return;
    counters_ = header.sv[0];
    if (counters_.cv != CounterVersion) throw ProtocolError("cv isn't that of the last reply");
  }

  Player* FindPlayer(int method) {
    Player* player = common_.state.Find(&Player::session, sessionKey_);
    // The reply with the new key may be the one that was missed.
    const bool mayBeRepeated = counters_.rf || counters_.cv.empty();
    // CarryOut keeps the old key here when a fault changes it. The old key counts only for a
    // request that may be a repetition, so a new one must already bring the new key.
    if (!player && mayBeRepeated) player = common_.state.Find(&Player::former_session, sessionKey_);
    // May be null here, and the comparison with is_crypt is left out as well.
    if (method == proto::CreateAccountSendData::Method) return player;
    if (!player) throw ProtocolError("the cookie sk names no session", SvErr::NoSessionErr);
    if (player->is_crypt != isEnciphered_) {
      throw ProtocolError(isEnciphered_ ? "the body is enciphered in an open session" : "the body isn't enciphered");
    }
    return player;
  }

  void CheckOrder(int method) const {
    static constexpr int first[] = {proto::CreateAccountSendData::Method, proto::ConnectSendData::Method};
    static constexpr int withoutUser[] = {proto::CreateUserSendData::Method, proto::ActiveSendData::Method,
                                          proto::DebugLogSendData::Method};
    // Returns before the player is used, because CreateAccount may have none yet.
    if (std::ranges::count(first, method)) return;
    if (!turn_.player->is_connected) throw ProtocolError("Connect comes first");
    if (std::ranges::count(withoutUser, method)) return;
    if (turn_.player->belongings.user.empty()) throw ProtocolError("CreateUser comes first");
  }

  // Two of one identity come only from a client that repeats the second, and marks it so. Without counters it can't.
  bool IsBelated(int method, const std::string& identity) const {
    // Active is exempt, so it may come several times with the same identity.
    if (!turn_.player || counters_.rf || counters_.cv.empty() || method == proto::ActiveSendData::Method) return false;
    return std::ranges::count(turn_.player->answered, identity) > 0;
  }

  void Remember(const std::string& identity, std::string reply) {
    constexpr size_t most = 50;
    Player& player = *turn_.player;
    player.last.identity = identity;
    player.last.reply = std::move(reply);
    player.answered.push_back(identity);
    // With the 51st identity the oldest goes, so a belated request is recognized only among the
    // last 50.
    if (player.answered.size() > most) player.answered.pop_front();
    // Replies with a warning are remembered and saved too; after a ProtocolError this isn't
    // reached.
    common_.state.Save(&player);
  }

  // Gives the text of the reply.
  std::string CarryOut(const SocialMethod& method) {
    // Stands outside the try and before any work, so nothing is carried out, numbered or
    // remembered.
    if (fault_.error) throw ProtocolError("The server was told to refuse this.", SvErr(fault_.error));
    proto::BodyHeaderReceiveData header;
    std::string record;
    try {
      if (fault_.refuse) Refuse(SvErr(fault_.refuse), "The server was told to refuse this.");
      if (!common_.state.IsSaved()) Refuse(SvErr::Generic, State::UnsavedText);
      record = Perform(method);
      // Comes after Perform, so what the method did stays, and only its record is withheld from
      // the client.
      if (fault_.warning) Refuse(SvErr(fault_.warning), "The server was told to warn.");
      // Made after the method has run, so that badges and decorations show the state it left.
      header.cmn = {CommonResult()};
    } catch (const Refusal& refusal) {
      const std::string text = TextOf(common_, refusal);
      if (!turn_.player) throw ProtocolError(text, refusal.result); // warnings count as replies to a player
      engine::LogInfo("social server", name_ + ": refused: " + text);
      header.wrn = {{int32_t(refusal.result), text, {}}};
      record.clear();
      // Perform takes them up again with the player's next request, so the notes reach the client
      // with the first reply that has a common result.
      if (turn_.notes) turn_.player->untold_notes = turn_.notes; // clients hear no common result now
    }
    Player& player = *turn_.player;
    // Counts warnings as well. It comes after Perform, so no rollback takes the number back.
    header.sv = {{CounterVersion, ++player.last.number}};
    // After a refusal this still holds what the first step of Perform changed, since only the
    // method's own part was undone.
    header.diff = std::move(turn_.diff);
    // Pack notices that the key differs from the cookie and sends the new one.
    if (fault_.new_cookie) player.former_session = std::exchange(player.session, State::NewKey());
    return engine::ToJson(header) + "\n" + record;
  }

  // What time has brought stays when the request is refused.
  std::string Perform(const SocialMethod& method) {
    if (HasUser()) {
      turn_.notes = std::exchange(turn_.player->untold_notes, std::nullopt);
      // A step of its own, so that a refusal by the method below undoes only what the method did,
      // and not the new day or the points.
      AllOrNothing([this] {
        NewDay(turn_);
        SettlePoints(turn_);
        LiveOn(turn_);
        TellGuild(turn_);
      });
    }
    std::string record;
    AllOrNothing([&] {
      record = method.answer(turn_, record_);
      // Asked anew, because the method may just have created the user. What follows shares the
      // method's step: if it throws, the method's changes are undone too.
      if (!HasUser()) return;
      TellGuild(turn_);
      OpenParts(turn_);
      JudgeMissions(turn_);
    });
    return record;
  }
  // Copies the player, the shared world, the diff and the notes, and puts them back on any
  // exception before passing it on. Whatever else a method changes stays changed, so new state
  // that a refusal should undo has to be added here.
  void AllOrNothing(const std::function<void()>& change) {
    const std::optional<Player> before = turn_.player ? std::optional(*turn_.player) : std::nullopt;
    const World worldBefore = common_.state.SharedWorld();
    const auto diffBefore = turn_.diff;
    const auto notesBefore = turn_.notes;
    try {
      change();
    } catch (...) {
      if (before) *turn_.player = *before;
      common_.state.SharedWorld() = worldBefore;
      turn_.diff = diffBefore;
      turn_.notes = notesBefore;
      throw;
    }
  }
  bool HasUser() const { return turn_.player && !turn_.player->belongings.user.empty(); }

  proto::CommonResultReceiveData CommonResult() const {
    constexpr int32_t sessionLength = 3600;
    auto result = common_.content.Read<proto::CommonResultReceiveData>("common_result");
    result.server_time = int32_t(turn_.Now());
    result.session_time = result.server_time + sessionLength;
    result.patch_version = common_.patch_version;
    // The file's entry is taken out and serves only as a source of decorations; without notes the
    // reply has no result_info at all.
    const auto usual = std::exchange(result.result_info, {});
    if (turn_.notes) {
      result.result_info = {*turn_.notes};
      auto& decorations = result.result_info[0].menu_decoration_infos;
      if (!usual.empty()) decorations = usual[0].menu_decoration_infos;
      constexpr int32_t newGacha = 1; // of the badges
      const bool hasNewGacha = HasNewGacha(turn_);
      // A badge with id 1 stays while there is a new gacha, whatever its param. Any other
      // decoration with a param stays while that gacha runs, and one with param 0 always stays.
      std::erase_if(decorations, [&](const proto::MenuDecoration& one) {
        return one.sp_badgeid == newGacha ? !hasNewGacha : one.param != 0 && !IsGachaRunning(turn_, one.param);
      });
      for (const ContentType chapters : {ContentType::StoryMainQuest, ContentType::StoryMainStory}) {
        if (HasNewChapter(turn_, chapters)) decorations.push_back({.content_type = chapters, .string_param = {}});
      }
    }
    return result;
  }

  HttpAnswer Pack(const Player& player) {
    // Takes the reply from the player and not from CarryOut, so that a new and a repeated one go
    // the same way.
    HttpAnswer answer{.body = player.last.reply, .late = turn_.late};
    // The stored reply is plain text and is enciphered for each sending, in the same manner as the
    // request came.
    if (isEnciphered_) answer.body = crypt_.EncryptStringToBytes(answer.body).value();
    // Also holds when a repeated request came with the former key: the client gets the new key
    // that it missed.
    if (player.session != sessionKey_) answer.headers = "Set-Cookie: sk=" + player.session + "; Path=/\r\n";
    return answer;
  }

  Common& common_;
  const HttpRequest& request_;
  const Fault& fault_;
  const std::string name_;
  const std::string sessionKey_;
  // Initialized in the order of declaration, so common_ has to stay above crypt_ and turn_.
  HttpAESCrypt crypt_{common_.state.CipherKey()};
  bool isEnciphered_ = false;
  proto::BodyHeaderSvSendData counters_; // without cv when there are none
  std::string record_;
  SocialTurn turn_{common_};
};

} // namespace

// Catches only ProtocolError; other exceptions reach LocalServers::Serve, which replies with
// status 500.
HttpAnswer AnswerSocial(Common& common, const HttpRequest& request, const Fault& fault) try {
  return Exchange(common, request, fault).Answer();
} catch (const ProtocolError& error) {
  engine::LogWarning("social server", std::string(request.LastPart()) + ": " + error.what());
  proto::ErrorResultReceiveData told{int32_t(error.result), error.what(), {}};
  if (error.result == SvErr::NoSessionErr) { // the player has begun to play elsewhere, and nothing is wrong
    // The empty text makes TextOf look up the usual one in the warnings table, so the client
    // doesn't get the technical message that the log has.
    told = {told.err_no, TextOf(common, Refusal(error.result, "")), {1}};
  }
  return {405, engine::ToJson(told)};
}

} // namespace servers
