#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "assets/files/AssetBundleFiles.h"
#include "assets/load/AssetLoadManager.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/base/Signal.h"
#include "engine/tasks/Task.h"
#include "records/enums/Battle.h"
#include "shared/download/DownloadDialogs.h"

class AssetLoader;
class DownloadBar;
class DownloadTipsScreen;
namespace proto {
struct ArenaBattleHistoryInfo;
struct ConnectReceiveData;
} // namespace proto

// Sees to it that the data is there which the next screen or battle needs: it finds out what is missing, asks the
// player, fetches it behind a progress bar, and helps where a load fails. Start-up adds it to the main object, right
// behind the asset-load manager.
//
// One check runs at a time: whoever starts one stays busy until it calls back.
class DownloadManager : public ComponentSingleton<DownloadManager> {
 public:
  // The occasion of a check. What it fetches, asks and shows goes by it.
  enum class CheckAndLoadType : int32_t {
    AfterLoginTutorial, // the player hasn't reached the download of the tutorial yet
    AfterLogin,
    InTutorial,
    All, // from the data menu of the game
    AllTitle,
    StartStory,
    StartArena,
    StartArenaTrinity,
    StartQuest,
    StartSpot,
    StartGuildBattle,
    StartCoop,
    StartEventFloodCoop,
    StartEventLimitedPvp,
  };
  // How the screen is covered while data is fetched.
  enum class FadeType : int32_t {
    Default, // when there is something to fetch
    Disable,
    Keep, // always, and it stays covered for what follows
    Auto, // when there is much to fetch
  };

  // The task that it answers runs to its end before the check is over. With a reset the game starts anew after it.
  using OnCheckAndLoadComplete = engine::Callback<engine::Task<>(bool is_success, bool is_reset)>;
  using Closed = engine::Callback<void()>;
  using YesNo = engine::Callback<void(bool isYes)>;

  // Where the last new manifest came from is remembered on this device.
  static constexpr std::string_view AssetbundleUrlSaveKey = "ASSET_BUNDLE_URL";
  static constexpr std::string_view AssetbundleVersionSaveKey = "ASSET_BUNDLE_VERSION";

  // These outlive the reset of the game.
  static inline std::string assetbundleUrl;
  static inline std::string assetbundleVersion;
  static inline bool isForceResetOnError = false; // a failure before the login has already started the game anew

  engine::Ref<DownloadBar> downloadBar;
  engine::Ref<DownloadTipsScreen> downloadTips;
  bool isPlayStoryVoice = false;
  bool isDownloadVoice = false;     // the last check fetches voices of stories
  bool isInitializeToTitle = false; // the title hasn't been shown yet

  // Start

  void Initialize();
  void OnTitle();
  // Takes the address and the version of the data from the last login.
  void InitializeAssetBundleURL();
  static bool isValidAssetbundleVersion();
  engine::Task<> LoadTemporaryAssetBundleURL();
  static void SaveTemporaryAssetBundleURL();
  static void RemoveTemporaryAssetBundleURL();

  // Checks that fetch what is missing

  engine::Task<> CheckAndLoadAfterLogin(std::shared_ptr<proto::ConnectReceiveData> connect_data,
                                        OnCheckAndLoadComplete callback, Closed callback_exec);
  void CheckAndLoadInTutorial(const OnCheckAndLoadComplete& callback);
  void CheckAndDownloadAll(bool is_title, const OnCheckAndLoadComplete& callback);

  // Before a story or a battle: first the check, which asks the player, then the request to the server, then the load.

  void CheckStartStory(const YesNo& callback, bool is_force_next = false);
  void LoadStartStory(const Closed& callback);
  void CheckStartArena(const YesNo& callback);
  void LoadStartArena(const Closed& callback);
  // The game of an arena's history, counted from 1.
  void CheckStartReplay(WorkerType worker_type, std::shared_ptr<proto::ArenaBattleHistoryInfo> history_info,
                        int32_t game_count, const YesNo& callback);
  void LoadStartReplay(WorkerType worker_type, const Closed& callback);
  void CheckStartGuildBattle(const YesNo& callback, bool is_voice_confirm);
  void LoadStartGuildBattle(const Closed& callback);
  void CheckStartEventLimitedPvp(const YesNo& callback);
  void LoadStartEventLimitedPvp(const Closed& callback);
  void CheckStartCoop(const YesNo& callback);
  void LoadStartCoop(const Closed& callback);
  void CheckStartEventFloodCoop(const YesNo& callback);
  void LoadStartEventFloodCoop(const Closed& callback);

  // Repair: deletes all that was fetched, when the player agrees, and starts the game anew.

  void CheckAndRepair(const YesNo& on_complete);
  static void ClearAssetBundleStorage();

  // Tips while the screen is covered

  engine::Task<> LoadTipsScreen(); // once there are pages
  void SetStartTips() { is_loadInGame_ = true; }
  engine::Task<> ShowTips(CheckAndLoadType type);
  void HideTips();

  void OnTeardown() override;

  COMPONENT(DownloadManager, ComponentSingleton<DownloadManager>)

 private:
  using DoCheckDataAddFiles = engine::Callback<engine::Task<>()>;

  // The two halves of every check. The first one answers whether to go on, the second one whether the game must start
  // anew with what it has fetched.
  engine::Task<> CheckAndLoadData(CheckAndLoadType type, OnCheckAndLoadComplete callback, Closed callback_exec,
                                  FadeType fade_type);
  engine::Task<bool> CheckData(CheckAndLoadType type, DoCheckDataAddFiles do_add_files, bool is_voice_confirm,
                               bool is_force_next);
  engine::Task<bool> LoadData(CheckAndLoadType type, FadeType fade_type);
  void CloseNotice();
  void ResetAfterLoad();

  void ClearCheck();
  engine::Task<> WaitForLoads();
  engine::Task<> LoadNewManifest();
  engine::Task<> AddFilesOf(CheckAndLoadType type);
  bool IsAllThere(bool is_voice_confirm) const;
  engine::Task<> PassOver(CheckAndLoadType type);
  engine::Task<bool> AskAndMakeRoom(CheckAndLoadType type, bool is_force_next);
  engine::Task<DownloadDialogs::Consent> AskPlayer(CheckAndLoadType type);
  bool HasRoom() const;

  bool IsToCover(FadeType fade_type) const;
  engine::Task<> Cover(CheckAndLoadType type);
  engine::Task<> Uncover(FadeType fade_type);
  engine::Task<> ClearMemory(CheckAndLoadType type);
  engine::Task<> Download();
  engine::Task<> SaveNewManifest();
  void ShowBar(bool is_visible, bool is_auto); // with nothing fetched yet

  // Before a story or a battle
  engine::Task<> CheckStart(CheckAndLoadType type, YesNo callback, DoCheckDataAddFiles do_add_files,
                            bool is_voice_confirm, bool is_force_next);
  engine::Task<> LoadStart(CheckAndLoadType type, Closed callback, FadeType fade_type);
  engine::Task<> DoCheckStartStoryAddFiles();
  engine::Task<> DoCheckStartArenaAddFiles();
  engine::Task<> DoCheckStartReplayAddFiles(WorkerType type);
  engine::Task<> DoCheckStartGuildBattleAddFiles();
  engine::Task<> DoCheckStartCoopAddFiles(WorkerType type);
  engine::Task<> DoCheckStartEventLimitedPvpAddFiles();

  // Failed loads
  void OnError(engine::Callback<void(bool)> is_retry, const AssetPath& asset_path, AssetLoadManager::ErrorType type,
               const std::string& error_text);
  bool OnNotFoundInManifest(const AssetPath& asset_path);
  static bool IsListOld();
  engine::Task<> AskForRetry(engine::Callback<void(bool)> is_retry, std::string path, AssetLoadManager::ErrorType type);
  void ForgetNewData();
  engine::Task<> ForceReset();
  engine::Task<> DoCheckAndRepair(YesNo on_complete);

  void OnFade(bool fadeOut);
  engine::Task<> OpenDownloadScreen();

  bool tempIsMainManifestReserve_ = false;
  AssetBundleFiles tempFiles_;
  AssetBundleFiles tempFilesStoryVoice_;
  std::shared_ptr<proto::ArenaBattleHistoryInfo> tempHistoryInfo_;
  int32_t tempGameCount_ = 0;
  engine::Ref<AssetLoader> loader_;
  engine::Ref<AssetLoader> screenLoader_;
  engine::Ref<engine::SceneObject> downloadScreen_;
  bool is_loadInGame_ = false;
  bool is_showTips_ = false;
  int downloadErrorRetry_ = 0;                       // so many other failures are tried again without a dialog
  std::set<std::string> downloadErrorRetryCheckDic_; // the paths of those, and of the last one in a dialog
  int unseenFailures_ = 0;
  engine::Connection fade_;
};

ENUM_NAMES(DownloadManager::CheckAndLoadType, AfterLoginTutorial, AfterLogin, InTutorial, All, AllTitle, StartStory,
           StartArena, StartArenaTrinity, StartQuest, StartSpot, StartGuildBattle, StartCoop, StartEventFloodCoop,
           StartEventLimitedPvp)
