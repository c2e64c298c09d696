/*
 * Answers questions about item rows, and counts the limit break items that the player holds for a
 * card. The questions need only the row and, for some, a card id or status. The count goes from
 * the server's constants to the item table and from there to the player's items.
 */
#include "data/tables/ItemTables.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardId.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"

namespace {

const TableClass<ItemContainer> items("item");
const TableClass<ItemLookupContainer> itemLookups("itemlookup");

} // namespace

namespace ItemContainerEx {

bool IsCardLimitBreak(const ItemRow* item) {
  return item && item->type == ItemType::CardLimitBreak;
}
bool IsAssistCardLimitBreak(const ItemRow* item, int32_t param) {
  return IsCardLimitBreak(item) && CardId::IsAssist(param);
}
bool IsBattleCardLimitBreak(const ItemRow* item, int32_t param) {
  return IsCardLimitBreak(item) && CardId::IsBattle(param);
}

int32_t GetLimitBreakItemNum(int32_t cardId, std::shared_ptr<proto::UserItemInfo>& itemInfo) {
  // Cleared first, so that the caller never keeps an old record when the constants, the row or the
  // player's record are absent.
  itemInfo = nullptr;
  const auto& player = DiffResultDataManagerGen::Current();
  if (!ServerConstants()) return 0;
  const auto item = ItemContainer::Find(ServerConstants()->item_card_limit_break_itemid);
  // One item id serves for all cards; the card id picks the record.
  if (item) itemInfo = UserItemInfoListEx::FindItemByItemid(player.user_item(), item->key, cardId);
  return itemInfo ? itemInfo->num : 0;
}
int32_t GetLimitBreakItemNum(int32_t cardId) {
  std::shared_ptr<proto::UserItemInfo> itemInfo;
  return GetLimitBreakItemNum(cardId, itemInfo);
}

// The range holds only while the five CharaStatus types stay side by side, with Hp first and Agi
// last.
bool IsCharaStatusUp(const ItemRow* self) {
  return self && self->type >= ItemType::CharaStatusHp && self->type <= ItemType::CharaStatusAgi;
}
int32_t GetStatus(const ItemRow& self, StatusType type) {
  // Both enumerations have the five in the same order.
  constexpr int32_t step = static_cast<int32_t>(ItemType::CharaStatusHp) - static_cast<int32_t>(StatusType::Hp);
  // The first test keeps a status beyond the five from matching a neighbouring type, such as
  // RuneRankup right behind CharaStatusAgi.
  const bool raises = IsCharaStatusUp(&self) && static_cast<int32_t>(self.type) == static_cast<int32_t>(type) + step;
  return raises ? self.value1 : 0;
}

// Matched name by name, because the numbers of the two enumerations differ and a cast would mix up
// elements. An element without a case counts as Colorless.
GradeStatusUpItemElementType GetGradeStatusUpItemElementType(const ItemRow& item) {
  using Grade = GradeStatusUpItemElementType;
  switch (item.element) {
    case ElementType::Red:
      return Grade::Red;
    case ElementType::Blue:
      return Grade::Blue;
    case ElementType::Green:
      return Grade::Green;
    case ElementType::White:
      return Grade::White;
    case ElementType::Gray:
      return Grade::Gray;
    case ElementType::Black:
      return Grade::Black;
    default:
      return Grade::Colorless;
  }
}

bool IsGachaTicketOrSubTicket(const ItemRow* self) {
  return self && (self->type == ItemType::GachaTicket || self->type == ItemType::GachaSubTicket);
}

} // namespace ItemContainerEx
