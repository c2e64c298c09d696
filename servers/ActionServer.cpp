/*
 * Takes the bytes that clients send apart into messages and answers them: pings at once, joins by
 * looking for the room, and the rest by handing it to the room that the client is in. Serve asks
 * for a fault for each message and lets the client's Line send the answer with it. To the room a
 * Line is the client: it sends through it and ends it. All lines pack with the same MessageFrames.
 */
#include "ActionServer.h"

#include "engine/base/Log.h"
#include "net/action/messages/ActionsvMessages.h"
#include "records/SvErr.h"
#include "servers/battle/Room.h"

namespace servers {

using Frame = Pelmo::MessageFrames::Step;
using UserGen = ActionsvUserMsgPackGen;

// One client. Its connection owns it.
class ActionServer::Line final : public RoomLine {
 public:
  Line(Connection& connection, Pelmo::MessageFrames& frames) : connection_(connection), frames_(frames) {}
  // The room loses the member only if this line is still the member's: after a later line has
  // taken over, nothing happens.
  ~Line() { Leave(); }

  // Null when no room takes the client in.
  Room::Member* Join(std::shared_ptr<Room> room, const UserGen::Join2& request) {
    // Comes first, while room_ and userid_ still name the former member.
    Leave();
    room_ = std::move(room);
    userid_ = request.userid;
    return room_ ? room_->Join(request, *this) : nullptr;
  }
  void Receive(const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) {
    if (Room::Member* member = Member()) room_->Receive(*member, header, data);
  }

  void Send(const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) override {
    const std::string_view bytes = frames_.Pack(header, data);
    // Held back only while Spoil collects an answer; what a room sends at other times goes
    // straight out.
    heldBack_ ? void(*heldBack_ += bytes) : connection_.Send(bytes);
  }

  void End() override { connection_.Close(); }

  // Whatever `answer` sends to this client suffers the fault.
  void Spoil(const Fault& fault, const std::function<void()>& answer) {
    std::string sent;
    // Only this line collects: what the answer makes a room send to other clients leaves through
    // their lines unharmed.
    heldBack_ = &sent;
    answer();
    heldBack_ = nullptr;
    if (fault.garbage) connection_.Send(std::string(64, '\xff'));
    // Of 101 bytes 50 are sent before the connection closes; with a hangup none are.
    if (fault.half) sent.resize(sent.size() / 2);
    if (!fault.hangup) connection_.Send(sent);
    if (fault.half || fault.hangup) connection_.Close();
    if (fault.late > 0) connection_.HoldBack(fault.late);
    if (fault.silent) connection_.HoldBackForGood();
  }

 private:
  // Null before the client has joined a room, when it has left that, and when a later line has taken its place.
  Room::Member* Member() const {
    Room::Member* member = room_ ? room_->FindMember(userid_) : nullptr;
    return member && member->line == this ? member : nullptr;
  }
  void Leave() {
    if (Room::Member* member = Member()) room_->Lose(*member, *this);
  }

  std::shared_ptr<Room> room_;
  int32_t userid_ = 0;
  Connection& connection_;
  Pelmo::MessageFrames& frames_;
  std::string* heldBack_ = nullptr;
};

ActionServer::ActionServer(Common& common, TakeFault takeFault)
    : common_(common), takeFault_(std::move(takeFault)), frames_(AllActionsvMessages()) {}

void ActionServer::Serve(Connection& connection) {
  frames_.crypt = std::make_shared<MsgPackAESCrypt>(common_.cipher ? common_.state.CipherKey() : "");
  // The first call makes the line; later ones find it again, together with its room.
  if (!connection.client) connection.client = std::make_shared<Line>(connection, frames_);
  Line& line = *std::static_pointer_cast<Line>(connection.client);
  while (!connection.IsClosing()) {
    Frame frame = frames_.Unpack(connection.received, true);
    // The bytes stay in `received` until the rest of the frame has come.
    if (frame.outcome == Frame::Incomplete) return;
    // Done before the outcome is judged, so that after an unreadable frame the loop goes on with
    // the next one.
    connection.received.erase(0, frame.length);
    if (frame.outcome != Frame::Message) {
      engine::LogWarning("action server", "a frame holds no message of this protocol, or one under another key");
      if (frame.outcome == Frame::Failed) return connection.Close();
      continue;
    }
    const Fault fault = takeFault_("/action/" + std::to_string(frame.header.index));
    // A lost message is never carried out, whereas after a hangup it has been, and only its answer
    // is missing.
    if (fault.lost) {
      connection.Close();
    } else {
      line.Spoil(fault, [&] { Answer(line, frame.header, *frame.data); });
    }
  }
}

void ActionServer::Answer(Line& line, const Pelmo::PacketHeader& header, const Pelmo::IPacketData& data) {
  if (header.index == CommonMsgPackGen::Ping::INDEX) return line.Send(header, CommonMsgPackGen::Pong());
  if (header.index == UserGen::Join2::INDEX) return Join(line, data);
  line.Receive(header, data);
}

void ActionServer::Join(Line& line, const Pelmo::IPacketData& data) {
  const auto& request = static_cast<const UserGen::Join2&>(data);
  const std::shared_ptr<Room> room = common_.rooms.Find(request.roomid);
  // Asked even when no room was found, as the line has to leave its former one.
  if (line.Join(room, request)) return;
  // Only a room for several that has stopped gathering counts as started; a missing one or one for
  // a single player gives the general failure.
  const bool hasStarted = room && room->memberMax > 1 && !room->IsGathering();
  UserGen::JoinRes2 refusal;
  refusal.res.code = int32_t(hasStarted ? SvErr::ActionsvRoomJoinStarted : SvErr::ActionsvRoomJoinFailed);
  line.Send({UserGen::JoinRes2::INDEX, PacketOwnerType::User, request.userid}, refusal);
}

} // namespace servers
