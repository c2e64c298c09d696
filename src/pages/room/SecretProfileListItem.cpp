/*
 * Shows one secret per row: its text when open, blank lines under a lock when not. An open secret
 * whose motion is not yet on record keeps its lock until Unlock has played it away. The hold taken
 * from the character for that lasts until the motion ends or the row is refreshed or released.
 */
#include "pages/room/SecretProfileListItem.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "pages/room/RoomArchiveCharacter.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(SecretProfileListItem, txt_Info, go_Lock, txt_Lock, twn_UnLockTween)

// The device remembers so many of them.
bool SecretProfileListItem::SecretProfileData::IsEffectShown(size_t index) const {
  // Index 31 is the last that can play its motion; from 32 on a secret counts as shown and opens
  // without one.
  constexpr size_t remembered = 32;
  return index >= remembered ||
         PlayerPrefsWrapper::GetIsRoomCharaProfileEffectLock(room_archive_character->cahra_id(), int32_t(index));
}

void SecretProfileListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto data = element.obj.GetShared<SecretProfileData>();
  const auto index = size_t(element.id);
  if (!data || !data->room_archive_character || index >= data->text_data.size()) return;
  // The row may have been in the middle of another secret's motion, so that hold and the tweens
  // are put back first.
  unlocking_.GiveBack();
  twn_UnLockTween->ResetTweens();
  const bool isOpen = data->IsOpen(index), isNew = isOpen && !data->IsEffectShown(index);
  // A closed one is as high as it will be.
  SetText(txt_Info, isOpen ? data->text_data[index] : std::string(size_t(data->text_height[index]), '\n'));
  SetText(txt_Lock, Words("room_archive_chara", 4, data->lock_levels[index]));
  Show(go_Lock, !isOpen || isNew);
  if (!isNew) return;
  unlocking_ = data->room_archive_character->HoldUnLockEffect();
  Unlock(data->room_archive_character->cahra_id(), element.id);
}

void SecretProfileListItem::Unlock(int32_t charaId, int32_t index) {
  const auto unlocked = [this, charaId, index] {
    Hide(go_Lock);
    // Recorded at the end and not at the start, so that a motion cut short is not taken for one
    // already seen.
    PlayerPrefsWrapper::SetIsRoomCharaProfileEffectLock(charaId, index, true);
    unlocking_.GiveBack();
  };
  twn_UnLockTween->SetEnabled(true);
  twn_UnLockTween->PlayTweens({this, unlocked});
}
