#pragma once

#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "pages/recapture/RecaptureBattleBG.h"
#include "pages/recapture/RecaptureBattleObject.h"
#include "records/data/GuildBattles.h"
#include "ui/WidgetClasses.h"

// The marker of a place on the map: who holds it, how far it is taken, why it is locked, and whether somebody fights
// there. A touch sends the number of the place. Logs and results show it as an icon.
class RecaptureBattleObjectStage : public RecaptureBattleObject {
 public:
  // One of its three looks: for usual enemies, bosses and last bosses. Some parts may be missing.
  struct EnemyGroup {
    engine::Ref<engine::SceneObject> go_Obj;
    engine::Ref<ButtonEx> btn_StageButton;
    engine::Ref<ImageEx> img_Card;
    engine::Ref<engine::SceneObject> go_Rate;
    engine::Ref<engine::RectTransform> rt_Rate;
    engine::Ref<engine::Text> txt_Rate;
    engine::Ref<ImageEx> img_RateGauge;
    engine::Ref<ImageEx> img_RateGaugeComplete;
    engine::Ref<engine::SceneObject> go_Lock;
    engine::Ref<engine::SceneObject> go_BattleLock;
    engine::Ref<engine::Text> txt_LockText;
    engine::Ref<ImageEx> img_BonusElement;
    engine::Ref<engine::SceneObject> go_PlayableEffect;
    engine::Ref<engine::SceneObject> go_BackEffect;
    std::vector<engine::Ref<engine::SceneObject>> go_DifficultLabel; // from the lowest on
    std::vector<engine::Ref<engine::SceneObject>> go_ConditionLabel; // in battle, playable, taken
    DESCRIBED_IN_SOURCE(EnemyGroup)
  };
  EnemyGroup enemyGrp;
  EnemyGroup bossGrp;
  EnemyGroup lastBossGrp;
  float crossFadeWaitTime = 2.5f; // seconds that each reason of a lock stays

  std::shared_ptr<const proto::RecaptureBattleLocationInfo> location; // null for one that nobody knows
  engine::Vector2 position{0};                                        // on the map
  RecaptureBattleBG::LayerIndex bgLayerIndex = RecaptureBattleBG::Normal;

  void Setup(const RecaptureBattleMapObjectRow& item) override;
  // Only a picture, which can't be touched; the gauge is full at 1000.
  void SetupIcon(const proto::RecaptureBattleLocationBaseInfo& base, int32_t rate, bool need_back_effect);
  void SetRateScale(float scale);                          // the rate stays readable when the map is far away
  void SetLockText(const std::vector<std::string>& texts); // several take turns

  void OnObjectDisabled() override;

  COMPONENT_CLASS(RecaptureBattleObjectStage, RecaptureBattleObject)

 private:
  const EnemyGroup& ChooseGroup(RecaptureBattleLocationType type);
  std::vector<std::string> LockTexts() const;
  void ShowBoss(const proto::RecaptureBattleLocationBaseInfo& base, const engine::Color& color);
  void ShowElement(const proto::RecaptureBattleLocationBaseInfo& base);
  void ShowGauge(bool isFull, float share);
  engine::Task<> CycleLockTexts(std::vector<std::string> texts);

  const EnemyGroup* grp_ = &enemyGrp; // the look in use
  engine::TaskHandle lockTexts_;
};
