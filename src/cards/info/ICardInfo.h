#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "cards/growth/GrowCardInfo.h"
#include "cards/info/ICardData.h"
#include "cards/status/ICardStatus.h"

// What a card's picture depends on.
struct ICardIllustInfo {
  bool isSpecial = false; // has the frame of the rare cards
  bool isEffect = false;  // shines: all its limits are broken
  int32_t imageId = 0;
  std::string effectMaterial;

  ICardIllustInfo() = default;
  ICardIllustInfo(Rarity rarity, int32_t imageId, int32_t limitBreak, const std::string& effectMaterial);
};

// A card of any kind as one object: what the tables tell of it, whether the player owns it and how far it has grown.
// The card manager makes one for each card of the tables and keeps it up to date. Status, picture and growth are made
// anew with each change; who keeps a status keeps what it was.
class ICardInfo : public engine::Polymorphic {
 public:
  int32_t cardId() const { return cardId_; }
  CardType cardType() const { return cardType_; }
  bool isHave() const { return isHave_; }
  int64_t uniqueId() const { return uniqueId_; } // 0 when the player doesn't own it
  // The place among the player's cards in the order of their records; all others come behind.
  int32_t entryNumber() const { return entryNumber_; }
  const ICardIllustInfo& illust() const { return illust_; }
  const std::shared_ptr<const ICardData>& data() const { return data_; }
  const std::shared_ptr<const ICardStatus>& status() const { return status_; }
  const GrowCardInfo& grow() const { return grow_; }

  // Fully grown.
  virtual std::shared_ptr<const ICardStatus> GetMaxStatus() const;
  // Beside a card of the same element, or of another.
  virtual std::shared_ptr<const ICardStatus> GetPairBonusStatus(bool is_match_element) const;
  virtual std::shared_ptr<const ICardStatus> GetRuneValueStatus(std::span<const int64_t> /*runeUniqIds*/) const {
    return status_;
  }
  // The rank of its character, or -1.
  virtual int32_t GetCP() const { return -1; }
  // The player doesn't own it but can have it for its pieces.
  virtual bool Available() const { return false; }
  virtual std::string GetSkillTensionName(SkillType /*type*/) const { return ""; }
  virtual bool HaveSkillTension(SkillType /*type*/) const { return false; }
  virtual int32_t GetSkillTensionUseTp(int32_t /*error*/) const { return 0; }
  // The day has come from which on its further rune slots can be opened.
  virtual bool HasOpenRuneSlotInfo() const { return false; }
  virtual int32_t GetTotalRuneSlotNum() const { return 0; }

  void OnDiffReceiveAll() { grow_.OnDiffReceiveAll(); }
  void OnDiffReceive(GrowCardConditionFlags flags) { grow_.OnDiffReceive(flags); }

 protected:
  ICardInfo() = default;
  ICardInfo(int32_t cardId, std::shared_ptr<const ICardData> data);

  int32_t cardId_ = 0;
  CardType cardType_{};
  bool isHave_ = false;
  int64_t uniqueId_ = 0;
  int32_t entryNumber_ = 0;
  ICardIllustInfo illust_;
  std::shared_ptr<const ICardData> data_;
  std::shared_ptr<const ICardStatus> status_;
  GrowCardInfo grow_;
};

using CardArray = std::vector<std::shared_ptr<ICardInfo>>;
