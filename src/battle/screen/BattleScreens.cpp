/*
 * Carries a battle from page to page through the main context of the page manager. Each step first
 * tests whether the manager or page that it needs is there, and otherwise does nothing or takes a
 * way without pages.
 */
#include "battle/screen/BattleScreens.h"

#include "battle/screen/InGameTop.h"
#include "battle/state/InGameManager.h"
#include "game/quests/AutoManager.h"
#include "shared/quests/CoopRoomPage.h"
#include "ui/navigation/Indicator.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"

namespace {

PageContextBase* MainContext() {
  return PageManager::instance() ? PageManager::instance()->mainContext : nullptr;
}

bool HasPage(std::string_view name) {
  return MainContext() && PageManager::instance()->sceneContainer &&
         PageManager::instance()->sceneContainer->FindPage(name);
}

} // namespace

namespace BattleScreens {

void FadeOut() {
  if (UISystemManager::isValid()) UISystemManager::instance()->FadeOut(false);
}

void ChangeToTopPage() {
  if (HasPage("InGameTop")) {
    const PageEvent::Var ev = PageEvent::Make();
    if (IsResultOpen()) ev->page = "InGameBattleResult"; // the battle page behind it starts anew
    MainContext()->Change("InGameTop", ev.obj());
  } else if (InGameManager::isValid()) {
    // Without the page, its component goes straight onto the battle manager's object; a second
    // call finds the one that is there.
    InGameManager::instance()->Object().GetOrAdd<InGameTop>();
  }
}

void ChangeToHome() {
  if (MainContext()) MainContext()->Change("HomeTop");
}

void ChangeToResult() {
  // The context is tested by itself because IsResultOpen is false without one too.
  if (!MainContext() || IsResultOpen()) return;
  PageContextBaseEx::BackToAndSendEvent(*MainContext(), "InGameTop", "ToResult");
}

bool IsResultOpen() {
  return MainContext() && MainContext()->FindPage("InGameBattleResult");
}

CoopRoomPage* FindQuestMultiRoom() {
  PageBase* page = MainContext() ? MainContext()->FindPage("QuestMultiRoom") : nullptr;
  return page ? page->As<CoopRoomPage>() : nullptr;
}

bool IsQuiet() {
  return !PageManager::instance() || PageManager::instance()->isQuiet();
}

engine::Hold BlockPageChange() {
  const engine::Ref<PageManager> pages = PageManager::instance();
  if (!pages) return {};
  // A count rather than a flag, so that holds can overlap and the end of one doesn't lift the
  // others.
  pages->IncBeforeChangeBlockerCount();
  return engine::Hold([pages] {
    if (pages) pages->DecBeforeChangeBlockerCount();
  });
}

void OpenIndicator(const engine::Callback<void()>& onShown) {
  // Without an indicator the callback runs right away, so whoever waits for it goes on in both
  // cases.
  HasPage("Indicator") ? Indicator::Open(onShown) : onShown();
}

void CloseIndicator() {
  if (HasPage("Indicator")) Indicator::Close();
}

bool CloseAutoPause() {
  if (!AutoManager::isValid() || !AutoManager::instance()->isPause() || !PageManager::instance()) return false;
  PageManager::instance()->systemContext->PostEvent("CLOSE");
  return true;
}

} // namespace BattleScreens
