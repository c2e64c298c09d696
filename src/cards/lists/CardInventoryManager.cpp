/*
 * Keeps one shared settings object per page name; asking again for the current page leaves its
 * list and selection alone.
 */
#include "cards/lists/CardInventoryManager.h"

std::shared_ptr<CardListSettings> CardInventoryManager::Get(const std::string& pageName) {
  std::shared_ptr<Settings>& settings = pageSettings_[pageName];
  if (!settings) {
    settings = std::make_shared<Settings>();
    settings->chachePageName = pageName;
  }
  if (lastSettings && lastSettings != settings) lastSettings->ResetCard();
  lastSettings = settings;
  return settings;
}

std::shared_ptr<CardListSettings> CardInventoryManager::Get(const std::string& pageName, CardSortType usual) {
  // Asked before Get, which adds the page and would make a new one look known.
  const bool isKnown = IsAlreadySet(pageName);
  const std::shared_ptr<Settings> settings = Get(pageName);
  if (!isKnown) settings->SetSort(usual, true);
  return settings;
}
