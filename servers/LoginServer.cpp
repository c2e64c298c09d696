/*
 * Answers the login server's methods and the account service. AnswerLogin finds the method by the
 * last part of the path, runs it on the body and saves the state; Gatein and Login have functions
 * of their own, the others give a sample or an empty success. With the cipher on, Gatein hands out
 * a token, and AnswerAccounts gives the cipher's key to whoever brings it back.
 */
#include "LoginServer.h"

#include "Method.h"
#include "engine/base/Log.h"
#include "engine/text/Replace.h"
#include "engine/text/Strings.h"
#include "net/login/LoginsvClient.h"
#include "records/Gavrin.h"
#include "records/Login.h"
#include "records/Results.h"

namespace servers {
namespace {

constexpr const char* NativeToken = "local token";
constexpr const char* NativeSession = "local session";

// What content/ has, or else a plain success.
template <class Request>
typename Request::Reply GiveSample(Common& common, const Request&) {
  const std::string_view name = proto::loginMethods[Request::Method];
  if (!common.HasSample(name)) return {};
  return common.Sample<typename Request::Reply>(name);
}

proto::GateinReceiveData Gatein(Common& common, const proto::GateinSendData& request) {
  if (request.cl_ver.empty()) throw ProtocolError("cl_ver is empty");
  proto::GateinReceiveData reply = GiveSample(common, request);
  reply.resource_url = common.addresses.bundles;
  reply.web_url = common.addresses.web;
  reply.patch_version = common.patch_version;
  // Left as the sample has it when the cipher is off. AnswerAccounts compares against this same
  // constant.
  if (common.cipher) reply.native_token = NativeToken;
  return reply;
}

proto::LoginReceiveData Login(Common& common, const proto::LoginSendData& request) {
  if (request.uuid.empty()) throw ProtocolError("uuid is empty");
  if (request.hash_token != Pelmo::GetHashToken(request.uuid)) {
    throw Refusal(SvErr::Php400Hash, "hash_token doesn't belong to the uuid");
  }
  Player* known = common.state.Find(&Player::uuid, request.uuid);
  // A known device without a session has no account yet. Its auth_code isn't compared, and it gets
  // a new one_time_key and LoginNewAccount, just like an unknown device.
  const bool hasAccount = known && !known->session.empty();
  if (hasAccount && request.auth_code != known->auth_code) {
    throw Refusal(SvErr::Php400AuthCode, "auth_code isn't the one that this device was given");
  }

  // Stands before the first change to a player, so a login that fails here neither adds one nor
  // replaces a session key.
  if (!common.state.IsSaved()) { // as an error, since clients show only the code of a refusal
    throw ProtocolError(engine::Replace(State::UnsavedText, "。", "。\n"), SvErr::Php500DbQuery);
  }
  Player& player = known ? *known : common.state.Add(request.uuid);
  // A device may keep the code of an account that is lost here.
  if (player.auth_code.empty()) player.auth_code = request.auth_code.empty() ? State::NewKey() : request.auth_code;
  (hasAccount ? player.session : player.one_time_key) = State::NewKey();
  // The session begins anew: without the former key the social server can't find the player by an
  // old cookie, the cleared list lets request counters start over without looking belated, and
  // Connect has to come first again.
  player.former_session.clear();
  player.answered.clear();
  player.is_connected = false;
  // Noted for each player at login, because the cipher can be switched while others play: a
  // running session stays as it began, and the social server compares each body with this.
  player.is_crypt = common.cipher;

  proto::LoginReceiveData reply = GiveSample(common, request);
  reply.res_code = int32_t(hasAccount ? SvErr::None : SvErr::LoginNewAccount);
  reply.regist_ok = 1;
  // Still empty for a new account, which gets the one_time_key below instead.
  reply.sess_key = player.session;
  reply.api_url = common.addresses.social;
  reply.resource_url = common.addresses.bundles;
  reply.auth_code = player.auth_code;
  reply.auth_code_one_time_key = player.one_time_key;
  reply.native_session_id = request.native_session_id;
  reply.patch_version = common.patch_version;
  reply.is_crypt = player.is_crypt;
  return reply;
}

// By their ids.
constexpr Method<Common> loginAnswers[] = {
    answers<GiveSample<proto::GetBackupTokenSendData>>,
    answers<GiveSample<proto::IsBackupRegistSendData>>,
    answers<Gatein>,
    answers<Login>,
    answers<GiveSample<proto::RegisterSendData>>,
    answers<GiveSample<proto::GetTitleMenuSendData>>,
    answers<GiveSample<proto::GetRefundInfoSendData>>,
};

const Method<Common>& MethodAt(std::string_view address) {
  for (const Method<Common>& method : loginAnswers) {
    // The listed name in lower case with .php behind it, so a method listed as Login answers at
    // login.php.
    if (address == engine::ToLower(proto::loginMethods[size_t(method.id)]) + ".php") return method;
  }
  throw ProtocolError("there is no such method");
}

} // namespace

HttpAnswer AnswerLogin(Common& common, const HttpRequest& request, const Fault& fault) {
  auto tell = [&](const std::exception& error) {
    engine::LogWarning("login server", std::string(request.LastPart()) + ": " + error.what());
  };
  try {
    const Method<Common>& method = MethodAt(request.LastPart());
    // Thrown inside the try, so an ordered error takes the same way as a real refusal. If both
    // codes are set, error wins.
    if (const int32_t code = fault.error ? fault.error : fault.refuse)
      throw Refusal(SvErr(code), "The server was told to refuse this.");
    HttpAnswer answer{.body = method.answer(common, request.body)};
    // Reached only when the method threw nothing. The checks in Login come before its changes, so
    // a refused login leaves the player as it was.
    common.state.Save();
    return answer;
  } catch (const Refusal& refusal) {
    tell(refusal);
    const int32_t code = int32_t(refusal.result);
    // The gate-in gets a record of its own reply type with the address of the pages; the other
    // methods get the common result. Both go out with the HTTP status of a success, unlike a
    // ProtocolError, which gets 405.
    if (request.LastPart() != "gatein.php") return {.body = engine::ToJson(proto::CommonRes{code, refusal.what()})};
    proto::GateinReceiveData shut;
    shut.res_code = code;
    shut.res_str = refusal.what();
    shut.web_url = common.addresses.web; // where everybody can read why
    return {.body = engine::ToJson(shut)};
  } catch (const ProtocolError& error) {
    tell(error);
    return {405, engine::ToJson(proto::ErrorResultReceiveData{int32_t(error.result), error.what(), {}})};
  }
}

HttpAnswer AnswerAccounts(Common& common, const HttpRequest& request) {
  proto::NativeSessionCreateSendData data;
  // The uuid must only be there; it isn't looked up, and the state stays unchanged.
  if (!engine::FromJson(request.body, data) || data.UUID.empty() || data.nativeToken != NativeToken) {
    engine::LogWarning("account service", "the request has no uuid or not the token of the gate-in");
    return {403, "refused"};
  }
  return {.body = engine::ToJson(proto::NativeSessionCreateReceiveData{NativeSession, common.state.CipherKey()})};
}

} // namespace servers
