#pragma once

#include "game/story/IUnlockPage.h"
#include "ui/navigation/Page.h"

// Where characters begin: the ways to their cards, to the parties and to the runes.
class CharacterTop : public Page, public IUnlockPage {
 public:
  engine::Ref<engine::SceneObject> go_Menu;
  engine::Ref<engine::SceneObject> go_CharacterBadge; // somebody new can be had
  engine::Ref<engine::SceneObject> go_LockItemCharaList;
  engine::Ref<engine::SceneObject> go_LockItemRune;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;
  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;

  COMPONENT(CharacterTop, Page, go_Menu, go_CharacterBadge, go_LockItemCharaList, go_LockItemRune)
};
