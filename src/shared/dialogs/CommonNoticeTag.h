#pragma once

#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

// A small tag that slides in, tells what has just happened, stays for a while and slides out. A tap on it can lead
// there.
//
// Its first motion is the entrance. The second one begins with a delay, in which the tag stays, and leads out.
class CommonNoticeTag : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<TextEx> txt_Title;
  engine::Ref<TextEx> txt_Body;
  engine::Ref<TextEx> txt_Sub;
  engine::Ref<engine::SceneObject> go_Sub;
  engine::Ref<ButtonEx> btn_Base;

  // The callback runs when the tag has gone.
  void Play(const std::string& title, const std::string& body, const std::string& sub, const std::string& eventName,
            int32_t eventId, const Done& on_complete);
  void PlayGuild(const std::string& title, const std::string& body, const std::string& sub,
                 const std::string& eventName, int32_t eventId, const Done& on_complete) {
    Play(title, body, sub, eventName, eventId, on_complete);
  }
  void Play(const std::string& body, const Done& on_complete); // new raids
  void PlayArena(const Done& on_complete);
  void PlayArenaTrinity(const Done& on_complete);

  void SetSubText(const std::string& text);
  // Lets it leave earlier, if it has arrived; or ends it at once, whatever it does.
  void Skip(bool immediately);
  bool isPlaying() const;

  void OnCreated() override;

  COMPONENT_CLASS(CommonNoticeTag, Component)

 private:
  enum Motion : size_t { Entrance, Exit };

  void Start(const std::string& title, const std::string& body, const std::string& sub, const std::string& eventName,
             int32_t eventId, const Done& on_complete);
  TweenGroup* Group(Motion motion) const;
  void PlayExit();
  void Leave();

  std::vector<engine::Ref<TweenGroup>> twn_CommonNoticeTags_;
  Done on_complete_;
};
