#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "ui/WidgetClasses.h"
#include "ui/navigation/PageHierarchy.h"
#include "ui/root/UIFader.h"

class PageContext;
class ZunMovie;
struct PageData;
struct PageSceneData;

enum class TransitionType : int32_t { None, Gacha, RecaptureBattle };
ENUM_NAMES(TransitionType, None, Gacha, RecaptureBattle)

// Special ways from one page to another. In place of the plain cover an object of its own closes over the screen and
// opens again; a movie may play in between. The page context asks for one by its transitionType. The object lies below
// the cover of the UI root.
class Transitions : public ComponentSingleton<Transitions> {
 public:
  using Type = TransitionType;

  struct Data {
    engine::Ref<engine::SceneObject> gameObject; // with the motions "Out" and "In"
    std::string movieName;                       // may be empty
    int32_t movieBGMID = 0;                      // 0 for silence

    DESCRIBE(Data, gameObject, movieName, movieBGMID)
  };
  std::vector<Data> datas; // by type
  engine::Ref<engine::SceneObject> go_Movie;
  engine::Ref<RawImageEx> img_Movie;
  int32_t type = 0; // of the transition under way; others than those of datas are plain

  // Null for a plain one.
  const Data* Current() const;
  void UpdateActive();

  static void SetTransitionToGachaTop(PageEvent& ev);
  // Takes the special way that leads to the next scene.
  static void OnBeforeFadeOut(PageContext& context, const PageHierarchy::Data* prev, const PageSceneData* newSceneData,
                              const PageData* newPageData);
  // Plays the movie of the transition, while the memory of the former page is cleared.
  static void OnBeforeClearMemory();
  // The next page waits for the movie.
  static bool isWait();
  void PlayMovie(const std::string& movieName, int32_t bgmId);
  void EndMovie();

  // It sleeps below the cover until the first one: nobody would know it before.
  void Setup();
  void OnCreated() override { Setup(); }

  COMPONENT_CLASS(Transitions, ComponentSingleton<Transitions>)

 private:
  engine::Ref<ZunMovie> movie_;
};

// A special way into all scenes whose names begin so, while it is due. Whoever wants it names it once in the .cpp file.
class SpecialWay {
 public:
  SpecialWay(std::string_view scenes, TransitionType type, bool (*isDue)());

  static TransitionType To(std::string_view scene); // None for the plain way
};

// Draws the cover of the screen for them, and the plain one.
class FaderControllerEx : public FaderController {
 public:
  explicit FaderControllerEx(Transitions& transitions) : transitions_(&transitions) { transitions.Setup(); }

  void StartFadeOut(int fade_type, UIFader& fader, bool is_instant) override;
  void StartFadeIn(int fade_type, UIFader& fader) override;
  void OnUpdate(UIFader& fader, float dt) override;
  void DefaultGraphicUpdate(UIFader& fader, float dt) override;

 private:
  void ShowActive(UIFader& fader);
  void Activate(TweenGroup* group);

  engine::Ref<Transitions> transitions_;
  engine::Ref<TweenGroup> inTweenGroup_;
  engine::Ref<TweenGroup> activeTweenGroup_;
};
