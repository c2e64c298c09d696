#pragma once

#include <vector>

#include "game/gacha/GachaDirectionRewardDetail.h"
#include "settings/FeatureRecords.h"

namespace gacah_direction_settings {

enum class VoiceType : int32_t { Voice0, Voice1, Voice2, Fixed };
ENUM_NAMES(VoiceType, Voice0, Voice1, Voice2, Fixed)

enum class BinderLogoType : int32_t { Normal, Rainbow };
ENUM_NAMES(BinderLogoType, Normal, Rainbow)

using BinderTapType = ::BinderTapType;

// How one draw raises hopes before its cards are seen. Only hints that a top rarity comes are sure; the server has no
// part in it.
struct GachaDirectionSettings {
  VoiceType voiceType = VoiceType::Voice0; // of those who present it
  BinderLogoType binderLogo = BinderLogoType::Normal;
  BinderTapType binderTap = BinderTapType::None;
  std::vector<GachaDirectionRewardDetail> rewardDetails; // in the order of the reply

  // The least rarities are those that the draw promised for each place; where there is none, anything may come.
  static GachaDirectionSettings Create(const std::vector<cache::RewardCommon>& rewards,
                                       const std::vector<Rarity>& min_rarities, bool isFestival);

 private:
  void AddHints(int32_t topCount, bool hasFestivalCard, const GachaSettings& rates);
};

} // namespace gacah_direction_settings
