/*
 * Keeps what the server says about a co-op room and passes it to callbacks set from outside. Force
 * start and matching permission are stored before the callback is called, so a callback set later
 * gets the same state. A permission request holds its callback until the answer comes or
 * OnReconnected drops it.
 */
#include "battle/net/InGameMultiHandler.h"

#include "battle/net/InGameActionsvClient.h"

InGameMultiHandler::InGameMultiHandler(InGameActionsvClient& client, int32_t user_id)
    : ActionsvMultiMsgPackHandlerGen(client.hub(), PacketOwnerType::Game, 3), user_id(user_id), client(client) {}

void InGameMultiHandler::SetOnRecvForceStartPropriety(const engine::Callback<void(bool isPossible)>& cb) {
  cbOnRecvForceStartPropriety_ = cb;
  // Tests whether anything was said, not what: a stored false is passed on too, and only an empty
  // optional stays silent.
  if (isForceStartPossible_) cb(*isForceStartPossible_);
}

void InGameMultiHandler::TellForceStart(bool isPossible) {
  isForceStartPossible_ = isPossible;
  cbOnRecvForceStartPropriety_(isPossible);
}

void InGameMultiHandler::SetOnRecvPermitMatching(const engine::Callback<void()>& cb) {
  cbOnRecvPermitMatching_ = cb;
  if (isPermitMatching) cb();
}

void InGameMultiHandler::SendForceStart() {
  auto* data = Messages::ForceStart::Get();
  SendPacket(data);
}

void InGameMultiHandler::SendPermitMatching(bool enable, const ResCallback& cb) {
  // The new cb is dropped as well and will not be called.
  if (cbOnRecvPermitMatchingRes_) return;
  cbOnRecvPermitMatchingRes_ = cb;
  auto* data = Messages::PermitMatching::Get();
  data->enable = enable;
  SendPacket(data);
}

bool InGameMultiHandler::OnRecvEnableForceStart(Messages::EnableForceStart&, bool) {
  TellForceStart(true);
  return true;
}

bool InGameMultiHandler::OnRecvDisableForceStart(Messages::DisableForceStart&, bool) {
  TellForceStart(false);
  return true;
}

bool InGameMultiHandler::OnRecvPermitMatchingRes(Messages::PermitMatchingRes& data, bool) {
  // The member is emptied before the call, so that the callback can send the next request itself.
  std::exchange(cbOnRecvPermitMatchingRes_, {})(data.res.code);
  return true;
}

bool InGameMultiHandler::OnRecvEnablePermitMatching(Messages::EnablePermitMatching&, bool) {
  // Nothing in this class sets it back to false.
  isPermitMatching = true;
  cbOnRecvPermitMatching_();
  return true;
}

bool InGameMultiHandler::OnRecvRematchLimitTime(Messages::RematchLimitTime& data, bool) {
  client.multiRematchLimitTime = data.rematch_limit_time;
  return true;
}
