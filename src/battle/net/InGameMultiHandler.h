#pragma once

#include <cstdint>
#include <optional>

#include "net/action/messages/ActionsvMultiMsgPackGen.h"

class InGameActionsvClient;

// The messages of a co-op room. Its page hears of them by the callbacks.
class InGameMultiHandler : public ActionsvMultiMsgPackHandlerGen {
 public:
  using ResCallback = engine::Callback<void(int32_t code)>;

  InGameMultiHandler(InGameActionsvClient& client, int32_t user_id);

  const int32_t user_id;
  bool isPermitMatching = false; // the server may send further players

  // Who asks is told at once what the server has said already: whether the battle may be started now, and that others
  // may come.
  void SetOnRecvForceStartPropriety(const engine::Callback<void(bool isPossible)>& cb);
  void SetOnRecvPermitMatching(const engine::Callback<void()>& cb);
  void SendForceStart();
  // Nothing is sent while the last one waits for its answer.
  void SendPermitMatching(bool enable, const ResCallback& cb);
  void OnReconnected() { cbOnRecvPermitMatchingRes_ = {}; }

  bool OnRecvEnableForceStart(Messages::EnableForceStart& data, bool hurry) override;
  bool OnRecvDisableForceStart(Messages::DisableForceStart& data, bool hurry) override;
  bool OnRecvPermitMatchingRes(Messages::PermitMatchingRes& data, bool hurry) override;
  bool OnRecvEnablePermitMatching(Messages::EnablePermitMatching& data, bool hurry) override;
  bool OnRecvRematchLimitTime(Messages::RematchLimitTime& data, bool hurry) override;

 private:
  void TellForceStart(bool isPossible);

  InGameActionsvClient& client;
  std::optional<bool> isForceStartPossible_;
  engine::Callback<void(bool isPossible)> cbOnRecvForceStartPropriety_;
  ResCallback cbOnRecvPermitMatchingRes_;
  engine::Callback<void()> cbOnRecvPermitMatching_;
};
