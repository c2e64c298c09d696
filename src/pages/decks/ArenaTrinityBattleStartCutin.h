#pragma once

#include "pages/decks/ArenaBattleStartCutin.h"

// Who fights whom in the arena of three teams, with one title for each and an effect between them. Pages show the
// cut-in of both arenas instead.
class ArenaTrinityBattleStartCutin : public ArenaBattleStartCutin {
 public:
  engine::Ref<engine::SceneObject> rt_EFAnchor;
  std::vector<engine::Ref<UserTitleIcon>> lnk_NickNames; // the player's, the opponent's

  void Setup();
  // Begins once the pictures are there; both motions tell when they are over.
  engine::Task<> Play(engine::Callback<void()> on_complete, engine::Callback<void()> on_next);

  COMPONENT_CLASS(ArenaTrinityBattleStartCutin, ArenaBattleStartCutin)
};
