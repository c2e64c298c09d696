#pragma once

#include <cstdint>

#include "net/action/messages/ActionsvMultiMsgPackGen.h"

class InGameActionsvClient;

// The messages of a co-op room. Its page hears of them by the callbacks.
class InGameMultiHandler : public ActionsvMultiMsgPackHandlerGen {
 public:
  using ResCallback = engine::Callback<void(int32_t code)>;

  InGameMultiHandler(InGameActionsvClient& client, int32_t user_id);

  const int32_t user_id;
  engine::Callback<void(bool isPossible)> cbOnRecvForceStartPropriety; // whether the battle may be started now
  bool isPermitMatching = false;                                       // the server may send further players

  // Told at once when that is so already.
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
  InGameActionsvClient& client;
  ResCallback cbOnRecvPermitMatchingRes_;
  engine::Callback<void()> cbOnRecvPermitMatching_;
};
