#pragma once

#include <vector>

#include "engine/base/Callback.h"
#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"
#include "ui/WidgetClasses.h"

class PageBase;

// The list of the groups of decks, from which the player chooses the one to see.
class DeckGroupChangeMenu : public engine::Component {
 public:
  struct ChangeMenu {
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::Image> image;
    engine::Ref<engine::Text> text;
    engine::Ref<engine::SceneObject> lock_icon; // with the motion "LockAnim"

    DESCRIBED_IN_SOURCE(ChangeMenu)
  };
  std::vector<ChangeMenu> cmp_changeMenus;
  engine::Color col_Selected;
  engine::Color col_Normal;
  engine::Color col_TextSelected;
  engine::Color col_TextNormal;

  engine::Ref<PageBase> deckTop;                // waits while the groups open
  engine::Callback<void()> changeGroupCallBack; // another one is edited now

  void OpenClose() { Object().IsActive() ? Close() : Open(); }
  void Open();
  void Close() { Object().SetActive(false); }
  // The edited deck stays the one at the same place. All groups but the first wait for the co-op quests.
  void Select(int32_t index);

  COMPONENT_CLASS(DeckGroupChangeMenu, Component)

 private:
  void ShowSelected();
  void PlayUnlockEffect();
};
