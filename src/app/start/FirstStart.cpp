#include "app/start/FirstStart.h"

#include <limits>

#include "app/session/Auth.h"
#include "app/session/GameManager.h"
#include "app/start/AppInitializer.h"
#include "app/start/Main.h"
#include "app/start/StartScreen.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/load/AssetBundleDownloader.h"
#include "core/device/PlatformUtility.h"
#include "data/player/DiffResultDataManager.h"
#include "data/player/UserManager.h"
#include "data/tables/ContainerLoader.h"
#include "data/time/SessionTime.h"
#include "data/time/SvTime.h"
#include "engine/base/Log.h"
#include "engine/device/Clock.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/player/Cards.h"
#include "records/player/User.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"

using engine::Format;
using engine::Until;

namespace {

constexpr double never = std::numeric_limits<double>::infinity();

// What an answer brings, for a task that waits for it. Lives as long as the callbacks that fill it.
template <class T>
struct Awaited {
  std::optional<T> answer;
  static std::shared_ptr<Awaited> Make() { return std::make_shared<Awaited>(); }
};

std::string SizeText(int64_t bytes) {
  constexpr int64_t megabyte = 1 << 20;
  return bytes < megabyte ? Format("{0:N0} KB", (bytes + 1023) / 1024) : Format("{0:0.0} MB", double(bytes) / megabyte);
}

// What a manifest names and this device hasn't got.
AssetBundleFiles MissingFiles(bool isReserving) {
  AssetBundleFiles files;
  if (files.Initialize(isReserving)) {
    files.AddNeedDownloadInternal();
    files.AddNeedDownloadAll(true);
  }
  return files;
}

} // namespace

FirstStart::FirstStart() = default;
FirstStart::~FirstStart() = default;

void FirstStart::OnFirstFrame() {
  messages_ = std::make_unique<StartMessages>(*this);
  screen_ = &engine::SceneObject::Create("Start", &Object()).Add<StartScreen>();
  auto warn = [this](int64_t code, const std::string& text) {
    Tell(Format("サーバーに断られました：{0} ({1})", text, code));
  };
  warnings_ = SocialsvProtoGen::onWarningRecvCall.Connect({this, warn});
  StartTask(Start());
}

void FirstStart::Begin(std::string_view step) {
  screen_->Begin(step);
  quietSince_ = engine::Clock::Current().RealTime();
}

void FirstStart::Tell(const std::string& words) {
  engine::LogWarning("start", words);
  screen_->SetNotice(words);
  quietSince_ = never;
}

engine::Task<> FirstStart::Start() {
  co_await LoadShippedData();
  co_await Until([] { return UserManager::isValid(); }); // GameInitializer adds it
  SvTime::Init();
  SessionTime::Init();

  Begin("ログイン");
  Connected connected = std::exchange(Main::connectData, nullptr);
  if (connected) {
    screen_->SetDetail("新しいデータで続けます");
  } else {
    connected = co_await Connect();
  }
  if (!connected) co_return StartAnew();
  if (co_await FetchNewData()) {
    Main::connectData = connected;
    Main::initializePelmo = false;
    engine::World::Current().Load("Reset");
    co_return;
  }
  co_await LoadPlayer(connected->do_create_user != 0);
}

engine::Task<> FirstStart::LoadShippedData() {
  Begin("ゲームデータを開く");
  while (AppInitializer::state != AppInitializer::State::InitializedAssetBundle) {
    screen_->SetProgress(AssetLoadManager::instance()->loadInfo().GetLoadProgress());
    co_await engine::NextFrame();
  }
  size_t missing = ContainerLoader::MissingTables().size(), all = ContainerLoader::Tables().size();
  screen_->SetDetail(Format(missing > 0 ? "データが欠けています　{0} / {1}" : "{0} / {1}", all - missing, all) +
                     (AppInitializer::isUsingShippedSettings ? "　届いた設定を読めません。元の設定で続けます" : ""));
  ShowBackground();
  if (SoundSettings::isValid()) SoundManagerEx::instance()->ChangeBGM(SoundSettings::instance()->BGM.title);
}

void FirstStart::ShowBackground() {
  const AssetPath path("xor/one/background/bg_000000001");
  Object().Add<AssetLoader>().Load<engine::Sprite>(
      path, AssetLoadFlag::None,
      {this, [this] { screen_->SetBackground(*AssetLoadManager::current->GetAsset<engine::Sprite>()); }});
}

engine::Task<FirstStart::Connected> FirstStart::Connect() {
  auto session = Awaited<Connected>::Make();
  const auto fail = [this, session](int64_t code, const std::string& error, SvErr res_code,
                                    const std::string& res_str) {
    if (res_code != SvErr::None) {
      Tell(Format("ログインできませんでした：{0} ({1})", res_str, int32_t(res_code)));
    } else if (code == Auth::DeviceError) {
      Tell(error);
    } else {
      return; // the network has told already
    }
    session->answer = Connected();
  };
  auth_ = std::make_unique<Auth>(Auth::ErrorCallback(this, fail));
  const auto connect = [this, session](int32_t) {
    auth_->LoginAndConnect({this, [session](Connected data) { session->answer = std::move(data); }});
  };
  auth_->Gatein({this, connect});
  co_await Until([session] { return session->answer.has_value(); });
  auth_.reset();
  co_return *session->answer;
}

engine::Task<bool> FirstStart::FetchNewData() {
  Begin("新しいデータ");
  AssetLoadManager& manager = *AssetLoadManager::instance();
  const Pelmo::LoginsvClient& login = *NetworkTmpl::ilogin();
  const std::string version = std::to_string(login.patchVersion());
  manager.SetDownloadURL(login.resourceUrl() + std::string(AssetBundleUtility::GetActivePlatformName()));
  const bool isNew = manager.LoadMainManifest(version, version, !login.cdnEnable(), false);
  co_await Until([&manager] { return !manager.isLoading(); });

  const AssetBundleFiles files = MissingFiles(isNew);
  if (!files.mainData.isValid()) {
    screen_->SetDetail("届きませんでした。今あるデータで続けます");
    co_return false;
  }
  const int64_t left = PlatformUtility::GetStorageFreeSize();
  if (left >= 0 && left < files.totalSize()) co_return KeepOldData();
  screen_->SetDetail("最新です");
  if (files.count() > 0) {
    engine::LogInfo("start", "would ask: fetch " + SizeText(files.totalSize()) + "? yes");
    auto& downloader = Object().Add<AssetBundleDownloader>();
    downloader.StartDownload(files);
    while (downloader.isDownloading()) {
      screen_->SetProgress(downloader.progress());
      screen_->SetDetail(SizeText(downloader.downloadedSize()) + " / " + SizeText(files.totalSize()));
      co_await engine::NextFrame();
    }
    engine::Destroy(&downloader);
    const bool isWhole = MissingFiles(isNew).count() == 0;
    if (!isWhole && manager.hasStorageFailed()) co_return KeepOldData();
    screen_->SetDetail(isWhole ? SizeText(files.totalSize()) : "届かないデータがありました");
  }
  if (isNew && !manager.SaveReservingMainManifest()) co_return KeepOldData();
  co_return isNew;
}

bool FirstStart::KeepOldData() {
  AssetLoadManager::instance()->ReleaseReservingMainManifest();
  screen_->SetDetail(Auth::StorageWords() + "。今あるデータで続けます");
  engine::LogError("start", "new data can't be stored; the game goes on with what is there");
  return false;
}

engine::Task<> FirstStart::LoadPlayer(bool isNew) {
  Begin(isNew ? "プレイヤーを作る" : "プレイヤーを迎える");
  auto isDone = Awaited<bool>::Make();
  const engine::Callback<void()> succeed(this, [isDone] { isDone->answer = true; });
  const UserManager::WarningCallback warn(this, [isDone](int64_t, const std::string&) { isDone->answer = false; });
  UserManager& user = *UserManager::instance();
  if (isNew) {
    user.CreateUser(succeed, warn);
  } else {
    user.GetUser(succeed, warn);
  }
  co_await Until([isDone] { return isDone->answer.has_value(); });
  if (!*isDone->answer) co_return StartAnew();

  isDone->answer.reset();
  Begin("これまでの記録");
  DiffResultDataManager::EnableDiff(
      {this, [isDone](std::shared_ptr<proto::GetOnceDiffResultAllReceiveData>) { isDone->answer = true; }}, warn);
  co_await Until([isDone] { return isDone->answer.has_value(); });
  if (!*isDone->answer) co_return StartAnew();
  GameManager::instance()->RegistCommonResultRecvCall();
  screen_->End();
  isGreeted_ = true;
  failures_ = 0;
  engine::LogInfo("start", "logged in as player " + std::to_string(user.userID()));
}

void FirstStart::StartAnew() {
  constexpr int shortest = 2, longest = 60;
  const int pause = std::min(shortest << std::min(failures_++, 5), longest);
  engine::LogWarning("start", Format("the game starts anew in {0} s", pause));
  screen_->SetDetail(Format("{0}秒後にもう一度始めます", pause));
  quietSince_ = never;
  EndTasks();
  StartTask(ResetLater(pause));
}

engine::Task<> FirstStart::ResetLater(int seconds) {
  co_await engine::UnscaledSeconds(seconds);
  engine::World::Current().Load("Reset");
}

engine::Task<> FirstStart::AnswerYes(engine::Callback<void(bool)> onAnswer) {
  co_await engine::UnscaledSeconds(1);
  onAnswer(true);
}

void FirstStart::OnLateFrame() {
  constexpr double patience = 3;
  if (isGreeted_) {
    Greet();
  } else if (engine::Clock::Current().RealTime() - quietSince_ > patience) {
    Tell("時間がかかっています。そのままお待ちください");
  }
}

void FirstStart::Greet() {
  const UserManager& user = *UserManager::instance();
  const DiffResultDataManagerGen& player = *DiffResultDataManagerGen::Current();
  const int cards = player.user_battle_card().Count() + player.user_assist_card().Count();
  screen_->Greet(Format("ようこそ、{0}さん", user.username()),
                 {{"レベル", std::to_string(user.status ? user.status->rank : 0)},
                  {"所持金", Format("{0:N0}", user.money())},
                  {"カード", std::to_string(cards)},
                  {"サーバー時刻", SvTime::NowLocal().ToText("HH:mm:ss")}});
}
