#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/IWork.h"
#include "engine/base/Hold.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "engine/text/Format.h"
#include "ui/WidgetClasses.h"
#include "ui/navigation/PageEvent.h"
#include "ui/navigation/PageHierarchy.h"
#include "ui/navigation/PageMemory.h"

// Gets the event that closed a page.
using PageComplete = engine::Callback<void(PageEvent& ev)>;

// The component on the main object of every screen and dialog. A page change makes it, gives it a place in the stack of
// its context and removes it again; see PageChange for the order of its hooks. A hook that returns a task holds up the
// change until that task has ended; most hooks also while the page is busy.
//
// An event goes to the page scene, then to OnEvent. When neither consumes it, OnQuery may fill it, and the transition
// that the page's definition has for its name opens another page.
class PageBase : public engine::Component, public PageEvent::IReceiver, public Kavik::IWork {
 public:
  enum class EventState : int32_t { None, OnEvent, OnQuery };

  // What the device's back key does on a page.
  enum class BackKey {
    Back,     // "[BACK]", with its sound
    OwnEvent, // "BACK_KEY": the page decides
    Done,     // nothing more
    Below,    // the page below it is asked
  };

  // An event that a context plays by itself.
  struct AutoEventData {
    std::string eventName; // empty ones are skipped
    int32_t eventID = 0;
    engine::Value data; // for the page, which reads it in OnQueryAuto
  };

  // Null while the page is in no stack; so too when its place went to another page.
  engine::Ref<PageHierarchy::Data> hierarchyData;

  void Busy() override;
  void Unbusy() override;
  // Busy as long as the hold lasts: give it to the callbacks of whatever the page waits for.
  engine::Hold HoldBusy();
  // Busy until the callback that this gives is called, or dropped by all: for web pages and whatever else opens above
  // the page and closes again.
  engine::Callback<void()> BusyUntilCalled();

  // On pages that a change will remove, the top one first, before anything is removed: CancelTransition still works.
  virtual engine::Task<> OnQueryFinal(PageEvent&) { return {}; }
  virtual engine::Task<> OnPretreat(PageEvent&) { return {}; }    // the page is there, the former one still shown
  virtual engine::Task<> OnInitialize(PageEvent&) { return {}; }  // the former one has left
  virtual engine::Task<> OnPostProcess(PageEvent&) { return {}; } // it will be removed; the screen is covered
  virtual engine::Task<> OnFinalize(PageEvent&) { return {}; }    // and now it is
  virtual engine::Task<> OnLeave(PageEvent&) { return {}; }       // another page opens above it
  virtual engine::Task<> OnReturn(PageEvent&) { return {}; }      // the pages above it go
  virtual engine::Task<> OnBeforeFadeIn(PageEvent&) { return {}; }
  virtual void OnPageStart() {} // the change is over
  // True when the event is consumed.
  virtual bool OnEvent(PageEvent&) { return false; }
  virtual void OnQuery(PageEvent&) {}
  virtual void OnNotify(uint64_t /*flags*/) {}
  virtual BackKey OnBackKey() { return BackKey::Back; }
  // Before an automatic event: may rename it, or skip it by an empty name.
  virtual void OnQueryAuto(PageEvent&, const std::vector<AutoEventData>& /*datas*/, int /*index*/) {}
  // Another object template that was loaded with the page; null when there is none.
  virtual engine::SceneObject* GetTemplate(std::string_view name);
  void OnReceive(PageEvent& ev) override;
  void OnTeardown() override;

  // What the page remembers on this visit: it begins when the page opens forward and lasts as long as the player can
  // come back, also when the page is made anew then.
  template <class T>
  T& Visit() {
    return VisitMemory().Get<T>();
  }

  bool isBusy() const { return busyCount_ > 0; }
  bool isQuiet() const;
  bool isEventPosting() const { return !postEventList_.empty(); }
  const PageEvent* initEvent() const { return initEvent_.obj(); }

  void CancelTransition();
  // Asks for a transition; during the hooks of a page change it runs when that change ends.
  PageEvent& CreateTransitionEvent(std::string_view event_name, int event_id = 0);
  void ProcessTransitionEvent(std::string_view event_name, int event_id = 0);
  void ProcessTransitionEvent(); // that of the event at hand
  // Delivers an event at once; false while the context is busy.
  bool SendEvent(std::string_view ev_name, int ev_id = 0);
  // Delivers an event in a later frame, as soon as the context is free.
  void PostEvent(std::string_view ev_name, int ev_id = 0);

  // For the page change.
  void _Initialize(PageHierarchy::Data& data, PageEvent& ev, PageComplete on_complete);
  void _Finalize(PageEvent& ev);
  void StartPage() { ProcessTransitionEvent(); }

  // Fills the texts whose objects are called "STR_..." from the page's strings.
  void SetupTextComponents(engine::SceneObject* go);
  // A string of the page with its places filled; empty when there is none.
  std::string GetString(std::string_view key);
  template <class... Arguments>
    requires(sizeof...(Arguments) > 0)
  std::string GetString(std::string_view key, Arguments&&... arguments) {
    return engine::Format(GetString(key), std::forward<Arguments>(arguments)...);
  }
  const CommandData* GetCommand(std::string_view name) const;

  // Plays a named group of motions; with is_playing_busy the page is busy until its end, where it has one.
  void PlayTweenGroup(std::string_view tween_group_name, bool is_playing_busy,
                      const engine::Callback<void()>& on_complete = {});
  void PlayTweenGroup(engine::SceneObject* go, std::string_view tween_group_name, bool is_playing_busy,
                      const engine::Callback<void()>& on_complete = {});
  void PlayTweenGroup(TweenGroup* tween_group, bool is_playing_busy, const engine::Callback<void()>& on_complete = {});
  void ResetTweenGroup(std::string_view tween_group_name) { ResetTweenGroup(&Object(), tween_group_name); }
  void ResetTweenGroup(engine::SceneObject* go, std::string_view tween_group_name);

 protected:
  virtual void _Initialize() {}
  virtual std::optional<std::string> FindString(std::string_view key);
  virtual std::string ProcessString(const std::string& str) { return str; }

 private:
  PageContextBase* Context() const;
  PageMemory& VisitMemory() const;
  void ProcessOnEventAfter();
  void RunTransition(PageEvent& ev);
  engine::Task<> DoPostEvents();
  engine::Task<> BeBusyDuring(engine::Ref<TweenGroup> group);

  EventState eventState_ = EventState::None;
  int32_t sortingOrder_ = 0; // under which the page manager lists it
  PageEvent::Var initEvent_; // of the change that opened it
  PageEvent::Var processingEvent_;
  PageEvent::Var lastEvent_;
  int32_t busyCount_ = 0;
  PageComplete onComplete_;
  std::vector<PageEvent::Var> postEventList_;
  engine::TaskHandle postEventTask_;
  int32_t ignoreReceiveEventFrameCount_ = -1; // events of the frame of the last post are ignored

  COMPONENT(PageBase, Component)
};
