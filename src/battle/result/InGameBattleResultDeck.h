#pragma once

#include "engine/objects/SceneObject.h"

class InGameBattleResultCharaItem;

// The deck that fought: in each of its places a battle card and two assist cards.
class InGameBattleResultDeck : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Decks; // the places, which have a row for each card

  void Setup();
  void SkipGaugeAnim();
  bool isPlaying() const;

  COMPONENT(InGameBattleResultDeck, Component, go_Decks)

 private:
  void ForEach(auto action) const; // action(place, column, row)
};
