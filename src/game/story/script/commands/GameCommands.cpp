/*
 * Commands that work on the game around the story: they open and check pages, show messages and
 * comics, and move the tutorial on. Most wait in one of two ways, by asking a condition again and
 * again with Until, or by handing out the closer of an Answer and awaiting it. The page manager
 * and its contexts may vanish during a wait, so the conditions fetch them anew each time and
 * mostly take their absence as the end.
 */
#include "engine/tasks/Answer.h"
#include "game/arena/ArenaManager.h"
#include "game/gacha/IGachaResult.h"
#include "game/story/IUnlockPage.h"
#include "game/story/script/AdventurePlayer.h"
#include "game/story/script/ScriptCommand.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

// Leads the player through pages of the game, and the tutorial from step to step.

using engine::Answer;
using engine::Task;
using engine::Until;
using namespace ScriptParameters;

namespace {

// Without pages nobody waits for them.
Task<> WaitForPages() {
  co_await Until([] { return !PageManager::instance() || !PageManager::instance()->isBusyTotal(); });
}

// Null without a page manager, and also while that has no main context, so callers have to check.
PageContextBase* MainContext() {
  const auto pages = PageManager::instance();
  return pages ? pages->mainContext : nullptr;
}

struct PageChangeCmd final : ScriptCommand<1, Name<>, Text<>, WholeOr<Kind::Int, 0>> {
  Task<> Do(std::string pageName, std::string eventName, int32_t eventId) override {
    co_await WaitForPages();
    PageContextBase* context = MainContext();
    // A page that is already in the main context is left as it is: it isn't opened again, and the
    // event isn't sent.
    if (!context || context->FindPage(pageName)) co_return;
    const PageEvent::Var ev = PageEvent::Make();
    ev->page = "Adventure";
    ev->name = eventName;
    ev->id = eventId;
    context->Change(pageName, ev.obj());
    // The change runs on by itself after the call. Waiting for its end lets the next step count on
    // the new page.
    co_await Until([] { return !MainContext() || !MainContext()->isChanging; });
  }
};
const AdvCommandClass<PageChangeCmd> pageChange;

struct PageCheckCmd final : ScriptCommand<1, Text<>, Text<Kind::FlagName>, Text<Kind::FlagName>> {
  Task<> Do(std::string pageName, std::string trueLabel, std::string falseLabel) override {
    co_await WaitForPages();
    const PageContextBase* context = MainContext();
    // Only the last page of the hierarchy counts, not one further back. Without a context or with
    // an empty hierarchy the script goes on at the label for false.
    const PageHierarchy::Data* top = context ? context->hierarchy.last() : nullptr;
    player->GoToLabel(top && top->name == pageName ? trueLabel : falseLabel);
  }
};
const AdvCommandClass<PageCheckCmd> pageCheck;

struct PopupCmd final : ScriptCommand<1, Name<>, Text<>> {
  Task<> Do(std::string msg, std::string title) override {
    const Answer<bool> isClosed;
    if (const auto pages = PageManager::instance()) {
      // An empty title is passed as an empty value, not as an empty text.
      pages->OpenSystemMessage(msg, {this, isClosed.Closer()}, title.empty() ? engine::Value() : engine::Value(title));
    }
    co_await isClosed;
  }
};
const AdvCommandClass<PopupCmd> popup;

struct WaitBusyCmd final : ScriptCommand<0> {
  Task<> Do() override {
    co_await Until([] { return !PageManager::instance() || PageManager::instance()->isQuiet(); });
  }
};
const AdvCommandClass<WaitBusyCmd> waitBusy;

struct WaitClosePageCmd final : ScriptCommand<1, Name<>> { // "popup" for any popup
  Task<> Do(std::string waitPageName) override {
    // Lets touches reach the page below for as long as this object lives, which is until the
    // coroutine ends. Without it the player couldn't close the page that is waited for.
    const engine::Hold touches = LetTouchesThrough(*this, screen);
    co_await Until([&waitPageName] {
      const auto pages = PageManager::instance();
      if (!pages) return true;
      // "popup" is a word of its own here: it waits until no popup is open, whatever its name. Any
      // other name has to be gone from the main context; one that was never there ends the wait at
      // once.
      return waitPageName == "popup" ? !pages->IsOpenPopup() : !pages->mainContext->FindPage(waitPageName);
    });
  }
};
const AdvCommandClass<WaitClosePageCmd> waitClosePage;

struct WaitGachaResultCmd final : ScriptCommand<0> {
  Task<> Do() override {
    const engine::Hold touches = LetTouchesThrough(*this, screen);
    co_await Until([] {
      const PageContextBase* context = MainContext();
      const IGachaResult* result = context ? context->FindPage<IGachaResult>() : nullptr;
      // Ends when all results are open, but also when no such page is there, so leaving the page
      // doesn't hold up the script.
      return !result || result->IsFullOpen();
    });
  }
};
const AdvCommandClass<WaitGachaResultCmd> waitGachaResult;

struct UnlockPageCmd final : ScriptCommand<1, Name<>, Text<>> {
  Task<> Do(std::string pageName, std::string unlockKey) override {
    // Unlike the other commands it looks through all contexts, so the page may also lie outside
    // the main one. The first context that has it decides.
    const engine::Ref<PageBase> page = Find(pageName);
    IUnlockPage* unlocks = page ? page->As<IUnlockPage>() : nullptr;
    // A page that isn't found or has nothing to unlock is passed over without waiting.
    if (!unlocks) co_return;
    const Answer<bool> isOver;
    unlocks->Unlock(unlockKey, {this, isOver.Closer()});
    co_await isOver;
  }

 private:
  static PageBase* Find(const std::string& name) {
    const auto pages = PageManager::instance();
    if (!pages) return nullptr;
    for (const auto& context : pages->contexts) {
      if (PageBase* page = context ? context->FindPage(name) : nullptr) return page;
    }
    return nullptr;
  }
};
const AdvCommandClass<UnlockPageCmd> unlockPage;

// Only for players to whom the login server wants to show comics.
Task<> ShowComic(const AdvCommand& command, std::string name) {
  co_await WaitForPages();
  const auto pages = PageManager::instance();
  const Pelmo::LoginsvClient* login = NetworkTmpl::ilogin();
  // Looked up only after the wait for pages, as a comic may have opened meanwhile. A second one
  // isn't put on top of it.
  const bool isShown = pages && pages->systemContext->FindPage("SystemComic");
  if (name.empty() || isShown || !login || !login->isPlayMangaTutorial()) co_return;
  const Answer<bool> isClosed;
  Utility::ShowComic(name, {&command, isClosed.Closer()}, false);
  co_await isClosed;
}

struct ShowComicCmd final : ScriptCommand<1, Name<>> {
  Task<> Do(std::string comicName) override { return ShowComic(*this, comicName); }
};
const AdvCommandClass<ShowComicCmd> showComic;

struct ShowTutorialComicCmd final : ScriptCommand<0> {
  // The name comes from the settings, not from the script; where it is empty ShowComic does
  // nothing.
  Task<> Do() override { return ShowComic(*this, OutGameSettings::Current().tutorialComicName); }
};
const AdvCommandClass<ShowTutorialComicCmd> showTutorialComic;

struct NextTutorialCmd final : ScriptCommand<0> {
  Task<> Do() override {
    // Only sets off the next step and doesn't wait for it.
    if (const auto tutorials = TutorialManager::instance()) tutorials->NextTutorial();
    return {};
  }
};
const AdvCommandClass<NextTutorialCmd> nextTutorial;

struct DownloadTutorialCmd final : ScriptCommand<0> {
  Task<> Do() override {
    const Answer<bool> isThere;
    // The download answers through the closer, and the script stands still until then.
    if (const auto tutorials = TutorialManager::instance()) tutorials->DownloadTutorial({this, isThere.Closer()});
    co_await isThere;
  }
};
const AdvCommandClass<DownloadTutorialCmd> downloadTutorial;

// Breaks off where the arena can't be played, and leads home before that when asked to.
struct CheckArenaStatusCmd final : ScriptCommand<0, TruthOr<false>> {
  Task<> Do(bool isChangeHome) override {
    const auto arena = ArenaManager::instance();
    // Without an arena manager there is nothing to check, and the script goes on as if the arena
    // were open.
    if (!arena || arena->IsPlayArenaState(false)) co_return;
    if (isChangeHome) {
      co_await WaitForPages();
      // The change is only begun here. Its end isn't awaited, as the script is broken off right
      // after.
      if (PageContextBase* context = MainContext()) context->Change("HomeTop");
    }
    player->Interruption();
  }
};
const AdvCommandClass<CheckArenaStatusCmd> checkArenaStatus;

} // namespace
