#pragma once

#include <optional>
#include <vector>

#include "game/decks/DeckAutoBuildCard.h"
#include "ui/navigation/Page.h"

class DeckMemberList;

// Marks upon the places of a member: their battle card, assist cards and runes.
class DeckAutoTargetSelectItem : public engine::Component {
 public:
  struct TargetSelect {
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::SceneObject> targetOnObject;
    engine::Ref<engine::SceneObject> targetOffObject;
    engine::Ref<engine::SceneObject> lockObject; // in place of the button

    DESCRIBED_IN_SOURCE(TargetSelect)
  };
  std::vector<TargetSelect> cmp_targetSelect;

  // Touches tell the member by eights, and the place.
  void ShowTargets(int32_t member, const DeckBuildWishes::Places& targets, const DeckBuildWishes::Places& offered,
                   const DeckBuildWishes::Places& locked) const;

  COMPONENT_CLASS(DeckAutoTargetSelectItem, Component)
};

// The player marks which places of the deck the game fills anew. It is opened with DeckBuildWishes, and answers a
// Choice.
class DeckAutoTargetSelect : public Page {
 public:
  engine::Ref<DeckMemberList> cmp_deckMemberList;
  std::vector<engine::Ref<DeckAutoTargetSelectItem>> cmp_deckAutoTargetSelect;
  engine::Ref<ButtonEx> btn_okButton;
  engine::Ref<engine::SceneObject> obj_disableButton;

  using Targets = decltype(DeckBuildWishes::targets);
  struct Choice {
    Targets targets;
    bool isToBuild = false;
  };

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckAutoTargetSelect, Page)

 private:
  void Turn(size_t member, size_t place);
  void ShowTargets();

  Targets targets_{};
  DeckBuildWishes::Places offered_{}, locked_{};
};
