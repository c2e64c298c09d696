#pragma once

#include <string>

#include "game/decks/DeckManager.h"
#include "ui/navigation/Page.h"

// What can be done with the whole deck, or with its group.
class DeckMenu : public Page {
 public:
  engine::Ref<engine::SceneObject> go_ChangeGroupName;
  engine::Ref<engine::SceneObject> go_SelectGroup;
  engine::Ref<engine::SceneObject> go_EventTeamCopy;
  engine::Ref<engine::SceneObject> go_RentalDeckButton;
  engine::Ref<engine::SceneObject> go_RentalDeckBadge;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckMenu, Page)

 private:
  // Why another deck can't be brought here, or this one copied there; empty when it can.
  static std::string Refusal(DeckManager::CallMode mode);

  void RemoveRunes();
  void EmptyDeck();
  bool OpenDecks(PageEvent& ev);
};
