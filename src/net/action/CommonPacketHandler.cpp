/*
 * Sends a ping after each silent interval and counts those without a pong; any pong sets the count
 * back to zero.
 */
#include "net/action/CommonPacketHandler.h"

#include "engine/device/Clock.h"
#include "net/NetworkLog.h"

namespace Pelmo {

void CommonPacketHandler::SetPingContinuousLossMax(int count) {
  pingContinuousLossMax_ = count;
  pingContinuousLossNow_ = 0;
}

void CommonPacketHandler::SendPing(bool isCounting) {
  CommonMsgPackGen::Ping* ping = CommonMsgPackGen::Ping::Get();
  SendPacket(ping);
  NetworkLog::LogPing("ping sent");
  // Checked before this ping is counted. With a maximum of 3 and an interval of 15 seconds, pings
  // at 15, 30 and 45 raise the count to 3, and the one at 60 reports the loss. The count then
  // restarts at 1, for the ping just sent.
  if (pingContinuousLossNow_ >= pingContinuousLossMax_ && onPingContinuousLoss) {
    onPingContinuousLoss();
    pingContinuousLossNow_ = 0;
  }
  pingContinuousLossNow_ = isCounting ? pingContinuousLossNow_ + 1 : 0;
}

void CommonPacketHandler::OnPoll() {
  pingTime += engine::Clock::Current().UnscaledFrameTime(); // a battle that stands still is no reason to be silent
  // An interval of zero or less turns timed pings off.
  if (pingInterval <= 0 || pingTime < pingInterval) return;
  pingTime = 0;
  SendPing(true);
}

bool CommonPacketHandler::OnRecvPing(CommonMsgPackGen::Ping&, bool) {
  CommonMsgPackGen::Pong* pong = CommonMsgPackGen::Pong::Get();
  SendPacket(pong);
  NetworkLog::LogPing("ping answered");
  return true;
}

bool CommonPacketHandler::OnRecvPong(CommonMsgPackGen::Pong&, bool) {
  NetworkLog::LogPing("pong received");
  pingContinuousLossNow_ = 0;
  return true;
}

} // namespace Pelmo
