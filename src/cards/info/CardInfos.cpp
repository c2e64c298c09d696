/*
 * Builds card objects from table rows and keeps them in line with the player's records. Both ways
 * to construct an ownable card go through OnDiffUserCardReceive, which derives ownership, status,
 * picture, growth and entry number from one record, found or newly made. Side hides the different
 * field names of battle and assist records, so that the template is written once. Enemy cards take
 * their status from a fresh record instead, and the empty card is a single shared object
 * recognised by its address.
 */
#include "cards/info/CardInfos.h"

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "cards/growth/IGrowCardStatus.h"
#include "cards/status/BonusCardStatus.h"
#include "cards/status/CloneCardStatus.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/FirstRecords.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardId.h"
#include "data/time/DateTimeText.h"
#include "data/time/SvTime.h"
#include "records/data/Common.h"
#include "records/player/ServerConst.h"

namespace {

// How the records of the two kinds of cards differ.
template <class Record>
struct Side;

// The accessors take auto& and so accept const and mutable records alike: FindRecord reads the
// card id through them, NewRecord writes it.
template <>
struct Side<proto::UserBattleCardInfo> {
  static auto& UniqueId(auto& record) { return record.battle_card_uniqid; }
  static auto& CardId(auto& record) { return record.battle_cardid; }
  static const auto& Records(const DiffResultDataManagerGen& player) { return player.user_battle_card(); }
  static int32_t CardCount() { return CardManager::isValid() ? CardManager::instance()->battleCardCount() : 0; }
};

template <>
struct Side<proto::UserAssistCardInfo> {
  static auto& UniqueId(auto& record) { return record.assist_card_uniqid; }
  static auto& CardId(auto& record) { return record.assist_cardid; }
  static const auto& Records(const DiffResultDataManagerGen& player) { return player.user_assist_card(); }
  static int32_t CardCount() { return CardManager::isValid() ? CardManager::instance()->assistCardCount() : 0; }
};

template <class Record>
std::shared_ptr<Record> FindRecord(int32_t cardId) {
  // Each record type has its own static here, shared by all cards of that kind.
  static FirstRecords<Record> first([](const Record& record) -> int64_t { return Side<Record>::CardId(record); });
  const auto& player = DiffResultDataManagerGen::Current();
  return first.Find(Side<Record>::Records(player), cardId);
}

// A new card starts with as many limit breaks as the numeric value of its rarity; the other
// numbers come from grow. The unique id isn't set here.
template <class Record>
std::shared_ptr<Record> NewRecord(int32_t cardId, Rarity rarity, const cache::CardNpcGrowCommon& grow) {
  const auto record = std::make_shared<Record>();
  Side<Record>::CardId(*record) = cardId;
  record->card_grow_rank = grow.card_rank;
  record->card_grow_limit_break_count = static_cast<int8_t>(rarity);
  record->card_grow_powerup_rank = grow.powerup_rank;
  record->card_grow_skill_rank1 = grow.skill_rank;
  return record;
}

// Has no limit break, because NewRecord takes that from the rarity.
constexpr cache::CardNpcGrowCommon ungrown = {.card_rank = 1, .powerup_rank = 1, .skill_rank = 1};

} // namespace

template <class Record>
UserCardInfo<Record>::UserCardInfo(const auto& card, bool isDiffReceiveAll)
    : ICardInfo(card.key, std::make_shared<ICardData>(card)) {
  OnDiffUserCardReceive(FindRecord<Record>(card.key), isDiffReceiveAll);
}

template <class Record>
UserCardInfo<Record>::UserCardInfo(const auto& card, const cache::CardNpcGrowCommon& grow)
    : ICardInfo(card.key, std::make_shared<ICardData>(card)) {
  OnDiffUserCardReceive(NewRecord<Record>(card.key, card.rarity, grow), false);
  // Must follow the call above, which takes any record that isn't null as owned.
  isHave_ = false;
}

// The order matters: the record comes first, the status is made from it, and picture and growth
// are made from the status. A lost card falls back to an ungrown record, so userCardInfo can be
// read without a null check.
template <class Record>
void UserCardInfo<Record>::OnDiffUserCardReceive(std::shared_ptr<Record> _cardInfo, bool isDiffReceiveAll) {
  isHave_ = _cardInfo != nullptr;
  userCardInfo = isHave_ ? std::move(_cardInfo) : NewRecord<Record>(cardId_, data_->rarity, ungrown);
  uniqueId_ = Side<Record>::UniqueId(*userCardInfo);
  // The local keeps the concrete type: GrownCard needs a LiveCardStatus, while status_ only offers
  // the interface.
  const auto status = std::make_shared<LiveCardStatus>(*userCardInfo);
  status_ = status;
  illust_ = ICardIllustInfo(data_->rarity, data_->imageid, status->limitBreak(), data_->effectMaterial);
  grow_ = GrowCardInfo(std::make_shared<GrownCard>(data_, status));
  if (isDiffReceiveAll) grow_.OnDiffReceiveAll();
  // Comes last because it reads isHave_ and uniqueId_.
  OnUpdateEntryNumber();
}

// Owned cards get their index among the records. The others all share one number, the manager's
// count for their kind, or 0 while there is no manager.
template <class Record>
void UserCardInfo<Record>::OnUpdateEntryNumber() {
  const auto& player = DiffResultDataManagerGen::Current();
  if (!isHave_) {
    entryNumber_ = Side<Record>::CardCount();
  } else {
    entryNumber_ = Side<Record>::Records(player).FindIndexByKeys(uniqueId_);
  }
}

template <class Record>
std::shared_ptr<const ICardStatus> UserCardInfo<Record>::GetPairBonusStatus(bool is_match_element) const {
  return BonusCardStatus::CreatePairBonusCardStatus(*status_, *userCardInfo, is_match_element);
}

template <class Record>
int32_t UserCardInfo<Record>::GetCP() const {
  const auto chara = UserCharaInfoEx::GetCharaInfo(data_->charaid);
  return chara ? chara->chara_rank : -1;
}

template <class Record>
bool UserCardInfo<Record>::Available() const {
  if (isHave_ || !ServerConstants()) return false;
  // The pieces are counted for this very card, by its id, and the number needed depends on the
  // rarity.
  return HeldItemNum(ServerConstants()->item_card_limit_break_itemid, cardId_) >=
         CardUtility::ExchangeNeedMaterialNum(data_->rarity);
}

// Only unlocked tags are looked at: with 2 limit breaks, the first two. The check against None
// keeps skills without a place from matching when None itself is asked for.
template <class Record>
bool UserCardInfo<Record>::IsFavoritePlace(FavoritePlace place) const {
  for (int32_t i = 0; i < std::min<int32_t>(status_->limitBreak(), data_->skillTags.size()); i++) {
    const SkillRow* skill = data_->skillTags[i].skillData;
    if (skill && skill->enablePlace != FavoritePlace::None && skill->enablePlace == place) return true;
  }
  return false;
}

// The members are defined in this source file, so other files can only link against the two kinds
// instantiated here.
template class UserCardInfo<proto::UserBattleCardInfo>;
template class UserCardInfo<proto::UserAssistCardInfo>;

BattleCardInfo::BattleCardInfo(const BattleCardRow& cardData, bool isDiffReceiveAll)
    : UserCardInfo(cardData, isDiffReceiveAll) {}
BattleCardInfo::BattleCardInfo(const BattleCardRow& cardData, const cache::CardNpcGrowCommon& grow)
    : UserCardInfo(cardData, grow) {}

std::shared_ptr<const ICardStatus> BattleCardInfo::GetRuneValueStatus(std::span<const int64_t> runeUniqIds) const {
  return RuneValueCardStatus::CreateStatus(*this, runeUniqIds);
}
std::string BattleCardInfo::GetSkillTensionName(SkillType type) const {
  return HaveSkillTension(type) ? cardData().skillTensionName : "";
}
bool BattleCardInfo::HaveSkillTension(SkillType type) const {
  return BattleCardContainerEx::HaveSkillTension(cardData(), type);
}
int32_t BattleCardInfo::GetSkillTensionUseTp(int32_t error) const {
  return BattleCardContainerEx::GetSkillTensionUseTp(&cardData(), error);
}
// A date that can't be parsed counts as not yet come; the exact moment itself counts as come.
bool BattleCardInfo::HasOpenRuneSlotInfo() const {
  engine::DateTime from;
  return TryParseDateTime(cardData().openRuneSlotTm, from) && SvTime::NowReal() >= SvTime::ToLocalTime(from);
}

AssistCardInfo::AssistCardInfo(const AssistCardRow& cardData, bool isDiffReceiveAll)
    : UserCardInfo(cardData, isDiffReceiveAll) {}
AssistCardInfo::AssistCardInfo(const AssistCardRow& cardData, const cache::CardNpcGrowCommon& grow)
    : UserCardInfo(cardData, grow) {}

EnemyCardInfo::EnemyCardInfo(const BattleCardRow& cardData)
    : ICardInfo(cardData.key, std::make_shared<ICardData>(cardData)) {
  entryNumber_ = Side<proto::UserBattleCardInfo>::CardCount();
  TakeStatus();
}

EnemyCardInfo::EnemyCardInfo(const AssistCardRow& cardData)
    : ICardInfo(cardData.key, std::make_shared<ICardData>(cardData)) {
  entryNumber_ = Side<proto::UserAssistCardInfo>::CardCount();
  TakeStatus();
}

// Needs cardId_ and data_ from the base constructor. Both kinds of enemy take their numbers from
// an ungrown battle record, so their limit break follows the rarity too.
void EnemyCardInfo::TakeStatus() {
  status_ = std::make_shared<LiveCardStatus>(*NewRecord<proto::UserBattleCardInfo>(cardId_, data_->rarity, ungrown));
  illust_ = ICardIllustInfo(data_->rarity, data_->imageid, status_->limitBreak(), data_->effectMaterial);
}

EmptyCardInfo::EmptyCardInfo() : ICardInfo(0, std::make_shared<ICardData>()) {
  status_ = std::make_shared<CloneCardStatus>();
}

// Uses new because make_shared can't reach the private constructor. The object is made on the
// first call and shared from then on.
const std::shared_ptr<ICardInfo>& EmptyCardInfo::instance() {
  static const std::shared_ptr<ICardInfo> empty(new EmptyCardInfo);
  return empty;
}

namespace CardInfoEx {

// Compares addresses, not ids, so another object with id 0 isn't empty, and neither is null.
bool IsEmpty(const ICardInfo* self) {
  return self && self == EmptyCardInfo::instance().get();
}
bool IsBattle(const ICardInfo& self) {
  return CardId::IsBattle(self.cardId());
}
bool IsAssist(const ICardInfo& self) {
  return CardId::IsAssist(self.cardId());
}
// Goes by the id alone, so it is also true for a card that the player doesn't own.
bool IsUserUseBattle(const ICardInfo& self) {
  return IsUserUseBattleCardType(self.cardId());
}
bool IsUserUseAssist(const ICardInfo& self) {
  return IsUserUseAssistCardType(self.cardId());
}
const BattleCardRow* GetBattleCardItem(const ICardInfo& self) {
  return self.data()->battleCard;
}
const AssistCardRow* GetAssistCardItem(const ICardInfo& self) {
  return self.data()->assistCard;
}

} // namespace CardInfoEx
