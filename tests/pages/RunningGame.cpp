/*
 * Runs client and servers in one process, with Frame as the only step that moves them: clock,
 * servers, web requests and world advance together, a thirtieth of a second at a time. Whatever
 * has to be waited for goes through Reaches, which repeats Frame until a condition holds; Ask
 * builds on it to make a call with callbacks into one that returns when it is answered. The
 * constructor prepares an empty device and calls Start, which loads the world, waits for the title
 * and logs in. End takes down the world and the client's global state, so Restart is End and Start
 * with the same servers, clock and preferences.
 */
#include "tests/pages/RunningGame.h"

#include <chrono>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include <gtest/gtest.h>

#include "app/start/Main.h"
#include "app/start/Visitor.h"
#include "assets/load/AssetLoadManager.h"
#include "core/objects/ObjectPool.h"
#include "core/objects/SceneObjectPool.h"
#include "core/objects/Singleton.h"
#include "data/player/DiffResultDataManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TutorialTables.h"
#include "data/time/SessionTime.h"
#include "data/time/SvTime.h"
#include "engine/base/Statics.h"
#include "engine/describe/Json.h"
#include "engine/draw/Shader.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "engine/web/WebRequest.h"
#include "game/home/UserManager.h"
#include "game/session/Auth.h"
#include "game/session/GameManager.h"
#include "net/NetworkTmpl.h"
#include "net/login/AuthCode.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/player/DiffResult.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "tests/pages/ContentOnDemand.h"
#include "ui/navigation/PageManager.h"

namespace {

// 27 December 2026, 13:00: always the same events are on, and no flood.
constexpr double begin = 1'798'376'400;

std::string Folder() {
  return testing::TempDir() + "running_game";
}

// Somebody wants to see pictures: else none are packed.
bool AreShown() {
  // It is enough that the variable is set: an empty value or 0 counts, too.
  return std::getenv("PICTURES");
}

// Phones have other widths, too.
int Width() {
  const char* width = std::getenv("WIDTH");
  return width ? std::atoi(width) : 1136;
}

// The servers' samples. Of who owns next to nothing they know only what opens the game.
std::string SamplesFor(RunningGame::Player player) {
  // Poor alone gets a folder of its own: the new player's sample, with name, rank, tutorials,
  // stories and guild taken from the grown one. The others read content/server as it is.
  const std::string samples = "content/server", ofThePoor = Folder() + "/poor/server";
  if (player != RunningGame::Player::Poor) return samples;
  const servers::Content content(samples);
  const auto grown = content.Read<proto::DiffResultReceiveData>("grown_player");
  auto poor = content.Read<proto::DiffResultReceiveData>("new_player");
  poor.user_name = grown.user_name;
  poor.user_status.at(0).modify.at(0).rank = grown.user_status.at(0).modify.at(0).rank;
  poor.user_status.at(0).modify.at(0).total_exp = grown.user_status.at(0).modify.at(0).total_exp;
  poor.user_tutorial = grown.user_tutorial;
  poor.user_flag = grown.user_flag;
  poor.user_guild = grown.user_guild;
  poor.user_limited_point = grown.user_limited_point;
  poor.user_story_type = grown.user_story_type;
  poor.user_story = grown.user_story;
  poor.user_story_book = grown.user_story_book;
  poor.user_story_series = grown.user_story_series;
  namespace fs = std::filesystem;
  fs::create_directories(ofThePoor);
  for (const char* folder : {"server", "tables"}) {
    fs::copy(std::string("content/") + folder, Folder() + "/poor/" + folder,
             fs::copy_options::recursive | fs::copy_options::overwrite_existing);
  }
  // Only after the copying, which would overwrite it with the real grown player. It bears that
  // name because the servers are told grown = true for Poor as well.
  engine::WriteFile(ofThePoor + "/grown_player.json", engine::ToJson(poor));
  return ofThePoor;
}

// Read once in a run of the tests.
ContentOnDemand& Content() {
  // Made at the first call and kept until the process ends. Games share it, so End closes it but
  // leaves it standing.
  static ContentOnDemand content(Folder(), AreShown());
  return content;
}

} // namespace

RunningGame::RunningGame(Player player) : RunningGame(player, {}) {}

// Empty addresses in others mean the servers of this process. The members that put screen, input,
// network and store in place are initialised before the body runs, so the world that Start loads
// already finds them.
RunningGame::RunningGame(Player player, const servers::Addresses& others)
    : player(player),
      servers({.content = SamplesFor(player),
               .bundles = Folder() + "/server",
               .grown = player == Player::Grown || player == Player::Poor}),
      isGuest_(!others.login.empty()),
      content_(Content()),
      clock_(begin) {
  engine::KeepFilesBelow(Folder());
  // Here and not in Start: after a Restart the player must find what the device still knows.
  engine::Preferences::Current().DeleteAll();
  AuthCode::Delete();
  AssetLoadManager::streamingAssetsPath = Folder() + "/shipped";
  const servers::Addresses& asked = others.login.empty() ? servers.Where() : others;
  network_.accountServiceTestAddress = asked.accounts;
  GlobalSettings::givenServer = ServerInfo::FromAddress(asked.login);
  screen_.Resize(Width(), 640);
  store_.payments = servers::Content("content/server").Read<engine::Payments>("payments");
  Start();
}

void RunningGame::Start() {
  world_.emplace().Load("Main");
  // While the scene loads, the manager, its context or a page may still be missing, so each is
  // asked for before the next is used.
  const auto isAtTitle = [] {
    const auto pages = PageManager::instance();
    return pages && pages->mainContext && pages->mainContext->TopPage() && Visitor::IsResting();
  };
  if (!Reaches(isAtTitle)) throw std::runtime_error("the game doesn't come to its title");
  if (player != Player::Nobody) LogIn();
}

// Needs a world, so each End follows a Start. The world goes last and is still there while pools,
// singletons and statics are cleared.
void RunningGame::End() {
  if (Main::isValid()) engine::DestroyNow(&Main::instance()->Object()); // it begins nothing more
  world_->Frame();
  content_.Close();
  SceneObjectPoolBase::DeleteAllPools();
  ObjectPoolBase::DeleteAllPools();
  SingletonBase::DeleteAll();
  engine::ClearStatics();
  world_.reset();
}

void RunningGame::Restart(const std::function<void()>& meanwhile) {
  End();
  // No world exists at this moment, so meanwhile must not call Frame or Reaches.
  if (meanwhile) meanwhile();
  Start();
}

RunningGame::~RunningGame() {
  End();
  engine::Preferences::Current().DeleteAll();
  engine::KeepFilesBelow("");
  GlobalSettings::givenServer.reset();
  AssetLoadManager::streamingAssetsPath = "build/content/shipped";
}

void RunningGame::Frame() {
  constexpr std::chrono::milliseconds patience(15); // or every answer would come too late
  // Real time, not the game's: 30 frames, one second of the game, then take at least 0.45 seconds.
  if (isGuest_) std::this_thread::sleep_for(patience);
  clock_.Pass(1 / 30.0);
  servers.Step(0);
  engine::WebRequest::StepAll();
  world_->onDraw.DisconnectAll(); // who wants a picture draws it
  world_->Frame();
  // After the world's frame, so that the world has seen what was told to the input before a new
  // round of it begins.
  input_.BeginFrame();
  const auto assets = AssetLoadManager::instance();
  if (assets && assets->isInternalBundleSave) content_.Serve(*assets);
}

// Threads that read files need real time: after some frames each leaves them a moment. And where much else runs, few
// frames pass in the seconds.
bool RunningGame::Reaches(const std::function<bool()>& condition, double seconds) {
  using Clock = std::chrono::steady_clock;
  const Clock::time_point end =
      Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
  constexpr int hurried = 30, fewest = 1000;
  // Gives up only when both limits are passed. With 60 seconds, a machine that needs 90 for 1000
  // frames still gets all 1000, about 33 seconds of the game; a fast one goes on until the 60 are
  // over. A condition that already holds costs no frame.
  for (int i = 0; i < fewest || Clock::now() < end; i++) {
    if (condition()) return true;
    if (i > hurried) engine::WebRequest::Rest(0.001);
    Frame();
  }
  return false;
}

// What the title does, but for downloads and the way home.
void RunningGame::LogIn() {
  std::shared_ptr<proto::ConnectReceiveData> connected;
  std::string refusal;
  Auth auth({&*world_, [&refusal](int64_t code, const std::string& error, SvErr result, const std::string&) {
               // The spaces keep this from being empty even without an error text, and the wait
               // below ends by that.
               refusal = std::to_string(code) + " " + error + " " + std::to_string(int32_t(result));
             }});
  auth.LoginAndConnect({&*world_, [&connected](std::shared_ptr<proto::ConnectReceiveData> data) { connected = data; }});
  Reaches([&] { return connected || !refusal.empty(); });
  if (!connected) throw std::runtime_error("nobody can log in: " + refusal);
  PlayerPrefsWrapper::SetInviteID(std::to_string(connected->inviteid));
  SvTime::Init();
  SessionTime::Init();
  GameManager::instance()->RegistCommonResultRecvCall();

  UserManager& user = *UserManager::instance();
  // The reply decides, too: a New player whose user already exists skips creation and prologue.
  if (player == Player::New && connected->do_create_user) {
    Ask([&](const Done& done, const Refused& warning) { user.CreateUser(done, warning); });
    PlayPrologue();
  }
  Ask([&](const Done& done, const Refused& warning) {
    DiffResultDataManager::EnableDiff({&*world_, [done](auto) { done(); }}, warning);
  });
  Ask([&](const Done& done, const Refused& warning) { user.GetUser(done, warning); });
  // Home needn't have been opened for this: its name in the history is enough.
  PageHistory& history = PageManager::instance()->mainContext->history; // the way back leads home
  history.Clear();
  history.Push("HomeTop");
}

// The callbacks write to locals of this method, which stay alive because Reaches runs the frames
// before it returns. Silence until the time is up throws as a refusal does, only with no text
// after the colon.
void RunningGame::Ask(const std::function<void(const Done& done, const Refused& warning)>& ask) {
  bool isDone = false;
  std::string refusal;
  ask({&*world_, [&isDone] { isDone = true; }},
      {&*world_, [&refusal](int64_t, const std::string& text) { refusal = text; }});
  Reaches([&] { return isDone || !refusal.empty(); });
  if (!isDone) throw std::runtime_error("the server didn't agree: " + refusal);
}

// Each step of it ends with a request of its own.
void RunningGame::PlayPrologue() {
  // Sends one request of whatever type and drops the content of its reply. As Ask waits each time,
  // the next step leaves only when the last is answered, and the servers get them in the order
  // written here.
  const auto send = [this]<class Request>(const Request& request) {
    Ask([&](const Done& done, const Refused& warning) {
      SocialsvProtoGen::Send(request, {&*world_, [done](std::shared_ptr<typename Request::Reply>) { done(); }},
                             warning);
    });
  };
  send(proto::ChangeUserNameSendData{"ミラ"});
  send(proto::ChangeUserSexSendData{Sex::Female});
  send(proto::NextTutorialSendData());
  send(proto::NextTutorialSendData());
  send(proto::DownloadTutorialSendData());
  send(proto::NextTutorialSendData());
  // Explanations would lie above the pages.
  for (const SubTutorialRow& row : SubTutorialContainer::instance()->items) {
    send(proto::CompleteSubTutorialSendData{row.key});
  }
}
