/*
 * Plays the social server for its client and checks that a request is carried out once, whatever
 * happens to the line. SendConnect() sends a typical request through SocialsvProtoGen, frames of
 * the world make the client Poll() and pass it to the HTTP client, and Serve() answers, spoiling
 * replies as `faults` says. What is heard collects in `events` in its order. `busyCount` and
 * `locks` must come back to 0 when nothing is under way, also when requests are given up or the
 * client ends in the middle of a reply.
 */
#include <deque>

#include "net/http/HttpClient.h"
#include "net/social/HttpCookieUtil.h"
#include "net/social/SocialsvClient.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"
#include "records/methods/Home.h"
#include "records/methods/Rooms.h"
#include "tests/net/NetworkTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// LostBefore alone loses the request before the server carries it out. With the other faults the
// work is done and the reply is lost, spoiled or held back, so an unmarked repeat would do it
// twice.
enum class Fault { None, LostBefore, LostAfter, Half, Gateway, Garbage, Silence };

struct SocialsvClientTest : NetworkTest {
  SocialsvClientTest() {
    answer = [this](const Asked& asked) { return Serve(asked); };
    // Stands for the pages: a request that the player waits for raises the count when it is sent
    // and lowers it when it is over, and the two must balance.
    busy_ = SocialsvProtoGen::onSendCall.Connect({http, [this](const std::string&, int, const RecvFunc&) {
                                                    busyCount++;
                                                    return 0;
                                                  }});
    unbusy_ = SocialsvProtoGen::onRecvCall.Connect({http, [this](int64_t, std::string_view, int) {
                                                      busyCount--;
                                                      events.push_back("free");
                                                    }});
    client = std::make_unique<SocialsvClient>("key 1", server.Address("/api"));
    polling_ = world.onInput.Connect({client.get(), &SocialsvClient::Poll});
  }

  ~SocialsvClientTest() override {
    if (HttpClient::isValid()) http->ClearSend(); // what waits still reports here
  }

  // As the social server does: a request that is marked as repeated gets the reply it had, if there was one.
  std::string Serve(const Asked& asked) {
    const Fault fault = faults.empty() ? Fault::None : faults.front();
    // One fault is used up per arriving request, automatic repeats included: four entries spoil
    // four tries in a row.
    if (!faults.empty()) faults.pop_front();
    proto::BodyHeaderSendData header;
    EXPECT_TRUE(engine::FromJson(asked.body.substr(0, asked.body.find('\n')), header)) << asked.body;
    const proto::BodyHeaderSvSendData counters = header.sv.empty() ? proto::BodyHeaderSvSendData() : header.sv[0];
    // A repeat is known by `rf` together with the counter served last. If rc 3 was carried out and
    // its reply lost, rc 3 with rf set is not counted again. After LostBefore `servedCounter_` is
    // still the older one, so there the repeat is carried out.
    if (fault != Fault::LostBefore && !(counters.rf && counters.rc == servedCounter_)) {
      carriedOut++;
      servedCounter_ = counters.rc;
    }
    std::string reply =
        Reply("{\"sv\":[{\"cv\":\"v\",\"rc\":" + std::to_string(counters.rc + 1) + "}]," + rest, headers);
    switch (fault) {
      case Fault::None:
        return reply;
      case Fault::Half:
        // Leaves out the last 5 characters, so that the connection closes before the reply is
        // complete. insert() changes `reply` before size() is read, so the cut is measured on the
        // longer text.
        return reply.insert(reply.find('\n') + 1, "Connection: close\r\n").substr(0, reply.size() - 5);
      case Fault::Gateway:
        return Reply("", "", "502 Bad Gateway");
      case Fault::Garbage:
        return "what? Connection: close";
      case Fault::Silence:
        return "";
      default:
        return engine::LoopbackServer::HangUp;
    }
  }

  // What a request holds until it is over, such as a lock of the feature.
  engine::Hold Lock() {
    locks++;
    // Runs when the last copy of the hold is gone, that is when the callbacks that captured it
    // have been destroyed.
    return engine::Hold([this] {
      locks--;
      events.push_back("unlocked");
    });
  }

  void SendConnect() {
    // Both callbacks hold a lock of their own, so one finished request gives "unlocked" twice,
    // whichever of them was called.
    auto receive = [this, lock = Lock()](std::shared_ptr<proto::ConnectReceiveData> data) {
      events.push_back("success " + std::to_string(data->inviteid));
    };
    auto refused = [this, lock = Lock()](int64_t code, const std::string& text) {
      events.push_back("warning " + std::to_string(code) + " " + text);
    };
    EXPECT_EQ(SocialsvProtoGen::Send(proto::ConnectSendData(), {client.get(), receive}, {client.get(), refused}), 0);
  }
  testing::AssertionResult Settles() {
    return Reaches([this] { return !client->isBusy(); });
  }

  std::string rest = "\"cmn\":[{\"server_time\":5}]}\n{\"inviteid\":7}"; // of the reply, behind its counters
  std::string headers;
  std::deque<Fault> faults;
  int carriedOut = 0;

  std::vector<std::string> events;
  int busyCount = 0;
  int locks = 0;
  std::unique_ptr<SocialsvClient> client;

 private:
  // -1 matches no counter, since the first is 0 and they count upwards.
  int servedCounter_ = -1;
  engine::Connection busy_, unbusy_, polling_;
};

} // namespace

TEST_F(SocialsvClientTest, ChangesThenCallbackThenLocksThenPages) {
  const engine::Connection diffs = SocialsvProtoGen::AddDiffResultReceiver<proto::DiffUserName>(
      client.get(), [this](const proto::DiffUserName& diff) { events.push_back("diff " + diff.modify.at(0).name); });
  rest =
      "\"diff\":[{\"user_name\":[{\"modify\":[{\"name\":\"Ann\"}]}]}],\"cmn\":[{\"server_time\":5}]}\n{\"inviteid\":7}";
  SendConnect();
  EXPECT_EQ(busyCount, 1);
  ASSERT_TRUE(Settles());
  EXPECT_THAT(events, ElementsAre("diff Ann", "success 7", "unlocked", "unlocked", "free"));
  EXPECT_EQ(client->commonData()->server_time, 5);

  // A refused request may have changed something too.
  events.clear();
  // Puts a refusal in front of `cmn` and leaves the changes: they are still applied before the
  // owner is told. The common data is empty afterwards although the reply brings some.
  rest.replace(rest.find("\"cmn\""), 5, "\"wrn\":[{\"err_no\":-10050000,\"err_str\":\"no room\"}],\"cmn\"");
  SendConnect();
  ASSERT_TRUE(Settles());
  EXPECT_THAT(events, ElementsAre("diff Ann", "warning -10050000 no room", "unlocked", "unlocked", "free"));
  EXPECT_FALSE(client->commonData());
  EXPECT_THAT(screens.messages, IsEmpty());
}

TEST_F(SocialsvClientTest, EveryKindOfMethodTravelsInItsForm) {
  int replies = 0;
  // Data counts 1 and null 100. Of the three requests with a callback only Connect gets data, so
  // the sum is 1 + 100 + 100 = 201; GetHome2 goes out without callbacks.
  auto count = [&](auto data) { replies += data ? 1 : 100; };
  proto::ChangeUserNameSendData name;
  // The line break must be escaped in the JSON, as a bare one separates the header from the data.
  name.name = "a\nb";
  SocialsvProtoGen::Send(proto::ConnectSendData(), {client.get(), count});
  SocialsvProtoGen::Send(proto::CancelComebackBattleSendData(), {client.get(), count});
  SocialsvProtoGen::Send(name, {client.get(), count});
  SocialsvProtoGen::Send(proto::GetHome2SendData());
  ASSERT_TRUE(Settles());
  EXPECT_EQ(replies, 201);

  // All four waited from one frame on; each carries the counters of the reply before it.
  std::vector<std::string> sent;
  for (const Asked& asked : TakeAsked()) sent.push_back(asked.path + " " + asked.body);
  const std::string counters = "{\"sv\":[{\"cv\":\"v\",\"rc\":";
  EXPECT_THAT(sent, ElementsAre("/api/Connect {\"sv\":[],\"cmn\":[]}\n",
                                "/api/CancelComebackBattle " + counters + "1,\"rf\":0}],\"cmn\":[]}\n",
                                "/api/ChangeUserName " + counters + "2,\"rf\":0}],\"cmn\":[]}\n{\"name\":\"a\\nb\"}",
                                "/api/GetHome2 " + counters + "3,\"rf\":0}],\"cmn\":[]}\n"));
}

TEST_F(SocialsvClientTest, NothingIsCarriedOutTwiceWhateverTheLineDoes) {
  // The first request of a session carries no counters, so its repeat could not be told from it.
  // This one fetches them.
  SendConnect();
  ASSERT_TRUE(Settles());
  for (Fault fault : {Fault::LostBefore, Fault::LostAfter, Fault::Half, Fault::Gateway, Fault::Garbage}) {
    // One or three faults are covered by the client's own three repeats. Four use these up, and
    // the player is asked.
    for (int times : {1, 3, 4}) {
      SCOPED_TRACE(testing::Message() << "fault " << int(fault) << ", " << times << " times");
      events.clear();
      screens.messages.clear();
      carriedOut = 0;
      faults.assign(times, fault);
      // The second may not start until the first is over. Each is to be carried out once however
      // often it was sent, so `carriedOut` must end at 2.
      SendConnect();
      SendConnect();
      ASSERT_TRUE(Reaches([&] { return !client->isBusy() || !screens.messages.empty(); }));
      EXPECT_EQ(screens.messages.size(), times > 3 ? 1u : 0u);
      if (times > 3) {
        EXPECT_TRUE(screens.isBattlePaused);
        EXPECT_THAT(events, IsEmpty()) << "the second waits for the player too";
        screens.answer(true);
        EXPECT_FALSE(screens.isBattlePaused);
      }
      ASSERT_TRUE(Settles());
      EXPECT_EQ(carriedOut, 2);
      EXPECT_THAT(events, ElementsAre("success 7", "unlocked", "unlocked", "free", "success 7", "unlocked", "unlocked",
                                      "free"));
      EXPECT_EQ(busyCount, 0);
    }
  }
}

TEST_F(SocialsvClientTest, SilenceIsThePlayersToDecide) {
  SendConnect();
  ASSERT_TRUE(Settles());
  // ClearUndecided() is called before the time-out to show that it leaves a request under way
  // alone. The clock moves by 30, the whole time-out, only after the server has been asked.
  auto sendIntoSilence = [&] {
    TakeAsked();
    faults = {Fault::Silence};
    SendConnect();
    ASSERT_TRUE(Reaches([&] { return TakeAsked().size() > 0; }));
    http->ClearUndecided(); // not yet
    clock.Pass(30);
  };
  carriedOut = 0;
  sendIntoSilence();
  ASSERT_TRUE(Reaches([&] { return !screens.messages.empty(); }));
  EXPECT_THAT(screens.messages, ElementsAre("system 2"));
  screens.answer(true);
  ASSERT_TRUE(Settles());
  // The silent server did carry out the first try. The repeat has the same counter and is
  // recognised, so the count stays 1.
  EXPECT_EQ(carriedOut, 1);

  sendIntoSilence();
  ASSERT_TRUE(Reaches([&] { return screens.messages.size() == 2; }));
  screens.answer(false);
  EXPECT_EQ(screens.resets, 1);
  // Declining asks for the reset but does not end the request: it keeps its locks and the client
  // stays busy until ClearUndecided() gives it up.
  EXPECT_TRUE(client->isBusy());
  http->ClearUndecided();
  EXPECT_FALSE(client->isBusy());
  EXPECT_EQ(busyCount, 0);
  EXPECT_EQ(locks, 0);
}

TEST_F(SocialsvClientTest, QuietRequestsKeepNobodyWaiting) {
  log.Allow("a reply can't be read");
  const auto poll = [this](const std::string& name, const std::string& by = "") {
    proto::ChangeUserNameSendData request;
    request.name = name;
    const auto heard = [this, said = by.empty() ? name : by](auto...) { events.push_back(said); };
    SocialsvProtoGen::SendQuietly(request, {client.get(), heard}, {client.get(), heard});
  };
  const auto free = [this] { return IsIdle(); };
  poll("first");
  poll("second", "who asked before");
  // An equal quiet request that still waits is replaced: only the later owner hears, so the six
  // events below have one entry for the two.
  poll("second", "who asks now");
  SendConnect();
  EXPECT_EQ(busyCount, 1) << "for the player's own alone";
  ASSERT_TRUE(Settles());
  EXPECT_EQ(events.front(), "success 7") << "it overtakes them";
  ASSERT_TRUE(Reaches([&] { return events.size() == 6; }));
  EXPECT_THAT(events, ElementsAre("success 7", "unlocked", "unlocked", "free", "first", "who asks now"));

  // A refusal and an error: the player hears of neither.
  const std::string usual = std::exchange(rest, "\"wrn\":[{\"err_no\":-5}]}\n");
  events.clear();
  poll("refused");
  ASSERT_TRUE(Reaches([&] { return events.size() == 1; }));
  rest = "broken";
  poll("broken");
  ASSERT_TRUE(Reaches([&] { return events.size() == 2; }));
  EXPECT_THAT(screens.messages, IsEmpty());
  rest = usual;

  // A broken line: it goes out again later, or before what the player sends. Only that one asks them.
  faults.assign(4, Fault::LostAfter);
  carriedOut = 0;
  poll("late");
  const auto losses = [this] { // that the client has heard of
    size_t count = 0;
    for (size_t at = 0; (at = log.entries.find("on disconnection", at)) != std::string::npos; at++) count++;
    return count;
  };
  ASSERT_TRUE(Reaches([&] { return losses() == 4; }));
  for (int i = 0; i < 5; i++) world.Frame();
  EXPECT_FALSE(client->isBusy());
  EXPECT_THAT(screens.messages, IsEmpty());
  faults.assign(4, Fault::LostBefore);
  // Now the player waits behind the quiet request, so further losses bring up the message. "late"
  // comes before "success 7" below, as the lost request is settled first.
  SendConnect();
  ASSERT_TRUE(Reaches([&] { return !screens.messages.empty(); }));
  screens.answer(true);
  ASSERT_TRUE(Settles());
  EXPECT_EQ(carriedOut, 2) << "each of them once";
  EXPECT_THAT(events, ElementsAre("refused", "broken", "late", "success 7", "unlocked", "unlocked", "free"));
  EXPECT_TRUE(Reaches(free));
}

TEST_F(SocialsvClientTest, AnythingElseIsAnErrorThatIsShown) {
  log.Allow("a reply can't be read");
  const std::string good = "{\"sv\":[]}\n";
  // These reach the player as a message and neither callback of the request. A reply needs both
  // lines: `good` alone has a header but no data, and fails just as `null` for data does. The
  // locks are released and the pages freed all the same.
  struct Case {
    std::string reply, message;
  } cases[] = {
      {Reply("{\"err_no\":-100,\"err_str\":\"closed\"}", "", "405 Maintenance"), "system 1: closed"},
      {Reply("{\"err_no\":-100,\"err_str\":\"closed\",\"is_simple\":[0]}", "", "405 Maintenance"), "closed"},
      {Reply("{\"err_no\":", "", "405 Maintenance"), "system 1: "},
      {Reply("on fire", "", "500 Oh"), "system 1: on fire"},
      {Reply("", "Location: http://example.invalid/\r\n", "307 Moved"), "system 1"},
      {Reply(""), "system 1: Response empty."},
      {Reply("<html>"), "system 1: BodyHeaderReceiveData Parse Error."},
      {Reply("null\n{}"), "system 1: BodyHeaderReceiveData Parse Error."},
      {Reply("\n{}"), "system 1: BodyHeaderReceiveData Parse Error."},
      {Reply(good), "system 1: "},
      {Reply("{\"sv\":[]}"), "system 1: "},
      {Reply(good + "{\"inviteid\":"), "system 1: "},
      {Reply(good + "null"), "system 1: "},
  };
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.reply);
    events.clear();
    screens.messages.clear();
    screens.resets = 0;
    answer = [&](const Asked&) { return wanted.reply; };
    SendConnect();
    ASSERT_TRUE(Settles());
    EXPECT_THAT(screens.messages, ElementsAre(HasSubstr(wanted.message)));
    EXPECT_THAT(events, ElementsAre("unlocked", "unlocked", "free"));
    screens.close();
    EXPECT_EQ(screens.resets, 1);
  }
  EXPECT_EQ(busyCount, 0);
}

TEST_F(SocialsvClientTest, RequestsThatAreGivenUpLeaveNoLock) {
  SendConnect();
  SendConnect();
  // Both requests are dropped inside this call, without a frame, which is why the counts can be
  // checked at once.
  client->ChangeHost("key 2", server.Address("/other"));
  EXPECT_FALSE(client->isBusy());
  EXPECT_EQ(locks, 0);
  EXPECT_EQ(busyCount, 0);

  SendConnect();
  world.Frame();
  EXPECT_TRUE(http->isBusy());
  engine::DestroyNow(http);
  EXPECT_EQ(locks, 0);
  client.reset();
  SendConnect(); // nobody transmits
  EXPECT_EQ(locks, 0);
}

TEST_F(SocialsvClientTest, PagesFreedByANewSessionSpeakToItsServer) {
  bool isHeld = true; // what the page does next
  const engine::Connection page = SocialsvProtoGen::onRecvCall.Connect({http, [&](int64_t, std::string_view, int) {
                                                                          // Runs inside ChangeHost(), as the old request is
                                                                          // given up. The exchange lets it send just once, or
                                                                          // each request that ends would start another.
                                                                          if (std::exchange(isHeld, false))
                                                                            SendConnect();
                                                                        }});
  SendConnect();
  client->ChangeHost("key 2", server.Address("/other"));
  ASSERT_TRUE(Settles());
  const std::vector<Asked> asked = TakeAsked();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_EQ(asked[0].path, "/other/Connect");
  EXPECT_THAT(asked[0].head, HasSubstr("Cookie: sk=key 2"));
}

// Whoever hears a part of a reply may start the game anew, which ends the client and the transport at once.
TEST_F(SocialsvClientTest, MayEndWhileAReplyIsHandled) {
  log.Allow("a reply can't be read");
  const std::string changes = "\"diff\":[{\"user_name\":[{}]}],";
  const std::string refusal = "\"wrn\":[{\"err_no\":-5}],";
  const std::string others = "\"cmn\":[{}]}\n{}";
  struct Case {
    const char* hearer;
    std::string reply;
  } cases[] = {{"changes", changes + others}, {"result", others},       {"success", others},
               {"warning", refusal + others}, {"error", "\"cmn\":[]}"}, {"end", others}};
  engine::DestroyNow(http); // each case has its own
  for (const auto& [hearer, reply] : cases) {
    SCOPED_TRACE(hearer);
    rest = reply;
    // Owns the callbacks in place of the client, so that they don't hang on the object that a
    // hearer destroys.
    engine::Tracked page;
    http = &engine::SceneObject::Create("Resident").Add<HttpClient>();
    client = std::make_unique<SocialsvClient>("key", server.Address("/api"));
    const engine::Connection polling = world.onInput.Connect({client.get(), &SocialsvClient::Poll});
    int ends = 0;
    auto end = [&](std::string_view who) {
      // Giving up the request sent below can call the hearers again; the count keeps that from
      // starting a second end.
      if (who != hearer || ends++ > 0) return;
      SendConnect(); // waits, and is given up
      engine::DestroyNow(http);
      client.reset();
    };
    using Proto = SocialsvProtoGen;
    const engine::Connection hearers[] = {
        Proto::AddDiffResultReceiver<proto::DiffUserName>(&page, [&](const auto&) { end("changes"); }),
        Proto::onCommonResultRecvCall.Connect({&page, [&](const auto*) { end("result"); }}),
        Proto::onErrorRecvCall.Connect({&page, [&](int64_t, const std::string&, bool) { end("error"); }}),
        Proto::onRecvCall.Connect({&page, [&](int64_t, std::string_view, int) { end("end"); }})};
    Proto::Send(proto::ConnectSendData(), {&page, [&, lock = Lock()](auto) { end("success"); }},
                {&page, [&, lock = Lock()](int64_t, const std::string&) { end("warning"); }});
    ASSERT_TRUE(Reaches([&] { return ends > 0; }));
    world.Frame();
    EXPECT_EQ(locks, 0);
  }
}

TEST_F(SocialsvClientTest, KeepsTheSessionKeyFresh) {
  // Sends one request whose reply sets the cookie, then reads the key. Only a cookie named exactly
  // `sk` that has a value replaces it: `risk` merely ends in these letters, and an empty `sk`
  // would leave the session without a key.
  auto keyAfter = [&](const std::string& setCookie) {
    headers = setCookie.empty() ? "" : "Set-Cookie: " + setCookie + "\r\n";
    SendConnect();
    EXPECT_TRUE(Settles());
    return client->sessKey();
  };
  const std::string longKey(200, 'k');
  EXPECT_EQ(keyAfter(""), "key 1");
  EXPECT_EQ(keyAfter("sk=" + longKey + "; Path=/"), longKey);
  EXPECT_EQ(keyAfter("risk=high; Path=/"), longKey);
  EXPECT_EQ(keyAfter("sk=; Path=/"), longKey);
  const std::vector<Asked> asked = TakeAsked();
  EXPECT_THAT(asked[0].head, HasSubstr("\r\nCookie: sk=key 1\r\n"));
  EXPECT_THAT(asked[2].head, HasSubstr("\r\nCookie: sk=" + longKey + "\r\n"));

  // Cookies joined in one header are separated by commas, yet `expires` holds a comma too. Only
  // the first `=` splits name from value, hence "2=3".
  EXPECT_EQ(HttpCookieUtil::GetValue("a=1; Path=/, b=2=3; expires=Wed, 21 Oct 2026", "b"), "2=3");
  // `b=2` follows a semicolon and so is an attribute of `a`, not a cookie.
  EXPECT_EQ(HttpCookieUtil::GetValue("a=1; b=2, c", "b"), "");
}
