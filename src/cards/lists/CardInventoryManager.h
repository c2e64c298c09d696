#pragma once

#include <map>
#include <memory>
#include <string>

#include "cards/lists/CardListSettings.h"
#include "core/objects/ComponentSingleton.h"

// Remembers for each page how it showed its cards, until the game is reset. Start-up adds it to the main object.
class CardInventoryManager : public ComponentSingleton<CardInventoryManager> {
 public:
  using Settings = CardListSettings;

  std::shared_ptr<Settings> lastSettings; // those returned last

  bool IsAlreadySet(const std::string& pageName) const { return pageSettings_.contains(pageName); }
  // Made when there are none. The page before loses its list and selection, but keeps all else.
  std::shared_ptr<Settings> Get(const std::string& pageName);
  // New ones begin with that order, the best first.
  std::shared_ptr<Settings> Get(const std::string& pageName, CardSortType usual);

  COMPONENT(CardInventoryManager, ComponentSingleton<CardInventoryManager>)

 private:
  std::map<std::string, std::shared_ptr<Settings>> pageSettings_;
};
