/*
 * Works out how a draw can be paid from what the player holds now. CountExecutable turns a balance
 * and a price into a number of draws; WaysToPay asks it about the gacha's own way and about its
 * replacements, and builds the list that GetTicketKind reduces to flags. Nothing is kept between
 * calls: balances are read anew from UserManager and ItemManager, so a list is out of date once
 * the player has spent something.
 */
#include "game/gacha/GachaPay.h"

#include <algorithm>

#include "data/tables/ItemTables.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/session/GameManager.h"

namespace GachaPay {
namespace {

using enum GachaPayType;

// The player can pay for so many, of at most so many at once.
int32_t Count(int64_t balance, int32_t price, int32_t most) {
  // A price of 0 allows one draw, a negative one none. Leaving here also keeps a zero divisor out
  // of the next line.
  if (price <= 0) return price == 0 ? 1 : 0;
  // Cut to most in 64 bits before it is narrowed. With a price of 3 and a most of 10, 25 held give
  // 8 draws and 100 held give 10.
  return int32_t(std::min<int64_t>(balance / price, most));
}

bool IsTicket(int32_t itemid) {
  return ItemContainerEx::IsGachaTicketOrSubTicket(ItemContainer::Find(itemid));
}

} // namespace

int32_t CountExecutable(GachaPayType pay_type, int32_t pay_id, const proto::GachaPlayInfo& play_info) {
  const UserManager& user = *UserManager::instance();
  switch (pay_type) {
    case None:
      return 0;
    case Free:
      return play_info.out_num_max;
    case PayPoint:
      return Count(play_info.is_pay > 0 ? user.chargesPaypoint() : user.paypoint(), play_info.pay_point_num, 1);
    case Money:
    case Item: {
      int32_t price = play_info.pay_point_num;
      for (const auto& other : play_info.pay_replace_infos) {
        // A replacement of the same type and id brings its own price, and the first match wins;
        // without one pay_point_num stays.
        if (other.replace_pay_type != pay_type || other.replace_pay_typeid != pay_id) continue;
        price = other.num;
        break;
      }
      const int64_t balance = pay_type == Money ? user.money() : ItemManager::GetHaveNum(pay_id, 0);
      return Count(balance, price, play_info.out_num_max);
    }
    default:
      return 1;
  }
}

std::vector<Info> WaysToPay(const proto::GachaInfo& gacha_info, const proto::GachaPlayInfo& play_info,
                            bool is_check_pay_replace) {
  const cache::Gacha_Base& base = gacha_info.gacha_base;
  const bool isForAnyGem = play_info.is_pay == 0;
  // A box gacha can't give more than its first box still holds: 10 affordable draws with 4
  // remaining become 4.
  const auto inBox = [&](int32_t count) {
    const bool isBox = base.gacha_type == GachaType::Box && !gacha_info.box_info.empty();
    return isBox ? std::min(count, gacha_info.box_info.front().remain_num) : count;
  };
  std::vector<Info> ways;

  const int32_t usual = CountExecutable(base.def_pay_type, base.def_pay_typeid, play_info);
  // Tickets lead the list when they suffice for a draw. In other cases the gacha's own way is
  // listed only if no replacement was.
  if (IsPaidWithTickets(gacha_info) && usual >= 1 && isForAnyGem && isPayReplaceAllGachaTicket(gacha_info)) {
    ways.push_back(
        {true, base.def_pay_type, base.def_pay_typeid, play_info.pay_point_num, play_info.max_pay_point_num, usual});
  }
  for (const auto& other : play_info.pay_replace_infos) {
    const int32_t count = CountExecutable(other.replace_pay_type, other.replace_pay_typeid, play_info);
    if (!is_check_pay_replace || count < 1 || !isForAnyGem) continue;
    const GachaPayType type = other.replace_pay_type;
    // Gems cost what the play itself says, as in CountExecutable; num of the replacement is the
    // price for the other types.
    const int32_t price = type == PayPoint ? play_info.pay_point_num : type == Free ? 0 : other.num;
    ways.push_back({true, type, other.replace_pay_typeid, price, 0, inBox(count)});
  }
  if (ways.empty()) {
    // At least one draw is shown even if none can be afforded; isValid then says that it can't be
    // had.
    Info way{usual >= 1, base.def_pay_type, base.def_pay_typeid, 0, 0, inBox(std::max(usual, 1))};
    if (base.def_pay_type != Free && base.def_pay_type != None) {
      way.num = play_info.pay_point_num;
      way.maxNum = play_info.max_pay_point_num;
    }
    ways.push_back(way);
  }
  for (Info& way : ways) way.isValid = way.isValid && way.count > 0; // not from an empty box
  return ways;
}

TicketKindFlag GetTicketKind(const std::vector<Info>& pay_infos) {
  if (GameManager::isCBT()) return pay_infos.size() > 1 ? TicketKindFlag::Ticket : TicketKindFlag::None;
  int32_t kinds = 0;
  for (const Info& way : pay_infos) {
    const ItemRow* item = way.type == Item ? ItemContainer::Find(way.id) : nullptr;
    if (!item || ItemManager::GetHaveNum(item, 0) < 1) continue;
    // Flags add up over the list: a ticket (1) and a sub ticket (2) give 3, which is TicketsMask.
    kinds |= int32_t(item->type == ItemType::GachaSubTicket ? TicketKindFlag::SubTicket
                     : item->type == ItemType::GachaTicket  ? TicketKindFlag::Ticket
                                                            : TicketKindFlag::Other);
  }
  return TicketKindFlag(kinds);
}

bool IsPaidWithTickets(const proto::GachaInfo& gacha_info) {
  return gacha_info.gacha_base.def_pay_type == Item && IsTicket(gacha_info.gacha_base.def_pay_typeid);
}

bool isPayReplaceAllGachaTicket(const proto::GachaInfo& gacha_info) {
  const bool isTicket = IsTicket(gacha_info.gacha_base.def_pay_typeid);
  // One play without replacements makes the answer false. Of the replacements only the pay type is
  // compared, not the item.
  return std::ranges::all_of(gacha_info.play_infos, [&](const proto::GachaPlayInfo& play) {
    return !play.pay_replace_infos.empty() && isTicket &&
           std::ranges::all_of(play.pay_replace_infos,
                               [](const auto& other) { return other.replace_pay_type == Item; });
  });
}

bool IsSoldOut(const proto::GachaPlayInfo& play_info) {
  // A set_stock_max below 1 means that there is no stock to run out, whatever set_stock_remain
  // says.
  return play_info.set_stock_max >= 1 && play_info.set_stock_remain <= 0;
}

bool IsTreasureWaiting(const proto::GachaInfo& gacha_info) {
  if (gacha_info.gacha_base.gacha_type != GachaType::Treasure || gacha_info.play_infos.empty()) return false;
  const proto::GachaPlayInfo& play = gacha_info.play_infos.front();
  return play.next_reset_time > 0 && play.set_stock_remain > 0;
}

} // namespace GachaPay
