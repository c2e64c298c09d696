#pragma once

#include <memory>

#include "data/tables/TextTables.h"
#include "ui/navigation/PageContext.h"
#include "ui/navigation/PageSceneSettings.h"
#include "ui/navigation/SystemDialogs.h"

// The page system of the game, by which every screen reaches pages and dialogs: its contexts by their names, what the
// device's back key does, memory clears and the return to the start.
class PageManager : public SystemDialogs {
 public:
  // Null before start-up has made it.
  static engine::Ref<PageManager> instance() { return PageSystemManager::instance().As<PageManager>(); }

  engine::Ref<AssetLoader> loader;
  PageContext* normalContext = nullptr;
  PageContext* globalContext = nullptr; // the global menu
  PageContext* skitContext = nullptr;   // stories
  PageContext* autoContext = nullptr;
  PageContext* headerContext = nullptr;
  PageContext* downloadContext = nullptr;
  PageContext* chatContext = nullptr;
  std::shared_ptr<const PageSceneSettings::Setting> pagesceneSetting;
  bool isNetworkMessage = false; // an error of the network is told: it must stay touchable
  std::shared_ptr<void> screens; // what speaks to the player by these pages: ends with them

  // The pages by which the player came to the one in front.
  static PageHistory& mainHistory() { return instance()->mainContext->history; }

  using PageSystemManager::Initialize;
  void Initialize(std::shared_ptr<const PageSceneContainer> scene_container,
                  std::shared_ptr<const PageSceneSettings::Setting> pagescene_setting);
  std::unique_ptr<PageContextBase> CreateContext(int id, const PageSceneContainer::ContextData& data) override;
  int GetModalSortID() const override { return 13; }

  // The global menu.
  void SetViewGlobalMenu(bool is_view);
  void ViewGlobalMenu() { SetViewGlobalMenu(true); }
  void HideGlobalMenu() { SetViewGlobalMenu(false); }

  // Says that what a button leads to isn't there yet.
  void OpenComingSoon();

  // What is open.
  bool IsOpenPopup(bool is_skitin = false) const;
  bool IsOpenSystemContext() const;
  bool IsOpenWebView() const;
  bool isOpenSale() const;
  bool isOpenPurchaseShopTop() const;
  bool isOpenPurchaseShopBuyPopup() const;
  PageBase* GetTopPage(bool ignore_header = true) const; // the one in front
  static bool IsRemoved(const PageBase* page, bool error = true);

  // Whether something is under way.
  bool isBusyTotal() const;
  bool isAutoBlocking() const { return autoEventBlocker_.gameObject && autoEventBlocker_.gameObject->IsActive(); }
  bool isBlockingActive() const { return blocker_.gameObject && blocker_.gameObject->IsActive(); }
  bool isQuitWithoutSystemContext() const;
  bool isQuitTotal() const;
  const CanvasItem& blockerCanvas() const { return blocker_; }
  // What a player does on other pages is ignored while pages change.
  bool IsIgnoreReceiveEvent(const PageBase& page, const PageEvent& ev) const override;
  bool IsPlayerAskedAbove(PageContextBase& context) const override;

  // Held from the decision to change pages until the change begins.
  void IncBeforeChangeBlockerCount();
  void DecBeforeChangeBlockerCount();
  void ClearBeforeChangeBlocker();

  void OnBackKey() override;
  static void PlayCancelSound();
  // For pages that close by the device's back key and by a touch beside them.
  static void CloseByKeyOrBlocker(PageEvent& ev);

  // Memory. The light one keeps loaded assets unless told; the heavy one is for battles.
  void ClearMemory(const Closed& cb_complete = {});
  engine::Task<> DoClearMemory(Closed cb_complete = {});
  void ClearMemoryLight(bool clear_asset_cache = false, const Closed& cb_complete = {});
  engine::Task<> DoClearMemoryLight(bool clear_asset_cache = false, Closed cb_complete = {});
  engine::Task<> DoClearMemoryHeavy();
  engine::Task<> DoClearMemoryForInGameStart() { return DoClearMemoryHeavy(); }

  // Starts the whole game anew.
  void ForceReset();
  engine::Task<> DoForceReset();

  // Whether a web address answers.
  void CheckURLAccess(const std::string& url, const engine::Callback<void(bool isThere)>& cb);

  void OnCreated() override;
  void OnTeardown() override;

  COMPONENT(PageManager, SystemDialogs)

 private:
  static bool IsIdle(const PageBase& page);
  bool SendBackKey(PageBase& page, bool isInTutorial);
  engine::Task<> DoCheckURLAccess(std::string url, engine::Callback<void(bool isThere)> cb);

  int beforeChangeBlockerCount_ = 0;
};

// Tells the player a text of the tables, in passing.
void ShowBelt(std::string_view group, int32_t id, const auto&... arguments) {
  PageManager::instance()->OpenSystemMessageBelt(Words(group, id, arguments...));
}
