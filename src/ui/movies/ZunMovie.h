#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/movies/MoviePlayer.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "engine/ui/graphics/RawImage.h"

class AssetLoader;

// Plays one movie, or several one after another without a gap: while one plays, a second player gets the next ready.
// MovieManager makes it, and destroys it when it has ended.
class ZunMovie : public engine::Component {
 public:
  enum class STATUS : uint8_t {
    Stop,
    Prep,  // loads or gets ready
    Ready, // its first picture is there
    Playing,
    WaitSwitch, // the next piece begins
    PlayEnd,
    Error,
  };

  // How the next movie is to be played.
  struct PlaySettings {
    std::vector<std::string> nameList;         // played in this order
    engine::Ref<engine::RawImage> targetImage; // shows it
    bool prepare = false;                      // only gets it ready
    bool loop = false;
    float vol = 1;
    bool fullScreen = true;
    bool bgmCtrl = true;     // without the music
    bool ignoreSleep = true; // the screen stays on

    bool IsValid() const { return !nameList.empty() && !nameList[0].empty(); }
    void Clear() { *this = PlaySettings(); }
  };

  using OnMovie = engine::Callback<void(ZunMovie*)>;
  struct Callbacks {
    OnMovie error, prepare, playEnd, switched;
  };

  static inline bool isMoviePlayImpossible = false; // one took too long to get ready: no other is tried in this run

  STATUS status = STATUS::Stop;
  int playNo = 0; // of the piece that shows
  Callbacks callbacks;

  void Open(const PlaySettings& settings) { StartTask(SetPlaySettings(settings)); }
  void Play(bool prepare); // from the first piece
  void PlayEnd();

  bool IsPlaying() const { return status >= STATUS::Prep && status <= STATUS::WaitSwitch; }
  bool IsPrep() const { return status == STATUS::Prep; }
  bool IsReady() const { return status == STATUS::Ready; }
  bool IsPlayEndOrError() const { return status == STATUS::PlayEnd || status == STATUS::Error; }
  bool IsPause() const { return Current().IsPaused(); }
  void Unpause() { Current().SetPaused(false); }
  bool IsLoop() const { return isLoop_; }
  bool IsFullScreen() const { return isFullScreen_; }
  bool IsBGMControl() const { return isBGMControl_; }
  bool IsIgnoreSleep() const { return isIgnoreSleep_; }

  // A share of what the player's options say: music for movies whose name begins with "op", effects for others.
  void SetVolume(float vol);
  void SetLoop(bool loop) { isLoop_ = loop; }
  void SetFullScreen(bool full_screen);
  // What it shows now; null when it shows nothing.
  engine::Texture* GetRenderTexture() const { return Current().Picture(); }

  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(ZunMovie, Component)

 private:
  engine::Task<> SetPlaySettings(PlaySettings settings);
  engine::MoviePlayer& Current() const { return *movieMaterialList_[0]; }
  int NextNo() const;
  void SetNextMovie();
  void PlayNext();
  void PlayEndError();
  void Finish(STATUS last, const OnMovie& tell);
  void UpdateDraw(bool draw);

  std::array<std::unique_ptr<engine::MoviePlayer>, 2> movieMaterialList_ = {std::make_unique<engine::MoviePlayer>(),
                                                                            std::make_unique<engine::MoviePlayer>()};
  std::vector<std::shared_ptr<const std::string>> dataList_; // the movie files in their order
  engine::Ref<engine::RawImage> targetImage_;
  engine::Ref<AssetLoader> loader_;
  bool isPrepare_ = false, isLoop_ = false, isFullScreen_ = true, isBGMControl_ = true, isIgnoreSleep_ = true;
  float prepTime_ = 0; // seconds that it has been getting ready
};
