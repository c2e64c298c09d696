#pragma once

#include <string>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

class PageBase;

// "Level up!" across a page, with its effect. Pages make it by Overlay; it hides itself at its end.
class CharacterLevelupMessage : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_GText;
  std::string effectName = "ef_ui_00000_001_001_01";
  float waitTime = 1;

  bool isPlaying() const { return playing_.IsRunning(); }
  void Play();
  void Play(const std::string& text);
  void Hide(); // a player who has no time

  // Shows an effect just above the top page and waits that many seconds; below 0 until the effect has ended. What can't
  // be shown is over at once.
  static engine::Task<> DoPlayEffect(std::string fxName, float waitSec);

  COMPONENT_CLASS(CharacterLevelupMessage, Component)

 private:
  engine::Task<> Direct();

  engine::TaskHandle playing_;
};

// "Rank up!"
class ReleaseLevelupMessage : public CharacterLevelupMessage {
 public:
  ReleaseLevelupMessage() { effectName = "ef_ui_00000_001_001_02"; }

  COMPONENT(ReleaseLevelupMessage, CharacterLevelupMessage)
};

// What has risen, flying up.
class CharacterGrowUpFText : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_SubText;
  engine::Ref<TweenGroup> twn_Anim;

  // The callback runs at the end, at once where nothing can fly.
  void Play(const std::string& text, const engine::Callback<void()>& onComplete);

  COMPONENT_CLASS(CharacterGrowUpFText, Component)
};

// A copy of a template that came with the page, above all else on it and hidden. Null where the page has none.
engine::SceneObject* InstantiateOverlayObject(PageBase& page, std::string_view templateName);
template <class Message>
engine::Ref<Message> InstantiateOverlay(PageBase& page) {
  engine::SceneObject* overlay = InstantiateOverlayObject(page, Message::StaticClass().name);
  return overlay ? overlay->Get<Message>() : nullptr;
}
