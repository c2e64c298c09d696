#pragma once

#include "data/tables/ShopTables.h"
#include "shared/icons/IconBase.h"

namespace engine {
class Text;
}

// The banner of one campaign, with the time that is left.
class CampaignIcon : public IconBase {
 public:
  engine::Ref<engine::Text> txt_Remain;
  engine::Ref<engine::SceneObject> go_Remain;

  // An event that there isn't changes nothing.
  void SetParam(int32_t eventTopId);
  void SetParam(const AssetPath& banner, int64_t endTime); // 0 for one that doesn't end
  void Load() override { Load(Done()); }
  void Load(const Done& on_complete) { LoadIconImage(banner_, on_complete); }
  // What a pass of the city does.
  void LoadQuorinPassIcon(PurchaseItemEffectType effect, int64_t endTime);
  void UpdateTime();

  void PlayFadeInAnime(bool isImmediate) { Fade("Fade_in", "Fade_out", isImmediate); }
  void PlayFadeOutAnime(bool isImmediate) { Fade("Fade_out", "Fade_in", isImmediate); }

  void OnFrame() override;

  COMPONENT_CLASS(CampaignIcon, IconBase)

 private:
  void SetEnd(int64_t endTime);
  void Fade(std::string_view name, std::string_view opposite, bool isImmediate);

  AssetPath banner_;
  int64_t endTime_ = 0;
  double shown_ = 0; // when the time was written last
};
