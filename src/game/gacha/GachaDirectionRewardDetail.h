#pragma once

#include <cstdint>
#include <string>

#include "data/tables/CharaTables.h"
#include "engine/base/Ref.h"
#include "records/data/Common.h"
#include "records/enums/Cards.h"

namespace engine {
class Text;
}

// How a draw is presented.
namespace gacah_direction_settings {

enum class RarityIndex : int32_t { N, R, Sr };
ENUM_NAMES(RarityIndex, N, R, Sr)

// A card may first look like one of a lower rarity, and then rise.
enum class RarityupType : int32_t { None, N_R, R_Sr, N_R_Sr };
ENUM_NAMES(RarityupType, None, N_R, R_Sr, N_R_Sr)

// A drawn card, and all that the presentation asks about it. Without a card the answers are empty.
class GachaDirectionRewardDetail {
 public:
  GachaDirectionRewardDetail() = default;
  explicit GachaDirectionRewardDetail(int32_t cardId);
  // A card, or the item that came because the player had it.
  explicit GachaDirectionRewardDetail(const cache::RewardCommon& reward);

  int32_t cardId() const { return cardId_; } // 0 for none
  bool isNew() const { return !isLimitBreak_; }
  const cache::RewardCommon* limitBreakItem() const { return isLimitBreak_ ? &item_ : nullptr; } // null for a new card
  bool isBattle() const;
  bool isAssist() const;

  RarityupType rarityup() const { return rarityup_; }
  RarityIndex firstRarityIndex() const { return firstRarityIndex_; } // before it rises
  void SetRarityupType(RarityupType type);                           // one that doesn't fit the card is None
  RarityIndex GetDataRarityIndex() const;
  static RarityIndex GetRarityIndex(Rarity rarity);

  bool IsFestival() const;
  int32_t GetImageID() const;
  int32_t GetModelID() const; // 0 for assist cards
  ElementType GetElementType() const;
  int32_t GetSkillID1() const;  // and here
  std::string GetSerif() const; // what it says; empty for one that is silent
  std::string GetName() const;
  std::string GetSecondName() const;
  // As designers set them off.
  void SetName(const engine::Ref<engine::Text>& widget) const;
  void SetSecondName(const engine::Ref<engine::Text>& widget) const;
  std::string GetActorName() const;
  int32_t GetPMCID() const; // the organisation

 private:
  int32_t cardId_ = 0;
  bool isLimitBreak_ = false;
  cache::RewardCommon item_; // that came in place of the card
  RarityupType rarityup_ = RarityupType::None;
  RarityIndex firstRarityIndex_ = RarityIndex::N;
};

} // namespace gacah_direction_settings
