/*
 * Makes the contexts, keeps the live pages sorted by what is in front, and decides when touches,
 * notices and the back key may pass. Initialize has to come first: it sets the container, then the
 * contexts, then the blocker, which takes its order from the system context. From then on the
 * contexts' state and the blocker count feed UpdateBlocker, while isQuiet holds back notices and
 * the back key.
 */
#include "ui/navigation/PageSystemManager.h"

#include "engine/device/Input.h"
#include "engine/ui/EventSystem.h"
#include "ui/root/Blocker.h"
#include "ui/root/GraphicRaycasterEx.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonBase.h"

// Contexts.

void PageSystemManager::Initialize(std::shared_ptr<const PageSceneContainer> scene_container) {
  sceneContainer = std::move(scene_container);
  CreateContexts();
  // A context that is already set is kept. With a single definition both pointers can name the
  // same context.
  if (!mainContext) mainContext = GetContext(0);
  if (!systemContext) systemContext = GetContext(int(contexts.size()) - 1);
  blocker_ = MakeBlocker("PageSystemBlocker", GetBlockerSortID());
  auto& button = blocker_.gameObject->Add<ButtonBase>();
  button.transition = engine::Transition::None;
  blockerButton_ = &button;
}

void PageSystemManager::CreateContexts() {
  for (const PageSceneContainer::ContextData& data : sceneContainer->contexts) {
    const int id = int(contexts.size());
    std::unique_ptr<PageContextBase> context = CreateContext(id, data);
    context->id = id;
    context->name = data.name;
    // -1 means that CreateContext chose no order of its own; only then does the definition's
    // count.
    if (context->uiSortID == -1) context->uiSortID = data.uiSortID;
    contexts.push_back(std::move(context));
  }
}

CanvasItem PageSystemManager::MakeBlocker(const char* name, int sort_id) {
  CanvasItem canvas = UISystemManager::instance()->canvasContainer->Get(
      name, sort_id, true, true, UIOnScreen::TweenType::None, UIOnScreen::BlockerType::None);
  canvas.gameObject->Add<Blocker>().SetColor({0, 0, 0, 0});
  canvas.gameObject->SetActive(false);
  return canvas;
}

void PageSystemManager::CreateAutoEventBlocker(int sort_id) {
  autoEventBlocker_.Release();
  autoEventBlocker_ = MakeBlocker("AutoEventBlocker", sort_id);
}

void PageSystemManager::OnTeardown() {
  EndTasks(); // page changes, which use the contexts
  ComponentSingleton::OnTeardown();
}

int PageSystemManager::GetModalSortID() const {
  return contexts.size() < 2 ? -1 : contexts[contexts.size() - 2]->uiSortID;
}

int PageSystemManager::GetBlockerSortID() const {
  return systemContext ? systemContext->uiSortID : 31;
}

PageContextBase* PageSystemManager::GetContext(int index) const {
  // Null outside the range, so an unknown name, which gives -1, ends up as null too.
  return index >= 0 && index < int(contexts.size()) ? contexts[index].get() : nullptr;
}

PageContextBase* PageSystemManager::GetContext(std::string_view name) const {
  return GetContext(GetContextID(name));
}

int PageSystemManager::GetContextID(std::string_view name) const {
  for (const auto& context : contexts) {
    if (context->name == name) return context->id;
  }
  return -1;
}

bool PageSystemManager::isChanging() const {
  return std::ranges::any_of(contexts, [](const auto& context) { return context->isChanging; });
}

bool PageSystemManager::isQuiet() const {
  for (const auto& context : contexts) {
    // An active system context alone breaks the quiet, even when no context is busy.
    if (context->isBusyTotal() || (context.get() == systemContext && context->isActive())) return false;
  }
  if (UISystemManager::isValid() && UISystemManager::instance()->isSystemBlocking()) return false;
  return !(autoEventBlocker_.gameObject && autoEventBlocker_.gameObject->IsActive());
}

bool PageSystemManager::isStable() {
  if (!UISystemManager::isValid() || !isValid()) return false;
  const PageSystemManager& manager = *instance();
  return manager.sceneContainer && manager.mainContext && manager.mainContext->isActive() && manager.isQuiet();
}

// Pages by what is in front.

void PageSystemManager::AddPage(PageBase* page, int sorting_order) {
  // Higher orders come first; among equal ones the page added first does.
  sortedPages_.emplace(sorting_order, page);
}

void PageSystemManager::RemovePage(PageBase* page, int sorting_order) {
  // The order must be the one given to AddPage; with another one the entry isn't found and stays.
  auto [first, last] = sortedPages_.equal_range(sorting_order);
  auto found = std::find_if(first, last, [&](const auto& entry) { return entry.second.Get() == page; });
  if (found != last) sortedPages_.erase(found);
}

std::vector<engine::Ref<PageBase>> PageSystemManager::PagesFromFront() const {
  std::vector<engine::Ref<PageBase>> pages;
  for (const auto& [order, page] : sortedPages_) pages.push_back(page);
  return pages;
}

void PageSystemManager::OnFrame() {
  if (notifyFlags != 0 && isQuiet()) {
    // Cleared before the pages hear of them, so flags set by a handler wait for the next quiet
    // frame instead of being lost.
    const uint64_t flags = std::exchange(notifyFlags, 0);
    // A copy is walked, because a handler may add or remove pages; each Ref is tested, as its page
    // may be gone by then.
    for (const auto& page : PagesFromFront()) {
      if (page) engine::RunCaught("page notice", [&] { page->OnNotify(flags); });
    }
  }
  if (engine::Input::Current().Take(engine::Key::Escape)) OnBackKey();
}

void PageSystemManager::OnBackKey() {
  // A press while something is under way is dropped, not kept for later.
  if (!isQuiet()) return;
  for (int i = int(contexts.size()) - 1; i >= 0; i--) contexts[i]->SendEvent("BACK_KEY");
}

void PageSystemManager::OnReceive(PageEvent& ev) {
  auto isShown = [](const engine::Ref<PageBase>& page) { return page && page->IsRunning(); };
  const auto pages = PagesFromFront();
  // A tap beside a dialog goes to the frontmost running page that is open, has its raycaster
  // enabled and has a blocker type of its own; others are passed over. When there is none, the
  // event falls through to the general targets below.
  if (ev.name == "BLOCKER" && ev.sender) {
    for (const auto& page : pages) {
      if (!isShown(page) || !page->hierarchyData) continue;
      const CanvasItem& canvas = page->hierarchyData->canvasItem;
      if (canvas.gameObject && UISystemManager::IsUILayer(canvas.gameObject->Layer()) && canvas.raycaster &&
          canvas.raycaster->IsEnabled() && canvas.blockerType != UIOnScreen::BlockerType::None && canvas.isOpen()) {
        return page->OnReceive(ev);
      }
    }
  }
  // The main context's top page comes before whatever lies in front of it; the frontmost running
  // page gets the event only when this branch is off or finds no running page.
  if (enableOnReceiveToMainContextTop && mainContext && mainContext->TopPage() && mainContext->TopPage()->IsRunning()) {
    return mainContext->TopPage()->OnReceive(ev);
  }
  if (!enableOnReceiveToTop) return;
  auto top = std::ranges::find_if(pages, isShown);
  if (top != pages.end()) (*top)->OnReceive(ev);
}

// Blockers.

void PageSystemManager::IncBlockerCount() {
  blockerCount_++;
  UpdateBlocker();
}

void PageSystemManager::DecBlockerCount() {
  // A surplus call is ignored, so the count can't fall below 0 and swallow a later increase.
  if (blockerCount_ == 0) return;
  blockerCount_--;
  UpdateBlocker();
}

engine::Hold PageSystemManager::HoldBlocker() {
  IncBlockerCount();
  return engine::Hold(engine::Callback<void()>(this, [this] { DecBlockerCount(); }));
}

void PageSystemManager::AttachBlockerClickEventReceiver(EventReceiver<>* receiver) {
  if (blockerButton_) blockerButton_->onClickWR().Attach(receiver);
}

void PageSystemManager::DetachBlockerClickEventReceiver(EventReceiver<>* receiver) {
  if (blockerButton_) blockerButton_->onClickWR().Detach(receiver);
}

void PageSystemManager::RefreshBlocker() {
  if (isValid()) instance()->UpdateBlocker();
}

void PageSystemManager::UpdateBlocker() {
  // The page blocker stands for counted holds and for busy contexts other than the system one.
  // OnFrame doesn't call this method, so whoever changes such a state has to see to the update.
  bool isBlocked = blockerCount_ > 0;
  bool isAutomatic = false;
  for (const auto& context : contexts) {
    // They wait as long as the player is asked something: that mustn't be covered.
    isAutomatic |= !IsPlayerAskedAbove(*context) && (context->isEventPosting() || context->isAutoEventPlaying);
    isBlocked |= context.get() != systemContext && context->isBusyTotal();
  }
  if (blocker_.gameObject) blocker_.gameObject->SetActive(isBlocked);
  const bool hasOwnBlocker = bool(autoEventBlocker_.gameObject); // without one all touches are blocked
  if (hasOwnBlocker) autoEventBlocker_.gameObject->SetActive(isAutomatic);
  if (UISystemManager::isValid()) {
    // The system context blocks through UISystemManager instead of blocker_. An automatic event
    // does so too as long as no blocker of its own was made.
    const bool isSystemBusy = systemContext && systemContext->isBusyTotal();
    UISystemManager::instance()->SetKavikSystemBlockerFlag(UISystemManager::KavikBlokcerFlag::PageSystem,
                                                           isSystemBusy || (isAutomatic && !hasOwnBlocker));
  }
}

// Names.

std::string PageSystemManager::GUIDToName(const Int4& guid, const PageSceneData*& scene_data,
                                          const PageData*& page_data) {
  scene_data = nullptr;
  page_data = nullptr;
  // (1, 0, 0, 0) gives "[BACK]" and (11, 0, 0, 0) gives "[BACK_POINT]"; 12 is past the table and
  // is looked up as a page.
  const bool isSpecial = guid.y == 0 && guid.z == 0 && guid.w == 0 && guid.x >= 0 && guid.x < int(specialNames.size());
  if (isSpecial) return std::string(specialNames[guid.x]);
  if (isValid() && instance()->sceneContainer) page_data = instance()->sceneContainer->FindPage(guid, scene_data);
  return page_data ? page_data->name : "";
}

std::string PageSystemManager::GUIDToName(const Int4& guid) {
  const PageSceneData* scene_data;
  const PageData* page_data;
  return GUIDToName(guid, scene_data, page_data);
}
