#pragma once

#include "battle/screen/InGameTop.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "tests/pages/PageTest.h"

// Battles on their page, fought as a finger does it.
struct BattlePageTest : PageTest {
  using PageTest::PageTest;

  // The card whose skill the player can choose now.
  static InGameCard* Actor() {
    InGameManager* battle = InGameMediator::manager();
    const InGameActiveCharacter* panel = battle ? battle->activeCharacter() : nullptr;
    InGameCard* card = panel ? panel->card.Get() : nullptr;
    const bool canChoose = card && card->CanUseSkill() && !card->isRequestingUseSkill && !panel->isDecided;
    return canChoose && panel->canTouch() && !panel->isPlayingSlide() ? card : nullptr;
  }
  static bool IsOver() {
    return !InGameMediator::isValid() || (InGameMediator::manager()->playerGame &&
                                          InGameMediator::manager()->playerGame->gameState >= GameState::End);
  }

  void Reach(const std::string& page) {
    WaitUntil([&] { return Front() == page; });
    Settle();
  }

  // Below the special skill, at the right edge. The second tap on a skill means it.
  void TapAttack() { Tap("cmp_SkillIcons/btn_SkillIcon", 1); }
  void FightToTheEnd() {
    while (!IsOver() && !HasFailure()) {
      WaitUntil([] { return Actor() || IsOver(); });
      if (IsOver()) return;
      TapAttack();
      if (Actor()) TapAttack();
    }
  }
};
