#pragma once

#include <cstdint>

#include "battle/state/InGamePlayerGame.h"
#include "engine/objects/Component.h"

// The effects by which a card is seen to be helped, harmed or healed. One that covers an area shows once in it, not
// once a card. A part of the card's stage objects.
class InGameBasicFx {
 public:
  enum class Type { Good, Bad, Heal };

  using PlayedStatus = InGamePlayerGame::PlayedStatus; // its flag has a bit for each type

  explicit InGameBasicFx(InGameCard& card) : card_(card) {}

  void Play(Type type);
  void Play(Type type, SkillEffectArea area);
  void PlayGoodOrBad(bool isGood) { Play(isGood ? Type::Good : Type::Bad); }

 private:
  void PlayOne(Type type) const;
  void PlayArea(Type type) const; // over the party
  void PlayAll(Type type) const;  // over the whole side

  InGameCard& card_;
};

// What an effect tells the code that plays it. "DmgWait": the seconds until its blow arrives.
class InGameFxTag : public engine::Component {
 public:
  std::string desc;
  float param = 0;

  COMPONENT(InGameFxTag, Component, desc, param)
};
