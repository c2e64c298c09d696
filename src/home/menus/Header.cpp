/*
 * Fills in the title, opens or closes the header and passes its Back event on to the page manager.
 */
#include "home/menus/Header.h"

#include "engine/ui/graphics/Text.h"
#include "ui/pages/PageManager.h"

COMPONENT_FIELDS(Header, txt_Title)

void Header::OnCreated() {
  Page::OnCreated();
  // The exchange empties the shared list before the first wish runs, so a wish may append another
  // without disturbing this loop.
  for (const auto& wish : std::exchange(onCreate, {})) wish(*this);
}

void Header::BeforeUpdate(const std::string& title, bool, bool, bool hide_title, bool) {
  if (txt_Title) txt_Title->SetText(hide_title ? "" : title);
}

void Header::ShowHeader(bool is_show, bool) {
  if (hierarchyData) hierarchyData->canvasItem.SetOpenCloseInstant(is_show);
}

bool Header::OnEvent(PageEvent& ev) {
  if (ev.name != "Back") return Page::OnEvent(ev);
  PageManager::instance()->OnHeaderBackEvent();
  return true;
}
