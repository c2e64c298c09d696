/*
 * Shows tips for a lost battle and hands "Next" and "ToGrow" back to the result page. In a running
 * auto coop it posts "Next" by itself, so the screen doesn't wait for a tap.
 */
#include "pages/battle/InGameDefeatTipsScreen.h"

#include "battle/screen/InGameTop.h"
#include "shared/download/DownloadTipsScreen.h"
#include "ui/navigation/PageContextBaseEx.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(InGameDefeatTipsScreen, lnk_TipsScreen)

engine::Task<> InGameDefeatTipsScreen::OnInitialize(PageEvent&) {
  lnk_TipsScreen->SetTips("RESULT_LOSE");
  if (InGameTop::isRunningAutoCoop()) PostEvent("Next");
  return {};
}

// The result, from which it was opened, leads on.
bool InGameDefeatTipsScreen::OnEvent(PageEvent& ev) {
  if (ev.name != "Next" && ev.name != "ToGrow") return Page::OnEvent(ev);
  PageContextBaseEx::BackToAndSendEvent(*PageManager::instance()->mainContext, "InGameBattleResult", ev.name);
  return true;
}
