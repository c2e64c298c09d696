/*
 * Sets up the handling of downloads, keeps the address and version of the data, and shows tips
 * while the screen is covered. Initialize has to come before OnTitle: the first hooks up the
 * failure handlers and creates the loaders, the second takes the address from the login and starts
 * listening to fades. From then on a fade-in hides the tips, and a fade-out shows them if
 * SetStartTips has asked for it. Address and version are static and are also kept in the
 * preferences, so they can be restored before a login.
 */
#include "shared/download/DownloadManager.h"

#include "assets/files/AssetBundleUtility.h"
#include "assets/load/AssetLoader.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/files/Preferences.h"
#include "game/session/MainObject.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "settings/GlobalSettings.h"
#include "shared/download/DownloadBar.h"
#include "shared/download/DownloadScreen.h"
#include "shared/download/DownloadTipsScreen.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

using engine::SceneObject;

// Start

void DownloadManager::Initialize() {
  isPlayStoryVoice = true;
  isDownloadVoice = false;
  // Without an asset-load manager both loaders stay null, which OpenDownloadScreen tests for.
  if (!AssetLoadManager::isValid()) return;
  AssetLoadManager::instance()->onError = {this, &DownloadManager::OnError};
  AssetLoadManager::instance()->onNotFoundInManifest = {this, &DownloadManager::OnNotFoundInManifest};
  // Until OnTitle clears this, the first failed load resets the game instead of asking the player.
  isInitializeToTitle = true;
  loader_ = &Object().Add<AssetLoader>();
  // A loader of its own, so that waiting for the screens doesn't also wait for what loader_ has
  // under way.
  screenLoader_ = &Object().Add<AssetLoader>();
}

void DownloadManager::OnTitle() {
  isInitializeToTitle = false;
  InitializeAssetBundleURL();
  if (UISystemManager::isValid()) {
    fade_ = UISystemManager::instance()->fader->callback.Connect({this, &DownloadManager::OnFade});
  }
  if (!AssetLoadManager::isValid()) return;
  AssetLoadManager& assets = *AssetLoadManager::instance();
  const GlobalSettings& settings = GlobalSettings::Current();
  const bool isLow = settings.IsLowMemoryDevice();
  // Single loading needs both a device with little memory and the setting for it.
  AssetLoadManager::enableSingleAsync = isLow && settings.enableSingleAsyncOnLow;
  assets.parallelDownloadMaxCount = isLow ? settings.parallelDownloadMaxCountOnLow : settings.parallelDownloadMaxCount;
  if (MainObject::isFirstExecute && settings.option.systemVoiceDelete && assets.isLoadedMainManifest()) {
    // The same beginning as DownloadLists::storyVoices; the two have to change together.
    assets.mainManifest()->data.RemoveAllCategoryFiles(AsciiString("xor/dir/voice_story"));
  }
}

void DownloadManager::InitializeAssetBundleURL() {
  // Cleared first, so that without a login client nothing of an earlier login remains.
  assetbundleUrl.clear();
  assetbundleVersion.clear();
  if (const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin()) {
    // The platform name is appended as it is, so any separator must already be at the end of the
    // resource address.
    assetbundleUrl = login->resourceUrl() + std::string(AssetBundleUtility::GetActivePlatformName());
    assetbundleVersion = std::to_string(login->patchVersion());
  }
  if (AssetLoadManager::isValid()) AssetLoadManager::instance()->SetDownloadURL(assetbundleUrl);
}

bool DownloadManager::isValidAssetbundleVersion() {
  // A patch version of 0 becomes "0" and counts as none, like the empty text before a login.
  return !assetbundleVersion.empty() && assetbundleVersion != "0";
}

engine::Task<> DownloadManager::LoadTemporaryAssetBundleURL() {
  assetbundleUrl = PlayerPrefsWrapper::GetString(AssetbundleUrlSaveKey, "");
  assetbundleVersion = PlayerPrefsWrapper::GetString(AssetbundleVersionSaveKey, "");
  // Address and version are only of use together. If one is missing, the saved manifest goes as
  // well, since nothing tells where it came from.
  if (assetbundleUrl.empty() || assetbundleVersion.empty()) {
    if (AssetLoadManager::isValid()) AssetLoadManager::instance()->RemoveSavedMainManifest();
    assetbundleUrl.clear();
    assetbundleVersion.clear();
  } else if (AssetLoadManager::isValid()) {
    AssetLoadManager::instance()->SetDownloadURL(assetbundleUrl);
  }
  co_return;
}

void DownloadManager::SaveTemporaryAssetBundleURL() {
  PlayerPrefsWrapper::SetString(AssetbundleUrlSaveKey, assetbundleUrl);
  PlayerPrefsWrapper::SetString(AssetbundleVersionSaveKey, assetbundleVersion);
}

void DownloadManager::RemoveTemporaryAssetBundleURL() {
  assetbundleUrl.clear();
  assetbundleVersion.clear();
  for (const std::string_view key : {AssetbundleUrlSaveKey, AssetbundleVersionSaveKey}) {
    engine::Preferences::Current().Delete(key);
  }
}

void DownloadManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  // An asset-load manager that outlives this one has nobody to ask any more; its handlers fall silent by themselves.
  fade_.Disconnect();
}

// Tips

void DownloadManager::OnFade(bool fadeOut) {
  if (!fadeOut) {
    HideTips();
  } else if (std::exchange(is_loadInGame_, false)) {
    StartTask(ShowTips(CheckAndLoadType::StartStory));
  }
}

void DownloadManager::HideTips() {
  // Has to be cleared even when nothing is on show, or the next ShowTips would return at once.
  is_showTips_ = false;
  if (downloadTips) downloadTips->Hide();
  if (!downloadScreen_) return;
  // The bar has to be put back while the screen still exists, so this goes before Destroy.
  if (auto* screen = downloadScreen_->Get<DownloadScreen>()) screen->ResetBarPos();
  engine::Destroy(downloadScreen_.Get());
  downloadScreen_ = nullptr;
}

engine::Task<> DownloadManager::LoadTipsScreen() {
  engine::SceneObject* cover = PageManager::instance()->blockerCanvas().gameObject.Get();
  const auto tips = screenLoader_->LoadAndInstantiate<engine::SceneObject>(
      AssetPath("xor/one/ui_prefab/downloadtipsscreen"), cover, -1, AssetLoadFlag::UseBundle);
  co_await screenLoader_->Wait();
  // When the load fails downloadTips stays as it was, so whoever uses it has to test it.
  if (tips && tips->instantiatedObject) downloadTips = tips->instantiatedObject->Get<DownloadTipsScreen>();
}

engine::Task<> DownloadManager::ShowTips(CheckAndLoadType type) {
  // Further calls do nothing until HideTips, so a fade and a check that both ask for tips don't
  // open them twice.
  if (std::exchange(is_showTips_, true)) co_return;
  using enum CheckAndLoadType;
  // The tests rely on the order of the enum: 0 to 4 (AllTitle) open the download screen, 5 to 7
  // (StartArenaTrinity) set tips, and from 8 on there are none. HideTips also takes back the flag
  // that was just set.
  if (type > StartArenaTrinity) co_return HideTips();
  if (type > AllTitle) {
    const bool isPrologue = TutorialManager::isValid() && TutorialManager::isPrologueBeforeHome();
    if (downloadTips) downloadTips->SetTips(isPrologue ? "TUTORIAL_PROLOGUE" : "IN_GAME");
    co_return;
  }
  co_await OpenDownloadScreen();
}

// All it needs may lie in the new data, which isn't in use yet.
engine::Task<> DownloadManager::OpenDownloadScreen() {
  if (downloadScreen_) engine::Destroy(downloadScreen_.Get());
  // The bar stays hidden while the screen is being built and comes back at the end.
  ShowBar(false, false);
  const auto pages = PageManager::instance();
  if (!pages || !pages->blockerCanvas().gameObject || !screenLoader_) co_return;
  SceneObject& canvas = *pages->blockerCanvas().gameObject;
  canvas.SetActive(true);

  screenLoader_->Load<engine::Asset>(AssetPath("xor/one/container/charaprofiledata"), AssetLoadFlag::ReferenceReserve);
  const engine::Ref<AssetLoadObject> screen = screenLoader_->LoadAndInstantiate<SceneObject>(
      AssetPath("xor/one/ui_prefab/downloadscreen"), &canvas, -1, AssetLoadFlag::ReferenceReserve);
  const SoundSettings::SEList& sounds = SoundSettings::Current().SE;
  for (const std::string& name : {sounds.buttonTap, sounds.buttonCancel}) {
    screenLoader_->Load<engine::Asset>(AssetPath("xor/one/se/" + name + ".sab"));
  }
  co_await screenLoader_->Wait();
  screenLoader_->Load<SceneObject>(AssetPath("xor/one/ui_prefab/commonbrowser"));
  co_await screenLoader_->Wait();

  downloadScreen_ = screen ? screen->instantiatedObject : nullptr;
  const engine::Ref<DownloadScreen> shown = downloadScreen_ ? downloadScreen_->Get<DownloadScreen>() : nullptr;
  // A screen that didn't load ends the wait at once. Cover waits for this task, so otherwise a
  // missing screen would hold up the download itself.
  co_await engine::Until([shown] { return !shown || shown->isInit(); });
  ShowBar(true, true);
}

void DownloadManager::ShowBar(bool is_visible, bool is_auto) {
  // The bar is optional; without it a download runs just the same, only unseen.
  if (!downloadBar) return;
  downloadBar->autoVisibleMode = is_auto;
  downloadBar->SetVisible(is_visible);
}
