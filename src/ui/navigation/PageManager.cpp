#include "ui/navigation/PageManager.h"

#include <set>

#include "assets/load/AssetLoader.h"
#include "core/objects/SceneObjectPool.h"
#include "core/utility/KavikExtention.h"
#include "engine/objects/World.h"
#include "game/quests/AutoManager.h"
#include "game/session/GameManager.h"
#include "game/shops/PurchaseShopManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "settings/OutGameSettings.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/navigation/PageScreens.h"
#include "ui/root/UISystemManager.h"

PageManager::PageManager() = default;
PageManager::~PageManager() = default;

void PageManager::OnCreated() {
  SystemDialogs::OnCreated();
  loader = &Object().Add<AssetLoader>();
  ClearBeforeChangeBlocker();
  isNetworkMessage = false;
  enableOnReceiveToMainContextTop = false;
}

void PageManager::OnTeardown() {
  screens_.reset();
  SystemDialogs::OnTeardown();
}

void PageManager::Initialize(std::shared_ptr<const PageSceneContainer> scene_container,
                             std::shared_ptr<const PageSceneSettings::Setting> pagescene_setting) {
  pagesceneSetting = std::move(pagescene_setting);
  Initialize(std::move(scene_container));
  screens_ = std::make_unique<PageScreens>(); // from now on there are dialogs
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
  if (auto named = std::ranges::find(known, data.name, &Named::name); named != std::end(known)) {
    context->uiSortID = named->uiSortID;
    if (named->context) this->*named->context = context.get();
  }
  if (data.name == "SystemTop") systemTopContext = context.get();
  return context;
}

// Header and menu.

Header* PageManager::GetHeader() const {
  return headerContext ? headerContext->FindPage<Header>() : nullptr;
}

GlobalMenu* PageManager::GetGlobalMenu() const {
  return globalContext ? globalContext->FindPage<GlobalMenu>() : nullptr;
}

void PageManager::SetViewGlobalMenu(bool is_view) {
  if (globalContext) globalContext->SendEvent(is_view ? "View" : "Hide");
}

void PageManager::SetViewGlobalControlMenu(bool is_view) {
  if (GlobalMenu* menu = GetGlobalMenu()) menu->existControlMenu = is_view;
}

void PageManager::OpenPurchaseShop(const Closed& cb, const engine::Callback<void(int64_t error_code)>& cb_warning) {
  const engine::Hold blocker = HoldBlocker(); // until the server has answered
  const auto open = [this, cb, blocker] {
    if (!GameManager::instance()->isHomeReturnOpen()) {
      const bool isAgeVerified = PurchaseShopManager::instance()->isAgeVerified();
      headerContext->Change(isAgeVerified ? "PurchaseShopTop" : "PurchaseShopAgeVerification");
    }
    cb();
  };
  const auto warn = [cb_warning, blocker](int64_t error_code, const std::string&) { cb_warning(error_code); };
  PurchaseShopManager::instance()->SendCheck({this, open}, {this, warn});
}

// What is open.

namespace {

std::string_view TopName(const PageContextBase* context) {
  const PageHierarchy::Data* top = context ? context->hierarchy.last() : nullptr;
  return top ? std::string_view(top->name) : "";
}

bool HasPageWith(const PageContextBase* context, std::string_view part) {
  return context && std::ranges::any_of(context->hierarchy.dataList.datas, [part](const PageHierarchy::Data* data) {
           return data->name.find(part) != std::string::npos;
         });
}

} // namespace

bool PageManager::IsOpenPopup(bool is_skitin) const {
  for (const PageContextBase* context :
       {mainContext, static_cast<PageContextBase*>(globalContext), static_cast<PageContextBase*>(headerContext)}) {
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
    if (page && !(ignore_header && page->As<Header>())) return page.Get();
  }
  return nullptr;
}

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
  const bool isStoryPlaying = skitContext && skitContext->hierarchy.last();
  return !IsOpenPopup() && !isStoryPlaying && isQuitWithoutSystemContext();
}

bool PageManager::IsIgnoreReceiveEvent(const PageBase& page, const PageEvent& ev) const {
  const PageContextBase* own = page.hierarchyData ? page.hierarchyData->context : nullptr;
  if (own && (own == downloadContext || own == systemContext || own == systemTopContext)) return false;
  const bool isOtherChanging =
      std::ranges::any_of(contexts, [own](const auto& context) { return context.get() != own && context->isChanging; });
  return isOtherChanging && ev.sender && ev.sender->Get<PageEvent::ISender>();
}

void PageManager::IncBeforeChangeBlockerCount() {
  if (beforeChangeBlockerCount_++ == 0) IncBlockerCount();
}

void PageManager::DecBeforeChangeBlockerCount() {
  if (beforeChangeBlockerCount_ > 0 && --beforeChangeBlockerCount_ == 0) DecBlockerCount();
}

void PageManager::ClearBeforeChangeBlocker() {
  if (std::exchange(beforeChangeBlockerCount_, 0) > 0) DecBlockerCount();
}

// The way back.

namespace {

void PlayCancelSound() {
  if (!SoundManagerEx::isValid() || !SoundSettings::isValid()) return;
  SoundManagerEx::instance()->PlaySE(SoundSettings::instance()->SE.buttonCancel);
}

} // namespace

PageManager::KeyRule PageManager::RuleOf(const PageBase& page) {
  static const std::set<std::string_view> ignored{"CharacterDetailLimitBreakDirection",
                                                  "GachaTop",
                                                  "InGameBattleResult",
                                                  "InGameDefeatTipsScreen",
                                                  "RaidResult",
                                                  "TipsImage"};
  static const std::set<std::string_view> ownEvent{"AdventureTop",
                                                   "ArenaTop",
                                                   "CharacterDetailPopup_Quorin",
                                                   "CharacterDetailTop_Quorin",
                                                   "FreeQuestMatchingProgress",
                                                   "GachaDirection",
                                                   "GachaMovie",
                                                   "HomeTop",
                                                   "InGameTop",
                                                   "LoginBonus",
                                                   "LoginBonusItemSelection",
                                                   "QuestMultiRoom",
                                                   "ShopBought",
                                                   "ShopBuyConfirmCart",
                                                   "SkitTop",
                                                   "StoryDetail",
                                                   "TitleTop"};
  const std::string& name = page.hierarchyData->name;
  return ignored.contains(name) ? KeyRule::Ignored : ownEvent.contains(name) ? KeyRule::OwnEvent : KeyRule::Back;
}

bool PageManager::IsInTutorial() const {
  if (!NetworkTmpl::isValid() || !TutorialManager::isValid()) return false;
  const TutorialManager& tutorials = *TutorialManager::instance();
  return tutorials.isTutorial() || tutorials.isPlayTutorial() || tutorials.isPlaySubTutorial();
}

// A page that is under way takes no key, and keeps it from those below it.
bool PageManager::TakesKey(const PageBase& page) const {
  const PageContextBase& context = *page.hierarchyData->context;
  return page.IsRunning() && page.isQuiet() && !context.isAutoEventPlaying && !context.isChanging;
}

void PageManager::OnBackKey() {
  if (beforeChangeBlockerCount_ > 0 || UISystemManager::instance()->isSystemBlocking()) return;
  const bool isInTutorial = IsInTutorial();
  if (!isInTutorial && AutoManager::isValid()) {
    AutoManager& automatic = *AutoManager::instance();
    if (automatic.isPlay || automatic.isPause) return automatic.OnBackKey();
  }
  const bool passesDisabled =
      OutGameSettings::isValid() && OutGameSettings::instance()->safetySettings.isContinueBackKeyDisablePage;
  for (const auto& page : PagesFromFront()) {
    if (!page) return;
    if (IsRemoved(page.Get())) continue;
    const PageContextBase& context = *page->hierarchyData->context;
    const bool isIdle = page->isQuiet() && !context.isAutoEventPlaying && !context.isChanging;
    if (passesDisabled && !page->IsRunning() && isIdle) continue;
    if (!TakesKey(*page)) return;
    if (auto* header = page->As<Header>(); header && !isInTutorial) {
      if (header->IsMenuOpen()) {
        header->SendEvent("MenuClose");
        return;
      }
      if (header->IsValidBackButton()) {
        if (OnHeaderBackEvent()) PlayCancelSound();
        return;
      }
    }
    if (page->hierarchyData->name == "Header" || page->hierarchyData->name == "GlobalMenu") continue;
    return SendBackKey(*page, isInTutorial);
  }
}

void PageManager::SendBackKey(PageBase& page, bool isInTutorial) {
  const PageContextBase* context = page.hierarchyData->context;
  const bool isMain = context == mainContext;
  switch (RuleOf(page)) {
    case KeyRule::Ignored:
      return;
    case KeyRule::OwnEvent:
      if (!(isMain && isInTutorial)) page.SendEvent("BACK_KEY");
      return;
    case KeyRule::Back:
      if (isMain && (isInTutorial || context->hierarchy.count() == 1)) return;
      page.SendEvent("[BACK]");
      PlayCancelSound();
  }
}

bool PageManager::OnHeaderBackEvent() {
  if (!mainContext || mainContext->isBusyTotal()) return false;
  const PageSceneData* scene = mainContext->currentSceneData;
  const std::string first = scene && !scene->pages.empty() ? scene->pages.front().name : "";
  const bool alwaysGoesBack = first == "StoryTop" || first == "RaidTop" || first == "RuneTop";
  if (!alwaysGoesBack && mainContext->history.count() <= 1 && first != "HomeTop") {
    mainContext->Change("HomeTop");
  } else {
    mainContext->SendEvent("[BACK]");
  }
  return true;
}

// Memory.

namespace {

// Assets go with their last user, over some frames.
engine::Task<> WaitForCache() {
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

engine::Task<> PageManager::DoClearMemory(Closed cb_complete) {
  co_await systemContext->DoClearMemory();
  cb_complete();
}

void PageManager::ClearMemoryLight(bool clear_asset_cache, const Closed& cb_complete) {
  StartTask(DoClearMemoryLight(clear_asset_cache, cb_complete));
}

engine::Task<> PageManager::DoClearMemoryLight(bool clear_asset_cache, Closed cb_complete) {
  if (clear_asset_cache) RequestClearCache();
  for (int i = 0; i < 4; i++) co_await engine::NextFrame();
  if (clear_asset_cache) co_await WaitForCache();
  cb_complete();
}

engine::Task<> PageManager::DoClearMemoryHeavy() {
  if (EffectManagerEx::isValid()) EffectManagerEx::instance()->DestroyInstances();
  RequestClearCache();
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ClearCache();
  ObjectPoolBase::DeleteAllPools();
  for (int i = 0; i < 4; i++) co_await engine::NextFrame();
  co_await WaitForCache();
}

// The start, and web addresses.

void PageManager::ForceReset() {
  StartTask(DoForceReset());
}

engine::Task<> PageManager::DoForceReset() {
  return engine::World::Current().LoadAndWait("Reset");
}

void PageManager::CheckURLAccess(const std::string& url, const engine::Callback<void(bool isThere)>& cb) {
  StartTask(DoCheckURLAccess(url, cb));
}

engine::Task<> PageManager::DoCheckURLAccess(std::string url, engine::Callback<void(bool isThere)> cb) {
  engine::WebRequest request(std::move(url));
  if (OutGameSettings::isValid()) request.SetHeader("User-Agent", OutGameSettings::instance()->webViewUserAgentAndroid);
  request.Send();
  co_await engine::Until([&request] { return request.IsDone(); });
  cb(!KavikExtention::IsNetworkErrorOrHttpError(request));
}
