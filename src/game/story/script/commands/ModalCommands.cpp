/*
 * Finds a control by its name or by the event it sends, and lets the modal of the story screen
 * point at it. The single commands differ only in how they search and in the ModalForm they hand
 * to ShowModal, which sets the modal up, waits and closes it. The focus commands belong together:
 * FocusBeginCmd opens a modal that stays, FocusAddCmd points at a further control, FocusTapWaitCmd
 * waits for the player and FocusEndCmd closes it and puts the settings back. They share their
 * state through the modal itself.
 */
#include "engine/objects/World.h"
#include "game/story/script/IAdventureModal.h"
#include "game/story/script/IAdventureUIFacade.h"
#include "game/story/script/ScriptCommand.h"
#include "ui/navigation/PageBase.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ToggleEx.h"

// Points at controls of the page below, and waits until the player has used them.

using engine::Ref;
using engine::SceneObject;
using engine::Task;
using engine::Until;
using namespace ScriptParameters;

namespace {

// On the page in front: those behind it may have controls of the same names.
SceneObject* FindObject(const std::string& name) {
  const auto pages = PageManager::instance();
  const PageBase* front = pages && pages->mainContext ? pages->mainContext->TopPage() : nullptr;
  SceneObject* control = front ? front->Object().FindDeep(name) : nullptr;
  // A control that is missing or inactive on the front page is searched for by name in the whole
  // world instead, which also reaches objects outside of pages.
  return control && control->IsActive() ? control : engine::World::Current().Find(name);
}

SceneObject* FindToggleObject(const std::string& name) {
  SceneObject* object = FindObject(name);
  // An object of that name without a toggle counts as not found, so ShowModal does nothing with
  // it.
  return object && object->Get<ToggleEx>() ? object : nullptr;
}

SceneObject* FindButtonObject(const std::string& eventName, int32_t eventId) {
  if (!UIManager::isValid()) return nullptr;
  for (ButtonEx* button : UIManager::instance()->Object().GetAllBelow<ButtonEx>()) {
    // Event name and number both have to fit, as several buttons may send the same event with
    // different numbers. The first one below the UI root is taken.
    if (button->clickEventName == eventName && button->clickEventID == eventId) return &button->Object();
  }
  return nullptr;
}

// How a modal shows its control, and when it closes.
struct ModalForm {
  bool doMask = false; // a hole above the control, not a copy of it
  bool isToggle = false;
  bool withArrow = true;
  bool isFocus = false;      // touches go through to the control
  float timer = -1;          // below 0 it waits for the player
  bool doFinishTimer = true; // closes with the time
};

// Nothing happens without a control. One that goes away while it is pointed at lets the script go on.
Task<> ShowModal(IAdventureUIFacade* screen, Ref<SceneObject> target, ModalForm form) {
  IAdventureModal* modal = screen->GetModal();
  if (!target || !modal) co_return;
  modal->Init();
  // The mask goes before the toggle: a form with both set is shown as a mask.
  if (form.doMask) {
    modal->SetupMask(*target, form.withArrow, form.isFocus);
    modal->SetupTimer(form.timer);
  } else if (form.isToggle) {
    modal->SetupToggle(*target);
  } else {
    modal->Setup(*target);
  }
  // With a time the player isn't waited for at all. A timer of 3 closes after 3 seconds; without
  // doFinishTimer the modal stays open and only the script goes on.
  if (form.timer >= 0) {
    co_await engine::Seconds(form.timer);
    // With a timer of 0 it still lets one frame pass, so the next step doesn't run in the frame of
    // the setup.
    if (form.timer == 0) co_await engine::NextFrame();
    if (form.doFinishTimer) modal->FinishModal();
    co_return;
  }
  co_await Until([&] { return !modal->WaitModal() || !target || !target->IsActive(); });
  // If the player has used the control the modal is already finished. It is closed here only when
  // the control went away first.
  if (modal->WaitModal()) modal->FinishModal();
}

struct ModalCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string objectName) override { return ShowModal(screen, FindObject(objectName), {}); }
};
const AdvCommandClass<ModalCmd> modal;

struct ModalMaskCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string objectName) override { return ShowModal(screen, FindObject(objectName), {.doMask = true}); }
};
const AdvCommandClass<ModalMaskCmd> modalMask;

// A time below 0 in the script makes it wait for the player like ModalCmd. Without a readable
// third parameter the modal closes with the time.
struct ModalTimerCmd final : ScriptCommand<2, Number<Kind::Float>, Text<>, TruthOr<true>> {
  Task<> Do(float timer, std::string objectName, bool doFinishTimer) override {
    return ShowModal(screen, FindObject(objectName), {.timer = timer, .doFinishTimer = doFinishTimer});
  }
};
const AdvCommandClass<ModalTimerCmd> modalTimer;

struct ModalTimerMaskCmd final : ScriptCommand<2, Number<Kind::Float>, Text<>, TruthOr<true>> {
  Task<> Do(float timer, std::string objectName, bool doFinishTimer) override {
    return ShowModal(screen, FindObject(objectName), {.doMask = true, .timer = timer, .doFinishTimer = doFinishTimer});
  }
};
const AdvCommandClass<ModalTimerMaskCmd> modalTimerMask;

struct ModalButtonCmd final : ScriptCommand<2, Text<>, Whole<>> { // by what the button sends
  Task<> Do(std::string eventName, int32_t eventId) override {
    return ShowModal(screen, FindButtonObject(eventName, eventId), {});
  }
};
const AdvCommandClass<ModalButtonCmd> modalButton;

struct ModalButtonMaskCmd final : ScriptCommand<2, Text<>, Whole<>> {
  Task<> Do(std::string eventName, int32_t eventId) override {
    return ShowModal(screen, FindButtonObject(eventName, eventId), {.doMask = true});
  }
};
const AdvCommandClass<ModalButtonMaskCmd> modalButtonMask;

struct ModalToggleCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string objectName) override {
    return ShowModal(screen, FindToggleObject(objectName), {.isToggle = true});
  }
};
const AdvCommandClass<ModalToggleCmd> modalToggle;

struct ModalFinishCmd final : ScriptCommand<0> {
  Task<> Do() override {
    IAdventureModal* modal = screen->GetModal();
    // Finishes only a modal that is still waiting, so the command does no harm where the player
    // was quicker.
    if (modal && modal->WaitModal()) modal->FinishModal();
    return {};
  }
};
const AdvCommandClass<ModalFinishCmd> modalFinish;

struct ModalScreenTapCmd final : ScriptCommand<1, Truth> {
  Task<> Do(bool isEnabled) override {
    if (IAdventureModal* modal = screen->GetModal()) modal->SetEnabledScreenTap(isEnabled);
    return {};
  }
};
const AdvCommandClass<ModalScreenTapCmd> modalScreenTap;

struct ModalFrameNumCmd final : ScriptCommand<1, Whole<>> {
  Task<> Do(int32_t num) override {
    if (IAdventureModal* modal = screen->GetModal()) modal->modalFrameNum = num;
    return {};
  }
};
const AdvCommandClass<ModalFrameNumCmd> modalFrameNum;

// A focus: one or two controls stay light while the script explains them.

constexpr ModalForm focus{.doMask = true, .withArrow = false, .isFocus = true, .timer = 0, .doFinishTimer = false};

struct FocusBeginCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string objectName) override {
    constexpr int searches = 10; // it may only be on its way
    IAdventureModal* modal = screen->GetModal();
    if (!modal) co_return;
    modal->SetEnabledHoleImage(false);
    Ref<SceneObject> target = FindObject(objectName);
    // Searches once at once and then up to 10 times, 0.2 seconds apart, so about 2 seconds in all.
    // The seconds are unscaled, so a changed game speed doesn't alter them. If nothing turns up,
    // ShowModal gets null and shows nothing.
    for (int i = 0; i < searches && !target; i++) {
      co_await engine::UnscaledSeconds(0.2);
      target = FindObject(objectName);
    }
    // Stays at 0 for the whole focus; FocusEndCmd sets it to 1 again.
    screen->SetPriorityModal(0);
    co_await ShowModal(screen, target, focus);
  }
};
const AdvCommandClass<FocusBeginCmd> focusBegin;

struct FocusAddCmd final : ScriptCommand<1, Text<>> {
  Task<> Do(std::string objectName) override {
    // Set before ShowModal, so that the modal already counts two frames when it is set up for the
    // second control. FocusEndCmd goes back to 1.
    if (IAdventureModal* modal = screen->GetModal()) modal->modalFrameNum = 2;
    return ShowModal(screen, FindObject(objectName), focus);
  }
};
const AdvCommandClass<FocusAddCmd> focusAdd;

struct FocusTapWaitCmd final : ScriptCommand<0> {
  Task<> Do() override {
    IAdventureModal* modal = screen->GetModal();
    if (!modal) co_return;
    // Switches taps and the hole image on together and the colour of the hole the opposite way, so
    // that calling it with false undoes what true did.
    const auto takeTaps = [modal](bool isTaking) {
      modal->SetEnabledScreenTap(isTaking);
      modal->SetEnabledHoleImage(isTaking);
      modal->SetColorHoleImage(!isTaking);
    };
    takeTaps(true);
    // The modal stops waiting once the player has tapped, or when something else has finished it.
    co_await Until([modal] { return !modal->WaitModal(); });
    takeTaps(false);
  }
};
const AdvCommandClass<FocusTapWaitCmd> focusTapWait;

struct FocusEndCmd final : ScriptCommand<0> {
  Task<> Do() override {
    if (IAdventureModal* modal = screen->GetModal()) {
      // Undoes what FocusBeginCmd and FocusAddCmd have set before it finishes, since the same
      // modal serves the other commands too.
      modal->SetEnabledHoleImage(true);
      modal->modalFrameNum = 1;
      modal->FinishModal();
    }
    // Put back even without a modal.
    screen->SetPriorityModal(1);
    return {};
  }
};
const AdvCommandClass<FocusEndCmd> focusEnd;

} // namespace
