#pragma once

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/Rewards.h"
#include "ui/WidgetClasses.h"

// Opens a box with a prize, or reveals what the points of an event have drawn.
class DungeonStageClear : public engine::Component {
 public:
  using Done = engine::Callback<void()>;

  engine::Ref<TweenGroup> twn_Anime;
  engine::Ref<SplitAlphaImage> img_Box00; // closed
  engine::Ref<SplitAlphaImage> img_Box01; // open
  engine::Ref<engine::Sprite> itemNormalClose;
  engine::Ref<engine::Sprite> itemNormalOpen;
  engine::Ref<engine::Sprite> itemRareClose;
  engine::Ref<engine::Sprite> itemRareOpen;

  static void Preload();
  // Rarity R is the rare box.
  void Play(Rarity rarity, const Done& on_complete);
  void PlayPointGacha(Rarity rarity, const Done& on_complete);
  bool isPlaying() const; // the box

  void OnCreated() override;

  COMPONENT_CLASS(DungeonStageClear, Component)

 private:
  void PlayEffect(const std::string& name);

  engine::Ref<TweenGroup> twn_PointGachaNormal_;
  engine::Ref<TweenGroup> twn_PointGachaRare_;
  engine::Ref<TweenGroup> twn_PointGachaSuperRare_;
};
