/*
 * Keeps a choice of gifts for one character and works out the experience and rank they would lead
 * to. Start lists the gifts and must succeed first; Refresh then reads the player's stock and
 * experience again and trims the choice to fit. Add, Take and Set change the amounts by way of
 * AddUseNum, and the calculations at the end are made anew from those amounts at each call.
 */
#include "game/room/GiftChoice.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CharaTables.h"
#include "data/tables/ItemTables.h"
#include "game/items/ItemManager.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"

namespace {

// Those that are meant for somebody, or are rare, are known only to who has one.
bool IsOffered(const ItemRow& item, int32_t charaid) {
  // Here value2 is the character a gift is meant for, with 0 for anybody.
  if (item.type != ItemType::CharaPresent || (item.value2 != 0 && item.value2 != charaid)) return false;
  const bool isKnownToAll = item.value2 == 0 && item.rarity != Rarity::Sr;
  return isKnownToAll || ItemManager::GetHaveNum(&item, 0) > 0;
}

// A rank without a row counts as 0 experience.
int32_t TotalExpOf(int32_t rank) {
  const auto row = CharaRankContainer::Find(rank);
  return row ? row->totalExp : 0;
}

} // namespace

bool GiftItemUseInfo::AddUseNum(int32_t add) {
  // Added in 64 bits so that the sum can't overflow before the check. A result below 0 or above
  // the stock is refused and changes nothing.
  const int64_t num = int64_t{useItemNum} + add;
  if (num < 0 || num > haveItemNum) return false;
  useItemNum = int32_t(num);
  return true;
}

bool GiftChoice::Start(int32_t charaid) {
  // Checked before anything is stored, so a failed start leaves the earlier choice as it was.
  if (!UserCharaInfoEx::GetCharaInfo(charaid)) return false;
  charaid_ = charaid;
  const auto constants = ServerConstants();
  maxCpRank_ = constants ? constants->chara_rank_max : 0;
  std::vector<const ItemRow*> items;
  for (const ItemRow& item : ItemContainer::instance()->items) {
    if (IsOffered(item, charaid)) items.push_back(&item);
  }
  // False sorts before true, so gifts meant for this character come first, and each group goes by
  // key.
  std::ranges::stable_sort(items, {}, [](const ItemRow* item) { return std::pair(item->value2 == 0, item->key); });
  cpItemUseInfo.clear();
  for (const ItemRow* item : items) cpItemUseInfo.push_back({.itemId = item->key, .exp = item->value1});
  // The new entries have only item and experience; this fills in the stock.
  Refresh();
  return true;
}

void GiftChoice::Refresh() {
  const auto chara = UserCharaInfoEx::GetCharaInfo(charaid_);
  prevCpExp_ = chara ? chara->chara_exp : 0;
  for (GiftItemUseInfo& gift : cpItemUseInfo) {
    gift.haveItemNum = ItemManager::GetHaveNum(gift.itemId, 0);
    gift.useItemNum = isMaxCP() ? 0 : std::min(gift.useItemNum, gift.haveItemNum);
  }
}

// The choice

void GiftChoice::Add(size_t index, int32_t num) {
  if (index >= cpItemUseInfo.size()) return;
  GiftItemUseInfo& gift = cpItemUseInfo[index];
  // The smallest limit wins. With 10 asked for, 4 left and 3 needed to reach the top rank, 3 are
  // added.
  gift.AddUseNum(std::min({num, gift.haveItemNum - gift.useItemNum, StepsToTop(gift)}));
}

void GiftChoice::Take(size_t index, int32_t num) {
  if (index < cpItemUseInfo.size()) cpItemUseInfo[index].AddUseNum(-std::min(num, cpItemUseInfo[index].useItemNum));
}

void GiftChoice::Set(size_t index, int32_t num) {
  if (index >= cpItemUseInfo.size()) return;
  // Works by the difference: from 3 chosen, 5 adds 2 and 1 takes 2 away. Add may stop short, so
  // the result can be lower than num.
  const int32_t more = std::max(num, 0) - cpItemUseInfo[index].useItemNum;
  more < 0 ? Take(index, -more) : Add(index, more);
}

bool GiftChoice::IsAnyChosen() const {
  return std::ranges::any_of(cpItemUseInfo, [](const GiftItemUseInfo& gift) { return gift.useItemNum > 0; });
}

// Experience and ranks

int32_t GiftChoice::additionExp() const {
  // Starts from the experience the character already has, so the result is a total and not just
  // what the gifts add.
  int64_t exp = prevCpExp_;
  for (const GiftItemUseInfo& gift : cpItemUseInfo) exp += int64_t{gift.useItemNum} * gift.exp;
  return int32_t(std::min<int64_t>(exp, INT32_MAX));
}

int32_t GiftChoice::RankOf(int32_t exp) const {
  return std::min(CharaRankContainerEx::GetRankFromCp(CharaRankContainer::instance(), exp), maxCpRank_);
}

int32_t GiftChoice::NextExp() const {
  const int32_t rank = additionCpRank();
  return rank < maxCpRank_ ? TotalExpOf(rank + 1) - additionExp() : 0;
}

float GiftChoice::RateOf(int32_t exp) const {
  const int32_t rank = RankOf(exp);
  if (rank >= maxCpRank_) return 1;
  const int32_t from = TotalExpOf(rank), to = TotalExpOf(rank + 1);
  // From 100 to 300, an experience of 150 gives 0.25. The check avoids dividing by zero when the
  // next rank asks for no more.
  return to > from ? std::clamp(float(exp - from) / float(to - from), 0.0f, 1.0f) : 0;
}

int32_t GiftChoice::StepsToTop(const GiftItemUseInfo& gift) const {
  const int32_t missing = TotalExpOf(maxCpRank_) - additionExp();
  if (missing <= 0) return 0;
  // Rounds up: 250 missing at 100 each takes 3 gifts, the last going past the top. A gift without
  // experience sets no limit here.
  return gift.exp > 0 ? (missing + gift.exp - 1) / gift.exp : INT32_MAX;
}
