#pragma once

#include <memory>
#include <vector>

#include "engine/math/Color.h"
#include "ui/navigation/Page.h"

namespace proto {
struct RecaptureBattleLocationInfo;
}

// Introduces the first of the last bosses. From here the way leads back, or to the boss's place on the map.
class RecaptureBattleLastBossCutin : public Page {
 public:
  static constexpr std::string_view EFFECT_NAME = "ef_ui_01000_001_000_00";

  engine::Ref<ImageEx> img_CharacterImageSprite;
  engine::Ref<engine::Text> txt_BossNameText;
  engine::Ref<engine::Text> txt_StageNameText;
  engine::Ref<TweenGroup> twn_CutinAnim;
  std::vector<engine::Color> clr_ElementColors;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleLastBossCutin, Page)

 private:
  engine::Task<> Appear();

  std::shared_ptr<const proto::RecaptureBattleLocationInfo> location_; // null without one
  bool isSkipped_ = false;
};
