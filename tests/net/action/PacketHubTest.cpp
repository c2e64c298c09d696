/*
 * Checks the order in which PacketHub offers packets to its handlers, and what a refusal, an
 * exception or a handler's disappearance does to those still waiting. The fixture is the hub's
 * client: Receive puts a packet in, Poll runs one round and returns what was written to the shared
 * log. Recorder handlers write there as they are offered packets, so each expected string is the
 * exact order of offers. A packet that was refused shows up again in the next round.
 */
#include <functional>
#include <memory>
#include <set>

#include <gtest/gtest.h>

#include "TestMessages.h"
#include "net/action/PacketHub.h"
#include "tests/LogCapture.h"

using namespace Pelmo;
using Gen = TestMsgPackGen;

namespace {

// Writes down what it is offered, "!" behind it when there is hurry, and refuses the texts it is told to.
struct Recorder : TestMsgPackHandlerGen {
  Recorder(PacketHub& hub, int32_t ownerId, std::string& log, PacketOwnerType type = PacketOwnerType::Object)
      : TestMsgPackHandlerGen(hub, type, ownerId), log(log) {}

  template <class T>
  bool Hear(T& data, bool hurry) {
    log += data.text + (hurry ? "! " : " ");
    // Runs after the text is logged, so what a reaction logs itself stands behind it. It may
    // suspend or destroy handlers, or throw.
    if (react) react(data.text);
    return !refused.contains(data.text);
  }
  bool OnRecvNote(Gen::Note& data, bool hurry) override { return Hear(data, hurry); }
  bool OnRecvRoom(Gen::Room& data, bool hurry) override { return Hear(data, hurry); }
  bool OnRecvBattle(Gen::Battle& data, bool hurry) override { return Hear(data, hurry); }
  bool OnRecvHurry(Gen::Hurry& data, bool hurry) override { return Hear(data, hurry); }
  bool OnRecvInstant(Gen::Instant& data, bool hurry) override { return Hear(data, hurry); }
  bool OnRecvForce(Gen::Force& data, bool hurry) override { return Hear(data, hurry); }
  void OnPoll() override { polls++; }

  std::string& log;
  std::set<std::string> refused;
  std::function<void(const std::string& text)> react;
  int polls = 0;
};

// Being Tracked lets the fixture itself serve as the owner of callbacks given to the hub and its
// handlers.
class Packets : public testing::Test, public engine::Tracked, public IPacketClient {
 protected:
  Packets() : hub(*this) {}
  // The pool's counter is shared by the whole program, so only the difference since the fixture
  // was built counts. The hub still exists here, and packets in its queues are included.
  void TearDown() override { EXPECT_EQ(Packet::GetInfo().useCount - packetsBefore_, waiting) << "a packet was lost"; }

  RoomSvType SvType() const override { return RoomSvType::None; }
  PacketHub& Hub() override { return hub; }
  bool IsConnected() const override { return true; }
  void SendPacket(const PacketHandler& handler, PacketDataPtr data) override {
    log += "sent " + std::to_string(data->Index()) + " of " + std::to_string(handler.OwnerId()) + " ";
  }

  template <class T>
  IPacketData* Receive(int32_t ownerId, const std::string& text, PacketOwnerType type = PacketOwnerType::Object) {
    // The raw pointer is kept to compare addresses with what the hub finds. The packet owns the
    // record, which may be back in its pool after a poll.
    IPacketData* data = Make<T>(text);
    hub.RecvPacket(Packet::Create({T::INDEX, type, ownerId}, Pelmo::PacketDataPtr(data)));
    return data;
  }
  // What one poll offers.
  std::string Poll() {
    // Drops whatever was logged since the last poll, so offers made during Receive have to be
    // checked before this.
    log.clear();
    hub.Poll();
    return log;
  }

  std::string log;
  PacketHub hub;
  int waiting = 0; // packets that a test leaves in the queues

 private:
  int packetsBefore_ = Packet::GetInfo().useCount;
};

} // namespace

TEST_F(Packets, RefusedPacketsHoldBackTheirLineOnly) {
  Recorder one(hub, 1, log);
  Recorder two(hub, 2, log);
  one.refused = {"room1", "note1"};
  Receive<Gen::Room>(1, "room1");
  Receive<Gen::Room>(1, "room2");
  Receive<Gen::Battle>(1, "battle");
  Receive<Gen::Note>(1, "note1");
  Receive<Gen::Note>(1, "note2");
  Receive<Gen::Room>(2, "other");
  // A refused note doesn't stop the next note, but room1 keeps room2 waiting. The Battle line and
  // the other handler go on regardless.
  EXPECT_EQ(Poll(), "note1 note2 room1 battle other ");
  EXPECT_EQ(Poll(), "note1 room1 ");
  EXPECT_EQ(one.Find(PacketLine::Room, Gen::Room::INDEX)->OwnerId(), 1);
  one.refused.clear();
  EXPECT_EQ(Poll(), "note1 room1 room2 ");
  EXPECT_EQ(Poll(), "");
}

TEST_F(Packets, HurriesAllThatWaitsWithAHurriedPacket) {
  Recorder handler(hub, 1, log);
  handler.refused = {"b"};
  Receive<Gen::Battle>(1, "a");
  Receive<Gen::Battle>(1, "b");
  Receive<Gen::Hurry>(1, "h");
  Receive<Gen::Battle>(1, "c");
  Receive<Gen::Room>(1, "other line");
  // h waits in the Battle line, so a and b in front of it are hurried too. b refuses, which stops
  // h and c behind it, while the Room line knows no hurry.
  EXPECT_EQ(Poll(), "other line a! b! ");
  handler.refused.clear();
  // c came after h and is offered without hurry.
  EXPECT_EQ(Poll(), "b! h! c ");
}

TEST_F(Packets, RefusedInstantPacketHoldsBackEverybody) {
  Recorder one(hub, 1, log);
  Recorder two(hub, 2, log);
  one.refused = {"i"};
  Receive<Gen::Note>(2, "before");
  const IPacketData* instant = Receive<Gen::Instant>(1, "i");
  const IPacketData* next = Receive<Gen::Battle>(2, "next");
  Receive<Gen::Battle>(1, "last");

  Packet* found = nullptr;
  one.react = [&](const std::string&) {
    // The last argument is where the search starts. It runs while the instant packet is being
    // handled, so it shows that packets not yet handed out can be found.
    found = hub.Find(Gen::Battle::INDEX, std::nullopt, std::nullopt, nullptr, nullptr, instant);
  };
  // The note arrived before the instant packet and is still offered. Both battles arrived after it
  // and wait, even the one for the other handler.
  EXPECT_EQ(Poll(), "i! before ");
  ASSERT_NE(found, nullptr) << "who handles a packet sees what comes behind it";
  EXPECT_EQ(&found->Data(), next);
  EXPECT_EQ(Poll(), "i! ");
  one.refused.clear();
  // Once the way is free, each handler works off its own queue, so last comes before next although
  // it arrived later.
  EXPECT_EQ(Poll(), "i! last next ");
}

TEST_F(Packets, FindsWhatIsAhead) {
  Recorder handler(hub, 1, log);
  handler.refused = {"i"};
  const IPacketData* first = Receive<Gen::Instant>(1, "i");
  const IPacketData* a = Receive<Gen::Battle>(1, "a");
  const IPacketData* b = Receive<Gen::Battle>(2, "b");
  const IPacketData* end = Receive<Gen::Note>(1, "end");
  const IPacketData* c = Receive<Gen::Battle>(1, "c", PacketOwnerType::User);
  Poll();
  // The refused instant packet came first, so the poll got past none of the five, including those
  // whose owners have no handler.
  waiting = 5;

  constexpr uint32_t battle = Gen::Battle::INDEX;
  const IPacketData* none = nullptr;
  auto data = [](Packet* packet) -> const IPacketData* { return packet ? &packet->Data() : nullptr; };
  EXPECT_EQ(data(hub.Find(battle)), a);
  EXPECT_EQ(data(hub.Find(battle, PacketOwnerType::Object, 2)), b);
  EXPECT_EQ(data(hub.Find(battle, PacketOwnerType::User)), c);
  // The fourth argument is a packet to start behind: a itself is left out.
  EXPECT_EQ(data(hub.Find(battle, std::nullopt, std::nullopt, a)), b);
  EXPECT_EQ(data(hub.Find(battle, std::nullopt, std::nullopt, b, end, b)), none) << "nothing between b and the end";
  EXPECT_EQ(data(hub.Find(battle, std::nullopt, std::nullopt, nullptr, nullptr, end)), c);
  // The sixth argument, by contrast, includes the record it names, as first finds itself.
  EXPECT_EQ(data(hub.Find(Gen::Instant::INDEX, std::nullopt, std::nullopt, nullptr, nullptr, first)), first);
  EXPECT_EQ(data(hub.Find(Gen::Room::INDEX)), none);
  const Gen::Battle gone;
  // A start that isn't in the queues finds nothing, rather than searching from the front.
  EXPECT_EQ(data(hub.Find(battle, std::nullopt, std::nullopt, nullptr, nullptr, &gone)), none);
}

TEST_F(Packets, HandlesForcedPacketsAtOnce) {
  Recorder handler(hub, 1, log);
  handler.refused = {"forced"};
  Receive<Gen::Note>(1, "earlier");
  Receive<Gen::Force>(1, "forced");
  // Logged by Receive itself, before any poll and ahead of the earlier note.
  EXPECT_EQ(log, "forced! ");
  EXPECT_EQ(Poll(), "earlier ") << "a forced packet is offered once";
}

TEST_F(Packets, AsksForAHandlerOfAnUnknownOwner) {
  std::unique_ptr<Recorder> made;
  int asked = 0;
  hub.OnUnkownHandlerOwner = {this, [&](Packet& packet) {
                                asked++;
                                if (packet.OwnerId() == 7) made = std::make_unique<Recorder>(hub, 7, log);
                              }};
  Receive<Gen::Note>(6, "nobody");
  Receive<Gen::Note>(7, "made");
  Receive<Gen::Note>(7, "there", PacketOwnerType(5));
  Receive<Gen::Note>(7, "there", PacketOwnerType(-1));
  EXPECT_EQ(Poll(), "made ");
  // Owners 6 and 7 are asked for once each. The packets with types 5 and -1 are dropped without
  // asking, although a handler with id 7 exists by then.
  EXPECT_EQ(asked, 2) << "there are no handlers for other owner types";
  Receive<Gen::Force>(6, "nobody");
  // A forced packet asks during Receive, as it can't wait for a poll.
  EXPECT_EQ(asked, 3);
  EXPECT_EQ(Poll(), "");
}

TEST_F(Packets, SuspendedHandlersReceiveNothing) {
  Recorder one(hub, 1, log);
  Recorder two(hub, 2, log);
  // Its own queue is walked while it is cleared, and its record is still in use.
  one.react = [&](const std::string& text) {
    one.Suspend();
    log += "(" + text + ") ";
  };
  for (const char* text : {"a", "b"}) Receive<Gen::Note>(1, text);
  Receive<Gen::Room>(1, "c");
  // Suspending during a drops b from the same queue and c from the Room line.
  EXPECT_EQ(Poll(), "a (a) ");
  Receive<Gen::Note>(1, "lost");
  EXPECT_EQ(Poll(), "");
  one.react = nullptr;
  one.Resume();
  Receive<Gen::Note>(1, "back");
  EXPECT_EQ(Poll(), "back ");

  // Suspended while the hub hands out: what follows for it is dropped, and when it resumes in the same poll it stays.
  one.react = [&](const std::string& text) { text == "on" ? two.Resume() : two.Suspend(); };
  Receive<Gen::Instant>(1, "off");
  Receive<Gen::Note>(2, "lost");
  Receive<Gen::Instant>(1, "on");
  Receive<Gen::Note>(2, "heard");
  EXPECT_EQ(Poll(), "off! on! heard ");
  Receive<Gen::Note>(2, "still");
  EXPECT_EQ(Poll(), "still ");
}

TEST_F(Packets, HandlersMayComeAndGoDuringAPoll) {
  auto leaving = std::make_unique<Recorder>(hub, 2, log);
  std::unique_ptr<Recorder> next;
  Recorder one(hub, 1, log);
  Recorder twin(hub, 1, log); // a second one for an owner hears nothing and takes nothing away when it goes
  twin.Suspend();
  one.react = [&](const std::string& text) {
    if (text == "detach") hub.DetachHandler(*leaving);
    // The old handler has to go before the next is made. As long as it is there, a new one for the
    // same owner would be a twin that hears nothing.
    if (text == "replace") leaving.reset();
    if (text == "replace") next = std::make_unique<Recorder>(hub, 2, log);
  };
  Receive<Gen::Note>(1, "detach");
  Receive<Gen::Note>(2, "last turn");
  // The note had been handed to the handler before it was detached, so it still gets its turn in
  // this poll.
  EXPECT_EQ(Poll(), "detach last turn ");
  Receive<Gen::Note>(2, "lost");
  EXPECT_EQ(Poll(), "");

  // Resuming attaches the detached handler again, which gives the next packet something to
  // replace.
  leaving->Resume();
  Receive<Gen::Instant>(1, "replace");
  Receive<Gen::Note>(2, "to the next");
  EXPECT_EQ(Poll(), "replace! to the next ");
  // Made in the middle of the poll, it still had its turn in the same one.
  EXPECT_EQ(next->polls, 1);
  EXPECT_EQ(twin.polls, 0);
}

TEST_F(Packets, FailingHandlersHoldNothingBack) {
  Recorder handler(hub, 1, log);
  handler.react = [](const std::string& text) {
    if (text == "bad") throw std::runtime_error("no such card");
  };
  Receive<Gen::Battle>(1, "bad");
  Receive<Gen::Battle>(1, "good");
  engine::LogCapture errors;
  // Both are in the Battle line, where a refusal would keep good waiting. An exception counts as
  // handled instead, and is only logged.
  EXPECT_EQ(Poll(), "bad good ");
  EXPECT_TRUE(errors.Has("no such card"));
}

TEST_F(Packets, CallbacksHearRecordsOfTheirType) {
  PacketHandler plain(hub, PacketOwnerType::Server, 1);
  Recorder generated(hub, 1, log);
  bool isDone = false;
  auto hear = [&](Gen::Room& data, bool) {
    log += "heard " + data.text + " ";
    return isDone;
  };
  auto owner = std::make_unique<engine::Tracked>();
  plain.AddConsume<Gen::Room>(owner.get(), hear);
  // The first callback for a type stays, so this one must never run.
  plain.AddConsume<Gen::Room>(this, [](Gen::Room&, bool) -> bool { throw std::logic_error("the first one stays"); });
  generated.AddConsume<Gen::Room>(this, hear);
  Receive<Gen::Room>(1, "plain", PacketOwnerType::Server);
  Receive<Gen::Room>(1, "generated");
  // A generated handler calls its own operation first and the callback after it. Both callbacks
  // return false, but the operation returned true, so only the plain handler's packet is kept.
  EXPECT_EQ(Poll(), "heard plain generated heard generated ");
  EXPECT_EQ(Poll(), "heard plain ") << "only the operation of a generated handler decides";

  owner.reset();
  // The callback went with its owner. A packet that nothing can handle any more is dropped instead
  // of offered forever.
  EXPECT_EQ(Poll(), "") << "nobody is left to wait for";
  isDone = true;
  plain.AddConsume<Gen::Room>(this, hear);
  Receive<Gen::Room>(1, "again", PacketOwnerType::Server);
  EXPECT_EQ(Poll(), "heard again ");
  plain.RemoveConsume<Gen::Room>();
  Receive<Gen::Room>(1, "again", PacketOwnerType::Server);
  EXPECT_EQ(Poll(), "");
}

TEST_F(Packets, RecordsGoBackToTheirPoolWhenNobodyHoldsThem) {
  Recorder handler(hub, 1, log);
  auto* note = Make<Gen::Note>("sent");
  handler.SendPacket(note);
  // SendPacket takes over the record and clears the caller's pointer, so it can't be used or
  // released twice.
  EXPECT_EQ(note, nullptr);
  EXPECT_EQ(log, "sent 100 of 1 ");

  Gen::Battle::Var kept;
  handler.AddConsume<Gen::Battle>(this, [&](Gen::Battle& data, bool) {
    // Holds the record beyond the callback; without this it would return to the pool once the
    // packet is done.
    kept.Set(&data);
    return true;
  });
  Receive<Gen::Battle>(1, "kept");
  Poll();
  EXPECT_EQ(kept->text, "kept");
  Gen::Battle* record = kept.obj();
  kept.Release();
  Gen::Battle* next = Gen::Battle::Get();
  // The pool hands out the record just given back. Only the address is compared, since record no
  // longer owns anything.
  EXPECT_EQ(next, record);
  EXPECT_EQ(next->text, "") << "records come out of their pool as new";
  Gen::Battle::Release(next);
}
