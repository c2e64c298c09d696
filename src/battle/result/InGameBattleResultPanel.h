#pragma once

#include "engine/objects/SceneObject.h"

// One of the panels that the result page shows, each when its turn has come.
class InGameBattleResultPanel : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Anim; // has the motions "Show" and "Hide"

  virtual void Setup() {} // as the battle ended
  virtual void Play(bool isShown);
  virtual bool isPlaying() const { return IsPlayingTween(); }

  COMPONENT(InGameBattleResultPanel, Component, go_Anim)

 protected:
  bool IsPlayingTween() const;
};
