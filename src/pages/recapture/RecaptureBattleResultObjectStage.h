#pragma once

#include <vector>

#include "engine/base/Callback.h"
#include "engine/math/Color.h"
#include "engine/objects/Component.h"
#include "records/enums/EventBattles.h"
#include "ui/WidgetClasses.h"

// The marker of a place on pages that tell how a battle ended: who holds it, how strong they are, and how difficult
// that part of the town is.
class RecaptureBattleResultObjectStage : public engine::Component {
 public:
  engine::Ref<ImageEx> img_CharacterIcon; // the boss
  engine::Ref<ImageEx> img_CharacterIconOutLine;
  engine::Ref<MultiShift> characterIconMultiShift; // draws the outline
  engine::Ref<ImageEx> img_Aura;                   // of a last boss
  engine::Ref<ImageEx> img_SpotAreaIcon;           // the difficulty
  engine::Ref<TweenGroup> twn_Lock;
  engine::Ref<TweenGroup> twn_Jump;
  engine::Ref<engine::Text> txt_Rank;
  std::vector<engine::Ref<ImageEx>> img_StageBase;
  // For a place that is taken, and for all others
  std::vector<engine::Ref<engine::Sprite>> spr_StageBases;
  std::vector<engine::Color> characterIconOutLineColor;

  struct Place {
    RecaptureBattleLocationType type{};
    int32_t enemy_rank = 0;
    int32_t number = 0;
    int32_t map_layoutid = 0;
    int32_t charaid = 0;
    bool is_recapture = false;
    bool is_resmash = false; // its enemies can be fought again
  };
  void SetUp(const Place& place);
  void PlayLockTween();
  void PlayJumpTween();
  void StopJumpTween();

  COMPONENT_CLASS(RecaptureBattleResultObjectStage, Component)
};
