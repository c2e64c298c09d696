#pragma once

#include <array>

#include "engine/base/Callback.h"
#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"
#include "shared/icons/IconTypes.h"

class IconPartsBackImage;
class IconPartsBase;
class IconPartsChara;
class IconPartsElementBackImage;
class IconPartsItem;
class IconPartsLongDownButton;
class IconPartsNum;
class IconPartsRarity;
class IconPartsRemove;
class IconPartsRuneLock;
class IconPartsRunePattern;
class IconPartsRuneType;
class IconPartsSelectFrame;
class IconPartsStamp;
class IconPartsStatus;
class RewardIconBase;

// The icon of everything that the player can get: items, cards, runes, moneys, titles. Its layers are children; for
// each kind of reward it has another component beside it, which chooses and fills them. Rows of lists reuse an icon for
// one reward after another.
class Icon : public engine::Component {
 public:
  using Done = engine::Callback<void()>;
  using Parts = std::array<IconPartsBase*, size_t(IconPartsType::sizeofIconParts)>;

  engine::Ref<IconPartsBackImage> backImage;
  engine::Ref<IconPartsRarity> rarity;
  engine::Ref<IconPartsNum> num;
  engine::Ref<IconPartsSelectFrame> selectFrame;
  engine::Ref<IconPartsStatus> status;
  engine::Ref<IconPartsStamp> stamp;
  engine::Ref<IconPartsChara> chara;
  engine::Ref<IconPartsItem> item;
  engine::Ref<IconPartsRuneType> runeType;
  engine::Ref<IconPartsRuneLock> runeLock;
  engine::Ref<IconPartsRemove> remove;
  engine::Ref<IconPartsLongDownButton> longDownButton;
  engine::Ref<IconPartsElementBackImage> elementBackImage;
  engine::Ref<IconPartsRunePattern> runePattern;

  // Shows exactly these layers.
  void SetEnableFlags(IconPartsFlag flags);
  bool IsEnableFlags(IconPartsFlag flags) const { return (enableFlags_ & flags) != 0; } // any of them
  IconPartsFlag enableFlags() const { return enableFlags_; }
  void SetEmpty();
  void ShowStars(bool isShown) const;          // with what they lie on
  void HideStars() const { ShowStars(false); } // where there is no room for them

  // The callback runs when the picture is there; never for runes, and for rewards without an icon, which change
  // nothing.
  void SetRewardIcon(const cache::RewardSimple& reward, const Done& on_loadIcon = nullptr);
  void SetRewardIcon(const cache::RewardCommon& reward, const Done& on_loadIcon = nullptr);
  IconType useIconType() const { return useIconType_; } // of the last reward

  static IconType GetSetupIconType(RewardType type);
  static bool IsDraw(const IconPartsBase* part);

  void Needs(engine::TemplateNeeds& needs);
  Parts IconPartsList() const; // by their types
  RewardIconBase* RewardIcon(IconType type) const;

  COMPONENT_CLASS(Icon, Component)

 private:
  void Show(const auto& reward, const Done& on_loadIcon);

  IconPartsFlag enableFlags_ = 0;
  IconType useIconType_ = IconType::None;
};
