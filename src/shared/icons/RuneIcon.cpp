/*
 * Shows a rune on the icon beside it, either as a reward or as a rune in use. Rewards go through
 * ShowReward, which resets the state left by an earlier rune and sets the layers itself. Runes in
 * use go from SetRuneData, by unique id, to SetRuneItem, by table row, and end in SetupData, which
 * draws from runeItem_ and runeData_. Both pointers and the shape must therefore be set before
 * SetupData runs. runeData_ is there only for a rune that the player owns, and the lock depends on
 * it.
 */
#include "shared/icons/RuneIcon.h"

#include "data/tables/TextTables.h"
#include "game/items/RuneManager.h"
#include "records/player/Items.h"
#include "settings/FeatureSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/IconPartsRarity.h"
#include "shared/icons/SmallIconParts.h"
#include "ui/images/ImagePaths.h"
#include "ui/widgets/LongDownableButton.h"

void RuneIcon::OnCreated() {
  if (icon().status) icon().status->SetVisbleLock(false);
}

int64_t RuneIcon::uniqId() const {
  return runeData_ ? runeData_->uniqid : 0;
}

// Rewards

void RuneIcon::SetRewardIcon(const cache::RewardSimple& reward, const Done& /*on_loadIcon*/) {
  ShowReward(reward.id, UseIconFlags);
  // The reward's own rarity comes first. If that is None, the table's rarity is used, provided the
  // rune is known.
  SetRarity(reward.rarity != Rarity::None || !runeItem_ ? reward.rarity : runeItem_->rarity);
}

void RuneIcon::SetRewardIcon(const cache::RewardCommon& reward, const Done& /*on_loadIcon*/) {
  ShowReward(reward.id, UseIconFlags);
  SetRarity(reward.rarity);
}

void RuneIcon::SetRewardIcon(const cache::RewardMinimal& reward, const Done& /*on_loadIcon*/) {
  // This record carries neither a rarity nor a number, so both bits are taken out of the layers.
  ShowReward(First(reward.id), UseIconFlags & ~(FlagOf(IconPartsType::Rarity) | FlagOf(IconPartsType::Number)));
}

void RuneIcon::ShowReward(int32_t runeId, IconPartsFlag flags) {
  runeData_ = nullptr;
  runeItem_ = ItemRuneContainer::Find(runeId);
  // An unknown id keeps the shape of the rune before it.
  if (runeItem_) shapeType_ = runeItem_->runeShape;
  isEmpty_ = false;
  // Set directly rather than by SetVisible, which would do nothing on an icon already visible and
  // would use UseIconFlags instead of the flags given here.
  isVisibleIcon_ = true;
  SetEnableFlags(flags);
  SetLockIcon(false);
  SetEquipIcon(false);
  ShowRuneTypeOnly(false);
  LoadPictures();
  SetRuneLevelLabel(true);
  // A reward is not yet anyone's rune with a power of its own, so it is shown with 1.
  SetRunePower(1);
}

// Runes

void RuneIcon::SetRuneData(int64_t uniqId) {
  runeData_ = nullptr;
  runeItem_ = nullptr;
  if (uniqId < 1) return SetupData();
  const auto rune = RuneManager::isValid() ? RuneManager::instance()->GetUserRuneInfo(uniqId) : nullptr;
  if (!rune) return;
  // Must be set before SetRuneItem, which runs SetupData and reads the lock from it.
  runeData_ = rune;
  SetRuneItem(rune->runeid);
}

void RuneIcon::SetRuneItem(int32_t runeId) {
  runeItem_ = nullptr;
  if (runeId == 0) return SetupData();
  if (const ItemRuneRow* rune = ItemRuneContainer::Find(runeId)) SetRuneItem(*rune);
}

void RuneIcon::SetRuneItem(const ItemRuneRow& rune) {
  runeItem_ = &rune;
  // The shape goes first: SetupData hides the whole icon if it is still None.
  SetShapeType(rune.runeShape, ShapeTypeViewCase::Default);
  SetupData();
}

void RuneIcon::SetEmpty() {
  SetRuneData(0);
}

void RuneIcon::SetupData() {
  // Emptying a slot doesn't clear its shape, so a slot with a shape stays visible without a rune.
  // Only None hides it.
  SetVisible(shapeType_ != ItemRuneShapeType::None);
  if (!runeItem_) {
    ShowEmptyIcon();
    isEmpty_ = true;
    return;
  }
  // ShowEmptyIcon had cut the layers down, and SetVisible does nothing if the icon stayed visible.
  // The full set has to be restored here.
  if (isEmpty_) SetEnableFlags(UseIconFlags);
  isEmpty_ = false;
  // Stars are drawn here only for owned runes; for a bare table row the rarity is left to the
  // caller.
  if (runeData_) {
    SetRarity(runeItem_->rarity);
    ShowRarity(true);
  }
  SetEquipIcon(false);
  SetLockIcon(runeData_ && runeData_->is_lock == 1);
  SetIcon();
  const auto* touch = icon().longDownButton ? icon().longDownButton->button() : nullptr;
  // Only an empty name is filled in, so a page that has set its own event keeps it.
  if (touch && touch->longDownEventName.empty()) icon().longDownButton->button()->longDownEventName = BtnEventName;
}

void RuneIcon::SetIcon() {
  // A rune without an image keeps the shape icon, which is hidden only once the real pictures have
  // been requested.
  if (!runeItem_ || runeItem_->image < 1) return;
  LoadPictures();
  if (icon().runeType) icon().runeType->ShowIconImage(false);
}

void RuneIcon::LoadPictures() {
  // A default row takes the place of an unknown rune, so both parts are still asked to load and no
  // null is read.
  const ItemRuneRow none;
  const ItemRuneRow& rune = runeItem_ ? *runeItem_ : none;
  if (icon().runePattern) icon().runePattern->LoadIconImage(LoadSupportUtility::GetRunePatternAssetPath(rune.image));
  if (icon().item) {
    icon().item->LoadIconImage(
        LoadSupportUtility::GetRuneIconAssetPath(static_cast<int32_t>(rune.runeShape), rune.color));
  }
}

void RuneIcon::SetShapeType(ItemRuneShapeType type, ShapeTypeViewCase viewCase) {
  shapeType_ = type;
  shapeTypeViewCase_ = viewCase;
  SetTypeIcon();
  if (icon().runeType) icon().runeType->LoadElementBackImage(ElementType::None);
}

void RuneIcon::SetTypeIcon() {
  if (shapeType_ == ItemRuneShapeType::None || !icon().runeType) return;
  const CommonAtlas& atlas = OutGameSettings::Current().linkResources.commonAtlas;
  const CommonAtlas::Images* shapes = shapeTypeViewCase_ == ShapeTypeViewCase::Default   ? &atlas.RuneShapeDefaultIcon
                                      : shapeTypeViewCase_ == ShapeTypeViewCase::Open    ? &atlas.RuneShapeOpenIcon
                                      : shapeTypeViewCase_ == ShapeTypeViewCase::NotOpen ? &atlas.RuneShapeNotOpenIcon
                                                                                         : nullptr;
  // Shape number 1 takes index 0. None was turned away above, and a shape past the end of the list
  // gets no sprite.
  const size_t shape = static_cast<size_t>(shapeType_) - 1;
  icon().runeType->SetIconImage(shapes && shape < shapes->size() ? (*shapes)[shape].Get() : nullptr);
}

// Layers

void RuneIcon::ShowRarity(bool isShow) {
  if (icon().rarity) icon().rarity->SetVisibleRuneRarity(isShow);
}

void RuneIcon::SetRarity(Rarity rarity) {
  if (icon().rarity) icon().rarity->SetRuneRarity(rarity);
}

void RuneIcon::SetRunePower(int32_t value) {
  if (icon().num) icon().num->SetValue(value);
}

void RuneIcon::SetRunePower(int32_t value, const std::string& text) {
  if (icon().num) icon().num->SetValue(value, text);
}

void RuneIcon::SetRuneLevelLabel(bool isShow) {
  if (icon().num) icon().num->SetVisbleLevel(isShow);
}

IconPartsSelectFrame* RuneIcon::ShowSelectFrame(bool isShow) {
  IconPartsSelectFrame* frame = icon().selectFrame.Get();
  if (frame) frame->SetVisble(isShow);
  return frame;
}

void RuneIcon::SetRuneSelect(bool isSelect, bool isFrameOnly) {
  // Selection and the set label share one frame, so each of the two methods sets all four of its
  // switches. One left out would keep its state from the other use.
  IconPartsSelectFrame* frame = ShowSelectFrame(isSelect);
  if (!frame) return;
  frame->SetSelectFrameActive(true);
  frame->SetSetingFrameActive(false);
  frame->SetBlockerActive(!isFrameOnly);
  frame->SetLabelActive(!isFrameOnly);
}

void RuneIcon::SetRuneSetLabel(bool isSet) {
  IconPartsSelectFrame* frame = ShowSelectFrame(isSet);
  if (!frame) return;
  frame->SetSelectFrameActive(false);
  frame->SetSetingFrameActive(true);
  frame->SetBlockerActive(true);
  frame->SetLabelActive(true);
}

void RuneIcon::SetVisible(bool isVisible) {
  // Without a change the layers stay as they are, including those switched one by one. Becoming
  // visible again brings back all of UseIconFlags.
  if (isVisible == isVisibleIcon_) return;
  isVisibleIcon_ = isVisible;
  SetEnableFlags(isVisible ? UseIconFlags : 0);
}

void RuneIcon::SetEnableFlags(IconPartsFlag flags) {
  const bool isReset = FeatureSettings::IsFix(Feature::Type::RuneIconResetIconImageType, Feature::State::Fix);
  // ItemIcon may have left the shared item part on its limit break picture; while the feature is
  // in its Fix state, a rune switches it back.
  if (isReset && icon().item) icon().item->SetIconImageType(false);
  icon().SetEnableFlags(flags);
}

void RuneIcon::ShowRuneTypeOnly(bool isTypeOnly) {
  if (icon().runeType) icon().runeType->ShowIconImage(isTypeOnly);
  // A picture that is still awaited stays hidden even when the rune is to be shown whole.
  if (icon().item) icon().item->ShowIconImage(!isTypeOnly && !icon().item->isAwaited());
  if (icon().runePattern) icon().runePattern->ShowIconImage(!isTypeOnly && !icon().runePattern->isAwaited());
}

void RuneIcon::SetLockIcon(bool isLocked) {
  // There are two lock marks, and isDrawRuneLock_ chooses between them: a locked rune shows the
  // one in the status part if it is false, or the runeLock part if it is true. An unlocked rune
  // shows neither.
  if (icon().status) icon().status->SetVisbleLock(isLocked && !isDrawRuneLock_);
  if (icon().runeLock) icon().runeLock->SetVisble(isLocked && isDrawRuneLock_);
}

void RuneIcon::SetVisibleRuneLock(bool isWhole) {
  if (isWhole == isDrawRuneLock_ || !runeData_) return;
  // Stored before the call, because SetLockIcon reads it to choose the mark.
  isDrawRuneLock_ = isWhole;
  SetLockIcon(runeData_->is_lock == 1);
}

// Ignores whether the rune is locked and switches both marks together. The next SetLockIcon goes
// by its argument again, but with the choice of mark stored here.
void RuneIcon::SetForceVisibleRuneLock(bool isShow) {
  isDrawRuneLock_ = isShow;
  if (icon().status) icon().status->SetVisbleLock(isShow);
  if (icon().runeLock) icon().runeLock->SetVisble(isShow);
}

void RuneIcon::SetEquipIcon(bool isEquipped) {
  if (icon().status) icon().status->SetVisbleEquipment(isEquipped);
}

const std::string& RuneIcon::ICON_SELECT_LABEL() {
  return Words("icon_frame_select_label", 1);
}

const std::string& RuneIcon::ICON_SET_LABEL() {
  return Words("icon_frame_select_label", 2);
}
