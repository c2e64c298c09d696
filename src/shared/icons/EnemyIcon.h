#pragma once

#include <memory>

#include "shared/icons/IconBase.h"
#include "ui/WidgetClasses.h"

namespace proto {
struct EnemyInfo;
}

// An enemy of a battle: its face, or a symbol when the game doesn't tell who it is.
class EnemyIcon : public IconBase {
 public:
  using Enemy = std::shared_ptr<proto::EnemyInfo>;

  engine::Ref<SplitAlphaImage> img_Element;
  engine::Ref<SplitAlphaImage> img_EnemySymbolIcon;
  engine::Ref<TextEx> txt_EnemyType;
  engine::Ref<engine::SceneObject> go_BossType;
  engine::Ref<engine::SceneObject> go_Gauge;
  engine::Ref<engine::SceneObject> go_HpGauge;
  engine::Ref<engine::Image> hpGauge;

  void Initialize() override;
  bool IsValid() const override { return enemyInfo_ != nullptr; }
  void Set(const Enemy& enemy);
  // All of it: the picture or the symbol, the element, the mark of a boss and, when asked for, how strong it still is.
  void Show(const Enemy& enemy, bool showHp);
  void Clear();

  const Enemy& enemyInfo() const { return enemyInfo_; }
  bool isBoss() const;
  bool isRandom() const { return false; }

  void ShowElement(bool isShow);
  void ShowEnemySymbol(bool isShow);
  void ShowEnemyType(bool isShow);
  using IconBase::Load;
  void Load(const Done& on_complete);
  void Load(int32_t imageId, const Done& on_complete);

  void ShowHpGauge(bool isShow);
  void ShowGauge(bool isShow) { ShowObject(go_Gauge, isShow); }
  void SetHpGauge(int64_t hp, int64_t max);

  void OnCreated() override;

  COMPONENT_CLASS(EnemyIcon, IconBase)

 private:
  Enemy enemyInfo_;
};
