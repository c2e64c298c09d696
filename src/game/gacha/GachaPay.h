#pragma once

#include <cstdint>
#include <vector>

#include "records/data/Gacha.h"

// How a draw can be paid, by what the player has now.
namespace GachaPay {

// One way to pay for one of a gacha's draws.
struct Info {
  bool isValid = false; // it can be had
  GachaPayType type{};
  int32_t id = 0;     // of the item
  int32_t num = 0;    // the price of one
  int32_t maxNum = 0; // before the discount; 0 where there is none
  int32_t count = 0;  // how many are drawn at once
};

enum class TicketKindFlag : int32_t { None = 0, Ticket = 1, SubTicket = 2, Other = 4, TicketsMask = 3 };
constexpr bool Has(TicketKindFlag kinds, TicketKindFlag kind) {
  return (int32_t(kinds) & int32_t(kind)) != 0;
}

// How often the player could draw that way. Gems buy one draw at a time.
int32_t CountExecutable(GachaPayType pay_type, int32_t pay_id, const proto::GachaPlayInfo& play_info);

// All of them, the one that is offered first in front; the gacha's own way where the player can afford none.
std::vector<Info> WaysToPay(const proto::GachaInfo& gacha_info, const proto::GachaPlayInfo& play_info,
                            bool is_check_pay_replace);

// Which kinds of items that the player holds are among them.
TicketKindFlag GetTicketKind(const std::vector<Info>& pay_infos);

// It is drawn with tickets only.
bool IsPaidWithTickets(const proto::GachaInfo& gacha_info);
bool isPayReplaceAllGachaTicket(const proto::GachaInfo& gacha_info); // and so are all other ways

bool IsSoldOut(const proto::GachaPlayInfo& play_info);
bool IsTreasureWaiting(const proto::GachaInfo& gacha_info); // that of today, which costs nothing

} // namespace GachaPay
