#include "ui/navigation/PageChange.h"

#include "core/objects/DebugLog.h"
#include "engine/ui/UiComponent.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageSystemManager.h"
#include "ui/root/UIOnScreen.h"
#include "ui/root/UIRendererList.h"
#include "ui/root/UISystemManager.h"

using engine::NextFrame;
using engine::Until;
using enum PageEvent::ChangeControlType;

namespace {

bool IsScreenCovered() {
  return UISystemManager::isValid() && UISystemManager::instance()->isFadeOut();
}

} // namespace

PageChange::PageChange(PageContextBase& context, std::string page_name, PageEvent::Var ev, PageComplete on_complete)
    : context_(context), page_name_(std::move(page_name)), ev_(std::move(ev)), onComplete_(std::move(on_complete)) {
  ev_.Create();
}

PageChange::~PageChange() {
  if (next_ && newPageData_ && !isPushed_) PageHierarchy::Data::Release(next_);
}

engine::Task<> PageChange::Run() {
  // Dialogs that somebody waits for come one after the other. The one before may wait for the very load whose failure
  // this one tells of: it no longer does.
  const bool isPreferential = ev_->GetChangeControlFlag(Preferential, false);
  co_await Until([this, isPreferential] {
    context_.isPreferential |= isPreferential;
    return !context_.isChanging && !(onComplete_ && context_.hierarchy.count() > 0);
  });
  context_.isChanging = true;
  context_.changingEvent = ev_;
  context_.changingWish = page_name_;
  PageSystemManager::RefreshBlocker();
  // However this task ends, the context is free again.
  const engine::Hold changing([this] {
    if (!isEnded_) context_.EndChange(ev_);
  });

  if (!Resolve()) co_return;
  co_await Query();
  if (context_.isCancel_) {
    context_.OnChangeCancel();
    co_return;
  }
  co_await CoverScreen();
  co_await RemovePages();
  co_await ClearMemory();
  if (newPageData_) {
    co_await BuildPage();
  } else {
    next_ = context_.hierarchy.Get(targetIndex_);
  }
  co_await Show();
  context_.history.EndVisits([this](const std::string& name) { return context_.hierarchy.GetIndex(name) != -1; });

  isEnded_ = true; // what the page starts now may be the next change
  context_.changingEvent.Release();
  context_.isChanging = false;
  if (next_) {
    const engine::Ref<PageBase> page = next_->page;
    engine::RunCaught("page start", [&] { page->OnPageStart(); });
    engine::RunCaught("page start", [&] { page->StartPage(); });
  }
  context_.EndChange2(ev_);
}

// Waiting.

engine::Task<> PageChange::WaitForContext() {
  co_await Until([this] { return !context_.isWait(); });
}

engine::Task<> PageChange::WaitForNetworkAndLoading() {
  co_await Until([this] { return !context_.IsNetworkBusy() && !context_.IsLoadingBusy(); });
}

template <class Hook>
engine::Task<> PageChange::CallContext(Hook hook) {
  engine::RunCaught("page context", hook);
  co_await WaitForContext();
}

template <class T>
engine::Task<> PageChange::RunHook(engine::Ref<T> thing, engine::Task<> (T::*hook)(PageEvent&)) {
  if (!thing) co_return;
  try {
    co_await (thing.Get()->*hook)(*ev_.obj());
  } catch (...) {
    engine::ReportFailure("page hook");
  }
}

template <class T>
engine::Task<> PageChange::Call(engine::Ref<T> thing, engine::Task<> (T::*hook)(PageEvent&)) {
  co_await RunHook(thing, hook);
  co_await Until([this, thing] { return !context_.IsWait(thing.Get()); });
}

// What the change will do.

bool PageChange::Resolve() {
  context_.needIgnoreSceneChange = false;
  context_.needFadeOut = false;
  context_.needFadeIn = true;
  context_.needUIOpen = ev_->GetChangeControlFlag(OpenUI, true);
  context_.needClearMemory = false;
  context_.needDestroyAllPage = ev_->GetChangeControlFlag(DestroyAllPage, false);
  context_.needClearMemoryLight = false;
  context_.needClearMemoryOnLow = false;
  context_.needClearHistory = false;
  context_.needHistory = true;
  context_.nextPageIndexInPageHierarchy = -1;
  if (ev_->GetChangeControlFlag(Preferential, false)) context_.isPreferential = true;
  context_.isCancel_ = false;

  prev_ = context_.hierarchy.last();
  askedForSpecial_ = PageEvent::IsSpecial(page_name_);
  backCount_ = GetHistoryBack(page_name_, prev_);
  if (!context_.needDestroyAllPage) {
    if (prev_ && prev_->name == page_name_) { // the player is there already
      context_.OnChangeCancel();
      return false;
    }
    targetIndex_ = context_.hierarchy.GetIndex(page_name_);
    // Whoever returned to it would find other pages below it than the way tells.
    if (!ev_->wayBack.empty() && targetIndex_ > FirstBeside(ev_->wayBack)) targetIndex_ = -1;
  }

  if (targetIndex_ != -1 || page_name_.empty()) {
    if (prev_ && prev_->pageData) context_.needFadeOut = prev_->pageData->fadeOut;
    isSceneChange_ = page_name_.empty() && prev_;
  } else if (!ResolvePage()) {
    return false;
  }
  TakeFlags();
  if (isSceneChange_) newSceneData_ = newPageSceneData_;
  destroyIndex_ = FindDestroyIndex();

  context_.needIgnoreSceneChange = false;
  context_.nextPageIndexInPageHierarchy = targetIndex_;
  engine::RunCaught("page context",
                    [&] { context_.OnBeforeChangeCancel(prev_, targetIndex_, newPageData_, newSceneData_); });
  return true;
}

bool PageChange::ResolvePage() {
  const PageSceneContainer* container = PageSystemManager::instance()->sceneContainer.get();
  newPageData_ = container ? container->FindPage(page_name_, newPageSceneData_) : nullptr;
  if (!newPageData_) {
    Kavik::DebugLog::LogError("pages", "PageData[ {0} ] is not found", page_name_);
    return false;
  }
  const PageData& page = *newPageData_;
  context_.needFadeOut = page.fadeOut;
  context_.needFadeIn = !page.keepFadeOut;
  context_.needClearHistory = page.clearHistory;
  context_.needClearMemory = page.resetMemory;
  context_.needHistory = !page.noHistory;
  context_.needIgnoreSceneChange = ev_->GetChangeControlFlag(
      IgnoreSceneChange, !askedForSpecial_ && page.entrance && !page.popup && page.ignoreSceneChange);
  context_.needClearMemoryLight = page.resetMemoryLight;
  context_.needClearMemoryOnLow = page.resetMemoryOnLow;
  // Where all pages end, a dialog at the top may belong to the new scene, and the page below it to the former one.
  const bool isOther =
      prev_ && (prev_->sceneData != newPageSceneData_ ||
                (context_.needDestroyAllPage && context_.hierarchy.Get(0)->sceneData != newPageSceneData_));
  isSceneChange_ = !prev_ || (isOther && !page.popup && !context_.needIgnoreSceneChange);
  return true;
}

void PageChange::TakeFlags() {
  auto take = [this](bool& setting, PageEvent::ChangeControlType type) {
    setting = ev_->GetChangeControlFlag(type, setting);
  };
  take(context_.needClearHistory, ClearHistory);
  take(context_.needClearMemory, ResetMemory);
  take(context_.needFadeOut, FadeOut);
  context_.needFadeIn = !ev_->GetChangeControlFlag(KeepFadeOut, !context_.needFadeIn);
  context_.needHistory = !ev_->GetChangeControlFlag(NoHistory, !context_.needHistory);
  take(context_.needClearMemoryLight, ResetMemoryLight);
  take(context_.needClearMemoryOnLow, ResetMemoryOnLow);
}

int PageChange::FindDestroyIndex() const {
  if (context_.needDestroyAllPage || page_name_.empty()) return 0;
  if (prev_ && newPageData_ && isSceneChange_ && !newPageData_->popup) return 0;
  if (targetIndex_ != -1) return targetIndex_ + 1;
  if (!ev_->wayBack.empty()) return FirstBeside(ev_->wayBack);
  if (context_.needClearHistory && !newPageData_->popup) return 0; // no way leads back to what lies below
  if (askedForSpecial_) {
    const auto& names = context_.history.GetList().datas;
    return FirstBeside({names.begin(), names.begin() + context_.history.count() - backCount_});
  }
  if (prev_ && prev_->pageData && prev_->pageData->alwaysDestroy) return context_.hierarchy.count() - 1;
  return newPageData_->popup ? NoPage : FirstStruckOut();
}

// The lowest page above those that lie on the way. These end: below the page that is made now, the next way forward
// would only return to them, as they were then.
int PageChange::FirstBeside(const std::vector<std::string>& way) const {
  int first = context_.hierarchy.count();
  while (first > 0 && std::ranges::find(way, context_.hierarchy.Get(first - 1)->name) == way.end()) first--;
  return first;
}

// The lowest of the dialogs in front to which nobody comes back, though such ones have a place on the way.
int PageChange::FirstStruckOut() const {
  const auto isStruckOut = [this](const PageHierarchy::Data& data) {
    return data.pageData && data.pageData->popup && !data.pageData->noHistory && !context_.history.Has(data.name);
  };
  int first = context_.hierarchy.count();
  while (first > 0 && isStruckOut(*context_.hierarchy.Get(first - 1))) first--;
  return first;
}

// Such a one isn't made anew: nothing would lie below it.
bool PageChange::IsClosedPopup(const std::string& page_name) const {
  const PageSceneContainer* container = PageSystemManager::instance()->sceneContainer.get();
  const PageData* page = container ? container->FindPage(page_name) : nullptr;
  return page && page->popup && context_.hierarchy.GetIndex(page_name) == -1;
}

// How many names a special name takes off the history. It becomes the name of the page to go back to, or the empty text
// when the history doesn't reach that far.
int PageChange::GetHistoryBack(std::string& page_name, const PageHierarchy::Data* now) const {
  if (!PageEvent::IsSpecial(page_name)) return 0;
  const PageHistory& history = context_.history;
  const int newest = history.count() - 1;

  // A page that was never recorded, a dialog, is not among the names: the newest one is where it goes back to.
  int count = 1;
  if (now && now->pageData && now->pageData->noHistory && newest >= 0 && history.last() != now->pageData->name) {
    count = 0;
  }

  if (page_name == "[BACK_ALL]") {
    count = history.count();
  } else if (page_name == "[BACK_POINT]") {
    const PageSceneContainer* container = PageSystemManager::instance()->sceneContainer.get();
    for (int i = newest - 1; i >= 0; i--) {
      const PageData* page = container ? container->FindPage(history.Get(i)) : nullptr;
      if (!page || !page->backPoint) continue;
      count = newest - i;
      break;
    }
  } else if (page_name.size() == 8 && page_name.starts_with("[BACK_")) {
    const char digit = page_name[6];
    count = digit >= '2' && digit <= '9' ? digit - '0' : 1;
  }
  const auto isNoWay = [&](const std::string& name) {
    return IsClosedPopup(name) ||
           (count > 0 && now && name == now->name); // beyond popups the same page may lie once more
  };
  while (isNoWay(history.Get(newest - count))) count++;
  page_name = history.Get(newest - count);
  return count;
}

engine::Task<> PageChange::Query() {
  co_await WaitForContext();
  for (int i = context_.hierarchy.count() - 1; i >= destroyIndex_ && !context_.isCancel_; i--) {
    co_await Call(context_.hierarchy.Get(i)->page, &PageBase::OnQueryFinal);
  }
  if (isSceneChange_ && !context_.isCancel_) {
    co_await Call<PageSceneBase>(context_.currentScene.get(), &PageSceneBase::OnQueryFinal);
  }
}

engine::Task<> PageChange::CoverScreen() {
  PageContextBase::EndDrag();
  if (isSceneChange_) {
    context_.prevSceneData = context_.currentSceneData;
    context_.currentSceneData = newSceneData_;
  }
  context_.history.ApplyBack(backCount_);
  if (!ev_->wayBack.empty()) {
    context_.history.Replace(std::exchange(ev_->wayBack, {}));
    context_.OnNewWay();
  }
  co_await CallContext([this] { context_.OnChangeStart(); });

  if (isSceneChange_) {
    madeScene_ = CreatePageSceneInstance();
    co_await CallContext([this] { context_.OnSceneChange(madeScene_); });
    newScene_ = madeScene_.get();
    co_await Call(newScene_, &PageSceneBase::OnPretreat);
  }

  engine::RunCaught("page context", [&] { context_.OnBeforeFadeOut(prev_, newSceneData_, newPageData_); });
  if (context_.needFadeOut) {
    context_.FadeOut();
    co_await Until([this] { return !context_.IsWaitFade(); });
  }
  if (isSceneChange_) {
    context_.onSceneChange.Emit();
    context_.onSceneChangeWR.Invoke();
    if (UISystemManager::isValid()) UISystemManager::instance()->rendererList->Cleanup();
  }
  co_await CallContext([this] { context_.OnAfterFadeOut(isSceneChange_, IsScreenCovered()); });
}

engine::Task<> PageChange::RemovePages() {
  PageHierarchy& hierarchy = context_.hierarchy;
  const bool isReturn = targetIndex_ != -1;

  for (int i = hierarchy.count() - 1; i >= destroyIndex_; i--) {
    PageHierarchy::Data& data = *hierarchy.Get(i);
    co_await Call(data.page, &PageBase::OnPostProcess);
    // No canvas counts as open while another one still opens or closes.
    co_await Until([] { return !CanvasItem::isPlaying(); });
    if (data.canvasItem.isOpen()) data.canvasItem.CloseUI(false, {}, !isReturn);
  }
  co_await Until([] { return !CanvasItem::isPlaying(); });
  if (isSceneChange_) co_await Call<PageSceneBase>(context_.currentScene.get(), &PageSceneBase::OnPostProcess);

  if (isReturn) {
    for (int i = hierarchy.count() - 2; i >= targetIndex_; i--) {
      PageHierarchy::Data& data = *hierarchy.Get(i);
      co_await CallContext([&] { context_.OnPageReturn(data); });
      co_await Call(data.page, &PageBase::OnReturn);
    }
  }
  co_await WaitForNetworkAndLoading();
  for (int i = hierarchy.count() - 1; i >= destroyIndex_; i--) {
    PageHierarchy::Data& data = *hierarchy.Get(i);
    co_await CallContext([&] { context_.OnPageFinalize(data); });
    co_await Call(data.page, &PageBase::OnFinalize);
  }
  while (hierarchy.count() - 1 >= destroyIndex_) PopPage();
  if (isSceneChange_) co_await EndScene();
}

void PageChange::PopPage() {
  PageHierarchy::Data* data = context_.hierarchy.Pop();
  if (data == prev_) prev_ = nullptr;
  if (data->page) engine::RunCaught("page end", [&] { data->page->_Finalize(*ev_.obj()); });
  {
    const engine::ScopedValue ignoring(UISystemManager::ignoreUpdateBlocker, targetIndex_ != -1);
    data->canvasItem.Release();
  }
  PageHierarchy::Data::Release(data);
}

engine::Task<> PageChange::EndScene() {
  if (PageSceneBase* scene = context_.currentScene.get()) {
    co_await Call<PageSceneBase>(scene, &PageSceneBase::OnFinalize);
    engine::RunCaught("page scene", [&] { scene->OnDelete(); });
    scene->_Finalize();
  }
  context_.prevScene = std::move(context_.currentScene);
  if (!madeScene_) co_return;
  context_.currentScene = std::move(madeScene_);
  co_await Call(newScene_, &PageSceneBase::OnInitialize);
}

engine::Task<> PageChange::ClearMemory() {
  if (newPageData_) {
    if (!askedForSpecial_) context_.history.BeginVisit(page_name_);
    next_ = PageHierarchy::Data::Get();
    next_->context = &context_;
    next_->name = page_name_;
    next_->pageData = newPageData_;
    next_->sceneData = newPageSceneData_;
    next_->uiSortID = context_.uiSortID;
    if (newPageData_->clearHistory) context_.needClearHistory = true;
    co_await CallContext([this] { context_.OnPageInitialize(*next_); });
  }
  co_await CallContext(
      [this] { context_.OnBeforeClearMemory(context_.needClearMemory, isSceneChange_, IsScreenCovered(), next_); });
  if (context_.needClearMemory || (context_.needClearMemoryOnLow && context_.IsLowMemoryDevice())) {
    co_await context_.DoClearMemory();
  } else if (context_.needClearMemoryLight) {
    co_await context_.DoClearMemoryLight();
  }
  co_await CallContext(
      [this] { context_.OnAfterClearMemory(context_.needClearMemory, isSceneChange_, IsScreenCovered(), next_); });
}

// A new page.

engine::Task<> PageChange::BuildPage() {
  const bool isModal = SetupSortID(*next_);
  next_->canvasItem = UISystemManager::instance()->canvasContainer->Get(
      next_->name, next_->uiSortID, false, true, UIOnScreen::TweenType::None, UIOnScreen::BlockerType::None);
  engine::RunCaught("page context", [this] { context_.LoadPageTemplates(*next_); });
  co_await Until([this] { return !context_.IsLoadingPageTemplates(*next_) && !context_.isWait(); });
  AttachMainObject(isModal);

  const engine::Ref<PageBase> page = next_->page;
  engine::RunCaught("page set-up", [&] { page->_Initialize(*next_, *ev_.obj(), std::exchange(onComplete_, {})); });
  co_await CallContext([this] { context_.OnPagePretreat(*next_); });
  co_await Call(page, &PageBase::OnPretreat);
  const PageHierarchy::Data* below = context_.hierarchy.last();
  if (prev_) {
    co_await LeaveFormerPage();
  } else if (below && !newPageData_->popup && below->canvasItem.isOpen()) { // a dialog above it has closed
    below->canvasItem.CloseUI(false, {}, false);
    co_await Until([] { return !CanvasItem::isPlaying(); });
  }
  co_await WaitForNetworkAndLoading();
  co_await Call(page, &PageBase::OnInitialize);
  context_.hierarchy.Add(next_);
  isPushed_ = true;
}

engine::Task<> PageChange::LeaveFormerPage() {
  co_await CallContext([this] { context_.OnPageLeave(*prev_); });
  co_await Call(prev_->page, &PageBase::OnLeave);
  co_await Until([] { return !CanvasItem::isPlaying(); });
  if (!ev_->GetChangeControlFlag(CloseUI, !newPageData_->popup && prev_->canvasItem.isOpen())) co_return;
  prev_->canvasItem.CloseUI(false, {}, false);
  co_await Until([] { return !CanvasItem::isPlaying(); });
  if (!IsScreenCovered() && !context_.IsWaitFade()) co_await NextFrame();
}

// Tells whether the page is modal: it then stands in the sort group of such pages, above a blocker. Others stand with
// the page that they open above.
bool PageChange::SetupSortID(PageHierarchy::Data& data) const {
  if (data.pageData->popup == data.pageData->modalOrModeless) {
    if (const PageHierarchy::Data* top = context_.hierarchy.last()) data.uiSortID = top->uiSortID;
    return false;
  }
  const int modal = PageSystemManager::instance()->GetModalSortID();
  if (modal != -1) data.uiSortID = modal;
  return true;
}

void PageChange::AttachMainObject(bool isModal) {
  engine::SceneObject* main = context_.GetMainObject(*next_);
  if (!main) {
    main = &engine::SceneObject::Create("Page", next_->canvasItem.gameObject.Get());
    main->Add<engine::RectTransform>();
  }
  main->SetParent(next_->canvasItem.gameObject.Get(), engine::KeepPlacement::Local);

  CanvasItem& canvas = next_->canvasItem;
  auto* onScreen = main->Get<UIOnScreen>();
  if (!onScreen) {
    onScreen = &main->Add<UIOnScreen>();
    onScreen->openCloseTweenType = UIOnScreen::TweenType::None;
    onScreen->blockerType = UIOnScreen::BlockerType::None;
  }
  canvas.tweenType = onScreen->openCloseTweenType;
  canvas.blockerType = onScreen->blockerType;
  canvas.backCanvasesNoRendering = onScreen->backCanvasesNoRendering;
  if (isModal && canvas.blockerType == UIOnScreen::BlockerType::None)
    canvas.blockerType = UIOnScreen::BlockerType::Color;
  UISystemManager::instance()->canvasContainer->Apply(canvas);
  next_->page = &GetOrAddPageBaseComponent(*main);
}

PageBase& PageChange::GetOrAddPageBaseComponent(engine::SceneObject& go) const {
  if (auto* page = go.Get<PageBase>()) return *page;
  std::string objectName = go.Name();
  if (objectName.ends_with("(Clone)")) objectName.resize(objectName.size() - 7);
  for (const std::string& name : {newPageData_->className, newPageData_->name, objectName}) {
    const engine::ComponentClass* found = engine::ComponentClass::Find(name);
    if (!found || !found->create) continue;
    engine::Component& component = go.Add(*found);
    if (auto* page = component.As<PageBase>()) return *page;
    engine::DestroyNow(&component); // a page may only name pages
  }
  return go.Add<PageBase>();
}

std::unique_ptr<PageSceneBase> PageChange::CreatePageSceneInstance() {
  auto scene = newSceneData_ ? PageSceneBase::Create(newSceneData_->className) : nullptr;
  if (!scene) return nullptr;
  scene->_Initialize(*ev_.obj(), *newSceneData_, context_);
  engine::RunCaught("page scene", [&] { scene->OnCreate(); });
  return scene;
}

engine::Task<> PageChange::Show() {
  if (context_.needClearHistory) context_.history.Clear();
  bool isFrameOver = false;
  if (next_) {
    co_await Until([] { return !CanvasItem::isPlaying(); });
    if (context_.needUIOpen && !next_->canvasItem.isOpen()) {
      co_await NextFrame();
      isFrameOver = true;
      next_->canvasItem.OpenUI({});
      co_await Until([] { return !CanvasItem::isPlaying(); });
    }
    if (context_.needHistory && next_->pageData) context_.history.Push(next_->pageData->name);
    co_await RunHook(next_->page, &PageBase::OnBeforeFadeIn);
    co_await Until([this] { return !context_.IsWait(newScene_.Get()); });
  }
  co_await CallContext([this] { context_.OnBeforeFadeIn(isSceneChange_, IsScreenCovered()); });
  co_await Call(newScene_, &PageSceneBase::OnStartScene);

  if (context_.needFadeIn && context_.isFadeOut_) {
    if (!isFrameOver) co_await NextFrame();
    context_.FadeIn();
    co_await Until([this] { return !context_.IsWaitFade(); });
  }
  co_await NextFrame();
  if (UISystemManager::isValid()) UISystemManager::instance()->UpdateBlockers(false);
  co_await CallContext([this] { context_.OnChangeEnd(); });
}
