/*
 * Checks the client of the action server over a real connection on this machine. Client and server
 * share the test's thread: Frame gives each a turn, and FramesUntil repeats that until something
 * holds. Messages heard, errors, closings and results of connecting go as words into one log, so a
 * comparison with it checks their order as well.
 */
#include <chrono>
#include <memory>
#include <thread>

#include <gtest/gtest.h>

#include "ActionServer.h"
#include "TestMessages.h"
#include "engine/tasks/TaskScheduler.h"
#include "net/action/MsgPackProtocolPacketClient.h"
#include "tests/LogCapture.h"

using namespace Pelmo;
using namespace std::literals;

namespace {

// Answers for the messages to the server's owner 0. onPong lets a test act while the client is
// still handing out a message.
struct Listener : CommonMsgPackHandlerGen {
  Listener(PacketHub& hub, std::string& log) : CommonMsgPackHandlerGen(hub, PacketOwnerType::Server, 0), log(log) {}
  bool OnRecvPong(CommonMsgPackGen::Pong&, bool) override {
    log += "pong ";
    if (onPong) onPong();
    return true;
  }
  std::string& log;
  std::function<void()> onPong;
};

// Leaves its message unhandled until isReady is set, so the message stays in the queue.
struct SlowHandler : TestMsgPackHandlerGen {
  explicit SlowHandler(PacketHub& hub) : TestMsgPackHandlerGen(hub, PacketOwnerType::Object, 1) {}
  bool OnRecvInstant(TestMsgPackGen::Instant&, bool) override { return isReady; }
  bool isReady = false;
};

class ActionConnection : public testing::Test, public engine::Tracked {
 protected:
  ActionConnection() {
    client.onClosed = {this, [this] { log += "closed "; }};
    client.onCatchException = {this, [this](const std::exception& error) { log += error.what() + " "s; }};
  }

  // Tasks come first, so a connection attempt goes on before the client reads. The server has its
  // turn last; what it sends then is heard in the next frame at the earliest.
  void Frame() {
    engine::RunningGuard running;
    engine::TaskScheduler::instance().BeginFrame();
    engine::TaskScheduler::instance().Step(engine::Wait::Phase::Tasks);
    client.Poll();
    server.Step();
  }
  template <class Condition>
  bool FramesUntil(Condition condition) {
    // Real time, since real sockets are waited for. The minute is a limit for failures; a
    // condition that holds ends the loop at once.
    const auto end = std::chrono::steady_clock::now() + 1min;
    while (!condition() && std::chrono::steady_clock::now() < end) {
      Frame();
      std::this_thread::sleep_for(200us);
    }
    return condition();
  }
  void Start(const std::string& host, int port, int timeout = 30000) {
    ConnectedCallback told(this, [this](bool is_success) { log += is_success ? "connected " : "failed "; });
    StartTask(client.TryConnect(host, port, told, timeout));
  }
  // Waits for both sides, as the client can be connected before the server has taken it in.
  // "closed" comes first in the log because an attempt closes whatever was there before.
  void Connect() {
    server.Cut();
    Start("127.0.0.1", server.Port());
    ASSERT_TRUE(FramesUntil([&] { return client.connected() && server.HasClient(); }));
    ASSERT_EQ(log, "closed connected ");
    log.clear();
  }
  bool HasLogged(std::string_view part) { return log.find(part) != log.npos; }
  void Ping() {
    auto* ping = CommonMsgPackGen::Ping::Get();
    handler.SendPacket(ping);
  }

  // Declared before the client and the handler, which write to it, so it outlives them.
  std::string log;
  ActionServer server{testCatalogue};
  MsgPackProtocolPacketClient client{testCatalogue, RoomSvType::Action};
  Listener handler{client.Hub(), log};
};

} // namespace

TEST_F(ActionConnection, CarriesMessagesBothWays) {
  // Both ends get a crypt of their own made from the same key, and get it before they connect.
  for (const char* key : {"", "room key"}) {
    auto crypt = std::make_shared<MsgPackAESCrypt>(key);
    client.SetCrypt(crypt);
    server.frames.crypt = std::make_shared<MsgPackAESCrypt>(key);
    Connect();
    EXPECT_FALSE(client.isTryConnect);
    EXPECT_EQ(client.GetTcpState(), 1);
    Ping();
    Ping();
    EXPECT_TRUE(FramesUntil([&] { return log == "pong pong "; })) << log;
    log.clear();
  }
}

TEST_F(ActionConnection, WaitsForTheRestOfAMessage) {
  Connect();
  int heard = 0;
  PacketHandler user(client.Hub(), PacketOwnerType::User, 5);
  user.AddConsume<TestMsgPackGen::Note>(this, [&](TestMsgPackGen::Note& note, bool) {
    // Counts a message only if its text is whole, so one handed over too early would leave the
    // count behind.
    heard += note.text.size() == 1500;
    return true;
  });
  TestMsgPackGen::Note note;
  note.text.assign(1500, 'x');
  MessageFrames frames(testCatalogue);
  const std::string frame(frames.Pack({.owner_type = PacketOwnerType::User, .owner_id = 5}, note));
  const std::string all = frame + frame + frame;
  // The pieces end two bytes into the first frame, at byte 700 of it, three bytes into the third
  // frame, and at the end. By then 0, 0, 2 and 3 frames are complete, which the division below
  // works out.
  const size_t cuts[] = {0, 2, 700, 2 * frame.size() + 3, all.size()};
  for (size_t i = 1; i < std::size(cuts); i++) {
    server.Send(std::string_view(all).substr(cuts[i - 1], cuts[i] - cuts[i - 1]));
    const int whole = int(cuts[i] / frame.size());
    EXPECT_TRUE(FramesUntil([&] { return heard == whole; })) << i;
  }
  EXPECT_EQ(log, "");
}

TEST_F(ActionConnection, ClosesOnWhatIsNoMessage) {
  Connect();
  engine::LogCapture warnings;
  // The middle message holds nothing but C1, a byte MessagePack never uses. The pong before it is
  // still heard; the one after it isn't, since the client closes at the error.
  server.Send(
      "\x06\0\0\0\x92\x93\x0B\0\0\x90"
      "\x01\0\0\0\xC1"
      "\x06\0\0\0\x92\x93\x0B\0\0\x90"sv);
  EXPECT_TRUE(FramesUntil([&] { return !client.connected(); }));
  EXPECT_EQ(log, "pong MsgPack parse failed. closed ");
}

TEST_F(ActionConnection, MayBeClosedByWhoHearsAMessage) {
  Connect();
  handler.onPong = [&] { client.Close(); };
  const std::string pong = "\x06\0\0\0\x92\x93\x0B\0\0\x90"s;
  // Two whole messages and half of a third. After the first the handler closes the client, so the
  // second must not be heard although it may have arrived already.
  server.Send(pong + pong + pong.substr(0, 5));
  EXPECT_TRUE(FramesUntil([&] { return !client.connected(); }));
  EXPECT_EQ(log, "pong closed ");

  log.clear();
  handler.onPong = nullptr;
  Connect();
  server.Send(pong);
  // If the five bytes of the half message were kept, they would be taken for the start of this
  // one.
  EXPECT_TRUE(FramesUntil([&] { return log == "pong "; })) << "nothing is left of the old connection";
}

TEST_F(ActionConnection, TellsOfALostServerWhenAllIsHandled) {
  Connect();
  const Pelmo::PacketDataPtr note(Make<TestMsgPackGen::Instant>("waits"));
  server.Send({.owner_type = PacketOwnerType::Object, .owner_id = 1}, *note);
  SlowHandler slow(client.Hub());
  // The message has arrived but its handler refuses it, so it waits in the queue.
  EXPECT_TRUE(FramesUntil([&] { return client.Hub().LastQueued() != nullptr; }));
  server.Cut();
  // The server is gone, but "closed" mustn't come while a message is still waiting.
  for (int i = 0; i < 3; i++) Frame();
  EXPECT_EQ(log, "");
  slow.isReady = true;
  EXPECT_TRUE(FramesUntil([&] { return !client.connected(); }));
  EXPECT_TRUE(log.ends_with("closed "));
  log.clear();
  // Sending on a closed connection reports the error and the closing within the call, without a
  // frame.
  Ping();
  EXPECT_EQ(log, "NetworkStream can not write. closed ");
}

TEST_F(ActionConnection, SaysWhyItCannotConnect) {
  // The server lives until the end of this statement, so the port was a real one and nobody
  // listens there now.
  const int port = std::make_unique<ActionServer>(testCatalogue)->Port(); // gone again
  const std::pair<std::string, const char*> cases[] = {
      {"127.0.0.1", "can't connect"}, {"localhost", "can't connect"}, {"no such host", "the host is unknown"}};
  for (const auto& [host, reason] : cases) {
    log.clear();
    Start(host, port);
    EXPECT_TRUE(FramesUntil([&] { return HasLogged("failed"); })) << host;
    EXPECT_TRUE(HasLogged(reason)) << log;
    EXPECT_TRUE(log.ends_with("closed failed ")) << log;
    // Stays true after a failure; a successful attempt sets it to false.
    EXPECT_TRUE(client.isTryConnect);
    EXPECT_FALSE(client.connected());
  }
}

TEST_F(ActionConnection, TheLatestAttemptCounts) {
  Start("localhost", server.Port());
  EXPECT_EQ(log, "closed ") << "a name is not looked up within the call";
  Start("localhost", server.Port());
  EXPECT_TRUE(FramesUntil([&] { return HasLogged("connected"); }));
  // Each Start closes first, which gives "closed" twice. The first attempt then tells its caller
  // "failed" before the second reports success.
  EXPECT_EQ(log, "closed closed failed connected ");
  log.clear();
  Start("localhost", server.Port());
  client.Close();
  EXPECT_TRUE(FramesUntil([&] { return HasLogged("failed"); }));
  // One "closed" is from Start, the other from Close, which also makes the attempt under way fail.
  EXPECT_EQ(log, "closed closed failed ");
}

TEST_F(ActionConnection, NeverWaitsForASlowServer) {
  Start("127.0.0.1", server.Port(), 300);
  ASSERT_TRUE(FramesUntil([&] { return client.connected() && server.HasClient(); }));
  TestMsgPackGen::Note note;
  note.text.assign(8 << 20, 'x'); // more than the system takes at once
  server.isSilent = true;
  // Returns although the server reads nothing. What the system didn't take goes out during later
  // frames, once the server reads again.
  client.Send({}, note);
  EXPECT_TRUE(client.connected());
  server.isSilent = false;
  EXPECT_TRUE(FramesUntil([&] { return server.received.size() == 1; }));

  log.clear();
  server.isSilent = true;
  client.Send({}, note);
  // This time the server stays silent, so the message can't be finished and the client gives up
  // the connection.
  EXPECT_TRUE(FramesUntil([&] { return !client.connected(); }));
  EXPECT_TRUE(HasLogged("can't send")) << log;
}

TEST_F(ActionConnection, PlaysRecordedMessagesWithoutAServer) {
  client.offlineMode = true;
  client.pausePolling = true;
  // The literal is split before a and b because C++ would read them as further hex digits of \xA1.
  const std::string recorded =
      "\x92\x93\x64\x03\x01\x91\xA1"
      "a\x92\x93\x64\x03\x01\x91\xA1"
      "b\x92"s;
  // The last byte begins a message that doesn't go on. It isn't counted as read: 16 of the 17
  // bytes are, eight for each whole message.
  EXPECT_EQ(client.UnpackStream(recorded, false), recorded.size() - 1);
  PacketHandler object(client.Hub(), PacketOwnerType::Object, 1);
  object.AddConsume<TestMsgPackGen::Note>(this, [&](TestMsgPackGen::Note& note, bool) {
    log += note.text;
    return true;
  });
  // While polling is paused the messages stay queued; the next Poll after that hands out both.
  client.Poll();
  EXPECT_EQ(log, "");
  client.pausePolling = false;
  client.Poll();
  EXPECT_EQ(log, "ab");
  Ping();
  EXPECT_EQ(log, "ab") << "offline, nothing is sent and nothing fails";
}

TEST_F(ActionConnection, TellsReceiversOfPlainClients) {
  MsgPackProtocolClient plain(testCatalogue);
  // A receiver hears its message within UnpackStream, without a Poll. After Disconnect the same
  // bytes reach nobody, so the log keeps a single "a1", the text and the owner's id.
  auto receiver =
      plain.AddReceiver<TestMsgPackGen::Note>(this, [this](const PacketHeader& header, TestMsgPackGen::Note& note) {
        log += note.text + std::to_string(header.owner_id);
      });
  const std::string note =
      "\x92\x93\x64\x03\x01\x91\xA1"
      "a"s;
  plain.UnpackStream(note, false);
  receiver.Disconnect();
  plain.UnpackStream(note, false);
  EXPECT_EQ(log, "a1");
}
