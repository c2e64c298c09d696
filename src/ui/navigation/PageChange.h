#pragma once

#include <limits>
#include <memory>
#include <string>

#include "ui/navigation/PageContextBase.h"

// One page change of a context: forward to a new page, back to one in the stack, or to nothing. It lives as long as its
// task and runs through these phases, over as many frames as pages, loads and the cover of the screen take:
//
//   Resolve      what the name means, which pages go, what the definition and the event ask for
//   Query        the pages that will go may still cancel it; after this it always runs to its end
//   CoverScreen  the new page scene is made, the screen fades out
//   RemovePages  hooks of the pages that go and of those that come back; their canvases return to the pool
//   ClearMemory
//   BuildPage    the new page is loaded and initialised, the former one leaves
//   Show         canvas, history, fade-in; then the page starts
class PageChange : public engine::Tracked {
 public:
  PageChange(PageContextBase& context, std::string page_name, PageEvent::Var ev, PageComplete on_complete);
  ~PageChange() override;

  engine::Task<> Run();

 private:
  static constexpr int NoPage = std::numeric_limits<int>::max();

  bool Resolve();
  bool ResolvePage();
  void TakeFlags();
  int FindDestroyIndex() const;
  int FirstBeside(const std::vector<std::string>& way) const;
  int FirstStruckOut() const;
  int GetHistoryBack(std::string& page_name, const PageHierarchy::Data* now) const;
  bool IsClosedPopup(const std::string& page_name) const;

  engine::Task<> Query();
  engine::Task<> CoverScreen();
  engine::Task<> RemovePages();
  engine::Task<> EndScene();
  engine::Task<> ClearMemory();
  engine::Task<> BuildPage();
  engine::Task<> LeaveFormerPage();
  engine::Task<> Show();

  void PopPage();
  bool SetupSortID(PageHierarchy::Data& data) const;
  void AttachMainObject(bool isModal);
  std::unique_ptr<PageSceneBase> CreatePageSceneInstance();
  PageBase& GetOrAddPageBaseComponent(engine::SceneObject& go) const;

  // Calls a hook of a page or scene and waits for its task. A failure in it is logged, and the change goes on.
  template <class T>
  engine::Task<> RunHook(engine::Ref<T> thing, engine::Task<> (T::*hook)(PageEvent&));
  // The same, then waits while the page or scene is busy.
  template <class T>
  engine::Task<> Call(engine::Ref<T> thing, engine::Task<> (T::*hook)(PageEvent&));
  // Calls a hook of the context, then waits while something holds up the change.
  template <class Hook>
  engine::Task<> CallContext(Hook hook);
  engine::Task<> WaitForContext();
  engine::Task<> WaitForNetworkAndLoading();

  PageContextBase& context_;
  std::string page_name_; // that of the target; a special one is replaced by what it means
  PageEvent::Var ev_;
  PageComplete onComplete_;

  PageHierarchy::Data* prev_ = nullptr; // the top page when the change began; null once it is removed
  PageHierarchy::Data* next_ = nullptr; // the page that is shown at the end
  bool askedForSpecial_ = false;
  int backCount_ = 0;
  int targetIndex_ = -1;      // in the stack; -1 when it isn't there
  int destroyIndex_ = NoPage; // all pages from there on go
  bool isSceneChange_ = false;
  const PageData* newPageData_ = nullptr;
  const PageSceneData* newPageSceneData_ = nullptr; // that the new page belongs to
  const PageSceneData* newSceneData_ = nullptr;     // the same when the scene changes
  engine::Ref<PageSceneBase> newScene_;
  std::unique_ptr<PageSceneBase> madeScene_; // the new scene's object until it becomes the current one
  bool isPushed_ = false;
  bool isEnded_ = false;
};
