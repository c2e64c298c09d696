#pragma once

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"

// Tells a page when the player leaves the game and comes back. That another window is in front counts as leaving.
class ApplicationPause : public engine::Component {
 public:
  using Changed = engine::Callback<void(bool isPause)>;

  static ApplicationPause& AddComponentTo(engine::SceneObject& obj, const Changed& onChange);

  Changed onChange;
  bool isPause = false;

  void OnPause(bool pause);

  void OnAppPaused(bool paused) override { OnPause(paused); }
  void OnAppFocused(bool focused) override { OnPause(!focused); }

  COMPONENT(ApplicationPause, Component)
};
