/*
 * Answers what runes are worth, how many the player may keep and which slots of a card may take
 * one. Lookups go through GetUserRuneInfo, which can put an edited clone in place of the player's
 * rune; RunesOf gathers what is found and a RuneEffects over the rune tables adds it up. Limits
 * come from the server's constants. The page gate at the end uses the slot check to keep the equip
 * page from opening.
 */
#include "game/items/RuneManager.h"

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/ServerConstants.h"
#include "data/player/UserAccount.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/TextTables.h"
#include "game/decks/RuneWearer.h"
#include "game/items/RuneInventoryManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Cards.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "ui/navigation/PageGate.h"
#include "ui/navigation/PageManager.h"

namespace {

RuneEffects Effects() {
  return {ItemRuneContainer::instance(), ItemRuneSubEffectContainer::instance(), ItemRuneSetContainer::instance()};
}

// Ids that aren't found are left out, so the result can be shorter than uniq_ids and its positions
// needn't match. The runes are copies, and an id given twice counts twice.
std::vector<proto::UserRuneInfo> RunesOf(const RuneManager& manager, std::span<const int64_t> uniq_ids,
                                         bool findEdit = false) {
  std::vector<proto::UserRuneInfo> runes;
  for (const int64_t uniq_id : uniq_ids) {
    if (const auto rune = manager.GetUserRuneInfo(uniq_id, findEdit)) runes.push_back(*rune);
  }
  return runes;
}

// The constant of that rarity among five of a kind.
int32_t OfRarity(Rarity rarity, const std::array<int32_t proto::ServerConstInfo::*, 5>& fields) {
  // The index is the distance from N, so callers have to list their fields from N up to Ur. Other
  // rarities are caught before the array is read and get 0, as all do while the constants are
  // missing.
  const auto* constants = ServerConstants();
  return constants && rarity >= Rarity::N && rarity <= Rarity::Ur
             ? constants->*fields[size_t(rarity) - size_t(Rarity::N)]
             : 0;
}

// Requests whose answer says nothing more than that it is done.
template <class Request>
void SendOnly(const Request& request, const RuneManager* manager, const RuneManager::Done& success,
              const Refused& warning) {
  // The callback is captured by value because the answer comes later, when the caller's reference
  // may be gone.
  SocialsvProtoGen::Send(request, {manager, [success](const auto&) { success(); }}, warning);
}

} // namespace

// A rune

int64_t RuneData::uniqid() const {
  return userRune->uniqid;
}
int32_t RuneData::runeId() const {
  return userRune->runeid;
}
bool RuneData::isRefine() const {
  return userRune->subid1 != 0;
}
bool RuneData::isReinforce() const {
  return userRune->lv != 1;
}

// Defined here, like the destructor, because the header only declares RuneInventoryManager and
// unique_ptr needs the whole type to delete it.
RuneManager::RuneManager() : inventoryManager_(std::make_unique<RuneInventoryManager>()) {}
RuneManager::~RuneManager() = default;

const PlayerList<proto::UserRuneInfo>* RuneManager::userRuneInfos() {
  return &DiffResultDataManagerGen::Current().user_rune();
}

std::shared_ptr<proto::UserRuneInfo> RuneManager::CloneUserRuneInfo(const proto::UserRuneInfo& rune) {
  auto clone = std::make_shared<proto::UserRuneInfo>(rune);
  clone->battle_card_uniqid = 0;
  clone->slot_idx = 0;
  return clone;
}

// An edited clone wins over the player's rune of the same id, but only when findEdit asks for it.
// It comes back as the stored object itself, so changes made through it stay in editUserRuneList.
std::shared_ptr<proto::UserRuneInfo> RuneManager::GetUserRuneInfo(int64_t uniq_id, bool findEdit) const {
  const auto edited = findEdit ? editUserRuneList.find(uniq_id) : editUserRuneList.end();
  if (edited != editUserRuneList.end()) return edited->second;
  const auto* runes = userRuneInfos();
  return runes ? runes->Find(uniq_id) : nullptr;
}

// Null as well when the table has no row for the rune, which lets RuneData rely on both pointers.
// The row is only borrowed from the table.
std::shared_ptr<RuneData> RuneManager::GetRune(int64_t uniq_id, bool findEdit) const {
  const auto rune = GetUserRuneInfo(uniq_id, findEdit);
  const auto row = rune ? ItemRuneContainer::Find(rune->runeid) : nullptr;
  return row ? std::make_shared<RuneData>(rune, row) : nullptr;
}

int32_t RuneManager::GetRuneNum(int32_t rune_id) {
  const auto* runes = userRuneInfos();
  return runes ? int32_t(std::ranges::count_if(*runes, [&](const auto& rune) { return rune->runeid == rune_id; })) : 0;
}

// What runes give

int32_t RuneManager::GetRuneStatus(double value, std::span<const int64_t> uniq_ids, StatusType type) const {
  return RuneEffects::Gain(value, GetRuneEffectStatus(uniq_ids, type, ItemRuneEffectType::ParamValue),
                           GetRuneEffectStatus(uniq_ids, type, ItemRuneEffectType::ParamRate));
}

int32_t RuneManager::GetRuneEffectStatus(std::span<const int64_t> uniq_ids, StatusType type,
                                         ItemRuneEffectType effect_type) const {
  auto runes = RunesOf(*this, uniq_ids);
  // Sets are counted from the player's own runes, before edited ones take their place below. An
  // edit therefore changes a rune's own and sub effects but not the set bonus; swapping these
  // steps would let clones into the sets.
  const int32_t ofSets = Effects().OfSets(runes, type, effect_type);
  if (!editUserRuneList.empty()) runes = RunesOf(*this, uniq_ids, true);
  return ofSets + Effects().OfRunes(runes, type, effect_type);
}

int32_t RuneManager::GetSetEffectStatus(std::span<const int64_t> uniq_ids, StatusType type,
                                        ItemRuneEffectType effect_type) const {
  return Effects().OfSets(RunesOf(*this, uniq_ids), type, effect_type);
}

int32_t RuneManager::GetEffectPowerByType(const proto::UserRuneInfo& rune, ItemRuneEffectType effect_type,
                                          StatusType type) {
  return Effects().OfRune(rune, type, effect_type);
}

std::vector<RuneEffects::ActiveSet> RuneManager::GetActiveSetRunes(std::span<const int64_t> uniq_ids) const {
  return Effects().ActiveSets(RunesOf(*this, uniq_ids));
}

int32_t RuneManager::CountSetEffect(const std::string& setName, std::span<const int64_t> uniq_ids) const {
  // An empty name counts nothing; otherwise it would match runes whose row has an empty set name.
  return int32_t(std::ranges::count_if(uniq_ids, [&](int64_t uniq_id) {
    const auto rune = setName.empty() ? nullptr : GetRune(uniq_id, true);
    return rune && rune->runeItem->setName == setName;
  }));
}

// Texts

std::string RuneManager::GetEffectText(ItemRuneEffectType type, int32_t value) {
  switch (type) {
    case ItemRuneEffectType::ParamValue:
      return std::to_string(value);
    case ItemRuneEffectType::ParamRate:
      // Rates are in thousandths: 125 becomes 0.125 and reads 12.5%.
      return engine::Format("{0:P1}", value * 0.001);
    default:
      return "";
  }
}

std::string RuneManager::GetMainEffectPower(int32_t rune_id, int32_t lv) {
  const auto rune = ItemRuneContainer::Find(rune_id);
  // Level 1 gives the minimum itself. With a minimum of 10 and a growth of 3, level 5 gives 10 + 3
  // * 4 = 22.
  return rune ? GetEffectText(rune->effectType, rune->effectValueMin + rune->effectGrow * (lv - 1)) : "";
}

std::string RuneManager::GetSubEffectText(int32_t sub_id) {
  const auto effect = sub_id > 0 ? ItemRuneSubEffectContainer::Find(sub_id) : nullptr;
  if (!effect) return "";
  return Words("status_type", effect->paramType) + "+" + GetEffectText(effect->effectType, effect->effectValue);
}

// What the server allows

int32_t RuneManager::GetMaxLevelByRarity(Rarity rarity) {
  using Constant = proto::ServerConstInfo;
  return OfRarity(rarity, {&Constant::rune_rank_limit_n, &Constant::rune_rank_limit_r, &Constant::rune_rank_limit_sr,
                           &Constant::rune_rank_limit_ssr, &Constant::rune_rank_limit_ur});
}

int32_t RuneManager::GetRefineNeedNumByRarity(Rarity rarity) {
  using Constant = proto::ServerConstInfo;
  return OfRarity(rarity, {&Constant::rune_refine_cost_n, &Constant::rune_refine_cost_r, &Constant::rune_refine_cost_sr,
                           &Constant::rune_refine_cost_ssr, &Constant::rune_refine_cost_ur});
}

int32_t RuneManager::nowStorageMax() {
  const auto* constants = ServerConstants();
  const auto& status = UserAccount::instance()->status;
  const int32_t extensions = status ? status->rune_storage_extend : 0;
  // With a base of 100, a step of 10 and 3 extensions the limit is 130. A missing status counts as
  // no extensions; missing constants make the limit 0.
  return constants ? constants->inventory_rune_max + extensions * constants->rune_inventory_extend_step : 0;
}

bool RuneManager::CanExtendStorage() {
  const auto* constants = ServerConstants();
  const auto& status = UserAccount::instance()->status;
  return constants && status && status->rune_storage_extend < constants->rune_inventory_extend_count_max;
}

void RuneManager::SendLockRune(const proto::LockRuneSendData& request, const Done& success, const Refused& warning) {
  SendOnly(request, this, success, warning);
}

void RuneManager::SendRuneStorageExtend(const proto::ExtendRuneInventoryPayPointSendData& request, const Done& success,
                                        const Refused& warning) {
  SendOnly(request, this, success, warning);
}

// The way to a card's runes

bool RuneManager::CheckCardPowerupRankForEquipRune(int32_t slot, int64_t cardUniqId) const {
  std::shared_ptr<BattleCardInfo> card;
  // Slots count from 0: with three open, 2 passes and 3 doesn't. GetCard has to run first because
  // it fills `card`; a card that isn't found has no open slot.
  return CardManager::instance()->GetCard(cardUniqId, card) && slot < card->GetTotalRuneSlotNum();
}

int32_t RuneManager::GetMinPowerupRankForRuneEquip(int32_t slot) {
  constexpr int32_t alwaysOpen = 3;
  const auto ranks = CardPowerupRankContainer::instance();
  // Slots below 3 answer with the key of the first rank row. Later slots answer 1, and so do all
  // slots while the table is missing or empty.
  return slot < alwaysOpen && ranks && !ranks->items.empty() ? ranks->items.front().key : 1;
}

void RuneManager::OnBeforeChangeCancel(const std::string& now_page, int32_t slot, int64_t cardUniqId) const {
  if (now_page != "CharacterDetailTop_Quorin" && now_page != "DeckCardSelect") return;
  if (CheckCardPowerupRankForEquipRune(slot, cardUniqId)) return;
  std::shared_ptr<BattleCardInfo> card;
  if (CardManager::instance()->GetCard(cardUniqId, card)) {
    ShowBelt("card_powerup_rank_low_for_rune_equip", 1, GetMinPowerupRankForRuneEquip(slot));
  }
  // Reached for a card that isn't found too: the page stays shut, only without the message.
  PageManager::instance()->mainContext->Cancel();
}

namespace {

const PageGate runeEquip("CharacterDetailRuneEquip", [](const PageStep& step) {
  const PageEvent::Var& ev = step.context.changingEvent;
  // The gate can be asked while there is no manager or no event; then nothing is cancelled. The
  // event's id serves as the slot.
  if (!RuneManager::isValid() || !ev) return;
  RuneManager::instance()->OnBeforeChangeCancel(step.from ? step.from->name : "", ev->id, ev->Take<RuneWearer>().card);
});

} // namespace
