#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "assets/files/AssetPath.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "records/enums/Events.h"
#include "shared/backgrounds/BackGroundFader.h"
#include "shared/backgrounds/BackGroundScreen.h"
#include "ui/movies/ZunMovie.h"

class AssetLoader;

// Shows what lies behind the pages outside of battles: a picture, a template, a card's cut-in or a movie, each above a
// default picture. The old background stays as a still while the next one loads, and then fades; of several requests
// the last one counts. Start-up adds it beside the UI root and waits for DoInitialize; before that, requests do
// nothing.
class BackGroundManager : public ComponentSingleton<BackGroundManager> {
 public:
  using FadeType = BackGroundFadeType;
  using ProcessType = BackGroundProcessType;

  bool isAdvResetDisabled = false; // the end of an adventure leaves the quality settings of battles alone
  engine::Ref<engine::Texture> nextDefaultTexture; // in place of the usual default, for the next background only

  engine::Task<> DoInitialize();

  // Pictures by their name: "disable" hides everything, "black" is black, an empty one leaves the default picture.
  void LoadImage(float fade_time, std::string_view name, bool isMask = false, FadeType fade_type = FadeType::Normal,
                 ProcessType process_type = ProcessType::Default);
  void LoadImage(float fade_time, int32_t id, bool isMask = false, FadeType fade_type = FadeType::Normal,
                 ProcessType process_type = ProcessType::Default);
  // A template when its bundle begins with "common_bg".
  void LoadImage(float fade_time, const AssetPath& path, bool isMask = false, FadeType fade_type = FadeType::Normal,
                 ProcessType process_type = ProcessType::Default, bool is_adv_reset_disabled = false);
  void LoadImageMainStoryBG(int32_t series, bool is_hard, ProcessType process_type = ProcessType::Default);
  // A picture whose opacity lies in a texture of its own.
  void LoadEffectImage(float fade_time, const AssetPath& path, bool isMask = false,
                       FadeType fade_type = FadeType::Normal);
  // A card before a picture; either path may be empty.
  void LoadCardCutinImage(float fade_time, const AssetPath& cutin_path, const AssetPath& bg_path, bool isMask = false,
                          FadeType fade_type = FadeType::Normal);

  // Several that take turns.
  struct BGInfo {
    bool is_mask = false;
    EventPageBackgroundType bgtype{};
    int32_t bgid = 0;   // 0 for none
    int32_t cardid = 0; // of the picture of a card before it; 0 for none
    engine::Ref<engine::Texture> default_bgtex{};
  };
  std::vector<BGInfo> bgInfoList;
  int32_t bgIndex = 0;
  double bgLastTime = 0; // when the one that shows came, in seconds since the start
  float bgInterval = 0;
  void ChangeBackGround(int32_t index, bool is_update = false);
  // Each frame: the next one, when it is due and nothing else is under way.
  void UpdateBackGround(const engine::Callback<void()>& change_cb = {});

  // A texture that the caller keeps as long as it shows.
  void SetImage(float fade_time, engine::Texture* texture, bool isMask = false, FadeType fade_type = FadeType::Normal,
                ProcessType process_type = ProcessType::Default);
  void DoSetImage(engine::Texture* texture, bool isMask = false, ProcessType process_type = ProcessType::Default);
  void SetNextDefaultImage(engine::Texture* texture) { nextDefaultTexture = texture; }

  // The callback runs when the movie is ready to show, and also when it can't be played.
  void SetMovie(float fade_time, std::string_view name, bool is_loop = false, bool isMask = false, float vol = 1,
                bool is_leftshift = false, const engine::Callback<void()>& cb = nullptr,
                FadeType fade_type = FadeType::Normal);
  engine::Ref<ZunMovie> currentPlayingMovie() const; // null when none plays

  // Leaves the default picture alone, or with the template that shows.
  void ResetDefault(bool resetTemplate = true);
  void Disable(bool reset_capture_camera = true); // hides everything
  engine::Hold Hide();                            // as long as the hold lasts, for a scene behind the pages

  // Fades from what is seen now to what the caller makes of it, at once or in a task.
  void ChangeScreen(float fade_time, const engine::Callback<void()>& on_change, FadeType fade_type = FadeType::Normal);
  void ChangeScreen(float fade_time, engine::Task<> change_routine, FadeType fade_type = FadeType::Normal);
  // Lays a blurred still of the back screen over it, from which the next change fades.
  void PretreatScreenShot(const engine::Callback<void()>& on_complete);
  void DestroyBGScreenRenderer(); // ends the still at once

  // A change is under way. One that waits until a dialog closes is none: whoever waits for it may keep that one shut.
  bool isLoading() const;
  bool isUseTemplate() const { return bool(imageObject_); }
  engine::Vector3 backscreenScale() const; // of pictures of 16:9

  COMPONENT(BackGroundManager, ComponentSingleton<BackGroundManager>)

 private:
  engine::Task<> DoChangeScreen(float fade_time, engine::Callback<void()> on_change, engine::Task<> change_routine,
                                FadeType fade_type);
  engine::Task<> DoLoadImage(AssetPath path, bool isMask, ProcessType process_type, bool is_adv_reset_disabled);
  engine::Task<> DoLoadEffectImage(AssetPath path, bool isMask);
  engine::Task<> DoLoadTemplate(AssetPath path);
  engine::Task<> DoLoadCardCutin(AssetPath cutin_path, AssetPath bg_path, bool isMask);
  engine::Task<> DoSetMovie(std::string name, bool is_loop, bool isMask, float vol, bool is_leftshift,
                            engine::Callback<void()> cb);
  engine::Task<> DoPretreatScreenShot(engine::Callback<void()> on_complete);
  void BeginLoad();
  void DropLoader();
  void SetShown(bool isShown);

  engine::Ref<BackGroundScreen> screen_;
  engine::Ref<engine::Texture> defaultTexture_; // below all others, and at the right of masked ones
  bool isShown_ = false;
  int32_t hides_ = 0; // the holds of those who hide it
  engine::Ref<BackGroundFader> fader_;
  engine::TaskHandle nowTask_;                   // the change under way
  engine::Ref<AssetLoader> loader_;              // holds what shows
  engine::Ref<engine::SceneObject> imageObject_; // the copy of a template
  engine::Ref<ZunMovie> movie_;
};
