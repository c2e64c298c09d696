/*
 * Plays the login server, the account service and the social server on one port and follows a
 * player from the gate through the login to a session, a registration or a battle. Replies are
 * looked up by path in `replies`, so a test sets an entry, makes a call, waits with Settles() and
 * compares callbacks in `heard`, messages on the screens and requests at the server. Order
 * matters: the gate comes before the login, and the login supplies the social server's address and
 * key. The last test checks how the login code is stored and enciphered.
 */
#include <atomic>
#include <map>

#include "engine/files/Preferences.h"
#include "net/action/ActionsvClient.h"
#include "net/crypt/AES2.h"
#include "net/crypt/HttpAESCrypt.h"
#include "net/login/AuthCode.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"
#include "tests/net/NetworkTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// Login server, account service and social server behind one port, told apart by the path.
struct LoginsvClientTest : NetworkTest {
  // Tests of this fixture start with no stored code and one gate-in done, so `heard` already holds
  // "0 in" and the server's record one request.
  LoginsvClientTest() {
    AuthCode::Delete();
    settings.accountServiceTestAddress = server.Address("/accounts");
    answer = [this](const Asked& asked) {
      // A path without an entry gets an empty one here, which goes out as a reply with an empty
      // body. Whole HTTP replies and the hang-up mark are sent as they are and other texts
      // wrapped, but with `isEnciphered` set all texts under /api/ are enciphered and wrapped.
      const std::string& body = replies[asked.path];
      return asked.path.starts_with("/api/") && isEnciphered ? Reply(*HttpAESCrypt("shared").EncryptStringToBytes(body))
             : body.starts_with("HTTP/") || body == engine::LoopbackServer::HangUp ? body
                                                                                   : Reply(body);
    };
    replies["/php/gatein.php"] = R"({"res_code":0,"res_str":"in","patch_version":12,"resource_url":"gate/"})";
    replies["/php/login.php"] = R"({"res_code":0,"regist_ok":1,"sess_key":"first","auth_code":"mine","api_url":")" +
                                server.Address("/api") + "\"}";
    replies["/accounts/native/session"] = R"({"nativeSessionId":"native","sharedSecurityKey":"shared"})";
    // The social server's replies are two lines of JSON, a header and then the data.
    replies["/api/CreateAccount"] = "{}\n{}";
    replies["/api/Connect"] = "{}\n{\"inviteid\":7}";
    replies["/api/RegisterAccount"] = "{}\n{}";
    Handshake("php");
  }
  // Drops what waits while `heard` and `replies` still exist; the base class is destroyed after
  // them.
  ~LoginsvClientTest() override { http->ClearSend(); }

  // Results end up in `heard`.
  Pelmo::LoginsvClient::RecvCallback Hear() {
    // An empty text leaves two spaces in a row: code 0, no text and a registered account give "0
    // registered".
    return {network, [this](int32_t code, const std::string& text, bool isRegistered) {
              heard.push_back(std::to_string(code) + " " + text + (isRegistered ? " registered" : ""));
            }};
  }
  void Handshake(const std::string& path) {
    const std::string address = server.Address("");
    network->HandshakeLoginsv(path, "127.0.0.1", address.substr(address.rfind(':') + 1), "device", false, Hear(),
                              false);
    EXPECT_TRUE(Settles());
  }
  testing::AssertionResult Settles() {
    // The social client can hold requests that the HTTP client has not been given yet, so both
    // must be free. It is asked only if there is one.
    return Reaches([this] { return IsIdle() && !(Network::isValidSoc() && Network::isoc()->isBusy()); });
  }
  std::vector<std::string> TakePaths() {
    std::vector<std::string> paths;
    for (const Asked& asked : TakeAsked()) paths.push_back(asked.path);
    return paths;
  }
  Pelmo::LoginsvClient& Login() { return *Network::ilogin(); }

  std::map<std::string, std::string> replies; // by path
  bool isEnciphered = false;
  std::vector<std::string> heard;
  NetworkSettings settings;

 private:
  // Declared behind `settings`, so it is destroyed first and the settings outlive their use.
  engine::ScopedValue<NetworkSettings*> used_{NetworkSettings::replacement, &settings};
};

} // namespace

TEST_F(LoginsvClientTest, LeadsFromGateInToTheSocialServer) {
  EXPECT_THAT(heard, ElementsAre("0 in"));
  EXPECT_EQ(Login().patchVersion(), 12);
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  EXPECT_THAT(heard, ElementsAre("0 in", "0  registered"));
  EXPECT_EQ(Login().patchVersion(), 0) << "the login's counts, even when it is 0";
  EXPECT_EQ(Login().resourceUrl(), "gate/") << "the login said nothing of it";
  EXPECT_EQ(AuthCode::Get(), "mine");

  int inviteid = 0;
  const NetworkTmpl::ConnectCallback connected(network, [&](auto data) { inviteid = data->inviteid; });
  network->HandshakeSocialsv(nullptr, connected);
  ASSERT_TRUE(Settles());
  EXPECT_EQ(inviteid, 7);

  const std::vector<Asked> asked = TakeAsked();
  // Gate-in, login and Connect. A login with res_code 0 leads straight to Connect, whereas 1 puts
  // CreateAccount before it.
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(asked[0].body, R"({"market":2,"cl_ver":"1.0.1"})");
  EXPECT_THAT(asked[1].body, StartsWith(R"({"id":"","pw":"","auth_code":"","os":1,"carrier":0,"market":2,"lang":0,)"));
  EXPECT_THAT(asked[1].body, HasSubstr(R"("hash_token":"hHZ4KWQk5scBIJeCbDbgAdVZiRw=","is_first":1)"));
  EXPECT_THAT(asked[1].head, testing::Not(HasSubstr("Cookie")));
  EXPECT_EQ(asked[2].path, "/api/Connect");
  EXPECT_THAT(asked[2].head, HasSubstr("Cookie: sk=first"));

  // The session's key is the social server's alone.
  log.Allow("Response empty."); // nobody answers
  Login().TitleMenu("device", Hear(), true);
  ASSERT_TRUE(Settles());
  EXPECT_THAT(TakeAsked().at(0).head, testing::Not(HasSubstr("Cookie")));
}

TEST_F(LoginsvClientTest, NewAccountIsMadeUnderTheAccountServicesKey) {
  replies["/php/gatein.php"] = R"({"native_token":"token"})";
  std::string& login = replies["/php/login.php"];
  // The 13 characters `{"res_code":0` give way to a new start of the object; the rest of the
  // login's reply, with its session key and address, stays.
  login.replace(0, 13, R"({"res_code":1,"is_crypt":1,"auth_code_one_time_key":"once")");
  // Makes the next login gate in again, which is how the new `native_token` gets to the client.
  // The five requests checked below are gate-in, account session, login, CreateAccount and
  // Connect.
  Login().GateOut();
  TakePaths();
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  isEnciphered = true;
  bool isConnected = false;
  network->HandshakeSocialsv(std::make_shared<HttpAESCrypt>(Login().sharedSecurityKey),
                             {network, [&](auto data) { isConnected = data != nullptr; }});
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(isConnected);
  const std::vector<Asked> asked = TakeAsked();
  ASSERT_EQ(asked.size(), 5u);
  EXPECT_EQ(asked[1].body, R"({"UUID":"device","deviceType":2,"nativeToken":"token","nativeSessionId":null})");
  EXPECT_THAT(asked[2].body, HasSubstr(R"("native_session_id":"native")"));
  EXPECT_EQ(asked[3].path, "/api/CreateAccount");
  EXPECT_THAT(asked[3].head, testing::Not(HasSubstr("Cookie")));
  EXPECT_THAT(HttpAESCrypt("shared").DecryptBytesToString(asked[3].body),
              testing::Optional(HasSubstr(R"({"auth_code_one_time_key":"once"})")));
  EXPECT_EQ(asked[4].path, "/api/Connect");

  // Without that key the bodies would travel in the open.
  for (const char* failed : {"", "HTTP/1.1 500 Oh\r\nContent-Length: 1\r\n\r\nx", "{"}) {
    // An empty body, an error status and broken JSON all leave the login without a key. As its
    // reply has `is_crypt` set, it stops there: no session and no callback, just the message. The
    // key from the earlier login does not fill in.
    replies["/accounts/native/session"] = failed;
    heard.clear();
    screens.messages.clear();
    Login().GateOut();
    Login().Login("device", Hear());
    ASSERT_TRUE(Settles());
    EXPECT_FALSE(Login().logined());
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_THAT(screens.messages, ElementsAre("system 4: The account service has given no key."));
  }
  Login().Login("other device", Hear());
  EXPECT_EQ(screens.messages.back(), "system 4: BAD-0010");
}

TEST_F(LoginsvClientTest, GoesOnWhenTheAccountServiceKeepsSilent) {
  std::atomic<bool> isAsked = false;
  // `usual` is a copy of the former handler, taken before the assignment replaces it. For the
  // account service the empty string makes the server keep silent.
  answer = [&isAsked, usual = answer](const Asked& asked) {
    if (asked.path != "/accounts/native/session") return usual(asked);
    isAsked = true;
    return std::string();
  };
  replies["/php/gatein.php"] = R"({"native_token":"token"})";
  heard.clear();
  Login().GateOut();
  Login().Login("device", Hear());
  // The clock may move only once the account service has been asked; earlier, the time would pass
  // for another request or for none. The login then goes through without the shared key, as its
  // reply has no `is_crypt`.
  ASSERT_TRUE(Reaches([&] { return isAsked.load(); }));
  clock.Pass(http->timeoutTime);
  ASSERT_TRUE(Reaches([this] { return !heard.empty(); }));
  EXPECT_THAT(heard, ElementsAre("0  registered"));
}

TEST_F(LoginsvClientTest, ThePlayerHearsWhyThereIsNoSession) {
  replies["/php/login.php"].replace(0, 13, R"({"res_code":1)");
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  for (const char* refused : {"/api/CreateAccount", "/api/Connect"}) {
    SCOPED_TRACE(refused);
    const std::string usual = std::exchange(replies[refused], R"({"wrn":[{"err_no":-5,"err_str":"full"}]})");
    screens.messages.clear();
    int answers = 0;
    // A null answer counts 1 and a good one 100, so a sum of 1 proves that there was one callback
    // and that it brought no data.
    network->HandshakeSocialsv(nullptr, {network, [&answers](auto data) { answers += data ? 100 : 1; }});
    ASSERT_TRUE(Settles());
    EXPECT_EQ(answers, 1);
    EXPECT_THAT(screens.messages, ElementsAre("system 4: full"));
    // CreateAccount comes before Connect as res_code is 1, so it must work again for the next
    // round to get as far as Connect.
    replies[refused] = usual;
  }
}

TEST_F(LoginsvClientTest, GateInMaySendElsewhereUntilAnotherServerIsMeant) {
  replies["/php/gatein.php"] = "{\"login_url\":\"" + server.Address("/moved/") + "\"}";
  replies["/moved/gettitlemenu.php"] = "{\"native_tag_name\":\"tag\"}";
  Login().GateOut();
  TakePaths();
  Handshake("php");
  Handshake("php");
  Login().TitleMenu("device", Hear(), false);
  ASSERT_TRUE(Settles());
  Login().TitleMenu("device", Hear(), false);
  EXPECT_THAT(TakePaths(), ElementsAre("/php/gatein.php", "/moved/gettitlemenu.php"));
  EXPECT_EQ(Login().nativeTagName(), "tag");

  replies["/other/gatein.php"] = R"({"res_code":-100,"res_str":"closed"})";
  // Another path drops the address taken over from the first gate-in. This gate-in is refused with
  // -100, so the login tries it once more and, refused again, does not get to login.php.
  Handshake("other");
  heard.clear();
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  EXPECT_THAT(heard, ElementsAre("-100 closed"));
  EXPECT_THAT(TakePaths(), ElementsAre("/other/gatein.php", "/other/gatein.php"));
}

TEST_F(LoginsvClientTest, BackUpsNeedTheAccountService) {
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  heard.clear();
  TakePaths();
  Login().GavrinBackupTokenRegist("device", Hear());
  Login().IsBackupRegist("device", Hear());
  // Without a `native_token` from the gate both calls answer -1 with empty text before they
  // return, and nothing is sent.
  EXPECT_THAT(heard, ElementsAre("-1 ", "-1 "));
  EXPECT_TRUE(IsIdle());

  replies["/php/gatein.php"] = R"({"native_token":"token"})";
  // The first two replies pass on a session id that the next request must carry: native, then
  // second, then third. The id in the refund reply is not taken over.
  replies["/php/isbackupregist.php"] = R"({"is_backup_regist":1,"native_session_id":"second"})";
  replies["/php/getbackuptoken.php"] = R"({"backup_token":"opens","native_session_id":"third"})";
  replies["/php/getrefundinfo.php"] = R"({"res_str":"closing","native_session_id":"not taken over"})";
  Login().GateOut();
  Login().IsBackupRegist("device", Hear());
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(Login().isGetBackupRegist && Login().isBackupRegist);
  Login().GavrinBackupTokenRegist("device", Hear());
  ASSERT_TRUE(Settles());
  EXPECT_FALSE(Login().isGetBackupRegist);
  EXPECT_EQ(Login().backupToken, "opens");
  Login().ServiceClosed("device", Hear());
  ASSERT_TRUE(Settles());
  EXPECT_EQ(heard.back(), "0 closing");
  EXPECT_EQ(Login().nativeSessionId, "third");

  const std::vector<Asked> asked = TakeAsked();
  ASSERT_EQ(asked.size(), 5u); // the first two gate in
  EXPECT_EQ(asked[2].body, R"({"native_session_id":"native","session_key":"first"})");
  EXPECT_EQ(asked[3].body, R"({"market":2,"cl_ver":"1.0.1","native_session_id":"second","session_key":"first"})");
  EXPECT_EQ(asked[4].body, R"({"market":2,"cl_ver":"1.0.1","native_session_id":"third"})");
}

TEST_F(LoginsvClientTest, FailuresAreShownAndEndInANewStart) {
  log.Allow("a reply can't be read");
  // Messages are compared by their beginning. Three replies lead to system 17: err_no -409, one
  // particular err_str, and a bare -409 under status 500. Line breaks around a text are cut off,
  // those inside it kept. The two replies of over 1 << 20 = 1048576 characters check that a
  // message stays short.
  struct Case {
    std::string reply, message;
  } cases[] = {
      {R"({"err_no":-409,"err_str":"-409"})", "system 17"},
      {R"({"err_no":-1,"err_str":"Php500GavrinOtherTakeOver"})", "system 17"},
      {R"({"err_no":-1,"err_str":"\nno\nway\n"})", "system 4: no\nway"},
      {Reply("<html>" + std::string(1 << 20, 'x'), "", "503 Oh"), "system 4"},
      {Reply(std::string(1 << 20, 'x'), "", "500 Oh"), "system 4: xxx"},
      {Reply("-409", "", "500 Oh"), "system 17"},
      {"", "system 4: Response empty."},
      {"{", "system 4: "},
      {"null", "system 4: "},
      {"HTTP/1.1 502 Bad Gateway\r\nContent-Length: 0\r\n\r\n", "system 15"},
      {engine::LoopbackServer::HangUp, "system 16"},
  };
  heard.clear();
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.reply);
    screens.messages.clear();
    screens.resets = 0;
    const bool isError = wanted.reply.starts_with("{\"err");
    replies["/php/login.php"] = isError ? Reply(wanted.reply, "", "405 Refused") : wanted.reply;
    Login().Login("device", Hear());
    // Waits for the message and not for an idle client, since after a 502 or a hang-up the HTTP
    // client stays busy until ClearUndecided().
    ASSERT_TRUE(Reaches([&] { return !screens.messages.empty(); }));
    EXPECT_THAT(screens.messages, ElementsAre(StartsWith(wanted.message)));
    EXPECT_LT(screens.messages.front().size(), 1100u);
    screens.close();
    EXPECT_EQ(screens.resets, 1);
    http->ClearUndecided(); // as the reset does
  }
  EXPECT_THAT(heard, IsEmpty());

  // A readable reply with a negative res_code is no failure of the kind above: it goes to the
  // callback, and its text of over 5000 characters arrives uncut, markup included.
  const std::string closed = "<color=#ff0000>Closed</color> " + std::string(5000, 'x');
  replies["/php/login.php"] = "{\"res_code\":-100,\"res_str\":\"" + closed + "\"}";
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  EXPECT_THAT(heard, ElementsAre(HasSubstr(closed)));
}

// Account pages meet the keep-alive request, and each other.
TEST_F(LoginsvClientTest, RequestsWaitForTheirTurn) {
  replies["/php/gettitlemenu.php"] = "{}";
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  network->HandshakeSocialsv(nullptr, {});
  ASSERT_TRUE(Settles());
  TakePaths();
  heard.clear();
  network->ConnectSocialsv({});
  // The frame lets the keep-alive request go out first. The HTTP client takes one post at a time,
  // so the two calls below find it busy and must queue in their order instead of failing.
  world.Frame();
  Login().Login("device", Hear());
  Login().TitleMenu("device", Hear(), false);
  ASSERT_TRUE(Reaches([&] { return heard.size() == 2; }));
  EXPECT_THAT(TakePaths(), ElementsAre("/api/Connect", "/php/login.php", "/php/gettitlemenu.php"));
  EXPECT_THAT(screens.messages, IsEmpty());
}

TEST_F(LoginsvClientTest, RegistersTheAccountWithBothServers) {
  Login().Login("device", Hear());
  ASSERT_TRUE(Settles());
  network->HandshakeSocialsv(nullptr, {});
  ASSERT_TRUE(Settles());
  // The social server is asked only with a one-time key. In the second and third case its reply
  // would start with a blank header line, which can't be read, so the lack of a message about it
  // shows that it was left alone.
  struct Case {
    std::string login, social;
    int successes;
    std::vector<std::string> messages;
  } cases[] = {
      {R"({"register_one_time_key":"once"})", "{}", 1, {}},
      {R"({"register_one_time_key":""})", "", 1, {}},
      {R"({"res_code":-501})", "", 0, {"system 4: -501"}},
      {R"({"register_one_time_key":"once"})", R"({"wrn":[{"err_no":-5,"err_str":"taken"}]})", 0, {"system 4: taken"}},
  };
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.login + wanted.social);
    screens.messages.clear();
    replies["/php/register.php"] = wanted.login;
    replies["/api/RegisterAccount"] = wanted.social + "\n{}";
    int successes = 0;
    network->RegisterAccount({network, [&] { successes++; }}, "name", "password");
    ASSERT_TRUE(Settles());
    EXPECT_EQ(successes, wanted.successes);
    EXPECT_EQ(screens.messages, wanted.messages);
  }
  EXPECT_FALSE(log.Has("password"));
}

TEST_F(LoginsvClientTest, BattlesConnectToAServerOrToNone) {
  EXPECT_FALSE(Network::isValidAct());
  network->HandshakeActionsvOffline();
  EXPECT_TRUE(Network::iact()->offlineMode);
  Pelmo::ActionsvClient* client = Network::iact();

  int answers = 0;
  bool isConnected = false;
  const std::string address = server.Address("");
  auto hear = [&](bool success) { answers++, isConnected = success; };
  network->HandshakeActionsv("127.0.0.1", std::stoi(address.substr(address.rfind(':') + 1)), nullptr, {network, hear});
  ASSERT_TRUE(Reaches([&] { return answers == 1; }));
  EXPECT_TRUE(isConnected);
  EXPECT_TRUE(Network::isConnectedAct());
  EXPECT_EQ(Network::iact(), client);

  // Nobody answers the pings; the battle hears of it after one more than it bears.
  int losses = 0;
  client->CommonHandler.onPingContinuousLoss = {network, [&] {
                                                  losses++;
                                                  engine::DestroyNow(network); // as a new start of the game does
                                                }};
  // Each round passes 15, so three rounds without an answer are borne and the fourth, at 60, is
  // reported. The handler ends the network while the client is calling it, so `client` must not be
  // used after this loop.
  for (int i = 0; i < 4; i++) {
    EXPECT_EQ(losses, 0);
    clock.Pass(15);
    world.Frame();
  }
  EXPECT_EQ(losses, 1);
  EXPECT_FALSE(Network::isValidAct());
}

TEST(AuthCode, TheFirstStaysAndIsNotReadable) {
  engine::KeepFilesBelow(testing::TempDir() + "network_test");
  AuthCode::Delete();
  AuthCode::Set("first code");
  AuthCode::Set("second code");
  EXPECT_EQ(AuthCode::Get(), "first code");
  AuthCode::Delete();
  EXPECT_FALSE(AuthCode::HasKey());
  EXPECT_EQ(AuthCode::Get(), "");

  // 44 and 88 characters are the Base64 lengths of 32 and 64 bytes: text that fills a block
  // exactly gets no padding block, and one byte more fills up a second block.
  const std::string block(32, 'x');
  EXPECT_EQ(AES2::EncryptRJ256(block).size(), 44u);
  EXPECT_EQ(AES2::EncryptRJ256(block + "x").size(), 88u);
  for (const std::string& text : {std::string(), std::string("\u3042"), block, block + "x"}) {
    EXPECT_EQ(AES2::EncryptRJ256(text), AES2::EncryptRJ256(text));
    EXPECT_EQ(AES2::DecryptRJ256(AES2::EncryptRJ256(text)), text);
  }
  EXPECT_EQ(AES2::DecryptRJ256("not enciphered"), "");
  engine::KeepFilesBelow("");
}
