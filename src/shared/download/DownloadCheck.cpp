// What is missing, and whether the player wants it.

#include "core/device/PlatformUtility.h"
#include "engine/tasks/Answer.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "settings/GlobalSettings.h"
#include "shared/download/DownloadBar.h"
#include "shared/download/DownloadLists.h"
#include "shared/download/DownloadManager.h"
#include "shared/download/DownloadPatience.h"

using enum DownloadManager::CheckAndLoadType;
using engine::Answer;
using engine::Task;

namespace {

SystemVoiceDownloadType VoiceOption() {
  return GlobalSettings::Current().option.systemVoiceDownload;
}

} // namespace

// Fills the lists, then settles whether the caller may go on. True means that nothing has to be
// fetched, or that the player agreed and the device has room.
Task<bool> DownloadManager::CheckData(CheckAndLoadType type, DoCheckDataAddFiles do_add_files, bool is_voice_confirm,
                                      bool is_force_next) {
  ClearCheck();
  // The new manifest must come before the lists are initialized, because it sets the reserve flag
  // that they are given.
  if (type == AfterLoginTutorial || type == AfterLogin || type == AllTitle) co_await LoadNewManifest();
  tempFiles_.Initialize(tempIsMainManifestReserve_);
  tempFilesStoryVoice_.Initialize(tempIsMainManifestReserve_);
  tempFiles_.AddNeedDownloadInternal();
  co_await AddFilesOf(type);
  // Awaited before anything is counted, as the collector may still be adding files.
  co_await do_add_files();

  bool goesOn = true;
  if (IsAllThere(is_voice_confirm)) {
    co_await PassOver(type);
  } else {
    goesOn = co_await AskAndMakeRoom(type, is_force_next);
  }
  if (goesOn) {
    if (downloadBar) downloadBar->autoVisibleMode = true;
  } else if (std::exchange(tempIsMainManifestReserve_, false)) {
    AssetLoadManager::instance()->ReleaseReservingMainManifest(); // and the former one is in use again
  }
  co_return goesOn;
}

void DownloadManager::ClearCheck() {
  tempIsMainManifestReserve_ = false;
  tempFiles_ = {};
  tempFilesStoryVoice_ = {};
  // Voices play unless a later step finds that they are not wanted.
  isPlayStoryVoice = true;
  isDownloadVoice = false;
  if (downloadBar) downloadBar->autoVisibleMode = false;
}

Task<> DownloadManager::WaitForLoads() {
  DownloadPatience patience;
  while (AssetLoadManager::instance()->isLoading()) {
    patience.Update(0);
    co_await engine::NextFrame();
  }
}

Task<> DownloadManager::LoadNewManifest() {
  const engine::Ref<AssetLoadManager> assets = AssetLoadManager::instance();
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  // The cache may be used only with a login client that has passed the gate and allows the CDN.
  // The manifest call takes the opposite of this flag.
  const bool mayBeCached = login && login->gateined() && login->cdnEnable();
  co_await WaitForLoads(); // by the former list, and what fails of it is told as such
  const bool isNew = assets->LoadMainManifest(assetbundleVersion, assetbundleVersion, !mayBeCached, false);
  co_await WaitForLoads();
  // Set only for a new manifest that is really held in reserve, since a refusal in CheckData
  // releases it by this flag.
  tempIsMainManifestReserve_ = isNew && assets->reserveManifest();
}

Task<> DownloadManager::AddFilesOf(CheckAndLoadType type) {
  switch (type) {
    case AfterLoginTutorial:
      return DownloadLists::AddTutorialData(*loader_, tempFiles_, true);
    case AfterLogin:
    case InTutorial:
      return DownloadLists::AddNeedDownloadBasicData(*loader_, tempFiles_);
    case All:
    case AllTitle:
      return DownloadLists::AddNeedDownloadAll(*loader_, tempFiles_, tempFilesStoryVoice_);
    default:
      // The types for starting a story or battle add nothing here; their own collector does it.
      return {};
  }
}

// The player

bool DownloadManager::IsAllThere(bool is_voice_confirm) const {
  // Missing voices alone can lead to a question. With no other files and 5 voices, the answer is
  // false if voices are to be confirmed, but true if the option is AlwaysNone.
  const bool offersVoices = is_voice_confirm && tempFilesStoryVoice_.count() > 0;
  return tempFiles_.count() == 0 && (!offersVoices || VoiceOption() == SystemVoiceDownloadType::AlwaysNone);
}

Task<> DownloadManager::PassOver(CheckAndLoadType type) {
  if (type == All || type == AllTitle) {
    const Answer<bool> closed;
    DownloadDialogs::OpenDownloadAllAlready({this, closed.Closer()});
    co_await closed;
  } else if (VoiceOption() == SystemVoiceDownloadType::AlwaysNone) {
    // Voices may be missing while the check still passes, so playing them is switched off.
    isPlayStoryVoice = false;
  }
}

Task<bool> DownloadManager::AskAndMakeRoom(CheckAndLoadType type, bool is_force_next) {
  DownloadDialogs::Consent consent{.isYes = true};
  // Forcing skips the question but not the check for room below.
  if (!is_force_next) consent = co_await AskPlayer(type);
  if (!consent.isYes) co_return false;

  if (tempFilesStoryVoice_.count() > 0) {
    // This compares places in the enum, so a type inserted between StartStory and StartCoop is
    // treated like them here and in AskPlayer.
    if (type >= StartStory && type <= StartCoop) isPlayStoryVoice = consent.withVoices;
    if (consent.withVoices) {
      for (auto voice = tempFilesStoryVoice_.iterator(); voice.Next();) {
        // Voices join the main list before HasRoom is asked, so their size counts as well.
        tempFiles_.Add(voice.file, AssetBundleFiles::Whatever());
      }
      isDownloadVoice = true;
    }
  }
  if (HasRoom()) co_return true;
  const Answer<bool> closed;
  DownloadDialogs::OpenDownloadCapacityError({this, closed.Closer()});
  co_await closed;
  co_return false;
}

Task<DownloadDialogs::Consent> DownloadManager::AskPlayer(CheckAndLoadType type) {
  using namespace DownloadDialogs;
  const int64_t size = tempFiles_.totalSize(), voices = tempFilesStoryVoice_.totalSize();
  const Answer<Consent> choice;
  if (type == All || type == AllTitle) {
    OpenDownloadAll(size, voices, {this, choice.Taker()});
    co_return co_await choice;
  }
  if (type >= StartStory && type <= StartCoop) {
    OpenDownloadAdditionContents(size, voices, {this, choice.Taker()});
    co_return co_await choice;
  }
  const Answer<bool> answer;
  const auto open = type == InTutorial ? OpenDownloadAddition : OpenDownloadUpdate;
  // These dialogs offer no separate choice of voices, so they show one sum and give back a plain
  // yes or no.
  open(size + voices, {this, answer.Taker()});
  co_return Consent{.isYes = co_await answer};
}

bool DownloadManager::HasRoom() const {
  const int64_t left = PlatformUtility::GetStorageFreeSize(); // negative when the device doesn't tell
  const int64_t buffer = GlobalSettings::Current().downloadStorageFreeBuffer;
  // The buffer must stay free after the download. With 150 free and a buffer of 20, files of 130
  // fit and files of 131 don't.
  return left < 0 || left - tempFiles_.totalSize() >= buffer;
}
