#pragma once

#include "shared/icons/IconBase.h"

// A character's picture on the pages of the room. Their texts choose which of them it shows.
enum class RoomCharaIconType : int32_t { Character, CutIn, Home, Alpha, CutInWithAlpha, CharacterIcon };
ENUM_NAMES(RoomCharaIconType, Character, CutIn, Home, Alpha, CutInWithAlpha, CharacterIcon)

class RoomCharacterListItemCharaIcon : public IconBase {
 public:
  using IconType = RoomCharaIconType;

  IconType type_IconType{};
  bool isUseRawImage = false; // which of the two widgets has the picture

  void SetIcon(int32_t image_id, const Done& on_end = nullptr, bool is_limit_break_max = false);
  // The card that stands for one of the character's voices.
  void SetVoiceCostumeIcon(int32_t chara_id, int32_t costume_id, const Done& on_end = nullptr);
  void ShowIconImage(bool isShow) override;

  COMPONENT(RoomCharacterListItemCharaIcon, IconBase, type_IconType)

 private:
  bool UsesRawImage() const override { return isUseRawImage; }
  void LoadRawImage(const AssetPath& path, const Done& on_end);
};
