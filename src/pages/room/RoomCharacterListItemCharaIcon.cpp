/*
 * Picks the asset path for a card or character picture and loads it into one of two widgets, a
 * plain image or a raw image. In SetIcon the icon type decides which; a voice costume's card goes
 * to the raw image whatever the type. The choice is left in isUseRawImage, which ShowIconImage
 * reads to show one widget and hide the other.
 */
#include "pages/room/RoomCharacterListItemCharaIcon.h"

#include <algorithm>

#include "data/tables/CharaTables.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"

void RoomCharacterListItemCharaIcon::ShowIconImage(bool isShow) {
  ShowObject(img_IconImage.Get(), isShow && !isUseRawImage);
  ShowObject(img_IconRawImage.Get(), isShow && isUseRawImage);
}

void RoomCharacterListItemCharaIcon::SetIcon(int32_t image_id, const Done& on_end, bool is_limit_break_max) {
  using namespace LoadSupportUtility;
  if (image_id < 0) return on_end();
  // Cleared first because only LoadRawImage sets it: an icon used for Home and then for Character
  // would otherwise go on showing the raw widget.
  isUseRawImage = false;
  switch (type_IconType) {
    case IconType::Character:
      return LoadIconImage(GetFaceImageAssetPath(image_id, is_limit_break_max), on_end);
    case IconType::CutIn:
      return LoadIconImage(GetCardCutinImageAssetPath(image_id, is_limit_break_max), on_end);
    case IconType::Alpha:
      return LoadIconImage(GetCardBustImageAssetPath(image_id, is_limit_break_max), on_end);
    case IconType::Home:
      return LoadRawImage(GetCardFullAssetPath(image_id, is_limit_break_max), on_end);
    case IconType::CutInWithAlpha:
      return LoadRawImage(GetCardCutinImageAssetPath(image_id, is_limit_break_max), on_end);
    case IconType::CharacterIcon:
      return LoadRawImage(GetCardIconImageAssetPath(image_id, is_limit_break_max), on_end);
  }
}

void RoomCharacterListItemCharaIcon::SetVoiceCostumeIcon(int32_t chara_id, int32_t costume_id, const Done& on_end) {
  if (chara_id < 0) return on_end();
  const auto voices = CostumeVoiceContainer::Find(chara_id);
  if (!voices) return;
  const auto& costumes = voices->container.items;
  const auto costume = std::ranges::find(costumes, costume_id, &CostumeVoice::costume_id);
  if (costume != costumes.end()) {
    LoadRawImage(LoadSupportUtility::GetCardIconImageAssetPath(costume->image_id), on_end);
  }
}

void RoomCharacterListItemCharaIcon::LoadRawImage(const AssetPath& path, const Done& on_end) {
  // Set before the load begins, so that UsesRawImage already names the new widget while it runs.
  isUseRawImage = true;
  LoadIconImage(path, on_end);
}
