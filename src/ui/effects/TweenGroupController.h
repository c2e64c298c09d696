#pragma once

#include <string>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"

class TweenGroup;

enum class TweenCategoryType : int32_t { LeftToRight, RightToLeft, Max };
ENUM_NAMES(TweenCategoryType, LeftToRight, RightToLeft, Max)

// On something that a TweenGroupController slides in and out: from which side.
class TweenCategory : public engine::Component {
 public:
  using CategoryType = TweenCategoryType;

  CategoryType category{};
  bool IsRandom = false; // starts a little apart from the others

  COMPONENT(TweenCategory, Component, category, IsRandom)
};

// Opens and closes a set of widgets together. Their motions are copies of shared ones, which lie below the UI tween
// manager and are named after side and direction: "LeftToRight_Open".
class TweenGroupController : public engine::Component {
 public:
  static constexpr const char* OPNE_TWEEN_LABEL = "_Open";
  static constexpr const char* CLOSE_TWEEN_LABEL = "_Close";

  std::vector<engine::Ref<TweenCategory>> twn_Categorys;
  bool IsRandomAll = false;
  float delayMax = -0.2f; // how far into its motion a random one may start, in seconds

  void Initialize();
  // The callback runs when the longest motion has ended, at once when there is none. What is closed is hidden.
  void PlayTweenAll(bool isOpen, const engine::Callback<void()>& onComplete = nullptr);
  void FinishImmediate();

  void OnCreated() override { Initialize(); }

  COMPONENT(TweenGroupController, Component, twn_Categorys, IsRandomAll, delayMax)

 private:
  struct Element {
    engine::Ref<TweenCategory> category;
    engine::Ref<TweenGroup> open;
    engine::Ref<TweenGroup> close;
  };

  TweenGroup* Copy(const TweenCategory& element, const char* label);
  void SetRandomParams(TweenGroup& group) const;

  std::vector<Element> elements_;
};
