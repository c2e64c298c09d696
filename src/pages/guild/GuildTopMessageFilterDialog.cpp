/*
 * Lets the player choose whether the chat shows the office work stamps. The dialog moves its own
 * switcher and posts the choice to the hall, whose handler stores it and reloads the chat; then
 * the buttons rest for pauseSec.
 */
#include "pages/guild/GuildTopMessageFilterDialog.h"

#include "game/guild/GuildManager.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GuildTopMessageFilterDialog, swt_FilterEnabled, pauseSec)

engine::Task<> GuildTopMessageFilterDialog::OnInitialize(PageEvent&) {
  swt_FilterEnabled->SetActiveSwitcherIndex(GuildManager::isOfficeWorkStampFilterEnabled());
  return {};
}

bool GuildTopMessageFilterDialog::OnEvent(PageEvent& ev) {
  // Tapping the choice that is already active neither reloads the chat nor starts the pause.
  const bool isChange = ev.name == "FilterEnabled" && ev.id != swt_FilterEnabled->activeSwitcherIndex();
  if (isChange) {
    swt_FilterEnabled->SetActiveSwitcherIndex(ev.id);
    if (PageBase* hall = PageManager::instance()->mainContext->FindPage("GuildTop")) {
      hall->PostEvent("OfficeWorkStampFilterEnabled", ev.id);
    }
    StartTask(PauseButtons());
  }
  return Page::OnEvent(ev);
}

engine::Task<> GuildTopMessageFilterDialog::PauseButtons() {
  SetButtonsUsable(false);
  co_await engine::UnscaledSeconds(pauseSec);
  SetButtonsUsable(true);
}

void GuildTopMessageFilterDialog::SetButtonsUsable(bool isUsable) {
  for (const auto& switcher : swt_FilterEnabled->switchers) {
    // Empty places and switchers without a ButtonEx are passed over.
    auto* button = switcher ? switcher->Object().Get<ButtonEx>() : nullptr;
    if (!button) continue;
    SetUsable(button, isUsable);
    ZunUIUtility::ShowButtonDisable(button, !isUsable);
  }
}
