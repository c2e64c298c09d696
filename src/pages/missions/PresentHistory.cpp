/*
 * Feeds the inherited list page from the manager's history: Load asks for a page of it, and Shown
 * is what the base class reads once that has arrived.
 */
#include "pages/missions/PresentHistory.h"

engine::Task<> PresentHistory::OnInitialize(PageEvent& ev) {
  ShowPage(0);
  return PresentListPage::OnInitialize(ev);
}

const PresentManager::List& PresentHistory::Shown() const {
  return PresentManager::instance()->history;
}

void PresentHistory::Load(int32_t page, const PresentManager::Done& success, const Refused& warning, bool isQuiet) {
  PresentManager::instance()->SendGetHistoryList(page, success, warning, isQuiet);
}
