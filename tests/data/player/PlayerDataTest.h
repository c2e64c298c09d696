#pragma once

#include <deque>
#include <string>

#include "data/player/DiffResultDataManager.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"
#include "tests/net/NetworkTest.h"

// A player who has logged in. What is sent to the social server waits here until the test answers it.
struct PlayerDataTest : NetworkTest {
  struct Request {
    std::string json;
    int method;
    RecvFunc receive;
  };

  PlayerDataTest() {
    network->HandshakeLoginsv("php", "127.0.0.1", "1", "device", false, {}, false);
    Network::ilogin()->loginData = std::make_shared<proto::LoginReceiveData>();
    network->HandshakeSocialsv(nullptr, {});
    http->ClearSend(); // nobody is there to answer
    Network::isoc()->ChangeHost("", "");
    const auto keep = [this](const std::string& json, int method, const RecvFunc& receive) {
      requests.push_back({json, method, receive});
      return 0;
    };
    for (SendHook* sending : {&SocialsvProtoGen::onSendCall, &SocialsvProtoGen::onSendQuietlyCall}) {
      sending->DisconnectAll();
      keeping_.push_back(sending->Connect({network, keep}));
    }
  }

  // Answers the oldest request. The header may hold "diff", "cmn" and "wrn".
  void Answer(const std::string& header, const std::string& record = "{}") {
    ASSERT_FALSE(requests.empty());
    const Request request = requests.front();
    requests.pop_front();
    request.receive({200, "{" + header + "}\n" + record, ""});
  }
  static std::string Diff(const std::string& kinds) { return "\"diff\":[{" + kinds + "}]"; }
  static std::string Warning(int code) {
    return "\"wrn\":[{\"err_no\":" + std::to_string(code) + ",\"err_str\":\"no\"}]";
  }

  // The player's data is empty and complete.
  void Login() {
    DiffResultDataManager::EnableDiff({}, {});
    Answer("", "{\"next_idx\":-1}");
  }
  // Some reply brings these changes.
  void Receive(std::string kinds) {
    std::erase(kinds, '\n');
    SocialsvProtoGen::Send(proto::GetOnceDiffResultAllSendData());
    Answer(Diff(kinds));
  }
  static const DiffResultDataManagerGen& Player() { return DiffResultDataManagerGen::Current(); }

  GlobalSettings& settings = engine::SceneObject::Create("Settings").Add<GlobalSettings>();
  std::deque<Request> requests;

 private:
  std::vector<engine::Connection> keeping_;
};
