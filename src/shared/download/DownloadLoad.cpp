// Fetches what a check has found, and ends the checks that do both.

#include "assets/load/AssetBundleDownloader.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Format.h"
#include "game/session/MainObject.h"
#include "records/methods/Account.h"
#include "settings/GlobalSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/download/DownloadBar.h"
#include "shared/download/DownloadManager.h"
#include "shared/download/DownloadPatience.h"
#include "sound/SoundManagerEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

using enum DownloadManager::CheckAndLoadType;
using engine::Answer;
using engine::Task;
using engine::Until;

Task<> DownloadManager::CheckAndLoadAfterLogin(std::shared_ptr<proto::ConnectReceiveData> connect_data,
                                               OnCheckAndLoadComplete callback, Closed callback_exec) {
  // Without connect data the player counts as still before the download of the tutorial, just as
  // with an index of 0.
  const bool isPastTutorial = connect_data && connect_data->tutorial_download_idx > 0;
  return CheckAndLoadData(isPastTutorial ? AfterLogin : AfterLoginTutorial, callback, callback_exec, FadeType::Default);
}

void DownloadManager::CheckAndLoadInTutorial(const OnCheckAndLoadComplete& callback) {
  StartTask(CheckAndLoadData(InTutorial, callback, {}, FadeType::Default));
}

void DownloadManager::CheckAndDownloadAll(bool is_title, const OnCheckAndLoadComplete& callback) {
  StartTask(CheckAndLoadData(is_title ? AllTitle : All, callback, {}, FadeType::Default));
}

// Joins the two halves of a check. A check that ends in a no calls back with false and loads
// nothing. Otherwise callback_exec tells the caller that loading begins, and callback follows when
// it is done.
Task<> DownloadManager::CheckAndLoadData(CheckAndLoadType type, OnCheckAndLoadComplete callback, Closed callback_exec,
                                         FadeType fade_type) {
  if (!co_await CheckData(type, {}, true, false)) {
    co_await callback(false, false);
    co_return;
  }
  callback_exec();
  const bool needsReset = co_await LoadData(type, fade_type);
  co_await callback(true, needsReset);
  CloseNotice();
  // This comes last, so that the task of the callback has ended before the pages change.
  if (needsReset) ResetAfterLoad();
}

// The player may have opened a web page meanwhile.
void DownloadManager::CloseNotice() {
  PageContextBase* system = PageManager::instance() ? PageManager::instance()->systemContext : nullptr;
  const PageHierarchy::Data* top = system ? system->hierarchy.last() : nullptr;
  // Only a browser on top gets the event; another system page would take [BACK] as its own.
  if (top && top->name == "SystemBrowser") system->PostEvent("[BACK]");
}

// The connection and its session go on.
void DownloadManager::ResetAfterLoad() {
  MainObject::initializePelmo = false;
  PageManager::instance()->systemContext->Change("SystemReset");
}

// Works on what CheckData has left in tempFiles_ and tempIsMainManifestReserve_, so it must follow
// a check directly. There may be no files and still a new manifest to save.
Task<bool> DownloadManager::LoadData(CheckAndLoadType type, FadeType fade_type) {
  const auto keepAwake = [](bool isAwake) {
    if (GlobalSettings::isValid()) GlobalSettings::instance()->SetSleepTimeout(isAwake, SleepMask::download);
  };
  keepAwake(true);
  engine::Hold awake([keepAwake] { keepAwake(false); });
  engine::Hold going = engine::Application::Current().KeepGoing(); // whoever waits may look at something else, at once

  const bool isCovered = IsToCover(fade_type);
  if (isCovered) co_await Cover(type);
  if (tempFiles_.count() > 0) {
    co_await ClearMemory(type);
    co_await Download();
    // Relies on the order of the enum: InTutorial, All and AllTitle tell the player that the
    // download is complete. After a login or before a battle the game goes on without a word.
    if (type >= InTutorial && type <= AllTitle) {
      const Answer<bool> closed;
      DownloadDialogs::OpenDownloadComplete(isDownloadVoice, {this, closed.Closer()});
      // Everything is fetched by now, so the holds needn't last while the notice waits for the
      // player.
      awake.GiveBack();
      going.GiveBack();
      co_await closed;
    }
  }
  // The new manifest is saved only after its files have been fetched, so a download that is broken
  // off leaves the saved one as it was.
  if (tempIsMainManifestReserve_) co_await SaveNewManifest();
  const bool needsReset = tempIsMainManifestReserve_ || type == AllTitle;
  if (isCovered && !needsReset) co_await Uncover(fade_type); // else it stays covered until the game has started anew
  co_return needsReset;
}

// The cover

bool DownloadManager::IsToCover(FadeType fade_type) const {
  const bool hasFiles = tempFiles_.count() > 0;
  switch (fade_type) {
    case FadeType::Default:
      return hasFiles;
    case FadeType::Disable:
      return false;
    case FadeType::Keep:
      return true;
    case FadeType::Auto:
      // The limit itself isn't much yet: with a limit of 1000 bytes, 1000 stay uncovered and 1001
      // are covered.
      const int64_t much = GlobalSettings::Current().downloadAutoFadeSize;
      return hasFiles && tempFiles_.totalSize() > much;
  }
  return false;
}

Task<> DownloadManager::Cover(CheckAndLoadType type) {
  if (downloadBar) downloadBar->autoVisibleMode = false;
  const engine::Ref<UIManager> ui = UIManager::instance();
  if (ui) {
    ui->FadeOut(false);
    // Waits until the screen is dark, so that the player doesn't see the background go and the
    // tips come.
    co_await Until([ui] { return !ui->isFadeAnimPlaying(); });
  }
  // The data menu of the game (All) and the starts of stories and battles keep their music; the
  // other four occasions change it.
  if (type <= AllTitle && type != All && SoundManagerEx::isValid()) {
    const GlobalSettings& settings = GlobalSettings::Current();
    // The setting is in percent: 80 becomes 0.8.
    SoundManagerEx::instance()->ChangeBGM(settings.dataDownloadBGMID, float(settings.dataDownloadVolume) / 100);
  }
  const bool isAtTitle = type == AfterLoginTutorial || type == AfterLogin || type == AllTitle;
  if (isAtTitle && BackGroundManager::isValid()) BackGroundManager::instance()->Disable(true);
  co_await ShowTips(type);
}

Task<> DownloadManager::Uncover(FadeType fade_type) {
  const engine::Ref<UIManager> ui = UIManager::instance();
  if (!ui) co_return;
  // Keep has to leave the cover up for what follows, so it calls FadeInOnlyCount instead of
  // FadeIn, once a running fade has ended.
  if (fade_type == FadeType::Keep) {
    co_await Until([ui] { return !ui->isFadeAnimPlaying(); });
    ui->FadeInOnlyCount();
  } else {
    ui->FadeIn();
    co_await Until([ui] { return !ui->isFadeAnimPlaying(); });
  }
}

// The data

Task<> DownloadManager::ClearMemory(CheckAndLoadType type) {
  const auto pages = PageManager::instance();
  if (!pages || !GlobalSettings::Current().resetMemoryDownload) return {};
  // Types behind AllTitle are starts from within the game, where the light clearing will do. A
  // device with little memory gets the full one there too.
  const bool isLight = type > AllTitle && !GlobalSettings::Current().IsLowMemoryDevice();
  return isLight ? pages->DoClearMemoryLight() : pages->DoClearMemory();
}

Task<> DownloadManager::Download() {
  // The bar is taken out of its automatic mode while the loop below drives it, and is given back
  // hidden afterwards.
  ShowBar(true, false);
  engine::LogInfo("download", engine::Format("fetch {0} files", tempFiles_.count()));
  auto& downloader = Object().Add<AssetBundleDownloader>();
  downloader.StartDownload(tempFiles_);
  DownloadPatience patience;
  while (downloader.isDownloading()) {
    if (downloadBar) downloadBar->SetProgress(downloader.progress());
    // Gets the bytes so far in each frame, so that it can tell a download that moves from one that
    // stands still.
    patience.Update(downloader.downloadedSize());
    co_await engine::NextFrame();
  }
  ShowBar(false, true);
  // Each download adds its own downloader to the object; without this they would pile up. The
  // reference is dead from here on.
  engine::Destroy(&downloader);
}

// A player who gives up goes back to the title, with the data that is there.
Task<> DownloadManager::SaveNewManifest() {
  const engine::Ref<AssetLoadManager> assets = AssetLoadManager::instance();
  while (!assets->SaveReservingMainManifest()) {
    const Answer<bool> again;
    DownloadDialogs::OpenErrorMessage(AssetLoadManager::ErrorType::SaveBundle, {this, again.Taker()});
    if (co_await again) continue;
    co_await ForceReset();
    // Never comes true. It keeps the loop from asking again, and the lines below from running,
    // until the reset takes the object away.
    co_await Until([] { return false; }); // the reset ends this
  }
  // Address and version are stored only once the manifest is, so that the three belong together at
  // the next start.
  SaveTemporaryAssetBundleURL();
}
