/*
 * Runs the client's own network code against servers in the same process and checks both what the
 * client was told and what it holds afterwards. A test logs in, mostly through PlayAsNewUser, then
 * calls methods with Send, whose text begins with the outcome, and reads the client's tables
 * through Mine. Order changes how the servers behave, such as faults, clock or cipher, and Restart
 * begins them anew from their options and state file. Where the client would never send such a
 * request, Ask posts raw text to an address instead. Several tests repeat, cut off or delay
 * requests to prove that each takes effect once.
 */
#include "tests/servers/LocalServersTest.h"

#include "engine/files/Files.h"
#include "net/action/ActionsvClient.h"
#include "records/Results.h"
#include "records/methods/EventGachas.h"
#include "records/methods/Home.h"
#include "records/methods/OfficeWork.h"
#include "records/methods/SocialMethods.h"
#include "records/methods/Story.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "tests/engine/files/FullDisk.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// What the player reads when the servers don't know the session or the login key. The cause itself
// goes to the log.
constexpr const char* playsElsewhere = "別のウィンドウか端末で";

} // namespace

TEST_F(LocalServersTest, NewPlayerStartsAndGoesOnTomorrow) {
  auto connected = LogIn();
  ASSERT_TRUE(connected);
  EXPECT_EQ(connected->do_create_user, 1);
  EXPECT_EQ(connected->tutorial_download_idx, 0) << "the prologue's data comes first";
  EXPECT_EQ(Network::ilogin()->patchVersion(), 1);
  // The login alone makes an account but no user, so other methods are refused until CreateUser
  // has run.
  EXPECT_THAT(Send(proto::GetHomeSendData()), HasSubstr("CreateUser comes first"));
  EXPECT_EQ(Send(proto::CreateUserSendData()), "success{}");
  Sync();
  EXPECT_EQ(Mine().user()->userid, connected->hand_shake.userid);
  EXPECT_EQ(Mine().user_money()[0]->num, 1000);
  EXPECT_EQ(Mine().server_const()->date_change_hour, 5);
  EXPECT_EQ(Mine().user_item().FindIndexByKeys(3), -1) << "a del list takes it back";
  EXPECT_GT(Network::isoc()->commonData()->server_time, 0);

  EXPECT_THAT(Send(proto::ChangeUserNameSendData{""}), HasSubstr("warning -10020000"));
  EXPECT_THAT(Send(proto::ChangeUserNameSendData{"十一文字のとても長い名前"}), HasSubstr("warning -10020002"));
  // The two refused names leave the tutorial where it was; the accepted one moves it from 0 to 1.
  EXPECT_EQ(Mine().user_tutorial()->play_tutorial_idx, 0);
  EXPECT_EQ(Send(proto::ChangeUserNameSendData{"None"}), "success{}");
  EXPECT_EQ(Mine().user_tutorial()->play_tutorial_idx, 1);
  EXPECT_EQ(Send(proto::ChangeUserSexSendData{Sex::Female}), "success{}");
  EXPECT_EQ(Mine().user_name()->name, "None");
  EXPECT_EQ(Mine().user()->sex, Sex::Female);

  // The session outlives a server that was down.
  Restart();
  SocialsvClient& client = *Network::isoc();
  // The client keeps its session key and learns the address of the restarted servers. That GetHome
  // succeeds without a login shows that sessions are kept across a restart.
  client.ChangeHost(client.sessKey(), servers->Where().social);
  EXPECT_EQ(Send(proto::GetHomeSendData()), "success{}");

  const int32_t userid = connected->hand_shake.userid;
  connected = LogIn();
  ASSERT_TRUE(connected);
  EXPECT_EQ(connected->do_create_user, 0);
  EXPECT_EQ(connected->hand_shake.userid, userid);
  EXPECT_EQ(Send(proto::GetUserSendData()), "success{}");
  Sync();
  EXPECT_EQ(Mine().user_name()->name, "None");

  // The account still exists, but the client no longer has the code that proves it is its own, so
  // the login fails with -206. Another device isn't known yet and gets a key for a new account.
  AuthCode::Delete();
  EXPECT_FALSE(LogIn());
  EXPECT_THAT(result, HasSubstr("-206"));
  ASSERT_TRUE(LogIn("another device"));
  EXPECT_NE(Network::ilogin()->authCodeOneTimeKey(), "");
}

TEST_F(LocalServersTest, WhoIsNotLetInFindsThePagesThatTellWhy) {
  Order(R"({"faults":[{"at":"gatein.php","error":-100,"times":2}]})");
  EXPECT_FALSE(LogIn());
  EXPECT_THAT(result, HasSubstr("-100"));
  // The refusal must carry the address of the web pages, since the client has no other reply to
  // take it from.
  EXPECT_EQ(Network::ilogin()->webUrl(), servers->Where().web);
}

TEST_F(LocalServersTest, AGrownPlayerIsThereFromTheStart) {
  options.grown = true;
  // The option is read when the servers start, hence the restart before the login.
  Restart();
  const auto connected = LogIn();
  ASSERT_TRUE(connected);
  EXPECT_EQ(connected->do_create_user, 0);
  EXPECT_EQ(connected->tutorial_download_idx, 1);
  Sync();
  EXPECT_EQ(Mine().user()->userid, connected->hand_shake.userid);
  EXPECT_EQ(Mine().user_rune().Count(), 880);
  const auto stamina = Mine().user_limited_point().Find(LimitedPointType::Stamina, 0);
  ASSERT_TRUE(stamina);
  // The time is widened before the subtraction, so that one in the past would give a negative
  // number and not wrap. The next point must be due within a minute of the server's present, which
  // a time copied unchanged from stored data would miss.
  const int64_t wait = int64_t{stamina->point_next_time} - Network::isoc()->commonData()->server_time;
  EXPECT_THAT(wait, testing::AllOf(testing::Gt(0), testing::Le(60))) << "times are told for now";
}

TEST_F(LocalServersTest, WhatComesBackDoesSoThoughNobodySpendsIt) {
  PlayAsNewUser();
  const auto point = [](LimitedPointType type) { return Mine().user_limited_point().Find(type, 0)->point; };
  EXPECT_EQ(point(LimitedPointType::OfficeRoomStaminaNormal), 0);
  // 43200 seconds are 12 hours or 720 minutes, and 720 / 24 = 30 points. Active asks for nothing
  // itself, but its reply brings the points that have grown meanwhile.
  Order(R"({"clock": 43200})");
  EXPECT_EQ(Send(proto::ActiveSendData()), "success{}");
  EXPECT_EQ(point(LimitedPointType::OfficeRoomStaminaNormal), 30) << "one every 24 minutes";
  EXPECT_EQ(Send(proto::ReceiveOfficeRoomStaminaSendData()), "success{}");
  EXPECT_GT(point(LimitedPointType::Stamina), 50) << "the office has made some";
}

TEST_F(LocalServersTest, StoriesTellWhatWaitsInThem) {
  PlayAsNewUser();
  constexpr int32_t first = 100010101, event = 1, boss = 400010301;
  // Returns null when the request is refused, because the callback then isn't called with data.
  // The callback writes to a local variable, so Settles has to finish the exchange before the
  // lambda returns.
  const auto detail = [&](int32_t storyid) {
    std::shared_ptr<proto::GetStoryDetailReceiveData> told;
    SocialsvProtoGen::Send(proto::GetStoryDetailSendData{storyid},
                           {network, [&](std::shared_ptr<proto::GetStoryDetailReceiveData> data) { told = data; }});
    EXPECT_TRUE(Settles());
    return told;
  };
  const auto battle = detail(first);
  ASSERT_TRUE(battle);
  ASSERT_FALSE(battle->enemies.empty());
  EXPECT_EQ(battle->enemies[0].name, "名前のない影") << "the story hasn't told yet who that is";
  EXPECT_EQ(battle->subgoal_rewards.size(), 3u);
  EXPECT_FALSE(battle->offer_detail.normal_offer_name_list.empty());
  EXPECT_EQ(battle->is_skip, 0);
  EXPECT_FALSE(detail(boss)) << "it is closed";

  // A player who has had no tickets yet has no entry for them, which counts as 0.
  const auto tickets = [] {
    const auto money = Mine().user_money().Find(RewardType::MoneyEventBossTicket, event);
    return money ? money->num : 0;
  };
  // The first visit to the event's page has two effects that are checked: it gives the day's 3
  // tickets, and it opens the boss story that was closed above. The second visit must add nothing.
  EXPECT_EQ(Send(proto::GetEventStoryTopSendData{event}), "success{}");
  EXPECT_EQ(tickets(), 3);
  EXPECT_EQ(Send(proto::GetEventStoryTopSendData{event}), "success{}");
  EXPECT_EQ(tickets(), 3) << "once a day";
  EXPECT_TRUE(detail(boss));
  EXPECT_THAT(Send(proto::GetEventStoryTopSendData{99}), StartsWith("warning -10140000"));

  EXPECT_EQ(Send(proto::OpenStoryMainSeriesSendData{StoryMainSeriesType(1)}), "success{}");
  EXPECT_EQ(Mine().user_flag().Find(FlagType::StoryMainSeriesOpen, 0)->flag, 2);
  EXPECT_THAT(Send(proto::OpenStoryMainSeriesSendData{StoryMainSeriesType(9)}), StartsWith("warning -10110001"));
}

TEST_F(LocalServersTest, MethodsWithoutFunctionGiveTheirSampleOrSayThatThereIsNone) {
  PlayAsNewUser();
  EXPECT_EQ(Send(proto::ActiveSendData()), "success{}");
  EXPECT_THAT(Send(proto::SearchUserSendData{5}), HasSubstr("SearchUser: the server has no answer"));
  EXPECT_THAT(Send(proto::AdminCmdSendData{"win"}), HasSubstr("warning -1 AdminCmd: ")) << "nothing was done";

  // Each sample belongs to a method and can be read.
  for (const std::string& file : engine::ListFiles(options.content + "/replies")) {
    // The method's name is the part before the first dot; without a dot it is the whole file name.
    // A sample whose name fits no method would otherwise lie there unnoticed.
    const std::string method = file.substr(0, file.find('.'));
    const auto named = std::ranges::find(proto::socialMethods, method, &proto::SocialMethod::name);
    ASSERT_NE(named, proto::socialMethods.end()) << file;
  }
  EXPECT_EQ(Send(proto::GetHomeSendData()), "success{}");
  EXPECT_EQ(Send(proto::GetHome2SendData()), "success{}");
  EXPECT_EQ(Send(proto::ShowPushOptionSendData()), "success{}");
}

TEST_F(LocalServersTest, MisbehavesAsTold) {
  log.Allow("The server was told to fail.");
  PlayAsNewUser();
  // The fault is a piece of JSON that is set into the order below. The outcome is what the client
  // reports, and the name is what it holds afterwards. It tells a warning, where the method was
  // still carried out, from a refusal, where it wasn't.
  struct Case {
    std::string fault, outcome, name;
  } cases[] = {
      // The client helps itself.
      {R"("late":0.01)", "success{}", "new"},
      {R"("gzip":true)", "success{}", "new"},
      {R"("new_cookie":true)", "success{}", "new"},
      {R"("lost":true,"times":3)", "success{}", "new"},
      {R"("status":502,"times":3)", "success{}", "new"},
      {R"("hangup":true,"times":3)", "success{}", "new"},
      {R"("half":true,"new_cookie":true)", "success{}", "new"},
      // The player hears of it.
      {R"("warning":-5)", "warning -5 The server was told to warn.{}", "new"},
      {R"("refuse":-5)", "warning -5 The server was told to refuse this.{}", "old"},
      {R"("error":-100)", R"({ "system 1: The server was told to refuse this." })", "old"},
      {R"("status":500)", R"({ "system 1: The server was told to fail." })", "old"},
      {R"("megabytes":40)", R"({ "system 1: The reply is too long" })", "old"},
      {R"("lost":true,"times":4)", R"({ "system 3" })", "old"},
      {R"("silent":true)", R"({ "system 2" })", "old"},
  };
  // The client tries again three times: a reply lost 3 times arrives at the fourth attempt, while
  // one lost 4 times ends in an error. Status 502 is repeated in the same way, but 500 is reported
  // at once.
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.fault);
    // The fault of the case before must be used up by now, otherwise this call would meet it. That
    // is so because a fault without a number of times strikes once.
    ASSERT_EQ(Send(proto::ChangeUserNameSendData{"old"}), "success{}");
    // Only the silent server is waited for until the time runs out, so only that case gets a short
    // limit. The others keep 30 seconds, lest a slow machine turn them into timeouts.
    http->timeoutTime = wanted.fault.starts_with("\"silent") ? 0.05f : 30;
    Order(R"({"faults":[{"at":"ChangeUserName",)" + wanted.fault + "}]}");
    EXPECT_EQ(Send(proto::ChangeUserNameSendData{"new"}), wanted.outcome);
    EXPECT_EQ(Mine().user_name()->name, wanted.name);
    // A failed request would otherwise remain in the client and disturb the next case.
    http->ClearSend();
    screens.close = {};
  }
}

TEST_F(LocalServersTest, FaultsMayLast) {
  PlayAsNewUser();
  // Calls two methods in turn, twice, and keeps the first letter of each outcome: s for success, w
  // for warning. One run gives four letters.
  const auto outcomes = [this] {
    std::string all;
    for (int i = 0; i < 2; i++) {
      all += Send(proto::GetHome2SendData()).front();
      all += Send(proto::ChangeUserNameSendData{"new"}).front();
    }
    return all;
  };
  Order(R"({"faults":[{"at":"social","refuse":-1,"each":true}]})");
  EXPECT_EQ(outcomes(), "wwss") << "each method once";
  // Counted over both methods together, requests 3 and 6 of the eight are refused. Each order
  // begins the count again.
  Order(R"({"faults":[{"at":"social","refuse":-1,"every":3}]})");
  EXPECT_EQ(outcomes() + outcomes(), "sswsswss");
  // Now each method has its own count. GetHome2 has places 1, 3, 5 and 7, ChangeUserName 2, 4, 6
  // and 8, so their third calls are the fifth and sixth letters.
  Order(R"({"faults":[{"at":"social","refuse":-1,"each":true,"every":3}]})");
  EXPECT_EQ(outcomes() + outcomes(), "sssswwss");
  Order(R"({"faults":[]})");
  EXPECT_EQ(outcomes(), "ssss");
}

TEST_F(LocalServersTest, TheServersMayLiveInAnotherTime) {
  PlayAsNewUser();
  const int32_t before = Network::isoc()->commonData()->server_time;
  // 864000 seconds are ten days. The time told to the client moves, and so do the missions: one of
  // a day must end after the new present, not after the old one.
  Order(R"({"clock":864000})");
  EXPECT_EQ(Send(proto::ActiveSendData()), "success{}");
  EXPECT_GE(Network::isoc()->commonData()->server_time, before + 864000);
  EXPECT_GT(Mine().user_mission().Find(100000001)->end_time, before + 864000) << "a mission of that day";
}

TEST_F(LocalServersTest, PlayersSurviveADamagedFile) {
  PlayAsNewUser();
  EXPECT_EQ(Send(proto::ChangeUserNameSendData{"Mira"}), "success{}");
  EXPECT_THROW(servers::LocalServers{options}, std::runtime_error) << "two would overwrite each other's players";
  log.Allow("File too large");
  // The limit is the size to which files may grow. Without one the damaged file can be kept; with
  // 0 nothing can be written at all, and the servers must start nevertheless.
  for (const rlim_t room : {RLIM_INFINITY, rlim_t(0)}) {
    // The running servers hold the state file and have to end before it is cut to its first 1000
    // bytes.
    servers.reset();
    engine::WriteFile(options.state, engine::ReadFile(options.state)->substr(0, 1000));
    {
      const FullDisk disk(room);
      Restart();
    }
    EXPECT_TRUE(log.Has("the damaged file lies beside it"));
    // The second start happens with room on the disk again. It must find the player as well, even
    // when the first start couldn't write anything.
    Restart(); // nothing has changed meanwhile
    const auto connected = LogIn();
    ASSERT_TRUE(connected);
    EXPECT_EQ(connected->do_create_user, 0) << room;
  }
}

TEST_F(LocalServersTest, PlayersOutOfReachAreNotReplacedByTheirCopy) {
  PlayAsNewUser();
  servers.reset();
  log.Allow("Is a directory");
  // A folder in the file's place gives an error in reading, which differs from a damaged file.
  // Starting from the copy would then pass over players who may still be there, so the servers
  // have to refuse to start.
  ASSERT_TRUE(engine::DeleteFile(options.state) && engine::MakeFolder(options.state)); // nobody reads a folder
  EXPECT_THROW(Restart(), std::runtime_error);
  ASSERT_TRUE(engine::DeleteFolder(options.state));
  Restart();
}

TEST_F(LocalServersTest, NothingGoesOnThatCannotBeKept) {
  PlayAsNewUser();
  log.Allow("File too large");
  constexpr const char* disk = "ディスクに記録できません";
  {
    const FullDisk full;
    // The servers learn that the disk is full by failing to write this change. The change is still
    // answered with success, but from then on requests are turned away before they alter anything,
    // as the name Mira below shows.
    EXPECT_EQ(Send(proto::ChangeUserNameSendData{"Mira"}), "success{}") << "only then the servers know";
    EXPECT_THAT(Send(proto::ChangeUserNameSendData{"Rina"}), StartsWith(std::string("warning -1 ") + disk));
    EXPECT_EQ(Mine().user_name()->name, "Mira");
    // A header line and a record, as the client would write them. Making accounts is refused for
    // the same reason, though no session is involved.
    const std::string newAccount = "{\"sv\":[],\"cmn\":[]}\n{\"auth_code_one_time_key\":\"\"}";
    EXPECT_THAT(Ask(servers->Where().social + "/CreateAccount", "", "", newAccount), HasSubstr(disk));
    // Emptied so that the login's message is the only one in the list.
    screens.messages.clear();
    EXPECT_FALSE(LogIn());
    EXPECT_THAT(screens.messages, ElementsAre(HasSubstr(disk)));
  }
  ASSERT_TRUE(LogIn());
  EXPECT_EQ(Send(proto::ChangeUserNameSendData{"Rina"}), "success{}");
  // The name was accepted after the disk had room again; only the restart proves that it was also
  // written down.
  Restart();
  ASSERT_TRUE(LogIn());
  Sync();
  EXPECT_EQ(Mine().user_name()->name, "Rina");
}

TEST_F(LocalServersTest, WhoSaysNothingLocksNobodyOut) {
  const std::string& login = servers->Where().login;
  // The port is what follows the last colon of the address.
  const Pelmo::HostLookup place("127.0.0.1", std::stoi(login.substr(login.rfind(':') + 1)));
  std::vector<std::unique_ptr<Pelmo::TcpSocket>> idle;
  for (int i = 0; i < 300; i++) {
    // The sockets are kept in the list, so all 300 stay open and silent while the page is asked
    // for. The step after each lets the servers take it in before the next one comes.
    idle.push_back(std::make_unique<Pelmo::TcpSocket>(place.Addresses().front()));
    servers->Step(0);
  }
  EXPECT_THAT(Ask(servers->Where().web + "help/"), HasSubstr("<h1"));
}

TEST_F(LocalServersTest, NothingIsCarriedOutTwice) {
  ASSERT_TRUE(LogIn());
  // The method is carried out, but the connection ends before the reply, three times. The client's
  // repetitions must get the reply of the first run and not the complaint about an existing user,
  // which a new request does get below.
  Order(R"({"faults":[{"at":"CreateUser","hangup":true,"times":3}]})");
  EXPECT_EQ(Send(proto::CreateUserSendData()), "success{}");
  EXPECT_THAT(Send(proto::CreateUserSendData()), HasSubstr("there is a user already"));
}

TEST_F(LocalServersTest, ServersThatEndBeforeTheirReplyIsOutTakeNothingTwice) {
  PlayAsNewUser();
  const std::string& login = servers->Where().login;
  // The client repeats its request to the address it knows, so the restarted servers must listen
  // at the same port.
  options.port = std::stoi(login.substr(login.rfind(':') + 1));
  const int32_t gems = Mine().user()->paypoint_free, price = Mine().server_const()->stamina_heal_need_pay_point1;
  Order(R"({"faults":[{"at":"HealStaminaPayPoint","hangup":true}]})");
  bool isDone = false;
  // Sent without waiting for the end, unlike Send, because the servers have to be restarted
  // between the lost reply and the repetition.
  SocialsvProtoGen::Send(proto::HealStaminaPayPointSendData{price}, {network, [&](auto) { isDone = true; }});
  ASSERT_TRUE(Reaches([&] { return log.Has("disconnection"); }));
  // The new servers can know the request only from what the old ones wrote down. The payment and
  // the reply to it must therefore be kept together, or the repetition would cost the price again.
  Restart();
  EXPECT_TRUE(Reaches([&] { return isDone; }));
  EXPECT_EQ(Mine().user()->paypoint_free, gems - price) << "the client hears of it";
  EXPECT_EQ(Send(proto::ActiveSendData()), "success{}");
  Sync();
  EXPECT_EQ(Mine().user()->paypoint_free, gems - price);
}

TEST_F(LocalServersTest, ARequestThatArrivesAfterItsRepetitionIsRefused) {
  PlayAsNewUser();
  const int32_t gems = Mine().user()->paypoint_free, price = Mine().server_const()->stamina_heal_need_pay_point1;
  // Builds the request by hand, with the same count 70 in rc each time; rf is 1 for a repetition
  // and 0 for a first attempt. This makes an order of arrival possible that the client itself
  // can't be made to produce.
  const auto post = [&](const std::string& method, bool isRepeated, const std::string& record) {
    const std::string header = R"({"sv":[{"cv":"a","rc":70,"rf":)" + std::to_string(isRepeated) + R"(}],"cmn":[]})";
    return Ask(servers->Where().social + method, "Cookie", "sk=" + Network::isoc()->sessKey(), header + "\n" + record);
  };
  const std::string record = engine::ToJson(proto::HealStaminaPayPointSendData{price});
  EXPECT_THAT(post("/HealStaminaPayPoint", true, record), StartsWith("200"));
  EXPECT_THAT(post("/GetHome2", false, ""), StartsWith("200"));
  // The first attempt comes in after its repetition was carried out. Running it would take the
  // gems a second time, so it is refused, although another method at the same count was let
  // through.
  EXPECT_THAT(post("/HealStaminaPayPoint", false, record), HasSubstr("when the client repeated it"));
  for (int i = 0; i < 2; i++) EXPECT_THAT(post("/Active", false, ""), StartsWith("200")) << "that one may be given up";
  Sync();
  EXPECT_EQ(Mine().user()->paypoint_free, gems - price);

  // Who logs in again may be at the same count.
  ASSERT_TRUE(LogIn());
  EXPECT_THAT(post("/GetHome2", false, ""), StartsWith("200"));
}

TEST_F(LocalServersTest, WhoDeletesEverythingBeginsAnew) {
  PlayAsNewUser();
  const int32_t userid = Mine().user()->userid;
  const auto missions = Mine().user_mission().Count();
  // The method ends the very session it was called with. Its repetition must still find the reply,
  // or the client would be told of a failure after everything was deleted.
  Order(R"({"faults":[{"at":"DeletePlayData","hangup":true,"times":1}]})");
  EXPECT_EQ(Send(proto::DeletePlayDataSendData()), "success{}");
  EXPECT_THAT(Send(proto::GetHomeSendData()), HasSubstr(playsElsewhere));
  auto connected = LogIn();
  ASSERT_TRUE(connected);
  EXPECT_EQ(connected->do_create_user, 1);
  // DeletePlayData empties the player but leaves the account, so the userid stays. After
  // DeleteAccount below, the same device gets another one.
  EXPECT_EQ(connected->hand_shake.userid, userid);

  EXPECT_EQ(Send(proto::CreateUserSendData()), "success{}");
  Sync();
  EXPECT_EQ(Mine().user_mission().Count(), missions) << "also those of a day";
  EXPECT_EQ(Send(proto::DeleteAccountSendData()), "success{}");
  AuthCode::Delete();
  connected = LogIn();
  ASSERT_TRUE(connected);
  EXPECT_NE(connected->hand_shake.userid, userid);
}

TEST_F(LocalServersTest, ARefusalDoesNotTakeBackTheNewDay) {
  PlayAsNewUser();
  const auto logins = [] { return Mine().user_record().Find(RecordCountType::DailyLogin, 0)->record_total; };
  const auto before = logins();
  std::vector<std::string> notes;
  // The connection is kept in a variable for as long as notes are wanted.
  const auto listening =
      SocialsvProtoGen::onCommonResultRecvCall.Connect({network, [&](const proto::CommonResultReceiveData* data) {
                                                          notes.push_back(engine::ToJson(data->result_info));
                                                        }});
  clock.Pass(86400);
  // The first request of the new day is one that fails. The day's changes are made before the
  // method runs and must remain, so the login is counted even though the name is refused.
  EXPECT_THAT(Send(proto::ChangeUserNameSendData{""}), HasSubstr("warning"));
  EXPECT_EQ(logins(), before + 1);
  EXPECT_EQ(Send(proto::ActiveSendData()), "success{}");
  EXPECT_EQ(Send(proto::ActiveSendData()), "success{}");
  // Two notes and not three: the refused request gave none. The order to return home therefore
  // waits for the next success, and after that it isn't repeated.
  EXPECT_THAT(notes, ElementsAre(HasSubstr(R"("is_home_return":[1])"), "[]"));
}

TEST_F(LocalServersTest, CipherCoversSocialAndActionServer) {
  Order(R"({"cipher":true})");
  PlayAsNewUser();
  EXPECT_EQ(Mine().user_name()->name, "旅人");
  // The client now sends plain text while the servers still expect the cipher.
  Network::isoc()->crypt = nullptr;
  EXPECT_THAT(Send(proto::GetHomeSendData()), HasSubstr("the body isn't enciphered"));

  // The action server follows the same switch, so both ends must agree in either setting before a
  // connection comes about.
  for (const bool isEnciphered : {true, false}) {
    Order(isEnciphered ? R"({"cipher":true})" : R"({"cipher":false})");
    const std::string& address = servers->Where().action;
    auto crypt = std::make_shared<MsgPackAESCrypt>(isEnciphered ? Network::ilogin()->sharedSecurityKey : "");
    bool isConnected = false;
    network->HandshakeActionsv("127.0.0.1", std::stoi(address.substr(address.find(':') + 1)), crypt,
                               {network, [&](bool success) { isConnected = success; }});
    ASSERT_TRUE(Reaches([&] { return isConnected; }));
    int lost = 0;
    Network::iact()->CommonHandler.onPingContinuousLoss = {network, [&] { lost++; }};
    // A lost ping is noticed only later, when others have followed it. Ten of them, with five
    // frames after each for the answer, leave time for that.
    for (int i = 0; i < 10; i++) {
      Network::iact()->CommonHandler.SendPing(true);
      for (int frame = 0; frame < 5; frame++) world.Frame();
    }
    EXPECT_EQ(lost, 0) << "each ping is answered";
  }
}

TEST_F(LocalServersTest, TellsWhatIsWrongWithARequest) {
  PlayAsNewUser();
  const std::string session = "sk=" + Network::isoc()->sessKey();
  const std::string header = R"({"sv":[],"cmn":[]})";
  struct Case {
    std::string method, cookie, body, complaint;
    // Taken from the complaint unless a case names something else. The two differ where the
    // session or key is unknown: the log then has the cause, while the player is told about
    // another window or device.
    std::string told = complaint; // to the player
  } cases[] = {
      {"/GetHome", "sk=stolen", header + "\n{}", "the cookie sk names no session", playsElsewhere},
      {"/GetHome", session, "{}", "the body has no header line"},
      {"/GetHome", session, "{}\n{}", "the field sv is missing"},
      {"/GetHome", session,
       R"({"sv":[{"cv":"b","rc":1,"rf":0}],"cmn":[]})"
       "\n",
       "cv isn't that of the last reply"},
      {"/GetHome", session, header + "\n{\"logined\":[]}", "logined stands where is_logined_first belongs"},
      {"/GetHome2", session, header + "\n{}", "the method has no fields"},
      {"/GetOnceDiffResultAll", session, header + "\n{\"idx\":3}", "there is no page 3"},
      {"/CreateAccount", "", header + "\n{\"auth_code_one_time_key\":\"\"}", "no login has given this key",
       playsElsewhere},
      {"/DiffResult", session, header + "\n", "there is no such method"},
      {"/", session, header + "\n", "there is no such method"},
  };
  for (const Case& wanted : cases) {
    // Cleared for each case, so that a complaint of an earlier one can't stand in for the one that
    // is wanted.
    log.entries.clear();
    const std::string reply = Ask(servers->Where().social + wanted.method, "Cookie", wanted.cookie, wanted.body);
    EXPECT_THAT(reply, testing::StartsWith("405 ")) << wanted.complaint;
    EXPECT_THAT(reply, HasSubstr(wanted.told));
    EXPECT_TRUE(log.Has(wanted.complaint));
  }
  EXPECT_THAT(Ask(servers->Where().login + "/login.php", "", "", "{"), testing::StartsWith("405 "));
  EXPECT_THAT(Ask(servers->Where().accounts + "/native/session", "", "", "{}"), testing::StartsWith("403 "));
}

TEST_F(LocalServersTest, GivesOutBundlesAndTakesOrders) {
  engine::WriteFile(folder + "/secret", "secret");
  engine::WriteFile(options.bundles + "/and/2", "0123456789");
  // The link lies within the bundles but leads out of them, so looking at the path alone would not
  // be enough to refuse it.
  std::filesystem::create_symlink(folder + "/secret", options.bundles + "/and/link");
  const std::string file = servers->Where().bundles + "and/2";
  EXPECT_EQ(Ask(file + "?t=5"), "200 0123456789");
  // Of the ten bytes, 7- gives those from place 7 on, 2-3 includes both ends, and -4 means the
  // last four. Place 10 is just past the end and can't be served.
  EXPECT_EQ(Ask(file, "Range", "bytes=7-"), "206 789");
  EXPECT_EQ(Ask(file, "Range", "bytes=2-3"), "206 23");
  EXPECT_EQ(Ask(file, "Range", "bytes=-4"), "206 6789");
  EXPECT_EQ(Ask(file, "Range", "bytes=10-"), "416 ");
  // A folder, the link, a path whose %2e%2e stands for two dots, and a file that isn't there get
  // the same answer, so the reply doesn't tell which of them exists.
  for (const char* outside : {"and", "and/link", "%2e%2e/secret", "and/3"}) {
    EXPECT_EQ(Ask(servers->Where().bundles + outside), "404 ") << outside;
  }

  for (const char* page : {"help/", "help/battle/", "gacha/12/", "pass/301.html", ""}) {
    EXPECT_THAT(Ask(servers->Where().web + page), HasSubstr("<h1")) << page;
  }
  EXPECT_EQ(Ask(servers->Where().web + "../new_player/"), "404 ");

  // The file is read at the login and not when the servers start.
  engine::WriteFile(options.bundles + "/version", "7"); // packed while the servers run
  ASSERT_TRUE(LogIn());
  EXPECT_EQ(Network::ilogin()->patchVersion(), 7);
  const std::string& control = servers->Where().control;
  EXPECT_THAT(Ask(control), HasSubstr(R"("requests":["/bundles/and/2",)"));
  // An order goes before the file, which still says 7. The faulty order after it is refused as a
  // whole and leaves the 2 in place.
  EXPECT_THAT(Ask(control, "", "", R"({"patch_version":2})"), HasSubstr(R"({"patch_version":2,"cipher":false)"));
  EXPECT_THAT(Ask(control, "", "", R"({"patch_version":"two"})"), HasSubstr("400 patch_version: "));
  ASSERT_TRUE(LogIn());
  EXPECT_EQ(Network::ilogin()->patchVersion(), 2);
  EXPECT_EQ(Network::ilogin()->resourceUrl(), servers->Where().bundles);
}

TEST_F(LocalServersTest, ClosesOnWhatIsNoRequest) {
  const std::string& login = servers->Where().login;
  const Pelmo::HostLookup place("127.0.0.1", std::stoi(login.substr(login.rfind(':') + 1)));
  // Four kinds: a line that isn't HTTP, 100,000 bytes without a line's end, a body announced as
  // far too long, and one of negative length. None may keep the servers waiting for more; each
  // must be answered with a status of the 400s.
  for (const std::string& bytes : {std::string("what?\r\n\r\n"), std::string(100'000, 'x'),
                                   std::string("POST / HTTP/1.1\r\nContent-Length: 4000000000\r\n\r\n"),
                                   std::string("POST / HTTP/1.1\r\nContent-Length: -1\r\n\r\n")}) {
    Pelmo::TcpSocket client(place.Addresses().front());
    ASSERT_TRUE(Reaches([&] { return client.IsConnected(); }));
    client.Send(bytes);
    std::string reply(100, '\0');
    size_t size = 0;
    // Receive gives 0 as long as nothing has come, so it is asked again until the first bytes are
    // there. Those are enough, since only the beginning of the status line is compared.
    ASSERT_TRUE(Reaches([&] { return (size = client.Receive(reply)) > 0; }));
    EXPECT_THAT(reply.substr(0, size), testing::StartsWith("HTTP/1.1 4"));
  }
}
