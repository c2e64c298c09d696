/*
 * Decides by chance how a draw is staged, from its rewards and the rarities promised for them.
 * Each reward becomes a detail that may first pose as a lower rarity. Cards of the top rarity are
 * counted on the way, and only if there are some can the draw as a whole get hints.
 */
#include "game/gacha/GachaDirectionSettings.h"

#include <algorithm>

#include "core/text/Jamming.h"
#include "settings/OutGameSettings.h"

namespace gacah_direction_settings {
namespace {

bool Happens(float rate) {
  return engine::Random::instance().Unit() <= rate;
}

// None looks lower than the draw had promised.
RarityupType DrawRarityup(RarityIndex own, Rarity least, float rate) {
  // A card promised as R or better can't pose as N, so it doesn't rise.
  if (own == RarityIndex::R) return least < Rarity::R && Happens(rate) ? RarityupType::N_R : RarityupType::None;
  if (own != RarityIndex::Sr || least > Rarity::R || !Happens(rate)) return RarityupType::None;
  // Int leaves out its upper bound, as the index in DrawTap also relies on, so this is true for
  // one of two values.
  const bool isFromN = least == Rarity::N && engine::Random::instance().Int(0, 2) == 1;
  return isFromN ? RarityupType::N_R_Sr : RarityupType::R_Sr;
}

BinderTapType DrawTap(bool hasFestivalCard, const GachaSettings& rates) {
  using enum BinderTapType;
  const BinderTapType rare = rates.rareTapSuggestion;
  const bool canBeRare = rare != None && (rare != Fes || hasFestivalCard);
  if (canBeRare && Happens(rates.tapSuggestionRareRate)) return rare;
  std::vector<BinderTapType> taps{Chara1s, Chara2s};
  if (canBeRare || hasFestivalCard) taps.push_back(Fes);
  // The rare tap had its chance above, so it leaves the ordinary choice. With Chara1s as the rare
  // one, Chara2s and Fes remain; at least one of the two Chara taps is left in every case.
  if (canBeRare) std::erase(taps, rare);
  return taps[size_t(engine::Random::instance().Int(0, int32_t(taps.size())))];
}

} // namespace

GachaDirectionSettings GachaDirectionSettings::Create(const std::vector<cache::RewardCommon>& rewards,
                                                      const std::vector<Rarity>& min_rarities, bool isFestival) {
  const GachaSettings& rates = OutGameSettings::Current().gachaSettings;
  GachaDirectionSettings settings;
  int32_t topCount = 0;
  bool hasFestivalCard = false;
  for (size_t i = 0; i < rewards.size(); i++) {
    GachaDirectionRewardDetail& detail = settings.rewardDetails.emplace_back(rewards[i]);
    const RarityIndex own = detail.GetDataRarityIndex();
    // Promises may be fewer than rewards; a place without one counts as N, which allows every
    // rise.
    const Rarity least = i < min_rarities.size() ? min_rarities[i] : Rarity::N;
    detail.SetRarityupType(DrawRarityup(own, least, rates.rarityupRate));
    if (own != RarityIndex::Sr) continue;
    topCount++;
    hasFestivalCard = hasFestivalCard || (isFestival && detail.IsFestival());
  }
  if (topCount > 0 && Happens(rates.suggestionRate)) settings.AddHints(topCount, hasFestivalCard, rates);
  return settings;
}

// The more cards of the top rarity come, the more hints there may be.
void GachaDirectionSettings::AddHints(int32_t topCount, bool hasFestivalCard, const GachaSettings& rates) {
  // One slot each for voice, logo and tap. Two top cards give one or two hints, three or more give
  // one to three, and the shuffle decides which slots get them.
  std::array<char, 3> isGiven{};
  const int32_t count = 1 + engine::Random::instance().Int(0, std::min<int32_t>(topCount, isGiven.size()));
  std::fill_n(isGiven.begin(), count, true);
  Jamming::Shuffle(isGiven);
  // Without the hint the voice is still drawn, but from those below Fixed, so that Fixed keeps its
  // meaning.
  voiceType = isGiven[0] ? VoiceType::Fixed : VoiceType(engine::Random::instance().Int(0, int32_t(VoiceType::Fixed)));
  if (isGiven[1]) binderLogo = BinderLogoType::Rainbow;
  if (isGiven[2]) binderTap = DrawTap(hasFestivalCard, rates);
}

} // namespace gacah_direction_settings
