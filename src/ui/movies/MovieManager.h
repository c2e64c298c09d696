#pragma once

#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "ui/movies/ZunMovie.h"

// Plays movies. While one plays that asks for it, the music is off and the screen stays on.
class MovieManager : public ComponentSingleton<MovieManager> {
 public:
  // Filled before each Play, and free for the next movie at once.
  ZunMovie::PlaySettings settings;
  std::vector<engine::Ref<ZunMovie>> movieList; // those that have not ended

  // Null, after a call of cb_error with null, when no movie is named.
  engine::Ref<ZunMovie> Play(ZunMovie::OnMovie cb_error = nullptr, ZunMovie::OnMovie cb_prepare = nullptr,
                             ZunMovie::OnMovie cb_playend = nullptr, ZunMovie::OnMovie cb_switch = nullptr);
  void PlayEnd(ZunMovie* movie);
  void PlayEnd(std::string_view name) { PlayEnd(GetMovie(name).Get()); }
  // By the name of its first piece.
  engine::Ref<ZunMovie> GetMovie(std::string_view name) const;
  bool IsPlaying() const;
  bool IsNotPlayEnd() const;
  void Clear(); // ends all

  static std::string GetMovieAssetPath(std::string_view movie_name);

  void OnFrame() override;

  COMPONENT(MovieManager, Component)

 private:
  void RemoveEnded();
  void ControlMusic(bool isOff);

  // The music that comes back after the movie, and how loud it was.
  std::optional<std::pair<int32_t, float>> beforeBgm_;
  bool lastIgnoreSleep_ = false;
};
