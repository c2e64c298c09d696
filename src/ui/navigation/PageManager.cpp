/*
 * Ties the defined contexts to fields and answers from them what is open, what is busy and who
 * gets the back key. CreateContext fills the fields by name; one stays null when no such context
 * was defined, which is why the questions test for it. The back key goes through the pages from
 * the front until one takes it or holds it up. Memory clears and web checks run as tasks over
 * several frames.
 */
#include "ui/navigation/PageManager.h"

#include "assets/load/AssetLoader.h"
#include "core/objects/SceneObjectPool.h"
#include "core/utility/KavikExtention.h"
#include "data/tables/TextTables.h"
#include "engine/objects/World.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/PageSurroundings.h"
#include "ui/root/UISystemManager.h"

void PageManager::OnCreated() {
  SystemDialogs::OnCreated();
  loader = &Object().Add<AssetLoader>();
  ClearBeforeChangeBlocker();
  isNetworkMessage = false;
  enableOnReceiveToMainContextTop = false;
}

void PageManager::OnTeardown() {
  // Released before the base tears down, so that they end while the page system still stands.
  screens.reset();
  SystemDialogs::OnTeardown();
}

void PageManager::Initialize(std::shared_ptr<const PageSceneContainer> scene_container,
                             std::shared_ptr<const PageSceneSettings::Setting> pagescene_setting) {
  // Set before the base call, so that code which runs inside it already finds the setting.
  pagesceneSetting = std::move(pagescene_setting);
  Initialize(std::move(scene_container));
}

std::unique_ptr<PageContextBase> PageManager::CreateContext(int, const PageSceneContainer::ContextData& data) {
  struct Named {
    std::string_view name;
    int uiSortID;
    PageContext* PageManager::*context;
  };
  // The system context, the last one defined, has no field of its own.
  static constexpr Named known[] = {
      {"Normal", 5, &PageManager::normalContext},
      {"Header", 6, &PageManager::headerContext},
      {"Global", 7, &PageManager::globalContext},
      {"Skit", 10, &PageManager::skitContext},
      {"Chat", 14, &PageManager::chatContext},
      {"Auto", 15, &PageManager::autoContext},
      {"System", 18, nullptr},
      {"Download", 20, &PageManager::downloadContext},
      {"SystemTop", 22, nullptr},
  };
  auto context = std::make_unique<PageContext>();
  // "Chat", for example, gets sort group 14 and lands in chatContext. A name that isn't in the
  // table still gets a context, but neither a sort group nor a field from here.
  if (auto named = std::ranges::find(known, data.name, &Named::name); named != std::end(known)) {
    context->uiSortID = named->uiSortID;
    // The field only points to the context; the returned unique_ptr owns it.
    if (named->context) this->*named->context = context.get();
  }
  if (data.name == "SystemTop") systemTopContext = context.get();
  return context;
}

void PageManager::SetViewGlobalMenu(bool is_view) {
  if (globalContext) globalContext->SendEvent(is_view ? "View" : "Hide");
}

void PageManager::OpenComingSoon() {
  ShowBelt("story_caming_soon", 2, Words("story_caming_soon", 4));
}

// What is open.

namespace {

// The view points into the entry's own name, so don't keep it beyond the page's life. It is empty
// without a context or a page.
std::string_view TopName(const PageContextBase* context) {
  const PageHierarchy::Data* top = context ? context->hierarchy.last() : nullptr;
  return top ? std::string_view(top->name) : "";
}

// Header and menu are there around all pages.
bool IsFrame(const PageBase& page) {
  return page.hierarchyData && (page.hierarchyData->name == "Header" || page.hierarchyData->name == "GlobalMenu");
}

// Searches the whole stack, not just its top, and for a part of the name: "Sale" also finds
// "ItemSaleConfirm".
bool HasPageWith(const PageContextBase* context, std::string_view part) {
  return context && std::ranges::any_of(context->hierarchy.dataList.datas, [part](const PageHierarchy::Data* data) {
           return data->name.find(part) != std::string::npos;
         });
}

} // namespace

bool PageManager::IsOpenPopup(bool is_skitin) const {
  for (const PageContextBase* context :
       {mainContext, static_cast<PageContextBase*>(globalContext), static_cast<PageContextBase*>(headerContext)}) {
    // Only the topmost page of each context counts: a popup with a plain page above it in the same
    // stack isn't reported.
    const PageHierarchy::Data* top = context ? context->hierarchy.last() : nullptr;
    if (top && top->pageData && top->pageData->popup) return true;
  }
  return (is_skitin && skitContext && skitContext->hierarchy.last()) || (autoContext && autoContext->hierarchy.last());
}

bool PageManager::IsOpenSystemContext() const {
  return (systemContext && systemContext->isActive()) || (systemTopContext && systemTopContext->isActive());
}

bool PageManager::IsOpenWebView() const {
  const std::string_view top = TopName(systemContext);
  return top == "SystemBrowser" || top == "SystemComic";
}

bool PageManager::isOpenSale() const {
  return HasPageWith(mainContext, "Sale");
}

bool PageManager::isOpenPurchaseShopTop() const {
  return TopName(headerContext) == "PurchaseShopTop";
}

bool PageManager::isOpenPurchaseShopBuyPopup() const {
  return HasPageWith(headerContext, "PurchaseShopBuyPopup") || HasPageWith(mainContext, "PurchaseShopBuyPopup");
}

PageBase* PageManager::GetTopPage(bool ignore_header) const {
  for (const auto& page : PagesFromFront()) {
    // The frame is known by its page names, not by its context, so a shop page in the header's
    // context can still be the top page.
    if (page && !(ignore_header && IsFrame(*page))) return page.Get();
  }
  return nullptr;
}

// A page counts as removed once its entry has lost its context, which OnPool sees to. A null page,
// or one without an entry, gives the value of error.
bool PageManager::IsRemoved(const PageBase* page, bool error) {
  return page && page->hierarchyData ? !page->hierarchyData->context : error;
}

// What is under way.

bool PageManager::isBusyTotal() const {
  return std::ranges::any_of(contexts, [](const auto& context) { return context->isBusyTotal(); });
}

bool PageManager::isQuitWithoutSystemContext() const {
  return !isBusyTotal() && !UISystemManager::instance()->isSystemBlocking() && !isAutoBlocking();
}

bool PageManager::isQuitTotal() const {
  // IsOpenPopup leaves stories out unless told otherwise, so they are looked up here.
  const bool isStoryPlaying = skitContext && skitContext->hierarchy.last();
  return !IsOpenPopup() && !isStoryPlaying && isQuitWithoutSystemContext();
}

bool PageManager::IsIgnoreReceiveEvent(const PageBase& page, const PageEvent& ev) const {
  const PageContextBase* own = page.hierarchyData ? page.hierarchyData->context : nullptr;
  // These contexts hear their events even while others change, or a dialog above a page change
  // couldn't be answered.
  if (own && (own == downloadContext || own == systemContext || own == systemTopContext)) return false;
  const bool isOtherChanging =
      std::ranges::any_of(contexts, [own](const auto& context) { return context.get() != own && context->isChanging; });
  // Only events whose sender carries an ISender are ignored; one without a sender gets through
  // during a change too.
  return isOtherChanging && ev.sender && ev.sender->Get<PageEvent::ISender>();
}

bool PageManager::IsPlayerAskedAbove(PageContextBase& context) const {
  // The download context isn't above itself, so its own question doesn't count against it.
  const bool isDownloadAsking = downloadContext && downloadContext != &context && downloadContext->isActive();
  return isDownloadAsking || SystemDialogs::IsPlayerAskedAbove(context);
}

void PageManager::IncBeforeChangeBlockerCount() {
  // However many hold this blocker, the shared one is counted once: of three calls the first takes
  // the count, and only the third Dec gives it back.
  if (beforeChangeBlockerCount_++ == 0) IncBlockerCount();
}

void PageManager::DecBeforeChangeBlockerCount() {
  if (beforeChangeBlockerCount_ > 0 && --beforeChangeBlockerCount_ == 0) DecBlockerCount();
}

void PageManager::ClearBeforeChangeBlocker() {
  // Gives back the single shared count, however many holds were open. A Dec that comes later finds
  // zero and does nothing.
  if (std::exchange(beforeChangeBlockerCount_, 0) > 0) DecBlockerCount();
}

// The device's back key.

namespace {

using BackKey = PageBase::BackKey;

// One page has no class that could say so itself.
BackKey AskPage(PageBase& page) {
  return page.hierarchyData->name == "RaidResult" ? BackKey::Done : page.OnBackKey();
}

} // namespace

void PageManager::PlayCancelSound() {
  if (!SoundManagerEx::isValid()) return;
  SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.buttonCancel);
}

void PageManager::CloseByKeyOrBlocker(PageEvent& ev) {
  // Stands before the renaming, after which the key couldn't be told from a touch. The touch makes
  // no sound here.
  if (ev.name == "BACK_KEY") PlayCancelSound();
  if (ev.name == "BACK_KEY" || ev.name == "BLOCKER") ev.name = "[CLOSE]";
}

// Reads the entry and its context directly, so call it only for a page that IsRemoved has ruled
// out.
bool PageManager::IsIdle(const PageBase& page) {
  const PageContextBase& context = *page.hierarchyData->context;
  return page.isQuiet() && !context.isAutoEventPlaying && !context.isChanging;
}

void PageManager::OnBackKey() {
  // The key is dropped here, not kept for later.
  if (beforeChangeBlockerCount_ > 0 || UISystemManager::instance()->isSystemBlocking()) return;
  PageSurroundings& surroundings = PageSurroundings::Current();
  const bool isInTutorial = surroundings.IsInTutorial();
  // During the tutorial the surroundings aren't even asked, and the key goes on to the pages.
  if (!isInTutorial && surroundings.TakesBackKey()) return;
  const bool passesDisabled = OutGameSettings::Current().safetySettings.isContinueBackKeyDisablePage;
  for (const auto& page : PagesFromFront()) {
    // An entry whose page isn't there ends the search, so the key can't slip through to the pages
    // beneath.
    if (!page) return;
    // A popup that waits behind a story lies in front of it, but can't be seen.
    if (IsRemoved(page.Get()) || !page->hierarchyData->canvasItem.visible()) continue;
    // With this setting an idle page that isn't running lets the key through; without it, such a
    // page stops the key two lines on.
    if (passesDisabled && !page->IsRunning() && IsIdle(*page)) continue;
    // A page that is under way takes no key, and keeps it from those below it.
    if (!page->IsRunning() || !IsIdle(*page) || SendBackKey(*page, isInTutorial)) return;
  }
}

// False when the page leaves the key to the one below it.
bool PageManager::SendBackKey(PageBase& page, bool isInTutorial) {
  const PageContextBase* context = page.hierarchyData->context;
  const bool isMain = context == mainContext;
  switch (AskPage(page)) {
    case BackKey::Below:
      return false;
    case BackKey::Done:
      break;
    case BackKey::OwnEvent:
      // In the tutorial the main context's page gets no event, yet the key counts as taken, so no
      // page below acts on it either.
      if (!(isMain && isInTutorial)) page.SendEvent("BACK_KEY");
      break;
    case BackKey::Back:
      // The bottom page of the main context has nothing to go back to: at a count of 1 the key
      // ends here without event or sound. In other contexts a single page still gets "[BACK]".
      if (isMain && (isInTutorial || context->hierarchy.count() == 1)) break;
      page.SendEvent("[BACK]");
      PlayCancelSound();
  }
  return true;
}

// Memory.

namespace {

// Assets go with their last user, over some frames.
engine::Task<> WaitForCache() {
  // The manager is looked up at each check, as it may go away during the wait; without it there is
  // nothing left to wait for.
  co_await engine::Until(
      [] { return !AssetLoadManager::isValid() || !AssetLoadManager::instance()->cache().isRequestingClearCache(); });
}

void RequestClearCache() {
  if (AssetLoadManager::isValid()) AssetLoadManager::instance()->cache().RequestClearCache();
}

} // namespace

void PageManager::ClearMemory(const Closed& cb_complete) {
  StartTask(DoClearMemory(cb_complete));
}

// The callback is taken by value, because the coroutine can outlive the argument that the caller
// passed by reference.
engine::Task<> PageManager::DoClearMemory(Closed cb_complete) {
  co_await systemContext->DoClearMemory();
  cb_complete();
}

void PageManager::ClearMemoryLight(bool clear_asset_cache, const Closed& cb_complete) {
  StartTask(DoClearMemoryLight(clear_asset_cache, cb_complete));
}

engine::Task<> PageManager::DoClearMemoryLight(bool clear_asset_cache, Closed cb_complete) {
  if (clear_asset_cache) RequestClearCache();
  // These frames pass even when the cache is kept, so the callback doesn't come at once.
  for (int i = 0; i < 4; i++) co_await engine::NextFrame();
  if (clear_asset_cache) co_await WaitForCache();
  cb_complete();
}

engine::Task<> PageManager::DoClearMemoryHeavy() {
  PageSurroundings::Current().DestroyIdleEffects();
  RequestClearCache();
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ClearCache();
  // Pooled objects may be the last users of assets, so they go before the wait for the cache, not
  // after it.
  ObjectPoolBase::DeleteAllPools();
  for (int i = 0; i < 4; i++) co_await engine::NextFrame();
  co_await WaitForCache();
}

// The start, and web addresses.

void PageManager::ForceReset() {
  StartTask(DoForceReset());
}

engine::Task<> PageManager::DoForceReset() {
  // No coroutine of its own: it hands on the world's task, so whoever awaits it waits for that
  // load.
  return engine::World::Current().LoadAndWait("Reset");
}

void PageManager::CheckURLAccess(const std::string& url, const engine::Callback<void(bool isThere)>& cb) {
  StartTask(DoCheckURLAccess(url, cb));
}

engine::Task<> PageManager::DoCheckURLAccess(std::string url, engine::Callback<void(bool isThere)> cb) {
  engine::WebRequest request(std::move(url));
  request.SetHeader("User-Agent", OutGameSettings::Current().webViewUserAgentAndroid);
  request.SetTimeout(30); // the game is held until the answer
  request.Send();
  // The request lives in the coroutine's frame, so the reference stays valid from one check to the
  // next.
  co_await engine::Until([&request] { return request.IsDone(); });
  cb(!KavikExtention::IsNetworkErrorOrHttpError(request));
}
