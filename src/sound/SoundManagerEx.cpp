/*
 * Turns numbers and names of music, effects and voices into asset paths, loads them and hands the
 * clips to the inherited players. Effects and voices share one loader and meet in the two private
 * steps of Play: the one by path finds or loads the asset, the one by clip decides whether it
 * sounds and tells the callback. Music uses two loaders in turn and a counter, bgmChange_, by
 * which a finished load sees whether it is still wanted. The volumes follow the player's options
 * through a connection made in OnCreated.
 */
#include "sound/SoundManagerEx.h"

#include <algorithm>

#include "assets/files/TextAsset.h"
#include "assets/load/AssetLoader.h"
#include "engine/text/Format.h"
#include "settings/GlobalSettings.h"

namespace {

// A loader is made at its first use, so a null one counts as not loading.
bool IsLoading(const engine::Ref<AssetLoader>& loader) {
  return loader && loader->isLoading();
}

bool IsVoice(SoundManagerBase::Type type) {
  return type == SoundManagerBase::Type::Voice2D || type == SoundManagerBase::Type::Voice3D;
}

} // namespace

bool SoundManagerEx::isLoading() const {
  return IsLoading(soundLoader_) || std::ranges::any_of(bgmLoader_, IsLoading);
}

// Music

void SoundManagerEx::ChangeBGM(int32_t bgm_id, float volume, float fadeout_time) {
  // Asking for the current piece again does nothing, even with another volume.
  if (bgm_id == currentBGMID) return;
  currentBGMID = bgm_id;
  // Silence starts no load, so it has to count here to void one that is still running. If a load
  // holds 6 and ChangeBGM(0) makes it 7, that load ends without playing.
  bgmChange_++;
  volume = std::clamp(volume, 0.f, 1.f);
  if (bgm_id < 1) return PlayBGM(nullptr, volume, fadeout_time);
  if (!AssetLoadManager::isValid()) return;

  // Changes between 0 and 1, so the release below leaves alone what the previous request loaded,
  // which may still be playing.
  bgmIndex_ = 1 - bgmIndex_;
  engine::Ref<AssetLoader>& loader = bgmLoader_[size_t(bgmIndex_)];
  if (loader) {
    loader->ReleaseAllAssetLoadObjects();
  } else {
    loader = &Object().Add<AssetLoader>();
  }
  StartTask(_LoadBGM(loader, volume, fadeout_time));
}

engine::Task<> SoundManagerEx::_LoadBGM(engine::Ref<AssetLoader> loader, float volume, float fadeout_time) {
  const uint32_t change = ++bgmChange_;
  const engine::Ref<AssetLoadObject> load =
      loader->Load<TextAsset>(AssetPath(AssetPacking::one, AssetEncrypt::xor_, AsciiString("bgm"),
                                        AsciiString(engine::Format("bgm_{0:D9}.sab", currentBGMID))));
  // A load that has gone away ends the wait too, and is then treated like one without an asset.
  co_await engine::Until([&] { return !load || !load->isLoading(); });
  if (change != bgmChange_) co_return; // other music or silence was asked for meanwhile
  // When the load fails, PlayBGM isn't called and the old piece simply goes on.
  if (TextAsset* clip = load ? load->GetAsset<TextAsset>() : nullptr) PlayBGM(clip, volume, fadeout_time);
}

bool SoundManagerEx::isPlayingBGM() const {
  // Loading and fading count as playing, so whoever polls this sees no gap between two pieces.
  return IsChangingBGM() || std::ranges::any_of(bgmLoader_, IsLoading) || controller->IsPlaying(bgm());
}

void SoundManagerEx::PlayShotBGM(int32_t bgm_id, SoundCallback cb) {
  // Goes the way of an effect: it has the volume of SE2D, not that of the music, and its asset is
  // kept by soundLoader_.
  Play(engine::Format("xor/one/bgm/bgm_{0:D9}", bgm_id), Type::SE2D, nullptr, std::move(cb));
}

// Effects and voices

void SoundManagerEx::PlaySE(std::string_view name, SoundCallback cb) {
  Play("xor/one/se/" + std::string(name), Type::SE2D, nullptr, std::move(cb));
}

void SoundManagerEx::PlaySE(int64_t se_id, SoundCallback cb) {
  // The number is padded to 13 digits: 7 becomes se_0000000000007.
  Play(engine::Format("xor/one/se/se_{0:d13}", se_id), Type::SE2D, nullptr, std::move(cb));
}

void SoundManagerEx::PlaySE3D(std::string_view name, Master master, SoundCallback cb) {
  Play("xor/one/se/" + std::string(name), Type::SE3D, master, std::move(cb));
}

void SoundManagerEx::PlaySE3D(int64_t se_id, Master master, SoundCallback cb) {
  Play(engine::Format("xor/one/se/se_{0:d13}", se_id), Type::SE3D, master, std::move(cb));
}

void SoundManagerEx::PlayVoice(std::string_view path_name, SoundCallback cb) {
  // Unlike the names of effects, this is already the whole path, and only the ending is added
  // later.
  Play(path_name, Type::Voice2D, nullptr, std::move(cb));
}

void SoundManagerEx::PlayVoice3D(std::string_view path_name, Master master, SoundCallback cb) {
  Play(path_name, Type::Voice3D, master, std::move(cb));
}

void SoundManagerEx::Play(std::string_view path_name, Type type, Master master, SoundCallback cb) {
  // The null clip is refused in the other Play: a voice still answers with an empty handler, an
  // effect stays silent.
  if (!AssetLoadManager::isValid()) return Play(nullptr, type, master, std::move(cb));
  if (!soundLoader_) soundLoader_ = &Object().Add<AssetLoader>();
  AssetLoader& loader = replaceLoader_ ? *replaceLoader_ : *soundLoader_;
  const AssetPath path(std::string(path_name) + ".sab");
  if (const engine::Ref<AssetLoadObject> held = loader.Get<TextAsset>(path)) {
    // The asset is already held by this loader, so there is nothing more to do when it was only to
    // be loaded.
    if (!loadOnly_) Play(held->GetAsset<TextAsset>(), type, master, std::move(cb));
    return;
  }
  // A voice may well not exist, as not every line was recorded, so its absence isn't treated as an
  // error.
  AssetLoadFlag flags = IsVoice(type) ? AssetLoadFlag::IgnoreError : AssetLoadFlag::None;
  if (replaceLoader_ && path_name.starts_with("xor/dir")) flags |= AssetLoadFlag::UseBundle;
  engine::Callback<void()> play;
  if (!loadOnly_) {
    // The callback is copied, not moved, because TellMissingVoice below needs it as well. When
    // only loading, play stays empty and the asset is just kept.
    play = {this, [=, this] { Play(AssetLoadManager::current->GetAsset<TextAsset>(), type, master, cb); }};
  }
  const engine::Ref<AssetLoadObject> load = loader.Load<TextAsset>(path, flags, play);
  if (IsVoice(type) && !loadOnly_) StartTask(TellMissingVoice(AssetLoadObject::Var(load.Get()), std::move(cb)));
}

// Only a load that succeeds calls back.
engine::Task<> SoundManagerEx::TellMissingVoice(AssetLoadObject::Var load, SoundCallback cb) {
  co_await engine::Until([&load] { return !load || !load->isLoading(); });
  // With an asset there is nothing to tell: the callback of the load plays it and passes on the
  // handler.
  if (!load || !load->GetAsset<TextAsset>()) cb({});
}

void SoundManagerEx::Play(engine::Object* clip, Type type, Master master, SoundCallback cb) {
  const bool isForgotten = cb != nullptr && !cb; // whoever asked for it has gone while it was loaded
  // An effect is still played when its asker has gone; a voice is dropped.
  if (isForgotten && IsVoice(type)) return;
  const bool isRefused = !clip || isExistLatest(clip);
  if (isRefused && IsVoice(type)) return cb({}); // who speaks waits for it
  if (isRefused) return;
  const bool is3D = type == Type::SE3D || type == Type::Voice3D;
  // These leave out the checks of SoundManager::Play. The one for recent clips was made above, so
  // the clip has to be entered in latestList_ here too.
  const Player player = is3D ? Play3D(type, master, clip, 1, false, -1) : Play2D(type, clip, 1, false, -1);
  if (player) AddLatestList(player, clip);
  // If the player could not start, the Ref is null and the callback gets an empty handler, so it
  // is told either way.
  cb(SoundHandler(player));
}

void SoundManagerEx::OneShot(const engine::Vector3& position, engine::Object* clip, float volume) {
  // The flag holds back just the three forms of OneShot; PlaySE and PlayVoice don't look at it.
  if (!isSceneSilent) DravSoundManager::OneShot(position, clip, volume);
}

void SoundManagerEx::OneShot(engine::SceneObject* master, engine::Object* clip, float volume) {
  if (!isSceneSilent) DravSoundManager::OneShot(master, clip, volume);
}

void SoundManagerEx::OneShot(engine::Object* clip, float volume) {
  if (!isSceneSilent) DravSoundManager::OneShot(clip, volume);
}

void SoundManagerEx::StopSound(Type type) {
  // Relies on Stop leaving playSound as it is during the loop: an erase by EndSound would
  // invalidate the iterators.
  for (const auto& player : playSound) {
    if (player->type == type) player->Stop();
  }
}

void SoundManagerEx::StopVoice() {
  StopSound(Type::Voice2D);
  StopSound(Type::Voice3D);
}

void SoundManagerEx::ClearCache() {
  if (!soundLoader_) return;
  // Only effects and voices are released. The loader itself stays for the next Play, and the
  // loaders of the music aren't touched.
  soundLoader_->ReleaseAllAssetLoadObjects();
  DravSoundManager::ClearCache();
}

// Options

void SoundManagerEx::OnCreated() {
  // Comes first because it makes the controller and the music source, which the handler below
  // reaches through SetBGMVolume.
  DravSoundManager::OnCreated();
  using Option = GlobalSettings::Option;
  volumes_ = Option::onVolume.Connect({this, [this](const Option& option) {
                                         constexpr float full = Option::maxVolume;
                                         // Options count up to maxVolume, the manager from 0 to 1:
                                         // half of maxVolume gives 0.5.
                                         SetBGMVolume(float(option.volumeBGM()) / full);
                                         SetSEVolume(float(option.volumeSE()) / full);
                                         SetVoiceVolume(float(option.volumeVoice()) / full);
                                       }});
}

void SoundManagerEx::SetBGMVolume(float volume) {
  // Differs from SetBgmVolume by more than its spelling: this one limits the value first, so 1.2
  // becomes 1.
  SetBgmVolume(std::clamp(volume, 0.f, 1.f));
}

void SoundManagerEx::SetSEVolume(float volume) {
  // Flat and 3D effects share one option. Type::ME is set neither here nor for voices, so it keeps
  // its own volume.
  for (const Type type : {Type::SE2D, Type::SE3D}) SetVolume(type, std::clamp(volume, 0.f, 1.f));
}

void SoundManagerEx::SetVoiceVolume(float volume) {
  for (const Type type : {Type::Voice2D, Type::Voice3D}) SetVolume(type, std::clamp(volume, 0.f, 1.f));
}
