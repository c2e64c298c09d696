#include "shared/menus/GlobalMenu.h"

#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageSurroundings.h"

GlobalMenu* GlobalMenu::Instance() {
  const auto manager = PageManager::instance();
  return manager && manager->globalContext ? manager->globalContext->FindPage<GlobalMenu>() : nullptr;
}

void GlobalMenu::SetViewGlobalControlMenu(bool is_view) {
  if (GlobalMenu* menu = Instance()) menu->existControlMenu = is_view;
}

void GlobalMenu::OnBeforeChange(const PageStep& step) {
  const PageData* page = step.Target();
  if (!page) return;
  const CommandData* order = CommandData::FindLast(page->commands, "ViewGlobalMenu");
  SetViewGlobalControlMenu(!order || order->GetBool(0));
}
