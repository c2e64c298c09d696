/*
 * Passes the steps of a page change on to header, global menu, effects, tutorials and automatic
 * play. The hooks hold little logic of their own: they test whether the receiver exists, since
 * many of them may be absent at that moment, and keep the order in which they are told. Two page
 * commands at the end let pages open and close the header and the menu.
 */
#include "shared/menus/GameSurroundings.h"

#include "game/quests/AutoManager.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "game/tutorials/TutorialManager.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/effect/TouchEffect.h"
#include "stage/objects/StageObjectManager.h"
#include "ui/navigation/PageCommands.h"
#include "ui/navigation/PageManager.h"

namespace {

// The pages that come now are for what their event tells.
void TakeToPlay(const PageContext& context) {
  const PageEvent* ev = context.changingEvent.obj();
  // Taken before header and menu are refreshed, so that they already find the story's new choice.
  if (ev && ev->Has<ToPlay>() && StoryManager::isValid()) StoryManager::instance()->Choose(ev->Take<ToPlay>());
}

} // namespace

void GameSurroundings::OnChangeCancel() {
  if (Header* header = Header::Instance()) header->SwitchMenu(false);
  if (GlobalMenu* menu = GlobalMenu::Instance()) menu->Close();
}

// Whoever begins at home again is done with detours; a way that leads further back goes on with them.
void GameSurroundings::OnNewWay() {
  // A main history of one page means that nothing lies behind the current one.
  const bool beginsAtHome = PageManager::mainHistory().count() == 1;
  if (beginsAtHome && PageHistoryDataManager::isValid()) PageHistoryDataManager::instance()->ClearLookupData();
}

void GameSurroundings::OnBeforeChange(const PageStep& step) {
  Header::OnBeforeChange(step);
  GlobalMenu::OnBeforeChange(step);
}

// All but the ripple where the screen is touched.
void GameSurroundings::ClearEffects() {
  if (!EffectManager::isValid()) return;
  EffectManager::instance()->Clear();
  // Clear drops the ripple as well, so it is loaded again right away.
  EffectManager::instance()->LoadAhead(TouchEffect::name);
}

void GameSurroundings::OnAfterClearMemory(PageContext& context) {
  // Contexts that aren't normal leave story, header and menu alone; only automatic play hears of
  // them too.
  if (context.IsNormal()) {
    TakeToPlay(context);
    Header::OnAfterClearMemory();
    if (GlobalMenu* menu = GlobalMenu::Instance()) menu->AfterUpdate();
  }
  if (AutoManager::isValid()) AutoManager::instance()->OnAfterClearMemory();
}

void GameSurroundings::OnPageMade(const std::string& page_name) {
  if (!TutorialManager::isValid()) return;
  // Nobody could read on below the cover of a repetition: the next visit explains the page.
  if (AutoManager::isValid() && AutoManager::instance()->isEnabledAuto()) return;
  TutorialManager& tutorials = *TutorialManager::instance();
  // The call with 0 is a second try, made only if the first finds no tutorial for this page.
  if (!tutorials.CheckSubTutorial(page_name)) tutorials.CheckSubTutorial(page_name, 0);
}

bool GameSurroundings::IsLoadingModels() {
  return StageObjectManager::isValid() && StageObjectManager::instance()->IsLoading();
}

bool GameSurroundings::IsLoadingEffects() {
  return EffectManager::isValid() && EffectManager::instance()->isLoading();
}

bool GameSurroundings::IsInTutorial() {
  return TutorialManager::IsLeading();
}

// True means that the key is used up. While automatic play is on, it gets the key in place of the
// pages.
bool GameSurroundings::TakesBackKey() {
  const auto automatic = AutoManager::instance();
  if (!automatic || !automatic->isEnabledAuto()) return false;
  automatic->OnBackKey();
  return true;
}

void GameSurroundings::DestroyIdleEffects() {
  if (EffectManagerEx::isValid()) EffectManagerEx::instance()->DestroyInstances();
}

// Pages have them made, and take them away.

namespace {

// Any name but "Menu" and "Header" gives a null context, although page is then set to "Header"; so
// callers must test the context, not the page.
PageContext* ContextOf(const CommandData& command, std::string& page) {
  const auto manager = PageManager::instance();
  const std::string what = command.GetString(0);
  page = what == "Menu" ? "GlobalMenu" : "Header";
  return what == "Menu" ? manager->globalContext : what == "Header" ? manager->headerContext : nullptr;
}

const PageCommand create("Create", PageCommand::When::Before,
                         [](PageContext&, const CommandData& command, const PageData*) {
                           std::string page;
                           PageContext* context = ContextOf(command, page);
                           // A context that is already active is left as it is, so several pages
                           // can ask for the same menu without opening it anew.
                           if (context && !context->isActive()) context->Change(page);
                         });
const PageCommand remove("Delete", PageCommand::When::Before,
                         [](PageContext&, const CommandData& command, const PageData*) {
                           std::string page;
                           // Leads the context back through its whole history, which closes it.
                           if (PageContext* context = ContextOf(command, page)) context->Change("[BACK_ALL]");
                         });

} // namespace
