#pragma once

#include <memory>
#include <string>

#include "data/tables/RuneTables.h"
#include "shared/icons/RewardIconBase.h"

class IconPartsSelectFrame;
namespace proto {
struct UserRuneInfo;
}

// Shows runes: those that the player owns with their marks, others as the tables know them, and places for runes.
class RuneIcon : public RewardIconBase {
 public:
  // How a place on a card looks.
  enum class ShapeTypeViewCase : int32_t { Default, Nothing, Open, NotOpen };
  // What a list of runes writes below them.
  enum class RunePowerLabelType : int32_t { Default, Sort };

  static constexpr const char* BtnEventName = "RuneDetail";
  static constexpr const char* runeAtlasName = "deck";
  static constexpr const char* runeEmptySpriteName = "RuneEmpty_{0:d2}";
  static constexpr const char* runeSelectSpriteName = "RuneSelect_{0:d2}";

  // The callback never runs.
  void SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon) override;
  void SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon) override;
  void SetRewardIcon(const cache::RewardMinimal& reward, const Done& on_loadIcon) override;

  // One that the player owns; below 1 for none.
  void SetRuneData(int64_t uniqId);
  // Any; 0 for none.
  void SetRuneItem(int32_t runeId);
  void SetRuneItem(const ItemRuneRow& rune);
  void SetEmpty();
  void SetShapeType(ItemRuneShapeType type, ShapeTypeViewCase viewCase);

  int32_t runeId() const { return runeItem_ ? runeItem_->key : 0; }
  int64_t uniqId() const;
  const std::shared_ptr<proto::UserRuneInfo>& runeData() const { return runeData_; }
  const ItemRuneRow* runeItem() const { return runeItem_; }
  ItemRuneShapeType shapeType() const { return shapeType_; }
  bool isEmpty() const { return isEmpty_; }

  void ShowRarity(bool isShow);
  void SetRarity(Rarity rarity);
  void SetRunePower(int32_t value);
  void SetRunePower(int32_t value, const std::string& text);
  void SetRuneLevelLabel(bool isShow);
  void SetRuneSelect(bool isSelect, bool isFrameOnly);
  void SetRuneSetLabel(bool isSet);
  void SetVisible(bool isVisible);
  void SetEnableFlags(IconPartsFlag flags);
  void ShowRuneTypeOnly(bool isTypeOnly);

  // The lock shows as a small mark, or over the whole rune.
  void SetLockIcon(bool isLocked);
  void SetVisibleRuneLock(bool isWhole);
  void SetForceVisibleRuneLock(bool isShow);
  void SetEquipIcon(bool isEquipped);

  static const std::string& ICON_SELECT_LABEL();
  static const std::string& ICON_SET_LABEL();

  void OnCreated() override;

  COMPONENT(RuneIcon, RewardIconBase)

 private:
  void SetupData();
  void SetIcon();
  void SetTypeIcon();
  void LoadPictures();
  void ShowReward(int32_t runeId, IconPartsFlag flags);
  IconPartsSelectFrame* ShowSelectFrame(bool isShow);

  std::shared_ptr<proto::UserRuneInfo> runeData_;
  const ItemRuneRow* runeItem_ = nullptr;
  ItemRuneShapeType shapeType_{};
  ShapeTypeViewCase shapeTypeViewCase_{};
  bool isVisibleIcon_ = false;
  bool isEmpty_ = false;
  bool isDrawRuneLock_ = false;
};
