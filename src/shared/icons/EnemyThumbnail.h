#pragma once

#include "shared/icons/EnemyIcon.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/lists/FilledList.h"

// What both forms of enemy thumbnails do: the icon, a button above it, and a mark for a place without enemy.
template <class Base>
class EnemyThumbnailOf : public Base {
 public:
  engine::Ref<EnemyIcon> enemyIcon;
  engine::Ref<LongDownableButton> btn_Body;
  engine::Ref<engine::SceneObject> go_Body;
  engine::Ref<engine::SceneObject> go_Empty;

  EnemyIcon* icon() const { return enemyIcon.Get(); }
  LongDownableButton* btn() const { return btn_Body.Get(); }
  void SetClickEventID(int32_t id); // for short and long touches

  void Initialize();
  virtual void Set(const EnemyIcon::Enemy& enemy, bool isShowHp, bool isQuestClear = false);
  void ShowEmpty();

 private:
  void ShowBody(bool isThere);
};

// For lists.
class EnemyThumbnail : public EnemyThumbnailOf<FilledListItem> {
 public:
  void ShowRow(const proto::EnemyInfo& enemy, bool isShowHp); // touches send its place

  COMPONENT_CLASS(EnemyThumbnail, FilledListItem)
};

// For views of many elements, which hold a listener that knows the enemies.
class EnemyThumbnailDynamicElementsItem : public EnemyThumbnailOf<DynamicElementBase> {
 public:
  class ILisner : public engine::Polymorphic {
   public:
    virtual EnemyIcon::Enemy GetEnemyInfo(int32_t index) = 0;
  };

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(EnemyThumbnailDynamicElementsItem, DynamicElementBase)
};
