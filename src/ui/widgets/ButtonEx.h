#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/PointerEventData.h"
#include "ui/navigation/PageEvent.h"
#include "ui/widgets/ButtonBase.h"

class TweenGroup;

// How a button moves when it is pressed and let go.
enum class ButtonExTweenType : int32_t {
  None = -1,          // no motion: it reacts at once
  AttachedTweenGroup, // the groups "ButtonDown" and "ButtonUp" on its own object
  // The shared groups of the UI tween manager, taken over by each button that is pressed.
  Type1,
  Type2,
  Type3,
  Type4,
  Type5,
  Type6,
  Type7,
  Type8,
  // Own copies of these, for buttons that are pressed at the same time.
  Type1Multi,
  Type2Multi,
  Type3Multi,
  Type4Multi,
  Type5Multi,
  Type6Multi,
  Type7Multi,
  Type8Multi,
};
ENUM_NAMES(ButtonExTweenType, None, AttachedTweenGroup, Type1, Type2, Type3, Type4, Type5, Type6, Type7, Type8,
           Type1Multi, Type2Multi, Type3Multi, Type4Multi, Type5Multi, Type6Multi, Type7Multi, Type8Multi)

// The game's button. It moves when it is pressed and let go, and a click sends a page event to the page above it. The
// press and the release take effect only when the motion of the press is over, so a quick tap shows all of it.
class ButtonEx : public ButtonBase, public PageEvent::ISender {
 public:
  using TweenType = ButtonExTweenType;
  struct DownInfo {
    engine::Ref<ButtonEx> button;
    engine::RaycastResult pressRaycast;
    engine::Vector2 pressPosition;
  };

  static constexpr std::array<std::string_view, 9> tweenDownNames{"ButtonDown",  "ButtonDown1", "ButtonDown2",
                                                                  "ButtonDown3", "ButtonDown4", "ButtonDown5",
                                                                  "ButtonDown6", "ButtonDown7", "ButtonDown8"};
  static constexpr std::array<std::string_view, 9> tweenUpNames{"ButtonUp",  "ButtonUp1", "ButtonUp2",
                                                                "ButtonUp3", "ButtonUp4", "ButtonUp5",
                                                                "ButtonUp6", "ButtonUp7", "ButtonUp8"};

  // For all buttons: they get an event when all who listen here answer true. ResetHooks clears them.
  using Filter = engine::Signal<bool(ButtonEx& button, engine::PointerEventData* pointer)>;
  static inline Filter onPointerDown;
  static inline Filter onPointerUp;
  static inline Filter onPointerClick;
  static inline engine::Signal<void(ButtonEx&)> onEventSent;
  static inline engine::Signal<void(ButtonEx&)> onClickEventSent;
  static void ResetHooks();

  std::string clickEventName;
  int32_t clickEventID = 0;
  TweenType tweenType = TweenType::Type1;
  engine::Ref<PageEvent::IReceiver> eventReceiver; // found above the button when it is needed

  std::string GetPageEvent(int& id) const override;
  void SendClickEvent(const engine::PointerEventData* pointer = nullptr);

  // The buttons that are held down now: touches keep reaching them.
  static const std::vector<DownInfo>& DownList() { return downList_; }
  static bool isDown(const ButtonEx& button) { return GetDownInfoIndex(button) >= 0; }
  static void ClearDown();

  // Shows its highlighted picture, as tabs do that are chosen.
  bool isOn() const;
  void SetOn(bool is_on);

  bool isManagedTween() const { return tweenType >= TweenType::Type1 && tweenType <= TweenType::Type8; }
  // A touch that is told now may have begun before the player saw the button: it was meant for something else.
  bool isJustShown() const;

  bool enableTweens() const;
  void SetEnableTweens(bool is_enabled);

  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnTeardown() override;
  void OnPointerDown(engine::PointerEventData& pointer) override;
  void OnPointerUp(engine::PointerEventData& pointer) override { Release(&pointer); }
  void OnPointerClick(engine::PointerEventData& pointer) override;

  COMPONENT(ButtonEx, ButtonBase, clickEventName, clickEventID, tweenType)

 protected:
  void DoStateTransition(engine::SelectionState state, bool instant) override;
  virtual void OnTweenComplete();
  // The button is let go; without a pointer it only looks so.
  virtual void Release(engine::PointerEventData* pointer);

 private:
  using Pointer = std::shared_ptr<engine::PointerEventData>;

  static int GetDownInfoIndex(const ButtonEx& button);
  void AddDown(const engine::PointerEventData& pointer);
  void RemoveDown();
  void SetupTweens();
  void CleanupTweens();
  TweenGroup* FindShared(std::string_view name, bool is_copied);
  void PlayTweenGroup(TweenGroup* group);
  bool SharesTweensWith(const ButtonEx* other) const;
  bool isTweenNeeded() const;
  void TakeOverTweens();

  static inline std::vector<DownInfo> downList_;

  int shownInFrame_ = 0;
  engine::Ref<TweenGroup> downTweens_;
  engine::Ref<TweenGroup> upTweens_;
  bool isSetUp_ = false;
  bool ownsTweens_ = false;
  Pointer pendingPress_;                               // until the motion of the press is over
  Pointer pendingRelease_;                             // came meanwhile
  std::weak_ptr<engine::PointerEventData> takenPress_; // its click is for this button
};
