#pragma once

#include <array>
#include <memory>

#include "cards/info/ICardInfo.h"
#include "records/player/Cards.h"

struct BattleCardRow;

// A card of a battle as a card of any kind, for the widgets that show cards. It has no status and no growth: these are
// the owner's affair.
class InGameCardInfo final : public ICardInfo {
 public:
  explicit InGameCardInfo(const BattleCardRow& row);

  std::shared_ptr<const ICardStatus> GetMaxStatus() const override { return nullptr; }
  std::shared_ptr<const ICardStatus> GetPairBonusStatus(bool) const override { return nullptr; }
  std::shared_ptr<const ICardStatus> GetRuneValueStatus(std::span<const int64_t>) const override { return nullptr; }
  int32_t GetCP() const override { return 0; }
  std::string GetSkillTensionName(SkillType type) const override;
  bool HaveSkillTension(SkillType type) const override;
  int32_t GetSkillTensionUseTp(int32_t error) const override;

 private:
  const BattleCardRow& row_;
};

namespace InGameExtension {

// The selected deck as a grid of four members, each a battle card and two assist cards. Null where there is none.
using DeckSlotCards = std::array<std::array<std::shared_ptr<ICardInfo>, 3>, 4>;
DeckSlotCards GetDeckSlotCardInfo(); // of its first team
bool TryGetCardInfoFromDeckSlot(const cache::CardDeckSlot& slot, size_t column, std::shared_ptr<ICardInfo>& info);

} // namespace InGameExtension
