#pragma once

#include <cstdint>
#include <vector>

#include "net/action/messages/ActionsvUserMsgPackGen.h"

class InGameActionsvClient;

// The messages of one user: the own one joins, leaves and sends stamps by it; those of the others bring their stamps.
class InGameUserHandler : public ActionsvUserMsgPackHandlerGen {
 public:
  using LeaveCallback = engine::Callback<void(const Messages::LeaveRes& data)>;

  InGameUserHandler(InGameActionsvClient& client, int32_t userid);

  // False, and nothing is sent, while the last one waits for its answer.
  bool SendLeave(const LeaveCallback& cb);
  void SendStamp(const std::vector<int32_t>& stampids);
  // The answers of the old connection will not come.
  void OnReconnected() { cbOnRecvLeaveRes_ = {}; }

  bool OnRecvJoinRes2(Messages::JoinRes2& data, bool hurry) override;
  bool OnRecvLeaveRes(Messages::LeaveRes& data, bool hurry) override;
  bool OnRecvForceLeave(Messages::ForceLeave& data, bool hurry) override;
  bool OnRecvComebackReadyRes(Messages::ComebackReadyRes& data, bool hurry) override;
  bool OnRecvStamp(Messages::Stamp& data, bool hurry) override;

 private:
  InGameActionsvClient& client;
  LeaveCallback cbOnRecvLeaveRes_;
};
