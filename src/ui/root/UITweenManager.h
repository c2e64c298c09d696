#pragma once

#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Value.h"
#include "ui/tweens/TweenGroup.h"

struct CanvasItem;

// Opens and closes canvases, one after the other; meanwhile the UI root lets no touch through. The groups on its own
// object are shared: each time they are aimed at what they are to move.
class UITweenManager : public ComponentSingleton<UITweenManager> {
 public:
  struct Request {
    engine::Ref<TweenGroup> tweenGroup;       // null: it is complete at once
    engine::Ref<engine::SceneObject> target;  // where the group is aimed; null: it keeps its targets
    engine::Callback<void()> onComplete;      // finds the request in currentRequest
    engine::Value data;                       // the caller's own
    engine::Ref<engine::Object> switchObject; // switched on when an opening starts, off when a closing is complete
    bool switchFlag = false;                  // whether it opens
  };

  static inline const Request* currentRequest = nullptr;

  // Opens or closes a canvas. Without an animation that has happened when it returns; it then answers false.
  static bool Play(const CanvasItem& item, bool open, const engine::Callback<void()>& onComplete,
                   const engine::Value& data = {}, bool updateBlockers = true);
  void Play(Request request);

  static bool isPlayingRequest() { return isValid() && instance()->requests_.Count() > 0; }
  static bool IsPlayingRequest(const engine::Object* switchObject);

  const auto& tweens() const { return tweens_; } // the shared groups by name
  bool isPlayingManagedTweens() const;

  void OnCreated() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override;

 private:
  void PlayRequests();
  void PlayFrontRequest();
  void CompleteFrontRequest();
  void OnCompleteRequest();
  static void Switch(const Request& request);

  Kavik::Collections::Dictionary<std::string, engine::Ref<TweenGroup>> tweens_;
  Kavik::Collections::List<Request> requests_{4};
  bool isFrontPlaying_ = false;
  bool isAdvancing_ = false; // from one request to the next

  COMPONENT(UITweenManager, ComponentSingleton<UITweenManager>)
};
