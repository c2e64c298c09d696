/*
 * Starts movies from the shared settings and keeps them in movieList until they end. Each frame
 * drops the ended ones first, then asks the rest whether the music has to be off and the screen
 * awake. Both of these are changed only when the answer differs from that of the last frame.
 */
#include "ui/movies/MovieManager.h"

#include <algorithm>
#include <utility>

#include "settings/GlobalSettings.h"
#include "sound/SoundManagerEx.h"

engine::Ref<ZunMovie> MovieManager::Play(ZunMovie::OnMovie cb_error, ZunMovie::OnMovie cb_prepare,
                                         ZunMovie::OnMovie cb_playend, ZunMovie::OnMovie cb_switch) {
  if (!settings.IsValid()) {
    cb_error(nullptr);
    return nullptr;
  }
  ZunMovie& movie = engine::SceneObject::Create(settings.nameList[0], &Object()).Add<ZunMovie>();
  // The callbacks have to be in place before Open, whose task may end the movie with an error.
  movie.callbacks = {std::move(cb_error), std::move(cb_prepare), std::move(cb_playend), std::move(cb_switch)};
  movieList.push_back(&movie);
  movie.Open(settings);
  return &movie;
}

void MovieManager::PlayEnd(ZunMovie* movie) {
  if (movie) movie->PlayEnd();
}

engine::Ref<ZunMovie> MovieManager::GetMovie(std::string_view name) const {
  const auto found =
      std::ranges::find_if(movieList, [&](const auto& movie) { return movie && movie->Object().Name() == name; });
  return found == movieList.end() ? nullptr : *found;
}

// A movie counts from the moment it begins to load, as ZunMovie::IsPlaying includes Prep.
bool MovieManager::IsPlaying() const {
  return std::ranges::any_of(movieList, [](const auto& movie) { return movie && movie->IsPlaying(); });
}

bool MovieManager::IsNotPlayEnd() const {
  return std::ranges::any_of(movieList, [](const auto& movie) { return movie && !movie->IsPlayEndOrError(); });
}

// Destroys the movies without PlayEnd, so their playEnd callbacks are not called from here.
void MovieManager::Clear() {
  settings.Clear();
  for (const auto& movie : movieList) {
    if (movie) engine::Destroy(&movie->Object());
  }
  movieList.clear();
}

// "story_01" becomes "xor/one/movie_story/story_01.usm"; names with neither prefix go to the
// common folder.
std::string MovieManager::GetMovieAssetPath(std::string_view movie_name) {
  const std::string_view folder = movie_name.starts_with("gacha")   ? "movie_gacha"
                                  : movie_name.starts_with("story") ? "movie_story"
                                                                    : "movie_common";
  return "xor/one/" + std::string(folder) + "/" + std::string(movie_name) + ".usm";
}

void MovieManager::OnFrame() {
  // This comes first because it also drops empty references, and plays() below doesn't check for
  // them.
  RemoveEnded();
  const auto plays = [this](bool (ZunMovie::*wants)() const) {
    return std::ranges::any_of(movieList, [wants](const auto& movie) {
      return (*movie.*wants)() && (movie->IsPlaying() || movie->IsPause());
    });
  };
  ControlMusic(plays(&ZunMovie::IsBGMControl));
  const bool isAwake = plays(&ZunMovie::IsIgnoreSleep);
  if (std::exchange(lastIgnoreSleep_, isAwake) != isAwake) {
    GlobalSettings::instance()->SetSleepTimeout(isAwake, SleepMask::movie);
  }
}

void MovieManager::RemoveEnded() {
  std::erase_if(movieList, [](const engine::Ref<ZunMovie>& movie) {
    if (movie && !movie->IsPlayEndOrError()) return false;
    if (movie) engine::Destroy(&movie->Object());
    return true;
  });
}

void MovieManager::ControlMusic(bool isOff) {
  const engine::Ref<SoundManagerEx> sound = SoundManagerEx::instance();
  // beforeBgm_ holds a value just while the music is off for a movie, so repeated calls with the
  // same wish do nothing.
  if (!sound || isOff == beforeBgm_.has_value()) return;
  if (isOff) {
    beforeBgm_ = {sound->GetBGMID(), sound->bgmAudioVolume()};
    sound->ChangeBGM(-1, 1, 1);
    return;
  }
  const auto [id, volume] = *std::exchange(beforeBgm_, std::nullopt);
  // Music that was started during the movie goes on, and the remembered one is forgotten.
  const bool isStillOff = sound->GetBGMID() == -1; // nobody asked for other music
  if (isStillOff) sound->ChangeBGM(id, volume, 1);
}
