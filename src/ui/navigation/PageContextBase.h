#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/EventSender.h"
#include "core/text/Int4.h"
#include "engine/base/Signal.h"
#include "ui/navigation/PageBase.h"
#include "ui/navigation/PageHierarchy.h"
#include "ui/navigation/PageHistory.h"
#include "ui/navigation/PageSceneBase.h"

// One layer of pages, independent of the others: its stack, its history, and one page change at a time. The game's
// PageContext takes part in every change by the hooks below; PageChange calls them in their order.
class PageContextBase : public engine::Tracked {
 public:
  int id = -1;
  std::string name;
  int uiSortID = -1; // the sort group of its canvases; -1 takes that of the definition
  PageHierarchy hierarchy;
  PageHistory history;

  const PageSceneData* currentSceneData = nullptr;
  const PageSceneData* prevSceneData = nullptr;
  std::unique_ptr<PageSceneBase> currentScene; // null when the scene has no class
  std::unique_ptr<PageSceneBase> prevScene;

  bool isChanging = false;
  PageEvent::Var changingEvent;
  std::string changingWish; // the page or the special name that was asked for
  bool isAutoEventPlaying = false;
  engine::Signal<void()> onSceneChange;
  EventSender<> onSceneChangeWR; // told right after it
  bool isPreferential = false;   // it doesn't wait for the loads of others

  // What the running change will do; hooks may still alter it.
  bool needIgnoreSceneChange = false;
  bool needFadeOut = false;
  bool needFadeIn = false;
  bool needUIOpen = false;
  bool needClearHistory = false;
  bool needHistory = false;
  bool needClearMemory = false;
  bool needDestroyAllPage = false;
  bool needClearMemoryLight = false;
  bool needClearMemoryOnLow = false;
  int nextPageIndexInPageHierarchy = -1; // where the target lies when it is in the stack already

  // Before a transition: may send it to another page or context.
  virtual void OnProcessTransitionEvent(PageEvent&, const PageSceneData* /*prev_scene_data*/,
                                        const PageData* /*prev_page_data*/, const PageSceneData* /*next_scene_data*/,
                                        const PageData* /*next_page_data*/, std::string& /*next_page_name*/,
                                        int& /*next_context_id*/) {}

  // The cover that belongs to this context: it is asked for once, and let go once.
  virtual void FadeOut();
  virtual void FadeIn();
  virtual bool IsWaitFade();
  virtual int32_t TakeFadeType() { return 0; } // how the fader is to cover the screen, this time

  virtual void LoadPageTemplates(PageHierarchy::Data& hierarchy_data) = 0;
  virtual bool IsLoadingPageTemplates(PageHierarchy::Data& hierarchy_data) = 0;
  // The page's own object; null lets the change make an empty one.
  virtual engine::SceneObject* GetMainObject(PageHierarchy::Data& hierarchy_data) = 0;
  virtual bool IsNetworkBusy() = 0;
  virtual bool IsLoadingBusy() { return false; }

  // What holds up a change. Asking may take note that the wait is over: never ask for a log.
  virtual bool isWait() { return busyCount_ >= 1 || isSystemContextActive(); }
  virtual bool IsWait(const PageSceneBase* scene) { return scene && (scene->isBusy() || isSystemContextActive()); }
  virtual bool IsWait(const PageBase* page) { return page && (page->isBusy() || isSystemContextActive()); }
  virtual bool isSystemContextActive();

  virtual void OnBeforeChangeCancel(PageHierarchy::Data* /*now_page*/, int /*next_page_index*/,
                                    const PageData* /*next_page_data*/, const PageSceneData* /*next_scene_data*/) {}
  virtual void OnChangeCancel() {} // the player stays
  virtual void OnNewWay() {}       // the event has brought a way back of its own
  virtual void OnChangeStart() {}
  virtual void OnSceneChange(std::unique_ptr<PageSceneBase>& /*new_scene*/) {}
  virtual void OnBeforeFadeOut(PageHierarchy::Data* /*prev_page*/, const PageSceneData* /*new_scene_data*/,
                               const PageData* /*new_page_data*/) {} // may still ask for a fade-out
  virtual void OnAfterFadeOut(bool /*is_scene_change*/, bool /*is_fade_out_now*/) {}
  virtual void OnPageInitialize(PageHierarchy::Data& /*new_page*/) {}
  virtual void OnBeforeClearMemory(bool /*is_memory_cleared*/, bool /*is_scene_change*/, bool /*is_fade_out_now*/,
                                   PageHierarchy::Data* /*new_page*/) {}
  virtual void OnAfterClearMemory(bool /*is_memory_cleared*/, bool /*is_scene_change*/, bool /*is_fade_out_now*/,
                                  PageHierarchy::Data* /*new_page*/) {}
  virtual void OnPageFinalize(PageHierarchy::Data&) {}
  virtual void OnPagePretreat(PageHierarchy::Data&) {}
  virtual void OnPageLeave(PageHierarchy::Data&) {}
  virtual void OnPageReturn(PageHierarchy::Data&) {}
  virtual void OnBeforeFadeIn(bool /*is_scene_change*/, bool /*is_fade_out_now*/) {}
  virtual void OnChangeEnd() {}
  virtual engine::Task<> DoClearMemory() { return DoClearMamory(); }
  virtual engine::Task<> DoClearMemoryLight() { return {}; }
  virtual bool IsLowMemoryDevice() { return false; }
  virtual engine::Task<> OnClearMemory() { return {}; }
  virtual void OnReleaseHierarchyData(PageHierarchy::Data&) {} // a page's place goes back to its pool
  virtual engine::Task<> AutoEventsFadeOut();
  virtual engine::Task<> AutoEventsFadeIn();

  // Opens a page, or goes back for a special name. Changes of one context run one after the other; one with a callback,
  // which gets the event that closes the page, waits until the context is empty.
  void Change(const std::string& page_name, PageEvent* ev = nullptr, const PageComplete& on_complete = {});
  // Stops the running change as long as no page has been removed.
  void Cancel() { isCancel_ = true; }
  bool isCancel() const { return isCancel_; }

  // To the top page.
  void OnReceive(PageEvent& ev);
  bool SendEvent(std::string_view ev_name, int ev_id = 0); // false while the context is busy
  void PostEvent(std::string_view ev_name, int ev_id = 0);

  // Plays events one after the other, each as soon as the whole page system is quiet.
  void PlayAutoEvents(std::vector<PageBase::AutoEventData> datas, const engine::Callback<void()>& on_complete,
                      bool need_fadeout);

  // The lowest page that fits, null when there is none.
  PageBase* FindPage(std::string_view page_name) const;
  PageBase* FindPage(const Int4& page_guid) const;
  template <class T>
  T* FindPage() const {
    for (const PageHierarchy::Data* data : hierarchy.dataList.datas) {
      if (T* page = data->page ? data->page->template As<T>() : nullptr) return page;
    }
    return nullptr;
  }
  PageBase* TopPage() const { return hierarchy.last() ? hierarchy.last()->page.Get() : nullptr; }

  bool isActive() const { return isChanging || hierarchy.last(); }
  bool isBusyTotal() const { return isChanging || isContextBusy() || isPageOrSceneBusy(); }
  bool isContextBusy() const { return busyCount_ > 0; }
  bool isPageOrSceneBusy() const;
  bool isEventPosting() const;
  void Busy();
  void Unbusy();
  engine::Hold HoldBusy();

  void EndChange(PageEvent::Var& ev);
  void EndChange2(PageEvent::Var& ev);

  // Clears what the parts of the client keep: their own, all object pools, unused assets.
  engine::Task<> DoClearMamory();
  static void EndDrag();

 private:
  friend class PageChange;

  engine::Task<> DoChange(std::string page_name, PageEvent::Var ev, PageComplete on_complete);
  engine::Task<> DoAutoEvents(std::vector<PageBase::AutoEventData> datas, engine::Callback<void()> on_complete,
                              bool need_fadeout);
  bool IsQuietForAutoEvent();

  int32_t busyCount_ = 0;
  bool isCancel_ = false;
  bool isFadeOut_ = false; // it covered the screen and has not yet uncovered it
};
