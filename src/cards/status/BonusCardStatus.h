#pragma once

#include <cstdint>
#include <memory>
#include <span>

class ICardInfo;
class ICardStatus;
struct CardGrowth;

// The numbers of an assist card beside a battle card of its element, or of another.
namespace BonusCardStatus {

// The power stays that of the card alone.
std::shared_ptr<const ICardStatus> CreatePairBonusCardStatus(const ICardStatus& cardStatus, bool is_match_element);
// The power is that of the new values.
std::shared_ptr<const ICardStatus> CreatePairBonusCardStatus(const ICardStatus& cardStatus, const CardGrowth& card,
                                                             bool is_match_element);

} // namespace BonusCardStatus

// The numbers of a battle card with runes.
namespace RuneValueCardStatus {

// Without the runes when the player doesn't own the card.
std::shared_ptr<const ICardStatus> CreateStatus(const ICardInfo& cardInfo, std::span<const int64_t> runeUniqIds);

} // namespace RuneValueCardStatus
