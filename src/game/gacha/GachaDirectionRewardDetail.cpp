/*
 * Answers what the presentation of a draw asks about one card, looking each answer up in the card
 * and character tables by the stored card id. Only the id, the reward it came from and the
 * pretended rarity are kept; the rest is read anew on each call. The pretended rarity starts as
 * the real one and changes only through SetRarityupType, which checks it against the card.
 */
#include "game/gacha/GachaDirectionRewardDetail.h"

#include <algorithm>

#include "data/tables/CardRows.h"
#include "game/gacha/QuorinTextProcess.h"
#include "game/rewards/RewardManager.h"
#include "settings/OutGameSettings.h"

namespace gacah_direction_settings {
namespace {

int32_t CharaOf(int32_t cardId) {
  return ReadCardRow(cardId, [](const auto& card) { return card.charaid; });
}

const GachaSettings& TextSettings() {
  return OutGameSettings::Current().gachaSettings;
}

} // namespace

// GetDataRarityIndex reads cardId_, so cardId_ has to stay declared before firstRarityIndex_:
// members are initialised in the order of their declaration.
GachaDirectionRewardDetail::GachaDirectionRewardDetail(int32_t cardId)
    : cardId_(cardId), firstRarityIndex_(GetDataRarityIndex()) {}

GachaDirectionRewardDetail::GachaDirectionRewardDetail(const cache::RewardCommon& reward)
    : GachaDirectionRewardDetail(RewardManager::GetCardID(reward.type, reward.id, reward.param1)) {
  // An item that still resolves to a card id stands for a card the player already had. Other
  // rewards are stored in item_ too, but limitBreakItem hides them behind this flag.
  isLimitBreak_ = cardId_ != 0 && reward.type == RewardType::Item;
  item_ = reward;
}

bool GachaDirectionRewardDetail::isBattle() const {
  return CardId::IsBattle(cardId_);
}
bool GachaDirectionRewardDetail::isAssist() const {
  return CardId::IsAssist(cardId_);
}

// Three steps are all the presentation knows: whatever is below N counts as N, and whatever is
// above R as Sr.
RarityIndex GachaDirectionRewardDetail::GetRarityIndex(Rarity rarity) {
  return rarity <= Rarity::N ? RarityIndex::N : rarity == Rarity::R ? RarityIndex::R : RarityIndex::Sr;
}

RarityIndex GachaDirectionRewardDetail::GetDataRarityIndex() const {
  return GetRarityIndex(ReadCardRow(cardId_, [](const auto& card) { return card.rarity; }));
}

void GachaDirectionRewardDetail::SetRarityupType(RarityupType type) {
  const RarityIndex own = GetDataRarityIndex();
  // N_R ends at R, so it needs an R card; the other rises end at Sr. N_R_Sr on an Sr card starts
  // at N, while on an R card it turns into None and the card starts at R.
  const bool fits = type == RarityupType::N_R ? own == RarityIndex::R : own == RarityIndex::Sr;
  rarityup_ = fits ? type : RarityupType::None;
  firstRarityIndex_ = rarityup_ == RarityupType::None   ? own
                      : rarityup_ == RarityupType::R_Sr ? RarityIndex::R
                                                        : RarityIndex::N;
}

bool GachaDirectionRewardDetail::IsFestival() const {
  return ReadCardRow(cardId_, [](const auto& card) { return card.obtain; }) == CardObtainType::Festival;
}

int32_t GachaDirectionRewardDetail::GetImageID() const {
  return ReadCardRow(cardId_, [](const auto& card) { return card.imageid; });
}

int32_t GachaDirectionRewardDetail::GetModelID() const {
  const auto card = isBattle() ? BattleCardContainer::Find(cardId_) : nullptr;
  return card ? card->modelid : 0;
}

int32_t GachaDirectionRewardDetail::GetSkillID1() const {
  const auto card = isBattle() ? BattleCardContainer::Find(cardId_) : nullptr;
  return card ? card->skillid1 : 0;
}

ElementType GachaDirectionRewardDetail::GetElementType() const {
  // Red is the floor: an element value below it is answered as Red.
  return std::max(ElementType::Red, ReadCardRow(cardId_, [](const auto& card) { return card.element; }));
}

std::string GachaDirectionRewardDetail::GetSerif() const {
  std::string serif = ReadCardRow(cardId_, [](const auto& row) { return row.gachaSerif; });
  constexpr std::string_view lineBreak = "<br>";
  // Each pass removes one tag and puts in nothing that could form another, so the loop ends.
  for (size_t at; (at = serif.find(lineBreak)) != serif.npos;) serif.replace(at, lineBreak.size(), "\n");
  return serif;
}

std::string GachaDirectionRewardDetail::GetName() const {
  // The name belongs to the character, found through the card's charaid; the second name is in the
  // card's own row.
  const auto chara = CharaContainer::Find(CharaOf(cardId_));
  return chara ? chara->name : "";
}

std::string GachaDirectionRewardDetail::GetSecondName() const {
  return ReadCardRow(cardId_, [](const auto& row) { return row.second_name; });
}

void GachaDirectionRewardDetail::SetName(const engine::Ref<engine::Text>& widget) const {
  QuorinTextProcess::Set(TextSettings().cardNameText, widget, GetName());
}

void GachaDirectionRewardDetail::SetSecondName(const engine::Ref<engine::Text>& widget) const {
  QuorinTextProcess::Set(TextSettings().cardSecondNameText, widget, GetSecondName());
}

std::string GachaDirectionRewardDetail::GetActorName() const {
  const auto profile = CharaProfileDataContainer::Find(CharaOf(cardId_));
  return profile ? profile->cv_name : "";
}

int32_t GachaDirectionRewardDetail::GetPMCID() const {
  const auto chara = CharaContainer::Find(CharaOf(cardId_));
  return chara ? chara->organizationid1 : 0;
}

} // namespace gacah_direction_settings
