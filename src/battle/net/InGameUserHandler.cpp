/*
 * Carries the requests of a user to the server and hands the answers to whoever needs them: the
 * client for joining and coming back, the stored callback for leaving, and the open page or menu
 * for the rest. Pages and menus are looked up on arrival, and without one the message is still
 * consumed.
 */
#include "battle/net/InGameUserHandler.h"

#include "battle/net/InGameActionsvClient.h"
#include "battle/screen/BattleScreens.h"
#include "shared/quests/CoopRoomPage.h"
#include "shared/quests/StampSlideMenu.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"

InGameUserHandler::InGameUserHandler(InGameActionsvClient& client, int32_t userid)
    : ActionsvUserMsgPackHandlerGen(client.hub(), PacketOwnerType::User, userid), client(client) {}

bool InGameUserHandler::SendLeave(const LeaveCallback& cb) {
  if (cbOnRecvLeaveRes_) return false;
  cbOnRecvLeaveRes_ = cb;
  auto* data = Messages::Leave::Get();
  SendPacket(data);
  return true;
}

void InGameUserHandler::SendStamp(const std::vector<int32_t>& stampids) {
  auto* data = Messages::Stamp::Get();
  data->stampids = stampids;
  SendPacket(data);
}

bool InGameUserHandler::OnRecvJoinRes2(Messages::JoinRes2& data, bool) {
  // The client decides whether the answer is consumed or has to wait.
  return client.OnUserJoinRes(data);
}

bool InGameUserHandler::OnRecvLeaveRes(Messages::LeaveRes& data, bool) {
  // Emptied before the call, so that the callback may already send another Leave.
  std::exchange(cbOnRecvLeaveRes_, {})(data);
  return true;
}

bool InGameUserHandler::OnRecvForceLeave(Messages::ForceLeave& data, bool) {
  if (CoopRoomPage* room = BattleScreens::FindQuestMultiRoom()) room->OnRecvForceLeave(data.res.code);
  return true;
}

bool InGameUserHandler::OnRecvComebackReadyRes(Messages::ComebackReadyRes& data, bool) {
  client.OnRecvComebackReadyRes(data.res);
  return true;
}

bool InGameUserHandler::OnRecvStamp(Messages::Stamp& data, bool) {
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.ingameStampNotice);
  // OwnerId tells the menu whose stamps these are. The sound above plays even without a menu.
  if (StampSlideMenu* menu = client.stampSlideMenu()) menu->RecvStamp(OwnerId(), data.stampids);
  return true;
}
