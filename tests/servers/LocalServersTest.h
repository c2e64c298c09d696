#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "data/player/DiffResultDataManager.h"
#include "net/crypt/HttpAESCrypt.h"
#include "net/login/AuthCode.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"
#include "servers/LocalServers.h"
#include "settings/GlobalSettings.h"
#include "tests/net/NetworkTest.h"

// The client and its servers, frame by frame in one thread.
struct LocalServersTest : NetworkTest {
  LocalServersTest() {
    std::filesystem::remove_all(folder);
    AuthCode::Delete();
    Restart();
  }
  ~LocalServersTest() override { http->ClearSend(); }

  void Restart() {
    servers.reset();
    servers = std::make_unique<servers::LocalServers>(options);
    settings.accountServiceTestAddress = servers->Where().accounts;
  }

  void Order(const std::string& json) {
    servers::Orders orders;
    ASSERT_TRUE(engine::FromJson(json, orders)) << json;
    servers->Order(orders);
  }

  testing::AssertionResult Settles() {
    return Reaches([this] { return IsIdle() && !(Network::isValidSoc() && Network::isoc()->isBusy()); });
  }

  // As the title does it: up to the connection with the social server.
  std::shared_ptr<proto::ConnectReceiveData> LogIn(const std::string& uuid = "device") {
    std::shared_ptr<proto::ConnectReceiveData> connected;
    const std::string& login = servers->Where().login;
    const size_t port = login.rfind(':') + 1;
    if (Network::isValidLogin()) Network::ilogin()->GateOut();
    network->HandshakeLoginsv("login", "127.0.0.1", login.substr(port, login.rfind('/') - port), uuid, false, {},
                              false);
    EXPECT_TRUE(Settles());
    Network::ilogin()->Login(uuid, {network, [&](int32_t code, const std::string& text, bool) {
                                      result = std::to_string(code) + " " + text;
                                    }});
    EXPECT_TRUE(Settles());
    if (!Network::ilogin()->logined()) return nullptr;
    const bool isCrypt = Network::ilogin()->cryptEnable();
    network->HandshakeSocialsv(isCrypt ? std::make_shared<HttpAESCrypt>(Network::ilogin()->sharedSecurityKey) : nullptr,
                               {network, [&](std::shared_ptr<proto::ConnectReceiveData> data) { connected = data; }});
    EXPECT_TRUE(Settles());
    return connected;
  }

  // What became of a request: "success", "warning -1 text", or what the player was shown.
  template <class Request>
  std::string Send(const Request& request) {
    using Reply = typename Request::Reply;
    std::string outcome;
    screens.messages.clear();
    SocialsvProtoGen::Send(request, {network, [&](std::shared_ptr<Reply>) { outcome = "success"; }},
                           {network, [&](int64_t code, const std::string& text) {
                              outcome = "warning " + std::to_string(code) + " " + text;
                            }});
    EXPECT_TRUE(Reaches([&] { return !screens.messages.empty() || !outcome.empty(); }));
    return outcome + testing::PrintToString(screens.messages);
  }

  // Status and body, of a GET when there is nothing to post.
  std::string Ask(const std::string& address, const std::string& headerName = "", const std::string& header = "",
                  const std::string& body = "") {
    engine::WebRequest request(address, body.empty() ? "GET" : "POST");
    request.SetStrict(true);
    request.SetBody(body);
    if (!headerName.empty()) request.SetHeader(headerName, header);
    request.Send();
    EXPECT_TRUE(Reaches([&] { return request.IsDone(); }));
    return std::to_string(request.Status()) + " " + std::string(request.ReplyBytes());
  }

  void PlayAsNewUser(const std::string& uuid = "device") {
    ASSERT_TRUE(LogIn(uuid));
    ASSERT_EQ(Send(proto::CreateUserSendData()), "success{}");
    Sync();
  }
  void Sync() {
    bool isDone = false;
    Network::isoc()->DiffMgr.reset();
    DiffResultDataManager::EnableDiff({network, [&](auto) { isDone = true; }}, {});
    ASSERT_TRUE(Reaches([&] { return isDone; }));
  }
  static const DiffResultDataManagerGen& Mine() { return DiffResultDataManagerGen::Current(); }

  const std::string folder = testing::TempDir() + "local_servers_test";
  servers::LocalServers::Options options{.state = folder + "/state.json", .bundles = folder + "/bundles"};
  std::unique_ptr<servers::LocalServers> servers;
  std::string result; // of the last login
  GlobalSettings& globalSettings = engine::SceneObject::Create("Settings").Add<GlobalSettings>();
  NetworkSettings settings;

 private:
  engine::ScopedValue<NetworkSettings*> used_{NetworkSettings::replacement, &settings};
  engine::Connection stepping_ = world.onNetwork.Connect({network, [this] { servers->Step(0); }});
};
