#pragma once

#include "cards/info/ICardInfo.h"
#include "records/player/Cards.h"

namespace cache {
struct CardNpcGrowCommon;
}

// A card that players can own. Record is the player's record of it.
template <class Record>
class UserCardInfo : public ICardInfo {
 public:
  // Never null: a card that the player doesn't own has the record of a new one.
  std::shared_ptr<Record> userCardInfo;

  std::shared_ptr<const ICardStatus> GetPairBonusStatus(bool is_match_element) const override;
  int32_t GetCP() const override;
  bool Available() const override;
  // One of its working skill tags helps at that place.
  bool IsFavoritePlace(FavoritePlace place) const;

  // The player's record has changed; null when the player has lost the card. Conditions of growth are judged once all
  // of the player's data is there.
  void OnDiffUserCardReceive(std::shared_ptr<Record> _cardInfo, bool isDiffReceiveAll);
  void OnUpdateEntryNumber();

 protected:
  // As the player has it.
  UserCardInfo(const auto& card, bool isDiffReceiveAll);
  // As somebody else lends it: it doesn't count as owned.
  UserCardInfo(const auto& card, const cache::CardNpcGrowCommon& grow);
};

class BattleCardInfo final : public UserCardInfo<proto::UserBattleCardInfo> {
 public:
  BattleCardInfo(const BattleCardRow& cardData, bool isDiffReceiveAll);
  BattleCardInfo(const BattleCardRow& cardData, const cache::CardNpcGrowCommon& grow);

  const BattleCardRow& cardData() const { return *data()->battleCard; }

  std::shared_ptr<const ICardStatus> GetRuneValueStatus(std::span<const int64_t> runeUniqIds) const override;
  std::string GetSkillTensionName(SkillType type) const override;
  bool HaveSkillTension(SkillType type) const override;
  int32_t GetSkillTensionUseTp(int32_t error) const override;
  bool HasOpenRuneSlotInfo() const override;
  int32_t GetTotalRuneSlotNum() const override { return userCardInfo->card_grow_open_rune_slot_count + 3; }
};

class AssistCardInfo final : public UserCardInfo<proto::UserAssistCardInfo> {
 public:
  AssistCardInfo(const AssistCardRow& cardData, bool isDiffReceiveAll);
  AssistCardInfo(const AssistCardRow& cardData, const cache::CardNpcGrowCommon& grow);
};

// A card that only enemies have.
class EnemyCardInfo final : public ICardInfo {
 public:
  explicit EnemyCardInfo(const BattleCardRow& cardData);
  explicit EnemyCardInfo(const AssistCardRow& cardData);

 private:
  void TakeStatus();
};

// An empty place. Answers everything with nothing.
class EmptyCardInfo final : public ICardInfo {
 public:
  static const std::shared_ptr<ICardInfo>& instance();

  std::shared_ptr<const ICardStatus> GetMaxStatus() const override { return status(); }
  std::shared_ptr<const ICardStatus> GetPairBonusStatus(bool /*is_match_element*/) const override { return status(); }

 private:
  EmptyCardInfo();
};

namespace CardInfoEx {

constexpr CardType ConvToCardType(int32_t cardid) {
  return static_cast<CardType>(cardid / 100000000);
}
// Players can own it.
constexpr bool IsUserUseBattleCardType(int32_t cardid) {
  return ConvToCardType(cardid) == CardType::BattleChara || ConvToCardType(cardid) == CardType::BattleFestivalChara;
}
constexpr bool IsUserUseAssistCardType(int32_t cardid) {
  return ConvToCardType(cardid) == CardType::AssistChara || ConvToCardType(cardid) == CardType::AssistFestivalChara;
}

bool IsEmpty(const ICardInfo* self);
bool IsBattle(const ICardInfo& self);
bool IsAssist(const ICardInfo& self);
bool IsUserUseBattle(const ICardInfo& self);
bool IsUserUseAssist(const ICardInfo& self);
// Null for a card of the other side.
const BattleCardRow* GetBattleCardItem(const ICardInfo& self);
const AssistCardRow* GetAssistCardItem(const ICardInfo& self);

} // namespace CardInfoEx
