#pragma once

#include <string>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/Rewards.h"
#include "ui/WidgetClasses.h"
#include "ui/root/SafeAreaAnchors.h"

struct AssetPath;
struct ICardIllustInfo;

// The whole picture of a card. On a rare one whose limits are all broken a second picture shines, in a material of its
// own. Set says which card, Load shows it.
class CardFullImage : public engine::Component, public ISafeAreaHandler {
 public:
  engine::Ref<SplitAlphaRawImage> img_Image;
  engine::Ref<SplitAlphaRawImage> img_Effect;

  void Initialize();
  void Clear(); // shows nothing

  // is_limit_break_change is not asked any more.
  void Set(const ICardIllustInfo& illustInfo, bool is_limit_break_change, bool is_valid_sheader, bool is_draw_effect);
  void Set(int32_t image_id, Rarity rarity, int32_t limit_break_count, bool is_limit_break_change,
           const std::string& material_name, bool is_draw_effect);
  void Set(int32_t image_id, bool limit_break_max, bool is_show_sreffect, bool is_limit_break_change,
           const std::string& material_name);
  // The callback runs when all is there; at once for what is shown already. A later Load takes its place.
  void Load(const engine::Callback<void()>& on_complete = nullptr);

  void CoverScreen(); // it was drawn for 16:9, and fills any other screen without being pressed

  void OnSafeAreaChanged() override {
    if (coversScreen_) CoverScreen();
  }

  bool IsValid() const { return imageId != 0; }
  bool isLoading() const { return loadCount_ > 0; }

  int32_t imageId = 0; // 0 for no card
  bool isLimitBreakMax = false;
  bool isShowSREffect = false;
  std::string effectMaterial;

  COMPONENT_CLASS(CardFullImage, Component)

 private:
  AssetLoader& loader();
  void LoadLayer(const AssetPath& path, engine::Ref<SplitAlphaRawImage> image, const engine::Callback<void()>& onShown);
  void FinishEffect();

  bool coversScreen_ = false;
  engine::Ref<AssetLoader> loader_;
  std::string lastImagePath_;
  int32_t loadCount_ = 0;
  uint32_t loads_ = 0; // counts the calls of Load: what an earlier one asked for is dropped
};
