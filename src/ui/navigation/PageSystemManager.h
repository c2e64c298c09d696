#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "ui/navigation/PageContextBase.h"
#include "ui/navigation/PageData.h"

class ButtonBase;

// The top of the page system: it makes a context for each one defined, runs their page changes, blocks touches while
// something is under way, and sends the device's back key and taps beside dialogs to the page that they are meant for.
// The game's PageManager is the one that start-up adds.
class PageSystemManager : public ComponentSingleton<PageSystemManager>, public PageEvent::IReceiver {
 public:
  // Targets of transitions that are no pages, by the first number of their identifier.
  static constexpr std::array<std::string_view, 12> specialNames{"",         "[BACK]",   "[BACK_2]",   "[BACK_3]",
                                                                 "[BACK_4]", "[BACK_5]", "[BACK_6]",   "[BACK_7]",
                                                                 "[BACK_8]", "[BACK_9]", "[BACK_ALL]", "[BACK_POINT]"};
  // Where events go that no page asked for.
  static inline bool enableOnReceiveToMainContextTop = true;
  static inline bool enableOnReceiveToTop = true;

  std::shared_ptr<const PageSceneContainer> sceneContainer;
  std::vector<std::unique_ptr<PageContextBase>> contexts; // by their id
  PageContextBase* mainContext = nullptr;                 // the first one, unless set before
  PageContextBase* systemContext = nullptr;               // the last one
  uint64_t notifyFlags = 0;                               // told to all pages in the next quiet frame

  virtual int GetModalSortID() const;
  virtual bool isQuiet() const;
  virtual void Initialize(std::shared_ptr<const PageSceneContainer> scene_container);
  virtual std::unique_ptr<PageContextBase> CreateContext(int id, const PageSceneContainer::ContextData& data) = 0;
  virtual void CreateContexts();
  virtual int GetBlockerSortID() const;
  void OnReceive(PageEvent& ev) override;
  virtual void OnBackKey();
  virtual PageContextBase* GetOpenSystemPageContext() { return systemContext; }
  // A page asks before it handles an event.
  virtual bool IsIgnoreReceiveEvent(const PageBase& /*page*/, const PageEvent& /*ev*/) const { return false; }
  // Whether something in front of that context's pages waits for the player.
  virtual bool IsPlayerAskedAbove(PageContextBase& context) const { return context.isSystemContextActive(); }

  PageContextBase* GetContext(int index) const;
  PageContextBase* GetContext(std::string_view name) const;
  int GetContextID(std::string_view name) const; // -1 when there is none
  bool isChanging() const;
  // Whether a page is shown and nothing is under way.
  static bool isStable();

  void SetNotifyFlags(uint64_t flags) { notifyFlags |= flags; }
  void AddPage(PageBase* page, int sorting_order);
  void RemovePage(PageBase* page, int sorting_order);
  // All live pages, the one in front first.
  std::vector<engine::Ref<PageBase>> PagesFromFront() const;

  // Blocks touches on all pages but system pages.
  void IncBlockerCount();
  void DecBlockerCount();
  engine::Hold HoldBlocker();
  bool isBlocking() const { return blockerCount_ > 0; }
  void AttachBlockerClickEventReceiver(EventReceiver<>* receiver);
  void DetachBlockerClickEventReceiver(EventReceiver<>* receiver);
  // Sets the blockers by what is under way now; RefreshBlocker does so where there is a manager.
  void UpdateBlocker();
  static void RefreshBlocker();
  void CreateAutoEventBlocker(int sort_id);

  // The page of an identifier, with its definitions; a special name for a small one, an empty one when there is none.
  static std::string GUIDToName(const Int4& guid, const PageSceneData*& scene_data, const PageData*& page_data);
  static std::string GUIDToName(const Int4& guid);

  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(PageSystemManager, ComponentSingleton<PageSystemManager>)

 protected:
  CanvasItem blocker_;
  CanvasItem autoEventBlocker_;

 private:
  CanvasItem MakeBlocker(const char* name, int sort_id);

  engine::Ref<ButtonBase> blockerButton_;
  int32_t blockerCount_ = 0;
  std::multimap<int, engine::Ref<PageBase>, std::greater<>> sortedPages_;
};
