/*
 * Takes a player from the first contact with the login server to a session on the game server,
 * against a local server whose answers the tests choose. Gatein comes first and brings an id for
 * the player, and LoginAndConnect then follows the address in the login's answer. Errors and
 * sessions are noted as plain values, so the tests can compare what arrived and in which order.
 * Refusals, a full disk and the handing over of backups are played through too.
 */
#include "engine/device/Device.h"
#include "game/session/Auth.h"
#include "net/login/LoginsvClient.h"
#include "net/login/LoginsvProtoGen.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "tests/engine/files/FullDisk.h"
#include "tests/net/NetworkTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A page's way to the servers. What the login server's methods answer, the test says.
struct AuthTest : NetworkTest {
  AuthTest() {
    // The stored preferences outlive a test, so they are emptied here and again in the destructor.
    PlayerPrefsWrapper::DeleteAll();
    settings.serverInfo = ServerInfo::FromAddress(server.Address("/login"));
    answer = [this](const Asked& request) {
      // The first entry whose text occurs in the path wins, so the order of replies counts. A path
      // that matches none gets an empty object.
      for (const auto& [part, reply] : replies) {
        if (request.path.find(part) != std::string::npos) return Reply(reply);
      }
      return Reply("{}");
    };
  }
  ~AuthTest() override { PlayerPrefsWrapper::DeleteAll(); }

  auto NoteErrors() {
    return Auth::ErrorCallback(
        network, [this](int64_t code, const std::string& error, SvErr result, const std::string& text) {
          errors.push_back(std::to_string(code) + " " + error + " " + std::to_string(int32_t(result)) + " " + text);
        });
  }
  auto NoteSession() {
    return Auth::Connected(network, [this](std::shared_ptr<proto::ConnectReceiveData> data) {
      // A session without data is noted as -1 instead of being read through a null pointer.
      sessions.push_back(data ? data->hand_shake.userid : -1);
    });
  }

  std::vector<std::pair<std::string, std::string>> replies = {
      {"gatein", R"({"res_code":0})"},
      {"login.php", R"({"res_code":0,"regist_ok":1,"api_url":")" + server.Address("/api") + R"("})"},
      {"onnect", "{}\n{\"hand_shake\":{\"userid\":12}}"},
  };
  GlobalSettings& settings = engine::SceneObject::Create("settings").Add<GlobalSettings>();
  std::vector<std::string> errors;
  std::vector<int32_t> sessions;
};

} // namespace

TEST_F(AuthTest, ANewPlayerIsKnownAfterTheLogin) {
  Auth auth(NoteErrors());
  bool isInside = false;
  auth.Gatein({network, [&](int32_t) { isInside = true; }});
  ASSERT_TRUE(Reaches([&] { return isInside; }));
  const std::string uuid = auth.GetUUID();
  // Until the login has succeeded the id is stored only as a provisional one, and GetUuid stays
  // empty.
  EXPECT_EQ(PlayerPrefsWrapper::GetPreUuid(), uuid);
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), "");

  auth.LoginAndConnect(NoteSession());
  ASSERT_TRUE(Reaches([&] { return !sessions.empty(); }));
  EXPECT_THAT(sessions, ElementsAre(12));
  EXPECT_THAT(errors, IsEmpty());
  EXPECT_EQ(PlayerPrefsWrapper::GetUuid(), uuid);
  EXPECT_TRUE(PlayerPrefsWrapper::GetIsLoggedin());
  EXPECT_FALSE(Network::isoc()->crypt);
  EXPECT_FALSE(PlayerPrefsWrapper::RegistUUID()) << "once";
}

TEST_F(AuthTest, ARefusalReachesThePageThenTheCall) {
  replies[0].second = R"({"res_code":-100,"res_str":"closed"})";
  Auth auth(NoteErrors());
  auth.Gatein({network, [this](int32_t) { errors.push_back("gone in"); }});
  ASSERT_TRUE(Reaches([&] { return !errors.empty(); }));
  // The menu meets the same refusal at gatein. The error handler given to Auth hears of it first,
  // and only then does the call's own callback run. The first call's callback for success never
  // does.
  auth.TitleMenuGet({}, {network, [this] { errors.push_back("no menu"); }}, true);
  ASSERT_TRUE(Reaches([&] { return errors.size() == 3; }));
  EXPECT_THAT(errors, ElementsAre("200 OK -100 closed", "200 OK -100 closed", "no menu"));
}

TEST_F(AuthTest, NobodyNewIsMadeWhereNothingCanBeStored) {
  log.Allow("can't ");
  const FullDisk disk;
  Auth auth(NoteErrors());
  auth.Gatein({network, [this](int32_t) { errors.push_back("gone in"); }});
  // Checked without waiting: the error comes before Gatein returns, and nothing has been sent to
  // the server.
  ASSERT_EQ(errors.size(), 1u);
  EXPECT_THAT(errors[0], testing::StartsWith("-1 端末"));
  EXPECT_THAT(TakeAsked(), IsEmpty());
}

TEST_F(AuthTest, TheNewestOneHearsOfErrorsUntilItIsDisposedOf) {
  Auth old(NoteErrors());
  auto newer = std::make_unique<Auth>(NoteErrors());
  LoginsvProtoGen::onErrorRecvCall.Emit(500, "x", false);
  EXPECT_THAT(errors, ElementsAre("500 x 0 "));
  // The older one doesn't take over again, so the next error reaches nobody.
  newer->Dispose();
  LoginsvProtoGen::onErrorRecvCall.Emit(500, "x", false);
  EXPECT_EQ(errors.size(), 1u);
}

TEST_F(AuthTest, BackupPagesGetTheTokenAsOneValue) {
  OutGameSettings& outGame = engine::SceneObject::Create("outGame").Add<OutGameSettings>();
  outGame.gavrinBackupTakeOverTest.url = "http://accounts/?";
  engine::Device device;
  const engine::ScopedValue used(engine::Device::replacement, &device);
  Auth auth(NoteErrors());
  auth.Gatein({});
  // The gatein data must have arrived before the token can be written into it.
  ASSERT_TRUE(Reaches([] { return Network::ilogin()->gateined(); }));
  Network::ilogin()->gateinData->native_token = "t";
  replies = {{"getbackuptoken", R"({"res_code":0,"backup_token":"a+b&c=1"})"}};

  PlayerPrefsWrapper::ForceUpdateUUID("somebody");
  auth.GavrinDataTakeOver({}, {});
  // One frame gives a request the chance to start, so being idle afterwards means that none was
  // made.
  world.Frame();
  EXPECT_TRUE(IsIdle()) << "somebody plays here already";
  PlayerPrefsWrapper::DeleteUUID();
  auth.GavrinDataTakeOver({}, {});
  ASSERT_TRUE(Reaches([&] { return !device.openedAddress.empty(); }));
  // The signs +, & and = are escaped. Left as they are, & would end the token and c would be read
  // as a parameter of its own.
  EXPECT_EQ(device.openedAddress, "http://accounts/?token=a%2Bb%26c%3D1&type=2");
}
