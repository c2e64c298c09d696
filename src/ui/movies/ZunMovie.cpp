/*
 * Loads all pieces of a movie into memory, then plays them on two players. SetPlaySettings loads
 * and calls Play; from then on OnFrame moves the status along by the state of the current player.
 * When a piece ends, PlayNext starts the second player and swaps the two once it has a picture, so
 * place 0 belongs to the one that shows. PlayEnd and PlayEndError both go through Finish, which
 * acts only once until Play starts the movie anew.
 */
#include "ui/movies/ZunMovie.h"

#include <utility>

#include "assets/files/AssetBundleFiles.h"
#include "assets/files/TextAsset.h"
#include "assets/load/AssetLoader.h"
#include "engine/device/Clock.h"
#include "settings/GlobalSettings.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/CanvasScalerEx.h"
#include "ui/root/UIManager.h"

using engine::MoviePlayer;

namespace {

// What the movies take of the bundles.
int64_t SizeOf(const std::vector<AssetPath>& paths) {
  AssetBundleFiles files;
  // A size of 0 leaves the cache alone.
  if (!files.Initialize(false)) return 0;
  for (const AssetPath& path : paths) {
    AsciiString bundle;
    path.ToAssetBundleName(bundle);
    files.Add(bundle, AssetBundleFiles::Whatever());
  }
  return files.totalSize();
}

} // namespace

// The settings come by value because MovieManager may refill its own while this task waits.
engine::Task<> ZunMovie::SetPlaySettings(PlaySettings settings) {
  if (isMoviePlayImpossible) co_return PlayEndError();
  status = STATUS::Prep;
  isBGMControl_ = settings.bgmCtrl;
  isIgnoreSleep_ = settings.ignoreSleep;

  std::vector<AssetPath> paths;
  for (const std::string& name : settings.nameList) paths.emplace_back(MovieManager::GetMovieAssetPath(name));
  if (PageManager::isValid() && SizeOf(paths) > GlobalSettings::Current().moviePlayClearCacheSize) {
    co_await PageManager::instance()->DoClearMemoryLight(true);
  }
  if (!loader_) loader_ = &Object().Add<AssetLoader>();
  for (const AssetPath& path : paths) loader_->Load<TextAsset>(path);
  co_await loader_->Wait();
  // The movie may have been ended during the wait, and Play would set it going again.
  if (IsPlayEndOrError()) co_return;

  dataList_.clear();
  for (const AssetPath& path : paths) {
    const engine::Ref<AssetLoadObject> load = loader_->Get<TextAsset>(path);
    const TextAsset* movie = load ? load->GetAsset<TextAsset>() : nullptr;
    // One missing or empty file fails the whole movie before any piece plays.
    if (!movie || movie->bytes().empty()) co_return PlayEndError();
    // A copy, as the loaded assets are released below.
    dataList_.push_back(std::make_shared<const std::string>(movie->bytes()));
  }
  loader_->ReleaseAllAssetLoadObjects();
  // Set only after loading, so that a movie that fails earlier leaves the image alone, but before
  // SetFullScreen, which scales it.
  targetImage_ = settings.targetImage;
  isLoop_ = settings.loop;
  SetVolume(settings.vol);
  SetFullScreen(settings.fullScreen);
  Play(settings.prepare);
}

void ZunMovie::Play(bool prepare) {
  if (dataList_.empty()) return;
  isPrepare_ = prepare;
  status = STATUS::Prep;
  playNo = 0;
  prepTime_ = 0;
  Current().Prepare(dataList_[0]);
  SetNextMovie();
}

// The number of the next piece; that of the last one ends the movie.
int ZunMovie::NextNo() const {
  // Three pieces in a loop go 0, 1, 2, 0. Without the loop 2 is followed by 3, which is past the
  // list. The list must not be empty here, or the loop would divide by 0.
  const int count = static_cast<int>(dataList_.size());
  return isLoop_ ? (playNo + 1) % count : playNo + 1;
}

void ZunMovie::SetNextMovie() {
  const auto next = static_cast<size_t>(NextNo());
  if (next < dataList_.size()) movieMaterialList_[1]->Prepare(dataList_[next]);
}

void ZunMovie::OnFrame() {
  if (IsPlayEndOrError() || dataList_.empty()) return;
  // Both are updated, since the second gets the next piece ready while the first plays.
  for (const auto& player : movieMaterialList_) player->Update();
  const MoviePlayer::State state = Current().GetState();
  if (status == STATUS::Prep) {
    if (state == MoviePlayer::State::Ready) {
      status = STATUS::Ready;
      callbacks.prepare(this);
      // The callback itself may have ended the movie.
      if (isPrepare_ || IsPlayEndOrError()) return;
      UpdateDraw(true); // whoever uncovers the screen now sees its first picture
      Current().Start();
    } else if (state == MoviePlayer::State::Prep) {
      prepTime_ += engine::Clock::Current().FrameTime();
      if (prepTime_ >= GlobalSettings::Current().moviePrepWaitTime) {
        // Shared by all movies: later ones end with an error before they load anything.
        isMoviePlayImpossible = true;
        return PlayEndError();
      }
    }
  } else if (status == STATUS::Ready && state == MoviePlayer::State::Playing) {
    status = STATUS::Playing;
  }
  if (state == MoviePlayer::State::Error) PlayEndError();
  if (state == MoviePlayer::State::PlayEnd) PlayNext();
}

// The second player has the next piece ready: it shows as soon as it plays.
void ZunMovie::PlayNext() {
  const int next = NextNo();
  if (static_cast<size_t>(next) >= dataList_.size()) return PlayEnd();
  MoviePlayer& other = *movieMaterialList_[1];
  if (other.GetState() == MoviePlayer::State::Error) return PlayEndError();
  // OnFrame comes here each frame until the switch is done, but only the first time starts the
  // other player.
  if (std::exchange(status, STATUS::WaitSwitch) != STATUS::WaitSwitch) {
    other.Start();
    other.Update();
  }
  // Until then the old player stays current and the image keeps its picture.
  if (other.GetState() != MoviePlayer::State::Playing || !other.Picture()) return;
  playNo = next;
  // UpdateDraw and SetNextMovie go by place, so they have to follow the swap; SetNextMovie needs
  // the new playNo as well.
  std::swap(movieMaterialList_[0], movieMaterialList_[1]);
  UpdateDraw(true);
  SetNextMovie();
  status = STATUS::Playing;
  callbacks.switched(this);
}

void ZunMovie::PlayEnd() {
  Finish(STATUS::PlayEnd, callbacks.playEnd);
}

void ZunMovie::PlayEndError() {
  Finish(STATUS::Error, callbacks.error);
}

void ZunMovie::Finish(STATUS last, const OnMovie& tell) {
  if (IsPlayEndOrError()) return;
  // Set before the callback, so that a PlayEnd from within it returns at once.
  status = last;
  playNo = 0;
  UpdateDraw(false);
  for (const auto& player : movieMaterialList_) player->Stop();
  tell(this);
}

// Pages that are wider than they were designed would stretch a movie that isn't to fill the screen.
void ZunMovie::SetFullScreen(bool full_screen) {
  isFullScreen_ = full_screen;
  if (!targetImage_ || full_screen) return; // its page has it cover the screen
  engine::Vector2 scale(1);
  if (UIManager::instance() && UIManager::instance()->backScreenCanvas.scaler) {
    const CanvasItem& canvas = UIManager::instance()->backScreenCanvas;
    // A canvas 2400 wide with a reference of 1920 gives 0.8. The lower bound of 1 keeps an empty
    // canvas from dividing by 0.
    scale = canvas.scaler->referenceResolution / max(canvas.transform->Size(), engine::Vector2(1));
  }
  targetImage_->Object().SetLocalScale(engine::Vector3(scale, 1));
}

void ZunMovie::UpdateDraw(bool draw) {
  if (!targetImage_) return;
  targetImage_->Object().SetActive(draw);
  targetImage_->SetTexture(draw ? GetRenderTexture() : nullptr);
}

void ZunMovie::SetVolume(float vol) {
  const GlobalSettings::Option& option = GlobalSettings::Current().option;
  const bool isOpening = Object().Name().starts_with("op");
  // An option of 7 with vol 1 gives 0.7.
  vol *= 0.1f * static_cast<float>(isOpening ? option.volumeBGM() : option.volumeSE());
  for (const auto& player : movieMaterialList_) player->SetVolume(vol);
}

void ZunMovie::OnTeardown() {
  if (!IsPlayEndOrError()) UpdateDraw(false); // else its place may have the next movie already
}
